#pragma once
#include "engine/core/Ref.h"
#include "inventory/InvVar.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Texture;
}

namespace Vel
{

class ObjectiveState;

/// A task for the player, as designed.
class Objective : public engine::Object, public ITranslatable
{
    REFLECT(Objective, engine::Object, ID, title, titleLineID, description, descriptionLineID, perPlayer, texture,
            states, lockStateWhenComplete, lockStateWhenFail, binID, vars)

public:
    int ID = 0;
    std::string title;
    int titleLineID = -1;
    std::string description;
    int descriptionLineID = -1;
    bool perPlayer = false; ///< each player is as far with it as it has come itself
    engine::Ref<engine::Texture> texture;
    std::vector<std::shared_ptr<ObjectiveState>> states; ///< "Started" and "Completed" at first
    // Once it is over, its state stays.
    bool lockStateWhenComplete = true;
    bool lockStateWhenFail = true;
    int binID = 0; ///< the category; negative for none
    InvVars vars;

    Objective();
    /// With an ID that is none of these.
    explicit Objective(const std::vector<int>& usedIDs);

    const std::string& Title();
    /// None when there is no such state.
    ObjectiveState* GetState(int stateID) const;
    int NumStates() const { return static_cast<int>(states.size()); }
    InvVar* GetProperty(int propertyID) const { return InvVar::Find(vars, propertyID); }
    InvVar* GetProperty(const std::string& propertyName) const { return InvVar::Find(vars, propertyName); }
    void RebuildProperties();
    std::string ToString() const;

    /// 0 for the language that it was written in.
    std::string GetTitle(int languageNumber) const;
    std::string GetDescription(int languageNumber) const;

    // Translations: the title, the description, and then the texts of the properties
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    Vel_TextType GetTranslationType(int index) const;
};

} // namespace Vel
