#include "camera/MainCamera.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/SettingsManager.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "persistence/remember/RememberSound.h"
#include "scripting/ActionListManager.h"
#include "sound/Soundtrack.h"
#include "tests/sample/SampleGame.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// Saves at any moment of the story, and compares what another program makes of it with what happened without.
class SavedMomentsTest : public SampleGame
{
protected:
    /// What there is to see and to hear.
    struct Picture
    {
        std::map<std::string, std::string> texts;
        std::map<std::string, double> numbers;
    };

    struct Moment
    {
        double time;
        int saveID;
        std::vector<Picture> pictures; ///< when it was saved, and in the frames after that, until the next click
    };

    /// No part of a second, so that no picture of an animation changes just when the game is saved.
    static constexpr double frame = 0.0471;

    void Play(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += frame)
            application->RunFrame(frame);
    }

    /// Scripts aren't saved. Those that the player doesn't wait for are over in no time. And a save on the way to
    /// another scene is one of that scene.
    static bool IsBusy()
    {
        const bool isOnTheWay = KickStarter::sceneChanger()->IsLoading() || !KickStarter::saveSystem()->HasSceneBegun();
        return isOnTheWay || KickStarter::playerMenus()->IsSavingLocked() ||
               KickStarter::actionListManager()->AreAnyListsRunning();
    }

    /// From the beginning to the end, without caring for what becomes of the saves.
    std::vector<Moment> PlayAndSave(engine::Random& dice)
    {
        constexpr int mostSaves = 8;
        constexpr double wholeTime = 54;
        std::vector<Moment> moments;
        Start("tests/sample/playthrough.txt");
        KickStarter::settingsManager()->maxSaves = mostSaves;
        Play(1);
        while (std::ssize(moments) < mostSaves)
        {
            Play(dice.Range(0.0f, 9.0f));
            while (IsBusy() && engine::clock.GetTime() < wholeTime)
                Play(frame);
            if (engine::clock.GetTime() >= wholeTime) break;

            const int saveID = static_cast<int>(moments.size()) + 1;
            SaveSystem::SaveGame(saveID);
            application->RunFrame(0);
            Moment& moment = moments.emplace_back(Moment{engine::clock.GetTime(), saveID, {Look()}});
            for (int later = 0; later < 7; ++later)
            {
                Play(frame);
                if (engine::input.IsHeld(engine::Control::MouseLeft)) break;
                moment.pictures.push_back(Look());
            }
        }
        return moments;
    }

    static Picture Look()
    {
        Picture picture;
        for (const engine::Transform* transform : engine::scenes.FindAll<engine::Transform>())
        {
            const engine::SceneObject& object = transform->Owner();
            const bool isOfMenu = object.GetComponentInParents<engine::Canvas>();
            const bool ringsOut = object.GetComponents().size() == 2 && object.GetComponent<engine::AudioSource>();
            if (!isOfMenu && !ringsOut) Describe(object, picture);
        }

        const PlayerInteraction& interaction = *KickStarter::playerInteraction();
        const Hotspot* target = interaction.GetHotspotMovingTo();
        picture.texts["goes to"] = target ? target->Owner().name : "";
        picture.numbers["fade"] = KickStarter::mainCamera()->GetFadeAlpha();
        return picture;
    }

    static void Describe(const engine::SceneObject& object, Picture& picture)
    {
        std::string name = object.name;
        for (const engine::SceneObject* parent = object.GetParent(); parent; parent = parent->GetParent())
            name = parent->name + "/" + name;

        const engine::Vector3 position = object.transform.GetPosition();
        picture.numbers[name + " x"] = position.x;
        picture.numbers[name + " y"] = position.y;
        picture.numbers[name + " size"] = object.transform.GetLocalScale().x;
        if (const auto* sprite = object.GetComponent<engine::SpriteRenderer>())
        {
            picture.texts[name + " sprite"] =
                (sprite->sprite ? sprite->sprite->name : "") + (sprite->flipX ? " mirrored" : "");
            picture.numbers[name + " opacity"] = sprite->color.a;
            picture.numbers[name + " order"] = sprite->order;
        }
        // Short sounds ring out with the program.
        const bool isKept = object.GetComponent<Soundtrack>() || object.GetComponent<RememberSound>();
        const auto* source = isKept ? object.GetComponent<engine::AudioSource>() : nullptr;
        if (source && source->IsPlaying())
        {
            picture.texts[name + " clip"] = source->GetClip()->name;
            picture.numbers[name + " sample"] = source->GetSamplePosition() / 44100.0;
        }
        if (const auto* hotspot = object.GetComponent<Hotspot>())
            picture.texts[name + " hotspot"] = hotspot->IsOn() ? "on" : "off";
    }

    /// With that frame or the next one, since one may pass while the game is loaded.
    static void Compare(const Picture& found, const Moment& moment, std::size_t frameNumber, double tolerance)
    {
        const Picture& expected = moment.pictures[frameNumber];
        const Picture& next = moment.pictures[std::min(frameNumber + 1, moment.pictures.size() - 1)];
        std::string differences;
        for (const auto& [name, text] : expected.texts)
        {
            const std::string now = found.texts.contains(name) ? found.texts.at(name) : "nothing";
            const bool isNext = next.texts.contains(name) && next.texts.at(name) == now;
            if (now != text && !isNext) differences += "\n" + name + ": " + now + ", not " + text;
        }
        for (const auto& [name, number] : expected.numbers)
        {
            const double now = found.numbers.contains(name) ? found.numbers.at(name) : -1000;
            const auto isNear = [=](double other) { return std::abs(now - other) <= tolerance; };
            const bool isNext = next.numbers.contains(name) && isNear(next.numbers.at(name));
            if (!isNear(number) && !isNext)
                differences += "\n" + name + ": " + engine::ToText(now) + ", not " + engine::ToText(number);
        }
        EXPECT_EQ(differences, "");
    }
};

TEST_F(SavedMomentsTest, AreAsTheyWere)
{
    for (int round = 0; round < Rounds(1); ++round)
    {
        engine::Random dice(static_cast<std::uint64_t>(round));
        for (const Moment& moment : PlayAndSave(dice))
        {
            SCOPED_TRACE("round " + std::to_string(round) + ", saved at " + engine::ToText(moment.time));
            // In the running game, wherever it is, and in another program
            LoadNow(moment.saveID);
            Compare(Look(), moment, 0, 1e-4);
            GoOnAnotherDay(moment.saveID);
            Compare(Look(), moment, 0, 1e-4);
            for (std::size_t later = 1; later < moment.pictures.size(); ++later)
            {
                Play(frame);
                Compare(Look(), moment, later, 0.05);
            }
        }
    }
}
