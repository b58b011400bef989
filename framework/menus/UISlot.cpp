/*
 * Binds one list slot to a button found by its constant ID and then drives the label, picture and
 * colours found through that button. LinkUIElements has to run first: it finds the controls and
 * records the colours and sprite that RestoreColour and ShowUIElement go back to. Hiding either
 * turns the object off or blanks it. In the second case ClearContent stashes the picture and text,
 * and PutContentBack returns them when the slot is shown or linked again. Sprites built from
 * textures are kept in the slot and reused while the texture stays the same.
 */
#include "menus/UISlot.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RawImage.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include "kernel/VelDebug.h"
#include "menus/MenuTextElement.h"
#include "menus/PlayerMenus.h"
#include "menus/UISlotClickRight.h"

REGISTER_TYPE(Vel::UISlot)

namespace Vel
{
namespace
{

std::shared_ptr<engine::Sprite> MakeSprite(engine::Texture& texture)
{
    auto sprite = std::make_shared<engine::Sprite>();
    sprite->texture = &texture;
    return sprite;
}

/// Makes the control's normal, highlighted and selected colours these.
void SetButtonColours(engine::Button& button, engine::Color normal, engine::Color highlighted, engine::Color selected)
{
    button.colors.normal = normal;
    button.colors.highlighted = highlighted;
    button.colors.selected = selected;
}

} // namespace

void UISlot::LinkUIElements(const Menu& menu, const engine::Canvas* canvas, LinkUIGraphic linkUIGraphic,
                            engine::Texture* emptySlotTexture)
{
    // This has to come before originalSprite is read below, or a blanked slot would record the
    // empty picture as its original.
    PutContentBack(); // it may be tied to the same button again
    const engine::SceneObject* object = MenuElement::FindOnCanvas(canvas, uiButtonID);
    uiButton = object ? object->GetComponent<engine::Button>() : nullptr;
    // Made before the early return, so EmptySprite can give it even when no button was found.
    // Without a texture, an earlier one stays.
    if (emptySlotTexture) emptySprite = MakeSprite(*emptySlotTexture);
    if (!uiButton) return;

    uiText = MenuTextElement::FindLabel(menu, *object);
    uiRawImage = object->GetComponentInChildren<engine::RawImage>(true);

    if (linkUIGraphic == LinkUIGraphic::ImageComponent) uiImage = object->GetComponentInChildren<engine::Image>(true);
    else
    {
        // The other linking mode goes by the button's own target graphic, which may be missing or
        // of another type. Either case leaves uiImage as it was and logs a warning.
        engine::Graphic* target = uiButton->GetTargetGraphic();
        if (auto* image = engine::Cast<engine::Image>(target)) uiImage = image;
        else
        {
            const std::string fault =
                target ? " as " + target->GetName() + " is not an Image component." : " because it has none.";
            VelDebug::LogWarning("Cannot assign UI Image for " + object->name + "'s target graphic" + fault, uiButton);
        }
    }
    originalNormalColour = uiButton->colors.normal;
    originalHighlightedColour = uiButton->colors.highlighted;
    originalSelectedColour = uiButton->colors.selected;
    originalSprite = uiImage ? uiImage->sprite : nullptr;
}

engine::RectTransform* UISlot::GetRectTransform() const
{
    return uiButton ? uiButton->GetComponent<engine::RectTransform>() : nullptr;
}

// --- What it shows ---

void UISlot::SetText(const std::string& text)
{
    if (uiText) uiText->text = text;
}

void UISlot::SetImage(engine::Texture* texture)
{
    // A raw image goes first and takes the texture directly, with no sprite in between; uiImage is
    // then left alone.
    if (uiRawImage)
    {
        const engine::Sprite* empty = texture ? nullptr : EmptySprite();
        uiRawImage->texture = empty ? empty->texture.Get() : texture;
        return;
    }
    if (!uiImage) return;

    // A new sprite is built only when the texture differs from the last one, so calling this in
    // every frame with the same picture allocates nothing.
    if (texture && (!textureSprite || textureSprite->texture != texture)) textureSprite = MakeSprite(*texture);
    uiImage->sprite = texture ? textureSprite.get() : EmptySprite();
}

void UISlot::SetHighlight(engine::Texture* texture, float strength)
{
    // A strength of 0 turns off an overlay made earlier, and the return below then keeps one from
    // being made just to be invisible.
    if (highlight) highlight->SetEnabled(strength > 0);
    engine::Graphic* picture = uiRawImage ? static_cast<engine::Graphic*>(uiRawImage) : uiImage;
    if (!picture || !texture || strength <= 0) return;

    if (!highlight)
    {
        engine::SceneObject& object = picture->Owner().AddChild(std::make_unique<engine::SceneObject>("Highlight"));
        object.SetSiblingIndex(0); // texts stay in front
        highlight = &object.AddComponent<engine::Image>();
        // Pointer hits pass through the overlay to what lies beneath it.
        highlight->isRaycastTarget = false;
        engine::RectTransform& rect = highlight->GetRectTransform();
        // Anchors at opposite corners with no extra size make it cover the picture, and follow it
        // when that is resized.
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetSizeDelta({});
        rect.SetAnchoredPosition({});
    }
    if (!highlightSprite || highlightSprite->texture != texture) highlightSprite = MakeSprite(*texture);
    highlight->sprite = highlightSprite.get();
    highlight->color.a = strength;
}

void UISlot::SetImageAsSprite(engine::Sprite* newSprite)
{
    if (uiImage) uiImage->sprite = newSprite ? newSprite : EmptySprite();
}

// The slot's own empty picture wins over the shared one from Resource.
engine::Sprite* UISlot::EmptySprite()
{
    return emptySprite ? emptySprite.get() : Resource::EmptySlot();
}

// --- Showing and hiding ---

void UISlot::ShowUIElement(UIHideStyle hideStyle)
{
    if (!uiButton) return;

    if (hideStyle == UIHideStyle::DisableObject) return uiButton->Owner().SetActive(true);

    PutContentBack();
    // This comes after the content is put back, so the designer's picture replaces the one that
    // was stashed.
    if (originalSprite && canSetOriginalImage) SetImageAsSprite(originalSprite);
}

void UISlot::ShowUIElement(UISelectableHideStyle hideStyle)
{
    if (!uiButton) return;

    if (hideStyle == UISelectableHideStyle::DisableObject) uiButton->Owner().SetActive(true);
    else uiButton->isInteractable = true;
}

bool UISlot::HideUIElement(UIHideStyle hideStyle)
{
    if (!uiButton || !uiButton->Owner().IsActive()) return false;

    // Asked before anything is hidden, so the answer describes the state the player was in.
    const bool wasSelected = KickStarter::playerMenus()->IsEventSystemSelectingObject(&uiButton->Owner());
    if (hideStyle == UIHideStyle::DisableObject) uiButton->Owner().SetActive(false);
    else ClearContent();
    return wasSelected;
}

void UISlot::ClearContent()
{
    // A slot hidden by blanking stays active, so it can be hidden repeatedly. Only the first call
    // may stash, or the blanks would overwrite the real content.
    if (!clearedContent)
    {
        clearedContent = Content();
        if (uiImage) clearedContent->sprite = uiImage->sprite;
        if (uiRawImage) clearedContent->texture = uiRawImage->texture;
        if (uiText) clearedContent->text = uiText->text;
    }
    SetImage(nullptr);
    SetText({});
}

void UISlot::PutContentBack()
{
    if (!clearedContent) return;

    // Written straight to the controls, because SetImage would swap a null picture for the empty
    // one.
    if (uiImage) uiImage->sprite = clearedContent->sprite;
    if (uiRawImage) uiRawImage->texture = clearedContent->texture;
    SetText(clearedContent->text);
    clearedContent.reset();
}

bool UISlot::HideUIElement(UISelectableHideStyle hideStyle)
{
    if (!uiButton || !uiButton->Owner().IsActive()) return false;

    const bool wasSelected = KickStarter::playerMenus()->IsEventSystemSelectingObject(&uiButton->Owner());
    if (hideStyle == UISelectableHideStyle::DisableObject) uiButton->Owner().SetActive(false);
    else uiButton->isInteractable = false;
    return wasSelected;
}

// --- The button ---

void UISlot::AddClickHandler(Menu* menu, MenuElement* menuElement, int slot)
{
    if (!uiButton) return;

    engine::SceneObject& object = uiButton->Owner();
    auto* click = object.GetComponent<UISlotClickRight>();
    // A handler that still has its element keeps its menu and slot; one whose element is gone is
    // set up anew below.
    if (click && click->IsSetUp()) return;

    if (!click)
    {
        // UISlotClickRight already does what the plain handler does, so keeping both would report
        // a selection twice.
        if (auto* plainClick = object.GetComponent<UISlotClick>()) engine::DestroyNow(plainClick);
        click = &object.AddComponent<UISlotClickRight>();
    }
    click->Setup(menu, menuElement, slot);
}

void UISlot::SetColours(engine::Color newNormalColour, engine::Color newHighlightedColour)
{
    // The selected state shares the highlighted colour, so keys and pointer look alike.
    if (uiButton) SetButtonColours(*uiButton, newNormalColour, newHighlightedColour, newHighlightedColour);
}

void UISlot::RestoreColour()
{
    if (uiButton) SetButtonColours(*uiButton, originalNormalColour, originalHighlightedColour, originalSelectedColour);
}

bool UISlot::CanOverrideHotspotLabel() const
{
    return !uiButton || uiButton->isInteractable;
}

} // namespace Vel
