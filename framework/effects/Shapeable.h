#pragma once
#include "effects/ShapeGroup.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class BlendShapes;
}

namespace Vel
{

/// Gives a figure looks, such as the expressions of a face: in each group one at a time, which comes and goes smoothly.
class Shapeable : public engine::Component
{
    REFLECT(Shapeable, engine::Component, shapeGroups)

public:
    std::vector<ShapeGroup> shapeGroups;

    // The group, and the key in it, go by their IDs or labels.
    void SetActiveKey(int groupID, int keyID, float value, float deltaTime, MoveMethod moveMethod = MoveMethod::Linear,
                      const engine::Curve& timeCurve = {});
    void SetActiveKey(int groupID, const std::string& keyLabel, float value, float deltaTime,
                      MoveMethod moveMethod = MoveMethod::Linear, const engine::Curve& timeCurve = {});
    void SetActiveKey(const std::string& groupLabel, const std::string& keyLabel, float value, float deltaTime,
                      MoveMethod moveMethod = MoveMethod::Linear, const engine::Curve& timeCurve = {});
    void DisableAllKeys(int groupID, float deltaTime, MoveMethod moveMethod = MoveMethod::Linear,
                        const engine::Curve& timeCurve = {});
    void DisableAllKeys(const std::string& groupLabel, float deltaTime, MoveMethod moveMethod = MoveMethod::Linear,
                        const engine::Curve& timeCurve = {});
    ShapeGroup* GetGroup(int ID);
    ShapeGroup* GetGroup(const std::string& label);

    /// One blend shape by itself, whatever the groups say.
    void Change(int newShapeKey, float newTargetShape, float newDeltaTime);

    void SetTimelineOverride(int groupID, int keyID, int intensity);
    void SetTimelineOverride(int groupID, int keyID_A, int intensityA, int keyID_B, int intensityB);

    /// On this object or below it; none, after a warning, when there are none.
    engine::BlendShapes* SkinnedMeshRenderer();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::BlendShapes> blendShapes;
    BlendshapeValues blendshapeValues; ///< of this frame

    // The blend shape that changes by itself
    bool isChanging = false;
    int shapeKey = 0;
    float originalShape = 0;
    float targetShape = 0;
    double startTime = 0;
    float deltaTime = 0;
};

} // namespace Vel
