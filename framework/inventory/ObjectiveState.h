#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "inventory/ObjectiveStateType.h"
#include "speech/ITranslatable.h"
#include <string>

namespace Vel
{

class ActionListAsset;
enum class Vel_TextType;

/// Which objectives a menu lists.
enum class ObjectiveDisplayType
{
    All,
    ActiveOnly,
    CompleteOnly,
    FailedOnly
};
ENUM_NAMES(ObjectiveDisplayType, All, ActiveOnly, CompleteOnly, FailedOnly)

/// How far the player can be with an objective. The objectives of a category may be parts of it: they can begin with
/// this state, and lead on to another one.
class ObjectiveState : public engine::Object, public ITranslatable
{
    REFLECT(ObjectiveState, engine::Object, ID, label, labelLineID, description, descriptionLineID, stateType,
            actionListOnEnter, autoStartSubObjectives, autoStateIDOnAllSubObsCompletePlusOne,
            autoStateIDOnAnySubObsCompletePlusOne, autoStateIDOnAllSubObsFailPlusOne, autoStateIDOnAnySubObsFailPlusOne,
            linkedCategoryIDPlusOne)

public:
    int ID = 0; ///< unique within the objective
    std::string label;
    int labelLineID = -1;
    std::string description;
    int descriptionLineID = -1;
    ObjectiveStateType stateType = ObjectiveStateType::Active;
    engine::Ref<ActionListAsset> actionListOnEnter;
    bool autoStartSubObjectives = false;
    // The state that follows when sub-objectives end; 0 for none
    int autoStateIDOnAllSubObsCompletePlusOne = 0;
    int autoStateIDOnAnySubObsCompletePlusOne = 0;
    int autoStateIDOnAllSubObsFailPlusOne = 0;
    int autoStateIDOnAnySubObsFailPlusOne = 0;
    int linkedCategoryIDPlusOne = 0; ///< of the sub-objectives; 0 for none

    ObjectiveState() = default;
    ObjectiveState(int ID, std::string label, ObjectiveStateType stateType);

    const std::string& Label();
    // -1 for none
    int LinkedCategoryID() const { return linkedCategoryIDPlusOne - 1; }
    int AutoStateIDOnAllSubObsComplete() const { return autoStateIDOnAllSubObsCompletePlusOne - 1; }
    int AutoStateIDOnAnySubObsComplete() const { return autoStateIDOnAnySubObsCompletePlusOne - 1; }
    int AutoStateIDOnAllSubObsFail() const { return autoStateIDOnAllSubObsFailPlusOne - 1; }
    int AutoStateIDOnAnySubObsFail() const { return autoStateIDOnAnySubObsFailPlusOne - 1; }
    bool DisplayTypeMatches(ObjectiveDisplayType displayType) const;

    std::string GetLabel(int languageNumber) const;
    std::string GetDescription(int languageNumber) const;
    std::string GetStateTypeText(int languageNumber) const;

    // Translations: the label, and then the description
    std::string GetTranslatableString(int index) const override { return index == 0 ? label : description; }
    int GetTranslationID(int index) const override { return index == 0 ? labelLineID : descriptionLineID; }
    Vel_TextType GetTranslationType(int index) const;
};

} // namespace Vel
