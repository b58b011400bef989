#pragma once
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Ray.h"
#include "engine/math/Rect.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include <memory>
#include <optional>

namespace engine
{

class RenderTexture;
struct SolidPicture;

/// What a camera does to its part of the screen before it draws.
enum class ClearMode
{
    Skybox, ///< there is none yet, so this is the background colour
    Color,
    Depth, ///< what other cameras have drawn stays below
    Nothing
};
ENUM_NAMES(ClearMode, Skybox, Color, Depth, Nothing)

/// By what the distance of things on the same sorting layer and order is measured.
enum class DepthSorting
{
    Default,     ///< as the camera sees
    Perspective, ///< from the camera's place
    Orthographic ///< along its direction
};
ENUM_NAMES(DepthSorting, Default, Perspective, Orthographic)

/// Looks along its forward axis and draws what it sees. Screen points are in pixels from the lower left; their z is the
/// distance from the camera along its direction. A disabled camera draws nothing, but answers all the same.
class Camera : public Component
{
    REFLECT(Camera, Component, isOrthographic, size, fieldOfView, near, far, viewport, depth, clearMode, background,
            visibleLayers, depthSorting, isPhysical, sensorSize, lensShift, target)

public:
    bool isOrthographic = true;
    float size = 5;         ///< orthographic: half the height that it sees
    float fieldOfView = 60; ///< perspective: from top to bottom, in degrees
    float near = 0.3f;
    float far = 1000;
    Rect viewport = {0, 0, 1, 1}; ///< its part of the screen, in fractions from the lower left
    float depth = 0;              ///< cameras with a lower one draw first
    ClearMode clearMode = ClearMode::Color;
    Color background = Color::Black;
    LayerMask visibleLayers = allLayers;
    DepthSorting depthSorting = DepthSorting::Default;
    bool isPhysical = false;       ///< the lens can then be shifted
    Vector2 sensorSize = {36, 24}; ///< in millimetres
    Vector2 lensShift;             ///< in fractions of the sensor
    Ref<RenderTexture> target;     ///< drawn into instead of the screen; the background may then be clear
    Ref<SceneObject> leftOut;      ///< whose meshes and sprites it doesn't show, nor those of its children

    /// The first enabled one whose object has the tag "MainCamera"; none when there is none.
    static Camera* GetMain();

    Rect GetPixelRect() const;
    float GetAspect() const; ///< width by height

    Matrix4 GetProjection() const;
    /// Replaces what the lens gives, until it is reset.
    void SetProjection(const Matrix4& matrix) { ownProjection = matrix; }
    void ResetProjection() { ownProjection.reset(); }

    /// To the camera's own view, which looks along -z.
    Matrix4 GetWorldToCamera() const;

    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 ScreenToViewport(const Vector3& point) const;
    Vector3 ViewportToScreen(const Vector3& point) const;
    /// Begins at the near plane.
    Ray GetScreenRay(Vector2 point) const { return GetViewportRay(Vector2(ScreenToViewport(point))); }
    Ray GetViewportRay(Vector2 point) const;

protected:
    void OnEnabled() override;

private:
    friend class Renderers;

    std::optional<Matrix4> ownProjection;
    mutable std::shared_ptr<SolidPicture> solidPicture; ///< while it sees meshes
};

} // namespace engine
