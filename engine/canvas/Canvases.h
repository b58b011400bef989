#pragma once
#include "engine/core/Ref.h"
#include <vector>

namespace engine
{

class Canvas;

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

private:
    std::vector<Ref<Canvas>> known;
};

extern Canvases canvases;

} // namespace engine
