#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

/// One run of a list asset, on an object of its own that ends with it.
class RuntimeActionList : public ActionList
{
    REFLECT(RuntimeActionList, ActionList, assetSource)

public:
    engine::Ref<ActionListAsset> assetSource;
    bool isHeld = false; ///< by a conversation, after which it goes on

    void DownloadActions(ActionListAsset& asset, Conversation* endConversation, int index, bool doSkip,
                         bool addToSkipQueue, bool dontRun = false);
    /// Once nobody holds it.
    void DestroySelf();
    // It holds while the scene changes, or ends.

    void OnBeforeChangeScene();
    void OnAfterChangeScene() { isChangingScene = false; }
    void Kill() override;

protected:
    void BeginActionList(int index, bool addToSkipQueue) override;
    void ReturnLastResultToSource(int output, int index) override;
    void FinishPause() override;
    void PrintActionComment(const Action& action) const override;
    bool AddResumeToManager(int startIndex) override;
    std::shared_ptr<ActiveList> FindRecord() const override;
    bool RunsWhilePaused() const override;

private:
    bool SurvivesSceneChanges() const;
};

} // namespace Vel
