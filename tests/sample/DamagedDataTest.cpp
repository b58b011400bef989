/*
 * Damages one value in one JSON file of the sample, starts the game with it and taps at random
 * places. Nothing is expected of the game but that it doesn't bring the test program down. File,
 * damage and taps all come from one random generator, seeded for each round, so a seed repeats its
 * round.
 */
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "tests/support/ChangedSample.h"
#include "tests/support/Rounds.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <iostream>
#include <random>

using Json = ChangedSample::Json;
namespace fs = std::filesystem;

/// A maker's slip in one file of the sample game: something left out, or of another kind.
class DamagedDataTest : public testing::Test
{
protected:
    TemporaryFolder folder;
    std::mt19937 random;

    // Gives 0 to count - 1. The count must not be 0, as the subtraction would wrap round to a huge
    // number.
    std::size_t Choose(std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(random); }

    /// Goes down at random, and damages what it comes to. Returns the way there.
    std::string Damage(Json& data)
    {
        if (!data.is_structured() || data.empty()) return {};

        const std::size_t index = Choose(data.size());
        auto place = data.begin();
        std::advance(place, index);
        const std::string step = "/" + (data.is_object() ? place.key() : std::to_string(index));
        // Goes further down four times in five, and otherwise damages the whole object or list.
        // The steps join to a path, such as "/components/0/type is gone".
        if (place->is_structured() && !place->empty() && Choose(5) > 0) return step + Damage(*place);

        switch (Choose(4))
        {
        case 0: *place = nullptr; return step + " is null";
        case 1: *place = "nonsense"; return step + " is \"nonsense\"";
        case 2: *place = -1; return step + " is -1";
        // The text for the step was made earlier, because erasing makes the iterator invalid.
        default: data.erase(place); return step + " is gone";
        }
    }

    /// With this file damaged.
    std::string MakeGame(const fs::path& file)
    {
        Json data = ChangedSample::Read(file);
        const std::string damage = Damage(data);
        ChangedSample::Make(folder.path / "game", file, data);
        return damage;
    }

    void Play(const std::string& scene)
    {
        engine::Application game(
            {.gameFolder = folder.path / "game", .dataFolder = folder.path / "data", .scene = scene, .headless = true});
        // A game that declines to start has passed.
        if (!game.Start()) return;

        for (int tap = 0; tap < 8; ++tap)
        {
            const engine::Vector2 place(static_cast<float>(Choose(1280)), static_cast<float>(Choose(720)));
            // Touching and letting go get a frame each, and 20 more follow, so eight taps make 176
            // frames.
            for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
            {
                engine::input.Report(engine::TouchReport{0, phase, place});
                game.RunFrame(engine::Application::fixedFrame);
            }
            for (int frame = 0; frame < 20; ++frame)
                game.RunFrame(engine::Application::fixedFrame);
        }
    }
};

TEST_F(DamagedDataTest, DoesNotEndTheGame)
{
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator("sample"))
    {
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    }
    // Directories are listed in no fixed order, and a seed must always choose the same file.
    std::ranges::sort(files);

    // SEED sets the first seed, to go straight to a round seen before. Without it, the seeds begin
    // at 0.
    const char* seedText = std::getenv("SEED");
    const int first = seedText ? std::atoi(seedText) : 0;
    for (int seed = first; seed < first + Rounds(10); ++seed)
    {
        random.seed(static_cast<unsigned>(seed));
        const fs::path file = files[Choose(files.size())];
        const bool isScene = file.parent_path().filename() == "scenes";
        // Written and flushed before playing, so that the last line names the culprit if the
        // program dies.
        std::cout << "Seed " << seed << ": " << file.string() << MakeGame(file) << std::endl;
        // A damaged scene is opened itself. For other files, the shore or the room is as good a
        // place to start.
        Play(isScene ? file.stem().string() : Choose(2) ? "shore" : "room");
    }
}
