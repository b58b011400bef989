#pragma once
#include "engine/scene/DesignerCall.h"
#include "scripting/Action.h"

namespace Vel
{

/// Calls operations of objects in the scene.
class ActionEvent : public Action
{
    REFLECT(ActionEvent, Action, engineEvent, skipEvent, ignoreWhenSkipping)
    STEP(Object, "Call event", "Calls operations of objects in the scene.")

public:
    std::vector<engine::DesignerCall> engineEvent;
    std::vector<engine::DesignerCall> skipEvent; ///< in its place when skipped, if the other is ignored then
    bool ignoreWhenSkipping = false;

    float Run() override;
    void Skip() override;
};

} // namespace Vel
