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
        std::cout << engine::CommandLine::usage;
        return 0;
    }
    engine::Application application(commandLine.options);
    if (!application.Start()) return 1;

    application.Run();
    return 0;
}
