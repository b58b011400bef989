#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "menus/MenuElementChoices.h"
#include <memory>
#include <optional>
#include <string>

namespace engine
{
class Button;
class Canvas;
class Image;
class Label;
class RawImage;
class RectTransform;
class Sprite;
class Texture;
} // namespace engine

namespace Vel
{

class Menu;
class MenuElement;

/// Ties one slot of a list to a button on the menu's canvas, with the text and the picture below it. Without a button
/// its operations do nothing.
struct UISlot
{
    REFLECT_VALUE(UISlot, uiButtonID)

    int uiButtonID = 0; ///< constant ID of the button

    engine::Ref<engine::Button> uiButton;
    engine::Ref<engine::Label> uiText; ///< a rich one where the menu asks for it and there is one
    engine::Ref<engine::Image> uiImage;
    engine::Ref<engine::RawImage> uiRawImage;
    bool canSetOriginalImage = false; ///< shown again, it has the picture that the designer gave it

    void LinkUIElements(const Menu& menu, const engine::Canvas* canvas, LinkUIGraphic linkUIGraphic,
                        engine::Texture* emptySlotTexture = nullptr);
    engine::RectTransform* GetRectTransform() const;

    void SetText(const std::string& text);
    /// None for an empty slot.
    void SetImage(engine::Texture* texture);
    /// Another picture over it, from 0 to 1.
    void SetHighlight(engine::Texture* texture, float strength);
    void SetImageAsSprite(engine::Sprite* newSprite);
    engine::Sprite* EmptySprite();

    void ShowUIElement(UIHideStyle hideStyle);
    void ShowUIElement(UISelectableHideStyle hideStyle);
    /// Returns whether the player had selected it.
    bool HideUIElement(UIHideStyle hideStyle);
    bool HideUIElement(UISelectableHideStyle hideStyle);

    /// Right clicks, and the selection by keys, will reach the element.
    void AddClickHandler(Menu* menu, MenuElement* menuElement, int slot);

    void SetColours(engine::Color newNormalColour, engine::Color newHighlightedColour);
    void RestoreColour();

    /// Not while the button can't be used.
    bool CanOverrideHotspotLabel() const;

private:
    struct Content
    {
        engine::Ref<engine::Sprite> sprite;
        engine::Ref<engine::Texture> texture;
        std::string text;
    };
    std::optional<Content> clearedContent; ///< while it is hidden by having none

    engine::Color originalNormalColour;
    engine::Color originalHighlightedColour;
    engine::Color originalSelectedColour;
    engine::Ref<engine::Sprite> originalSprite;
    // Made of textures
    std::shared_ptr<engine::Sprite> emptySprite;
    std::shared_ptr<engine::Sprite> textureSprite;
    std::shared_ptr<engine::Sprite> highlightSprite;
    engine::Ref<engine::Image> highlight; ///< made when it is first needed

    void ClearContent();
    void PutContentBack();
};

} // namespace Vel
