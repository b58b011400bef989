/*
 * Ties a folder on disk to the lifetime of an object, creating it in the constructor and removing
 * it with its contents in the destructor.
 */
#pragma once
#include <cstdlib>
#include <filesystem>

/// A new, empty folder that is gone when the test ends.
class TemporaryFolder
{
public:
    TemporaryFolder()
    {
        std::string name = (std::filesystem::temp_directory_path() / "velmora-test-XXXXXX").string();
        // `mkdtemp` writes the name it has chosen over the X's, so `name` is the real path only
        // afterwards.
        if (!mkdtemp(name.data())) throw std::filesystem::filesystem_error("No temporary folder", name, {});
        path = name;
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    // A copy would remove the folder while the other object still uses it.
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};
