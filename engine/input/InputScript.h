#pragma once
#include "engine/input/InputEvent.h"
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// A text file that plays the game: one line for each thing the player does, with its time in seconds since the start.
/// Places are in pixels from the top left, as one reads them off a screenshot. What follows a # is a remark.
///     1.5 tap 640 360
///     2 drag 100 100 400 300 0.5     (from, to, seconds; two at a time are two fingers)
///     3 move 200 80                  (the mouse pointer)
///     3 click 200 80 MouseRight      (left when no button is named)
///     4 wheel -1                     (notches, up is positive)
///     5 key Escape 0.5               (any key or button by its name, held so long; a moment when no time is given)
///     6 type Anna
///     7 screenshot door.png
///     8 quit
class InputScript
{
public:
    /// Screenshots go below the folder, which is the script's own when none is given. False, after an error in the log
    /// for each bad line, when not all of it can be played.
    bool Open(const std::filesystem::path& file, const std::filesystem::path& screenshots = {});
    /// One line for each, with its arguments.
    static std::string ListCommands();
    /// Reports what is due.
    void Play(double time);
    /// Whether all its lines were played.
    bool IsOver() const { return nextStep == steps.size() && screenshots.empty(); }
    /// Writes the screenshots that this frame's lines ask for. Belongs after the frame is drawn and before it is shown.
    void SaveScreenshots();

private:
    struct Step
    {
        double time;
        InputEvent event;
    };
    struct Screenshot
    {
        double time;
        std::filesystem::path file;
    };
    struct Command;

    std::filesystem::path folder;
    std::vector<Step> steps; ///< in order of time
    std::vector<Screenshot> screenshots;
    std::size_t nextStep = 0;
    std::vector<double> fingers; ///< when each of them is free again
    double start = -1;
    double now = 0;

    static const Command commands[];

    /// What is wrong with the line, or nothing.
    std::string ReadLine(std::string_view line);
    void Add(double time, InputEvent event) { steps.push_back({time, std::move(event)}); }
    void AddStroke(double time, Vector2 from, Vector2 to, double seconds);

    // False when the arguments don't fit
    bool Tap(double time, std::string_view arguments);
    bool Drag(double time, std::string_view arguments);
    bool Move(double time, std::string_view arguments);
    bool Click(double time, std::string_view arguments);
    bool Wheel(double time, std::string_view arguments);
    bool Key(double time, std::string_view arguments);
    bool Type(double time, std::string_view arguments);
    bool TakeScreenshot(double time, std::string_view arguments);
    bool Quit(double time, std::string_view arguments);
};

} // namespace engine
