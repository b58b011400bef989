#pragma once
#include "engine/scene/Component.h"
#include "persistence/ScriptData.h"
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class InvInstance;
class InvItem;
class Remember;

/// What the recorders of an object know.
struct AllRememberData
{
    REFLECT_VALUE(AllRememberData, allScriptData)

    std::vector<ScriptData> allScriptData;
};

/// An item that lies in the scene. When it leaves the scene, its stack keeps how the object was left, so that it comes
/// back like that.
class SceneItem : public engine::Component
{
    REFLECT(SceneItem, engine::Component)

public:
    std::shared_ptr<InvInstance> linkedInvInstance; ///< the stack that it stands for

    /// None when there is nothing in the stack.
    InvItem* LinkedInvItem() const;

    /// Gives the copy of a template an ID of its own, by which saves know it.
    void OnSpawn();
    /// Calls back once the object is as it was left, which may take some frames.
    void AssignLinkedInvInstance(std::shared_ptr<InvInstance> invInstance, bool applyRememberData,
                                 std::function<void()> callback = {});
    engine::Routine AssignLinkedInvInstanceCo(std::shared_ptr<InvInstance> invInstance, bool applyRememberData,
                                              std::function<void()> callback = {});
    void SaveRememberDataToLinkedInstance();
    /// But for the one that records the stack itself.
    std::vector<Remember*> GetRemembersToRecord() const;

protected:
    void OnDisabled() override;

private:
    bool hasRuntimeID = false;

    bool IsNumberTaken(int constantID) const;
    void MatchIDs(std::vector<ScriptData>& records);
};

} // namespace Vel
