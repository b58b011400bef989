#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

enum class LoadingGame;

/// One run of a list asset, on an object of its own that ends with it.
class RuntimeActionList : public ActionList
{
    REFLECT(RuntimeActionList, ActionList, assetSource)

public:
    engine::Ref<ActionListAsset> assetSource;

    void DownloadActions(ActionListAsset& asset, Conversation* endConversation, int index, bool doSkip,
                         bool addToSkipQueue, bool dontRun = false);
    void DestroySelf();
    /// The next scene could not be opened.
    void OnStayInScene() { isChangingScene = false; }
    void Kill() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    void BeginActionList(int index, bool addToSkipQueue) override;
    void ReturnLastResultToSource(int output, int index) override;
    void FinishPause() override;
    void PrintActionComment(const Action& action) const override;
    bool AddResumeToManager(int startIndex) override;
    bool RunsWhilePaused() const override;

private:
    bool SurvivesSceneChanges() const;
    void OnBeforeChangeScene(const std::string& nextSceneName);
    void OnAfterChangeScene(LoadingGame loadingGame);
};

} // namespace Vel
