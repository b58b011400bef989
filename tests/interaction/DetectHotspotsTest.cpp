/*
 * Checks which hotspots a player's detector finds, which of them is selected, and when a click may
 * use them. The fixture hangs a trigger circle on the player, so teleporting the player and
 * running a few frames changes what is detected. Selected and Cycle read and move the selection,
 * while the log of the base fixture shows which use a click has caused. The later tests restrict
 * clicks by a boundary and repeat the detection with 3D bodies.
 */
#include "interaction/hotspots/DetectHotspots.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/shapes/CircleCollider.h"
#include "interaction/hotspots/InteractiveBoundary.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;

/// A player who notices hotspots within three units.
class DetectHotspotsTest : public HotspotTest
{
protected:
    // Has to stay above the detector: members are initialised in the order of their declaration,
    // and AddDetector already uses the player.
    Player& player = AddPlayer({});
    DetectHotspots& detector = AddDetector();

    DetectHotspotsTest()
    {
        settings->hotspotDetection = HotspotDetection::PlayerVicinity;
        settings->movementMethod = MovementMethod::Direct;
        engine::clock.physicsStep = engine::Application::fixedFrame;
    }

    DetectHotspots& AddDetector()
    {
        player.Owner().AddComponent<engine::Body2D>();
        engine::SceneObject& object = player.Owner().AddChild(std::make_unique<engine::SceneObject>("Detector"));
        object.layer = engine::layers.Find("Ignore Raycast");
        auto& collider = object.AddComponent<engine::CircleCollider>();
        collider.SetRadius(3);
        collider.isTrigger = true;
        player.hotspotDetector = &object.AddComponent<DetectHotspots>();
        return *player.hotspotDetector;
    }

    std::string Selected()
    {
        // Contacts and the detector's choice come about while frames run, so a hotspot that was
        // just added or moved needs this before it counts.
        Run(0.1);
        const Hotspot* selected = detector.GetSelected();
        return selected ? selected->ToString() : "";
    }

    void Cycle(bool goRight)
    {
        input.SimulateInputButton(goRight ? "CycleHotspotsRight" : "CycleHotspotsLeft");
        // Called directly, so that the simulated press is answered at once, without a frame in
        // between.
        detector._Update();
    }
};

TEST_F(DetectHotspotsTest, TheNearestHotspotIsTheOneToUse)
{
    EXPECT_EQ(Selected(), "");
    Hotspot& far = AddHotspot("Far", {2, 0});
    Hotspot& near = AddHotspot("Near", {-1, 0}, {3});
    AddHotspot("Elsewhere", {9, 0});
    EXPECT_EQ(Selected(), "Near");
    // No hotspot lies at this point. The selected one is used all the same.
    Click({6, 4});
    EXPECT_EQ(TakeLog(), Log{"use3"});

    // Now Far is one unit away and Near two, so the choice turns round.
    player.Teleport({1, 0});
    EXPECT_EQ(Selected(), "Far");

    // Having gone to another one before changes nothing, nor does one that is gone.
    Cycle(true);
    near.TurnOff();
    EXPECT_EQ(Selected(), "Far");
    far.TurnOff(false);
    EXPECT_EQ(Selected(), "");
    EXPECT_TRUE(detector.GetAllDetectedHotspots().empty());
}

TEST_F(DetectHotspotsTest, ThePlayerCanGoThroughThem)
{
    settings->hotspotsInVicinity = HotspotsInVicinity::CycleMultiple;
    Cycle(false);
    AddHotspot("A", {1, 0});
    AddHotspot("B", {2, 0});
    Hotspot& c = AddHotspot("C", {0, 1});
    EXPECT_EQ(Selected(), "A");
    // Left of the first one comes the last, so A leads to C, and a step to the right leads back to
    // A.
    Cycle(false);
    EXPECT_EQ(Selected(), "C");
    Cycle(true);
    EXPECT_EQ(Selected(), "A");
    Cycle(false);
    c.TurnOff();
    EXPECT_EQ(Selected(), "B");
}

TEST_F(DetectHotspotsTest, DistantHotspotsCantBeClicked)
{
    settings->movementMethod = MovementMethod::PointAndClick;
    Hotspot& door = AddHotspot("Door", {5, 0});
    Run(0.1);
    // The door is put on another layer, not turned off: five units are beyond the detector's
    // three. At {4, 0} it is one unit away and can be clicked again.
    EXPECT_EQ(engine::layers.GetName(door.Owner().layer), "DistantHotspot");
    EXPECT_TRUE(door.IsOn());
    Click({5, 0});
    EXPECT_EQ(TakeLog(), Log());

    player.Teleport({4, 0});
    Run(0.1);
    Click({5, 0});
    EXPECT_EQ(TakeLog(), Log{"use5"});

    player.Teleport({});
    Run(0.1);
    // The door is distant again at this moment. Leaving the vicinity mode has to make it
    // clickable, though the player comes no nearer.
    settings->hotspotDetection = HotspotDetection::MouseOver;
    Run(0.1);
    Click({5, 0});
    EXPECT_EQ(TakeLog(), Log{"use5"});
}

TEST_F(DetectHotspotsTest, ThePlayerMayHaveToStandInACertainPlace)
{
    settings->hotspotDetection = HotspotDetection::MouseOver;
    player.Owner().AddComponent<engine::BoxCollider>();
    engine::SceneObject& object = AddObject("Boundary");
    object.AddComponent<engine::BoxCollider>().isTrigger = true;
    object.layer = engine::layers.Find("Ignore Raycast");
    object.transform.SetPosition({3, 3});
    Hotspot& door = AddHotspot("Door", {5, 0});
    door.interactiveBoundary = &object.AddComponent<InteractiveBoundary>();

    // From the origin, outside the boundary, this click must do nothing: the log below holds a
    // single use, that of the second click.
    Click({5, 0});
    player.Teleport({3, 3});
    Run(0.1);
    Click({5, 0});
    EXPECT_EQ(TakeLog(), Log{"use5"});

    // Whoever plays next may stand there already.
    Player& other = AddPlayer({}, "Other");
    other.Owner().AddComponent<engine::Body2D>();
    other.Owner().AddComponent<engine::BoxCollider>();
    KickStarter::SetPlayer(&player);
    Run(0.1);
    other.Teleport({3, 3});
    Run(0.1);
    player.Teleport({});
    Run(0.1);
    EXPECT_FALSE(door.PlayerIsWithinBoundary());
    // No frame runs after this change of player, so the answer must rest on what the boundary
    // noticed while the other one was not being played.
    KickStarter::SetPlayer(&other);
    EXPECT_TRUE(door.PlayerIsWithinBoundary());
}

TEST_F(DetectHotspotsTest, WhatAScriptFoundStaysInASolidWorld)
{
    engine::SceneObject& eye = AddObject("Eye");
    eye.AddComponent<engine::Body3D>().isKinematic = true;
    eye.AddComponent<engine::SphereCollider>().isTrigger = true;
    auto& solidDetector = eye.AddComponent<DetectHotspots>();
    engine::SceneObject& object = AddObject("Door");
    object.AddComponent<engine::SphereCollider>();
    auto& door = object.AddComponent<Hotspot>();
    for (const auto mode : {HotspotGatherMode::CustomScript, HotspotGatherMode::TriggerDetection})
    {
        solidDetector.gatherMode = mode;
        eye.transform.SetPosition({});
        Run(0.1);
        solidDetector.AddHotspot(&door);
        eye.transform.SetPosition({9, 0, 0});
        Run(0.1);
        // Both rounds begin with the eye on the door and end nine units away. Leaving the trigger
        // removes the door in the mode that goes by triggers, but not what a script has added in
        // the other.
        EXPECT_EQ(solidDetector.IsHotspotInTrigger(&door), mode == HotspotGatherMode::CustomScript);
    }
}
