/*
 * Tests the first person templates for crouching, staggering and landing sounds on a player with a
 * character controller. The fixture builds the floor and the player, and each test adds the
 * component it is about. `FallFrom` and `Load` bring the player into the wanted state by running
 * real frames, so speeds and heights are checked after the components have had time to act.
 */
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CharacterController.h"
#include "events/EventManager.h"
#include "navigation/Paths.h"
#include "persistence/SaveSystem.h"
#include "templates/FPAudio.h"
#include "templates/FPCrouch.h"
#include "templates/PlayerLand.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;
using namespace Vel::Templates;

/// A player on the floor of a solid room.
class FirstPersonPlayerTest : public InputTest
{
protected:
    Player* player = nullptr;
    engine::CharacterController* controller = nullptr;

    FirstPersonPlayerTest()
    {
        // 2205 samples at 44100 a second last 0.05 seconds. The file is written before the project
        // is opened, so that it is there from the start.
        WriteSound(folder.path / "game/thump.wav", std::vector<float>(2205, 0.5f));
        OpenProject();
        settings->cameraPerspective = CameraPerspective::ThreeD;
        // The box is 1 high, so its top lies at height 0.
        AddBox({0, -0.5f, 0});
        engine::SceneObject& object = AddObject("Player");
        // The object stays inactive until the controller has its measures and the player its
        // place.
        object.SetActive(false);
        object.AddComponent<Paths>();
        controller = &object.AddComponent<engine::CharacterController>();
        controller->height = 1.8f;
        controller->radius = 0.3f;
        // Half of the height of 1.8, which puts the foot of the controller at the object's own
        // position.
        controller->center = {0, 0.9f, 0};
        player = &object.AddComponent<Player>();
        object.transform.SetPosition({0, 0.2f, 0});
        object.SetActive(true);
        KickStarter::SetPlayer(player);
        // The player starts 0.2 above the floor and gets time to settle on it.
        Run(0.5);
    }

    // Needs a floor below the player, as the loop ends only when he is grounded. The small move
    // after the jump in position lets the controller find out that it is in the air, and the last
    // frame lets other components notice the landing.
    void FallFrom(float height)
    {
        player->GetTransform().SetPosition({0, height, 0});
        controller->Move({0, -0.01f, 0});
        while (!player->IsGrounded())
            RunFrame();
        RunFrame();
    }

    /// In the open scene, as its design knows nothing of this player.
    void Load(int saveID)
    {
        SelectiveLoad parts;
        parts.loadScene = false;
        KickStarter::saveSystem()->SetSelectiveLoadOptions(parts);
        // A failed assertion leaves only this method; the test that called it goes on.
        ASSERT_TRUE(SaveSystem::LoadGame(saveID));
        Run(0.05);
    }

    static engine::BoxCollider3D& AddBox(const engine::Vector3& place)
    {
        auto& box = Add<engine::BoxCollider3D>("Box");
        box.size = {10, 1, 10};
        box.GetTransform().SetPosition(place);
        return box;
    }
};

TEST_F(FirstPersonPlayerTest, CrouchesAndStandsUpOnlyWhereThereIsRoom)
{
    auto& crouch = player->Owner().AddComponent<FirstPersonPlayer::FPCrouch>();
    crouch.characterController = controller;
    // Bit 1 stands for layer 1, on which the ceiling is put further down.
    crouch.standLayerMask = 2; // not the player's own
    crouch.inputButton = "Journal";
    crouch.preventRunning = true;
    Run(0.1);

    const float walkSpeed = player->walkSpeedScale;
    Press(engine::Control::J);
    Run(2);
    EXPECT_TRUE(crouch.IsCrouching());
    EXPECT_NEAR(controller->height, 1.8f * 0.6f, 0.05f);
    EXPECT_FLOAT_EQ(player->walkSpeedScale, walkSpeed * 0.6f);
    EXPECT_EQ(player->runningLocked, PlayerMoveLock::AlwaysWalk);

    // Its underside is at 1.4, above the crouching height of 1.08 but below the standing height of
    // 1.8, so there is room only for crouching.
    engine::BoxCollider3D& ceiling = AddBox({0, 1.9f, 0});
    ceiling.Owner().layer = 1;
    crouch.Stand(false);
    EXPECT_TRUE(crouch.IsCrouching());
    // Destroyed at once, since `Stand` looks for room again without a frame in between.
    engine::DestroyNow(&ceiling.Owner());
    crouch.Stand(false);
    EXPECT_FALSE(crouch.IsCrouching());
    EXPECT_EQ(player->walkSpeedScale, walkSpeed);
    EXPECT_EQ(player->runningLocked, PlayerMoveLock::Free);
}

TEST_F(FirstPersonPlayerTest, CrouchesInALoadedGameAsItWasSaved)
{
    const auto addCrouch = [this]() -> auto&
    {
        auto& crouch = player->Owner().AddComponent<FirstPersonPlayer::FPCrouch>();
        crouch.characterController = controller;
        return crouch;
    };
    FirstPersonPlayer::FPCrouch* crouch = &addCrouch();
    const float walkSpeed = player->walkSpeedScale, runSpeed = player->runSpeedScale;
    const auto expectCrouching = [&](bool isCrouching)
    {
        const float factor = isCrouching ? 0.6f : 1;
        EXPECT_EQ(crouch->IsCrouching(), isCrouching);
        EXPECT_FLOAT_EQ(controller->height, 1.8f * factor);
        EXPECT_FLOAT_EQ(player->walkSpeedScale, walkSpeed * factor);
        EXPECT_FLOAT_EQ(player->runSpeedScale, runSpeed * factor);
    };
    Run(0.1);
    SaveSystem::SaveGame(1);
    crouch->Crouch(true);
    // Saved directly after the call, before a frame has run. Loading it must still give the full
    // crouch, with a height of 1.08.
    SaveSystem::SaveGame(2);
    Run(3);
    Load(1);
    expectCrouching(false);
    Load(2);
    expectCrouching(true);

    // On a character that has just come, and was designed to stand
    engine::DestroyNow(crouch);
    // The height and both speeds go back to those of a standing character, so that the crouch
    // afterwards can come only from the loaded game.
    controller->height = 1.8f;
    player->walkSpeedScale = walkSpeed;
    player->runSpeedScale = runSpeed;
    crouch = &addCrouch();
    Load(2);
    expectCrouching(true);
    player->Owner().SendMessage("Stand");
    Run(3);
    EXPECT_NEAR(controller->height, 1.8f, 0.01f);
    EXPECT_FLOAT_EQ(player->walkSpeedScale, walkSpeed);
}

TEST_F(FirstPersonPlayerTest, StaggersAfterADeepFallAlone)
{
    auto& land = player->Owner().AddComponent<SamplePlayer3D::PlayerLand>();
    land.player = player;
    Run(0.1);
    const float walkSpeed = player->walkSpeedScale;

    FallFrom(1);
    EXPECT_EQ(player->walkSpeedScale, walkSpeed);
    // A fall from 1 has left the speed alone, while one from 2 cuts it to a fifth until the second
    // that follows has passed.
    FallFrom(2);
    EXPECT_FLOAT_EQ(player->walkSpeedScale, walkSpeed * 0.2f);
    Run(1);
    EXPECT_EQ(player->walkSpeedScale, walkSpeed);

    // A saved game has nothing of it.
    FallFrom(2);
    // Saved while the player is slowed down. After loading, the normal speed must come back rather
    // than the slow one being kept for good.
    SaveSystem::SaveGame(1);
    Load(1);
    Run(1);
    EXPECT_EQ(player->walkSpeedScale, walkSpeed);

    // It ends with the component.
    FallFrom(2);
    // No frame runs before the check, so disabling the component has to restore the speed itself.
    land.SetEnabled(false);
    EXPECT_EQ(player->walkSpeedScale, walkSpeed);
}

TEST_F(FirstPersonPlayerTest, OnlyALongJumpIsHeardLanding)
{
    auto& source = Add<engine::AudioSource>();
    auto& audio = player->Owner().AddComponent<FirstPersonPlayer::FPAudio>();
    audio.audioSource = &source;
    audio.landSound = engine::resources.Load<engine::AudioClip>("thump");
    ASSERT_TRUE(audio.landSound);

    // The jump is announced before the fall, as a real one would be. The answer is taken one frame
    // after the landing, while the short clip can still be playing.
    const auto jumpFrom = [&](float height)
    {
        EventManager::OnPlayerJump(player);
        FallFrom(height);
        return source.IsPlaying();
    };
    // The short jump comes first, as the sound of the long one could still be playing and spoil
    // its result.
    EXPECT_FALSE(jumpFrom(0.3f));
    EXPECT_TRUE(jumpFrom(4));
}
