/*
 * Turns each message into a single line and sends it either to the newest `LogCapture` or to
 * standard output. One mutex guards the current capture, the chain of earlier ones and their
 * lines, so logging and reading may happen on different threads. The switch is atomic and is read
 * before any work is done.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>

namespace engine
{
namespace
{

constinit std::mutex logMutex;
constinit LogCapture* currentCapture = nullptr;
constinit std::atomic<bool> isLogOn = true;

std::string_view Prefix(LogLevel level)
{
    switch (level)
    {
    case LogLevel::Warning: return "Warning: ";
    case LogLevel::Error: return "Error: ";
    default: return "";
    }
}

/// A message is one line: the line breaks inside it become " / ", those at its end go.
std::string ToLine(LogLevel level, std::string_view message)
{
    constexpr std::string_view lineBreaks = "\r\n";

    std::string line(Prefix(level));
    for (size_t start = 0; start < message.size();)
    {
        // For "a\r\nb\n" the first round adds "a" and, as text follows the breaks, " / "; the
        // second adds "b" and stops, giving "a / b".
        const size_t end = std::min(message.find_first_of(lineBreaks, start), message.size());
        line += message.substr(start, end - start);
        start = std::min(message.find_first_not_of(lineBreaks, end), message.size());
        if (start < message.size()) line += " / ";
    }
    return line;
}

} // namespace

void Log(LogLevel level, std::string_view message)
{
    if (!isLogOn) return;

    // Built before locking, so that other threads wait only for the hand-over.
    std::string line = ToLine(level, message);

    const std::lock_guard lock(logMutex);
    if (currentCapture)
    {
        currentCapture->lines.push_back(std::move(line));
        return;
    }
    line += '\n';
    std::fwrite(line.data(), 1, line.size(), stdout);
    std::fflush(stdout);
}

void SetLogOn(bool isOn)
{
    isLogOn = isOn;
}

LogCapture::LogCapture()
{
    const std::lock_guard lock(logMutex);
    previous = currentCapture;
    currentCapture = this;
}

LogCapture::~LogCapture()
{
    const std::lock_guard lock(logMutex);
    // Ending out of order would put back a pointer to a capture that is already gone.
    currentCapture = previous;
}

std::vector<std::string> LogCapture::Lines() const
{
    const std::lock_guard lock(logMutex);
    return lines;
}

bool LogCapture::Contains(std::string_view part) const
{
    const std::lock_guard lock(logMutex);
    return std::ranges::any_of(lines, [&](const std::string& line) { return line.find(part) != std::string::npos; });
}

void LogCapture::Clear()
{
    const std::lock_guard lock(logMutex);
    lines.clear();
}

} // namespace engine
