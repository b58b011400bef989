/*
 * Plays timed commands from a text file as if a player made them. `Open` passes each line to
 * `ReadLine`, which looks the command up in a table and calls the method that turns its arguments
 * into timed steps or a screenshot. `Play` reports the steps that are due to the global `input`,
 * where they take the same way as those of real devices. Screenshots have a list of their own, and
 * `SaveScreenshots` goes by the time that the last `Play` noted.
 */
#include "engine/input/InputScript.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Picture.h"
#include "engine/input/Input.h"

namespace engine
{

struct InputScript::Command
{
    std::string_view name;
    std::string_view form;
    std::string_view meaning;
    // Returns false when the arguments don't fit; `ReadLine` then shows the form as the fault.
    bool (InputScript::*add)(double time, std::string_view arguments);
};

const InputScript::Command InputScript::commands[] = {
    {"tap", "X Y", "a finger, in pixels from the top left", &InputScript::Tap},
    {"drag", "FROM_X FROM_Y TO_X TO_Y SECONDS", "a finger; two at a time are two", &InputScript::Drag},
    {"move", "X Y", "the mouse pointer", &InputScript::Move},
    {"click", "X Y [BUTTON]", "MouseLeft unless another is named", &InputScript::Click},
    {"wheel", "NOTCHES", "up is positive", &InputScript::Wheel},
    {"key", "NAME [SECONDS]", "any key or button, such as Escape", &InputScript::Key},
    {"type", "TEXT", "on the keyboard", &InputScript::Type},
    {"screenshot", "FILE", "a PNG below the script's folder", &InputScript::TakeScreenshot},
    {"quit", "", "ends the game", &InputScript::Quit},
};

/// Takes the first word off the text.
static std::string_view NextWord(std::string_view& text)
{
    // Works on views, so no text is copied: "tap 10 20" gives "tap" and leaves "10 20". An empty
    // text gives an empty word.
    text = Trim(text);
    const std::string_view word = text.substr(0, text.find_first_of(" \t"));
    text = Trim(text.substr(word.size()));
    return word;
}

static bool ReadNumber(std::string_view& arguments, float& number)
{
    const std::optional<float> value = ParseFloat(NextWord(arguments));
    if (value) number = *value;
    return value.has_value();
}

static bool ReadPlace(std::string_view& arguments, Vector2& place)
{
    return ReadNumber(arguments, place.x) && ReadNumber(arguments, place.y);
}

/// Nothing is held longer than ten minutes.
static bool ReadSeconds(std::string_view& arguments, float& seconds)
{
    return ReadNumber(arguments, seconds) && seconds >= 0 && seconds <= 600;
}

bool InputScript::Open(const std::filesystem::path& file, const std::filesystem::path& screenshotFolder)
{
    *this = InputScript();
    std::error_code error;
    const std::optional<std::string> content = ReadFile(file, error);
    if (!content)
    {
        LogError("Cannot read " + file.string() + ": " + error.message());
        return false;
    }

    // Set before the lines are read, since `TakeScreenshot` builds its paths from it.
    folder = screenshotFolder.empty() ? file.parent_path() : screenshotFolder;
    bool isSound = true;
    int lineNumber = 0;
    for (const std::string& line : Split(*content, "\n"))
    {
        lineNumber++;
        // A # cuts the line even within the text of `type`. The cut text lives just until
        // `ReadLine` returns, so commands must copy what they keep.
        const std::string fault = ReadLine(Trim(line.substr(0, line.find('#'))));
        if (fault.empty()) continue;

        // A faulty line is logged and left out, and reading goes on, so that one run shows the
        // faults of the whole file.
        LogError(file.string() + ":" + ToText(lineNumber) + ": " + fault);
        isSound = false;
    }
    // A drag adds steps that may lie behind those of later lines. The sort has to be stable: a
    // press and its release can share a time and must keep their order.
    std::ranges::stable_sort(steps, {}, &Step::time);
    return isSound;
}

std::string InputScript::ReadLine(std::string_view line)
{
    if (line.empty()) return {};

    const std::string_view timeText = NextWord(line);
    const std::optional<double> time = ParseDouble(timeText);
    // Times count from the start of the script, not from the line before.
    if (!time || *time < 0) return "'" + std::string(timeText) + "' is no time in seconds";

    const std::string_view name = NextWord(line);
    const auto command = std::ranges::find(commands, name, &Command::name);
    if (command == std::end(commands)) return "There is no command '" + std::string(name) + "'";
    if ((this->*command->add)(*time, line)) return {};

    return "Expected: TIME " + std::string(name) + " " + std::string(command->form);
}

std::string InputScript::ListCommands()
{
    std::string text;
    for (const Command& command : commands)
    {
        std::string line = "  " + std::string(command.name) + " " + std::string(command.form);
        // Lines up the meanings in one column. The longest command, `drag`, takes 38 characters;
        // one beyond 42 would be cut.
        line.resize(42, ' ');
        text += line + std::string(command.meaning) + "\n";
    }
    return text;
}

void InputScript::Play(double time)
{
    // A negative start means that nothing has been played yet; the script's time begins with the
    // first call.
    if (start < 0) start = time;
    now = time - start + 1e-6; // the clock is a sum, and may fall a little short

    const std::size_t first = nextStep;
    for (; nextStep < steps.size() && steps[nextStep].time <= now; nextStep++)
    {
        // A hand is there before it clicks, so that the game has seen what lies under the pointer.
        const auto* change = std::get_if<ControlChange>(&steps[nextStep].event);
        // Looks just at moves reported in this call. In the next one the button is the first step,
        // so it goes through and the script can't get stuck.
        const bool hasJustMoved = nextStep > first && std::holds_alternative<PointerMove>(steps[nextStep - 1].event);
        if (change && IsMouseButton(change->control) && hasJustMoved) break;

        // A copy, as the place is turned to count from the bottom, using the height at the time of
        // playing. At a height of 1200, a y of 100 becomes 1100.
        InputEvent event = steps[nextStep].event;
        if (auto* move = std::get_if<PointerMove>(&event)) move->position.y = painter.GetHeight() - move->position.y;
        if (auto* touch = std::get_if<TouchReport>(&event)) touch->position.y = painter.GetHeight() - touch->position.y;
        input.Report(std::move(event));
    }
}

void InputScript::SaveScreenshots()
{
    const auto isDue = [this](const Screenshot& screenshot) { return screenshot.time <= now; };
    // Reading the pixels back and encoding them costs time, so it is done when a screenshot is
    // due, and once for several.
    if (std::ranges::none_of(screenshots, isDue)) return;

    const std::string picture = EncodePng({painter.GetWidth(), painter.GetHeight(), painter.ReadPixels()});
    for (const Screenshot& screenshot : screenshots)
    {
        if (!isDue(screenshot)) continue;

        std::error_code error;
        std::filesystem::create_directories(screenshot.file.parent_path(), error);
        error = WriteFile(screenshot.file, picture);
        if (error) LogError("Cannot write " + screenshot.file.string() + ": " + error.message());
    }
    // Those that could not be written go too, or they would fail again in every frame.
    std::erase_if(screenshots, isDue);
}

// --- Commands ---

void InputScript::AddStroke(double time, Vector2 from, Vector2 to, double seconds)
{
    constexpr double step = 1.0 / 60;

    // `fingers` holds the time at which each finger is free again. After a drag of 2 seconds at 1,
    // a tap at 2 gets finger 1, and a tap at 3 gets finger 0 again. If none is free, the index is
    // one past the end and the list grows.
    const auto free = std::ranges::find_if(fingers, [time](double end) { return end <= time; });
    const int finger = static_cast<int>(free - fingers.begin());
    fingers.resize(std::max<std::size_t>(fingers.size(), finger + 1));
    fingers[finger] = time + seconds;

    Add(time, TouchReport{finger, TouchPhase::Began, from});
    // Sixty moves a second, strictly between start and end. A tap lasts 0 seconds, so the loop is
    // skipped and nothing is divided by 0.
    for (double passed = step; passed < seconds; passed += step)
    {
        const Vector2 position = Lerp(from, to, static_cast<float>(passed / seconds));
        Add(time + passed, TouchReport{finger, TouchPhase::Moved, position});
    }
    Add(time + seconds, TouchReport{finger, TouchPhase::Ended, to});
}

bool InputScript::Tap(double time, std::string_view arguments)
{
    Vector2 place;
    // Words left over make the line faulty, rather than being ignored.
    if (!ReadPlace(arguments, place) || !arguments.empty()) return false;

    AddStroke(time, place, place, 0);
    return true;
}

bool InputScript::Drag(double time, std::string_view arguments)
{
    Vector2 from;
    Vector2 to;
    float seconds = 0;
    if (!ReadPlace(arguments, from) || !ReadPlace(arguments, to)) return false;
    if (!ReadSeconds(arguments, seconds) || !arguments.empty()) return false;

    AddStroke(time, from, to, seconds);
    return true;
}

bool InputScript::Move(double time, std::string_view arguments)
{
    Vector2 place;
    if (!ReadPlace(arguments, place) || !arguments.empty()) return false;

    Add(time, PointerMove{place});
    return true;
}

bool InputScript::Click(double time, std::string_view arguments)
{
    Vector2 place;
    if (!ReadPlace(arguments, place)) return false;

    const std::optional<Control> button = arguments.empty() ? Control::MouseLeft : ValueOf<Control>(arguments);
    if (!button || !IsMouseButton(*button)) return false;

    // The three steps share one time. `Play` keeps the press back for a call after the move, and
    // `Input` keeps the release for the frame after the press.
    Add(time, PointerMove{place});
    Add(time, ControlChange{*button});
    Add(time, ControlChange{*button, 0});
    return true;
}

bool InputScript::Wheel(double time, std::string_view arguments)
{
    float notches = 0;
    if (!ReadNumber(arguments, notches) || !arguments.empty()) return false;

    Add(time, Movement(Control::WheelUp, Control::WheelDown, notches));
    return true;
}

bool InputScript::Key(double time, std::string_view arguments)
{
    const std::optional<Control> key = ValueOf<Control>(NextWord(arguments));
    if (!key || *key == Control::None) return false;

    float seconds = 0;
    if (!arguments.empty() && !ReadSeconds(arguments, seconds)) return false;
    // Asked again, as `ReadSeconds` takes one word and more may follow.
    if (!arguments.empty()) return false;

    Add(time, ControlChange{*key});
    Add(time + seconds, ControlChange{*key, 0});
    return true;
}

bool InputScript::Type(double time, std::string_view arguments)
{
    if (arguments.empty()) return false;

    for (std::size_t position = 0; position < arguments.size();)
    {
        const char32_t character = NextCodePoint(arguments, position);
        const bool isCapital = character >= U'A' && character <= U'Z';
        std::string typed;
        AppendCodePoint(typed, character);

        // Shift goes down first, since the GUI is told with each key whether it is held.
        if (isCapital) Add(time, ControlChange{Control::LeftShift});
        // A character without a key gives None, which has no effect; its text still arrives. A
        // doubled letter takes longer, as a key changes once a frame: "aa" needs four frames.
        Add(time, ControlChange{KeyOf(character)});
        Add(time, TypedText{std::move(typed)});
        Add(time, ControlChange{KeyOf(character), 0});
        if (isCapital) Add(time, ControlChange{Control::LeftShift, 0});
    }
    return true;
}

bool InputScript::TakeScreenshot(double time, std::string_view arguments)
{
    // The whole rest of the line is the file's name, so it may contain spaces.
    const std::optional<std::filesystem::path> file = PathInside(folder, arguments);
    if (!file) return false;

    screenshots.push_back({time, *file});
    return true;
}

bool InputScript::Quit(double time, std::string_view arguments)
{
    if (!arguments.empty()) return false;

    Add(time, QuitRequest());
    return true;
}

} // namespace engine
