#include "engine/app/Application.h"
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "kernel/SceneChanger.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "tests/support/ChangedSample.h"
#include "tests/support/Rounds.h"
#include "tests/support/TemporaryFolder.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <iostream>
#include <random>

using Json = ChangedSample::Json;
namespace fs = std::filesystem;

/// A maker who changes the length of one list in the data of the sample's puzzles.
class PuzzleListsTest : public testing::Test
{
protected:
    enum class Length
    {
        Empty,
        Shorter,
        Longer
    };
    struct Change
    {
        std::string scene;
        fs::path file;
        Json::json_pointer list;
        Length length;

        std::string Field() const { return list.back(); }
        std::string Text() const
        {
            const char* lengths[] = {"empty", "shorter", "longer"};
            return file.string() + list.to_string() + " is " + lengths[static_cast<int>(length)];
        }
    };

    TemporaryFolder folder;
    std::vector<Change> changes;

    static bool Contains(const std::string& line, const std::string& part)
    {
        return line.find(part) != std::string::npos;
    }

    void FindChanges()
    {
        for (const auto& entry : fs::directory_iterator("sample/scenes"))
        {
            const std::string scene = entry.path().stem();
            const std::size_t before = changes.size();
            FindLists(scene, entry.path(), ChangedSample::Read(entry.path()), Json::json_pointer());
            const fs::path assets = fs::path("sample/assets/puzzles") / scene;
            if (changes.size() == before || !fs::exists(assets)) continue;
            for (const auto& asset : fs::directory_iterator(assets))
                FindLists(scene, asset.path(), ChangedSample::Read(asset.path()), Json::json_pointer());
        }
        std::ranges::sort(changes, {}, &Change::Text);
        std::ranges::shuffle(changes, std::mt19937(1));
    }

    void FindLists(const std::string& scene, const fs::path& file, const Json& data, const Json::json_pointer& place)
    {
        const engine::Type* type =
            data.is_object() && data.contains("type") ? engine::Type::Find(data["type"].get<std::string>()) : nullptr;
        if (type && type->GetName().starts_with("Tinmoor2.MiniGames."))
        {
            FindLists(scene, file, data, place, *type);
            return;
        }
        if (!data.is_structured()) return;
        for (const auto& [key, value] : data.items())
            FindLists(scene, file, value, data.is_array() ? place / std::stoul(key) : place / key);
    }

    void FindLists(const std::string& scene, const fs::path& file, const Json& record, const Json::json_pointer& place,
                   const engine::Type& type)
    {
        for (const auto& [name, value] : record.items())
        {
            const engine::Field* field = type.FindField(name);
            if (!field || field->type->kind != engine::Kind::List) continue;

            for (const Length length : {Length::Empty, Length::Shorter, Length::Longer})
                changes.push_back({scene, file, place / name, length});
            if (field->type->element->kind != engine::Kind::Value) continue;
            for (std::size_t index = 0; index < value.size(); ++index)
                FindLists(scene, file, value[index], place / name / index, field->type->element->type());
        }
    }

    void MakeGame(const Change& change) const
    {
        Json data = ChangedSample::Read(change.file);
        Json& list = data[change.list];
        if (change.length == Length::Empty) list = Json::array();
        if (change.length == Length::Shorter && !list.empty()) list.erase(list.size() - 1);
        if (change.length == Length::Longer && !list.empty()) list.push_back(Json(list.back()));
        ChangedSample::Make(folder.path / "game", change.file, data);
    }

    static void Run(engine::Application& game, int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
            game.RunFrame(engine::Application::fixedFrame);
    }

    static void TapAnything(engine::Application& game, const engine::SceneObject& closeUp)
    {
        const auto targets = closeUp.GetComponentsInChildren<engine::PointerDownHandler>();
        if (targets.empty()) return;
        const int chosen = engine::random.Range(0, static_cast<int>(targets.size()));
        const auto* target = dynamic_cast<engine::Component*>(targets[static_cast<std::size_t>(chosen)]);
        const engine::Vector2 place(engine::Camera::GetMain()->WorldToScreen(target->GetTransform().GetPosition()));
        for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
        {
            engine::input.Report(engine::TouchReport{0, phase, place});
            Run(game, 1);
        }
        Run(game, 20);
    }

    /// Once all is at rest. Where it is solved, only the way back is left.
    static bool CanGoOn(engine::Application& game, const engine::SceneObject& closeUp)
    {
        Run(game, 240);
        const Vel::GVar* isSolved = Vel::GlobalVariables::GetVariable(Vel::SceneChanger::CurrentSceneName());
        if (isSolved->BooleanValue()) return true;

        const auto controls = closeUp.GetComponentsInChildren<engine::Selectable>();
        return controls.empty() || std::ranges::any_of(controls, &engine::Selectable::isInteractable);
    }

    void Play(const Change& change) const
    {
        engine::LogCapture log;
        engine::Application game({.gameFolder = folder.path / "game",
                                  .dataFolder = folder.path / "data",
                                  .scene = change.scene,
                                  .headless = true});
        ASSERT_TRUE(game.Start());
        engine::random.Seed(1);
        Run(game, 20);
        const engine::SceneObject& closeUp = *engine::scenes.FindObject("CloseUp");
        for (int tap = 0; tap < 25; ++tap)
            TapAnything(game, closeUp);

        const auto controllers = closeUp.GetComponents<engine::Component>();
        const bool isPlayed = std::ranges::all_of(
            controllers, [](const auto* component)
            { return component->IsEnabled() || !component->GetType().GetName().starts_with("Tinmoor2.MiniGames."); });
        const std::vector<std::string> lines = log.Lines();
        const bool isTold =
            std::ranges::any_of(lines, [&](const std::string& line)
                                { return Contains(line, "stays disabled") && Contains(line, change.Field()); });
        EXPECT_TRUE(isPlayed || isTold) << testing::PrintToString(lines);
        const bool isFlawTold = std::ranges::any_of(lines, [](const std::string& line)
                                                    { return Contains(line, "can't be solved as it should"); });
        EXPECT_TRUE(!isPlayed || isFlawTold || CanGoOn(game, closeUp)) << "it refuses taps for ever";
        if (std::getenv("SHOW_MESSAGES") && !isPlayed)
        {
            for (const std::string& line : lines)
                if (Contains(line, "stays disabled")) std::cout << "  " << line << std::endl;
        }
        if (std::getenv("SHOW_MESSAGES") && isPlayed) std::cout << "  is played" << std::endl;
    }
};

/// ROUNDS=30 tries them all, SEED=12 begins with the twelfth.
TEST_F(PuzzleListsTest, ChangedOnesArePlayedOrTold)
{
    FindChanges();
    ASSERT_GT(changes.size(), 300u);

    const std::size_t first = static_cast<std::size_t>(FirstSeed());
    const std::size_t end = std::min(changes.size(), first + static_cast<std::size_t>(Rounds(20)));
    for (std::size_t index = first; index < end; ++index)
    {
        SCOPED_TRACE(changes[index].Text());
        std::cout << index << ": " << changes[index].Text() << std::endl;
        MakeGame(changes[index]);
        Play(changes[index]);
    }
}

namespace
{

/// The first one with this field, wherever it is.
Json* FindRecord(Json& data, const std::string& field)
{
    if (data.is_object() && data.contains(field)) return &data;
    if (!data.is_structured()) return nullptr;
    for (Json& value : data)
    {
        if (Json* found = FindRecord(value, field)) return found;
    }
    return nullptr;
}

} // namespace

TEST_F(PuzzleListsTest, WhatNobodyCanSolveIsTold)
{
    struct Flaw
    {
        std::string scene;
        std::string asset; ///< none for the scene itself
        std::string field;
        Json value;
        std::string told = field;
        std::string beside = field; ///< another one of the record
    };
    const std::vector<Flaw> flaws = {
        {"water", "water", "WaterFillingStartValues", {4, 0, 3}, "WaterFillingModels[0]"},
        {"water", "water", "WaterFillingStartValues", {2, 2, 2}, "WaterFillingModels[0]"},
        {"tiles", "tiles", "TilesRotations", {360, 90, 270, 180}},
        {"map", "map", "CorrectFragmentRotation", 45, "CorrectFragmentRotation", "FragmentsSprite"},
        {"map", "map", "RotationStep", 0, "CorrectFragmentRotation", "FragmentsSprite"},
        {"figures", "figures", "TilesPerFigureCount", 3},
        {"figures", "figures", "TilesPerFigureCount", 0},
        {"crane", "crane", "CorrectSequence", Json::array({0, 9})},
        {"instruments", "", "_correctSequence", Json::array({"Wrench", "Battery"})},
        {"orbit", "orbits", "correctBallType", "TypeC", "OrbitModels"},
        {"guess", "guess", "GuessItemType", "White", "ReferenceItemModels"},
        {"totem", "totem", "StartTotemComposition",
         Json::array({{{"BlockType", "Fish"}}, {{"BlockType", "Fish"}}, {{"BlockType", "Bird"}}})},
        {"candy-machine", "", "_correctCode", "313"},
        {"candy-machine", "", "_correctCode", ""},
        {"lever", "lever", "LeverModels", Json::array()},
        {"lighthouse", "", "_correctAnswersForWin", 4},
        {"memory", "memory", "TileType", "Ten", "Tilemodels"},
        {"memory", "", "_tileTypeCount", 0, "_tileTypeCount", "_memoryTiles"},
        {"maze", "stage1", "BeadsCount", 99},
        {"frames", "", "_neighbourFrames", Json::array({"Frame 2", "Frame 3", "Frame 5"}), "DarkFramesModels"},
        {"frames", "frames", "DarkFrames", Json::array()},
        {"bulletin", "bulletin", "BulletinThemeType", "Medium", "TagModels"},
        {"glasses", "", "_correctOccupiedPlaces", 5, "GlassesStandModels"},
        {"glasses", "", "_maxPlaces", 2},
        {"stickers", "stickers", "IsFormulaResult", false, "StickerModels"},
        {"story", "", "_correctOrderNumber", 7},
        {"flowers", "flowers", "BeesColors", {"Red", "Red", "Red", "Blue", "Blue", "Green"}},
    };
    for (const Flaw& flaw : flaws)
    {
        SCOPED_TRACE(flaw.scene + ": " + flaw.field + " is " + flaw.value.dump());
        const fs::path file = flaw.asset.empty() ? "sample/scenes/" + flaw.scene + ".json"
                                                 : "sample/assets/puzzles/" + flaw.scene + "/" + flaw.asset + ".json";
        Json data = ChangedSample::Read(file);
        ASSERT_TRUE(FindRecord(data, flaw.beside));
        (*FindRecord(data, flaw.beside))[flaw.field] = flaw.value;
        ChangedSample::Make(folder.path / "game", file, data);

        const engine::LogCapture log;
        engine::Application game({.gameFolder = folder.path / "game",
                                  .dataFolder = folder.path / "data",
                                  .scene = flaw.scene,
                                  .headless = true});
        ASSERT_TRUE(game.Start());
        Run(game, 2);
        const std::vector<std::string> lines = log.Lines();
        EXPECT_EQ(std::ranges::count_if(
                      lines, [&](const std::string& line)
                      { return Contains(line, "can't be solved as it should") && Contains(line, flaw.told); }),
                  1)
            << testing::PrintToString(lines);
    }
}
