/*
 * Lets components destroy, move, copy, switch and load things at random from within their own
 * callbacks, and checks that their lives still run in order. A callback of the life cycle compares
 * stage with the one it may follow, sets the new one and then calls Act(), which may do one deed.
 * The dice, the number of deeds left and the count of the living are static, so all Vandals share
 * them. Each round seeds the dice anew, runs an application for a while and closes it.
 */
#include "engine/reflect/Register.h"
#include "tests/support/Rounds.h"
#include "tests/support/SceneTest.h"
#include <random>

using namespace engine;

namespace
{

/// Does something drastic in any of its callbacks, and checks that they come in the order of a life.
class Vandal : public Component
{
    REFLECT(Vandal, Component, generation)

public:
    inline static std::mt19937 dice;
    inline static int mischief = 0; ///< that is left to do
    inline static int alive = 0;    ///< created, and not destroyed yet

    int generation = 0;

    Routine Wait()
    {
        co_await NextFrame();
        Act();
    }

protected:
    void OnCreated() override
    {
        ExpectLiving();
        EXPECT_EQ(stage, Stage::None);
        // The stage is set before Act(), which may enable, disable or destroy this very component
        // and so run its next callback inside this one.
        stage = Stage::Disabled;
        ++alive;
        Act();
    }
    void OnEnabled() override
    {
        ExpectLiving();
        EXPECT_EQ(stage, Stage::Disabled);
        stage = Stage::Enabled;
        Act();
    }
    void OnStarted() override
    {
        EXPECT_FALSE(std::exchange(isStarted, true));
        Run();
    }
    void OnPhysicsStep() override { Run(); }
    void OnFrame() override { Run(); }
    // Animation and timeline callbacks may come before OnStarted(), so isStarted isn't asked for.
    void OnAnimation() override { Run(false); }
    void OnTimeline() override { Run(false); }
    void OnLateFrame() override { Run(); }
    void OnGui() override { Run(); }
    void OnDisabled() override
    {
        // While closing, just the component itself has to exist; ExpectLiving() would ask the same
        // of its owner and all parents.
        EXPECT_TRUE(Exists());
        EXPECT_EQ(stage, Stage::Enabled);
        stage = Stage::Disabled;
        Act();
    }
    void OnDestroyed() override
    {
        EXPECT_TRUE(Exists());
        EXPECT_EQ(stage, Stage::Disabled);
        stage = Stage::Destroyed;
        --alive;
        Act();
    }

private:
    enum class Stage
    {
        None,
        Disabled,
        Enabled,
        Destroyed
    };
    Stage stage = Stage::None;
    bool isStarted = false;

    void ExpectLiving() const
    {
        EXPECT_TRUE(Exists());
        for (const SceneObject* object = &Owner(); object; object = object->GetParent())
            EXPECT_TRUE(object->Exists());
    }

    void Run(bool needsStart = true)
    {
        ExpectLiving();
        EXPECT_EQ(stage, Stage::Enabled);
        EXPECT_TRUE(isStarted || !needsStart);
        Act();
    }

    // Sides must be above 0. The plain remainder gives the same rolls with every standard library,
    // which std::uniform_int_distribution doesn't promise.
    static int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }

    /// Anybody, perhaps one who is just being destroyed.
    SceneObject& Pick() const
    {
        const std::vector<Vandal*> all = scenes.FindAll<Vandal>(true);
        // The test for an empty list comes first, as Roll(0) would divide by zero.
        return all.empty() || Roll(4) == 0 ? Owner() : all[Roll(static_cast<int>(all.size()))]->Owner();
    }

    void Act()
    {
        if (mischief <= 0 || Roll(3) != 0) return;

        // Counted before the deed, which may run other callbacks that come back to Act(); so
        // nested deeds can't exceed the number left either.
        --mischief;
        SceneObject& object = Pick();
        switch (Roll(16))
        {
        case 0: return Destroy(&object);
        case 1: return DestroyNow(&object);
        case 2: return DestroyNow(object.GetComponent<Vandal>());
        case 3: return Destroy(object.GetComponent<Vandal>());
        case 4: return object.SetParent(&Pick());
        case 5: return object.SetParent(nullptr, false);
        case 6:
        case 7: object.AddComponent<Vandal>(); return;
        case 8: scenes.Instantiate(object); return;
        case 9: scenes.Instantiate(object, &Pick()); return;
        case 10: return object.SetActive(!object.IsActiveSelf());
        case 11:
            if (auto* other = object.GetComponent<Vandal>()) other->SetEnabled(!other->IsEnabled());
            return;
        case 12:
            if (Owner().IsActive() && Exists()) StartRoutine(Wait());
            return;
        case 13: return scenes.KeepAcrossLoads(object);
        case 14: scenes.LoadAsync(Roll(3), Roll(2) == 0 ? LoadMode::Single : LoadMode::Additive); return;
        default:
            if (Roll(4) == 0) scenes.Load(Roll(3));
            else if (Scene* scene = object.GetScene()) scenes.UnloadAsync(*scene);
        }
    }
};

} // namespace

REGISTER_TYPE(Vandal)

TEST_F(SceneTest, WhateverCallbacksDestroyMoveCopyOrLoadLivesStayInOrder)
{
    const std::string crowd = R"({"objects": [
        {"name": "A", "components": [{"type": "Vandal"}, {"type": "Vandal"}],
         "children": [{"name": "B", "components": [{"type": "Vandal"}]}]},
        {"name": "C", "active": false, "components": [{"type": "Vandal"}]}]})";
    for (const char* scene : {"Empty", "Second", "Third"})
        WriteFile("scenes/" + std::string(scene) + ".json", crowd);

    const LogCapture log; // of scenes that can't be closed
    for (int seed = 0; seed < Rounds(100); ++seed)
    {
        SCOPED_TRACE(seed);
        Vandal::dice.seed(seed);
        // No mischief while the application starts; the deeds are handed out once it runs.
        Vandal::mischief = 0;
        Vandal::alive = 0;
        Start();
        Vandal::mischief = 60;
        // A caller that goes on with an object which destroys itself
        SceneObject& object = AddObject();
        // The first Vandal may destroy the object while it is being added, and the loop still adds
        // the others to it, so its memory has to last until the next frame at least.
        for (int index = 0; index < 3; ++index)
            object.AddComponent<Vandal>();
        Run(0.5);
        // New deeds for the closing, so that OnDisabled() and OnDestroyed() can still add, copy
        // and load while everything ends.
        Vandal::mischief = 20;
        application.reset();
        EXPECT_EQ(Vandal::alive, 0);
        if (HasFailure()) return;
    }
}
