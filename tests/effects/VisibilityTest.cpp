/*
 * Checks what decides whether a sprite is drawn, and where an object stands in front of a camera.
 * The tests switch the main camera's game camera, and LimitVisibility turns the sprite's renderer
 * on or off by its list of cameras and its lock. RememberVisibility joins in with saved data that
 * is loaded over a locked sprite. AlignToCamera is tested alone, with a fixed distance and size.
 */
#include "camera/AlignToCamera.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "effects/LimitVisibility.h"
#include "engine/graphics/SpriteRenderer.h"
#include "persistence/remember/RememberVisibility.h"
#include "tests/support/CameraFixture.h"

using namespace Vel;

using VisibilityTest = CameraFixture;

TEST_F(VisibilityTest, OnlySomeCamerasSeeAThing)
{
    auto &listed = AddCamera<_Camera>(), &other = AddCamera<_Camera>();
    auto& sprite = Add<engine::SpriteRenderer>();
    auto& limit = sprite.Owner().AddComponent<LimitVisibility>();
    limit.limitToCameras = {&listed};
    MainCamera& main = *KickStarter::mainCamera();

    main.SetGameCamera(&listed);
    EXPECT_TRUE(sprite.IsEnabled());
    main.SetGameCamera(&other, 1); // it leaves the picture with the camera
    Run(0.8);
    EXPECT_TRUE(sprite.IsEnabled());
    main.SetGameCamera(&listed);
    // 0.8 s and 0.5 s together exceed the 1 s of the first switch; the hiding it had planned must
    // not come after the return to the listed camera.
    Run(0.5);
    EXPECT_TRUE(sprite.IsEnabled());
    main.SetGameCamera(&other);
    EXPECT_FALSE(sprite.IsEnabled());

    // While the object is away, the cameras change all the same.
    main.SetGameCamera(&listed);
    main.SetGameCamera(&other, 1);
    sprite.Owner().SetActive(false);
    Run(2);
    // The switch ended during the absence, so the sprite has to be hidden as soon as it is back.
    sprite.Owner().SetActive(true);
    EXPECT_FALSE(sprite.IsEnabled());

    // Locked before any camera has shown it
    auto& early = Add<engine::SpriteRenderer>();
    auto& lock = early.Owner().AddComponent<LimitVisibility>();
    lock.limitToCameras = {&listed};
    lock.SetIsLockedOff(true);
    EXPECT_FALSE(early.IsEnabled());
    main.SetGameCamera(&listed);
    EXPECT_FALSE(early.IsEnabled());
}

TEST_F(VisibilityTest, WhatAScriptHadTurnedOnIsThereAfterALoad)
{
    auto &listed = AddCamera<_Camera>(), &other = AddCamera<_Camera>();
    auto& sprite = Add<engine::SpriteRenderer>();
    auto& limit = sprite.Owner().AddComponent<LimitVisibility>();
    auto& recorder = sprite.Owner().AddComponent<RememberVisibility>();
    limit.limitToCameras = {&listed};
    MainCamera& main = *KickStarter::mainCamera();
    // Taken once, before any lock, and loaded in every case below.
    const std::string shown = recorder.SaveData();

    struct Case
    {
        _Camera* camera;
        bool isLimited;
        bool isSeen;
    };
    // Loading lifts the lock, but the camera list still has its say: the unlisted camera hides the
    // sprite unless the limit is disabled.
    for (const Case& test : {Case{&listed, true, true}, Case{&other, true, false}, Case{&other, false, true}})
    {
        limit.SetEnabled(test.isLimited);
        main.SetGameCamera(test.camera);
        limit.SetIsLockedOff(true); // as the scene begins
        recorder.LoadData(shown);
        EXPECT_EQ(sprite.IsEnabled(), test.isSeen);
    }

    // A script's unlocking waits for the next switch.
    limit.SetEnabled(true);
    main.SetGameCamera(&listed);
    limit.SetIsLockedOff(true);
    limit.SetIsLockedOff(false);
    EXPECT_FALSE(sprite.IsEnabled());
}

TEST_F(VisibilityTest, KeepsItsDistanceAndSize)
{
    auto& view = AddCamera<_Camera>({0, 0, -10});
    auto& object = AddObject();
    object.SetActive(false);
    object.transform.SetLocalScale({2, 3, 1});
    auto& align = object.AddComponent<AlignToCamera>();
    align.cameraToAlignTo = &view;
    align.distanceToCamera = 5;
    align.lockScale = true;
    object.SetActive(true);
    EXPECT_EQ(object.transform.GetPosition(), engine::Vector3(0, 0, -5));
    // Size per unit of distance: 2 / 5 and 3 / 5. Multiplied by the distance again they give 2 and
    // 3, while z becomes 0.
    EXPECT_EQ(align.scaleFactor, engine::Vector2(0.4f, 0.6f));
    EXPECT_EQ(object.transform.GetLocalScale(), engine::Vector3(2, 3, 0));
}
