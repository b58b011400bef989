/*
 * Checks that speech moves a mouth in four ways, by blend shapes, by sprite animation, by textures
 * and by a jaw bone, and that expressions reach the same blend shapes. The phoneme tests fill
 * manager.phonemes, start a dialog for the character and pass StartLipSync frames timed by the
 * engine clock, which Run then moves on. All of them share the one figure, to which a test adds
 * only the components it needs.
 */
#include "characters/AutoLipSync.h"
#include "characters/Expression.h"
#include "characters/LipSyncTexture.h"
#include "effects/Shapeable.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/graphics/BlendShapes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "tests/speech/SpeechTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

/// A figure whose mouth has two shapes, "Closed" and "Open".
class LipSyncTest : public SpeechTest
{
protected:
    engine::SceneObject& figure = AddObject("Bella");
    engine::BlendShapes* shapes = nullptr;
    NPC* bella = nullptr;

    /// With a component that must exist before the character does.
    void MakeFigure()
    {
        // The object sleeps while its parts are added and filled in, so that the character wakes
        // to a complete Shapeable.
        figure.SetActive(false);
        shapes = &figure.AddComponent<engine::BlendShapes>();
        for (int index = 0; index < 2; ++index)
            shapes->shapes.emplace_back(&Add<engine::SpriteRenderer>());
        auto& shapeable = figure.AddComponent<Shapeable>();
        shapeable.shapeGroups.resize(1);
        // The shape keys stand in the order of manager.phonemes below, so phoneme 1, "open",
        // raises the weight of shape 1.
        shapeable.shapeGroups[0].shapeKeys = {{.index = 0, .blendshapes = {}, .label = "Closed", .ID = 0},
                                              {.index = 1, .blendshapes = {}, .label = "Open", .ID = 1}};
        bella = &figure.AddComponent<NPC>();
        bella->animationEngine = AnimationEngine::Legacy;
        figure.SetActive(true);
        manager.phonemes = {"closed", "open"};
    }

    static float Now() { return static_cast<float>(engine::clock.GetTime()); }
};

TEST_F(LipSyncTest, AFaceFollowsThePhonemes)
{
    MakeFigure();
    manager.lipSyncOutput = LipSyncOutput::PortraitAndSceneObject;
    dialog.StartDialog(bella, "A sentence of some length");
    // Each entry is the index of a phoneme and the time at which it begins.
    bella->StartLipSync({{0, Now()}, {0, Now() + 0.2f}, {1, Now() + 0.6f}, {0, Now() + 0.8f}});
    Run(0.1);
    EXPECT_EQ(shapes->GetWeight(1), 0);
    Run(0.5);
    // The shape runs ahead of the frame number: after 0.6 seconds "Open" is almost at full weight
    // while the frame is still 0. A tenth of a second later the frame is 1.
    EXPECT_GT(shapes->GetWeight(1), 90);
    EXPECT_EQ(bella->GetLipSyncFrame(), 0);
    Run(0.1);
    EXPECT_EQ(bella->GetLipSyncFrame(), 1);
    // The index is divided by the number of phonemes, 1 / 2 = 0.5, and not by the last index.
    EXPECT_EQ(bella->GetLipSyncNormalised(), 0.5f);
    dialog.KillDialog(true, true);
    Run(0.2);
    // The end of the speech takes both weights to 0, even that of "Closed".
    EXPECT_EQ(shapes->GetWeight(1), 0);
    EXPECT_EQ(shapes->GetWeight(0), 0);
}

TEST_F(LipSyncTest, ASpriteShowsThePictureOfEachPhoneme)
{
    auto& controller = engine::resources.Create<engine::AnimatorController>();
    // The ending D belongs to the direction Down that the character is given below.
    controller.layers.emplace_back().states = {{.name = "idle_D"}, {.name = "talk_D"}};
    auto& animator = figure.AddComponent<engine::Animator>();
    animator.SetController(&controller);
    settings->cameraPerspective = CameraPerspective::TwoD;
    bella = &figure.AddComponent<NPC>();
    bella->SetSpriteDirection(CharDirection::Down);
    manager.phonemes = {"closed", "open", "round", "wide"};
    manager.lipSyncOutput = LipSyncOutput::PortraitAndSceneObject;
    dialog.StartDialog(bella, "A sentence of some length");
    bella->StartLipSync({{3, Now()}, {1, Now() + 0.3f}, {0, Now() + 0.6f}, {0, Now() + 1}});
    // The samples fall at 0.2, 0.5 and 0.8 seconds, well inside the frames that begin at 0, 0.3
    // and 0.6.
    for (const float picture : {3.0f, 1.0f, 0.0f})
    {
        Run(0.2);
        const engine::AnimatorStateInfo state = animator.GetCurrentState();
        EXPECT_TRUE(state.IsName("talk_D"));
        // Four phonemes share the length of the state, so picture 3 begins at 3 / 4 = 0.75 of it.
        EXPECT_EQ(std::floor(state.normalizedTime * 4), picture);
        Run(0.1);
    }
}

TEST_F(LipSyncTest, ExpressionsAreLooksOfTheFace)
{
    MakeFigure();
    bella->mapExpressionsToShapeable = true;
    bella->expressionTransitionTime = 0.5f;
    bella->expressions = {std::make_shared<Expression>()};
    // The label is what ties the expression to a shape, so it must equal that of the shape key.
    bella->expressions[0]->label = "Open";
    bella->SetExpression("Open");
    // A little longer than the transition of 0.5 seconds, so that the weight has reached its end.
    Run(0.6);
    EXPECT_EQ(shapes->GetWeight(1), 100);
    bella->ClearExpression();
    Run(0.6);
    EXPECT_EQ(shapes->GetWeight(1), 0);
}

TEST_F(LipSyncTest, AMouthMayBeATexture)
{
    auto& mouth = figure.AddComponent<engine::SpriteRenderer>();
    figure.SetActive(false);
    manager.phonemes = {"a", "b"};
    auto& texture = figure.AddComponent<LipSyncTexture>();
    texture.skinnedMeshRenderer = &mouth;
    // One texture more than there are phonemes; on waking the list is cut to two.
    for (const char* name : {"A", "B", "C"})
        texture.textures.emplace_back(&engine::resources.Create<engine::Texture>(name));
    figure.SetActive(true);
    EXPECT_EQ(texture.textures.size(), 2);

    texture.SetFrame(1);
    EXPECT_EQ(mouth.GetOwnMaterial()->texture->name, "B");
    texture.affectInLateUpdate = true;
    // With affectInLateUpdate the new frame waits for the next update, so the material still shows
    // "B" here.
    texture.SetFrame(0);
    EXPECT_EQ(mouth.GetOwnMaterial()->texture->name, "B");
    RunFrame();
    EXPECT_EQ(mouth.GetOwnMaterial()->texture->name, "A");

    const engine::LogCapture log;
    // The late update is still on, so the next frame tries this index and logs that there is no
    // such material.
    texture.materialIndex = 3;
    RunFrame();
    EXPECT_TRUE(log.Contains("Cannot find material index 3 on the skinned mesh renderer of Bella"));
}

TEST_F(LipSyncTest, AJawOpensWithTheVoice)
{
    // A constant level leaves no silent gap in which the jaw could close before the sound ends.
    WriteSound(folder.path / "game/Ah.wav", std::vector<float>(22050, 0.5f));
    auto* voice = static_cast<engine::AudioClip*>(
        engine::resources.Adopt(engine::AudioClip::Import(folder.path / "game/Ah.wav"), "Ah"));
    engine::SceneObject& jaw = AddObject("Jaw");
    jaw.SetParent(&figure);
    auto& source = figure.AddComponent<engine::AudioSource>();
    figure.SetActive(false);
    auto& lips = figure.AddComponent<AutoLipSync>();
    lips.jawBone = &jaw.transform;
    lips.coordinateToAffect = Coord::X;
    lips.isAdditive = false;
    figure.SetActive(true);
    RunFrame();
    EXPECT_EQ(jaw.transform.GetEuler(), engine::Vector3());

    source.SetClip(voice);
    source.Play();
    Run(0.3);
    EXPECT_GT(engine::Angle(jaw.transform.GetRotation(), engine::Quaternion::Identity), 5);
    Run(0.5);
    EXPECT_EQ(jaw.transform.GetEuler(), engine::Vector3());
}
