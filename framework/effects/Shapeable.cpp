/*
 * Gathers the weights of all groups in one map each frame and passes them to the figure's blend
 * shapes. OnFrame empties the map and lets the groups fill it, timeline overrides write into the
 * same map, and OnLateFrame hands it over. Change runs beside this with a single shape, which is
 * written after the map and so wins over the groups while it moves. Calls that name an unknown
 * group do nothing.
 */
#include "effects/Shapeable.h"
#include "engine/core/Clock.h"
#include "engine/graphics/BlendShapes.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::Shapeable)

namespace Vel
{

engine::BlendShapes* Shapeable::SkinnedMeshRenderer()
{
    if (!blendShapes) blendShapes = Owner().GetComponentInChildren<engine::BlendShapes>();
    if (!blendShapes)
        VelDebug::LogWarning("No skinned mesh renderer was found for the Shapeable component on " + GetName(), this);
    return blendShapes;
}

ShapeGroup* Shapeable::GetGroup(int ID)
{
    const auto found = std::ranges::find(shapeGroups, ID, &ShapeGroup::ID);
    return found == shapeGroups.end() ? nullptr : &*found;
}

ShapeGroup* Shapeable::GetGroup(const std::string& label)
{
    const auto found = std::ranges::find(shapeGroups, label, &ShapeGroup::label);
    return found == shapeGroups.end() ? nullptr : &*found;
}

// --- Looks ---

void Shapeable::SetActiveKey(int groupID, int keyID, float value, float deltaTime, MoveMethod moveMethod,
                             const engine::Curve& timeCurve)
{
    if (ShapeGroup* group = GetGroup(groupID)) group->SetActive(keyID, value, deltaTime, moveMethod, timeCurve);
}

void Shapeable::SetActiveKey(int groupID, const std::string& keyLabel, float value, float deltaTime,
                             MoveMethod moveMethod, const engine::Curve& timeCurve)
{
    if (ShapeGroup* group = GetGroup(groupID)) group->SetActive(keyLabel, value, deltaTime, moveMethod, timeCurve);
}

void Shapeable::SetActiveKey(const std::string& groupLabel, const std::string& keyLabel, float value, float deltaTime,
                             MoveMethod moveMethod, const engine::Curve& timeCurve)
{
    if (ShapeGroup* group = GetGroup(groupLabel)) group->SetActive(keyLabel, value, deltaTime, moveMethod, timeCurve);
}

void Shapeable::DisableAllKeys(int groupID, float deltaTime, MoveMethod moveMethod, const engine::Curve& timeCurve)
{
    // The intensity is 0 too, so each key in the group heads for 0, whatever its ID.
    SetActiveKey(groupID, -1, 0, deltaTime, moveMethod, timeCurve);
}

void Shapeable::DisableAllKeys(const std::string& groupLabel, float deltaTime, MoveMethod moveMethod,
                               const engine::Curve& timeCurve)
{
    if (ShapeGroup* group = GetGroup(groupLabel)) group->SetActive(-1, 0, deltaTime, moveMethod, timeCurve);
}

void Shapeable::Change(int newShapeKey, float newTargetShape, float newDeltaTime)
{
    const engine::BlendShapes* shapes = SkinnedMeshRenderer();
    isChanging = true;
    shapeKey = newShapeKey;
    // Starting from the weight on the figure lets a change that interrupts another go on without a
    // jump.
    originalShape = shapes ? shapes->GetWeight(shapeKey) : 0;
    // A target of 120 becomes 100, the top of the range of a weight.
    targetShape = std::clamp(newTargetShape, 0.0f, 100.0f);
    startTime = engine::clock.GetTime();
    deltaTime = newDeltaTime;
}

void Shapeable::SetTimelineOverride(int groupID, int keyID, int intensity)
{
    // This has to come after OnFrame in a frame, because OnFrame empties the map and would discard
    // the weights before they reach the figure.
    if (ShapeGroup* group = GetGroup(groupID)) group->SetTimelineOverride(keyID, intensity, blendshapeValues);
}

void Shapeable::SetTimelineOverride(int groupID, int keyID_A, int intensityA, int keyID_B, int intensityB)
{
    if (ShapeGroup* group = GetGroup(groupID))
        group->SetTimelineOverride(keyID_A, intensityA, keyID_B, intensityB, blendshapeValues);
}

// --- Each frame: first the groups, then sequences, and last the figure ---

void Shapeable::OnCreated()
{
    // The search also fills blendShapes, which OnFrame and OnLateFrame test without searching
    // themselves.
    if (!SkinnedMeshRenderer()) return;

    for (ShapeGroup& group : shapeGroups)
    {
        // Besides entering a weight of 0, SetValue converts keys of older data to lists of shapes.
        for (ShapeKey& key : group.shapeKeys)
            key.SetValue(0, blendshapeValues);
    }
}

void Shapeable::OnFrame()
{
    // Shapes keep the larger of two weights, so a leftover 60 would beat a new 40 and no look
    // could fade.
    blendshapeValues.clear();
    if (!blendShapes) return;

    for (ShapeGroup& group : shapeGroups)
        group.UpdateKeys(blendshapeValues);
}

void Shapeable::OnLateFrame()
{
    if (!blendShapes) return;

    // Shapes that have no entry in the map keep the weight they already have on the figure.
    for (const auto& [index, weight] : blendshapeValues)
        blendShapes->SetWeight(index, weight);
    if (!isChanging) return;

    const float progress = deltaTime > 0 ? AdvGame::Interpolate(startTime, deltaTime, MoveMethod::Linear) : 1;
    // The flag may fall here already, as the line below still writes the final weight in this
    // frame.
    isChanging = progress < 1;
    // From 20 to 80, a progress of 0.5 gives 50. A deltaTime of 0 reaches the target in the first
    // late frame.
    blendShapes->SetWeight(shapeKey, engine::Lerp(originalShape, targetShape, progress));
}

} // namespace Vel
