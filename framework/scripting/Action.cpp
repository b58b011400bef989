/*
 * Gives the steps of a script their common ground: default running and skipping, the outputs that
 * lead onward, messages, and the means to fill fields from parameters. In the base, AssignValues
 * with parameters just calls the plain one, and Skip calls Run. The Assign functions share a
 * pattern: a parameter that is found and of a fitting type supplies the value, and as a rule the
 * step's own field comes back otherwise. Scene objects and components are also sought by constant
 * ID, ahead of the direct reference.
 */
#include "scripting/Action.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/SceneItem.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionsManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"
#include <algorithm>

REGISTER_TYPE(Vel::Action)

namespace Vel
{
namespace
{

engine::TypeHelp::Description Describe(const engine::Object& example)
{
    const auto& step = static_cast<const Action&>(example);
    // A default step lends its title for comparison, so a type that has not set its own gets no
    // description.
    if (step.Title() == Action().title) return {}; // for others to derive from

    const std::string description = step.Description().empty() ? "" : ". " + step.Description();
    return {std::string(engine::NameOf(step.Category())), step.Title() + description};
}

// The comma expression registers the kind while static objects are set up; the bool exists only to
// give that call a place to run.
const bool isDescribed = (engine::TypeHelp::AddKind("Steps of scripts", &Action::StaticType, Describe), true);

} // namespace

// --- Running ---

void Action::AssignParentList(ActionList* /*actionList*/) {}

void Action::AssignValues(const ActionParameters& /*parameters*/)
{
    AssignValues();
}

void Action::AssignValues() {}

// Moves the separate ending fields into the endings list, once. The marker -99 in skipAction shows
// that it is done, so a list emptied later is not filled from those fields again. A step that
// already has endings is left as it is.
void Action::Upgrade()
{
    constexpr int converted = -99;
    if (skipAction == converted || !endings.empty()) return;

    endings = {ActionEnd(endAction, skipAction, skipActionActual, linkedCutscene, linkedAsset)};
    skipAction = converted;
}

float Action::Run()
{
    return 0;
}

// By default a skipped step still has its full effect; only the number that Run returns is
// dropped.
void Action::Skip()
{
    Run();
}

// A step with endings takes the first, however many there are; -1 stands for having none.
int Action::GetNextOutputIndex()
{
    return endings.empty() ? -1 : 0;
}

void Action::SetLastResult(int output)
{
    lastRunOutput = output;
}

void Action::Reset(ActionList* /*actionList*/)
{
    isRunning = false;
}

// --- Outputs ---

void Action::SetOutputs(const std::vector<ActionEnd>& actionEnds)
{
    endings = actionEnds;
    const int count = static_cast<int>(actionEnds.size());
    // Surplus endings are kept and only reported: three for a step with two sockets are all
    // stored, with a warning.
    if (count > NumSockets())
    {
        LogWarning("Ending mismatch - setting " + std::to_string(count) + " outputs for Action, but only " +
                   std::to_string(NumSockets()) + " are supported");
    }
}

ActionEnd Action::GenerateActionEnd(ResultAction resultAction, ActionListAsset* linkedAsset, Cutscene* linkedCutscene,
                                    int skipAction, Action* skipActionActual,
                                    const std::vector<std::shared_ptr<Action>>& actions)
{
    ActionEnd end;
    end.resultAction = resultAction;
    end.linkedAsset = linkedAsset;
    end.linkedCutscene = linkedCutscene;
    if (resultAction != ResultAction::Skip) return end;

    end.skipActionActual = skipActionActual;
    const auto target = std::ranges::find(actions, skipActionActual, &std::shared_ptr<Action>::get);
    // The target's place in the list outranks the number passed in: the third of the actions gives
    // 2, even with skipAction at 5. With no target, or one that is not in the list, the number
    // stands, except that -1 becomes 0.
    if (skipActionActual && target != actions.end()) end.skipAction = static_cast<int>(target - actions.begin());
    else end.skipAction = skipAction == -1 ? 0 : skipAction;
    return end;
}

LocalVariables* Action::LocalVariablesOf(const ActionList* actionList)
{
    // Variables tied to the list's own object come first; without a list or such variables, those
    // from KickStarter serve.
    LocalVariables* found =
        actionList ? EngineVersionHandler::GetLocalVariablesOfSceneObject(&actionList->Owner()) : nullptr;
    return found ? found : KickStarter::localVariables();
}

std::string Action::ExpandName(const std::string& name, const LocalVariables* localVariables,
                               const ActionParameters& parameters)
{
    return AdvGame::ConvertTokens(name, Options::GetLanguage(), localVariables, parameters);
}

bool Action::IsDriven(const engine::Component* component)
{
    return KickStarter::stateHandler()->Drives(component);
}

// --- Messages ---

void Action::PrintComment(const ActionList* actionList, const ActionListAsset* actionListAsset) const
{
    if (!actionList || comment.empty()) return;

    const auto& steps = actionList->actions;
    // The place counts from 0. For a step that is not in this list it equals the number of steps,
    // as find then gives the end.
    const auto place = std::ranges::find(steps, this, &std::shared_ptr<Action>::get) - steps.begin();
    const std::string label = KickStarter::actionsManager()->GetActionTypeLabel(this);

    std::string text = AdvGame::ConvertTokens(comment, Options::GetLanguage(), nullptr, actionList->GetParameters()) +
                       "\n(From Action '(" + std::to_string(place) + ") " + label;
    if (actionListAsset) Log(text + "' in ActionList asset '" + actionListAsset->name + "')", actionListAsset);
    else Log(text + "' in ActionList '" + actionList->GetName() + "')", actionList);
}

void Action::Log(const std::string& message, const engine::Object* context)
{
    VelDebug::Log(message, context);
}

void Action::LogWarning(const std::string& message, const engine::Object* context)
{
    VelDebug::LogWarning(message, context);
}

void Action::LogError(const std::string& message, const engine::Object* context)
{
    VelDebug::LogError(message, context);
}

std::shared_ptr<Action> Action::CreateNew(const std::string& className)
{
    return engine::CreateByName<Action>(className == "ActionEvent" ? "Vel.ActionEvent" : className);
}

// --- Values from parameters ---

ActionParameter* Action::GetParameterWithID(const ActionParameters& parameters, int id)
{
    // A negative ID means that the field is not tied to a parameter, so the list is not searched.
    return id < 0 ? nullptr : ActionList::GetParameter(id, parameters);
}

namespace
{

/// The parameter, when it is of one of these types.
const ActionParameter* Find(const ActionParameters& parameters, int id, std::initializer_list<ParameterType> types)
{
    const ActionParameter* parameter = Action::GetParameterWithID(parameters, id);
    // A parameter of the wrong type counts as not found, which makes the callers fall back on
    // their field.
    return parameter && std::ranges::find(types, parameter->parameterType) != types.end() ? parameter : nullptr;
}

} // namespace

int Action::AssignInteger(const ActionParameters& parameters, int parameterID, int field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Integer, ParameterType::PopUp});
    return parameter ? parameter->intValue : field;
}

bool Action::AssignBoolean(const ActionParameters& parameters, int parameterID, bool field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Boolean});
    // Booleans travel in intValue, and 1 alone is true: a 2 gives false, not the field.
    return parameter ? parameter->intValue == 1 : field;
}

float Action::AssignFloat(const ActionParameters& parameters, int parameterID, float field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Float});
    return parameter ? parameter->floatValue : field;
}

engine::Vector3 Action::AssignVector3(const ActionParameters& parameters, int parameterID, const engine::Vector3& field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Vector3});
    return parameter ? parameter->vector3Value : field;
}

std::string Action::AssignString(const ActionParameters& parameters, int parameterID, const std::string& field)
{
    const ActionParameter* parameter = GetParameterWithID(parameters, parameterID);
    if (!parameter) return field;

    const InventoryManager* inventory = KickStarter::inventoryManager();
    // For an item, document or objective the text is its name, looked up by ID. An ID that finds
    // nothing gives back the field, as do types that have no text here.
    switch (parameter->parameterType)
    {
    case ParameterType::String: return parameter->stringValue;
    case ParameterType::PopUp: return parameter->GetValueAsString();
    case ParameterType::InventoryItem:
    {
        const InvItem* item = inventory->GetItem(parameter->intValue);
        return item ? item->GetLabel(Options::GetLanguage()) : field;
    }
    case ParameterType::Document:
    {
        const Document* document = inventory->GetDocument(parameter->intValue);
        return document ? document->GetTitleText(0) : field;
    }
    case ParameterType::Objective:
    {
        const Objective* objective = inventory->GetObjective(parameter->intValue);
        return objective ? objective->GetTitle(0) : field;
    }
    default: return field;
    }
}

int Action::AssignVariableID(const ActionParameters& parameters, int parameterID, int field)
{
    const auto* parameter =
        Find(parameters, parameterID,
             {ParameterType::GlobalVariable, ParameterType::LocalVariable, ParameterType::ComponentVariable});
    return parameter ? parameter->intValue : field;
}

GVar* Action::AssignVariable(const ActionParameters& parameters, int parameterID, GVar* field)
{
    const ActionParameter* parameter = GetParameterWithID(parameters, parameterID);
    // The parameter's type is not checked, and its answer is final: whatever GetVariable gives is
    // returned, null included, without going back to the field.
    return parameter ? parameter->GetVariable() : field;
}

Variables* Action::AssignVariablesComponent(const ActionParameters& parameters, int parameterID, Variables* field)
{
    const ActionParameter* parameter = GetParameterWithID(parameters, parameterID);
    if (!parameter) return field;
    // A fitting parameter decides even with null: a ComponentVariable without a component, or an
    // object without Variables, does not lead back to the field. A SceneObject parameter with no
    // object does.
    if (parameter->parameterType == ParameterType::ComponentVariable) return parameter->variables;
    if (parameter->parameterType == ParameterType::SceneObject && parameter->sceneObject)
        return parameter->sceneObject->GetComponent<Variables>();
    return field;
}

int Action::AssignInvItemID(const ActionParameters& parameters, int parameterID, int field)
{
    const ActionParameter* parameter = GetParameterWithID(parameters, parameterID);
    if (!parameter) return field;
    if (parameter->parameterType == ParameterType::InventoryItem) return parameter->intValue;
    if (parameter->parameterType != ParameterType::SceneObject || !parameter->sceneObject) return field;

    // A scene object stands for the item that its SceneItem links to. With no SceneItem or no
    // valid instance the field is used.
    const auto* sceneItem = parameter->sceneObject->GetComponent<SceneItem>();
    const InvInstance* instance = sceneItem ? sceneItem->linkedInvInstance.get() : nullptr;
    return InvInstance::IsValid(instance) ? instance->itemID : field;
}

int Action::AssignDocumentID(const ActionParameters& parameters, int parameterID, int field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Document});
    return parameter ? parameter->intValue : field;
}

int Action::AssignObjectiveID(const ActionParameters& parameters, int parameterID, int field)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::Objective});
    return parameter ? parameter->intValue : field;
}

Player* Action::AssignPlayer(int playerID, const ActionParameters& parameters, int playerParameterID)
{
    // The parameter replaces the ID before any check, so a parameter of -1 means the current
    // player even when the field said 2. That player is also the answer for each ID while
    // switching is not allowed.
    playerID = AssignInteger(parameters, playerParameterID, playerID);
    SettingsManager* settings = KickStarter::settingsManager();
    if (playerID < 0 || settings->playerSwitching == PlayerSwitching::DoNotAllow) return KickStarter::player();

    if (const PlayerTemplate* playerTemplate = settings->GetPlayerTemplate(playerID))
        return playerTemplate->GetSceneInstance();

    LogWarning("No Player with ID = " + std::to_string(playerID) + " was found in the Settings Manager.");
    return nullptr;
}

engine::Asset* Action::AssignAsset(const ActionParameters& parameters, int parameterID, engine::Asset* field,
                                   const engine::Type& type)
{
    const auto* parameter = Find(parameters, parameterID, {ParameterType::EngineObject});
    if (!parameter) return field;

    engine::Asset* asset = parameter->objectValue;
    // An empty asset parameter gives null rather than the field, and so does an asset of the wrong
    // type, after a warning. A type derived from the one asked for will do.
    if (!asset || asset->GetType().IsA(type)) return asset;

    LogWarning("Cannot convert " + asset->name + " to type '" + type.GetName() + "'");
    return nullptr;
}

engine::SceneObject* Action::AssignSceneObject(const ActionParameters& parameters, int parameterID, int constantID,
                                               engine::SceneObject* field)
{
    const auto findObject = [](int number) -> engine::SceneObject*
    {
        const ConstantID* found = number == 0 ? nullptr : ConstantID::GetComponent(number);
        return found ? &found->Owner() : nullptr;
    };

    const auto* parameter =
        Find(parameters, parameterID, {ParameterType::SceneObject, ParameterType::ComponentVariable});
    if (!parameter)
    {
        // Without a parameter the constant ID still comes before the direct reference, which
        // serves when the ID is 0 or finds nothing.
        engine::SceneObject* found = findObject(constantID);
        return found ? found : field;
    }
    if (parameter->parameterType == ParameterType::ComponentVariable)
        return parameter->variables ? &parameter->variables->Owner() : field;

    // The same order holds within the parameter: an object found by ID 512 in intValue wins over
    // sceneObject, which wins over the field.
    if (engine::SceneObject* found = findObject(parameter->intValue)) return found;
    return parameter->sceneObject ? parameter->sceneObject.Get() : field;
}

// The wanted type and the search by constant ID both come in with kind, so the code here names no
// type but Transform. The result is a plain Component that the caller has to cast.
engine::Component* Action::AssignComponent(const ActionParameters& parameters, int parameterID, int constantID,
                                           engine::Component* field, const ComponentKind& kind, bool doLog)
{
    const auto componentOf = [&](engine::SceneObject& object) -> engine::Component*
    {
        // The transform is a member of the object, so it is tested on its own. After that the
        // first component of the type, or of one derived from it, wins.
        if (object.transform.GetType().IsA(kind.type)) return &object.transform;
        for (const auto& component : object.GetComponents())
        {
            if (component->GetType().IsA(kind.type)) return component.get();
        }
        return nullptr;
    };

    const auto* parameter =
        Find(parameters, parameterID, {ParameterType::SceneObject, ParameterType::ComponentVariable});
    if (!parameter)
    {
        engine::Component* found = kind.byConstantID(constantID);
        return found ? found : field;
    }
    // A missing component gives null here, not the field; only a parameter without Variables leads
    // back to it.
    if (parameter->parameterType == ParameterType::ComponentVariable)
        return parameter->variables ? componentOf(parameter->variables->Owner()) : field;

    if (engine::Component* found = kind.byConstantID(parameter->intValue)) return found;

    // A step that has a transform of its own keeps it when the number leads nowhere. What a script has put there has
    // none, which is -1.
    const bool isLost = parameter->intValue != 0 && parameter->intValue != -1;
    // With 512 matching nothing, a step that wants a transform gets its field back at once. With 0
    // or -1, or for other types, the parameter's object is tried next.
    if (isLost && field && kind.type.IsA(engine::Transform::StaticType())) return field;
    engine::SceneObject* object = parameter->sceneObject;
    if (!object) return field;
    if (engine::Component* found = componentOf(*object)) return found;

    if (doLog) LogWarning("No " + kind.type.GetName() + " component attached to " + object->name + "!", object);
    return field;
}

} // namespace Vel
