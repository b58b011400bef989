#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DesignerCall.h"
#include <string>
#include <vector>

namespace engine
{
class Renderer;
}

namespace Vel
{

/// Brightens what the player can use, and lets it fade again. An intensity of 1 is the object's normal look.
class Highlight : public engine::Component
{
    REFLECT(Highlight, engine::Component, highlightWhenSelected, brightenMaterials, affectChildren, fadeTime,
            flashHoldTime, highlightCurve, highlightMaterialPropertyOverride, callEvents, onHighlightOn, onHighlightOff)

public:
    bool highlightWhenSelected = true; ///< while its hotspot is
    bool brightenMaterials = true;
    bool affectChildren = true;
    float fadeTime = 0.3f;                                            ///< seconds of one fade, in or out
    float flashHoldTime = 0;                                          ///< seconds at full intensity
    engine::Curve highlightCurve = engine::Curve::Linear(0, 1, 1, 2); ///< intensity over a fade
    std::string highlightMaterialPropertyOverride;                    ///< the colour to brighten; see `ColorProperty`
    bool callEvents = false;
    std::vector<engine::DesignerCall> onHighlightOn;
    std::vector<engine::DesignerCall> onHighlightOff;

    void HighlightOn();
    void HighlightOff();
    void HighlightOnInstant();
    void HighlightOffInstant();
    /// In and out once.
    void Flash();
    void CancelFlash();
    /// In and out until something else is asked for.
    void Pulse();
    /// Called by the frame driver.
    void _Update();

    float GetFlashTime() const { return 2 * fadeTime; }
    float GetFadeTime() const { return fadeTime; }
    float GetHighlightIntensity() const { return highlight - 1; }
    float GetHighlightAlpha() const { return highlight - 1; }
    /// The given value fades while there is no flash.
    float GetFlashAlpha(float original) const;

    /// The intensity while nothing is highlighted.
    float MinHighlight() const;
    void SetMinHighlight(float minHighlight);
    /// The name of the colour that is brightened, by choice of this object or of the settings.
    std::string ColorProperty() const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    enum class HighlightState
    {
        None,
        Normal,
        Flash,
        Pulse,
        On
    };

    enum class Direction
    {
        Out = -1,
        Hold, ///< of a flash
        In
    };

    struct BrightenedMaterial
    {
        engine::Ref<engine::Renderer> renderer;
        std::size_t part;
        engine::Color originalColor;
    };

    float highlight = 1; ///< the intensity
    HighlightState highlightState = HighlightState::None;
    Direction direction = Direction::In;
    float currentTimer = 0; ///< seconds into the fade
    std::vector<BrightenedMaterial> materials;
    std::string colorProperty = "_Color"; ///< unless somebody says otherwise

    void Turn(Direction newDirection);
    float AdvanceFade();
    void UpdateMaterials();
    void CallEvents(const std::vector<engine::DesignerCall>& calls) const;
};

} // namespace Vel
