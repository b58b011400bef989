#pragma once
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include <array>
#include <memory>
#include <span>

namespace engine
{

class Camera;
class SolidMesh;
class SolidScene;
class Texture;
struct Color;

/// What one camera draws in one frame.
class CameraView
{
public:
    explicit CameraView(const Camera& camera);
    /// From then on everything is drawn into the scene, which has a depth.
    void SetScene(SolidScene* newScene) { scene = newScene; }
    bool HasDepth() const { return scene; }
    const Matrix4& GetProjection() const { return projection; } ///< from the world

    const Camera& GetCamera() const { return camera; }
    /// Its part of the screen in pixels from the upper left.
    const Rect& GetArea() const { return area; }
    /// By which things are sorted.
    float GetDistance(const Vector3& point) const;
    /// How large one unit is at this place.
    float GetPixelsPerUnit(const Vector3& point) const;

    /// The corners go round from the lower left one. Without depth, what reaches behind the camera is left out. The
    /// magnification is that of the painter.
    void DrawQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part, const Color& color,
                  float magnification = 0) const;
    /// Only in a scene with depth. Without a texture it has the plain colour.
    void DrawPart(const std::shared_ptr<const SolidMesh>& mesh, std::size_t part, const Matrix4& toWorld,
                  const Texture* texture, const Color& color) const;

private:
    const Camera& camera;
    Rect area;
    Matrix4 projection;
    SolidScene* scene = nullptr;
    Vector3 place;
    Vector3 forward;
    bool isDistanceFromPlace;

    struct Projected
    {
        Vector2 position; ///< in pixels from the upper left
        bool isInDepth;   ///< neither behind the camera nor too near or too far
    };

    float GetW(const Vector3& point) const;
    Projected Project(const Vector3& point) const;
    bool IsOutOfSight(std::span<const Vector3> corners) const;
    float FindMagnification(const Texture& texture, float pixelLength, std::span<const Vector3> corners) const;
    void AddQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part, const Color& color,
                 float magnification) const;
};

} // namespace engine
