#include "engine/app/CommandLine.h"
#include "engine/core/Text.h"
#include <functional>
#include <map>

namespace engine
{

CommandLine::CommandLine(const std::vector<std::string>& arguments)
{
    const std::map<std::string_view, std::function<void()>> flags = {
        {"--headless", [&] { options.headless = true; }},
        {"--help", [&] { wantsHelp = true; }},
    };
    const std::map<std::string_view, std::function<void(const std::string&)>> settings = {
        {"--scene", [&](const std::string& value) { options.scene = value; }},
        {"--data", [&](const std::string& value) { options.dataFolder = value; }},
        {"--input", [&](const std::string& value) { options.inputScript = value; }},
        {"--frames",
         [&](const std::string& value)
         {
             const auto frames = ParseInt(value);
             if (frames && *frames > 0) options.frames = *frames;
             else error = "--frames needs a number above 0, not '" + value + "'";
         }},
    };

    for (std::size_t index = 0; index < arguments.size() && error.empty(); ++index)
    {
        const std::string& argument = arguments[index];
        const bool isLast = index + 1 == arguments.size();
        if (const auto flag = flags.find(argument); flag != flags.end()) flag->second();
        else if (const auto setting = settings.find(argument); setting != settings.end())
        {
            if (isLast) error = argument + " needs a value";
            else setting->second(arguments[++index]);
        }
        else if (argument.starts_with("-")) error = "there is no option '" + argument + "'";
        else if (!options.gameFolder.empty()) error = "there can be only one game folder";
        else options.gameFolder = argument;
    }
    if (error.empty() && options.gameFolder.empty() && !wantsHelp) error = "which game folder?";
}

} // namespace engine
