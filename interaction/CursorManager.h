#pragma once
#include "engine/resources/Asset.h"
#include "engine/reflect/EnumNames.h"
#include <memory>
#include <vector>

namespace Vel
{

class CursorIcon;

enum class CursorRendering
{
    Software,
    Hardware,
    EngineUI
};
ENUM_NAMES(CursorRendering, Software, Hardware, EngineUI)

/// The verbs of the game, and how the cursor looks.
class CursorManager : public engine::Asset
{
    REFLECT(CursorManager, engine::Asset, cursorRendering, allowMainCursor, lockSystemCursor, allowWalkCursor,
            allowIconInput, cursorIcons)

public:
    CursorRendering cursorRendering = CursorRendering::Software;
    bool allowMainCursor = false;
    bool lockSystemCursor = true;
    bool allowWalkCursor = false;
    bool allowIconInput = true; ///< the verbs have named inputs
    std::vector<std::shared_ptr<CursorIcon>> cursorIcons;
};

} // namespace Vel
