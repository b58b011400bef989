#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class SpriteRenderer;
}

namespace Vel
{

class TintMap;
struct VisibilityData;

/// Colours its sprites as a tint map says.
class FollowTintMap : public engine::Component
{
    REFLECT(FollowTintMap, engine::Component, useDefaultTintMap, tintMap, intensity, affectChildren)

public:
    bool useDefaultTintMap = true; ///< the scene's
    engine::Ref<TintMap> tintMap;  ///< its own
    float intensity = 1;           ///< from 0 to 1
    bool affectChildren = false;

    /// Takes the map that it is to follow now.
    void ResetTintMap();
    void SetIntensity(float newIntensity, float seconds = 0);

    void SaveData(VisibilityData& data) const;
    void LoadData(const VisibilityData& data);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    engine::Ref<TintMap> actualTintMap;
    std::vector<engine::Ref<engine::SpriteRenderer>> sprites;

    // While the intensity changes
    float targetIntensity = 1;
    float initialIntensity = 1;
    double fadeStartTime = 0;
    float fadeTime = 0; ///< 0 when it doesn't

    void Fade();
};

} // namespace Vel
