/*
 * Connects numbered components to the state handler and decides when each is set up afresh. A
 * component registers when it is enabled and again when it starts, unregisters when it is
 * disabled, and answers the scene's initialising event with OnInitialiseScene unless its present
 * state has to be kept. Look-ups by number go through the state handler's ID manager. The list
 * functions turn values into one text with "|" between the pieces and back again, for the fields
 * of records.
 */
#include "persistence/ConstantID.h"
#include "characters/Player.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneObjectExtensions.h"
#include "kernel/StateHandler.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::ConstantID)

namespace Vel
{
namespace
{

/// The pieces of a list in a text; none for an empty text.
template <class T>
std::vector<T> ParseList(const std::string& text, T (*parse)(const std::string& piece))
{
    std::vector<T> values;
    if (text.empty()) return values;

    for (const std::string& piece : engine::Split(text, "|"))
        values.push_back(parse(piece));
    return values;
}

// Each value becomes text and is then prepared for saving before the join. StringToStringArray
// undoes that preparation, while the number and bool parsers read their pieces as they are.
template <class T>
std::string JoinList(const std::vector<T>& values, std::string (*toText)(T value))
{
    std::vector<std::string> pieces;
    for (const T& value : values)
        pieces.push_back(AdvGame::PrepareStringForSaving(toText(value)));
    return engine::Join(pieces, "|");
}

} // namespace

void ConstantID::OnEnabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
    Listen(EventManager::OnInitialiseScene, &ConstantID::OnSceneBegins);
}

void ConstantID::OnStarted()
{
    // OnSceneBegins reads this: a persistent object that has not started yet doesn't count as one
    // that came along from an earlier scene.
    hasStarted = true;
    // OnEnabled skips registration when there is no state handler yet, so it is tried again here.
    // Register therefore has to accept a component that it already holds.
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void ConstantID::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

/// What has come along from the last scene, or was restored with its player, is as it is. Only a game begins it anew.
void ConstantID::OnSceneBegins()
{
    const StateHandler* state = KickStarter::stateHandler();
    const SaveSystem* saves = KickStarter::saveSystem();
    const bool isLoaded =
        saves && (saves->loadingGame() == LoadingGame::InSameScene || saves->loadingGame() == LoadingGame::InNewScene);
    const bool isInPlay = wasRestored || (hasStarted && SceneObjectExtensions::IsPersistent(&Owner()));
    // A persistent object that started earlier is left alone on a plain change of scene, but is
    // set up again when a game is loaded or begun. An object that is neither restored nor
    // persistent has isInPlay false, so it is set up whatever the other conditions say.
    if (!isInPlay || isLoaded || (state && state->IsNewGame())) OnInitialiseScene();
}

// Does the setup at once, without waiting for the scene's event and without the checks of
// OnSceneBegins.
void ConstantID::OnSpawn()
{
    OnInitialiseScene();
}

std::string ConstantID::SaveData()
{
    return {};
}

// A root object gives 0 and its grandchild 2, so a parent has a lower count than anything that
// lies on it.
int ConstantID::CountParents() const
{
    int count = 0;
    for (const engine::SceneObject* parent = Owner().GetParent(); parent; parent = parent->GetParent())
        ++count;
    return count;
}

bool ConstantID::IsOfPlayer() const
{
    const auto* player = Owner().GetComponentInParents<Player>();
    return player && !player->IsLocalPlayer();
}

// Changes this component alone. Renumber reaches the object's other components too, but leaves
// their autoManual as it is.
void ConstantID::SetManualID(int id)
{
    constantID = id;
    autoManual = AutoManual::Manual;
}

void ConstantID::Renumber(engine::SceneObject& object, int id)
{
    for (ConstantID* component : object.GetComponents<ConstantID>())
        component->constantID = id;
}

// --- Look-ups ---

const ConstantIDManager* ConstantID::Registry()
{
    const StateHandler* stateHandler = KickStarter::stateHandler();
    return &stateHandler->ConstantIDManager();
}

bool ConstantID::HasNumber(const engine::SceneObject& object, int id)
{
    const std::vector<ConstantID*> ids = object.GetComponents<ConstantID>();
    return std::ranges::any_of(ids, [id](const ConstantID* own) { return own->constantID == id; });
}

ConstantID* ConstantID::GetComponent(int id)
{
    // 0 means that no number was set, which may be true of many components, so a search for it
    // would return an arbitrary one.
    if (id == 0) return nullptr;
    if (const ConstantIDManager* registry = Registry()) return registry->GetConstantID(id, true);

    for (ConstantID* candidate : engine::scenes.FindAll<ConstantID>(true))
    {
        if (candidate->constantID == id) return candidate;
    }
    return nullptr;
}

ConstantID* ConstantID::GetComponent(int id, const engine::Scene* scene, bool sceneOnlyPrioritises)
{
    const ConstantIDManager* registry = Registry();
    return registry ? registry->GetConstantID(id, scene, sceneOnlyPrioritises) : nullptr;
}

// --- Lists as text ---

std::string ConstantID::ArrayToString(const std::vector<bool>& values)
{
    return JoinList<bool>(values, [](bool value) { return std::string(value ? "True" : "False"); });
}

std::string ConstantID::ArrayToString(const std::vector<int>& values)
{
    return JoinList<int>(values, [](int value) { return engine::ToText(value); });
}

std::string ConstantID::ArrayToString(const std::vector<float>& values)
{
    return JoinList<float>(values, [](float value) { return engine::ToText(value); });
}

std::string ConstantID::ArrayToString(const std::vector<std::string>& values)
{
    return JoinList<std::string>(values, [](std::string value) { return value; });
}

std::vector<int> ConstantID::StringToIntArray(const std::string& text)
{
    // A piece that can't be parsed still takes up its place: "5|x|7" gives 5, 0, 7.
    return ParseList<int>(text, [](const std::string& piece) { return engine::ParseInt(piece).value_or(0); });
}

std::vector<float> ConstantID::StringToFloatArray(const std::string& text)
{
    return ParseList<float>(text, [](const std::string& piece) { return engine::ParseFloat(piece).value_or(0); });
}

std::vector<bool> ConstantID::StringToBoolArray(const std::string& text)
{
    // The comparison is exact: "False", as ArrayToString writes it, is the one piece that gives
    // false. Even "false" or "0" counts as true.
    return ParseList<bool>(text, [](const std::string& piece) { return piece != "False"; });
}

std::vector<std::string> ConstantID::StringToStringArray(const std::string& text)
{
    return ParseList<std::string>(text, &AdvGame::PrepareStringForLoading);
}

} // namespace Vel
