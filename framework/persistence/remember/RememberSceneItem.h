#pragma once
#include "persistence/SceneItemSpawnData.h"
#include "persistence/remember/Recorder.h"
#include <memory>

namespace Vel
{

class InvInstance;

struct SceneItemData : RememberData
{
    REFLECT_RECORD(SceneItemData, RememberData, invInstanceData, sourceCollectionIndex, sourceType, sourceID)

    std::string invInstanceData;   ///< the stack
    int sourceCollectionIndex = 0; ///< its slot where it lives
    int sourceType = 0;            ///< 0 when it lives nowhere else, 1 in the player's inventory, 2 in a container
    int sourceID = 0;              ///< constant ID of that container
};

/// Records the stack of items that a scene item stands for. That stack itself holds what the object's other recorders
/// know.
class RememberSceneItem : public Recorder<SceneItemData>
{
    REFLECT(RememberSceneItem, Remember, defaultLinkedItemID)

public:
    int defaultLinkedItemID = 0; ///< what the object is when its scene begins

    int LoadOrder() const override { return 10; }
    void OnInitialiseScene() override;
    engine::Routine LoadDataCo(std::string text) override;

    // Whether the object is there at all, and with which number
    SceneItemSpawnData SaveSpawnData() const;
    void LoadSpawnData(const SceneItemSpawnData& data);

protected:
    bool Fill(SceneItemData& data) override;
    void Apply(const SceneItemData& /*data*/) override {} ///< see `LoadDataCo`

private:
    void FillSource(SceneItemData& data, const InvInstance& invInstance) const;
    static std::shared_ptr<InvInstance> FindInstance(const SceneItemData& data);
};

} // namespace Vel
