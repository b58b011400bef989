/*
 * Changes scene objects at random, leaves the scene or saves and loads the game, and checks that
 * the objects come back as they were. The table recordedThings has a row for each recorder: the
 * components its object needs, a function that changes the object and one that describes it as
 * text. RecordersTest writes a scene with one object per row, and ChangeAll and Describe walk the
 * table in the same order, finding the objects by constant IDs that count up from 10. The
 * descriptions from before and after are then compared. The last three tests use small scenes of
 * their own for cases that chance would not single out.
 */
#include "camera/FadeType.h"
#include "camera/GameCamera2DDrag.h"
#include "characters/FootstepSounds.h"
#include "characters/NPC.h"
#include "characters/Surface.h"
#include "effects/Shapeable.h"
#include "effects/SpriteFader.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/shapes/BoxCollider.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/PolygonCollider.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "navigation/NavigationMesh.h"
#include "persistence/Options.h"
#include "scripting/ActionList.h"
#include "scripting/ActionParameter.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"
#include "scripting/Vel_Trigger.h"
#include "sound/Sound.h"
#include "speech/Conversation.h"
#include "tests/persistence/SceneVisits.h"
#include "tests/support/Rounds.h"
#include "tests/support/TestStep.h"
#include "tests/support/WriteSound.h"
#include "tests/support/WriteVideo.h"
#include <functional>

using namespace Vel;
using engine::SceneObject;

namespace
{

// Shared by the whole table and seeded with the round number. The rows draw from it in turn, so an
// additional draw in one row changes what the rows after it get for the same seed.
engine::Random dice;

bool Chance()
{
    return dice.Range(0, 2) == 1;
}

// Joins the values into one text, each followed by a space. Fractions are rounded to hundredths,
// so tiny losses from storing them seldom show: 0.256f, true and 3 give "26 yes 3 ".
std::string Say(auto... values)
{
    std::string text;
    const auto add = [&](const auto& value)
    {
        // The order of the tests matters: bool and the floating-point types are arithmetic too, so
        // the last test would catch them and print 1 for yes and unrounded fractions.
        if constexpr (std::is_same_v<std::decay_t<decltype(value)>, bool>) text += value ? "yes " : "no ";
        else if constexpr (std::is_floating_point_v<std::decay_t<decltype(value)>>)
            text += std::to_string(std::lround(value * 100)) + " ";
        else if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>) text += std::to_string(value) + " ";
        else text += std::string(value) + " ";
    };
    (add(values), ...);
    return text;
}

// For a single vector this is chosen over the template above, which would try to make a string of
// it.
std::string Say(const engine::Vector3& vector)
{
    return Say(vector.x, vector.y, vector.z);
}

/// One kind of recorder: an object that has it, what may happen to that object, and how it is then.
struct Recorded
{
    // Serves both as the recorder's type and as the object's name, by which other rows find it.
    // RememberVisibility occurs twice, so only the constant ID tells those two objects apart.
    const char* name;
    // Pasted into the scene text right after the constant ID. Fields at the start belong to the
    // recorder; a leading "}" closes the recorder, and another component follows. The last brace
    // is left out, because the constructor adds it.
    const char* components; ///< beside the recorder's constant ID
    std::function<void(SceneObject&)> change;
    // Must read only what the recorder is meant to keep, since any difference in the text fails
    // the test.
    std::function<std::string(const SceneObject&)> describe;
};

// The place of a row decides its object's constant ID, the first being 10.
const std::vector<Recorded> recordedThings = {
    {"RememberTransform", R"("saveParent": true)",
     [](SceneObject& object)
     {
         object.transform.SetPosition({dice.Range(-9.0f, 9.0f), dice.Range(-9.0f, 9.0f), 1});
         object.transform.SetEuler({0, 0, dice.Range(0.0f, 359.0f)});
         object.transform.SetLocalScale({dice.Range(0.5f, 2.0f), 1, 1});
         object.SetParent(Chance() ? engine::scenes.FindObject("RememberName") : nullptr);
     },
     [](const SceneObject& object)
     {
         return Say(object.transform.GetPosition()) + Say(object.transform.GetEuler()) +
                Say(object.transform.GetLocalScale()) + (object.GetParent() ? object.GetParent()->name : "");
     }},
    {"RememberVisibility", R"(}, {"type": "SpriteRenderer"}, {"type": "SpriteFader", "minAlpha": 0.2)",
     [](SceneObject& object)
     {
         auto* fader = object.GetComponent<SpriteFader>();
         // A fade left over from the round before would otherwise run on over the new alpha.
         fader->EndFade();
         fader->SetAlpha(dice.Value());
         if (Chance()) fader->Fade(Chance() ? FadeType::fadeIn : FadeType::fadeOut, dice.Range(1.0f, 9.0f));
         // A fading sprite is kept enabled; only without a fade is it left to chance.
         object.GetComponent<engine::SpriteRenderer>()->SetEnabled(fader->IsFading() || Chance());
     },
     [](const SceneObject& object)
     {
         const auto* fader = object.GetComponent<SpriteFader>();
         const auto* sprite = object.GetComponent<engine::SpriteRenderer>();
         // Time and direction of a fade are added only while one is under way, as they mean
         // nothing afterwards.
         return Say(sprite->IsEnabled(), sprite->color.a, fader->IsFading()) +
                (fader->IsFading() ? Say(fader->FadeTime(), fader->FadeType() == FadeType::fadeIn) : "");
     }},
    {"RememberVisibility", R"("saveColour": true}, {"type": "SpriteRenderer")",
     [](SceneObject& object) {
         object.GetComponent<engine::SpriteRenderer>()->color = {dice.Value(), dice.Value(), dice.Value(),
                                                                 dice.Value()};
     },
     [](const SceneObject& object)
     {
         const engine::Color& color = object.GetComponent<engine::SpriteRenderer>()->color;
         return Say(color.r, color.g, color.b, color.a);
     }},
    {"RememberMaterial", R"(}, {"type": "SpriteRenderer", "materials": ["Wood"])",
     [](SceneObject& object)
     {
         object.GetComponent<engine::SpriteRenderer>()->materials[0] =
             engine::resources.Load<engine::Material>(Chance() ? "Wood" : "Gold");
     },
     [](const SceneObject& object) { return object.GetComponent<engine::SpriteRenderer>()->materials[0]->name; }},
    {"RememberName", "", [](SceneObject& object) { object.name = "RememberName"; },
     [](const SceneObject& object) { return object.name; }},
    {"RememberShapeable", R"(}, {"type": "Shapeable", "shapeGroups": [{"shapeKeys": [{"ID": 1}, {"ID": 2}]},
                                                                     {"ID": 1, "shapeKeys": [{"ID": 3}]}])",
     [](SceneObject& object)
     {
         // The draws start at 0 and 2, which are not keys of their groups: the first has 1 and 2,
         // the second only 3. So a key that does not exist is asked for as well.
         object.GetComponent<Shapeable>()->SetActiveKey(0, dice.Range(0, 3), dice.Range(1.0f, 100.0f), 0);
         object.GetComponent<Shapeable>()->SetActiveKey(1, dice.Range(2, 4), dice.Range(1.0f, 100.0f), 0);
     },
     [](const SceneObject& object)
     {
         std::string text;
         for (const ShapeGroup& group : object.GetComponent<Shapeable>()->shapeGroups)
             text += Say(group.GetActiveKeyID(), group.GetActiveKeyValue());
         return text;
     }},
    {"RememberAnimator", R"("saveController": true}, {"type": "Animator", "controller": "Bird")",
     [](SceneObject& object)
     {
         auto* animator = object.GetComponent<engine::Animator>();
         // Comes first because the parameters, layers and states used below are defined in the
         // controller's file.
         animator->SetController(engine::resources.Load<engine::AnimatorController>(Chance() ? "Bird" : "Fish"));
         animator->SetFloat("Speed", dice.Value());
         animator->SetBool("Flies", Chance());
         animator->SetInteger("Age", dice.Range(0, 9));
         animator->SetLayerWeight(1, dice.Value());
         animator->Play(Chance() ? "Sit" : "Sing", 0, dice.Value());
         animator->Advance(0);
     },
     [](const SceneObject& object)
     {
         auto* animator = object.GetComponent<engine::Animator>();
         const engine::AnimatorStateInfo state = animator->GetCurrentState();
         return Say(animator->GetController()->name, animator->GetFloat("Speed"), animator->GetBool("Flies"),
                    animator->GetInteger("Age"), animator->GetLayerWeight(1), state.nameHash, state.normalizedTime);
     }},
    {"RememberTimeline", R"("saveBindings": true}, {"type": "TimelineDirector", "timeline": "Film")",
     [](SceneObject& object)
     {
         auto* director = object.GetComponent<engine::TimelineDirector>();
         // Ends what the previous round left playing; whether the film plays now is drawn at the
         // end.
         director->Stop();
         director->SetTime(dice.Range(0.0f, 5.0f));
         director->SetBinding(0, engine::scenes.FindObject(Chance() ? "RememberName" : "RememberMaterial"));
         if (Chance()) director->Play();
     },
     [](const SceneObject& object)
     {
         const auto* director = object.GetComponent<engine::TimelineDirector>();
         return Say(director->IsPlaying(), director->GetTime(), director->GetBinding(0)->name);
     }},
    {"RememberVideoPlayer", R"("saveClipAsset": true}, {"type": "VideoPlayer", "clip": "dawn")",
     [](SceneObject& object)
     {
         auto* player = object.GetComponent<engine::VideoPlayer>();
         player->Stop();
         player->SetClip(engine::resources.Load<engine::VideoClip>(Chance() ? "dawn" : "dusk"));
         // Leaves the player stopped with its new clip, one of three outcomes besides playing and
         // paused.
         if (Chance()) return;
         // While playing, the time is described in whole seconds. Starting 0.2 into a second
         // leaves 0.8 seconds of real time before the description changes: 3.2 and 3.9 both give
         // 300. A paused player is compared to the hundredth.
         player->SetTime(dice.Range(0, 4) + 0.2);
         player->Play();
         if (Chance()) player->Pause();
     },
     [](const SceneObject& object)
     {
         const auto* player = object.GetComponent<engine::VideoPlayer>();
         // It plays in real time.
         const double time = player->IsPlaying() ? std::floor(player->GetTime()) : player->GetTime();
         return Say(player->GetClip()->name, player->IsPlaying(), time);
     }},
    {"RememberParticleSystem", R"(}, {"type": "ParticleSystem")",
     [](SceneObject& object)
     {
         auto* particles = object.GetComponent<engine::ParticleSystem>();
         // Starts the system in every case, so that the draws below end in paused, stopped or
         // still playing.
         particles->Play();
         particles->SetTime(dice.Range(0.0f, 5.0f));
         if (Chance()) particles->Pause();
         else if (Chance()) particles->Stop();
     },
     [](const SceneObject& object)
     {
         const auto* particles = object.GetComponent<engine::ParticleSystem>();
         return Say(particles->IsPlaying(), particles->IsPaused(), particles->GetTime());
     }},
    {"RememberFootstepSounds", R"(}, {"type": "FootstepSounds")",
     [](SceneObject& object)
     {
         object.GetComponent<FootstepSounds>()->SetCurrentSurface(
             KickStarter::settingsManager()->GetSurface(dice.Range(0, 3)));
     },
     [](const SceneObject& object)
     {
         // Begin creates only surfaces 1 and 2, so -1 cannot be mistaken for one of them.
         const Surface* surface = object.GetComponent<FootstepSounds>()->CurrentSurface();
         return Say(surface ? surface->ID : -1);
     }},
    {"RememberSound", R"(}, {"type": "AudioSource", "pitch": 0}, {"type": "Sound")",
     [](SceneObject& object)
     {
         auto* sound = object.GetComponent<Sound>();
         sound->ChangeRelativeVolume(dice.Value());
         if (Chance()) return sound->Stop();
         // The first sample stays below 20000, well inside the 44100 samples that the fixture
         // writes for each clip.
         sound->Play(engine::resources.Load<engine::AudioClip>(Chance() ? "rain" : "wind"), Chance(),
                     dice.Range(0, 20000));
     },
     [](const SceneObject& object)
     {
         const auto* source = object.GetComponent<engine::AudioSource>();
         const std::string volume = Say(object.GetComponent<Sound>()->relativeVolume, source->IsPlaying());
         // Clip, loop and position of a silent source are left out, as they need not come back.
         // While it plays, the pitch of 0 in the scene text holds it at its sample, so the
         // position can be compared exactly.
         if (!source->IsPlaying()) return volume;
         return volume + Say(source->GetClip()->name, source->loop, source->GetSamplePosition());
     }},
    {"RememberMoveable", R"(}, {"type": "Moveable_Drag", "track": "RememberTrack", "retainOriginalTransform": true)",
     [](SceneObject& object)
     {
         auto* drag = object.GetComponent<Moveable_Drag>();
         drag->AutoMoveAlongTrack(dice.Value(), 0, false);
         Chance() ? drag->TurnOn() : drag->TurnOff();
     },
     [](const SceneObject& object)
     {
         const auto* drag = object.GetComponent<Moveable_Drag>();
         // The position is read along with the track value, so a lever that has its value back but
         // was not moved to its place is noticed.
         return Say(drag->IsOn(), drag->trackValue) + Say(object.transform.GetPosition());
     }},
    {"RememberTrack", R"(}, {"type": "DragTrack_Straight", "allTrackSnapData": [{"id": 1}, {"id": 2}])",
     [](SceneObject& object)
     {
         for (const auto& region : object.GetComponent<DragTrack>()->allTrackSnapData)
             region->SetEnabled(Chance());
     },
     [](const SceneObject& object)
     {
         const auto* track = object.GetComponent<DragTrack>();
         return Say(track->GetSnapData(1)->IsEnabled(), track->GetSnapData(2)->IsEnabled());
     }},
    {"RememberTrigger", R"(}, {"type": "BoxCollider"}, {"type": "Vel_Trigger")",
     [](SceneObject& object)
     { Chance() ? object.GetComponent<Vel_Trigger>()->TurnOn() : object.GetComponent<Vel_Trigger>()->TurnOff(); },
     [](const SceneObject& object) { return Say(object.GetComponent<Vel_Trigger>()->IsOn()); }},
    {"RememberCollider", R"("startState": "Off"}, {"type": "BoxCollider")",
     [](SceneObject& object) { object.GetComponent<engine::Collider>()->SetEnabled(Chance()); },
     [](const SceneObject& object) { return Say(object.GetComponent<engine::Collider>()->IsEnabled()); }},
    {"RememberNavMesh2D", R"(}, {"type": "PolygonCollider"}, {"type": "NavigationMesh")",
     [](SceneObject& object)
     {
         auto* ground = object.GetComponent<NavigationMesh>();
         // Both are ordinary objects of the scene with constant IDs 1 and 2. Over the rounds, a
         // hole that is already there may be added again and one that is absent removed.
         for (const char* name : {"Pond", "Well"})
         {
             auto* hole = engine::scenes.FindObject(name)->GetComponent<engine::PolygonCollider>();
             Chance() ? ground->AddHole(hole) : ground->RemoveHole(hole);
         }
     },
     [](const SceneObject& object)
     {
         std::string text;
         // Names are joined in list order, so the order of the holes has to come back too.
         for (const auto& hole : object.GetComponent<NavigationMesh>()->polygonColliderHoles)
             text += hole->GetName();
         return text;
     }},
    {"RememberGameCamera2DDrag", R"(}, {"type": "Camera", "enabled": false}, {"type": "GameCamera2DDrag")",
     [](SceneObject& object) {
         object.GetComponent<GameCamera2DDrag>()->SetPosition({dice.Range(0.0f, 9.0f), dice.Value()});
     },
     [](const SceneObject& object)
     {
         const engine::Vector2 position = object.GetComponent<GameCamera2DDrag>()->GetPosition();
         return Say(position.x, position.y);
     }},
    {"RememberHotspot", R"(}, {"type": "BoxCollider"}, {"type": "Hotspot", "provideUseInteraction": true,
                           "useButtons": [{}, {}], "provideLookInteraction": true, "lookButton": {})",
     [](SceneObject& object)
     {
         auto* hotspot = object.GetComponent<Hotspot>();
         Chance() ? hotspot->TurnOn() : hotspot->TurnOff();
         // One name contains "|", which also separates saved labels, so it has to be shown that
         // the name survives whole.
         hotspot->SetName(Chance() ? "Door | gate" : "Gate", -1);
         hotspot->SetButtonState(hotspot->lookButton.get(), Chance());
         for (const auto& button : hotspot->useButtons)
             hotspot->SetButtonState(button.get(), Chance());
     },
     [](const SceneObject& object)
     {
         const auto* hotspot = object.GetComponent<Hotspot>();
         return Say(hotspot->IsOn(), hotspot->GetName(0), hotspot->lookButton->isDisabled,
                    hotspot->useButtons[0]->isDisabled, hotspot->useButtons[1]->isDisabled);
     }},
    {"RememberNPC", R"(}, {"type": "NPC")",
     [](SceneObject& object)
     {
         auto* npc = object.GetComponent<NPC>();
         npc->Teleport({dice.Range(-9.0f, 9.0f), dice.Range(-9.0f, 9.0f), 0});
         npc->SetRotation(dice.Range(0.0f, 359.0f));
         npc->walkSpeedScale = dice.Range(1.0f, 5.0f);
         npc->SetName(Chance() ? "Ann" : "Ben", -1);
     },
     [](const SceneObject& object)
     {
         const auto* npc = object.GetComponent<NPC>();
         return Say(object.transform.GetPosition()) + Say(npc->TransformRotation().ToEuler()) +
                Say(npc->walkSpeedScale, npc->GetName(0));
     }},
    {"RememberContainer", R"(}, {"type": "Container")",
     [](SceneObject& object)
     {
         auto* container = object.GetComponent<Container>();
         // Both branches of the conditional need the same type, so the result of Add is cast away
         // to match RemoveAll.
         Chance() ? container->RemoveAll() : void(container->Add(dice.Range(1, 4), 1));
     },
     [](const SceneObject& object)
     {
         const auto* container = object.GetComponent<Container>();
         return Say(container->GetCount(1), container->GetCount(2), container->GetCount(3));
     }},
    {"RememberConversation", R"(}, {"type": "Conversation", "options": [{"ID": 1, "label": "Hello"}, {"ID": 2}])",
     [](SceneObject& object)
     {
         auto* conversation = object.GetComponent<Conversation>();
         conversation->SetOptionState(dice.Range(1, 3), Chance(), dice.Range(0, 9) == 0);
         // The labels contain "|" and ":", both used as separators in stored save labels. The line
         // ID 5 is described as well.
         conversation->RenameOption(1, Chance() ? "a|b" : "c:d", 5);
         conversation->options[0]->hasBeenChosen = Chance();
         conversation->lastOption = dice.Range(-1, 2);
     },
     [](const SceneObject& object)
     {
         const auto* conversation = object.GetComponent<Conversation>();
         std::string text = Say(conversation->lastOption);
         for (const auto& option : conversation->options)
             text += Say(option->isOn, option->isLocked, option->hasBeenChosen, option->label, option->lineID);
         return text;
     }},
    {"RememberVariables",
     R"(}, {"type": "Variables", "vars": [{"type": "Integer", "id": 1}, {"type": "String", "id": 2},
                                                             {"type": "SceneObject", "id": 3}])",
     [](SceneObject& object)
     {
         auto* variables = object.GetComponent<Variables>();
         variables->GetVariable(1)->SetIntegerValue(dice.Range(-9, 9));
         // Covers a text with both separator characters as well as an empty one, which must not
         // come back as something else.
         variables->GetVariable(2)->SetStringValue(Chance() ? "x:y|z" : "");
         // Points at objects of other rows, which have constant IDs and names that occur once in
         // the scene.
         variables->GetVariable(3)->SetSceneObjectValue(
             engine::scenes.FindObject(Chance() ? "RememberTrigger" : "RememberCollider"));
     },
     [](const SceneObject& object)
     {
         auto* variables = object.GetComponent<Variables>();
         // May be null when the reference was not found again; "none" then makes the comparison
         // fail instead of the program.
         const SceneObject* value = variables->GetVariable(3)->SceneObjectValue();
         return Say(variables->GetVariable(1)->IntegerValue(), variables->GetVariable(2)->TextValue(),
                    value ? value->name : "none");
     }},
    {"RememberActionListParameters", R"(}, {"type": "ActionList", "useParameters": true,
                                         "parameters": [{"ID": 1, "parameterType": "Integer"}])",
     [](SceneObject& object) { object.GetComponent<ActionList>()->GetParameter(1)->SetValue(dice.Range(0, 99)); },
     [](const SceneObject& object) { return Say(object.GetComponent<ActionList>()->GetParameter(1)->intValue); }},
};

} // namespace

// Writes the whole project to disk in the constructor and opens it with Begin. A test that writes
// further files must call Begin again before it goes to a scene.
class RecordersTest : public SceneVisits
{
protected:
    RecordersTest()
    {
        // The two holes take IDs 1 and 2, below those of the table.
        std::string objects = R"({"name": "Pond", "components": [{"type": "PolygonCollider"},
                                                                 {"type": "ConstantID", "constantID": 1}]},
                                 {"name": "Well", "components": [{"type": "PolygonCollider"},
                                                                 {"type": "ConstantID", "constantID": 2}]})";
        // ChangeAll and Describe count from the same number, so all three must be altered
        // together.
        int constantID = 10;
        for (const Recorded& thing : recordedThings)
        {
            const std::string fields = thing.components;
            // For the first row this gives an object named RememberTransform whose component has
            // "constantID": 10, "saveParent": true. The comma after the ID is left out when the
            // row has no fields or starts by closing the recorder, as the text would not be valid
            // otherwise.
            objects += R"(, {"name": ")" + std::string(thing.name) + R"(", "components": [{"type": ")" + thing.name +
                       R"(", "constantID": )" + std::to_string(constantID++) +
                       (fields.empty() || fields[0] == '}' ? "" : ", ") + fields + "}]}";
        }
        WriteScene("Second", objects);
        WriteFile("assets/Wood.json", R"({"type": "Material"})");
        WriteFile("assets/Gold.json", R"({"type": "Material"})");
        WriteFile("assets/Film.json", R"({"type": "Timeline", "duration": 9, "tracks": [{"type": "ClipTrack"}]})");
        // Both controllers have the same parameters, layers and states, so whatever is drawn fits
        // either of them.
        for (const char* name : {"Bird", "Fish"})
        {
            WriteFile(std::string("assets/") + name + ".json", R"({"type": "AnimatorController",
                "parameters": [{"name": "Speed"}, {"name": "Flies", "type": "Boolean"},
                               {"name": "Age", "type": "Integer"}],
                "layers": [{"states": [{"name": "Sit"}, {"name": "Sing"}]}, {"states": [{"name": "Blink"}]}]})");
        }
        // Each picture is 16 by 16 pixels of four bytes, hence 1024 bytes.
        for (const char* name : {"dawn", "dusk"})
            WriteVideo(folder.path / "game" / (std::string(name) + ".avi"),
                       std::vector(50, engine::Picture{16, 16, std::vector<std::uint8_t>(1024)}));
        for (const char* name : {"rain", "wind"})
            WriteSound(folder.path / "game" / (std::string(name) + ".wav"), std::vector<float>(44100, 0.1f));
        Begin();
    }

    /// The game as its designers have made it.
    void Begin()
    {
        // What follows is set in code and not stored in the project's files, so it has to be done
        // again each time the project is opened.
        OpenProject();
        engine::layers.SetNames({"Default", "Ignore Raycast", "DistantHotspot", "Player"});
        // Without this, adding the same item twice could not raise its count in the container.
        for (const int item : {1, 2, 3})
            AddItem(item).canCarryMultiple = true;
        for (const int ID : {1, 2})
            settings->surfaces.emplace_back(std::make_shared<Surface>())->ID = ID;
        // The name is part of the key under which options are stored, so it is set before they are
        // loaded.
        settings->saveFileName = "Game";
        Options::LoadPrefs();
    }

    // Needs the scene "Second" to be open, because the objects found are used without a check.
    // Starts from whatever state the objects are in, not from a fresh scene.
    static void ChangeAll()
    {
        int constantID = 10;
        for (const Recorded& thing : recordedThings)
            thing.change(*FindByID(constantID++));
    }

    /// Without any time that the game would go on in.
    void WaitForLoad()
    {
        // One frame runs before the first check, so that a load that only starts with the next
        // frame is not missed. All frames last 0 seconds, which keeps fades and films where the
        // save left them.
        application->RunFrame(0);
        // Reading the save, setting up after it and changing the scene may end at different times,
        // so all three must be over.
        while (Saves().IsLoadUnderWay() || Saves().IsInitialisingAfterLoad() ||
               KickStarter::sceneChanger()->IsLoading())
            application->RunFrame(0);
        application->RunFrame(0);
    }

    static SaveSystem& Saves() { return *KickStarter::saveSystem(); }

    // Goes by the length of the second list; both come from Describe and have one entry per row. A
    // mismatch does not end the loop, so every recorder that failed is reported, and each text
    // starts with its name.
    static void Compare(const std::vector<std::string>& after, const std::vector<std::string>& before)
    {
        for (std::size_t index = 0; index < before.size(); ++index)
            EXPECT_EQ(after[index], before[index]);
    }

    static std::vector<std::string> Describe()
    {
        std::vector<std::string> states;
        int constantID = 10;
        for (const Recorded& thing : recordedThings)
            states.push_back(std::string(thing.name) + ": " + thing.describe(*FindByID(constantID++)));
        return states;
    }
};

TEST_F(RecordersTest, ARandomSceneIsAsItWasLeft)
{
    GoTo("Second");
    // With the clock stopped, films, fades and particles stand still between the description and
    // the return.
    engine::clock.timeScale = 0;
    // The rounds build on each other: each one changes what the previous one brought back.
    for (int round = 0; round < Rounds(20); ++round)
    {
        SCOPED_TRACE(round);
        // The trace shows the round and thereby the seed of a failure.
        dice.Seed(round);
        ChangeAll();
        const std::vector<std::string> before = Describe();

        LeaveAndReturn();
        Compare(Describe(), before);
    }
    engine::clock.timeScale = 1;
}

TEST_F(RecordersTest, ASavedGameIsAsItWas)
{
    GoTo("Second");
    for (int round = 0; round < Rounds(12); ++round)
    {
        SCOPED_TRACE(round);
        dice.Seed(round);
        engine::clock.timeScale = 0;
        ChangeAll();
        const std::vector<std::string> before = Describe();
        // The description is taken just before saving, with nothing changed in between.
        SaveSystem::SaveGame(1);
        // Lets some frames pass so that the save is not overtaken by what happens next.
        for (int frame = 0; frame < 5; ++frame)
            RunFrame();

        // The player plays on here, goes elsewhere, or ends the program.
        if (round % 3 == 0) ChangeAll();
        // Here the load has to bring back the scene as well as the state of its objects.
        if (round % 3 == 1) GoTo("Empty");
        if (round % 3 == 2)
        {
            // The game is built up again from the project, so the state can come only from the
            // stored save. Begin also names the save as before, and the new game's clock has to be
            // stopped again.
            Start();
            Begin();
            engine::clock.timeScale = 0;
        }
        // Ends the test at once, as comparing without a loaded game would only add misleading
        // failures.
        ASSERT_TRUE(SaveSystem::LoadGame(1));
        WaitForLoad();
        // Describe relies on the objects of this scene being there.
        ASSERT_EQ(SceneChanger::CurrentSceneName(), "Second");
        Compare(Describe(), before);
    }
    engine::clock.timeScale = 1;
}

TEST_F(RecordersTest, OfTwoCollidersTheSolidOneIsRecorded)
{
    WriteScene("Third", R"({"name": "Gate", "components": [{"type": "BoxCollider"}, {"type": "BoxCollider3D"},
        {"type": "RememberCollider", "constantID": 5, "startState": "Off"}]})");
    // Opens the project again, now with the scene written above.
    Begin();
    GoTo("Third");
    // The recorder's start state "Off" reaches only the BoxCollider3D; the other collider stays
    // enabled.
    EXPECT_TRUE(FindByID(5)->GetComponent<engine::BoxCollider>()->IsEnabled());
    EXPECT_FALSE(FindByID(5)->GetComponent<engine::BoxCollider3D>()->IsEnabled());

    // Both are switched to the opposite. After the return the BoxCollider is enabled again, as the
    // scene file has it, while the BoxCollider3D has kept its change, so only the latter was
    // recorded.
    FindByID(5)->GetComponent<engine::BoxCollider>()->SetEnabled(false);
    FindByID(5)->GetComponent<engine::BoxCollider3D>()->SetEnabled(true);
    GoTo("Empty");
    GoTo("Third");
    EXPECT_TRUE(FindByID(5)->GetComponent<engine::BoxCollider>()->IsEnabled());
    EXPECT_TRUE(FindByID(5)->GetComponent<engine::BoxCollider3D>()->IsEnabled());
}

TEST_F(RecordersTest, AFireBurnsOnlyWhereNobodyHasPutItOut)
{
    // Builds the text of an object with a particle system and two recorders that share one
    // constant ID. The additional fields go to the particle system.
    const auto fire = [](const std::string& name, int constantID, const std::string& fields)
    {
        return R"({"name": ")" + name + R"(", "components": [{"type": "ParticleSystem", "lifetime": 1)" + fields +
               R"(}, {"type": "RememberParticleSystem", "constantID": )" + std::to_string(constantID) +
               R"(, "retainInTemplate": true}, {"type": "RememberTransform", "saveScenePresence": true, "constantID": )" +
               std::to_string(constantID) + R"(, "retainInTemplate": true}]})";
    };
    // The torch burns from the start, while the stove's system is disabled.
    WriteScene("Second", fire("Torch", 5, "") + ", " + fire("Stove", 6, R"(, "enabled": false)"));
    // The candle is in no scene file. It is made from this template while the game runs, and its
    // RememberTransform, which saves scene presence, is what lets it exist again after a return.
    WriteFile("templates/SaveableData/Templates/Candle.json", fire("Candle", 7, ""));
    Begin();
    GoTo("Second");
    engine::scenes.Instantiate(*engine::resources.LoadTemplate("SaveableData/Templates/Candle"));
    Run(0.5);
    const auto count = [](int constantID)
    { return FindByID(constantID)->GetComponent<engine::ParticleSystem>()->GetParticleCount(); };
    // The stove, ID 6, is left out because it was never lit.
    for (const int constantID : {5, 7})
    {
        EXPECT_GT(count(constantID), 0);
        FindByID(constantID)->GetComponent<engine::ParticleSystem>()->Stop();
    }
    // Longer than the particles' lifetime of 1, so those already in the air are gone before the
    // scene is left.
    Run(2);

    // The second visit shows that the state recorded after a return is right as well, not only the
    // first one.
    for (int visit = 0; visit < 2; ++visit)
    {
        LeaveAndReturn();
        Run(0.5);
        for (const int constantID : {5, 6, 7})
            EXPECT_EQ(count(constantID), 0) << constantID;
    }
    // Shows that the stove was dark because it was disabled and not because it could not burn.
    FindByID(6)->GetComponent<engine::ParticleSystem>()->SetEnabled(true);
    Run(0.5);
    EXPECT_GT(count(6), 0);

    // One that is lit at the last moment burns, too.
    engine::DestroyNow(FindByID(7));
    // No frame runs between making the candle and leaving. It must come back burning and not take
    // over the state of the one that was put out under the same ID.
    engine::scenes.Instantiate(*engine::resources.LoadTemplate("SaveableData/Templates/Candle"));
    LeaveAndReturn();
    Run(0.5);
    EXPECT_GT(count(7), 0);
}

TEST_F(RecordersTest, ALeverThatRestsInItsRegionHasAnswered)
{
    // The lever starts at 0.45 on the track, close to the snap region at 0.5. Coming to rest there
    // runs the cutscene, whose single step adds a line to the log.
    WriteScene("Second", R"({"name": "Bridge", "components": [{"type": "Cutscene",
            "actions": [{"type": "TestStep", "name": "opens"}]}]},
        {"name": "Track", "components": [{"type": "DragTrack_Straight", "doSnapping": true,
            "allTrackSnapData": [{"positionAlong": 0.5, "cutsceneOnSnap": "Bridge"}]}]},
        {"name": "Lever", "components": [{"type": "Moveable_Drag", "track": "Track", "trackValueOnStart": 0.45},
            {"type": "RememberMoveable", "constantID": 5}]})");
    Begin();
    // The log is static and may still hold the steps of an earlier test.
    TestStep::log.clear();
    GoTo("Second");
    // Gives the lever time to snap into the region and the cutscene time to run.
    Run(3);
    EXPECT_EQ(TestStep::log.size(), 1u);

    // Returning to the scene and loading a save both put the lever back in the region. Neither may
    // run the cutscene again, so the log still has one line.
    LeaveAndReturn();
    Run(1);
    SaveSystem::SaveGame(1);
    Run(0.1);
    ASSERT_TRUE(SaveSystem::LoadGame(1));
    Run(1);
    EXPECT_EQ(TestStep::log.size(), 1u);

    // Whoever leaves lets go of it, and then it answers anew.
    FindByID(5)->GetComponent<Moveable_Drag>()->isHeld = true;
    LeaveAndReturn();
    Run(1);
    // The held lever was released by leaving, so it snapped once more and added the second line.
    EXPECT_EQ(TestStep::log.size(), 2u);
}
