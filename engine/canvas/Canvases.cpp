/*
 * Keeps weak track of canvases, and arranges or draws the outermost ones that are enabled.
 * Canvases within others are left to the one around them.
 */
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>

namespace engine
{

Canvases canvases;

void Canvases::Add(Canvas& canvas)
{
    // A canvas is added whenever it is enabled, so it may be known already.
    if (std::ranges::find(known, &canvas, &Ref<Canvas>::Get) == known.end()) known.emplace_back(&canvas);
}

std::vector<Canvas*> Canvases::FindShown() const
{
    std::vector<Canvas*> shown;
    for (const Ref<Canvas>& canvas : known)
    {
        if (canvas && canvas->IsActiveAndEnabled() && !canvas->IsWithinAnother()) shown.push_back(canvas);
    }
    // Stable, so that canvases of equal order stay in the order in which they were added.
    std::ranges::stable_sort(shown, {}, &Canvas::order);
    return shown;
}

bool Canvases::IsHidden(const SceneObject& object)
{
    for (const SceneObject* around = &object; around; around = around->GetParent())
    {
        const auto* canvas = around->GetComponent<Canvas>();
        if (canvas && !canvas->IsActiveAndEnabled()) return true;
    }
    return false;
}

void Canvases::Arrange()
{
    // References to destroyed canvases turn null and are dropped here.
    std::erase_if(known, [](const Ref<Canvas>& canvas) { return !canvas; });
    for (Canvas* canvas : FindShown())
        canvas->Arrange();
}

void Canvases::Draw()
{
    for (const Canvas* canvas : FindShown())
    {
        if (canvas->IsOverlay()) canvas->Draw();
    }
}

} // namespace engine
