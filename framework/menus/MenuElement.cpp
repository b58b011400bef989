/*
 * Provides what menu elements share, whether they lie on a canvas or are drawn by the framework.
 * On a canvas, `CreateUIEvent` leads a button's event to `ProcessClickUI`, which filters it and
 * hands it to `ProcessClick`. For the framework's drawing, `RecalculateSize` turns `slotSize` and
 * the number of slots into the size of `relativeRect`, on which slot rectangles, drawing and
 * dragging build. It therefore has to run again after slots or sizes change. Labels are cached for
 * the current language, and `offset` tells how far a list is scrolled.
 */
#include "menus/MenuElement.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/UISlotClick.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::MenuElement)

namespace Vel
{

std::string MenuElement::ToString() const
{
    // With ID 3 and the title "Close" this gives "Element ID 3; Close".
    const std::string text = "Element ID " + std::to_string(ID);
    return title.empty() ? text : text + "; " + title;
}

void MenuElement::Initialise(Menu* menu)
{
    parentMenu = menu;
}

void MenuElement::OnMenuTurnOn(Menu* menu)
{
    parentMenu = menu;
}

// --- Clicks ---

void MenuElement::ProcessClickUI(Menu* menu, int slot, MouseState mouseState)
{
    // Its canvas may outlast it for a frame.
    if (!menu || menu->ignoreMouseClicks || menu->IsOff() || !isClickable) return;

    // The click is used up here, so that the same press does not also act in the game. That holds
    // even if the slot turns out below to show something outdated.
    if (PlayerInput* input = KickStarter::playerInput())
    {
        input->ResetMouseClick();
        input->ResetClick();
    }
    if (menu->IsAsShown(*this, slot)) ProcessClick(menu, slot, mouseState);
}

bool MenuElement::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    PlayClickSound();
    EventManager::Call_OnMenuElementClick(menu, this, slot, static_cast<int>(mouseState));
    return true;
}

void MenuElement::PlayClickSound() const
{
    SceneSettings* sceneSettings = KickStarter::sceneSettings();
    if (clickSound && sceneSettings) sceneSettings->PlayDefaultSound(clickSound, false, false);
}

// --- Texts ---

void MenuElement::OverrideLabel(const std::string& /*newLabel*/, int /*newLineID*/)
{
    VelDebug::LogWarning("Overriding element labels of the type " + std::string(GetType().GetShortName()) +
                         " is not supported");
}

// Only the current language is cached; a text for another one is translated on each call and
// leaves the cache alone.
std::string MenuElement::TranslateLabel(int language) const
{
    const std::string label = GetLabelToTranslate();
    const auto translate = [&]
    { return RuntimeLanguages::Translate(label, lineID, language, Vel_TextType::MenuElement); };
    if (language != Options::GetLanguage()) return translate();

    // The cache is renewed when the source text differs. A change of language alone is not noticed
    // here, so `UpdateLabel` has to overwrite the cache then. An empty translation is tried again
    // each time.
    if (cachedLabel.empty() || translatedLabel != label)
    {
        cachedLabel = translate();
        translatedLabel = label;
    }
    return cachedLabel;
}

void MenuElement::UpdateLabel(int language)
{
    const std::string label = GetLabelToTranslate();
    if (label.empty()) return;

    cachedLabel = RuntimeLanguages::Translate(label, lineID, language, Vel_TextType::MenuElement);
    translatedLabel = label;
}

// --- Visibility ---

void MenuElement::SetIsVisible(bool value)
{
    // Listeners hear of real changes only, so setting the same value again is harmless to them.
    if (isVisible == value) return;

    isVisible = value;
    EventManager::Call_OnMenuElementChangeVisibility(this);
}

void MenuElement::AutoSetVisibility()
{
    // This only hides. An element that gets slots again has to be shown by someone else.
    if (numSlots == 0) SetIsVisible(false);
}

std::string MenuElement::GetVisibilitySaveData() const
{
    // Element 7 gives "7=True" or "7=False".
    return std::to_string(ID) + (isVisible ? "=True" : "=False");
}

// --- Scrolling ---

void MenuElement::Shift(Vel_ShiftInventory /*shiftType*/, int /*amount*/)
{
    VelDebug::LogWarning("The MenuElement " + title + " cannot be 'Shifted'");
}

void MenuElement::Shift(Vel_ShiftInventory shiftType, int maxSlots, int arraySize, int amount, bool canBeLooped)
{
    // With 10 items and 4 slots the span is 6, so offsets run from 0 to 6. It is negative when the
    // items do not fill the slots.
    const int span = arraySize - maxSlots; // the last offset
    // There is nothing to loop through then, and a span of -1 would make the divisor below 0.
    if (span < 0 && canBeLooped) return;

    int newOffset = offset + (shiftType == Vel_ShiftInventory::ShiftNext ? amount : -amount);
    // Looping wraps at both ends. With a span of 6, one step on from 6 gives 7 % 7 = 0; one step
    // back from 0 gives -1, and adding 7 before the second remainder makes it 6. Without looping,
    // the upper bound is kept at 0 or more, because `std::clamp` needs bounds in order.
    if (canBeLooped) newOffset = (newOffset % (span + 1) + span + 1) % (span + 1);
    else newOffset = std::clamp(newOffset, 0, std::max(span, 0));
    // At an end of the list nothing moves, so no event is raised.
    if (newOffset == offset) return;

    offset = newOffset;
    EventManager::Call_OnMenuElementShift(this, shiftType);
    if (parentMenu) parentMenu->ResetVisibleElements();
}

void MenuElement::LimitOffset()
{
    // Brings the offset back after the list has shrunk. With 4 slots and a maximum of 8, an offset
    // of 5 becomes 4; with a maximum of 3 it becomes 0 rather than -1.
    if (offset >= 1) offset = std::max(std::min(offset, MaxSlotsForOffset() - numSlots), 0);
}

// --- On the canvas ---

void MenuElement::LoadEngineUI(Menu* menu, engine::Canvas* /*canvas*/, bool /*addEventListeners*/)
{
    parentMenu = menu;
}

// ID 0 stands for no link. Inactive children are searched too, since a hidden control must still
// be found; the first match wins.
engine::SceneObject* MenuElement::FindOnCanvas(const engine::Canvas* canvas, int constantID)
{
    if (!canvas || constantID == 0) return nullptr;

    for (const ConstantID* id : canvas->Owner().GetComponentsInChildren<ConstantID>(true))
    {
        if (id->constantID == constantID) return &id->Owner();
    }
    return nullptr;
}

void MenuElement::Link(engine::Component* component, const engine::Canvas* canvas, const engine::Type& type)
{
    const bool isInScene = parentMenu && parentMenu->menuSource == MenuSource::EngineUiInScene;
    // For a canvas in the scene, a control that is not found leaves the earlier link as it is,
    // without a warning. Otherwise the link is cleared, with a warning if there is a canvas.
    if (!component && canvas && isInScene) return;

    uiElement = component;
    if (!component && canvas)
    {
        VelDebug::LogWarning("Cannot find " + std::string(type.GetShortName()) + " for menu element " + title +
                                 " in Canvas " + canvas->GetName(),
                             canvas);
    }
}

int MenuElement::GetSlotIndex(const engine::SceneObject* object) const
{
    // One linked object means one slot: 0 if it is that object, -1 if not.
    return object && uiElement && &uiElement->Owner() == object ? 0 : -1;
}

bool MenuElement::ReferencesObjectOrID(const engine::SceneObject* object, int id) const
{
    // The ID is an alternative to the object; 0 is excluded, or all elements without a link would
    // match it.
    return GetSlotIndex(object) >= 0 || (id != 0 && id == linkedUiID);
}

engine::Selectable* MenuElement::GetSelectable(int slot) const
{
    // An element that cannot be clicked has no selectable at all, so `GetObjectToSelect` gives
    // none and `SetUIInteractableState` leaves its control untouched.
    return isClickable ? engine::Cast<engine::Selectable>(GetUIElement(slot)) : nullptr;
}

engine::SceneObject* MenuElement::GetObjectToSelect(int slot) const
{
    const engine::Selectable* selectable = GetSelectable(slot);
    return selectable ? &selectable->Owner() : nullptr;
}

engine::RectTransform* MenuElement::GetRectTransform(int slot) const
{
    const engine::Component* component = GetUIElement(slot);
    return component ? component->GetComponent<engine::RectTransform>() : nullptr;
}

bool MenuElement::IsSelectedByEventSystem(int slot) const
{
    const PlayerMenus* menus = KickStarter::playerMenus();
    return menus->IsEventSystemSelectingObject(GetObjectToSelect(slot));
}

bool MenuElement::IsSelectableInteractable(int slot) const
{
    const engine::Selectable* selectable = GetSelectable(slot);
    return selectable && selectable->isInteractable;
}

void MenuElement::SetUIInteractableState(bool state)
{
    if (engine::Selectable* selectable = GetSelectable(0)) selectable->isInteractable = state;
}

void MenuElement::CreateUIEvent(engine::Button* button, Menu* menu, UIPointerState pointerState, int slot)
{
    if (!button) return;

    // The menu is held by `Ref`, since the button may be pressed after the menu has ended.
    // `ProcessClickUI` then receives none and stops.
    const engine::Reaction click = {this, [this, menu = engine::Ref(menu), slot]
                                    { ProcessClickUI(menu, slot, MouseState::SingleClick); }};
    if (pointerState == UIPointerState::PointerClick)
    {
        button->reactions.push_back(click);
        return;
    }
    // The object's trigger is reused, so several events can share it. Any state other than a click
    // or a press reacts to the pointer entering, and that too is processed as a single click.
    auto* trigger = button->GetComponent<engine::EventTrigger>();
    if (!trigger) trigger = &button->Owner().AddComponent<engine::EventTrigger>();
    const bool isPress = pointerState == UIPointerState::PointerDown;
    trigger->Add(isPress ? engine::TriggerMoment::PointerDown : engine::TriggerMoment::PointerEnter, click);
}

void MenuElement::CreateHoverSoundHandler(engine::Selectable* selectable, Menu* menu, int slot)
{
    if (!selectable)
    {
        VelDebug::LogWarning("No linked Selectable found for element " + title + " inside menu " +
                             (menu ? menu->ToString() : std::string()));
        return;
    }
    auto* click = selectable->GetComponent<UISlotClick>();
    // A handler that is set up keeps its menu and slot, so loading the canvas again does not add
    // another.
    if (click && click->IsSetUp()) return;

    if (!click) click = &selectable->Owner().AddComponent<UISlotClick>();
    click->Setup(menu, this, slot);
}

void MenuElement::UpdateUIElement(engine::Component* component, UIComponentHideStyle hideStyle) const
{
    if (!component) return;

    // Disabling the object takes its children along; disabling the component hides just that part
    // and leaves the object active.
    if (hideStyle == UIComponentHideStyle::DisableObject) component->Owner().SetActive(IsVisible());
    else component->SetEnabled(IsVisible());
}

void MenuElement::UpdateUISelectable(engine::Selectable* selectable, UISelectableHideStyle hideStyle) const
{
    if (!selectable) return;

    // In the other style the control stays in sight and merely cannot be used.
    if (hideStyle == UISelectableHideStyle::DisableObject) selectable->Owner().SetActive(IsVisible());
    else selectable->isInteractable = IsVisible();
}

// --- Where the framework draws it ---

engine::Vector2 MenuElement::PixelsPerUnit() const
{
    // Sizes are in percent of the picture unless they are absolute. In a picture of 1920 by 1080,
    // one unit is 19.2 by 10.8 pixels.
    return sizeType == Vel_SizeType::AbsolutePixels ? engine::Vector2(1, 1) : Menu::GetPictureArea().Size() / 100;
}

void MenuElement::RecalculateSize(MenuSource source)
{
    if (source != MenuSource::Velmora) return;

    dragOffset = {};
    // Has to come before `slotSize` is read below, because `AutoSize` may change it.
    if (sizeType == Vel_SizeType::Automatic) AutoSize();

    const auto extent = [&](int count) { return static_cast<float>(count); };
    const engine::Vector2 unit = PixelsPerUnit();
    const engine::Vector2 slot = slotSize * unit;
    const engine::Vector2 gap = unit * slotSpacing;
    // Gaps lie only between slots: 3 slots of 40 with gaps of 5 make 130. No slots make 0, as the
    // count of gaps is kept from going negative.
    const auto lengthOf = [&](float size, float space, int count)
    { return size * extent(count) + space * extent(std::max(count - 1, 0)); };

    engine::Vector2 size = slot;
    // At least 1, because the number of rows is divided by it. The division rounds up: 7 slots in
    // 3 columns give (7 + 2) / 3 = 3 rows.
    const int columns = std::max(gridWidth, 1);
    if (orientation == ElementOrientation::Horizontal) size.x = lengthOf(slot.x, gap.x, numSlots);
    else if (orientation == ElementOrientation::Vertical) size.y = lengthOf(slot.y, gap.y, numSlots);
    else if (numSlots < columns) size.x = (slot.x + gap.x) * extent(numSlots);
    else size = {lengthOf(slot.x, gap.x, columns), lengthOf(slot.y, gap.y, (numSlots + columns - 1) / columns)};
    relativeRect.width = size.x;
    relativeRect.height = size.y;
}

engine::Rect MenuElement::GetSlotRectRelative(int slot) const
{
    slot = std::min(slot, numSlots);
    const engine::Vector2 unit = PixelsPerUnit();
    const engine::Vector2 size = slotSize * unit;
    const engine::Vector2 step = size + unit * slotSpacing;

    const int columns = std::max(gridWidth, 1);
    int column = 0, row = 0;
    // A grid fills row by row: with 3 columns, slot 7 lies in column 1 of row 2, both counted from
    // 0.
    switch (orientation)
    {
    case ElementOrientation::Horizontal: column = slot; break;
    case ElementOrientation::Vertical: row = slot; break;
    case ElementOrientation::Grid:
        column = slot % columns;
        row = slot / columns;
        break;
    }
    return {relativeRect.x + step.x * static_cast<float>(column), relativeRect.y + step.y * static_cast<float>(row),
            size.x, size.y};
}

engine::Rect MenuElement::GetSlotRectAbsolute(const Menu& menu, int slot) const
{
    // A zoom of 1 changes no size here, but makes `ZoomRect` add the drag offset, so that the
    // pointer is tested where the slot is drawn.
    return menu.GetRectAbsolute(ZoomRect(GetSlotRectRelative(slot), 1));
}

std::vector<engine::Vector2> MenuElement::GetSlotCentres(const Menu& menu) const
{
    std::vector<engine::Vector2> centres;
    for (int slot = 0; isClickable && slot < numSlots; ++slot)
        centres.push_back(GetSlotRectAbsolute(menu, slot).Center());
    return centres;
}

void MenuElement::AutoSize()
{
    // Without a background the size stays as it was.
    if (backgroundTexture) SetAbsoluteSize(Measure(backgroundTexture));
}

engine::Vector2 MenuElement::Measure(const engine::Texture* texture)
{
    if (!texture) return {};
    return {static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())};
}

engine::Vector2 MenuElement::Measure(const std::string& text) const
{
    engine::GuiStyle style;
    style.font = font;
    style.size = static_cast<float>(GetFontSize());
    // Measured before `wraps` is set, to learn how wide the text would be if it were not broken.
    const engine::Vector2 onOneLine = style.Measure(text);

    style.wraps = true;
    const float widest = maxAutoWidthFactor * VelScreen::safeArea().width;
    const float height = style.Measure(text, widest).y;
    // A short text gets its own width; one that has to wrap gets the full permitted width and the
    // height of its lines. With a factor of 0.5 and a safe area 1000 wide, a text of 300 becomes
    // 302 wide and one of 800 becomes 502, each with 2 pixels to spare.
    const bool fitsOnOneLine = onOneLine.x < widest && height == onOneLine.y;
    return {(fitsOnOneLine ? onOneLine.x : widest) + 2, height};
}

void MenuElement::SetAbsoluteSize(engine::Vector2 size)
{
    const engine::Rect area = Menu::GetPictureArea();
    // The reverse of `PixelsPerUnit` for sizes in percent: 192 pixels in a picture 1920 wide are
    // stored as 10.
    slotSize = {size.x * 100 / area.width, size.y * 100 / area.height};
}

void MenuElement::SetPosition(engine::Vector2 position)
{
    relativeRect.x = position.x;
    relativeRect.y = position.y;
}

void MenuElement::SetRelativePosition(engine::Vector2 menuSize)
{
    // The position is a factor of the menu's size: (0.5, 1) in a menu of 200 by 100 gives (100,
    // 100).
    SetPosition(menuSize * relativePosition);
}

int MenuElement::GetFontSize() const
{
    // Absolute sizes do not follow the picture: a factor of 2 is always 20 pixels. Otherwise it is
    // a percentage of the width, so 2 in a picture 1920 wide gives 38.4, cut to 38.
    if (sizeType == Vel_SizeType::AbsolutePixels) return engine::TruncateToInt(fontScaleFactor * 10);
    return engine::TruncateToInt(Menu::GetPictureArea().width * fontScaleFactor / 100);
}

engine::Rect MenuElement::ZoomRect(const engine::Rect& rect, float zoom) const
{
    // While the menu zooms, place and size scale together and the drag offset is left out. It
    // counts only at full size.
    if (!engine::Approximately(zoom, 1)) return {rect.x * zoom, rect.y * zoom, rect.width * zoom, rect.height * zoom};
    return {rect.x + dragOffset.x, rect.y + dragOffset.y, rect.width, rect.height};
}

void MenuElement::Display(engine::GuiStyle& /*style*/, int slot, float zoom, bool /*isActive*/)
{
    if (!backgroundTexture) return;

    // Either each slot gets its own picture, or one is spread over the whole element. The latter
    // is drawn with slot 0 alone, or it would be painted again for each slot, over those before.
    if (singleSlotBackgrounds) engine::gui.DrawTexture(ZoomRect(GetSlotRectRelative(slot), zoom), backgroundTexture);
    else if (slot == 0) engine::gui.DrawTexture(ZoomRect(relativeRect, zoom), backgroundTexture);
}

void MenuElement::SetDragOffset(engine::Vector2 position, const engine::Rect& dragRect)
{
    // Not `std::clamp`, whose bounds must be in order: an element larger than the drag area has an
    // upper bound below the lower one. In an area from 0 to 100, an element 30 wide can move up to
    // 70.
    const auto keepWithin = [](float value, float from, float to) { return value < from ? from : std::min(value, to); };
    dragOffset = {keepWithin(position.x, dragRect.x, dragRect.XMax() - relativeRect.width),
                  keepWithin(position.y, dragRect.y, dragRect.YMax() - relativeRect.height)};
}

} // namespace Vel
