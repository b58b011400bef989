/*
 * Loads text files whole into assets, and makes this known to the resources for five file
 * extensions.
 */
#include "engine/resources/TextAsset.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"

REGISTER_TYPE(engine::TextAsset)

namespace engine
{

namespace
{

// Serves only to have its initializer make the call at start-up.
const bool isTextImporterKnown = []
{
    Resources::AddImporter(&TextAsset::StaticType, {"txt", "csv", "dat", "pam", "xml"}, &TextAsset::Import);
    return true;
}();

} // namespace

std::unique_ptr<Asset> TextAsset::Import(const std::filesystem::path& file)
{
    std::error_code error;
    std::optional<std::string> content = ReadFile(file, error);
    if (!content)
    {
        LogError("The text '" + file.string() + "' can't be read: " + error.message());
        return nullptr;
    }
    // The three bytes of a UTF-8 mark are no part of the text and would stand before its first
    // character.
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (content->starts_with(byteOrderMark)) content->erase(0, byteOrderMark.size());

    auto asset = std::make_unique<TextAsset>();
    asset->text = std::move(*content);
    return asset;
}

} // namespace engine
