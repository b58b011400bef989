#include "engine/canvas/Selectable.h"
#include "engine/core/Text.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SettingsManager.h"
#include "tests/sample/StoryPlayer.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// A player who does anything at any moment, and then wants to know how the story ends.
class RandomPlayerTest : public StoryPlayer
{
protected:
    std::vector<std::string> acts;

    void PlayAtRandom(int seed);
    void ExpectNoComplaint() const;

private:
    using enum engine::TouchPhase;
    std::vector<engine::Control> held;

    void Report(engine::InputEvent event) { engine::input.Report(std::move(event)); }
    template <class T>
    const T& Choose(const std::vector<T>& from)
    {
        return from[static_cast<std::size_t>(dice.Range(0, static_cast<int>(from.size())))];
    }

    engine::Vector2 ChoosePlace();
    engine::Control ChooseControl();
    void Act();
    void Tap(int finger, engine::Vector2 place);
    void Drag();
    void Press();
    void Click();
    void ChangeScreen();
};

/// Mostly something that can be used, or else anywhere.
engine::Vector2 RandomPlayerTest::ChoosePlace()
{
    std::vector<std::pair<std::string, engine::Vector2>> places;
    for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
    {
        if (hotspot->IsOn()) places.emplace_back(hotspot->Owner().name, FindPlace(*hotspot));
    }
    for (const engine::Selectable* control : engine::scenes.FindAll<engine::Selectable>())
    {
        if (control->CanBeUsed()) places.emplace_back(control->Owner().name, FindPlace(control->Owner()));
    }
    const engine::Vector2 size(static_cast<float>(engine::Screen::GetWidth()),
                               static_cast<float>(engine::Screen::GetHeight()));
    places.emplace_back("anywhere", engine::Vector2(dice.Value() * size.x, dice.Value() * size.y));
    places.emplace_back("the ground", engine::Vector2(dice.Value() * size.x, size.y * 0.08f));

    const auto& [name, place] = Choose(places);
    acts.back() += " " + name + " (" + engine::ToText(std::round(place.x)) + " " +
                   engine::ToText(std::round(size.y - place.y)) + ")";
    return place;
}

engine::Control RandomPlayerTest::ChooseControl()
{
    using enum engine::Control;
    static const std::vector<engine::Control> known = {
        Escape, Escape, Tab,     Space,   L,        N,           Return,     Up,          Down,        Left,
        Right,  PadUp,  PadDown, PadLeft, PadRight, ButtonSouth, ButtonEast, ButtonStart, LeftStickUp, LeftStickDown};
    if (dice.Range(0, 10) > 0) return Choose(known);
    return engine::Control::None + dice.Range(1, static_cast<int>(Count));
}

void RandomPlayerTest::Tap(int finger, engine::Vector2 place)
{
    Report(engine::TouchReport{finger, Began, place});
    Wait(dice.Range(0.01f, 0.15f));
    Report(engine::TouchReport{finger, dice.Range(0, 20) == 0 ? Canceled : Ended, place});
}

void RandomPlayerTest::Drag()
{
    const engine::Vector2 from = ChoosePlace(), to = ChoosePlace();
    Report(engine::TouchReport{0, Began, from});
    const int steps = dice.Range(1, 12);
    for (int step = 1; step <= steps; ++step)
    {
        Wait(0.03);
        Report(engine::TouchReport{0, Moved, from + (to - from) * (static_cast<float>(step) / steps)});
    }
    Wait(0.03);
    Report(engine::TouchReport{0, Ended, to});
}

void RandomPlayerTest::Press()
{
    const engine::Control control = ChooseControl();
    acts.back() += " " + std::string(engine::NameOf(control));
    Report(engine::ControlChange{control});
    Wait(dice.Range(0.02f, 0.3f));
    if (dice.Range(0, 10) == 0) held.push_back(control);
    else Report(engine::ControlChange{control, 0});
}

void RandomPlayerTest::Click()
{
    const engine::Control button = dice.Range(0, 3) ? engine::Control::MouseLeft : engine::Control::MouseRight;
    Report(engine::PointerMove{ChoosePlace()});
    Wait(dice.Range(0.02f, 0.3f));
    Report(engine::ControlChange{button});
    Wait(0.05);
    Report(engine::ControlChange{button, 0});
}

void RandomPlayerTest::ChangeScreen()
{
    static const std::vector<std::pair<int, int>> sizes = {
        {1280, 720}, {2400, 1080}, {1024, 768}, {720, 1280}, {640, 360}};
    const auto [width, height] = Choose(sizes);
    acts.back() += " " + engine::ToText(width);
    engine::Screen::SetResolution(width, height, false);
    Wait(0.05);
}

void RandomPlayerTest::Act()
{
    struct Kind
    {
        const char* name;
        int weight;
        std::function<void()> act;
    };
    const std::vector<Kind> kinds = {
        {"tap", 30, [&] { Tap(0, ChoosePlace()); }},
        {"double tap", 8,
         [&]
         {
             const engine::Vector2 place = ChoosePlace();
             Tap(0, place);
             Wait(0.05);
             Tap(0, place);
         }},
        {"two fingers", 3,
         [&]
         {
             Report(engine::TouchReport{0, Began, ChoosePlace()});
             Wait(0.05);
             Tap(1, ChoosePlace());
             Wait(0.05);
             Report(engine::TouchReport{0, Ended, ChoosePlace()});
         }},
        {"drag", 6, [&] { Drag(); }},
        {"press", 15, [&] { Press(); }},
        {"click", 10, [&] { Click(); }},
        {"wait", 5, [&] { Wait(dice.Range(0.0f, 6.0f)); }},
        {"screen", 1, [&] { ChangeScreen(); }},
        {"leave the program", 1,
         [&]
         {
             Report(engine::FocusChange{false});
             Report(engine::PauseChange{true});
             Wait(0.3);
             Report(engine::PauseChange{false});
             Report(engine::FocusChange{true});
         }},
        {"start the program", 1, [&] { Start({}, ""); }},
        {"go on", 12, [&] { DoNext(); }},
    };
    int chosen = dice.Range(0, 92);
    const Kind* kind = kinds.data();
    while ((chosen -= kind->weight) >= 0)
        ++kind;

    acts.back() += kind->name;
    kind->act();
    for (const engine::Control control : std::exchange(held, {}))
    {
        if (dice.Range(0, 3)) Report(engine::ControlChange{control, 0});
        else held.push_back(control);
    }
    Wait(dice.Range(0, 3) ? dice.Range(0.0f, 0.4f) : dice.Range(0.0f, 3.0f));
}

void RandomPlayerTest::ExpectNoComplaint() const
{
    for (const std::string& line : log.Lines())
        EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
}

/// Each act has dice of its own, so that it stays the same when others are left out.
void RandomPlayerTest::PlayAtRandom(int seed)
{
    const char* list = std::getenv("ACTS");
    const std::vector<std::string> chosen = engine::Split(list ? list : "", ",");
    const int count = dice.Range(20, 150);
    for (int act = 0; act < count && !HasFailure(); ++act)
    {
        if (list && std::ranges::find(chosen, engine::ToText(act)) == chosen.end()) continue;

        dice.Seed(static_cast<std::uint64_t>(seed) * 1000 + static_cast<std::uint64_t>(act) + 1);
        acts.push_back(engine::ToText(act) + " ");
        Act();
        ExpectNoComplaint();
    }
    for (const engine::Control control : std::exchange(held, {}))
        Report(engine::ControlChange{control, 0});
}

/// A failure prints its seed and what the player did. `SEED=12` begins there, and `ACTS=3,40` leaves out all other
/// acts: so one finds those that matter.
TEST_F(RandomPlayerTest, TheStoryCanAlwaysBePlayedToItsEnd)
{
    const char* first = std::getenv("SEED");
    for (int round = 0; round < Rounds(1) && !HasFailure(); ++round)
    {
        const int seed = (first ? std::atoi(first) : 0) + round;
        SCOPED_TRACE("SEED=" + engine::ToText(seed));
        dice.Seed(static_cast<std::uint64_t>(seed) * 1000);
        acts.clear();
        application.reset();
        log.Clear();
        std::filesystem::remove_all(folder.path / "data");
        Start({}, "");
        KickStarter::settingsManager()->inputMethod =
            dice.Range(0, 2) ? InputMethod::TouchScreen : InputMethod::MouseAndKeyboard;

        PlayAtRandom(seed);
        acts.push_back("--- to the end");
        if (!HasFailure()) PlayToTheEnd();
        ExpectNoComplaint();
        if (HasFailure())
        {
            for (const std::string& act : acts)
                std::cout << act << "\n";
        }
    }
}
