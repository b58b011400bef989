#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class Animator;
class CanvasScaler;
class Label;
class RawImage;
class RichLabel;
class Texture;
} // namespace engine

namespace Vel
{

class InvCollection;
class InvInstance;

/// Shows the cursor as an object of the engine's UI. Lies on the object that the Cursor Manager names for it.
class EngineUICursor : public engine::Component
{
    REFLECT(EngineUICursor, engine::Component, rawImageToControl, rawImageForInventory, updateImageNativeSize,
            rectTransformToPosition, useRichText, itemCountRichText, itemCountText, _animator, cursorIDIntParameter,
            inventoryIDIntParameter, cursorVisibleBoolParameter, clickTriggerParameter, isOverHotspotBoolParameter)

public:
    engine::Ref<engine::RawImage> rawImageToControl;
    engine::Ref<engine::RawImage> rawImageForInventory; ///< shows the selected item
    bool updateImageNativeSize = true;
    engine::Ref<engine::Transform> rectTransformToPosition; ///< follows the pointer
    // How many the player has of the selected item
    bool useRichText = false; ///< the first of these, where it is set
    engine::Ref<engine::RichLabel> itemCountRichText;
    engine::Ref<engine::Label> itemCountText;
    // What the animator is told; an empty name for what it needn't know
    engine::Ref<engine::Animator> _animator;
    std::string cursorIDIntParameter = "CursorID";
    std::string inventoryIDIntParameter = "InventoryID";
    std::string cursorVisibleBoolParameter = "CursorIsVisible";
    std::string clickTriggerParameter = "Click";
    std::string isOverHotspotBoolParameter = "IsOverHotspot";

    bool SetsCursorAutomatically() const;

protected:
    void OnEnabled() override;
    void OnLateFrame() override; ///< when the pointer's place in this frame is known

private:
    engine::Ref<engine::CanvasScaler> rootCanvasScaler;

    void OnSetHardwareCursor(engine::Texture* texture, const engine::Vector2& clickOffset);
    void OnInventorySelect(InvCollection* collection, InvInstance* item);
    void OnInventoryDeselect(InvCollection* collection, InvInstance* item);
    void UpdateAnimator();
    void UpdateItemCount();
};

} // namespace Vel
