/*
 * Checks the skins, events and reset pose of a Skeleton on a small crane. Open writes the assets
 * and a scene with the crane and starts the engine, so it has to come first in each test. The
 * arm's picture is drawn by a component whose type the test picks, so the same skin checks run for
 * a SpriteRenderer in the scene and for an Image on a canvas.
 */
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/skeletons/Skeleton.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

// Writes down who raised an event and whether it came from the state Work, so events of the
// animation can be told from those raised by hand.
class EventNotes : public Component
{
    REFLECT(EventNotes, Component)

public:
    std::vector<std::string> names;

    void OnRaised(const TrackEntry& entry, const std::string& name)
    {
        const std::string state = entry.state.IsName("Work") ? " at work: " : ": ";
        names.push_back(entry.skeleton->GetName() + state + name);
    }
};

/// A crane with a wooden arm, which a skin makes one of iron.
class SkeletonTest : public SceneTest
{
protected:
    SceneObject* crane = nullptr;
    Skeleton* skeleton = nullptr;

    void Open(const std::string& slot)
    {
        for (const char* name : {"wood", "iron"})
            WriteFile(std::string("assets/") + name + ".json", R"({"type": "Sprite"})");
        // Plain changes no parts, while Heavy swaps the sprite of the arm. Slots are named by
        // their path below the skeleton's object.
        WriteFile("assets/CraneData.json", R"({"type": "SkeletonData", "skins": [
            {"name": "Plain"}, {"name": "Heavy", "parts": [{"slot": "Tower/Arm", "sprite": "iron"}]}]})");
        // The clip calls RaiseEvent with the text "7" after 1 second of its 2.
        WriteFile("assets/Working.json", R"({"type": "AnimationClip", "length": 2, "events": [
            {"time": 1, "operation": "RaiseEvent", "text": "7"}]})");
        WriteFile("assets/Moves.json", R"({"type": "AnimatorController", "layers": [
            {"states": [{"name": "Work", "clip": "Working"}]}]})");
        // The type of the arm's component is spliced into the text, so one scene serves both kinds
        // of slot.
        WriteFile("scenes/Empty.json", R"({"objects": [{"name": "Crane", "components": [
            {"type": "Skeleton", "data": "CraneData"},
            {"type": "Animator", "controller": "Moves"}, {"type": "EventNotes"}],
            "children": [{"name": "Tower", "children": [{"name": "Arm", "position": [0, 2, 0], "components": [
                {"type": ")" + slot + R"(", "sprite": "wood"}]}]}]}]})");
        Start();
        crane = scenes.FindObject("Crane");
        skeleton = crane->GetComponent<Skeleton>();
    }

    template <class Slot>
    void CheckSkins()
    {
        Open(Slot::StaticType().GetName());
        auto* arm = scenes.FindObject("Arm")->GetComponent<Slot>();
        // Stops here if the scene didn't load as meant, since both pointers are followed below.
        ASSERT_TRUE(arm && arm->sprite);
        EXPECT_EQ(arm->sprite->GetName(), "wood");

        // A color that no skin sets, to show that ResetSlots restores the color as well as the
        // sprite.
        arm->color = Color::Red;
        EXPECT_TRUE(skeleton->SetSkin(1));
        skeleton->ResetSlots();
        EXPECT_EQ(arm->sprite->GetName(), "iron");
        EXPECT_EQ(arm->color, Color::White);
        // There are just skins 0 and 1. A refused number leaves the current skin on.
        EXPECT_FALSE(skeleton->SetSkin(2));
        EXPECT_EQ(skeleton->GetSkin(), 1);

        EXPECT_TRUE(skeleton->SetSkin(0));
        skeleton->ResetSlots();
        // Plain says nothing about the arm, so the arm goes back to the sprite it had in the scene
        // file.
        EXPECT_EQ(arm->sprite->GetName(), "wood");
    }
};

} // namespace

REGISTER_TYPE(EventNotes)

TEST_F(SkeletonTest, WearsSkinsInTheScene)
{
    CheckSkins<SpriteRenderer>();
}

TEST_F(SkeletonTest, WearsSkinsOnACanvas)
{
    CheckSkins<Image>();
}

TEST_F(SkeletonTest, RaisesNamedEventsAndReturnsToItsSetUpPose)
{
    Open("SpriteRenderer");
    auto& notes = *crane->GetComponent<EventNotes>();
    skeleton->raised.Add(&notes, &EventNotes::OnRaised);
    // Long enough to pass the event at 1 second once.
    Run(1.1);
    // Raised directly, it has no animation state behind it, so its note lacks "at work".
    skeleton->RaiseEvent("8");
    EXPECT_EQ(notes.names, (std::vector<std::string>{"Crane at work: 7", "Crane: 8"}));

    Transform& arm = scenes.FindObject("Arm")->transform;
    arm.SetLocalEuler({0, 0, 45});
    arm.SetLocalPosition(Vector3::One);

    // Bones return to the pose of the scene file, where the arm is 2 above the tower and not
    // turned.
    skeleton->ResetBones();
    EXPECT_EQ(arm.GetLocalEuler(), Vector3::Zero);
    EXPECT_EQ(arm.GetLocalPosition(), Vector3(0, 2, 0));
}
