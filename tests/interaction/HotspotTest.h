/*
 * Builds scenes with hotspots and turns the player's clicks into something a test can compare.
 * Each slot gets an Interaction whose one TestStep writes a text into TestStep::log, and
 * HotspotEvents writes into the same log, so scripts and events stand there in the order in which
 * they came. The pointer helpers change a place in the scene into one on the screen, report it to
 * the input and run frames. TakeLog hands the log over and empties it for the next check.
 */
#pragma once
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "engine/shapes/BoxCollider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "navigation/Paths.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/TestStep.h"

/// A 2D scene with hotspots that the player can click. Scripts write their names into the log, and events theirs.
class HotspotTest : public InputTest
{
protected:
    using Log = std::vector<std::string>;

    Vel::PlayerInteraction& interaction = *Vel::KickStarter::playerInteraction();
    Vel::RuntimeInventory& inventory = *Vel::KickStarter::runtimeInventory();
    Vel::CursorManager& cursorManager = *Vel::KickStarter::cursorManager();

    HotspotTest()
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "DistantHotspot", "Player"});
        settings->cameraPerspective = Vel::CameraPerspective::TwoD;
        // These IDs are neither sorted nor equal to their places: verb 5 lies at place 0. A mix-up
        // of the two therefore shows in a test.
        for (const int id : {5, 3, 8})
            AddVerb(id);
        for (const int id : {0, 1, 2})
            AddItem(id);
        // The log is static, so entries of an earlier test would still be in it.
        TestStep::log.clear();
    }

    /// One unit wide and high. With a use interaction for each verb, named "use" and the verb's ID.
    static Vel::Hotspot& AddHotspot(const std::string& name, engine::Vector2 position = {},
                                    const std::vector<int>& verbs = {5})
    {
        engine::SceneObject& object = AddObject(name);
        object.transform.SetPosition(position);
        object.AddComponent<engine::BoxCollider>();
        auto& hotspot = object.AddComponent<Vel::Hotspot>();
        // An empty list of verbs makes a hotspot that has nothing to use.
        hotspot.provideUseInteraction = !verbs.empty();
        for (const int verb : verbs)
        {
            hotspot.useButtons.push_back(MakeSlot("use" + std::to_string(verb)));
            // Ties the slot to the cursor icon with this ID, from which labels take the verb's
            // name.
            hotspot.useButtons.back()->iconID = verb;
        }
        return hotspot;
    }

    // Running the look interaction writes "look" into the log.
    static void AddLook(Vel::Hotspot& hotspot)
    {
        hotspot.provideLookInteraction = true;
        hotspot.lookButton = MakeSlot("look");
    }

    // For item 2 the script writes "item2". The button is held by a shared pointer, so the
    // returned reference stays good when more slots are added.
    static Vel::Button& AddItemSlot(Vel::Hotspot& hotspot, int itemID)
    {
        hotspot.provideInvInteraction = true;
        hotspot.invButtons.push_back(MakeSlot("item" + std::to_string(itemID)));
        hotspot.invButtons.back()->invID = itemID;
        return *hotspot.invButtons.back();
    }

    /// Whose script writes the text into the log.
    static std::shared_ptr<Vel::Button> MakeSlot(const std::string& text)
    {
        auto slot = std::make_shared<Vel::Button>();
        // The interaction is a component in the scene and the slot takes just its address, whereas
        // it shares ownership of its steps.
        slot->interaction = &Add<Vel::Interaction>(text);
        slot->interaction->actions = {std::make_shared<TestStep>(text)};
        return slot;
    }

    // Does for an action list among the resources what MakeSlot does for one in the scene.
    static Vel::ActionListAsset& MakeAsset(const std::string& text)
    {
        auto& asset = engine::resources.Create<Vel::ActionListAsset>(text);
        asset.actions = {std::make_shared<TestStep>(text)};
        return asset;
    }

    /// Where a place in the scene lies on the screen.
    static engine::Vector2 ToScreen(engine::Vector2 position)
    {
        return engine::Vector2(Vel::KickStarter::CameraMain()->WorldToScreen(position));
    }

    void PointAt(engine::Vector2 position)
    {
        const engine::Vector2 place = ToScreen(position);
        MoveTo(place.x, place.y);
        // The report alone changes no hotspot; the frame lets the game take up the new place.
        RunFrame();
    }

    /// A short click; the next one after it is no double click.
    void Click(engine::Vector2 position, engine::Control control = engine::Control::MouseLeft)
    {
        PointAt(position);
        Press(control);
        // A frame between press and release, so that the game sees the button held. Reported
        // together, the two could fall into one frame.
        RunFrame();
        Release(control);
        Run(0.4);
    }

    // Empties the log while returning it, so the next call gives only what came after this one.
    static Log TakeLog() { return std::exchange(TestStep::log, {}); }

private:
    void AddVerb(int id)
    {
        auto icon = std::make_shared<Vel::CursorIcon>();
        icon->id = id;
        icon->label = "Verb" + std::to_string(id);
        cursorManager.cursorIcons.push_back(icon);
    }
};

/// Writes from now on what happens to hotspots into the log.
class HotspotEvents
{
public:
    // The handlers are static and use nothing of this object, so logging goes on even when the
    // object itself is gone.
    HotspotEvents()
    {
        Vel::EventManager::OnHotspotSelect.Add(&LogSelect);
        Vel::EventManager::OnHotspotDeselect.Add(&LogDeselect);
        Vel::EventManager::OnHotspotInteract.Add(&LogInteract);
        Vel::EventManager::OnHotspotReach.Add(&LogReach);
        Vel::EventManager::OnHotspotStopMovingTo.Add(&LogStop);
    }

private:
    static void Write(const char* what, const Vel::Hotspot* hotspot)
    {
        // An event can come without a hotspot; it is then logged as, for example, "deselect
        // nothing".
        TestStep::log.push_back(what + (hotspot ? hotspot->ToString() : std::string("nothing")));
    }
    static void LogSelect(Vel::Hotspot* hotspot) { Write("select ", hotspot); }
    static void LogDeselect(Vel::Hotspot* hotspot) { Write("deselect ", hotspot); }
    static void LogInteract(Vel::Hotspot* hotspot, Vel::Button*) { Write("interact ", hotspot); }
    static void LogReach(Vel::Hotspot* hotspot, Vel::Button*) { Write("reach ", hotspot); }
    static void LogStop(Vel::Hotspot* hotspot) { Write("stop ", hotspot); }
};
