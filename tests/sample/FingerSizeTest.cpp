/*
 * Measures whatever can be tapped in the sample's scenes and menus, and expects at least 9 mm both
 * ways on two screens. Controls on a canvas are measured by probing: CheckControls finds a middle
 * and Measure moves away from it until FindTapped gives something else, so what overlaps a control
 * makes it smaller. Hotspots are measured by the bounds of their colliders. The resolution has to
 * be set after each start and before measuring.
 */
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/shapes/Collider2D.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "speech/Conversation.h"
#include "tests/sample/SampleGame.h"
#include <filesystem>
#include <set>

using namespace Vel;

/// Whatever is tapped is as large as a fingertip, on a small phone whose screen measures 6 inches across.
class FingerSizeTest : public SampleGame, public testing::WithParamInterface<std::pair<int, int>>
{
protected:
    static constexpr float fingertip = 9; ///< millimetres

    // Divides the 152.4 mm of the diagonal among its pixels. At 1920 x 1080 the diagonal has about
    // 2203 pixels, so a fingertip needs 131 of them, and at 2400 x 1080 it needs 156.
    static float GetMillimetres(float pixels)
    {
        const float diagonal =
            std::hypot(static_cast<float>(engine::Screen::GetWidth()), static_cast<float>(engine::Screen::GetHeight()));
        return pixels * 6 * 25.4f / diagonal;
    }

    /// What hears a tap at this place.
    static const engine::SceneObject* FindTapped(engine::Vector2 place)
    {
        const auto hits = engine::EventSystem::Raycast(place);
        const engine::SceneObject* object = hits.empty() ? nullptr : hits.front().object.Get();
        // The topmost hit may be just a picture or a text on a button, so its parents are asked
        // until one handles taps. Gives null if none does, or if nothing was hit.
        while (object && !object->GetComponent<engine::PointerDownHandler>() &&
               !object->GetComponent<engine::PointerClickHandler>())
            object = object->GetParent();
        return object;
    }

    static engine::Vector2 FindMiddle(const engine::SceneObject& object)
    {
        const auto* canvas = object.GetComponentInParents<engine::Canvas>();
        // Without a canvas the main camera is used. A canvas without a camera has its corners in
        // screen pixels already, so they are taken as they are.
        const engine::Camera* camera = canvas ? canvas->GetCamera() : engine::Camera::GetMain();
        engine::Vector3 middle = object.transform.GetPosition();
        if (const auto* shape = object.GetComponent<engine::RectTransform>())
        {
            const auto corners = shape->GetWorldCorners();
            // The position of a rectangle is its pivot, which needn't be in the middle, so
            // opposite corners are used.
            middle = (corners[0] + corners[2]) / 2;
        }
        return engine::Vector2(camera ? camera->WorldToScreen(middle) : middle);
    }

    /// How far one can move away from there, this way and back, and still tap the same.
    static float Measure(engine::Vector2 middle, engine::Vector2 way)
    {
        // Counts pixel by pixel, so the way must have length 1. With 60 steps to either side the
        // result is 122 pixels, about 8.4 mm at 1920 x 1080, and too small.
        const engine::SceneObject* tapped = FindTapped(middle);
        float length = 0;
        for (const float direction : {-1.0f, 1.0f})
        {
            // Ends the search on large surfaces. 200 pixels are more than 11 mm on both screens,
            // so the limit can't make a large control fail.
            constexpr int limit = 200;
            int steps = 0;
            while (steps < limit && FindTapped(middle + way * (direction * static_cast<float>(steps + 1))) == tapped)
                ++steps;
            length += static_cast<float>(steps);
        }
        return GetMillimetres(length + 2); // its edges lie between pixels
    }

    void Check(const std::string& name, float width, float height)
    {
        EXPECT_TRUE(width >= fingertip && height >= fingertip)
            << name << ": " << engine::ToText(std::round(width * 10) / 10) << " x "
            << engine::ToText(std::round(height * 10) / 10) << " mm";
    }

    void CheckControls()
    {
        // An object appears once for each of its components, and several may handle taps, so it is
        // remembered to be measured once.
        std::set<const engine::SceneObject*> checked;
        for (const engine::Component* component : engine::scenes.FindAll<engine::Component>())
        {
            const bool hearsTaps = dynamic_cast<const engine::PointerDownHandler*>(component) ||
                                   dynamic_cast<const engine::PointerClickHandler*>(component);
            const auto* control = dynamic_cast<const engine::Selectable*>(component);
            const engine::SceneObject& object = component->Owner();
            // The insertion stands last, so that a component which hears no taps doesn't mark its
            // object as checked.
            if (!hearsTaps || (control && !control->CanBeUsed()) || !checked.insert(&object).second) continue;

            // Of a surface on which things lie, there is enough between them.
            const bool isSurface = object.GetComponentsInChildren<engine::PointerDownHandler>().size() > 1;
            if (isSurface) continue;

            const engine::Vector2 middle = FindMiddle(object);
            if (FindTapped(middle) != &object) continue; // something lies on it
            Check(object.name, Measure(middle, {1, 0}), Measure(middle, {0, 1}));
        }
    }

    void CheckThings()
    {
        const auto height = static_cast<float>(engine::Screen::GetHeight());
        // The camera's size is half the height it shows, so this is pixels per world unit: with a
        // size of 5 and 1080 pixels, 108.
        const float unit = height / (2 * engine::Camera::GetMain()->size);
        for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
        {
            // Every hotspot needs a collider here. Its bounding box counts, so a slanted or hollow
            // shape measures more than its area.
            const engine::Vector3 size = hotspot->GetComponent<engine::Collider2D>()->GetBounds().Size();
            Check(hotspot->Owner().name, GetMillimetres(size.x * unit), GetMillimetres(size.y * unit));
        }
    }
};

TEST_P(FingerSizeTest, EverythingThatIsTappedFitsAFingertip)
{
    Start();
    engine::Screen::SetResolution(GetParam().first, GetParam().second, false);
    for (const auto& file : std::filesystem::directory_iterator("sample/scenes"))
    {
        const std::string scene = file.path().stem();
        SCOPED_TRACE(scene);
        if (scene == "title") continue; // its menu would stay open

        KickStarter::sceneChanger()->ChangeScene(scene, false);
        // Gives the new scene time to settle before anything is measured.
        Run(1.5);
        CheckControls();
        CheckThings();
    }
}

TEST_P(FingerSizeTest, MenusToo)
{
    Start();
    Run(0.5);
    for (int save = 1; save <= 5; ++save) // so that the list has more than one page
    {
        SaveSystem::SaveGame(save);
        Run(0.2);
    }
    Start({}, "title");
    engine::Screen::SetResolution(GetParam().first, GetParam().second, false);
    Run(1.5);
    CheckControls();

    StartPlaying();
    // Set once more, as the program has been started again.
    engine::Screen::SetResolution(GetParam().first, GetParam().second, false);
    for (const int item : {1, 2, 3, 4})
        KickStarter::runtimeInventory()->Add(item);
    // Opens a menu, waits half a second and makes sure that it is on, because a menu that failed
    // to open would leave nothing to measure and pass.
    const auto check = [&](const std::string& menu, const std::function<void()>& open)
    {
        SCOPED_TRACE(menu);
        open();
        Run(0.5);
        EXPECT_TRUE(PlayerMenus::GetMenuWithName(menu)->IsOn());
        CheckControls();
    };
    // Open already while playing, so there is nothing to do. The four items added before give it
    // something to show.
    check("Things", [] {});
    for (const std::string menu : {"Pause", "Save", "Load", "Options", "Picture", "Notebook", "Not saved", "Not loaded",
                                   "Begin anew", "Save over", "The end"})
    {
        check(menu, [&] { PlayerMenus::GetMenuWithName(menu)->TurnOn(); });
        // Closed before the next one opens, as CheckControls skips what is covered by something
        // else.
        PlayerMenus::GetMenuWithName(menu)->TurnOff();
        Run(0.5);
    }
    check("Letter", [] { KickStarter::runtimeDocuments()->OpenDocument(1); });
    PlayerMenus::GetMenuWithName("Letter")->TurnOff();
    Run(0.5);
    check("Conversation", [] { engine::scenes.FindObject("With the gull")->GetComponent<Conversation>()->Interact(); });
}

// Both have the same height and the same 6 inches, so the wider screen has smaller pixels, and
// 1080 of them measure about 63 mm and not 75.
INSTANTIATE_TEST_SUITE_P(Screens, FingerSizeTest, testing::Values(std::pair(1920, 1080), std::pair(2400, 1080)));
