#pragma once
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include <array>
#include <span>

namespace engine
{

class Camera;
class Texture;
struct Color;

/// What one camera draws in one frame.
class CameraView
{
public:
    explicit CameraView(const Camera& camera);

    const Camera& GetCamera() const { return camera; }
    /// Its part of the screen in pixels from the upper left.
    const Rect& GetArea() const { return area; }
    /// By which things are sorted.
    float GetDistance(const Vector3& point) const;
    /// How large one unit is at this place.
    float GetPixelsPerUnit(const Vector3& point) const;

    /// The corners go round from the lower left one. What reaches behind the camera is left out. The magnification is
    /// that of the painter.
    void DrawQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part, const Color& color,
                  float magnification = 0) const;
    /// Three corners for each. Without a texture they have the plain colour.
    void DrawTriangles(const Texture* texture, std::span<const Vector3> corners,
                       std::span<const Vector2> texturePositions, const Color& color) const;

private:
    const Camera& camera;
    Rect area;
    Matrix4 projection; ///< from the world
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
};

} // namespace engine
