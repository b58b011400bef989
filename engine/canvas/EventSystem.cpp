/*
 * Finds what lies below a point of the screen, and keeps track of which object is selected.
 * Raycast gathers hits from the canvases and then from the colliders, each with a sort key, and
 * sorts them front to back. The enabled systems share one list, of which the first usable one is
 * current; only that one lets its input module run in a frame. SetSelected tells the old object
 * before the new one and ignores calls made from within those two.
 */
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/ColliderRaycaster.h"
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/InputModule.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/Shapes.h"

REGISTER_TYPE(engine::EventSystem)

namespace engine
{
namespace
{

std::vector<Ref<EventSystem>> systems;

/// A hit with what decides which of several is in front.
struct SortedHit
{
    PointerHit hit;
    bool isOverlay = false;
    float cameraDepth = 0;
    int layer = 0;
    int order = 0;
    float distance = 0;

    bool IsBefore(const SortedHit& other) const
    {
        // Tuples compare from left to right, and the negated fields put larger values first: layer
        // 2 with order 0 comes before layer 1 with order 9, since -2 is less than -1. Distance
        // counts only when all else is equal.
        const auto key = [](const SortedHit& hit)
        { return std::tuple(!hit.isOverlay, -hit.cameraDepth, -hit.layer, -hit.order, hit.distance); };
        return key(*this) < key(other);
    }
};

SortedHit MakeHit(SceneObject& object, Camera* camera, const SortedComponent* sorted)
{
    // No camera means an overlay, which beats every hit seen through a camera.
    SortedHit hit{{&object, camera}, !camera};
    if (sorted)
    {
        hit.layer = layers.FindSorting(sorted->GetSortingLayer());
        hit.order = sorted->order;
    }
    if (camera)
    {
        hit.cameraDepth = camera->depth;
        // A graphic is measured at its canvas, not at itself. All graphics of one canvas thus have
        // equal keys, and the stable sort in Raycast leaves them in the order in which they were
        // found.
        const Transform& place = (sorted ? sorted->Owner() : object).transform;
        hit.distance = camera->WorldToViewport(place.GetPosition()).z;
    }
    return hit;
}

void FindOnCanvases(Vector2 point, std::vector<SortedHit>& hits)
{
    const std::vector<Canvas*> shown = canvases.FindShown();
    // Both walks go backwards, so that later canvases and elements are found first and stay first
    // among equal keys.
    for (auto canvas = shown.rbegin(); canvas != shown.rend(); ++canvas)
    {
        Camera* camera = (*canvas)->GetCamera();
        // A canvas that lacks its camera without being an overlay must be left out here, as
        // MakeHit would take it for one.
        if (!(*canvas)->takesPointer || (!camera && !(*canvas)->IsOverlay())) continue;

        const std::vector<Canvas::Element>& elements = (*canvas)->FindElements();
        for (auto element = elements.rbegin(); element != elements.rend(); ++element)
        {
            const bool isTarget = element->blocksRaycasts && element->graphic->isRaycastTarget &&
                                  element->clip.Contains(point) &&
                                  element->graphic->GetRectTransform().ContainsScreenPoint(point, camera);
            if (isTarget) hits.push_back(MakeHit(element->graphic->Owner(), camera, *canvas));
        }
    }
}

void FindColliders(Vector2 point, std::vector<SortedHit>& hits)
{
    for (const ColliderRaycaster* raycaster : ColliderRaycaster::GetAll())
    {
        auto* camera = raycaster->GetComponent<Camera>();
        const bool canSee = camera && camera->IsActiveAndEnabled() && camera->GetPixelRect().Contains(point);
        if (!canSee) continue;

        // In the plane of the sprites
        const Ray ray = camera->GetScreenRay(point);
        // A ray along the plane z = 0 never meets it, and the next line would divide by zero. From
        // z = -10 with a direction of 1 in z, the factor is 10.
        if (ray.direction.z == 0) continue;
        const Vector2 place(ray.At(-ray.origin.z / ray.direction.z));

        std::array<Ref<Collider>, 32> found;
        const int count = shapes.OverlapPoint(place, found, raycaster->layers & camera->visibleLayers);
        for (int i = 0; i < count; i++)
        {
            SceneObject& object = found[i]->Owner();
            // Without a renderer, the collider is sorted as layer 0 and order 0, by its own
            // position.
            hits.push_back(MakeHit(object, camera, object.GetComponent<Renderer>()));
        }
    }
}

} // namespace

EventSystem* EventSystem::GetCurrent()
{
    for (const Ref<EventSystem>& system : systems)
    {
        if (system && system->IsActiveAndEnabled()) return system;
    }
    return nullptr;
}

void EventSystem::OnEnabled()
{
    // Dropping the old entry first avoids duplicates and moves a system that is enabled again to
    // the back. Disabled ones stay in the list; GetCurrent passes over them.
    std::erase_if(systems, [this](const Ref<EventSystem>& system) { return !system || system.Get() == this; });
    systems.emplace_back(this);
}

void EventSystem::OnStarted()
{
    if (!GetComponent<InputModule>()) Owner().AddComponent<InputModule>();
}

void EventSystem::OnFrame()
{
    if (GetCurrent() != this) return;

    for (InputModule* module : Owner().GetComponents<InputModule>())
    {
        // The first enabled module ends the loop, so that no second one handles the same input.
        if (module->IsActiveAndEnabled()) return module->Process();
    }
}

void EventSystem::SetSelected(SceneObject* object)
{
    // What hears of the change can't change it again.
    if (isSelecting || object == selected.Get()) return;

    isSelecting = true;
    Send(selected, &DeselectHandler::OnDeselect);
    // Changed between the two calls: OnDeselect still finds the old object selected, OnSelect
    // already the new one. Send skips an empty or inactive object.
    selected = object;
    Send(selected, &SelectHandler::OnSelect);
    isSelecting = false;
}

std::vector<PointerHit> EventSystem::Raycast(Vector2 screenPoint)
{
    std::vector<SortedHit> hits;
    FindOnCanvases(screenPoint, hits);
    FindColliders(screenPoint, hits);
    std::ranges::stable_sort(hits, [](const SortedHit& one, const SortedHit& other) { return one.IsBefore(other); });

    std::vector<PointerHit> found;
    for (const SortedHit& hit : hits)
        found.push_back(hit.hit);
    return found;
}

bool EventSystem::IsPointerOver(int pointer)
{
    if (pointer == PointerEvent::mouse) return !Raycast(input.GetPointerPosition()).empty();

    const auto touch = std::ranges::find(input.GetTouches(), pointer, &Touch::finger);
    return touch != input.GetTouches().end() && !Raycast(touch->position).empty();
}

} // namespace engine
