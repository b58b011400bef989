/*
 * Plays scripts of timed commands and checks what a game would see of them. Open writes the text
 * to a file in a temporary folder and loads it; each RunFrame then advances the clock and updates
 * the input, which plays the commands that are due. A painter in memory gives the screen its size,
 * needed because scripts count Y from the top and the input counts it from the bottom, and it
 * holds the pixels for screenshots. Clock, input, GUI and painter are shared, so the fixture
 * resets or closes them around each test.
 */
#include "engine/input/InputScript.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Picture.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

class InputScriptTest : public testing::Test
{
protected:
    TemporaryFolder folder;

    InputScriptTest()
    {
        engine::clock = {};
        painter.OpenInMemory(640, 480);
    }
    ~InputScriptTest() override
    {
        input.Close();
        gui.Close();
        painter.Close();
    }

    bool Open(std::string_view text)
    {
        // WriteFile's result is true on failure, so this expects that the file was written.
        EXPECT_FALSE(WriteFile(folder.path / "play.txt", text));
        return input.script.Open(folder.path / "play.txt");
    }

    /// Frames of a tenth of a second, the first at 0.
    void RunFrame()
    {
        engine::clock.Advance(0.1);
        input.Update();
    }
};

TEST_F(InputScriptTest, PlaysInTime)
{
    // The lines needn't be in order of time: the key at 0.5 stands after the drag at 1 and still
    // plays first.
    ASSERT_TRUE(Open("# The door\n"
                     "0.2 tap 100 80     # its handle\n"
                     "\n"
                     "1 drag 0 480 100 380 0.5\n"
                     "0.5 key Escape 0.2\n"
                     "2 quit\n"));

    std::vector<std::string> story;
    // The limit of 30 frames ends the test even if the script never quits.
    for (int frame = 0; frame < 30 && !input.WasQuitRequested(); frame++)
    {
        RunFrame();
        const std::string time = std::to_string(frame) + " ";
        if (input.WentDown(Control::Escape)) story.push_back(time + "down");
        if (input.WentUp(Control::Escape)) story.push_back(time + "up");
        for (const Touch& touch : input.GetTouches())
        {
            if (touch.phase == TouchPhase::Moved) continue;
            story.push_back(time + (touch.phase == TouchPhase::Began ? "began " : "ended ") + ToText(touch.position.x) +
                            " " + ToText(touch.position.y));
        }
        if (input.WasQuitRequested()) story.push_back(time + "quit");
    }
    // With ten frames a second, 0.2 is frame 2 and 1 is frame 10. On a screen 480 high, 80 from
    // the top becomes 400 from the bottom. A tap ends one frame after it began, the key is held
    // from 5 to 7 for its 0.2 seconds, and the drag takes five frames.
    EXPECT_EQ(story, (std::vector<std::string>{"2 began 100 400", "3 ended 100 400", "5 down", "7 up", "10 began 0 0",
                                               "15 ended 100 100", "20 quit"}));
}

TEST_F(InputScriptTest, MovesBeforeItClicks)
{
    // The first frame only moves the pointer; the button follows in the next, when the pointer is
    // already in place.
    ASSERT_TRUE(Open("0 click 100 80"));
    RunFrame();
    EXPECT_EQ(input.GetPointerPosition(), Vector2(100, 400));
    EXPECT_FALSE(input.WentDown(Control::MouseLeft));
    RunFrame();
    EXPECT_TRUE(input.WentDown(Control::MouseLeft));
}

TEST_F(InputScriptTest, TypesWithKeysAndCharacters)
{
    ASSERT_TRUE(Open("0 type An a\n"));

    // Open refuses while no screen keyboard is available, so the test claims there is one.
    input.screenKeyboard.isAvailable = true;
    input.screenKeyboard.Open("", 10);
    // Ten frames are enough for four characters and for letting go of the last key, which the
    // check of IsAnyHeld relies on.
    for (int frame = 0; frame < 10; frame++)
        RunFrame();
    EXPECT_EQ(input.screenKeyboard.GetText(), "An a");
    EXPECT_FALSE(input.IsAnyHeld());
}

TEST_F(InputScriptTest, ReportsEachBadLineWithItsNumber)
{
    LogCapture log;
    EXPECT_FALSE(Open("1 tap 10 20\n"
                      "1 tap 10\n"
                      "soon tap 10 20\n"
                      "1 jump\n"
                      "1 key Banana\n"
                      "1 screenshot ../door.png\n"));
    // The first line is good, so five messages remain. One bad line is enough to make Open fail,
    // but the lines after it are still checked.
    EXPECT_EQ(log.Lines().size(), 5u);
    EXPECT_TRUE(log.Contains("play.txt:2: Expected: TIME tap X Y"));
    EXPECT_TRUE(log.Contains("play.txt:3: 'soon' is no time in seconds"));
    EXPECT_TRUE(log.Contains("play.txt:4: There is no command 'jump'"));
    EXPECT_TRUE(log.Contains("play.txt:5: Expected: TIME key NAME [SECONDS]"));
    // A path that leads out of the script's folder is turned down with the same message as a
    // missing name.
    EXPECT_TRUE(log.Contains("play.txt:6: Expected: TIME screenshot FILE"));
}

TEST_F(InputScriptTest, TakesScreenshots)
{
    ASSERT_TRUE(Open("0.1 screenshot rooms/door.png\n"));
    const std::filesystem::path file = folder.path / "rooms/door.png";

    // This frame is at time 0, before the screenshot is due, so saving must write nothing.
    RunFrame();
    input.script.SaveScreenshots();
    EXPECT_FALSE(std::filesystem::exists(file));

    RunFrame();
    // The picture shows what the painter holds when SaveScreenshots is called, so the red has to
    // be drawn before it. The folder "rooms" doesn't exist yet and is made on saving.
    painter.Clear(Color(1, 0, 0));
    input.script.SaveScreenshots();

    std::error_code error;
    std::string fault;
    const std::optional<Picture> picture = DecodePicture(ReadFile(file, error).value_or(""), fault);
    ASSERT_TRUE(picture) << fault;
    EXPECT_EQ(picture->width, 640);
    EXPECT_EQ(picture->pixels[0], 255);
    EXPECT_EQ(picture->pixels[1], 0);
}
