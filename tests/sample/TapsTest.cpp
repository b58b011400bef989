/*
 * Taps ground, things and verbs at random, and checks that each tap has exactly the effect that
 * belongs to its place. Handlers on three events write what happens into effects, which Tap clears
 * before it sends the finger and returns when the finger is gone. Before each random tap,
 * GoOnToPlay uses the moves of StoryPlayer to get through cutscenes, menus and conversations, so
 * the story moves on while it is being tapped. All choices come from dice, which is seeded anew
 * for each round.
 */
#include "characters/Player.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/Shapes.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/MenuElement.h"
#include "tests/sample/StoryPlayer.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// Every tap counts, and does one thing: what lies under the finger.
class TapsTest : public StoryPlayer
{
protected:
    using Effects = std::vector<std::string>;
    // Static because the handlers are plain functions without an object. It keeps the effects in
    // the order in which they came.
    inline static Effects effects;

    static void OnUse(Hotspot* hotspot, Button* /*button*/) { effects.push_back("use " + hotspot->Owner().name); }
    static void OnOffer(Hotspot* hotspot, InvItem* /*item*/) { effects.push_back("offer " + hotspot->Owner().name); }
    static void OnWalk(std::vector<engine::Vector3>& /*points*/, bool /*run*/) { effects.emplace_back("walk"); }

    TapsTest()
    {
        EventManager::OnHotspotInteract.Add(&OnUse);
        EventManager::OnEnableInteractionMenus.Add(&OnOffer);
        EventManager::OnPointAndClick.Add(&OnWalk);
    }
    ~TapsTest() override
    {
        // Each test has its own fixture, so handlers that stayed behind could report a tap to the
        // next test more than once.
        EventManager::OnHotspotInteract.Remove(&OnUse);
        EventManager::OnEnableInteractionMenus.Remove(&OnOffer);
        EventManager::OnPointAndClick.Remove(&OnWalk);
    }

    /// A finger that lies there for so many frames.
    Effects Tap(engine::Vector2 place, double frame, int frames)
    {
        effects.clear();
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, place});
        for (; frames > 0; --frames)
            application->RunFrame(frame);
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, place});
        // Two more frames after the finger is lifted, so that effects of the release are counted
        // too, and so is a second effect that comes late.
        application->RunFrame(frame);
        application->RunFrame(frame);
        return effects;
    }

    // Asks whether the menu is enabled, not whether it is on, so that one still on its way counts
    // as well.
    static bool IsOffering() { return PlayerMenus::GetMenuWithName("Verbs")->IsEnabled(); }

    /// On the screen, or none.
    std::optional<engine::Vector2> FindGround();
    const Hotspot* FindThing();
    void GoOnToPlay();
    void TapSomething(double frame);

private:
    static engine::SceneObject* FindAt(engine::Vector2 place, const std::string& layer);
    static bool IsFree(engine::Vector2 place);
};

engine::SceneObject* TapsTest::FindAt(engine::Vector2 place, const std::string& layer)
{
    std::array<engine::Ref<engine::Collider>, 8> found;
    const engine::Vector2 point(KickStarter::CameraMain()->ScreenToWorld({place.x, place.y, 10}));
    const int count = engine::shapes.OverlapPoint(point, found, engine::layers.GetMask(layer));
    // Only the first collider found is looked at. Null means that there is none on this layer.
    return count > 0 ? &found[0]->Owner() : nullptr;
}

/// Neither beyond the screen nor below a menu, some of whose verbs may lie beside it.
bool TapsTest::IsFree(engine::Vector2 place)
{
    const auto width = static_cast<float>(engine::Screen::GetWidth());
    const auto height = static_cast<float>(engine::Screen::GetHeight());
    const bool isSeen = place.x > 0 && place.x < width && place.y > 0 && place.y < height;
    // Menus are also checked by their whole area, since a tap between their elements hits nothing
    // in the raycast but still belongs to the menu. They count y from the top, so at a height of
    // 720 a place at 60 is asked for as 660.
    return isSeen && engine::EventSystem::Raycast(place).empty() &&
           std::ranges::none_of(PlayerMenus::GetMenus(),
                                [&](const Menu* menu) {
                                    return menu->IsEnabled() && !menu->ignoreMouseClicks &&
                                           menu->IsPointInside({place.x, height - place.y});
                                });
}

std::optional<engine::Vector2> TapsTest::FindGround()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::Vector3 wick = KickStarter::player()->GetTransform().GetPosition();
    for (int tries = 0; tries < 200; ++tries)
    {
        // Only the lower half of the screen is searched. The place has to be ground that no thing
        // covers, or the tap would mean that thing.
        const engine::Vector2 place(dice.Range(0.0f, static_cast<float>(engine::Screen::GetWidth())),
                                    dice.Range(0.0f, static_cast<float>(engine::Screen::GetHeight()) / 2));
        // A place within 100 pixels of Wick to either side is left out, as he might have no way to
        // go.
        const bool isFar = std::abs(KickStarter::CameraMain()->WorldToScreen(wick).x - place.x) > 100;
        if (isFar && IsFree(place) && FindAt(place, settings.navMeshLayer) && !FindAt(place, settings.hotspotLayer))
            return place;
    }
    return {};
}

const Hotspot* TapsTest::FindThing()
{
    const std::vector<Hotspot*> all = engine::scenes.FindAll<Hotspot>();
    for (int tries = 0; tries < 50 && !all.empty(); ++tries)
    {
        const Hotspot* hotspot = all[static_cast<std::size_t>(dice.Range(0, static_cast<int>(all.size())))];
        const engine::Vector2 place = FindPlace(*hotspot);
        // Where things overlap, the one found first at this place has to be the one that was
        // drawn, or the tap would be credited to its neighbour.
        const bool isInFront = FindAt(place, KickStarter::settingsManager()->hotspotLayer) == &hotspot->Owner();
        // The same thing may be drawn more than once, so null after 50 tries doesn't prove that
        // there is nothing to tap.
        if (hotspot->IsOn() && isInFront && IsFree(place)) return hotspot;
    }
    return nullptr;
}

/// Through whatever the last tap has begun.
void TapsTest::GoOnToPlay()
{
    const auto canPlay = []
    {
        const std::string scene = SceneChanger::CurrentSceneName();
        return KickStarter::stateHandler()->gameState() == GameState::Normal &&
               (scene == "shore" || scene == "room" || scene == "lamp-room");
    };
    // DoNext is called only while the game can't be played freely, so it makes no move of the
    // story by using a chapter's thing.
    for (int steps = 0; !canPlay(); ++steps)
    {
        ASSERT_LT(steps, 100) << "stuck in " << SceneChanger::CurrentSceneName();
        DoNext();
    }
}

void TapsTest::TapSomething(double frame)
{
    // Half the taps last a single frame, the others from 1 to 11, since the upper end of the range
    // is left out.
    const int frames = dice.Range(0, 2) ? 1 : dice.Range(1, 12);
    if (IsOffering())
    {
        const bool takesVerb = dice.Range(0, 2);
        const auto ground = FindGround();
        if (!takesVerb && !ground) return;

        const MenuElement& verbs = *PlayerMenus::GetElementWithName("Verbs", "Verbs");
        const engine::Vector2 place = takesVerb ? FindPlace(verbs.GetSelectable(0)->Owner()) : *ground;
        // A verb has to have exactly one effect. A tap on the ground has none here, not even a
        // walk, because it only closes the menu.
        EXPECT_EQ(Tap(place, frame, frames).size(), takesVerb ? 1 : 0) << testing::PrintToString(effects);
        return;
    }
    if (dice.Range(0, 2))
    {
        const auto ground = FindGround();
        if (ground) EXPECT_EQ(Tap(*ground, frame, frames), Effects{"walk"}) << ground->x << " " << ground->y;
        return;
    }
    const Hotspot* thing = FindThing();
    if (!thing) return;

    // A thing with one use is used at once, and one with more opens the verbs. For the door, which
    // has one, the text is "use Door".
    const std::string effect = (thing->IsSingleInteraction() ? "use " : "offer ") + thing->Owner().name;
    EXPECT_EQ(Tap(FindPlace(*thing), frame, frames), Effects{effect});
}

TEST_F(TapsTest, EveryTapDoesOneThing)
{
    using enum TouchScreenHotspotInput;
    const std::pair<InputMethod, TouchScreenHotspotInput> ways[] = {{InputMethod::MouseAndKeyboard, TouchDown},
                                                                    {InputMethod::TouchScreen, TouchDown},
                                                                    {InputMethod::TouchScreen, TouchUp}};
    // A failure names its seed. With that number in SEED the failing round becomes the first, and
    // it gets the same way of input, as that depends on the seed alone.
    const char* first = std::getenv("SEED");
    // Three seeds in a row go through all three ways, so even a single round of Rounds makes three
    // games here.
    for (int round = 0; round < Rounds(1) * 3 && !HasFailure(); ++round)
    {
        const int seed = (first ? std::atoi(first) : 0) + round;
        SCOPED_TRACE("SEED=" + engine::ToText(seed));
        dice.Seed(static_cast<std::uint64_t>(seed));
        StartPlaying();
        std::tie(KickStarter::settingsManager()->inputMethod, KickStarter::settingsManager()->touchScreenHotspotInput) =
            ways[seed % 3];
        // The frame length stays the same for all taps of a round. At 15 frames a second, 11
        // frames keep the finger down for about 0.73 seconds.
        const double frame = 1.0 / std::array{15, 30, 60}[static_cast<std::size_t>(dice.Range(0, 3))];
        for (int tap = 0; tap < 30 && !HasFailure(); ++tap)
        {
            SCOPED_TRACE("tap " + engine::ToText(tap));
            ASSERT_NO_FATAL_FAILURE(GoOnToPlay());
            TapSomething(frame);
            // Half the time the next tap follows after a tenth of a second, while the effects of
            // the last one may still be going on.
            Wait(dice.Range(0, 2) ? 0.1 : dice.Range(0.1f, 2.0f));
        }
    }
}

TEST_F(TapsTest, TheGroundCountsWhateverTheLastTapWasFor)
{
    for (const InputMethod method : {InputMethod::MouseAndKeyboard, InputMethod::TouchScreen})
    {
        StartPlaying();
        KickStarter::settingsManager()->inputMethod = method;
        // This Tap reports the place as it is, so y counts from the bottom.
        EXPECT_EQ(Tap({612, 250}, 0.02, 5), Effects{"use Barrel"});
        Run(5);
        EXPECT_EQ(Tap({800, 60}, 0.02, 5), Effects{"walk"});

        EXPECT_EQ(Tap({730, 280}, 0.02, 5), Effects{"use Door"});
        // Too short to reach the door. The use was reported at the tap, before he arrives, and the
        // next tap has to send him elsewhere.
        Run(0.2);
        EXPECT_EQ(Tap({500, 60}, 0.02, 5), Effects{"walk"}) << "on the way to the door";
    }
}
