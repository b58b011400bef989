#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

class Objective;
class ObjectiveInstance;
class ObjectiveState;
enum class ObjectiveDisplayType;
enum class ObjectiveStateType;
struct MainData;
struct PlayerData;

/// The objectives that the player has been given. Where players can be switched, some are the player's own.
class RuntimeObjectives : public engine::Component
{
    REFLECT(RuntimeObjectives, engine::Component)

public:
    using ObjectiveInstances = std::vector<std::shared_ptr<ObjectiveInstance>>;
    using CategoryIDs = std::optional<std::vector<int>>; ///< none for all

    ObjectiveInstances playerObjectiveInstances;
    ObjectiveInstances globalObjectiveInstances;

    void OnInitPersistentEngine() { ClearAll(); }

    // --- Progress. What the player doesn't have yet begins with it. ---

    void SetObjectiveState(int objectiveID, int newStateID, bool selectAfter = false);
    /// The last state of that kind.
    void SetObjectiveState(int objectiveID, ObjectiveStateType newStateType, bool selectAfter = false);
    void SetObjectiveState(int objectiveID, int newStateID, int playerID);
    /// Takes it away again, without a word.
    void CancelObjective(int objectiveID);

    // --- What there is; the player's own go first ---

    /// None when the player hasn't been given it.
    ObjectiveInstance* GetObjective(int objectiveID) const { return Find(objectiveID).get(); }
    ObjectiveState* GetObjectiveState(int objectiveID) const;
    ObjectiveState* GetObjectiveState(int objectiveID, int playerID) const;
    ObjectiveInstances GetObjectives(const CategoryIDs& categoryIDs = {}) const;
    ObjectiveInstances GetObjectives(ObjectiveStateType stateType, const CategoryIDs& categoryIDs = {}) const;
    ObjectiveInstances GetObjectives(ObjectiveDisplayType displayType, const CategoryIDs& categoryIDs = {}) const;
    ObjectiveInstances GetSubObjectives(int objectiveID) const;
    ObjectiveInstances GetSubObjectives(int objectiveID, ObjectiveStateType stateType) const;

    // --- Selection ---

    ObjectiveInstance* SelectedObjective() const { return selectedObjectiveInstance.get(); }
    void SetSelectedObjective(std::shared_ptr<ObjectiveInstance> instance);
    void SelectObjective(int objectiveID) { SetSelectedObjective(Find(objectiveID)); }
    void DeselectObjective() { selectedObjectiveInstance = nullptr; }

    // --- Saving ---

    void ClearAll();
    void ClearUniqueToPlayer();
    void SavePlayerObjectives(PlayerData& playerData) const;
    void AssignPlayerObjectives(const PlayerData& playerData);
    void SaveGlobalObjectives(MainData& mainData) const;
    void AssignGlobalObjectives(const MainData& mainData);

protected:
    void OnEnabled() override;

private:
    std::shared_ptr<ObjectiveInstance> selectedObjectiveInstance;

    std::vector<std::pair<int, int>> stepsUnderWay; ///< objectives, and the states to which their parts lead them

    std::shared_ptr<ObjectiveInstance> Find(int objectiveID) const;
    void OnObjectiveUpdate(Objective* objective, ObjectiveState* state);
    void StartSubObjectives(const Objective& objective, int categoryID);
    void UpdateParents(const Objective& objective, ObjectiveStateType ending);
    void Lead(int objectiveID, int stateID);
};

} // namespace Vel
