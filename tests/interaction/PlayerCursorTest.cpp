/*
 * Checks which picture the cursor shows, which verb is chosen and what is announced of both.
 * Textures carry names, so ShownPicture and LogPicture turn a picture into a word to compare,
 * while Brightness reads drawn pixels back where the drawing itself matters. The tests set the
 * active hotspot by hand through PointAt, which keeps it apart from the place of the pointer that
 * MoveTo reports.
 */
#include "interaction/cursor/PlayerCursor.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/RawImage.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/ClickMarker.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/EngineUICursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListAsset.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using engine::Control;

/// Every picture is named after what it stands for.
class PlayerCursorTest : public InputTest
{
protected:
    PlayerCursor& cursor = *KickStarter::playerCursor();
    CursorManager& manager = *KickStarter::cursorManager();
    Hotspot& hotspot = Add<Hotspot>("Door");

    inline static std::vector<std::string> pictures; ///< given to the system
    // Verbs announced by OnChangeCursorMode. Static like the handlers that fill it, so it outlives
    // a test and has to be cleared before the next.
    inline static std::vector<int> choices;

    PlayerCursorTest()
    {
        manager.allowMainCursor = true;
        manager.pointerIcon.texture = MakeTexture("pointer");
        // Gives use, look and talk the IDs 10, 11 and 12 at the places 0, 1 and 2.
        for (const char* verb : {"use", "look", "talk"})
        {
            const int place = static_cast<int>(manager.cursorIcons.size());
            auto& icon = *manager.cursorIcons.emplace_back(std::make_shared<CursorIcon>());
            icon.id = 10 + place; // not the place itself
            icon.texture = MakeTexture(verb);
        }
        manager.lookCursor_ID = 11;

        hotspot.provideUseInteraction = true;
        hotspot.useButtons = {std::make_shared<Button>()};
        // Using the door means talking: ID 12, at place 2.
        hotspot.useButtons[0]->iconID = 12;
        // Leaves the choice of the active hotspot to PointAt, so the pointer's place does not undo
        // it.
        settings->hotspotDetection = HotspotDetection::CustomScript;

        pictures.clear();
        choices.clear();
        EventManager::OnSetHardwareCursor.Add(&LogPicture);
        EventManager::OnChangeCursorMode.Add(&LogChoice);
    }

    static void LogPicture(engine::Texture* texture, const engine::Vector2& /*clickOffset*/)
    {
        pictures.push_back(texture ? texture->name : "none");
    }
    static void LogChoice(int choice) { choices.push_back(choice); }

    static engine::Texture* MakeTexture(const std::string& name)
    {
        auto& texture = engine::resources.Create<engine::Texture>(name);
        // One white pixel is enough to tell a drawn picture from a black background.
        texture.SetPixels(1, 1, {255, 255, 255, 255});
        return &texture;
    }

    void PointAt(Hotspot* newHotspot) { KickStarter::playerInteraction()->SetActiveHotspot(newHotspot); }

    void SelectItem()
    {
        AddItem(0).tex = MakeTexture("key");
        // Selected directly, without going through the player's inventory.
        KickStarter::runtimeInventory()->selectedInstance = std::make_shared<InvInstance>(0, 1);
    }

    /// Of the picture at a place from the lower left, from 0 to 255.
    static int Brightness(int x, int y)
    {
        // The rows are read from the top, while y counts from below. On a screen 100 high, y = 60
        // lies in row 39.
        const auto row = static_cast<std::size_t>(engine::painter.GetHeight() - 1 - y);
        // Four bytes for each pixel, of which this is the first, so it is enough for greys.
        return engine::painter.ReadPixels()[(row * engine::painter.GetWidth() + x) * 4];
    }

    // Two frames let a change made just before go all the way through to the picture.
    std::string ShownPicture()
    {
        RunFrame();
        RunFrame();
        const engine::Texture* texture = cursor.GetCurrentCursorTexture();
        return texture ? texture->name : "none";
    }

    // Press and release get a frame each, so that the next tap of the same key counts as a new
    // one.
    int TapKey(Control key)
    {
        Press(key);
        RunFrame();
        Release(key);
        RunFrame();
        return cursor.GetSelectedCursor();
    }
};

TEST_F(PlayerCursorTest, ShowsWhatTheNextClickDoes)
{
    EXPECT_EQ(ShownPicture(), "pointer");
    manager.allowWalkCursor = true;
    manager.walkIcon.texture = MakeTexture("walk");
    // Where walking has a picture of its own, it goes before the plain pointer.
    EXPECT_EQ(ShownPicture(), "walk");

    PointAt(&hotspot);
    // The hotspot changes nothing until there is a picture for it. That of its verb then goes
    // before the general one.
    EXPECT_EQ(ShownPicture(), "walk");
    manager.mouseOverIcon.texture = MakeTexture("over");
    EXPECT_EQ(ShownPicture(), "over");
    manager.allowInteractionCursor = true;
    EXPECT_EQ(ShownPicture(), "talk");

    // Both can be done: the second button changes between them.
    hotspot.provideLookInteraction = true;
    hotspot.lookButton = std::make_shared<Button>();
    manager.lookUseCursorAction = LookUseCursorAction::RightClickCyclesModes;
    EXPECT_EQ(ShownPicture(), "talk");
    // Return lies on InteractionB, the second button.
    TapKey(Control::Return);
    EXPECT_EQ(ShownPicture(), "look");

    SelectItem();
    EXPECT_EQ(ShownPicture(), "key");
    // An item is no place in the list of verbs, so a value of its own stands for it.
    EXPECT_EQ(cursor.GetSelectedCursor(), PlayerCursor::selectedItem);

    manager.waitIcon.texture = MakeTexture("wait");
    // Even a cursor that is never displayed gives way to the wait picture during a cutscene.
    // Without that picture nothing is left to show.
    manager.cursorDisplay = CursorDisplay::Never;
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    EXPECT_EQ(ShownPicture(), "wait");
    manager.waitIcon.texture = nullptr;
    EXPECT_EQ(ShownPicture(), "none");
}

TEST_F(PlayerCursorTest, ADraggedCameraShowsAlsoOverAHotspot)
{
    auto& camera = Add<_Camera>();
    camera.isDragControlled = true;
    KickStarter::mainCamera()->SetGameCamera(&camera);
    manager.cameraDragIcon.texture = MakeTexture("drag");
    manager.allowInteractionCursor = true;
    PointAt(&hotspot);

    MoveTo(10, 10);
    Press(Control::MouseLeft);
    RunFrame();
    // The button is down but the pointer has not moved yet, so this is no drag and the verb stays.
    EXPECT_EQ(ShownPicture(), "talk");
    // Moves 190 pixels with the button still held, which makes it a drag.
    MoveTo(200, 10);
    EXPECT_EQ(ShownPicture(), "drag");
}

TEST_F(PlayerCursorTest, EachChangeIsAnnouncedOnce)
{
    manager.cursorRendering = CursorRendering::Hardware;
    manager.allowInteractionCursor = true;
    // Long enough for several frames, so a picture announced again in each of them would show up
    // as extra entries.
    Run(0.1);
    PointAt(&hotspot);
    Run(0.1);
    PointAt(nullptr);
    Run(0.1);
    EXPECT_EQ(pictures, (std::vector<std::string>{"pointer", "talk", "pointer"}));
    // The 2 is the place of talk, whose ID is 12. Leaving the hotspot announces that there is no
    // verb.
    EXPECT_EQ(choices, (std::vector{2, PlayerCursor::noVerb})); // places in the list

    // Hiding the cursor counts as a change to no picture, and showing it again as one more change.
    cursor.SetForceOffCursor(true);
    Run(0.1);
    cursor.SetForceOffCursor(false);
    Run(0.1);
    EXPECT_EQ(pictures, (std::vector<std::string>{"pointer", "talk", "pointer", "none", "pointer"}));
}

TEST_F(PlayerCursorTest, ThePictureOfAVerbDoesNotStayBehind)
{
    manager.cursorRendering = CursorRendering::Hardware;
    // With no main cursor, nothing takes the verb's place when the pointer leaves the hotspot, so
    // its picture has to be cleared.
    manager.allowMainCursor = false;
    manager.allowInteractionCursor = true;
    PointAt(&hotspot);
    EXPECT_EQ(ShownPicture(), "talk");
    PointAt(nullptr);
    EXPECT_EQ(ShownPicture(), "none");
}

TEST_F(PlayerCursorTest, ThePlayerGoesThroughTheVerbs)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    // Keeps items out of the round, which leaves the verbs and the state without one.
    settings->cycleInventoryCursors = false;
    manager.allowInteractionCursor = true;
    // Takes look out of the round, so forwards it goes from no verb to 0, 2 and back to no verb,
    // and backwards the other way round.
    manager.cursorIcons[1]->dontCycle = true;

    EXPECT_EQ(TapKey(Control::N), 0);
    EXPECT_EQ(ShownPicture(), "use");
    EXPECT_EQ(cursor.GetSelectedCursorID(), 10);
    EXPECT_EQ(TapKey(Control::N), 2);
    EXPECT_EQ(TapKey(Control::N), PlayerCursor::noVerb);
    EXPECT_EQ(TapKey(Control::P), 2);
    EXPECT_EQ(TapKey(Control::P), 0);
    EXPECT_EQ(TapKey(Control::P), PlayerCursor::noVerb);

    // With every verb left out, the search has to end at no verb instead of going round for ever,
    // even when it starts from talk.
    for (const auto& icon : manager.cursorIcons)
        icon->dontCycle = true;
    cursor.SetCursorFromID(12);
    EXPECT_EQ(TapKey(Control::N), PlayerCursor::noVerb);
}

TEST_F(PlayerCursorTest, ChoosingAVerbPutsTheItemAway)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Choosing a verb and going back to none both have to drop the selected item.
    for (const auto& choose :
         std::vector<std::function<void()>>{[&] { cursor.SetCursorFromID(11); }, [&] { cursor.ResetSelectedCursor(); }})
    {
        SelectItem();
        EXPECT_EQ(ShownPicture(), "key");
        choose();
        EXPECT_FALSE(InvInstance::IsValid(inventory.selectedInstance.get()));
    }
}

TEST_F(PlayerCursorTest, AnItemPulsesOverWhatItCanBeUsedOn)
{
    SelectItem();
    InvItem& item = *KickStarter::inventoryManager()->items.front();
    // The usual picture is clear and the active one white, so the brightness tells how far the
    // pulse has gone from one to the other.
    item.tex->SetPixels(1, 1, {0, 0, 0, 0});
    item.activeTex = MakeTexture("glow");
    settings->inventoryActiveEffect = InventoryActiveEffect::Pulse;
    // At this speed the pulse rises for half a second and falls for another: about 128 after 0.25
    // seconds, full at 0.5 and dark again at 1.
    settings->inventoryPulseSpeed = 2;
    MoveTo(100, 60);
    PointAt(&hotspot);

    RunFrame();
    EXPECT_LT(Brightness(100, 60), 30);
    Run(0.25);
    EXPECT_NEAR(Brightness(100, 60), 128, 30);
    Run(0.25);
    EXPECT_GT(Brightness(100, 60), 225);
    Run(0.5);
    EXPECT_LT(Brightness(100, 60), 30);
}

TEST_F(PlayerCursorTest, TheEnginesUICanShowTheCursor)
{
    engine::SceneObject& original = AddObject("Hand");
    original.AddComponent<engine::Canvas>().order = 1;
    auto& scaler = original.AddComponent<engine::CanvasScaler>();
    scaler.scaling = engine::CanvasScaling::ScaleWithScreenSize;
    // Half the screen's size, so the canvas is scaled by two and one of its units covers two
    // pixels.
    scaler.referenceResolution = {static_cast<float>(engine::painter.GetWidth()) / 2,
                                  static_cast<float>(engine::painter.GetHeight()) / 2};
    auto picture = std::make_unique<engine::SceneObject>("Picture");
    auto& image = picture->AddComponent<engine::RawImage>();
    auto& uiCursor = original.AddComponent<EngineUICursor>();
    uiCursor.rawImageToControl = &image;
    uiCursor.rectTransformToPosition = &picture->transform;
    original.AddChild(std::move(picture));

    manager.cursorRendering = CursorRendering::EngineUI;
    manager.uiCursorTemplate = &original;
    // Run again by hand, as the template was not there yet when the scene started.
    cursor.OnInitialiseScene();
    // The cursor has to work with a copy of its own, so it must still be drawn after the template
    // is gone.
    engine::Destroy(&original);
    RunFrame();

    // White pixels around the pointer; each is two pixels wide on this screen.
    manager.pointerIcon.texture = &engine::resources.Create<engine::Texture>("hand");
    // Four by four pixels of four bytes each make the 64.
    manager.pointerIcon.texture->SetPixels(4, 4, std::vector<std::uint8_t>(64, 255));
    MoveTo(100, 60);
    RunFrame();
    RunFrame();
    // Four picture pixels of two screen pixels each make 8, so the hand reaches 4 to either side
    // of 100: 103 lies inside and 106 outside.
    EXPECT_EQ(Brightness(103, 63), 255);
    EXPECT_EQ(Brightness(106, 63), 0);
    MoveTo(200, 60);
    RunFrame();
    // The old place is dark again, so the picture has moved and was not drawn a second time.
    EXPECT_EQ(Brightness(103, 63), 0);
    EXPECT_EQ(Brightness(203, 63), 255);
}

TEST_F(PlayerCursorTest, AClickMarkerShrinksAndIsGone)
{
    auto& marker = Add<ClickMarker>("marker");
    // After 0.3 seconds the marker is smaller but still there; by 0.6 it has removed its own
    // object.
    Run(0.3);
    EXPECT_LT(marker.GetTransform().GetLocalScale().x, 0.95f);
    EXPECT_GT(marker.GetTransform().GetLocalScale().x, 0);
    Run(0.3);
    EXPECT_FALSE(engine::scenes.FindObject("marker"));
}

TEST_F(PlayerCursorTest, TheSystemsPointerClicksWhereTheIconDoes)
{
    engine::Texture& picture = *MakeTexture("arrow");
    // Just the size matters here, so the pixels can stay empty.
    picture.SetPixels(20, 10, std::vector<std::uint8_t>(20 * 10 * 4));
    // Offsets are parts of the picture's size, counted from its middle. No offset gives (10, 5) in
    // 20 by 10 pixels, and a y of 0.25 gives (0.5 + 0.25) * 10 = 7.5. Results are kept inside the
    // picture: 0.5 would give 20 and 10, which become 19 and 9, and -2 becomes 0.
    const std::pair<engine::Vector2, engine::Vector2> cases[] = {
        {{0, 0}, {10, 5}}, {{-0.5f, 0.25f}, {0, 7.5f}}, {{0.5f, 0.5f}, {19, 9}}, {{-2, 2}, {0, 9}}};
    for (const auto& [clickOffset, expected] : cases)
        EXPECT_EQ(PlayerCursor::GetHotPoint(picture, clickOffset), expected);
}
