/*
 * Plays the game with input drawn from a seed and looks for warnings and errors in the log.
 * StartAtRandom() clears away the last run and starts the game; PlayAtRandom() then seeds the dice
 * for each act, and Act() draws a kind by weight and carries it out through the helpers, which
 * report input and wait. The helpers append details to the last entry of acts, so PlayAtRandom()
 * must add that entry before Act() runs.
 */
#include "tests/sample/RandomPlayer.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Text.h"
#include "engine/graphics/Screen.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SettingsManager.h"

using namespace Vel;

/// Mostly something that can be used, or else anywhere.
engine::Vector2 RandomPlayer::ChoosePlace()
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
    // A strip near the lower edge, at 57.6 on a screen 720 high. This entry and the one before are
    // added every time, so Choose() never gets an empty list.
    places.emplace_back("the ground", engine::Vector2(dice.Value() * size.x, size.y * 0.08f));

    const auto& [name, place] = Choose(places);
    // Written with y from the top, as in the play scripts: 230 on a screen 720 high becomes 490.
    acts.back() += " " + name + " (" + engine::ToText(std::round(place.x)) + " " +
                   engine::ToText(std::round(size.y - place.y)) + ")";
    return place;
}

engine::Control RandomPlayer::ChooseControl()
{
    using enum engine::Control;
    // Escape is listed twice, so it comes up 2 times in 20 and each of the others once.
    static const std::vector<engine::Control> known = {
        Escape, Escape, Tab,     Space,   L,        N,           Return,     Up,          Down,        Left,
        Right,  PadUp,  PadDown, PadLeft, PadRight, ButtonSouth, ButtonEast, ButtonStart, LeftStickUp, LeftStickDown};
    // Range() leaves out its upper end for whole numbers, as Choose() relies on, so the list is
    // used 9 times in 10. Otherwise the choice starts one above None and stops before Count.
    if (dice.Range(0, 10) > 0) return Choose(known);
    return engine::Control::None + dice.Range(1, static_cast<int>(Count));
}

void RandomPlayer::Tap(int finger, engine::Vector2 place)
{
    Report(engine::TouchReport{finger, Began, place});
    Wait(dice.Range(0.01f, 0.15f));
    Report(engine::TouchReport{finger, dice.Range(0, 20) == 0 ? Canceled : Ended, place});
}

void RandomPlayer::Drag()
{
    const engine::Vector2 from = ChoosePlace(), to = ChoosePlace();
    Report(engine::TouchReport{0, Began, from});
    const int steps = dice.Range(1, 12);
    for (int step = 1; step <= steps; ++step)
    {
        Wait(0.03);
        // The cast keeps the fraction: with 4 steps the finger is at 0.25, 0.5, 0.75 and 1 of the
        // way.
        Report(engine::TouchReport{0, Moved, from + (to - from) * (static_cast<float>(step) / steps)});
    }
    Wait(0.03);
    Report(engine::TouchReport{0, Ended, to});
}

void RandomPlayer::Press()
{
    const engine::Control control = ChooseControl();
    acts.back() += " " + std::string(engine::NameOf(control));
    Report(engine::ControlChange{control});
    Wait(dice.Range(0.02f, 0.3f));
    // One press in 10 stays down beyond this method; Act() or the end of PlayAtRandom() lets go of
    // it.
    if (dice.Range(0, 10) == 0) held.push_back(control);
    else Report(engine::ControlChange{control, 0});
}

void RandomPlayer::Click()
{
    const engine::Control button = dice.Range(0, 3) ? engine::Control::MouseLeft : engine::Control::MouseRight;
    Report(engine::PointerMove{ChoosePlace()});
    Wait(dice.Range(0.02f, 0.3f));
    Report(engine::ControlChange{button});
    Wait(0.05);
    Report(engine::ControlChange{button, 0});
}

void RandomPlayer::ChangeScreen()
{
    static const std::vector<std::pair<int, int>> sizes = {
        {1280, 720}, {2400, 1080}, {1024, 768}, {720, 1280}, {640, 360}};
    const auto [width, height] = Choose(sizes);
    // No two sizes share a width, so the width alone tells which one it was.
    acts.back() += " " + engine::ToText(width);
    engine::Screen::SetResolution(width, height, false);
    Wait(0.05);
}

void RandomPlayer::Act()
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
             // Finger 0 stays down while finger 1 taps, and lifts at a newly chosen place.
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
    // The weights add up to 92, and this bound must change with them: a higher one could run past
    // the last kind, a lower one would make the last kinds rarer. A draw of 35 leaves 5 after the
    // 30 of "tap", and 5 - 8 = -3 stops at "double tap".
    int chosen = dice.Range(0, 92);
    const Kind* kind = kinds.data();
    while ((chosen -= kind->weight) >= 0)
        ++kind;

    // Noted before the act runs, so that the details follow the name and a failure midway still
    // shows what was going on.
    acts.back() += kind->name;
    kind->act();
    // held is emptied first, so that controls which stay down can go back in during the loop. Each
    // is released 2 times in 3, even one pressed in this very act.
    for (const engine::Control control : std::exchange(held, {}))
    {
        if (dice.Range(0, 3)) Report(engine::ControlChange{control, 0});
        else held.push_back(control);
    }
    Wait(dice.Range(0, 3) ? dice.Range(0.0f, 0.4f) : dice.Range(0.0f, 3.0f));
}

void RandomPlayer::ExpectNoComplaint() const
{
    for (const std::string& line : log.Lines())
        EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
}

void RandomPlayer::PrintActsOfFailure() const
{
    // Each line starts with the act's number, which is what ACTS takes.
    if (!HasFailure()) return;
    for (const std::string& act : acts)
        std::cout << act << "\n";
}

void RandomPlayer::StartAtRandom(int seed)
{
    // With seed 7 the start uses 7000, act 0 uses 7001 and act 998 uses 7999, so up to 999 acts
    // share no dice with the next seed.
    dice.Seed(static_cast<std::uint64_t>(seed) * 1000);
    acts.clear();
    // The old game goes before the log and the data folder are cleared, so that it can't add to
    // either afterwards.
    application.reset();
    log.Clear();
    std::filesystem::remove_all(folder.path / "data");
    Start({}, "");
    KickStarter::settingsManager()->inputMethod =
        dice.Range(0, 2) ? InputMethod::TouchScreen : InputMethod::MouseAndKeyboard;
}

/// Each act has dice of its own, so that it stays the same when others are left out.
void RandomPlayer::PlayAtRandom(int seed, int count)
{
    // ACTS=3,17 plays only those two acts; without the variable all are played.
    const char* list = std::getenv("ACTS");
    const std::vector<std::string> chosen = engine::Split(list ? list : "", ",");
    for (int act = 0; act < count && !HasFailure(); ++act)
    {
        if (list && std::ranges::find(chosen, engine::ToText(act)) == chosen.end()) continue;

        dice.Seed(static_cast<std::uint64_t>(seed) * 1000 + static_cast<std::uint64_t>(act) + 1);
        acts.push_back(engine::ToText(act) + " ");
        Act();
        ExpectNoComplaint();
    }
    // Lets go of what is still down, so that nothing stays pressed after the last act.
    for (const engine::Control control : std::exchange(held, {}))
        Report(engine::ControlChange{control, 0});
}
