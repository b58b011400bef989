/*
 * Reads whole files, replaces them by way of a temporary neighbour, and keeps names from data
 * inside a folder. `WriteFile` fills and locks the temporary file, then renames it over the
 * target; `RemoveUnfinishedFiles` recognises leftovers by the form of their names and skips those
 * still locked. Failures of reading and writing are returned as error codes taken from `errno`.
 */
#include "Files.h"
#include <algorithm>
#include <ctype.h>
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <sys/file.h>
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
        // A write may take only part of the content, so the rest goes round again; an interrupting
        // signal just means another try.
        if (written >= 0) content.remove_prefix(written);
        else if (errno != EINTR) return LastError();
    }
    return {};
}

/// Whether `mkostemp` has made up the extension: six letters and digits, but no word and no date, which would be
/// somebody's own copy (".backup", ".241231").
bool IsRandom(std::string_view extension)
{
    if (extension.size() != 7 || !std::ranges::all_of(extension.substr(1), isalnum)) return false;

    // Skips the first character so that a capitalised word such as ".Backup" also counts as a
    // word. ".a1B2c3" mixes kinds and passes as random.
    const std::string_view afterCapital = extension.substr(2);
    return !std::ranges::all_of(afterCapital, islower) && !std::ranges::all_of(afterCapital, isupper) &&
           !std::ranges::all_of(afterCapital, isdigit);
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

    // Drops what was read before the failure, so that callers don't get half a file.
    if (error) return std::nullopt;
    return content;
}

std::error_code WriteFile(const std::filesystem::path& file, std::string_view content, bool mustLast)
{
    // In the same folder as the target, because a rename can replace a file in one step only
    // within one file system.
    std::string temporary = file.string() + ".XXXXXX";
    const int handle = mkostemp(temporary.data(), O_CLOEXEC);
    if (handle < 0) return LastError();
    flock(handle, LOCK_EX); // tells `RemoveUnfinishedFiles` that somebody is at work

    std::error_code error = WriteAll(handle, content);
    // The content must reach the disk before the rename, else a power cut could leave the new name
    // on incomplete data.
    if (!error && mustLast && fsync(handle) != 0) error = LastError();
    if (close(handle) != 0 && !error) error = LastError();
    if (!error && rename(temporary.c_str(), file.c_str()) != 0) error = LastError();
    if (error)
    {
        unlink(temporary.c_str());
        return error;
    }

    // The rename itself is an entry in the folder, which needs its own sync.
    if (mustLast) SyncFolder(file.parent_path());
    return {};
}

void RemoveUnfinishedFiles(const std::filesystem::path& folder)
{
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    {
        const std::filesystem::path& file = entry->path();
        // The random part follows an extension: "save.json.a1B2c3" has the stem "save.json" and
        // qualifies.
        if (!file.stem().has_extension() || !IsRandom(file.extension().string())) continue;

        // Links are not followed, and a named pipe can't block the opening.
        const int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW | O_NONBLOCK);
        if (handle < 0) continue;
        // Without waiting: a lock held by a writer makes this fail, and its file stays.
        if (flock(handle, LOCK_EX | LOCK_NB) == 0) unlink(file.c_str());
        close(handle);
    }
}

std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name)
{
    // The system would cut the name at a zero byte.
    if (name.find('\0') != name.npos) return std::nullopt;

    // Resolving the dots first means only a leading ".." can lead out: "a/../b" becomes "b", while
    // "a/../../b" becomes "../b" and is refused. Symbolic links are not looked at.
    const auto path = std::filesystem::path(name).lexically_normal();
    if (path.empty() || path == "." || path.is_absolute() || *path.begin() == "..") return std::nullopt;

    return folder / path;
}

} // namespace engine
