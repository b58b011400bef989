/*
 * Turns the command line into a run of the engine and an exit code: 2 for wrong arguments or an
 * unknown type, 1 when the start fails, otherwise 0.
 */
#include "engine/app/Application.h"
#include "engine/app/CommandLine.h"
#include <iostream>
#include <malloc.h>

/// Pictures come and go in megabytes. Left to itself, the system's allocator keeps a hundred of them for later.
static void GiveMemoryBack()
{
#ifdef __GLIBC__
    constexpr int megabyte = 1 << 20;
    // Blocks from 8 MiB up normally get their own mapping, which returns to the system when freed.
    // Setting a threshold also stops glibc from adjusting it by itself.
    mallopt(M_MMAP_THRESHOLD, 8 * megabyte);
    mallopt(M_TRIM_THRESHOLD, 16 * megabyte);
    mallopt(M_ARENA_MAX, 1);
#endif
}

int main(int count, char** arguments)
{
    // Comes first, so that the limits hold before the engine allocates.
    GiveMemoryBack();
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
