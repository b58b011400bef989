#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "scripting/SetParametersBase.h"

namespace Vel
{

class Moveable_Drag;
class Moveable_PickUp;

/// Gives its values to the assets that a draggable or a pick-up on the same object runs.
class SetDragParameters : public SetParametersBase
{
    REFLECT(SetDragParameters, SetParametersBase, dragAsset, pickUpAsset)

public:
    /// Which of its two, when it has both.
    enum class DragAsset
    {
        OnMove,
        OnDrop
    };
    enum class PickUpAsset
    {
        OnGrab,
        OnDrop
    };
    DragAsset dragAsset = DragAsset::OnDrop;
    PickUpAsset pickUpAsset = PickUpAsset::OnDrop;

protected:
    void OnEnabled() override;

private:
    engine::Ref<Moveable_Drag> drag;
    engine::Ref<Moveable_PickUp> pickUp;

    void OnBeginActionList(ActionList* actionList, ActionListAsset* actionListAsset, int startingIndex,
                           bool isSkipping);
};
ENUM_NAMES(SetDragParameters::DragAsset, OnMove, OnDrop)
ENUM_NAMES(SetDragParameters::PickUpAsset, OnGrab, OnDrop)

} // namespace Vel
