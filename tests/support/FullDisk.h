#pragma once
#include <csignal>
#include <sys/resource.h>

/// While it lives, files can't grow beyond a few bytes, as on a full disk.
class FullDisk
{
public:
    FullDisk()
    {
        previousHandler = std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &previous);
        const rlimit full = {16, previous.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &previous);
        std::signal(SIGXFSZ, previousHandler);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit previous;
    void (*previousHandler)(int);
};
