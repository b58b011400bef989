/*
 * Checks when components get their callbacks, in which order, and what becomes of them when
 * callbacks destroy, add or move objects. Witness writes its callbacks into one static log, so the
 * order shows across objects and outlasts the components. Tests set when and action to step in at
 * a chosen callback, run frames, and compare the log, which TakeLog() also empties for the next
 * step. Census and Listener serve one test each, about siblings at creation and about events.
 */
#include "engine/core/Event.h"
#include "engine/reflect/Register.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// Writes down its callbacks, and does what the test wants in one of them.
class Witness : public Component
{
    REFLECT(Witness, Component, label)

public:
    inline static std::vector<std::string> log;
    std::string label;
    std::string when;
    std::function<void()> action;

protected:
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStarted() override { Note("started"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnGui() override { Note("gui"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const std::string& callback)
    {
        log.push_back(label + callback);
        // The action is taken out of the member before it runs. So it runs once, even if it causes
        // the same callback again, and it doesn't lie in the component, which it may destroy.
        if (callback == when && action) std::exchange(action, nullptr)();
    }
};

class EarlyWitness : public Witness
{
    REFLECT(EarlyWitness, Witness)

public:
    static constexpr int callbackOrder = -1;
};

/// Counts what it sees of its siblings when it is created.
class Census : public Component
{
    REFLECT(Census, Component)

public:
    std::size_t siblings = 0;

protected:
    void OnCreated() override { siblings = Owner().GetComponents().size(); }
};

class Listener : public Component
{
    REFLECT(Listener, Component)

public:
    inline static Event<void()> rung;
    int heard = 0;

protected:
    // OnDisabled() has no counterpart to this: listening has to end by itself when the component
    // is disabled or destroyed.
    void OnEnabled() override { Listen(rung, &Listener::OnRung); }

private:
    void OnRung() { ++heard; }
};

class LifecycleTest : public SceneTest
{
protected:
    void SetUp() override
    {
        SceneTest::SetUp();
        // The log is static and would otherwise carry lines over from the test before.
        Witness::log.clear();
    }

    static std::vector<std::string> TakeLog() { return std::exchange(Witness::log, {}); }
    using Log = std::vector<std::string>;
};

} // namespace

REGISTER_TYPE(Witness)
REGISTER_TYPE(EarlyWitness)
REGISTER_TYPE(Census)
REGISTER_TYPE(Listener)

TEST_F(LifecycleTest, CallbacksComeInTheOrderOfALife)
{
    Witness& witness = Add<Witness>();
    EXPECT_EQ(TakeLog(), (Log{"created", "enabled"}));

    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"started", "frame", "late", "gui"}));

    witness.SetEnabled(false);
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"disabled"}));

    witness.SetEnabled(true);
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"enabled", "frame", "late", "gui"}));

    // Destroy() waits: the object still exists and gets the callbacks of one more frame before it
    // is closed.
    Destroy(&witness.Owner());
    EXPECT_TRUE(witness.Exists());
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"frame", "late", "gui", "disabled", "destroyed"}));
}

TEST_F(LifecycleTest, AnInactiveObjectIsCreatedWhenItFirstBecomesActive)
{
    SceneObject& parent = AddObject();
    parent.SetActive(false);
    SceneObject& child = AddObject();
    child.SetParent(&parent);
    Witness& witness = child.AddComponent<Witness>();
    RunFrame();
    EXPECT_EQ(TakeLog(), Log{});
    EXPECT_TRUE(child.IsActiveSelf());
    EXPECT_FALSE(child.IsActive());

    // Disabled before its parent wakes, so the witness is created but not enabled.
    witness.SetEnabled(false);
    parent.SetActive(true);
    EXPECT_EQ(TakeLog(), (Log{"created"}));
}

TEST_F(LifecycleTest, LowerOrderAndOlderComponentsComeFirst)
{
    Add<Witness>().label = "1 ";
    Add<Witness>().label = "2 ";
    Add<EarlyWitness>().label = "early ";
    TakeLog();
    RunFrame();
    RunFrame();
    const Log log = TakeLog();
    // Three witnesses with three callbacks each make 9 lines. The frame before is left out because
    // it also holds the "started" lines.
    const Log lastFrame(log.end() - 9, log.end());
    EXPECT_EQ(lastFrame, (Log{"early frame", "1 frame", "2 frame", "early late", "1 late", "2 late", "early gui",
                              "1 gui", "2 gui"}));
}

TEST_F(LifecycleTest, AllOfAnInstanceExistsBeforeAnythingIsCreated)
{
    SceneObject& original = AddObject();
    original.AddComponent<Census>();
    original.AddComponent<Witness>();
    original.AddComponent<Witness>();
    // The transform, the Census and two witnesses make 4. If the components were added and created
    // one at a time, the Census would see just 2, the transform and itself.
    EXPECT_EQ(scenes.Instantiate(original).GetComponent<Census>()->siblings, 4u); // with the transform
}

TEST_F(LifecycleTest, AnObjectMayDestroyItselfAndItsSiblingsInAnyCallback)
{
    for (const std::string when : {"started", "frame", "late", "gui", "disabled"})
    {
        SCOPED_TRACE(when);
        Witness& first = Add<Witness>();
        Witness& second = Add<Witness>();
        Witness& third = Add<Witness>();
        const Ref<Witness> references[] = {&first, &second, &third};
        // The middle one acts, so a walk over the witnesses loses one that it has passed, the
        // current one and one still to come.
        second.when = when;
        second.action = [&]
        {
            for (Witness* witness : {&first, &second, &third})
                DestroyNow(&witness->Owner());
            // Writes to a component that has just destroyed itself, so its memory has to last
            // beyond the callback. The count at the end also needs the old label: a "destroyed"
            // that came after this line would carry the new one and be missed, leaving fewer than
            // 5 * 3 = 15.
            second.label = "still in memory ";
        };
        if (when == "disabled") second.SetEnabled(false);
        RunFrame();
        for (const Ref<Witness>& reference : references)
            EXPECT_FALSE(reference);
        RunFrame();
    }
    const Log log = TakeLog();
    EXPECT_EQ(std::ranges::count(log, "destroyed"), 15);
}

TEST_F(LifecycleTest, WhatAClosingCallbackAddsOrWakesEndsWithItsObject)
{
    for (const std::string when : {"disabled", "destroyed"})
    {
        SCOPED_TRACE(when);
        SceneObject& object = AddObject();
        Witness& asleep = object.AddComponent<Witness>();
        asleep.SetEnabled(false);
        Witness& dying = object.AddComponent<Witness>();
        SceneObject& child = object.AddChild(std::make_unique<SceneObject>("Child"));
        std::vector<Ref<Object>> ended = {&object, &asleep, &dying, &child, &child.AddComponent<Witness>()};
        RunFrame();

        dying.when = when;
        dying.action = [&]
        {
            // Tries four ways out while the object closes: waking a component, moving a child
            // away, adding a component and adding a child with one. All of them have to end with
            // the object.
            asleep.SetEnabled(true);
            child.SetParent(nullptr);
            ended.emplace_back(&object.AddComponent<Witness>());
            ended.emplace_back(&object.AddChild(std::make_unique<SceneObject>("Late")).AddComponent<Witness>());
        };
        DestroyNow(&object);
        for (const Ref<Object>& reference : ended)
            EXPECT_FALSE(reference);
        RunFrame();
        // Drops whatever the first frame logged; the one after it has to be silent.
        TakeLog();
        RunFrame();
        EXPECT_EQ(TakeLog(), Log{});
    }
}

TEST_F(LifecycleTest, WhatJoinsDuringAWalkWaitsForTheNextFrame)
{
    Witness& first = Add<Witness>();
    RunFrame();
    TakeLog();
    first.when = "frame";
    first.action = [&] { Add<Witness>().label = "new "; };
    RunFrame();
    // The new witness is created and enabled at once but gets nothing else in this frame, not even
    // "late". Its first two lines have no label because that is set after Add() returns.
    EXPECT_EQ(TakeLog(), (Log{"frame", "created", "enabled", "late", "gui"}));
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"new started", "frame", "new frame", "late", "new late", "gui", "new gui"}));
}

TEST_F(LifecycleTest, AReferenceReadsAsNoneOnceItsObjectIsGone)
{
    Witness& witness = Add<Witness>();
    const Ref<Component> reference = &witness;
    const Ref<SceneObject> object = &witness.Owner();
    witness.when = "destroyed";
    bool existedWhileClosing = false;
    witness.action = [&] { existedWhileClosing = reference != nullptr; };

    DestroyNow(&witness);
    EXPECT_TRUE(existedWhileClosing);
    EXPECT_FALSE(reference);
    EXPECT_TRUE(object);
    EXPECT_EQ(object->GetComponent<Witness>(), nullptr);

    // The next object may take the same place in memory.
    RunFrame();
    Add<Witness>();
    EXPECT_FALSE(reference);
}

TEST_F(LifecycleTest, AComponentListensWhileItIsEnabled)
{
    auto& listener = Add<Listener>();
    // Enabling it a second time has to give 1 again, not 2, so no handler may be left from before.
    for (const bool isEnabled : {true, false, true})
    {
        listener.SetEnabled(isEnabled);
        listener.heard = 0;
        Listener::rung();
        EXPECT_EQ(listener.heard, isEnabled ? 1 : 0);
    }
    DestroyNow(&listener);
    EXPECT_FALSE(Listener::rung.HasHandlers());
}
