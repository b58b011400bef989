#pragma once
#include "interaction/cursor/CursorIconBase.h"
#include "menus/MenuElement.h"

namespace Vel
{

class Char;
class MenuJournal;

enum class Vel_GraphicType
{
    Normal,           ///< the designer's picture
    DialoguePortrait, ///< of whoever speaks
    DocumentTexture,
    ObjectiveTexture,
    PageTexture ///< of the page that a journal shows
};
ENUM_NAMES(Vel_GraphicType, Normal, DialoguePortrait, DocumentTexture, ObjectiveTexture, PageTexture)

/// Shows a picture.
class MenuGraphic : public MenuElement
{
public:
    /// What shows it on a canvas.
    enum class UIImageType
    {
        Image,
        RawImage
    };

private:
    REFLECT(MenuGraphic, MenuElement, graphicType, graphic, uiImageType, uiComponentHideStyle, linkedJournalElementName)

public:
    Vel_GraphicType graphicType = Vel_GraphicType::Normal;
    /// Also stands in for the others while there are none.
    std::shared_ptr<CursorIconBase> graphic = std::make_shared<CursorIconBase>();
    UIImageType uiImageType = UIImageType::Image;
    UIComponentHideStyle uiComponentHideStyle = UIComponentHideStyle::DisableObject;
    std::string linkedJournalElementName;        ///< of the same menu
    engine::Ref<Char> PortraitCharacterOverride; ///< rather than who speaks

    MenuGraphic();

    void SetNormalGraphicTexture(engine::Texture* newTexture);

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    void SetSpeech(const std::shared_ptr<Speech>& newSpeech) override;
    void ClearSpeech() override;

protected:
    void AutoSize() override;

private:
    engine::Ref<engine::Texture> localTexture;
    bool isPortraitAnimated = false;        ///< it is a sheet of frames
    std::shared_ptr<engine::Sprite> sprite; ///< of it
    std::shared_ptr<Speech> speech;
    bool isDuppingSpeech = false; ///< the line was handed over, and stays
    engine::Ref<MenuJournal> linkedJournal;

    /// Whose portrait shows; may be none.
    Char* FindCharacter() const;
    void ChooseTexture();
    void FindJournal();
    void SetTexture(engine::Texture* texture);
    void MakeSprite();

    void SetUIGraphic();
    engine::Sprite* FindSprite();
    engine::Texture* FindTexture();
};
ENUM_NAMES(MenuGraphic::UIImageType, Image, RawImage)

} // namespace Vel
