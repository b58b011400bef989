/*
 * Plays the story by itself, with a table that tells for each point of it where to go and what to
 * use. PlayToTheEnd repeats three steps: DoNext makes one move that suits the state of the game,
 * WaitForWick lets its effects pass, and ExpectTheRightThings compares the inventory with the
 * table. Global variable 1 is the index into that table. Input goes through Touch and time through
 * Wait, which draws its frame lengths from dice, so a run can be repeated only with the same seed.
 */
#include "tests/sample/StoryPlayer.h"
#include "engine/canvas/Selectable.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/StateHandler.h"
#include "menus/MenuElement.h"
#include "scripting/GlobalVariables.h"

using namespace Vel;

namespace
{

/// What leads from each point of the story to the next, and what Wick carries by then.
struct Chapter
{
    // If another scene is open, DoNext goes there first, one door at a time.
    const char* scene;
    std::vector<const char*> things; ///< the first that is there
    std::vector<int> carried;
};

// The position in the list is the value of global variable 1, from 0 to 10. What is carried is
// what he has before the chapter's thing is used: the key, item 1, is taken in chapter 1 and
// listed from chapter 2 on.
const std::vector<Chapter> story = {
    {"shore", {"Bell"}, {}},
    {"shore", {"Key"}, {}},
    {"shore", {"Door"}, {1}},
    {"room", {"Letter", "Drawer"}, {}},
    {"room", {"Coat"}, {5}},
    {"room", {"Sea chest"}, {5, 2}},
    {"lamp-room", {"Curtain", "Lamp"}, {5, 3}},
    {"lamp-room", {"Clockwork"}, {5}},
    {"lamp-room", {"Matches"}, {5}},
    {"lamp-room", {"Curtain", "Lamp"}, {5, 4}},
    {"shore", {"Grandmother"}, {}},
};

// The name has to belong to an object in the open scene, as the result of the search is used
// without a check.
const Hotspot* FindHotspot(const char* name)
{
    return engine::scenes.FindObject(name)->GetComponent<Hotspot>();
}

// Gives only the first way to take, since the room lies between the other two scenes. From the
// shore to the lamp-room it is the door, and once the room is open the next call gives the stairs.
const char* FindWay(const std::string& from, const std::string& to)
{
    if (from == "shore") return "Door";
    if (from == "lamp-room") return "Hatch";
    return to == "shore" ? "Door" : "Stairs";
}

} // namespace

int StoryPlayer::GetStory()
{
    return GlobalVariables::GetIntegerValue(1);
}

void StoryPlayer::Wait(double seconds)
{
    while (seconds > 0)
    {
        // One frame in fifty is a long one of 0.4 seconds. The last frame isn't cut short, so the
        // wait may be longer than asked: for 0.1, frames of 0.06 and 0.07 make 0.13.
        const double frame = dice.Range(0, 50) == 0 ? 0.4 : dice.Range(0.02f, 0.1f);
        application->RunFrame(frame);
        seconds -= frame;
    }
}

void StoryPlayer::Touch(engine::Vector2 place)
{
    engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, place});
    // At least one frame has to run between the two reports, so that the game sees the finger down
    // before it is lifted.
    Wait(0.1);
    engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, place});
    Wait(0.3);
}

engine::Vector2 StoryPlayer::FindPlace(const engine::SceneObject& onCanvas)
{
    const engine::Camera* camera = onCanvas.GetComponentInParents<engine::Canvas>()->GetCamera();
    const auto corners = onCanvas.GetComponent<engine::RectTransform>()->GetWorldCorners();
    const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
    // Without a camera the canvas has its corners in pixels already. With one they are places in
    // the world and have to be projected.
    return engine::Vector2(camera ? camera->WorldToScreen(middle) : middle);
}

engine::Vector2 StoryPlayer::FindPlace(const Hotspot& hotspot)
{
    return engine::Vector2(hotspot.GetIconScreenPosition());
}

static std::string ListOpenMenus()
{
    std::string list;
    for (const Menu* menu : PlayerMenus::GetMenus())
    {
        if (menu->IsEnabled()) list += ", with the menu " + menu->title + (menu->IsOn() ? "" : " on its way");
    }
    return list;
}

void StoryPlayer::PlayToTheEnd()
{
    const auto isOver = []
    {
        // The variable alone isn't enough, since the cutscene of the ending may still be running.
        const bool isGrandmotherHome = GlobalVariables::GetBooleanValue(7);
        return isGrandmotherHome && KickStarter::stateHandler()->gameState() != GameState::Cutscene;
    };
    for (int moves = 0; !isOver(); ++moves)
    {
        ASSERT_LT(moves, 100) << "stuck in " << SceneChanger::CurrentSceneName() << " at " << GetStory()
                              << ListOpenMenus();
        // A fatal failure leaves only the function in which it happens, so it has to be passed on
        // here to end the loop.
        ASSERT_NO_FATAL_FAILURE(DoNext());
        ASSERT_NO_FATAL_FAILURE(WaitForWick());
        ExpectTheRightThings();
    }
}

void StoryPlayer::DoNext()
{
    switch (KickStarter::stateHandler()->gameState())
    {
    case GameState::Cutscene: return Wait(1);
    case GameState::Paused: return LeaveMenu();
    case GameState::DialogOptions: return Answer();
    case GameState::Normal: break;
    }
    // A thing in hand would be used on the next one.
    if (KickStarter::runtimeInventory()->SelectedItem()) return PutAway();

    const std::string scene = SceneChanger::CurrentSceneName();
    // The title has neither a chapter nor an arrow to look for, so it must be dealt with before
    // both.
    if (scene == "title") return Wait(0.5); // its menu is about to come

    const Chapter& chapter = story.at(static_cast<std::size_t>(GetStory()));
    const bool isInStory = scene == "shore" || scene == "room" || scene == "lamp-room";
    if (!isInStory) Touch(FindPlace(*engine::scenes.FindObject("Arrow")));
    else if (scene != chapter.scene) GoTo(*FindHotspot(FindWay(scene, chapter.scene)));
    else
    {
        const auto canBeUsed = [](const char* thing)
        {
            // A thing counts if it is on and its first use is enabled. With the curtain and the
            // lamp, the lamp's turn comes once the curtain can't be used. If neither can, the next
            // move looks again.
            const Hotspot* hotspot = FindHotspot(thing);
            return hotspot->IsOn() && !hotspot->useButtons.front()->isDisabled;
        };
        const auto thing = std::ranges::find_if(chapter.things, canBeUsed);
        if (thing == chapter.things.end()) Wait(1);
        else GoTo(*FindHotspot(*thing));
    }
}

void StoryPlayer::PutAway()
{
    // Eight pixels below the upper edge, as y counts from the bottom, and a little left of the
    // middle: at a width of 1280, x is 576.
    Touch(
        {static_cast<float>(engine::Screen::GetWidth()) * 0.45f, static_cast<float>(engine::Screen::GetHeight()) - 8});
}

void StoryPlayer::LeaveMenu()
{
    for (const Menu* menu : PlayerMenus::GetMenus())
    {
        if (!menu->IsOn() || !menu->IsBlocking()) continue;

        // The first title in this order that the menu has and shows is touched, so the order
        // decides where a menu offers several.
        for (const char* way : {"Play on", "Back", "Fold it up", "Close", "Continue", "New game", "All right"})
        {
            const auto element = std::ranges::find(menu->elements, way, [](const auto& each) { return each->title; });
            if (element == menu->elements.end() || !(*element)->IsVisible()) continue;

            return Touch(FindPlace((*element)->GetSelectable(0)->Owner()));
        }
    }
    Wait(0.5);
}

void StoryPlayer::Answer()
{
    const Menu& menu = *PlayerMenus::GetMenuWithName("Conversation");
    const MenuElement& options = *menu.elements.front();
    // Takes the last option, which is slot 2 of three. While the menu isn't on yet, its slots
    // aren't touched.
    if (menu.IsOn()) Touch(FindPlace(options.GetSelectable(options.numSlots - 1)->Owner()));
    else Wait(0.5);
}

void StoryPlayer::GoTo(const Hotspot& thing)
{
    engine::Vector2 place = FindPlace(thing);
    const float width = static_cast<float>(engine::Screen::GetWidth());
    const bool isInSight = place.x > 0 && place.x < width;
    if (!isInSight)
    {
        // Towards it
        const engine::Vector3 wick = engine::scenes.FindObject("Wick")->transform.GetPosition();
        // An eighth of the width from the nearer edge, at Wick's own height: 160 or 1120 at a
        // width of 1280. He walks that way, and a later move tries the thing again.
        place = {place.x < 0 ? width / 8 : width * 7 / 8, engine::Camera::GetMain()->WorldToScreen(wick).y};
    }
    Touch(place);
    // A thing with a single use has been used by the touch itself. Others have opened the verbs,
    // of which the first is taken.
    if (!KickStarter::playerMenus()->IsInteractionMenuOn()) return;

    // Not always where the finger is: near its edge the screen pushes the menu aside.
    Touch(FindPlace(PlayerMenus::GetElementWithName("Verbs", "Verbs")->GetSelectable(0)->Owner()));
}

void StoryPlayer::WaitForWick()
{
    const auto isBusy = []
    {
        const GameState state = KickStarter::stateHandler()->gameState();
        // Menus and conversations don't count as busy, because they wait for the player and it
        // takes DoNext to go on.
        return state == GameState::Cutscene ||
               (state == GameState::Normal && KickStarter::playerInteraction()->GetHotspotMovingTo());
    };
    for (int seconds = 0; isBusy(); ++seconds)
    {
        const Hotspot* goal = KickStarter::playerInteraction()->GetHotspotMovingTo();
        ASSERT_LT(seconds, 90) << "nothing can be done in " << SceneChanger::CurrentSceneName() << " at " << GetStory()
                               << ", " << engine::NameOf(KickStarter::stateHandler()->gameState()) << ", on the way to "
                               << (goal ? goal->ToString() : "nothing");
        Wait(1);
    }
}

void StoryPlayer::ExpectTheRightThings()
{
    // During a cutscene or in a menu, the items and the story's number need not agree yet.
    if (KickStarter::stateHandler()->gameState() != GameState::Normal) return;

    std::vector<int> carried;
    for (const InvItem* item : KickStarter::runtimeInventory()->localItems())
        carried.push_back(item->id);
    EXPECT_EQ(carried, story.at(static_cast<std::size_t>(GetStory())).carried) << "at " << GetStory();
}
