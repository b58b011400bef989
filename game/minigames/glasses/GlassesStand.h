#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/glasses/GlassesStartConfig.h"
#include "game/services/Tinmoor2Event.h"
#include <span>
#include <vector>

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

class Glass;

/// Holds a stack of glasses, none on a smaller one.
class GlassesStand : public engine::Component, public engine::PointerDownHandler, public engine::PointerUpHandler
{
    REFLECT(GlassesStand, engine::Component, correctGlassMaterialType, _correctOccupiedPlaces, _maxPlaces)
    NEEDS(_standButton)

public:
    GlassMaterialType correctGlassMaterialType = GlassMaterialType::None; ///< that it must collect

    /// Its children, the last one first.
    std::vector<engine::Ref<Glass>> ExtractAllGlasses();
    void Initialize(std::span<const engine::Ref<Glass>> glasses, const std::vector<GlassModel>& models);
    void PutGlass(Glass& glass);
    bool TryPutGlass(Glass& glass);
    /// Takes it off the stack. None when that is empty.
    Glass* GetTopGlass();
    bool IsStandCorrectlyAssembled() const;
    void SetInteractable(bool isInteractable);

    // The top glass feels a finger anywhere on its stand, and may show that.
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    int _correctOccupiedPlaces = 0; ///< how many of its material it needs
    int _maxPlaces = 0;
    engine::Ref<engine::Button> _standButton;
    std::vector<engine::Ref<Glass>> _glassesStack; ///< from the bottom up
    engine::Ref<engine::SceneObject> touchedGlass;

    void OnClicked();
};

struct GlassesStandClickedEvent : Tinmoor2Event
{
    GlassesPuzzle::GlassesStand* GlassesStand;
};

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
