/*
 * Turns the program's arguments into options, a wish for help or one error message. The
 * constructor walks through them once and looks each up in two tables, one for flags that stand
 * alone and one for settings that take the next argument as their value. It stops at the first
 * error, so the options may then be filled only in part. GetHelp later answers from the type name
 * that was stored on the way.
 */
#include "engine/app/CommandLine.h"
#include "engine/app/TypeHelp.h"
#include "engine/core/Text.h"
#include "engine/input/InputScript.h"
#include "engine/reflect/Type.h"
#include <functional>
#include <map>

namespace engine
{

CommandLine::CommandLine(const std::vector<std::string>& arguments)
{
    const std::map<std::string_view, std::function<void()>> flags = {
        {"--headless", [&] { options.headless = true; }},
    };
    const std::map<std::string_view, std::function<void(const std::string&)>> settings = {
        {"--scene", [&](const std::string& value) { options.scene = value; }},
        {"--data", [&](const std::string& value) { options.dataFolder = value; }},
        {"--input", [&](const std::string& value) { options.inputScript = value; }},
        {"--frames",
         [&](const std::string& value)
         {
             // 0 is refused here, although it means no limit in the options: for that, the setting
             // is left out.
             const auto frames = ParseInt(value);
             if (frames && *frames > 0) options.frames = *frames;
             else error = "--frames needs a number above 0, not '" + value + "'";
         }},
    };

    // Ending at the first error also keeps a later one from replacing it.
    for (std::size_t index = 0; index < arguments.size() && error.empty(); ++index)
    {
        const std::string& argument = arguments[index];
        const bool isLast = index + 1 == arguments.size();
        if (argument == "--help")
        {
            wantsHelp = true;
            // "--help Limbs" takes both arguments, while in "--help --headless" the second is left
            // for the next round.
            if (!isLast && !arguments[index + 1].starts_with("-")) helpType = arguments[++index];
            continue;
        }
        if (const auto flag = flags.find(argument); flag != flags.end()) flag->second();
        else if (const auto setting = settings.find(argument); setting != settings.end())
        {
            // What follows a setting is its value even if it begins with a dash.
            if (isLast) error = argument + " needs a value";
            else setting->second(arguments[++index]);
        }
        else if (argument.starts_with("-")) error = "there is no option '" + argument + "'";
        else if (!options.gameFolder.empty()) error = "there can be only one game folder";
        else options.gameFolder = argument;
    }
    // Help needs no game folder.
    if (error.empty() && options.gameFolder.empty() && !wantsHelp) error = "which game folder?";
}

std::optional<std::string> CommandLine::GetHelp() const
{
    if (!helpType.empty())
    {
        // An exact name is described at once. Otherwise types that share the name are listed, so
        // that the user can choose, and no match at all gives nullopt.
        const Type* type = Type::Find(helpType);
        if (type) return TypeHelp::Describe(*type);

        const std::vector<std::string> namesakes = TypeHelp::FindNamesakes(helpType);
        if (namesakes.empty()) return std::nullopt;
        return "Several types are named " + helpType + ": " + Join(namesakes, ", ") + "\n";
    }
    return std::string(usage) +
           "\nCommands of --input scripts, each on a line after its time in seconds (\"#\" begins a remark):\n" +
           InputScript::ListCommands() + "\n" + TypeHelp::ListAll();
}

} // namespace engine
