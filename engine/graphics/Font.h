#pragma once
#include "engine/resources/Asset.h"

namespace engine
{

/// The letters of a text: a font file of the game (ttf, otf, ttc), or a system font that an asset names by its family.
/// Characters that it lacks come from other fonts of the system.
class Font : public Asset
{
    REFLECT(Font, Asset, family, weight, isItalic)

public:
    std::string family = "DejaVu Sans";
    int weight = 400; ///< 400 is regular, 700 bold
    bool isItalic = false;
};

} // namespace engine
