/*
 * Mirrors the framework's cursor onto objects of the engine's UI. Pictures arrive through events:
 * OnSetHardwareCursor takes the texture that PlayerCursor announces, and selecting an item fills a
 * second image. What can change without an event is read afresh in OnLateFrame, which moves the
 * cursor to the pointer and then updates the animator and the item count. The images, labels,
 * transform and animator are optional, and a step is skipped where its object isn't set.
 */
#include "interaction/cursor/EngineUICursor.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/RichLabel.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/VelScreen.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::EngineUICursor)

namespace Vel
{
namespace
{

const InvInstance* FindSelectedItem()
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    const InvInstance* item = inventory->selectedInstance.get();
    return InvInstance::IsValid(item) ? item : nullptr;
}

} // namespace

bool EngineUICursor::SetsCursorAutomatically() const
{
    return rawImageToControl;
}

void EngineUICursor::OnEnabled()
{
    rootCanvasScaler = GetComponent<engine::CanvasScaler>();
    Listen(EventManager::OnSetHardwareCursor, &EngineUICursor::OnSetHardwareCursor);
    Listen(EventManager::OnInventorySelect_Alt, &EngineUICursor::OnInventorySelect);
    Listen(EventManager::OnInventoryDeselect_Alt, &EngineUICursor::OnInventoryDeselect);
}

// --- Pictures ---

void EngineUICursor::OnSetHardwareCursor(engine::Texture* texture, const engine::Vector2& /*clickOffset*/)
{
    // An animator may still fade the last picture out.
    const bool isAnimated = _animator && !cursorVisibleBoolParameter.empty();
    // The texture pointer serves as the bool, so the animator hears true for a picture and false
    // for null. This comes before the check below, so an animator works without an image to
    // control.
    if (isAnimated) _animator->SetBool(cursorVisibleBoolParameter, texture);
    if (!rawImageToControl) return;

    if (texture || !isAnimated) rawImageToControl->texture = texture;
    if (updateImageNativeSize) rawImageToControl->SetNativeSize();
    rawImageToControl->SetEnabled(texture);
}

void EngineUICursor::OnInventorySelect(InvCollection* /*collection*/, InvInstance* item)
{
    if (!rawImageForInventory || !item) return;

    const CursorIcon* icon = item->CursorIcon();
    // The item's own cursor icon comes first, and its plain texture stands in where that icon
    // isn't valid.
    rawImageForInventory->texture = CursorIconBase::IsValid(icon) ? icon->texture.Get() : item->Tex();
    if (updateImageNativeSize) rawImageForInventory->SetNativeSize();
}

void EngineUICursor::OnInventoryDeselect(InvCollection* /*collection*/, InvInstance* /*item*/)
{
    const CursorManager* manager = KickStarter::cursorManager();
    // Clears the picture by hand just where the main cursor never shows and items replace the
    // cursor. Otherwise the picture is left for PlayerCursor to change.
    const bool showedItem = manager->cursorDisplay == CursorDisplay::Never && manager->DoesItemChangeCursor();
    if (showedItem) OnSetHardwareCursor(nullptr, {});
}

// --- The frame ---

void EngineUICursor::OnLateFrame()
{
    const PlayerInput* input = KickStarter::playerInput();
    // UpdateAnimator reads the input without a check of its own, so it relies on this return.
    if (!input) return;

    if (rectTransformToPosition)
    {
        const engine::Vector2 screen(static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height()));
        const float scale = rootCanvasScaler ? rootCanvasScaler->GetScale() : 1;
        // Moves the origin from the screen's corner to its middle, then turns pixels into canvas
        // units. On a 1920 by 1080 screen with a scale of 2, a pointer at (1440, 810) gives (240,
        // 135).
        const engine::Vector2 place = (input->GetMousePosition() - screen / 2) / scale;
        const float depth = rectTransformToPosition->GetLocalPosition().z;
        rectTransformToPosition->SetLocalPosition({place.x, place.y, depth});
    }
    if (_animator) UpdateAnimator();
    UpdateItemCount();
}

void EngineUICursor::UpdateAnimator()
{
    const PlayerCursor* cursor = KickStarter::playerCursor();
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    const InvInstance* item = FindSelectedItem();
    // A verb under the pointer on a menu goes before the chosen one. Without a PlayerCursor, the
    // negative value itself reaches the animator.
    const int verbOnMenu = KickStarter::playerMenus()->GetElementOverCursorID();

    // An animator passes over names that it doesn't have.
    _animator->SetInteger(cursorIDIntParameter,
                          verbOnMenu >= 0 || !cursor ? verbOnMenu : cursor->GetSelectedCursorID());
    _animator->SetInteger(inventoryIDIntParameter, item ? item->itemID : -1);
    _animator->SetBool(isOverHotspotBoolParameter, interaction && interaction->GetActiveHotspot());
    if (KickStarter::playerInput()->GetMouseState(true) == MouseState::SingleClick)
        _animator->SetTrigger(clickTriggerParameter);
}

void EngineUICursor::UpdateItemCount()
{
    engine::Label* label = itemCountText;
    // The plain label also serves when rich text is asked for but no rich label is set.
    if (useRichText && itemCountRichText) label = itemCountRichText;
    if (!label) return;

    const InvInstance* item = FindSelectedItem();
    label->text = item ? std::to_string(item->GetInventoryDisplayCount()) : std::string();
}

} // namespace Vel
