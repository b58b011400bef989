/*
 * Wraps the engine's LZF routines for raw bytes, Base64 text and files on disk. The text and file
 * forms both go through the byte pair, so the packed format is the same for them. Failure to
 * decode or unpack comes back as an empty optional, or as false for files.
 */
#include "persistence/CompressionHelper.h"
#include "engine/files/Files.h"
#include "engine/formats/Base64.h"
#include "engine/formats/Lzf.h"

namespace Vel
{

std::string CompressionHelper::CompressBytes(std::string_view bytes)
{
    return engine::CompressLzf(bytes);
}

std::optional<std::string> CompressionHelper::DecompressBytes(std::string_view compressed)
{
    return engine::DecompressLzf(compressed);
}

std::string CompressionHelper::CompressString(std::string_view text)
{
    return engine::ToBase64(CompressBytes(text));
}

// Undoes CompressString in reverse order, Base64 first and then LZF; failure of either step gives
// nullopt.
std::optional<std::string> CompressionHelper::DecompressString(std::string_view compressed)
{
    const std::optional<std::string> bytes = engine::FromBase64(compressed);
    return bytes ? DecompressBytes(*bytes) : std::nullopt;
}

bool CompressionHelper::CompressFile(const std::filesystem::path& file)
{
    std::error_code error;
    const std::optional<std::string> bytes = engine::ReadFile(file, error);
    return bytes && !engine::WriteFile(file, CompressBytes(*bytes));
}

bool CompressionHelper::DecompressFile(const std::filesystem::path& file)
{
    std::error_code error;
    const std::optional<std::string> compressed = engine::ReadFile(file, error);
    // The whole result exists in memory before the write starts, so damaged input never reaches
    // WriteFile.
    const std::optional<std::string> bytes = compressed ? DecompressBytes(*compressed) : std::nullopt;
    return bytes && !engine::WriteFile(file, *bytes);
}

} // namespace Vel
