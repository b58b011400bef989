#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Rect.h"
#include "engine/reflect/EnumNames.h"
#include <vector>

namespace engine
{

class Camera;
class CanvasPainter;
class Graphic;

enum class CanvasMode
{
    Overlay, ///< over the whole screen and all cameras
    Camera,  ///< fills what its camera sees, at a distance from it
    World    ///< an object among the others, with a place and a size of its own
};
ENUM_NAMES(CanvasMode, Overlay, Camera, World)

/// The root of a tree of graphics and controls. Within it, objects are drawn in the order of the hierarchy: parents
/// before their children, and later siblings in front of earlier ones.
///
/// It sets its own transform, so that a canvas that fills the screen is as large as the screen in its units, and the
/// middle is at (0, 0). One unit is a pixel unless a `CanvasScaler` stands beside it.
class Canvas : public Renderer
{
    REFLECT(Canvas, Renderer, mode, camera, planeDistance, takesPointer)

public:
    CanvasMode mode = CanvasMode::Overlay;
    Ref<engine::Camera> camera; ///< without one, the mode `Camera` is like `Overlay`
    float planeDistance = 100;  ///< from the camera
    bool takesPointer = true;   ///< false for what only decorates: the pointer finds what lies behind

    /// Through which the pointer looks at it: none over the screen, the main camera for one in the world without its
    /// own.
    engine::Camera* GetCamera() const;
    bool IsOverlay() const { return mode == CanvasMode::Overlay || (mode == CanvasMode::Camera && !camera); }
    /// Screen pixels in one unit.
    float GetScaleFactor() const;

    /// Then it is only a part of the other, which can be switched off, and lies in front of the rest with an order
    /// above 0.
    bool IsWithinAnother() const;

    /// Makes it fit the screen, and lays out everything on it. Done before every frame is drawn, and when it is
    /// enabled.
    void Arrange();

    /// One graphic as it is shown, with what lies around it taken into account.
    struct Element
    {
        Graphic* graphic;
        float alpha;
        bool blocksRaycasts;
        Rect clip; ///< in pixels from the lower left
    };
    /// All that are enabled, in the order of drawing.
    const std::vector<Element>& FindElements() const;

    Bounds GetBounds() const override;
    void Draw(const CameraView& view) const override;
    /// Over the screen.
    void Draw() const;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    /// A canvas within this one that lies in front.
    struct Front
    {
        const SceneObject* object;
        int order;
        Element around;
    };

    mutable std::vector<Element> elements; ///< kept for its memory
    mutable std::vector<Front> fronts;

    void FitScreen();
    void Collect(const SceneObject& object, Element around, bool isFront = false) const;
    void Draw(CanvasPainter painter) const;
};

} // namespace engine
