/*
 * Checks by the height of its static window rectangle when the StatusBox shows itself in a running
 * game.
 */
#include "kernel/StatusBox.h"
#include "scripting/Timer.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class StatusBoxTest : public FrameworkTest
{
};

TEST_F(StatusBoxTest, ShowsInARunningGameOnlyWhenAskedAndGrowsWithItsContent)
{
    const engine::Rect original = StatusBox::debugWindowRect;
    settings->showActiveActionLists = DebugWindowDisplays::EditorOnly;
    RunFrame();
    EXPECT_EQ(StatusBox::debugWindowRect, original);

    settings->showActiveActionLists = DebugWindowDisplays::EditorAndBuild;
    RunFrame();
    const float height = StatusBox::debugWindowRect.height;

    const auto timer = std::make_shared<Timer>();
    // A started timer gives the box one more thing to show, so it must be taller than with none.
    KickStarter::variablesManager()->timers = {timer};
    timer->Start();
    RunFrame();
    EXPECT_GT(StatusBox::debugWindowRect.height, height);
    StatusBox::debugWindowRect = original;
}
