/*
 * Draws what the cameras see, one active camera after the other. Destroyed cameras, renderers and
 * groups are dropped at the start of a frame. For each camera the active groups are placed first,
 * then each visible renderer gets a place that names its innermost group by index, and sorting
 * these places gives the order from back to front. The renderers then draw directly, or into a
 * solid scene when one of them is solid.
 */
#include "engine/graphics/Renderers.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SolidScene.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

Renderers renderers;

namespace
{

template <class T>
void ForgetDestroyed(std::vector<Ref<T>>& members)
{
    std::erase_if(members, [](const Ref<T>& member) { return !member; });
}

// Only mesh and sprite renderers that count as children of the camera's left-out object are
// skipped; other kinds there are still drawn.
bool IsLeftOut(const Renderer& renderer, const Camera& camera)
{
    return camera.leftOut && renderer.Owner().IsChildOf(*camera.leftOut) &&
           (Cast<MeshRenderer>(&renderer) || Cast<SpriteRenderer>(&renderer));
}

} // namespace

void Renderers::Add(Camera& camera)
{
    if (std::ranges::find(cameras, &camera, &Ref<Camera>::Get) == cameras.end()) cameras.emplace_back(&camera);
}

void Renderers::Add(Renderer& renderer)
{
    if (!std::exchange(renderer.isListed, true)) known.emplace_back(&renderer);
}

void Renderers::Add(SortingGroup& group)
{
    if (!std::exchange(group.isListed, true)) groups.emplace_back(&group);
}

Camera* Renderers::FindMainCamera() const
{
    for (const Ref<Camera>& camera : cameras)
    {
        if (camera && camera->IsActiveAndEnabled() && camera->Owner().tag == "MainCamera") return camera;
    }
    return nullptr;
}

void Renderers::Draw()
{
    // The loops below use the references without asking whether they are empty, so destroyed ones
    // have to go first.
    ForgetDestroyed(cameras);
    ForgetDestroyed(known);
    ForgetDestroyed(groups);

    std::vector<const Camera*> byDepth;
    for (const Ref<Camera>& camera : cameras)
    {
        if (camera->IsActiveAndEnabled()) byDepth.push_back(camera);
    }
    // Lower depths are drawn first. Both steps keep the order of equals: a screen camera of depth
    // 0, a texture camera of 5 and a screen camera of 1 end up as 5, 0, 1.
    std::ranges::stable_sort(byDepth, {}, &Camera::depth);
    // Others may show the textures.
    std::ranges::stable_partition(byDepth, [](const Camera* camera) { return camera->target != nullptr; });
    for (const Camera* camera : byDepth)
    {
        const bool isCleared = camera->clearMode == ClearMode::Color || camera->clearMode == ClearMode::Skybox;
        if (camera->target) painter.StartTexture(*camera->target, isCleared);
        Draw(*camera);
        if (camera->target) painter.FinishTexture();
    }
    painter.SetClip(nullptr);
}

void Renderers::Draw(const Camera& camera)
{
    CameraView view(camera);
    painter.SetClip(&view.GetArea());
    if (camera.clearMode == ClearMode::Color || camera.clearMode == ClearMode::Skybox)
    {
        // On the screen the background is made opaque; in a texture it keeps its own alpha, so the
        // ground there can stay clear.
        painter.DrawRect(nullptr, view.GetArea(), camera.target ? camera.background : camera.background.WithAlpha(1));
    }

    FindGroups(view);
    places.clear();
    for (const Ref<Renderer>& renderer : known)
    {
        if (!renderer->IsActiveAndEnabled()) continue;

        const SceneObject& object = renderer->Owner();
        if (!(camera.visibleLayers & Layers::MaskOf(object.layer)) || IsLeftOut(*renderer, camera)) continue;

        Place& place = places.emplace_back(FindPlace(*renderer, view, &object));
        place.renderer = renderer;
        // The depths of the groups must be final by now, since a place lies one deeper than its
        // group.
        if (place.group >= 0) place.depth = groupPlaces[place.group].depth + 1;
    }
    std::ranges::sort(places, [this](const Place& one, const Place& other) { return IsBehind(one, other); });
    if (std::ranges::any_of(places, [](const Place& place) { return place.renderer->IsSolid(); }))
        return DrawWithDepth(view);

    camera.solidPicture = nullptr;
    for (const Place& place : places)
        place.renderer->Draw(view);
}

void Renderers::DrawWithDepth(CameraView& view)
{
    SolidScene scene(view.GetProjection(), view.GetArea(), painter.GetClip());
    view.SetScene(&scene);
    const Place* last = nullptr;
    for (const Place& place : places)
    {
        // Neighbours of the same layer, order and group share a rank; a change in one of them
        // starts a new rank, except at the first place.
        const bool isAbove =
            last && (last->layer != place.layer || last->order != place.order || last->group != place.group);
        if (isAbove) scene.BeginRank();
        place.renderer->Draw(view);
        last = &place;
    }

    std::shared_ptr<SolidPicture>& picture = view.GetCamera().solidPicture;
    if (!picture) picture = std::make_shared<SolidPicture>();
    painter.DrawScene(std::move(scene), *picture);
}

void Renderers::FindGroups(const CameraView& view)
{
    activeGroups.clear();
    for (const Ref<SortingGroup>& group : groups)
    {
        if (group->IsActiveAndEnabled()) activeGroups.push_back(group);
    }
    groupPlaces.clear();
    for (const SortingGroup* group : activeGroups)
    {
        // The search starts at the parent, since a group would otherwise be found as its own
        // surrounding group. Each place gets the index that its group has in activeGroups.
        groupPlaces.push_back(FindPlace(*group, view, group->Owner().GetParent()));
    }
    for (Place& place : groupPlaces)
    {
        // Walking outwards needs the group index of each place, so depths are counted only after
        // all places exist. A group inside two others gets 2.
        for (int outer = place.group; outer >= 0; outer = groupPlaces[outer].group)
            place.depth++;
    }
}

Renderers::Place Renderers::FindPlace(const SortedComponent& component, const CameraView& view,
                                      const SceneObject* insideOf) const
{
    return {.layer = component.layerIndex,
            .order = component.order,
            .distance = view.GetDistance(component.GetTransform().GetPosition()),
            .creation = component.creation,
            .group = FindGroup(insideOf)};
}

int Renderers::FindGroup(const SceneObject* object) const
{
    if (activeGroups.empty()) return -1;

    for (; object; object = object->GetParent())
    {
        for (std::size_t i = 0; i < activeGroups.size(); i++)
        {
            if (&activeGroups[i]->Owner() == object) return static_cast<int>(i);
        }
    }
    return -1;
}

// Climbs both chains of groups to the same level and then in step until they share a surrounding
// group. A renderer two groups deep, compared with one in no group, is represented by its
// outermost group. The climb ends at depth 0 at the latest, where both have group -1.
bool Renderers::IsBehind(const Place& one, const Place& other) const
{
    // Only things in the same group can be compared; others by the groups that they are in.
    const Place* first = &one;
    const Place* second = &other;
    while (first->depth > second->depth)
        first = &groupPlaces[first->group];
    while (second->depth > first->depth)
        second = &groupPlaces[second->group];
    while (first->group != second->group)
    {
        first = &groupPlaces[first->group];
        second = &groupPlaces[second->group];
    }

    if (first->layer != second->layer) return first->layer < second->layer;
    if (first->order != second->order) return first->order < second->order;
    if (first->distance != second->distance) return first->distance > second->distance;
    return first->creation < second->creation;
}

} // namespace engine
