/*
 * Checks which picture a graphic element puts on a canvas image for pages, documents, objectives
 * and speakers, and what takes its place when there is none. A test designs the elements, calls
 * Open, changes the game through the runtime objects and then compares the name of the texture on
 * the image. DesignGraphic stores that image, so Read needs it to have run. The last test ties no
 * image and judges the painter's pixels instead.
 */
#include "characters/Player.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "inventory/Document.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeObjectives.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuGraphic.h"
#include "menus/elements/MenuJournal.h"
#include "speech/Dialog.h"
#include "tests/menus/elements/ElementFixture.h"

using namespace Vel;

/// A picture on a canvas, which shows a question mark while there is nothing else to show.
class MenuGraphicTest : public ElementFixture
{
protected:
    // Read compares textures by this name, so textures that are to be told apart need different
    // ones.
    static engine::Texture* MakeTexture(const char* name)
    {
        auto& texture = engine::resources.Create<engine::Texture>(name);
        texture.name = name;
        return &texture;
    }

    // Has to run before Open, as it sets up the design. The question mark is what shows when the
    // chosen type yields no picture.
    MenuGraphic& DesignGraphic(Vel_GraphicType type)
    {
        auto& graphic = Design<MenuGraphic>("Picture");
        graphic.graphicType = type;
        graphic.graphic->texture = MakeTexture("question mark");
        image = &Tie(graphic.linkedUiID, engine::Controls::AddPanel(CanvasObject(), {}, {100, 100}));
        return graphic;
    }

    // A frame runs first, so that the element can react to what the test has just changed.
    // "nothing" stands for an image without a sprite, or one whose sprite has no texture.
    std::string Read()
    {
        RunFrame();
        return image->sprite && image->sprite->texture ? image->sprite->texture->name : "nothing";
    }

private:
    engine::Ref<engine::Image> image;
};

TEST_F(MenuGraphicTest, ShowsWhatTheDocumentShows)
{
    const auto document = std::make_shared<Document>(4);
    document->texture = MakeTexture("cover");
    for (const char* name : {"map", ""})
    {
        document->pages.push_back(std::make_shared<JournalPage>());
        // The empty name leaves the second page without a texture.
        if (*name) document->pages.back()->texture = MakeTexture(name);
    }
    KickStarter::inventoryManager()->documents = {document};

    DesignGraphic(Vel_GraphicType::PageTexture).linkedJournalElementName = "Letter";
    Design<MenuJournal>("Letter").journalType = JournalType::DisplayActiveDocument;
    Open();
    EXPECT_EQ(Read(), "question mark");
    KickStarter::runtimeDocuments()->OpenDocument(4);
    RunFrame(); // the journal opens it first
    EXPECT_EQ(Read(), "map");
    Get<MenuJournal>("Letter").Shift(Vel_ShiftInventory::ShiftNext, false, 1);
    EXPECT_EQ(Read(), "question mark") << "that page has none";

    // Set on the open menu, not on the design. The second page is still turned up, but the cover
    // belongs to the document and needs no page texture.
    Get<MenuGraphic>("Picture").graphicType = Vel_GraphicType::DocumentTexture;
    EXPECT_EQ(Read(), "cover");
    KickStarter::runtimeDocuments()->CloseDocument();
    EXPECT_EQ(Read(), "cover") << "it stays while the menu goes";
}

TEST_F(MenuGraphicTest, ShowsTheSelectedObjective)
{
    const auto addObjective = [](int id, engine::Texture* texture)
    {
        const auto objective = std::make_shared<Objective>();
        objective->ID = id;
        objective->texture = texture;
        KickStarter::inventoryManager()->objectives.push_back(objective);
        // Gives the objective a state without selecting it, which is why the first Read below
        // still finds the question mark.
        KickStarter::runtimeObjectives()->SetObjectiveState(id, 0);
    };
    DesignGraphic(Vel_GraphicType::ObjectiveTexture);
    addObjective(1, MakeTexture("lamp"));
    addObjective(2, MakeTexture("boat"));
    Open();
    EXPECT_EQ(Read(), "question mark");
    KickStarter::runtimeObjectives()->SelectObjective(1);
    EXPECT_EQ(Read(), "lamp");
    KickStarter::runtimeObjectives()->SelectObjective(2);
    EXPECT_EQ(Read(), "boat");
}

TEST_F(MenuGraphicTest, ShowsWhoSpeaks)
{
    Player& speaker = AddPlayer();
    speaker.portraitIcon = std::make_shared<CursorIconBase>();
    speaker.portraitIcon->texture = MakeTexture("face");
    DesignGraphic(Vel_GraphicType::DialoguePortrait);
    Open();
    EXPECT_EQ(Read(), "question mark");
    KickStarter::dialog()->StartDialog(&speaker, "Ahoy!");
    EXPECT_EQ(Read(), "face");

    KickStarter::dialog()->StartDialog(nullptr, "Nobody answers.");
    EXPECT_EQ(Read(), "question mark") << "a narrator has no face";
}

TEST_F(MenuGraphicTest, NamesAJournalThatIsMissing)
{
    DesignGraphic(Vel_GraphicType::PageTexture).linkedJournalElementName = "Diary";
    // Capturing starts before Open, because the message is written while the menu opens.
    const engine::LogCapture log;
    Open();
    EXPECT_TRUE(log.Contains("Graphic element Picture cannot find the linked Journal element Diary"));
    EXPECT_EQ(Read(), "question mark");
}

TEST_F(MenuGraphicTest, IsEmptyRatherThanAPlainBox)
{
    DesignGraphic(Vel_GraphicType::PageTexture).linkedJournalElementName = "Diary";
    Design<MenuJournal>("Diary");
    design.elements[0]->title = "Picture";
    // With the question mark gone there is nothing to fall back on, so the types that look for a
    // picture are expected to show the empty slot's texture.
    static_cast<MenuGraphic&>(*design.elements[0]).graphic->texture = nullptr;
    Open();
    EXPECT_EQ(Read(), Resource::EmptySlot()->texture->name) << "the page has no picture";

    Get<MenuGraphic>("Picture").graphicType = Vel_GraphicType::DialoguePortrait;
    KickStarter::dialog()->StartDialog(nullptr, "Nobody answers.");
    EXPECT_EQ(Read(), Resource::EmptySlot()->texture->name) << "a narrator has no face";

    Get<MenuGraphic>("Picture").graphicType = Vel_GraphicType::Normal;
    EXPECT_EQ(Read(), "nothing") << "the designer wants the box";
}

TEST_F(MenuGraphicTest, ANarratorHasNoFramesOfTheLastSpeaker)
{
    engine::painter.OpenInMemory(64, 36);
    const auto isAnythingDrawn = [this]
    {
        Run(0.1);
        // Pixels take four bytes. An opaque picture has 64 * 36 = 2304 bytes of 255 in its alpha
        // alone, so a higher count means that some colour byte is at its full value too.
        return std::ranges::count(engine::painter.ReadPixels(), 255) > 64 * 36; // beside what hides nothing
    };
    auto& graphic = Design<MenuGraphic>("Picture");
    graphic.graphicType = Vel_GraphicType::DialoguePortrait;
    graphic.sizeType = Vel_SizeType::Manual;
    graphic.slotSize = {50, 50};
    Player& speaker = AddPlayer();
    speaker.portraitIcon = std::make_shared<CursorIconBase>();
    speaker.portraitIcon->texture = MakeTexture("face");
    // Eight bytes make two opaque white pixels, one for each of the two frames.
    speaker.portraitIcon->texture->SetPixels(2, 1, std::vector<std::uint8_t>(8, 255));
    speaker.portraitIcon->numFrames = speaker.portraitIcon->numCols = 2;
    Open();
    EXPECT_FALSE(isAnythingDrawn());
    for (const bool isAnimated : {false, true})
    {
        speaker.portraitIcon->isAnimated = isAnimated;
        KickStarter::dialog()->StartDialog(&speaker, "Ahoy!");
        EXPECT_TRUE(isAnythingDrawn());
        KickStarter::dialog()->StartDialog(nullptr, "Nobody answers.");
        // A still portrait stays drawn after the narrator takes over, an animated one goes: the
        // expected value is true in the first round and false in the second.
        EXPECT_EQ(isAnythingDrawn(), !isAnimated);
    }
}
