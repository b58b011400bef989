#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>

/// The sample game as a maker might change it: in one of its files.
class ChangedSample
{
public:
    using Json = nlohmann::ordered_json;

    /// The file as it is, by its place from the project's root on.
    static Json Read(const std::filesystem::path& file);
    /// Makes the game in this folder anew, with other content in the file.
    static void Make(const std::filesystem::path& game, const std::filesystem::path& file, const Json& content);
};
