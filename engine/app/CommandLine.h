#pragma once
#include "engine/app/Application.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// What the player asked for when starting the program.
class CommandLine
{
public:
    static constexpr std::string_view usage =
        "Usage: velmora GAME_FOLDER [options]\n"
        "  --scene NAME    start with this scene\n"
        "  --data FOLDER   keep saved games and preferences here\n"
        "  --input FILE    play this script of taps and keys; without a window it\n"
        "                  ends the program unless --frames says when\n"
        "  --headless      no window and no sound device, as fast as it can\n"
        "  --frames N      end after N frames\n"
        "  --help [TYPE]   what data can name, or the fields of one type\n";

    Options options;
    bool wantsHelp = false;
    std::string helpType; ///< what the help is about; empty for everything
    std::string error;    ///< empty when all is well

    explicit CommandLine(const std::vector<std::string>& arguments);

    /// None when there is no such type.
    std::optional<std::string> GetHelp() const;
};

} // namespace engine
