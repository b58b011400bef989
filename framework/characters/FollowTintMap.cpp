/*
 * Colours the sprites of an object by the tint map at its place. OnCreated collects the sprites,
 * and ResetTintMap settles in actualTintMap which map counts. OnLateFrame then moves on a fade
 * begun by SetIntensity and writes the tint, leaving each sprite's alpha alone. Saves hold the
 * choice of map and the intensity.
 */
#include "characters/FollowTintMap.h"
#include "characters/TintMap.h"
#include "engine/core/Clock.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/VisibilityData.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"

REGISTER_TYPE(Vel::FollowTintMap)

namespace Vel
{

void FollowTintMap::OnCreated()
{
    if (KickStarter::settingsManager()->IsInLoadingScene()) return;

    if (affectChildren)
    {
        for (engine::SpriteRenderer* sprite : Owner().GetComponentsInChildren<engine::SpriteRenderer>(true))
            sprites.emplace_back(sprite);
    }
    else if (auto* sprite = GetComponent<engine::SpriteRenderer>()) sprites.emplace_back(sprite);
    // The target has to match from the start, because SaveData stores it even if SetIntensity was
    // not called.
    targetIntensity = initialIntensity = intensity;
    ResetTintMap();
}

void FollowTintMap::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &FollowTintMap::ResetTintMap);
}

void FollowTintMap::ResetTintMap()
{
    actualTintMap = tintMap;
    const SceneSettings* scene = KickStarter::sceneSettings();
    if (useDefaultTintMap && scene)
    {
        // A scene without a tint map leaves the object's own in place.
        if (scene->tintMap) actualTintMap = scene->tintMap;
        else VelDebug::Log(GetName() + " cannot find Tint Map to follow!", this);
    }
    for (const auto& sprite : sprites)
    {
        // Back to white, for without a map OnLateFrame would leave the old tint standing.
        if (sprite) sprite->color = {1, 1, 1, sprite->color.a};
    }
}

void FollowTintMap::OnLateFrame()
{
    if (!actualTintMap) return;

    // Comes before the colours are read, so that they show this frame's intensity.
    Fade();
    const engine::Vector2 place(GetTransform().GetPosition());
    for (const auto& sprite : sprites)
    {
        if (!sprite) continue;
        const engine::Color tint = actualTintMap->GetColorData(place, intensity, 1);
        sprite->color = {tint.r, tint.g, tint.b, sprite->color.a};
    }
}

// --- Intensity ---

void FollowTintMap::SetIntensity(float newIntensity, float seconds)
{
    targetIntensity = newIntensity;
    // Starts from where a running fade has got to, so that there is no jump.
    initialIntensity = intensity;
    fadeTime = std::max(seconds, 0.0f);
    fadeStartTime = engine::clock.GetTime();
    // Zero or negative seconds take effect at once.
    if (fadeTime <= 0) intensity = newIntensity;
}

void FollowTintMap::Fade()
{
    if (fadeTime <= 0) return;

    const float part = AdvGame::Interpolate(fadeStartTime, fadeTime, MoveMethod::Linear);
    // Going from 0.2 to 1 in 4 seconds, part is 0.25 after the first second and the intensity 0.4.
    intensity = engine::Lerp(initialIntensity, targetIntensity, part);
    // A fadeTime of 0 marks that no fade is running.
    if (part >= 1) fadeTime = 0;
}

// --- Saves ---

void FollowTintMap::SaveData(VisibilityData& data) const
{
    data.useDefaultTintMap = useDefaultTintMap;
    // Stores where a fade is going rather than how far it has got.
    data.tintIntensity = targetIntensity;
    const ConstantID* number = !useDefaultTintMap && tintMap ? tintMap->GetComponent<ConstantID>() : nullptr;
    // Stores 0 when the scene's map is followed, or its own is missing or has no ConstantID.
    // LoadData then leaves tintMap as it is.
    data.tintMapID = number ? number->constantID : 0;
}

void FollowTintMap::LoadData(const VisibilityData& data)
{
    useDefaultTintMap = data.useDefaultTintMap;
    SetIntensity(data.tintIntensity);
    if (!useDefaultTintMap && data.tintMapID != 0) tintMap = ConstantID::GetComponent<TintMap>(data.tintMapID);
    // Has to come last, since it picks the map from the two fields set above.
    ResetTintMap();
}

} // namespace Vel
