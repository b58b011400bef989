/*
 * Places menus on the screen or in the world, each according to what it follows.
 * UpdateMenuPosition reduces the two kinds of position setting to one Following value and passes
 * the menu to the matching helper. Each helper then picks the coordinates that suit the menu: a 3D
 * point for a world canvas, screen coordinates for other engine UI, and menu space plus the manual
 * offset for the rest. Where there is nothing to follow, the menu stays where it is. Reposition is
 * a routine of its own that moves a menu one frame after it was asked to.
 */
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/Camera.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"

namespace Vel
{
namespace
{

// Engine UI menus and the others have separate position enums. This one holds what they share, so
// that UpdateMenuPosition needs a single switch.
enum class Following
{
    Nothing,
    Cursor,
    Hotspot,
    Speaker,
    Player
};

Following WhatIsFollowedBy(const Menu& menu)
{
    if (menu.IsEngineUI())
    {
        switch (menu.uiPositionType)
        {
        case UIPositionType::FollowCursor: return Following::Cursor;
        case UIPositionType::OnHotspot: return Following::Hotspot;
        case UIPositionType::AboveSpeakingCharacter: return Following::Speaker;
        case UIPositionType::AbovePlayer: return Following::Player;
        case UIPositionType::Manual:
        // A menu that freezes where it appeared counts as following nothing, so later updates
        // don't drag it along with the cursor.
        case UIPositionType::AppearAtCursorAndFreeze: break;
        }
        return Following::Nothing;
    }
    switch (menu.positionType)
    {
    case Vel_PositionType::FollowCursor: return Following::Cursor;
    case Vel_PositionType::OnHotspot: return Following::Hotspot;
    case Vel_PositionType::AboveSpeakingCharacter: return Following::Speaker;
    case Vel_PositionType::AbovePlayer: return Following::Player;
    default: return Following::Nothing;
    }
}

bool IsInWorld(const Menu& menu)
{
    return menu.RuntimeCanvas() && menu.RuntimeCanvas()->mode == engine::CanvasMode::World;
}

void PlaceAtCursor(Menu& menu, engine::Vector2 pointer)
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    // The zero point stands for wherever the pointer is.
    const PlayerInput* input = KickStarter::playerInput();
    if (input && pointer == engine::Vector2()) pointer = input->GetInvertedMouse();
    if (!menu.IsEngineUI()) return menu.SetCentre(mainCamera->ConvertToMenuSpace(pointer) + menu.GetManualOffset());

    // The pointer's y is counted from the opposite edge to that of the canvas. On a screen 1080
    // high, a pointer y of 100 becomes 1080 + 1 - 100 = 981.
    const engine::Vector2 place = {pointer.x, static_cast<float>(VelScreen::height()) + 1 - pointer.y};
    // A canvas in the world needs a point in the world, which only its camera can give. Without a
    // camera the screen point is used.
    const engine::Camera* camera = IsInWorld(menu) ? menu.RuntimeCanvas()->GetCamera() : nullptr;
    if (camera) menu.SetCentre3D(camera->ScreenToWorld({place.x, place.y, 10}));
    else menu.SetCentre(place);
}

void PlaceAbove(Menu& menu, const Char* character)
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    if (!character || !mainCamera) return;
    // A world canvas takes the speaker's position directly, with no detour through the screen, so
    // fitWithinScreen plays no part there.
    if (IsInWorld(menu)) return menu.SetCentre3D(character->GetSpeechWorldPosition());

    const engine::Vector2 place = character->GetSpeechScreenPosition(menu.fitWithinScreen);
    if (menu.IsEngineUI()) menu.SetCentre(mainCamera->ConvertRelativeScreenSpaceToUI(place));
    else menu.SetCentre(place + menu.GetManualOffset(), true);
}

/// None while the menu should stay where it is.
const Char* FindSpeaker(const Menu& menu)
{
    // A menu with its own speech follows that speaker, or is placed once and then left if
    // moveWithCharacter is off. Without a speech it falls back on whoever the dialog says is
    // speaking. Duplicates are kept from that fallback, or a copy whose line has been removed
    // would jump to the next speaker.
    if (menu.speech) return menu.moveWithCharacter || !menu.HasMoved() ? menu.speech->GetSpeakingCharacter() : nullptr;

    const Dialog* dialog = KickStarter::dialog();
    return dialog && !menu.IsDuplicate() ? dialog->GetSpeakingCharacter() : nullptr;
}

} // namespace

void PlayerMenus::UpdateMenuPosition(Menu& menu, engine::Vector2 invertedMouse, bool force)
{
    // With force, a menu can be put in place before it is enabled.
    if (!menu.IsEnabled() && !force) return;

    const Dialog* dialog = KickStarter::dialog();
    if (menu.appearType == AppearType::WhenSpeechPlays && !menu.IsDuplicate() && dialog)
    {
        // A line that it doesn't show must not draw it away.
        const auto speech = dialog->GetLatestSpeech();
        if (speech && !speech->MenuCanShow(&menu)) return;
    }
    // The size is brought up to date first, so that the menu is then centred with its new
    // measurements.
    if (!menu.IsEngineUI() && menu.sizeType == Vel_SizeType::Automatic && menu.autoSizeEveryFrame) menu.Recalculate();

    switch (WhatIsFollowedBy(menu))
    {
    case Following::Nothing: break;
    case Following::Cursor: PlaceAtCursor(menu, invertedMouse); break;
    case Following::Hotspot: menu.hotspotLabelData.UpdateAutoPosition(menu); break;
    case Following::Speaker: PlaceAbove(menu, FindSpeaker(menu)); break;
    case Following::Player: PlaceAbove(menu, KickStarter::player()); break;
    }
}

void PlayerMenus::MoveMenuToHotspot(Menu* menu, const Hotspot* hotspot)
{
    if (!menu || !hotspot) return;
    if (menu->IsEngineUI() && !menu->RuntimeCanvas())
        return VelDebug::LogWarning("Cannot move UI menu " + menu->title + " as no Canvas is assigned!", menu);
    // IsInWorld is false without a canvas, which is why the missing canvas has been dealt with
    // above.
    if (IsInWorld(*menu)) return menu->SetCentre3D(hotspot->GetIconPosition());

    const engine::Vector2 place(hotspot->GetIconScreenPosition());
    if (menu->IsEngineUI()) return menu->SetCentre(place);

    // Other menus are placed by fractions of the screen, with y turned over. On a 1920 by 1080
    // screen, an icon at (480, 270) gives (0.25, 0.75) before the manual offset is added.
    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    menu->SetCentre(engine::Vector2(place.x / width, 1 - place.y / height) + menu->GetManualOffset());
}

void PlayerMenus::RequestRepositionUpdate(Menu* menu, engine::Vector2 screenPosition)
{
    StartRoutine(Reposition(menu, screenPosition));
}

// The menu must exist when the routine starts. After the wait both it and its canvas group are
// tested again, as either may have been destroyed.
engine::Routine PlayerMenus::Reposition(engine::Ref<Menu> menu, engine::Vector2 screenPosition)
{
    engine::Ref<engine::CanvasGroup> group = menu->RuntimeCanvasGroup();
    // A menu with a transition keeps its alpha untouched. Only one without is made invisible for
    // the frame in which it still stands at its old place.
    if (menu->uiTransitionType != UITransition::None) group = nullptr;

    repositionMenu = menu;
    if (group) group->alpha = 0;
    co_await engine::NextFrame();
    if (menu) menu->SetCentre(screenPosition);
    if (group) group->alpha = 1;
    repositionMenu = nullptr;
}

} // namespace Vel
