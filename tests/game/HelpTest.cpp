/*
 * Checks the help text of the command line by looking for parts of it. Each question gives
 * arguments and the pieces their help must contain. Exceptions follow: what belongs to one name
 * must not turn up under another, and an unknown name gets no help at all.
 */
#include "engine/app/CommandLine.h"
#include <gtest/gtest.h>

/// What `--help` tells makers.
TEST(HelpTest, NamesAllThatDataCanName)
{
    struct Question
    {
        std::vector<std::string> arguments;
        // The space at the front of some keeps them from matching the end of a longer name.
        std::vector<std::string> answers;
    };
    const Question questions[] = {
        {{"--help"}, {" MenuButton", " MenuLabel", " EventHotspotSelect", " FlagsPuzzleStartEvent", " ActionSpeech"}},
        {{"--help", "MenuElement"}, {"Kinds of MenuElement", " MenuButton"}},
        {{"--help", "EventBase"}, {"Kinds of EventBase", " EventHotspotSelect"}},
        {{"--help", "SendEvent"}, {"FlagsPuzzleEvents", "FlagsPuzzleStartEvent"}},
        {{"--help", "Button"}, {"engine.Button", "Vel.Button"}},
        {{"--help", "MenuManager"}, {"a later one lies in front"}},
        {{"--help", "ActionInventoryCheck"}, {"the first counts when the condition holds"}},
        {{"--help", "ActionObjectiveCheck"}, {"one for each of its 'states'"}},
        {{"--help", "ActionObjectiveCheckType"}, {"not started, Active, Complete, Fail"}},
    };
    for (const auto& [arguments, answers] : questions)
    {
        // Missing help becomes an empty text, so each answer is reported as not found instead of
        // the access failing.
        const std::string help = engine::CommandLine(arguments).GetHelp().value_or("");
        for (const std::string& answer : answers)
            EXPECT_NE(help.find(answer), std::string::npos) << arguments.back() << ": " << answer << "\n" << help;
    }
    EXPECT_EQ(engine::CommandLine({"--help", "ActionObjectiveCheckType"}).GetHelp()->find("'states'"),
              std::string::npos);
    // A misspelt name yields no value, which is not the same as an empty text.
    EXPECT_FALSE(engine::CommandLine({"--help", "Buton"}).GetHelp());
}
