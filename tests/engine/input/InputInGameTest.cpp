/*
 * Sends input through a running scene and checks what its components get to see. The tests report
 * raw changes to the shared input object, run a frame, and compare the texts that KeyListener and
 * NoticeReader have collected, in the order they came. A report has no effect until an update
 * takes it, so each test reports first and runs frames after. Input and GUI are shared between
 * tests, which is why TearDown closes both.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "tests/support/SceneTest.h"

using namespace engine;

class KeyListener : public Component
{
    REFLECT(KeyListener, Component)

public:
    std::vector<std::string> heard;

protected:
    void OnGui() override
    {
        const GuiEvent& event = gui.GetEvent();
        if (event.kind != GuiEventKind::KeyDown) return;

        // The parts join in a fixed order: a typed A with Shift held comes as "None A shift",
        // while the key press before it has no character and gives "A shift".
        std::string text = event.key;
        if (event.character) AppendCodePoint(text += ' ', event.character);
        if (event.isShiftHeld) text += " shift";
        heard.push_back(text);
    }
};
REGISTER_TYPE(KeyListener)

class NoticeReader : public Component
{
    REFLECT(NoticeReader, Component)

public:
    std::vector<std::string> read;

protected:
    void OnApplicationFocus(bool hasFocus) override { read.push_back(hasFocus ? "in front" : "behind"); }
    void OnApplicationPause(bool isPaused) override { read.push_back(isPaused ? "paused" : "back"); }
};
REGISTER_TYPE(NoticeReader)

class InputInGameTest : public SceneTest
{
protected:
    void TearDown() override
    {
        input.Close();
        gui.Close();
    }
};

TEST_F(InputInGameTest, EachKeyReachesTheGuiOnce)
{
    auto& listener = Add<KeyListener>();
    RunFrame();
    const auto runFrame = []
    {
        input.Update();
        gui.RunPass();
    };

    // A key and the character it types are separate reports and make separate events. The repeated
    // Alpha7 must add none, and three passes show that no event is handed out twice.
    input.Report(ControlChange{Control::Alpha7});
    input.Report(TypedText{"7"});
    input.Report(ControlChange{Control::Alpha7}); // held keys repeat
    for (int frame = 0; frame < 3; frame++)
        runFrame();
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"Alpha7", "None 7"}));

    listener.heard.clear();
    input.Report(ControlChange{Control::LeftShift});
    input.Report(ControlChange{Control::A});
    input.Report(TypedText{"A"});
    runFrame();
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"A shift", "None A shift"}));
}

TEST_F(InputInGameTest, ThePlatformsNoticesReachTheGameAndItsSound)
{
    auto& reader = Add<NoticeReader>();
    // Focus and pause notices reach a disabled component too, or the list at the end would be
    // empty.
    reader.SetEnabled(false);
    input.Report(FocusChange{false});
    input.Report(PauseChange{true});
    RunFrame();
    EXPECT_TRUE(audio.isSuspended);

    // Nothing goes on without its sound.
    const double before = engine::clock.GetTime();
    Run(1);
    EXPECT_EQ(engine::clock.GetTime(), before);

    input.Report(PauseChange{false});
    input.Report(FocusChange{true});
    RunFrame();
    EXPECT_FALSE(audio.isSuspended);
    // The frame before this one ends the suspension, so the clock is compared only after a second
    // frame.
    RunFrame();
    EXPECT_GT(engine::clock.GetTime(), before);
    EXPECT_EQ(reader.read, (std::vector<std::string>{"behind", "paused", "back", "in front"}));
}

TEST_F(InputInGameTest, ProjectNamesTheControls)
{
    WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty"], "inputs": [
        {"name": "Run", "controls": ["LeftShift", "LeftTrigger"], "gravity": 5}]})");
    Start();
    // Start has to come first, since the inputs are taken from the project it has loaded.
    input.Define(application->GetProject().inputs);

    // One of the two controls is enough to hold "Run", and its strength of 0.8 is the value after
    // a single update.
    input.Report(ControlChange{Control::LeftTrigger, 0.8f});
    input.Update();
    ASSERT_TRUE(input.Find("Run"));
    EXPECT_TRUE(input.Find("Run")->isHeld);
    EXPECT_FLOAT_EQ(input.Find("Run")->value, 0.8f);
}
