#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace engine
{
class SpriteRenderer;
}

namespace Vel
{

enum class ParallaxReactsTo
{
    Camera,
    Cursor,
    Transform
};
ENUM_NAMES(ParallaxReactsTo, Camera, Cursor, Transform)

/// Moves a layer of the scene against the others, so that it seems nearer or farther away.
class Parallax2D : public engine::Component
{
    REFLECT(Parallax2D, engine::Component, depth, xScroll, yScroll, xOffset, yOffset, limitX, minX, maxX, limitY, minY,
            maxY, reactsTo, transformToReactTo, horizontalConstraint, verticalConstraint, backgroundConstraint)

public:
    enum class HorizontalParallaxConstraint
    {
        Left,
        Right
    };
    enum class VerticalParallaxConstraint
    {
        Top,
        Bottom
    };

    float depth = 0; ///< how much it goes with the camera: 0 stays with the scene, 1 seems endlessly far
    bool xScroll = false;
    bool yScroll = false;
    float xOffset = 0;
    float yOffset = 0;
    bool limitX = false; ///< of what it reacts to
    float minX = 0, maxX = 0;
    bool limitY = false;
    float minY = 0, maxY = 0;
    ParallaxReactsTo reactsTo = ParallaxReactsTo::Camera;
    engine::Ref<engine::Transform> transformToReactTo;
    // On a limited axis the layer can lie on an edge of a background, as long as the view does.
    HorizontalParallaxConstraint horizontalConstraint = HorizontalParallaxConstraint::Left;
    VerticalParallaxConstraint verticalConstraint = VerticalParallaxConstraint::Top;
    engine::Ref<engine::SpriteRenderer> backgroundConstraint;

    /// Remembers its place.
    virtual void Initialise();
    /// Once a frame, after the camera.
    void UpdateOffset();

protected:
    void OnCreated() override { Initialise(); }
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnDisabled() override;

private:
    engine::Vector2 start;
    engine::Vector2 perspectiveOffset;

    void ReadOffset();
    engine::Vector2 FindPlaceOnBackground() const;
};
ENUM_NAMES(Parallax2D::HorizontalParallaxConstraint, Left, Right)
ENUM_NAMES(Parallax2D::VerticalParallaxConstraint, Top, Bottom)

} // namespace Vel
