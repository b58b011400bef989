/*
 * Turns font files into Font assets. ImportFont, registered for its file endings while statics are
 * set up, first has IsWhole compare the table directory with the file's length. Then it lets
 * Fontconfig read the properties of the first face and adds the file to TextLayout, and only then
 * makes the asset.
 */
#include "engine/graphics/Font.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/TextLayout.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include <fontconfig/fontconfig.h>
#include <fontconfig/fcfreetype.h>

REGISTER_TYPE(engine::Font)

namespace engine
{

namespace
{

/// Whether all of its tables are there. The font library only notices when a letter is missing.
bool IsWhole(const std::filesystem::path& file)
{
    std::error_code error;
    // A file that can't be read counts as empty and so fails the length check below.
    const std::string content = ReadFile(file, error).value_or("");
    // Reads a number with its highest byte first; bytes beyond the end count as 0.
    const auto read = [&](std::size_t position, int count)
    {
        std::uint64_t number = 0;
        for (int i = 0; i < count; i++)
            number =
                number << 8 | (position + i < content.size() ? static_cast<std::uint8_t>(content[position + i]) : 0);
        return number;
    };
    if (content.size() < 12) return false;
    if (content.starts_with("ttcf")) return true; // a collection has a directory for each font

    // The directory follows a header of 12 bytes, with 16 for each table: ten tables have their
    // entries at 12, 28 and so on up to 156.
    const std::size_t tables = read(4, 2);
    for (std::size_t entry = 12; entry < 12 + 16 * tables; entry += 16)
    {
        // Where the table starts plus its length, added in 64 bits so that the sum can't overflow.
        if (read(entry + 8, 4) + read(entry + 12, 4) > content.size()) return false;
    }
    return true;
}

std::unique_ptr<Asset> ImportFont(const std::filesystem::path& file)
{
    if (!IsWhole(file))
    {
        LogError("Cannot read the font " + file.string() + ": it is damaged");
        return nullptr;
    }
    int faces = 0;
    const std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> pattern(
        FcFreeTypeQuery(reinterpret_cast<const FcChar8*>(file.c_str()), 0, nullptr, &faces), FcPatternDestroy);
    FcChar8* family = nullptr;
    if (!pattern || FcPatternGetString(pattern.get(), FC_FAMILY, 0, &family) != FcResultMatch ||
        !TextLayout::AddFontFile(file))
    {
        LogError("Cannot read the font " + file.string());
        return nullptr;
    }

    // These stay as they are when the pattern lacks the property.
    int weight = FC_WEIGHT_REGULAR;
    int slant = FC_SLANT_ROMAN;
    FcPatternGetInteger(pattern.get(), FC_WEIGHT, 0, &weight);
    FcPatternGetInteger(pattern.get(), FC_SLANT, 0, &slant);

    auto font = std::make_unique<Font>();
    // Copied, since `family` points into the pattern, which is freed on return.
    font->family = reinterpret_cast<const char*>(family);
    // Fontconfig has its own scale, on which regular is 80 and bold 200; these become 400 and 700.
    font->weight = FcWeightToOpenType(weight);
    font->isItalic = slant != FC_SLANT_ROMAN;
    return font;
}

const bool isFontImporterAdded = (Resources::AddImporter(&Font::StaticType, {"ttf", "otf", "ttc"}, ImportFont), true);

} // namespace

} // namespace engine
