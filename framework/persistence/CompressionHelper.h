#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Vel
{

/// A fast compression of bytes. What is damaged is never decompressed in part.
class CompressionHelper
{
public:
    static std::string CompressBytes(std::string_view bytes);
    static std::optional<std::string> DecompressBytes(std::string_view compressed);

    // Text in Base64 form, so that it can be kept wherever a text can.
    static std::string CompressString(std::string_view text);
    static std::optional<std::string> DecompressString(std::string_view compressed);

    // In place. False, with the file unchanged, when it can't be read, decompressed or written.
    static bool CompressFile(const std::filesystem::path& file);
    static bool DecompressFile(const std::filesystem::path& file);
};

} // namespace Vel
