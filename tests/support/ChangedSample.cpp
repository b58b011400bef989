/*
 * Reads a JSON file of the sample game, and builds a copy of the game in which that one file has
 * other content.
 */
#include "tests/support/ChangedSample.h"
#include <fstream>

namespace fs = std::filesystem;

ChangedSample::Json ChangedSample::Read(const fs::path& file)
{
    std::ifstream stream(file);
    // The flags make a syntax error throw and let comments in the file pass.
    return Json::parse(stream, nullptr, true, true);
}

void ChangedSample::Make(const fs::path& game, const fs::path& file, const Json& content)
{
    fs::remove_all(game);
    fs::create_directories(game);
    for (const auto& entry : fs::recursive_directory_iterator("sample"))
    {
        const fs::path copy = game / fs::relative(entry.path(), "sample");
        if (entry.is_directory()) fs::create_directories(copy);
        else if (entry.path() != file)
        {
            // Games pass over symbolic links.
            std::error_code isElsewhere;
            // Links save copying, but fail between file systems; the error code keeps that from
            // throwing, and a real copy follows.
            fs::create_hard_link(entry.path(), copy, isElsewhere);
            if (isElsewhere) fs::copy_file(entry.path(), copy);
        }
    }
    // The loop has left this file out, because writing through a hard link would change the sample
    // itself.
    std::ofstream(game / fs::relative(file, "sample")) << content;
}
