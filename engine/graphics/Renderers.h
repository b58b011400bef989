#pragma once
#include "engine/core/Ref.h"
#include <cstdint>
#include <vector>

namespace engine
{

class Camera;
class CameraView;
class Renderer;
class SceneObject;
class SortedComponent;
class SortingGroup;

/// Knows the cameras and what they can see, and draws the scenes.
class Renderers
{
public:
    /// What every enabled camera sees, once a frame.
    void Draw();

    Camera* FindMainCamera() const;

    // From then on it is drawn whenever it is enabled.
    void Add(Camera& camera);
    void Add(Renderer& renderer);
    void Add(SortingGroup& group);

private:
    /// Where something comes in the order of drawing.
    struct Place
    {
        int layer;
        int order;
        float distance;
        std::uint64_t creation;
        int group;     ///< the innermost one around it, in `activeGroups`; -1 for none
        int depth = 0; ///< the number of groups around it
        const Renderer* renderer = nullptr;
    };

    std::vector<Ref<Camera>> cameras;
    std::vector<Ref<Renderer>> known;
    std::vector<Ref<SortingGroup>> groups;

    // For one camera; kept so that a frame needs no new memory.
    std::vector<const SortingGroup*> activeGroups;
    std::vector<Place> groupPlaces;
    std::vector<Place> places;

    void Draw(const Camera& camera);
    void DrawWithDepth(CameraView& view);
    void FindGroups(const CameraView& view);
    Place FindPlace(const SortedComponent& component, const CameraView& view, const SceneObject* insideOf) const;
    int FindGroup(const SceneObject* object) const;
    bool IsBehind(const Place& one, const Place& other) const;
};

extern Renderers renderers;

} // namespace engine
