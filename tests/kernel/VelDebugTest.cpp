/*
 * Checks the debug logger: which levels the setting lets through, what listeners hear and may
 * change, and how a message names its origin. The fixture provides just an EventManager and
 * settings through KickStarter, and log captures show what was written.
 */
#include "kernel/VelDebug.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "tests/support/SceneTest.h"
#include <thread>

using namespace Vel;

class VelDebugTest : public SceneTest
{
protected:
    engine::Ref<SettingsManager> settings;

    void SetUp() override
    {
        SceneTest::SetUp();
        KickStarter::SetGameEngine(&Add<EventManager>().Owner());
        settings = &engine::resources.Create<SettingsManager>();
        KickStarter::SetSettingsManager(settings);
    }

    // The listeners are static, so one left here would go on rewriting the messages of later
    // tests.
    void TearDown() override { EventManager::OnDebugLog.Clear(); }
};

TEST_F(VelDebugTest, TheSettingSilencesLevelsButListenersHearAll)
{
    struct Case
    {
        ShowDebugLogs setting;
        std::vector<std::string> shown;
    };
    const Case cases[] = {
        {ShowDebugLogs::Always, {"info", "Warning: warning", "Error: error"}},
        {ShowDebugLogs::OnlyWarningsOrErrors, {"Warning: warning", "Error: error"}},
        {ShowDebugLogs::Never, {}},
    };
    // Static so that the listener, a lambda without captures, can reach them; each case sets them
    // back to 0.
    static int heard;
    static int heardAsShown;
    EventManager::OnDebugLog.Add(+[](const std::string& message, DebugLogType, const engine::Object*, bool isDisplayed)
                                 {
                                     heard++;
                                     heardAsShown += isDisplayed;
                                     // The returned text is what gets logged, so the message is
                                     // handed back unchanged.
                                     return message;
                                 });
    for (const Case& test : cases)
    {
        SCOPED_TRACE(engine::NameOf(test.setting));
        settings->showDebugLogs = test.setting;
        heard = heardAsShown = 0;

        const auto tell = []
        {
            VelDebug::Log("info");
            VelDebug::LogWarning("warning");
            VelDebug::LogError("error");
        };
        engine::LogCapture log;
        tell();

        std::vector<std::string> expected;
        for (const std::string& line : test.shown)
            expected.push_back(line + " /  -> Vel debug logger");
        EXPECT_EQ(log.Lines(), expected);
        log.Clear();
        // Joined at once, so the lines are complete before they are compared.
        std::thread(tell).join();
        EXPECT_EQ(log.Lines(), expected) << "from another thread";
        // The three messages were sent twice, yet 3 were heard: those from the other thread are
        // written to the log without passing the listeners.
        EXPECT_EQ(heard, 3);
        EXPECT_EQ(heardAsShown, static_cast<int>(expected.size()));
    }
}

TEST_F(VelDebugTest, AListenerCanPutAnotherMessageInItsPlace)
{
    EventManager::OnDebugLog.Add(+[](const std::string&, DebugLogType, const engine::Object*, bool)
                                 { return std::string("changed"); });
    engine::LogCapture log;
    VelDebug::Log("original", &AddObject("Door"));
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"changed /  -> Vel debug logger [Door]"});
}

TEST_F(VelDebugTest, SaysWhichStepOfWhichListAMessageComesFrom)
{
    auto& list = Add<ActionList>("Opening");
    const auto first = std::make_shared<Action>();
    const auto second = std::make_shared<Action>();
    list.actions = {first};
    EXPECT_EQ(VelDebug::GetActionListSuffix(&list, first.get()), "\n(From Action #0 in ActionList 'Opening')");
    // The second action is not in the list and so has no number; the suffix falls back on the
    // action's own name.
    EXPECT_EQ(VelDebug::GetActionListSuffix(&list, second.get()), "\n(From Action 'Custom: Untitled')");
    EXPECT_EQ(VelDebug::GetActionListSuffix(&list, nullptr), "");
}
