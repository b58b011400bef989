#pragma once
#include "engine/core/Ref.h"
#include "engine/gui/GuiStyle.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Reflect.h"
#include "engine/reflect/Type.h"
#include "engine/scene/SceneObject.h"
#include "menus/ElementSource.h"
#include "menus/MenuChoices.h"
#include "menus/MenuElementChoices.h"
#include "menus/Vel_ShiftInventory.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
class Button;
class Canvas;
class Font;
class RectTransform;
class Selectable;
} // namespace engine

namespace Vel
{

class Menu;
class Speech;
enum class MouseState;

/// A part of a menu: a label, a button, a list of items. It shows one or more slots, which the player may click.
///
/// Its menu owns it, and copies it for the game with all designer fields; the others begin anew. On a canvas it is tied
/// to a component by constant ID, or to one for each slot (`MenuListElement`). Otherwise the framework draws it, with
/// sizes in percent of the game's picture.
class MenuElement : public engine::Object
{
    REFLECT(MenuElement, engine::Object, ID, title, slotSize, sizeType, positionType, slotSpacing, lineID,
            alternativeInputButton, font, fontScaleFactor, fontColor, fontHighlightColor, isVisible, isClickable,
            orientation, gridWidth, backgroundTexture, singleSlotBackgrounds, highlightTexture, hoverSound, clickSound,
            changeCursor, cursorID, linkedUiID, maxAutoWidthFactor, relativeRect, relativePosition)

public:
    int ID = 0; ///< within the menu
    std::string title = "Element";
    bool isClickable = false;
    std::string alternativeInputButton; ///< the named input that clicks the first slot
    int lineID = -1;                    ///< of the label's translations
    engine::Ref<engine::AudioClip> hoverSound;
    engine::Ref<engine::AudioClip> clickSound;
    bool changeCursor = false;
    int cursorID = 0;   ///< the icon that the cursor then has over it
    int linkedUiID = 0; ///< constant ID of its object on the canvas

    // Where the framework draws it
    engine::Vector2 slotSize;
    Vel_SizeType sizeType = Vel_SizeType::Automatic;
    Vel_PositionType2 positionType = Vel_PositionType2::Aligned;
    float slotSpacing = 0;
    ElementOrientation orientation = ElementOrientation::Vertical;
    int gridWidth = 3; ///< slots in a row of a grid
    engine::Ref<engine::Font> font;
    float fontScaleFactor = 2; ///< percent of the picture's width
    engine::Color fontColor = engine::Color::White;
    engine::Color fontHighlightColor = engine::Color::White;
    engine::Ref<engine::Texture> backgroundTexture;
    bool singleSlotBackgrounds = false;
    engine::Ref<engine::Texture> highlightTexture; ///< behind the slot under the pointer
    float maxAutoWidthFactor = 0.5f;               ///< of the safe area's width, after which a text wraps
    engine::Vector2 relativePosition;              ///< in parts of the menu's size
    engine::Rect relativeRect;                     ///< from the menu's corner, in pixels

    // Run time
    int numSlots = 1; ///< that show now
    int offset = 0;   ///< the first of its entries that shows
    engine::Vector2 dragOffset;

    Menu* ParentMenu() const { return parentMenu; }
    const std::string& GetName() const override { return title; }
    std::string ToString() const;

    // --- Life ---

    /// This copy was just made for the game: what it should not have from the designer's element is taken out again.
    virtual void OnDuplicated() {}
    /// Once, when its menu is complete. The base keeps the menu.
    virtual void Initialise(Menu* menu);
    /// Ties it to its objects on the canvas. Each canvas gets event listeners once.
    virtual void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners);
    virtual void OnMenuTurnOn(Menu* menu);
    /// Works out its slots and, where the framework draws it, their sizes. After every change; the base comes last.
    virtual void RecalculateSize(MenuSource source);
    /// When this changes while its menu is on, the menu works out all elements anew.
    virtual ElementSource FindSource() const { return ElementSource(IsVisible(), backgroundTexture); }
    void KeepSource() { source = FindSource(); }
    bool HasNewSource() const { return source != FindSource(); }
    /// In every frame in which its menu is on, for each slot: texts and pictures are made ready, and put on the canvas.
    virtual void PreDisplay(int /*slot*/, int /*language*/, bool /*isActive*/) {}
    /// In the GUI pass. The base draws the background; the element draws its content on top.
    virtual void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive);
    /// The line that a copy of the menu is for.
    virtual void SetSpeech(const std::shared_ptr<Speech>& /*speech*/) {}
    virtual void ClearSpeech() {}

    // --- Clicks ---

    /// From the canvas.
    virtual void ProcessClickUI(Menu* menu, int slot, MouseState mouseState);
    /// False when it takes no such click now. The base comes last: it plays the sound and tells others.
    virtual bool ProcessClick(Menu* menu, int slot, MouseState mouseState);
    /// Whether the slot still stands for what the player sees in it.
    virtual bool IsAsShown(int /*slot*/) const { return true; }
    /// While the button is held.
    virtual bool ProcessContinuousClick(Menu* /*menu*/, MouseState /*mouseState*/) { return false; }
    virtual bool SupportsRightClicks() const { return false; }
    virtual engine::AudioClip* GetHoverSound(int /*slot*/) const { return hoverSound; }

    // --- Texts ---

    virtual std::string GetLabel(int /*slot*/, int /*language*/) const { return {}; }
    /// What the label says without a translation.
    virtual std::string GetLabelToTranslate() const { return {}; }
    virtual void OverrideLabel(const std::string& newLabel, int newLineID);
    /// What the hotspot label says while the pointer is over the slot; empty to leave it.
    virtual std::string GetHotspotLabelOverride(int /*slot*/, int /*language*/) const { return {}; }
    std::string TranslateLabel(int language) const;
    void UpdateLabel(int language);
    void ClearCache() { cachedLabel.clear(); }

    // --- Visibility ---

    virtual bool IsVisible() const { return isVisible; }
    virtual void SetIsVisible(bool value);
    /// Hides it while it has no slots.
    void AutoSetVisibility();
    std::string GetVisibilitySaveData() const;

    // --- Scrolling ---

    /// The number of entries that the offset runs over.
    virtual int MaxSlotsForOffset() const { return 0; }
    virtual void Shift(Vel_ShiftInventory shiftType, int amount);
    virtual bool CanBeShifted(Vel_ShiftInventory /*shiftType*/) const { return false; }

    // --- On the canvas ---

    /// What shows the slot; none when it isn't tied to anything.
    virtual engine::Component* GetUIElement(int /*slot*/) const { return uiElement; }
    /// -1 when it isn't tied to the object.
    virtual int GetSlotIndex(const engine::SceneObject* object) const;
    virtual bool ReferencesObjectOrID(const engine::SceneObject* object, int id) const;
    virtual void HideAllUISlots() {}
    /// Whether the player can use it now, as far as the menu is concerned.
    virtual void SetUIInteractableState(bool state);
    /// The control that the player clicks; none for what only shows something.
    engine::Selectable* GetSelectable(int slot) const;
    engine::SceneObject* GetObjectToSelect(int slot) const;
    engine::RectTransform* GetRectTransform(int slot) const;
    bool IsSelectedByEventSystem(int slot) const;
    bool IsSelectableInteractable(int slot) const;

    /// By constant ID, also when it is hidden. None when there is no such object.
    static engine::SceneObject* FindOnCanvas(const engine::Canvas* canvas, int constantID);

    // --- Where the framework draws it. Places are in pixels from the upper left. ---

    engine::Vector2 GetSize() const { return relativeRect.Size(); }
    engine::Vector2 GetSizeFromCorner() const { return {relativeRect.XMax(), relativeRect.YMax()}; }
    void SetAbsoluteSize(engine::Vector2 size);
    void SetPosition(engine::Vector2 position);
    /// By its relative position on a menu of this size.
    void SetRelativePosition(engine::Vector2 menuSize);
    int GetFontSize() const;
    /// From the menu's corner.
    engine::Rect GetSlotRectRelative(int slot) const;
    /// On the screen, wherever it was dragged.
    engine::Rect GetSlotRectAbsolute(const Menu& menu, int slot) const;
    /// On the screen; none when it can't be clicked.
    std::vector<engine::Vector2> GetSlotCentres(const Menu& menu) const;

    /// Keeps it within the given part of the screen.
    void SetDragOffset(engine::Vector2 position, const engine::Rect& dragRect);
    void ResetDragOffset() { dragOffset = {}; }
    engine::Vector2 GetDragStart() const { return dragOffset; }

protected:
    bool isVisible = true;
    engine::Ref<Menu> parentMenu;

    void PlayClickSound() const;

    /// Gives its slots the size of what they show. Without anything to measure, they keep the designer's.
    virtual void AutoSize();
    engine::Vector2 Measure(const std::string& text) const;
    static engine::Vector2 Measure(const engine::Texture* texture);
    engine::Rect ZoomRect(const engine::Rect& rect, float zoom) const;

    /// Moves the offset among so many entries, of which `maxSlots` show.
    void Shift(Vel_ShiftInventory shiftType, int maxSlots, int arraySize, int amount, bool canBeLooped);
    void LimitOffset();

    // --- On the canvas ---

    /// Ties it to the component by `linkedUiID`. None, after a warning, when the canvas has no such thing.
    template <class T>
    T* LinkUIElement(const engine::Canvas* canvas)
    {
        engine::SceneObject* object = FindOnCanvas(canvas, linkedUiID);
        T* component = object ? object->GetComponent<T>() : nullptr;
        Link(component, canvas, T::StaticType());
        return engine::Cast<T>(uiElement.Get());
    }

    /// A click on the button will come to `ProcessClickUI`.
    void CreateUIEvent(engine::Button* button, Menu* menu, UIPointerState pointerState, int slot);
    /// Selected by keys, the control sounds and tells what it is.
    void CreateHoverSoundHandler(engine::Selectable* selectable, Menu* menu, int slot);

    /// The component shows or hides as the element does.
    void UpdateUIElement(engine::Component* component, UIComponentHideStyle hideStyle) const;
    void UpdateUISelectable(engine::Selectable* selectable, UISelectableHideStyle hideStyle) const;

private:
    ElementSource source; ///< when its menu last worked it out
    engine::Ref<engine::Component> uiElement;
    mutable std::string cachedLabel;     ///< in the player's language
    mutable std::string translatedLabel; ///< what it is the translation of

    void Link(engine::Component* component, const engine::Canvas* canvas, const engine::Type& type);
    engine::Vector2 PixelsPerUnit() const;
};

} // namespace Vel
