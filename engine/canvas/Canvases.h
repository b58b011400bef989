#pragma once
#include "engine/core/Ref.h"
#include <vector>

namespace engine
{

class Canvas;
class SceneObject;

/// Knows all canvases.
class Canvases
{
public:
    void Add(Canvas& canvas);

    /// Before the cameras draw.
    void Arrange();
    /// Those over the screen, after the cameras.
    void Draw();

    /// Those that are enabled, but for canvases within others. By their order, the hindmost first.
    std::vector<Canvas*> FindShown() const;
    /// Whether any of the canvases around the object is switched off.
    static bool IsHidden(const SceneObject& object);

private:
    std::vector<Ref<Canvas>> known;
};

extern Canvases canvases;

} // namespace engine
