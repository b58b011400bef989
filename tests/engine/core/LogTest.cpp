/*
 * Checks the lines that the log prints, and that a LogCapture takes them away from the output
 * while it lives.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>
#include <thread>

using namespace engine;

TEST(Log, PrintsOneLineForEachMessage)
{
    testing::internal::CaptureStdout();
    LogInfo("Started\n");
    // A line break inside a message becomes " / ", which keeps one message on one line.
    LogWarning("No camera\r\nin this scene");
    LogError("");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "Started\nWarning: No camera / in this scene\nError: \n");
}

TEST(Log, CaptureTakesLinesOfAllThreadsAndGivesBackTheOutput)
{
    testing::internal::CaptureStdout();
    {
        LogCapture outer;
        {
            LogCapture inner;
            // The join makes sure that the line has arrived before it is read. The inner capture
            // takes it, so the outer one must not have it.
            std::thread([] { LogWarning("from a thread"); }).join();
            EXPECT_EQ(inner.Lines(), std::vector<std::string>{"Warning: from a thread"});
        }
        LogInfo("later");
        EXPECT_TRUE(outer.Contains("late"));
        EXPECT_FALSE(outer.Contains("thread"));
    }
    LogInfo("last");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "last\n");
}
