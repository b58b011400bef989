#include "engine/graphics/Font.h"
#include "engine/core/Log.h"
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

std::unique_ptr<Asset> ImportFont(const std::filesystem::path& file)
{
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

    int weight = FC_WEIGHT_REGULAR;
    int slant = FC_SLANT_ROMAN;
    FcPatternGetInteger(pattern.get(), FC_WEIGHT, 0, &weight);
    FcPatternGetInteger(pattern.get(), FC_SLANT, 0, &slant);

    auto font = std::make_unique<Font>();
    font->family = reinterpret_cast<const char*>(family);
    font->weight = FcWeightToOpenType(weight);
    font->isItalic = slant != FC_SLANT_ROMAN;
    return font;
}

const bool isImporterAdded = (Resources::AddImporter(&Font::StaticType, {"ttf", "otf", "ttc"}, ImportFont), true);

} // namespace

} // namespace engine
