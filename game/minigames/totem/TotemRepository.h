#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/GVar.h"
#include <vector>

namespace Vel
{
class Variables;
}

namespace Tinmoor2::MiniGames::TotemPuzzle
{

/// What the variables of its object remember: which palettes the player has found, and how the totem looks.
class TotemRepository : public engine::Component
{
    REFLECT(TotemRepository, engine::Component)
    NEEDS(_localVariables)

public:
    bool IsBluePalettePresent() const { return _isBluePalettePresent->BooleanValue(); }
    bool IsGreenPalettePresent() const { return _isGreenPalettePresent->BooleanValue(); }
    bool IsBlackPalettePresent() const { return _isBlackPalettePresent->BooleanValue(); }
    bool IsRedPalettePresent() const { return _isRedPalettePresent->BooleanValue(); }
    bool IsWhitePalettePresent() const { return _isWhitePalettePresent->BooleanValue(); }

    // One number for each place; none when nothing is saved
    std::vector<int> GetBlockTypes() const;
    std::vector<int> GetBlockColors() const;
    void SaveBlockTypes(const std::vector<int>& blockTypes);
    void SaveBlockColors(const std::vector<int>& blockColors);

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::GVar> _isBluePalettePresent;
    engine::Ref<Vel::GVar> _isGreenPalettePresent;
    engine::Ref<Vel::GVar> _isBlackPalettePresent;
    engine::Ref<Vel::GVar> _isRedPalettePresent;
    engine::Ref<Vel::GVar> _isWhitePalettePresent;
    engine::Ref<Vel::GVar> _savedTotemBlockTypes;
    engine::Ref<Vel::GVar> _savedTotemBlockColors;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
