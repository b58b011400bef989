#include "Files.h"
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>

namespace engine
{

namespace
{

std::error_code LastError()
{
    return {errno, std::generic_category()};
}

std::error_code WriteAll(int handle, std::string_view content)
{
    while (!content.empty())
    {
        const ssize_t written = write(handle, content.data(), content.size());
        if (written >= 0) content.remove_prefix(written);
        else if (errno != EINTR) return LastError();
    }
    return fsync(handle) == 0 ? std::error_code() : LastError();
}

/// Makes a new name in the folder last through a power cut. Some file systems can't, and need not, do this.
void SyncFolder(const std::filesystem::path& folder)
{
    const int handle = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;

    fsync(handle);
    close(handle);
}

} // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& file, std::error_code& error)
{
    error.clear();
    const int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle < 0)
    {
        error = LastError();
        return std::nullopt;
    }

    std::string content;
    char block[64 * 1024];
    while (const ssize_t count = read(handle, block, sizeof block))
    {
        if (count > 0) content.append(block, count);
        else if (errno != EINTR)
        {
            error = LastError();
            break;
        }
    }
    close(handle);

    if (error) return std::nullopt;
    return content;
}

std::error_code WriteFile(const std::filesystem::path& file, std::string_view content)
{
    std::string temporary = file.string() + ".XXXXXX";
    const int handle = mkostemp(temporary.data(), O_CLOEXEC);
    if (handle < 0) return LastError();

    std::error_code error = WriteAll(handle, content);
    if (close(handle) != 0 && !error) error = LastError();
    if (!error && rename(temporary.c_str(), file.c_str()) != 0) error = LastError();
    if (error)
    {
        unlink(temporary.c_str());
        return error;
    }

    SyncFolder(file.parent_path());
    return {};
}

std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name)
{
    // The system would cut the name at a zero byte.
    if (name.find('\0') != name.npos) return std::nullopt;

    const auto path = std::filesystem::path(name).lexically_normal();
    if (path.empty() || path == "." || path.is_absolute() || *path.begin() == "..") return std::nullopt;

    return folder / path;
}

} // namespace engine
