#include "engine/app/Application.h"
#include "engine/app/CommandLine.h"
#include <iostream>

int main(int count, char** arguments)
{
    const engine::CommandLine commandLine({arguments + 1, arguments + count});
    if (!commandLine.error.empty())
    {
        std::cerr << "velmora: " << commandLine.error << "\n" << engine::CommandLine::usage;
        return 2;
    }
    if (commandLine.wantsHelp)
    {
        const std::optional<std::string> help = commandLine.GetHelp();
        if (help) std::cout << *help;
        else std::cerr << "velmora: there is no type '" << commandLine.helpType << "'; --help alone lists them all\n";
        return help ? 0 : 2;
    }
    engine::Application application(commandLine.options);
    if (!application.Start()) return 1;

    application.Run();
    return 0;
}
