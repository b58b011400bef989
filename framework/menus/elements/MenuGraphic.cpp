/*
 * Shows a picture that is either fixed or follows the speaker, the active document, the selected
 * objective or a journal page. PreDisplay runs ChooseTexture, which keeps the followed picture in
 * localTexture and, for documents, objectives and pages, wraps it in a sprite; SetUIGraphic then
 * hands the result to the canvas component. Display draws from the same localTexture where the
 * framework does the drawing. The graphic field is both the fixed picture and the fallback when a
 * followed one is absent.
 */
#include "menus/elements/MenuGraphic.h"
#include "characters/Char.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RawImage.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Sprite.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include "kernel/VelDebug.h"
#include "menus/JournalPage.h"
#include "menus/Menu.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/Options.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"

REGISTER_TYPE(Vel::MenuGraphic)

namespace Vel
{

MenuGraphic::MenuGraphic()
{
    slotSize = {10, 5};
}

void MenuGraphic::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuElement::LoadEngineUI(menu, canvas, addEventListeners);
    if (uiImageType == UIImageType::Image) LinkUIElement<engine::Image>(canvas);
    else LinkUIElement<engine::RawImage>(canvas);
}

void MenuGraphic::OnMenuTurnOn(Menu* menu)
{
    MenuElement::OnMenuTurnOn(menu);
    if (graphic) graphic->Reset(true);
    // Fills in the picture at once, so that a canvas does not go on with an old one until the next
    // PreDisplay.
    PreDisplay(0, Options::GetLanguage(), false);
}

void MenuGraphic::SetNormalGraphicTexture(engine::Texture* newTexture)
{
    if (!graphic) graphic = std::make_shared<CursorIconBase>();
    graphic->texture = newTexture;
    graphic->ClearCache();
}

void MenuGraphic::SetSpeech(const std::shared_ptr<Speech>& newSpeech)
{
    speech = newSpeech;
    // From here on ChooseTexture no longer asks the dialog for its latest line, which would
    // otherwise replace the one handed over.
    isDuppingSpeech = true;
}

void MenuGraphic::ClearSpeech()
{
    if (graphicType == Vel_GraphicType::DialoguePortrait) localTexture = nullptr;
}

// --- The picture ---

Char* MenuGraphic::FindCharacter() const
{
    // The override wins even while nobody speaks, so a portrait can show without any speech.
    if (PortraitCharacterOverride) return PortraitCharacterOverride;
    return speech ? speech->GetSpeakingCharacter() : nullptr;
}

void MenuGraphic::PreDisplay(int /*slot*/, int /*language*/, bool /*isActive*/)
{
    // The choice comes first, because SetUIGraphic reads the localTexture and sprite that it
    // leaves behind.
    ChooseTexture();
    SetUIGraphic();
}

void MenuGraphic::ChooseTexture()
{
    switch (graphicType)
    {
    case Vel_GraphicType::Normal: break;
    case Vel_GraphicType::DialoguePortrait:
    {
        const Dialog* dialog = KickStarter::dialog();
        if (!isDuppingSpeech && parentMenu && dialog)
        {
            // When the dialog has no line for this menu the previous one is kept, so the last
            // speaker's portrait stays after the line has ended.
            if (auto latest = dialog->GetLatestSpeech(parentMenu)) speech = std::move(latest);
        }
        const Char* character = FindCharacter();
        const CursorIconBase* portrait = character ? character->GetPortrait() : nullptr;
        // Without a portrait, localTexture and isPortraitAnimated keep their values from the last
        // speaker that had one.
        if (!portrait) break;

        localTexture = portrait->texture;
        isPortraitAnimated = portrait->isAnimated;
        break;
    }
    case Vel_GraphicType::DocumentTexture:
        if (const Document* document = KickStarter::runtimeDocuments()->ActiveDocument()) SetTexture(document->texture);
        break;
    case Vel_GraphicType::ObjectiveTexture:
    {
        const ObjectiveInstance* instance = KickStarter::runtimeObjectives()->SelectedObjective();
        if (!instance || !instance->linkedObjective) break;

        // On a canvas, the last picture stays while there is none.
        const engine::Ref<engine::Texture> old = std::exchange(localTexture, instance->linkedObjective->texture);
        // PreDisplay comes through here repeatedly, so a sprite is made just when the texture
        // differs from the old one. An objective without a texture sets localTexture to null but
        // leaves the sprite alone.
        if (localTexture && localTexture != old) MakeSprite();
        break;
    }
    case Vel_GraphicType::PageTexture:
        FindJournal();
        if (linkedJournal) SetTexture(linkedJournal->GetPageTexture());
        break;
    }
}

void MenuGraphic::FindJournal()
{
    if (linkedJournal || !parentMenu || linkedJournalElementName.empty()) return;

    // An element of that name that is no journal casts to null and gets the same warning as a
    // missing one. Once found, the journal is kept and not searched for again.
    linkedJournal = engine::Cast<MenuJournal>(parentMenu->GetElementWithName(linkedJournalElementName));
    if (!linkedJournal)
        VelDebug::LogWarning("Graphic element " + title + " cannot find the linked Journal element " +
                             linkedJournalElementName);
}

void MenuGraphic::SetTexture(engine::Texture* texture)
{
    // Spares making a new sprite when the picture is unchanged. A change to null does go on, and
    // drops the sprite so that FindSprite falls back to the graphic.
    if (texture == localTexture) return;

    localTexture = texture;
    sprite = nullptr;
    if (texture) MakeSprite();
}

void MenuGraphic::MakeSprite()
{
    sprite = std::make_shared<engine::Sprite>();
    sprite->texture = localTexture;
}

// --- On the canvas ---

void MenuGraphic::SetUIGraphic()
{
    engine::Component* component = GetUIElement(0);
    // The component that was actually linked decides between sprite and texture, not uiImageType.
    if (auto* image = engine::Cast<engine::Image>(component)) image->sprite = FindSprite();
    else if (auto* rawImage = engine::Cast<engine::RawImage>(component)) rawImage->texture = FindTexture();
    UpdateUIElement(component, uiComponentHideStyle);
}

engine::Sprite* MenuGraphic::FindSprite()
{
    engine::Sprite* found = nullptr;
    if (graphicType == Vel_GraphicType::DialoguePortrait)
    {
        // A portrait takes its sprite from the character, since ChooseTexture makes none for this
        // type.
        Char* character = FindCharacter();
        found = character ? character->GetPortraitSprite() : nullptr;
    }
    else if (graphicType != Vel_GraphicType::Normal) found = sprite.get();

    if (found) return found;
    if (CursorIconBase::IsValid(graphic.get())) return graphic->GetAnimatedSprite(true);
    // The last resort: a fixed picture may be blank, while the types that follow something show
    // the empty slot.
    return graphicType == Vel_GraphicType::Normal ? nullptr : Resource::EmptySlot();
}

engine::Texture* MenuGraphic::FindTexture()
{
    if (graphicType != Vel_GraphicType::Normal && localTexture) return localTexture;
    if (!CursorIconBase::IsValid(graphic.get()))
        return graphicType == Vel_GraphicType::Normal ? nullptr : Resource::EmptySlot()->texture.Get();

    // What is drawn into it shows as it comes.
    if (engine::Cast<engine::RenderTexture>(graphic->texture.Get())) return graphic->texture;
    return graphic->GetAnimatedTexture(true);
}

// --- Where the framework draws it ---

void MenuGraphic::RecalculateSize(MenuSource source)
{
    if (graphic) graphic->Reset(false);
    SetUIGraphic();
    MenuElement::RecalculateSize(source);
}

void MenuGraphic::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuElement::Display(style, slot, zoom, isActive);

    const engine::Rect place = ZoomRect(relativeRect, zoom);
    if (graphicType == Vel_GraphicType::Normal || !localTexture)
    {
        if (graphic) graphic->DrawAsInteraction(place, true);
        return;
    }
    // The texture of an animated portrait is a sheet of frames, so drawing it whole would show
    // them all at once. That case goes on below and draws just the part that holds the current
    // frame.
    if (graphicType != Vel_GraphicType::DialoguePortrait || !isPortraitAnimated)
        return engine::gui.DrawTexture(place, localTexture, engine::TextureFit::KeepShape);

    Char* character = FindCharacter();
    const engine::Sprite* frame = character ? character->GetPortraitSprite() : nullptr;
    if (frame) engine::gui.DrawTexturePart(place, frame->texture, frame->GetTexturePart());
}

void MenuGraphic::AutoSize()
{
    // Other types keep their size, as their picture can change while the menu is open.
    if (graphicType == Vel_GraphicType::Normal && CursorIconBase::IsValid(graphic.get()))
        SetAbsoluteSize(Measure(graphic->texture));
}

ElementSource MenuGraphic::FindSource() const
{
    ElementSource source = MenuElement::FindSource();
    if (graphic) source.Add(graphic->texture);
    return source;
}

} // namespace Vel
