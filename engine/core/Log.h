#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

enum class LogLevel
{
    Info,
    Warning,
    Error
};

/// Writes one line to standard output. May be called from any thread.
void Log(LogLevel level, std::string_view message);

inline void LogInfo(std::string_view message)
{
    Log(LogLevel::Info, message);
}
inline void LogWarning(std::string_view message)
{
    Log(LogLevel::Warning, message);
}
inline void LogError(std::string_view message)
{
    Log(LogLevel::Error, message);
}

/// Off, every line is dropped, until the next game starts.
void SetLogOn(bool isOn);

/// Takes the lines that are logged while it lives, and keeps them off the output.
/// Of several, the newest takes them; they end in the reverse order of their start.
class LogCapture
{
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    /// The lines as they would have been printed: "Warning: No camera".
    std::vector<std::string> Lines() const;
    bool Contains(std::string_view part) const;
    void Clear();

private:
    friend void Log(LogLevel level, std::string_view message);

    std::vector<std::string> lines;
    LogCapture* previous;
};

} // namespace engine
