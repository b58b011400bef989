/*
 * Splits the text of a save slot into its two halves, the main record and the stored scenes, and
 * packs and unpacks that text. GetSlotText comes first: it yields plain text, in which
 * ExtractMainData and ExtractSceneData look for the first divider. The escaped dividers in a half
 * are turned back before it is deserialised. The two file format handlers are state shared by the
 * whole program, and the options fall back on the one for saves.
 */
#include "engine/core/Text.h"
#include "engine/formats/Base64.h"
#include "engine/formats/Gzip.h"
#include "kernel/VelDebug.h"
#include "persistence/FileFormatHandler_Binary.h"
#include "persistence/SaveData.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include <cstring>

namespace Vel
{

namespace
{

constexpr std::string_view divider = "||";
// Stands for a divider inside the data, so that the first raw "||" in a slot's text is the real
// boundary.
constexpr std::string_view escapedDivider = "*DOUBLEPIPE*";

/// Far more than any game needs. A damaged save can't ask for more memory than this.
constexpr std::int32_t longestText = 64 * 1024 * 1024;

std::shared_ptr<const iFileFormatHandler> fileFormatHandler;
std::shared_ptr<const iFileFormatHandler> optionsFileFormatHandler;

} // namespace

const iFileFormatHandler& SaveSystem::FileFormatHandler()
{
    static const FileFormatHandler_Binary binary;
    return fileFormatHandler ? *fileFormatHandler : binary;
}

void SaveSystem::SetFileFormatHandler(std::shared_ptr<const iFileFormatHandler> handler)
{
    // A reference from FileFormatHandler() outlives this only if someone else still owns the old
    // handler. An empty pointer brings back the binary one.
    fileFormatHandler = std::move(handler);
}

const iFileFormatHandler& SaveSystem::OptionsFileFormatHandler()
{
    return optionsFileFormatHandler ? *optionsFileFormatHandler : FileFormatHandler();
}

void SaveSystem::SetOptionsFileFormatHandler(std::shared_ptr<const iFileFormatHandler> handler)
{
    optionsFileFormatHandler = std::move(handler);
}

int SaveSystem::GetDivider(std::string_view text)
{
    const std::size_t position = text.find(divider);
    return position == text.npos ? -1 : static_cast<int>(position);
}

std::optional<SaveData> SaveSystem::ExtractMainData(std::string_view text)
{
    const int position = GetDivider(text);
    if (position < 0)
    {
        VelDebug::LogWarning("Could not read saved data, as it is not whole.");
        return std::nullopt;
    }
    return Serializer::DeserializeObject<SaveData>(
        engine::ReplaceAll(text.substr(0, position), escapedDivider, divider));
}

std::optional<std::vector<SingleLevelData>> SaveSystem::ExtractSceneData(std::string_view text)
{
    if (text.empty()) return std::vector<SingleLevelData>();

    const int position = GetDivider(text);
    if (position < 0) return std::nullopt;

    return FileFormatHandler().DeserializeAllRoomData(
        engine::ReplaceAll(text.substr(position + divider.size()), escapedDivider, divider));
}

std::optional<std::string> SaveSystem::GetSlotText(const std::string& fileData)
{
    // Base64 has no pipe character, so a text without a divider is either compressed or damaged,
    // and DecompressString finds out which.
    return GetDivider(fileData) < 0 ? DecompressString(fileData) : fileData;
}

std::string SaveSystem::CompressString(std::string_view text)
{
    if (text.size() > longestText)
    {
        VelDebug::LogWarning("Could not compress saved data, as it is too long.");
        return {};
    }
    const auto length = static_cast<std::int32_t>(text.size());
    // The plain length goes before the gzip data, as DecompressString has to give it to Gunzip.
    const std::string lengthBytes(reinterpret_cast<const char*>(&length), sizeof length);
    return engine::ToBase64(lengthBytes + engine::Gzip(text));
}

std::optional<std::string> SaveSystem::DecompressString(std::string_view compressed)
{
    const std::optional<std::string> bytes = engine::FromBase64(compressed);
    std::int32_t length = -1;
    // Without more than the four length bytes, the length stays at -1 and the range check below
    // turns the data down.
    if (bytes && bytes->size() > sizeof length) std::memcpy(&length, bytes->data(), sizeof length);

    std::optional<std::string> text;
    if (length >= 0 && length <= longestText)
        text = engine::Gunzip(std::string_view(*bytes).substr(sizeof length), length);

    if (!text) VelDebug::LogWarning("Could not decompress saved data, as it is damaged or not whole.");
    return text;
}

} // namespace Vel
