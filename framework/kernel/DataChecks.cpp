/*
 * Looks through loaded records and whole scenes for settings that contradict each other or point
 * at nothing, and passes a sentence on each finding to a Report. A check is a free function taking
 * the record or scene by const reference; the initialiser of areChecksKnown at the end hands them
 * all to the DataReader. Shared work lies in helpers: ReportRepeated for doubled keys, CheckLine
 * for copied texts, HasArea for colliders, CheckOutputs for the endings of steps. Whatever looks
 * into the managers through KickStarter asks AreManagersThere first, so that data can also be read
 * without them.
 */
#include "actions/character/ActionCharPathFind.h"
#include "actions/objective/ActionObjectiveSet.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/CharacterController.h"
#include "engine/reflect/DataReader.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/shapes/Collider2D.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/Document.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/Recipe.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuListElement.h"
#include "menus/MenuManager.h"
#include "menus/elements/MenuButton.h"
#include "menus/elements/MenuDialogList.h"
#include "navigation/Marker.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "persistence/Remember.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/GVar.h"
#include "scripting/VariablesManager.h"
#include "speech/Conversation.h"
#include "speech/ITranslatable.h"
#include "menus/MenuElement.h"
#include "characters/Char.h"
#include "speech/ConversationAction.h"
#include "speech/SpeechManager.h"
#include <algorithm>
#include <map>
#include <set>

// What makers easily get wrong, though each value fits by itself. It is told when their files are read.

namespace Vel
{

namespace
{

using engine::DataReader;
using Report = DataReader::ReportFault;

/// Of records that are told apart by it only one is ever found.
template <class List, class Record, class Key>
void ReportRepeated(const List& list, Key Record::*key, const std::string& what, const Report& report)
{
    // Keys seen so far. With the ids 3, 5, 3 the third entry fails to insert and is reported; a
    // further 3 would be reported once more.
    std::set<Key> known;
    for (const auto& entry : list)
    {
        const Record* record = nullptr;
        // Lists hold either the records themselves or pointers to them. The choice is made at
        // compile time, since a plain record could not be tested or dereferenced like a pointer; a
        // null pointer leaves 'record' null and is skipped below.
        if constexpr (std::is_same_v<std::decay_t<decltype(entry)>, Record>) record = &entry;
        else record = entry ? &*entry : nullptr;
        if (!record || known.insert(record->*key).second) continue;

        // Numbers are reported whatever their value, but an empty text counts as no name, so
        // several untitled records pass in silence.
        if constexpr (std::is_same_v<Key, int>)
            report("two " + what + " have the number " + std::to_string(record->*key));
        else if (!(record->*key).empty()) report("two " + what + " are named '" + record->*key + "'");
    }
}

/// Without its managers the game tells that itself, and what they don't know means nothing.
bool AreManagersThere()
{
    return KickStarter::GetMissingManagers().empty();
}

// Uses the menu manager without testing for it, so a caller has to ask AreManagersThere first.
// Null entries in the list are passed over and never reach the condition.
template <class Condition>
bool HasMenu(Condition&& condition)
{
    return std::ranges::any_of(KickStarter::menuManager()->menus,
                               [&](const Menu* menu) { return menu && condition(*menu); });
}

/// Whose text was copied with its number speaks another line in the other languages.
void CheckLine(const std::string& text, int lineID, const Report& report)
{
    // A negative lineID stands for a text that has no line yet, so there is nothing to compare it
    // with.
    if (text.empty() || lineID < 0 || !AreManagersThere()) return;

    // A number that the speech manager doesn't know gives no report; only a line that exists and
    // has another text does.
    const SpeechLine* line = KickStarter::speechManager()->GetLine(lineID);
    if (line && line->text != text)
        report("\"" + text + "\" has the lineID " + std::to_string(lineID) + ", whose translations are of \"" +
               line->text + "\"");
}

// --- Managers and other assets ---

void CheckInventory(const InventoryManager& manager, const Report& report)
{
    ReportRepeated(manager.items, &InvItem::id, "items", report);
    ReportRepeated(manager.documents, &Document::ID, "documents", report);
    ReportRepeated(manager.objectives, &Objective::ID, "objectives", report);
    for (const auto& item : manager.items)
    {
        if (!item) continue;
        for (const auto& interaction : item->combineInteractions)
        {
            // The two faults exclude each other: a missing partner item is told first, and only
            // when the item exists is the absent 'actionList' worth a word.
            if (interaction && !manager.GetItem(interaction->combineID))
                report("'" + item->label + "' combines with the item " + std::to_string(interaction->combineID) +
                       ", which doesn't exist");
            else if (interaction && !interaction->actionList)
                report("nothing happens when '" + item->label + "' is combined with the item " +
                       std::to_string(interaction->combineID) + ", as there is no 'actionList'");
        }
        // A negative binID means that the item lies in no bin, so only numbers from 0 up are
        // looked for among the bins.
        if (item->binID >= 0 &&
            std::ranges::none_of(manager.bins, [&](const InvBin& bin) { return bin.id == item->binID; }))
            report("'" + item->label + "' has the binID " + std::to_string(item->binID) + ", which doesn't exist");
        if (item->carryOnStartNotDefault && !item->carryOnStart)
            report("'" + item->label + "': 'carryOnStartNotDefault' counts only with 'carryOnStart'");
    }
    for (const auto& recipe : manager.recipes)
    {
        // A null recipe yields an empty list, so the body, which uses recipe->label, never runs
        // for it. Both branches must give a vector by value, and the loop keeps that copy alive
        // until it ends.
        for (const Ingredient& ingredient : recipe ? recipe->ingredients : std::vector<Ingredient>())
        {
            if (!manager.GetItem(ingredient.itemID))
                report("'" + recipe->label + "' is made of the item " + std::to_string(ingredient.itemID) +
                       ", which doesn't exist");
        }
    }
}

// Menus must differ both in id and in title. The two are separate passes, so a menu copied whole
// is reported twice, once for each.
void CheckMenus(const MenuManager& manager, const Report& report)
{
    ReportRepeated(manager.menus, &Menu::id, "menus", report);
    ReportRepeated(manager.menus, &Menu::title, "menus", report);
}

void CheckMenu(const Menu& menu, const Report& report)
{
    // Doubles are looked for within this one menu only; two menus may each have an element with
    // the same ID or title.
    ReportRepeated(menu.elements, &MenuElement::ID, "elements", report);
    ReportRepeated(menu.elements, &MenuElement::title, "elements", report);

    // With these three position types the menu doesn't follow anything, so an untouched
    // 'manualPosition' is no sign of a mistake there.
    const bool isFixed = menu.positionType == Vel_PositionType::Centred ||
                         menu.positionType == Vel_PositionType::Aligned ||
                         menu.positionType == Vel_PositionType::Manual;
    if (menu.menuSource == MenuSource::Velmora && !isFixed && menu.manualPosition == engine::Vector2())
        report("without a 'manualPosition' it lies half a screen away from what it follows; [50, 50] is right there");
    // The next two checks are the two halves of one rule: a 'toggleKey' and 'OnInputKey' belong
    // together, and either without the other is reported.
    if (menu.appearType == AppearType::OnInputKey && menu.toggleKey.empty())
        report("'OnInputKey' needs a 'toggleKey' that opens the menu");
    if (menu.appearType != AppearType::OnInputKey && !menu.toggleKey.empty())
        report("the 'toggleKey' counts only with \"appearType\": \"OnInputKey\"");
    if (!menu.firstSelectedElement.empty() && !menu.GetElementWithName(menu.firstSelectedElement))
        report("firstSelectedElement: there is no element named '" + menu.firstSelectedElement + "'");
    for (const auto& element : menu.elements)
    {
        // The cast gives null for elements that aren't buttons. Only a button that shifts another
        // element needs 'inventoryBoxTitle' to name one, and that element must be in this same
        // menu.
        const auto* button = engine::Cast<MenuButton>(element.get());
        if (button && button->ShiftsElement() && !menu.GetElementWithName(button->inventoryBoxTitle))
            report("'" + button->title + "': there is no element named '" + button->inventoryBoxTitle +
                   "', as its 'inventoryBoxTitle' says");
    }
}

/// Texts take the room that they need, unless the designer says otherwise.
void CheckTextElement(const MenuTextElement& element, const Report& report)
{
    // A fresh object of the element's own type shows the default slotSize, which a derived type
    // may set differently. Comparing with the default of MenuElement instead could blame a
    // designer for a size that nobody wrote.
    const std::unique_ptr<engine::Object> untouched(element.GetType().Create());
    const bool hasSize = !(element.slotSize == static_cast<const MenuElement&>(*untouched).slotSize);
    if (hasSize && element.sizeType == Vel_SizeType::Automatic)
        report("'slotSize' counts only with \"sizeType\": \"Manual\" or \"AbsolutePixels\"");
}

void CheckSettings(const SettingsManager& settings, const Report& report)
{
    // A layer name that still equals the default is never reported, even when the project lacks
    // that layer. Only a name that was changed must be found among the layers, where a negative
    // result of Find means that there is none.
    const SettingsManager untouched; // whose layers a game may do without
    // The loop runs over pointers to members, so that one body reads the same setting from the
    // real settings and from the untouched ones. A further layer setting needs only its name in
    // this list.
    for (const auto name :
         {&SettingsManager::hotspotLayer, &SettingsManager::navMeshLayer, &SettingsManager::deactivatedLayer})
    {
        const std::string& layer = settings.*name;
        if (layer != untouched.*name && engine::layers.Find(layer) < 0)
            report("the project's 'layers' don't name \"" + layer + "\"");
    }
    ReportRepeated(settings.players, &PlayerTemplate::ID, "players", report);
}

void CheckMenuList(const MenuListElement& element, const Report& report)
{
    if (element.maxSlots < 1) report("with 'maxSlots' below 1 it shows nothing");
}

void CheckVariables(const VariablesManager& manager, const Report& report)
{
    ReportRepeated(manager.vars, &GVar::id, "variables", report);
}

void CheckLines(const SpeechManager& manager, const Report& report)
{
    ReportRepeated(manager.lines, &SpeechLine::lineID, "lines", report);
}

void CheckVerbs(const CursorManager& manager, const Report& report)
{
    ReportRepeated(manager.cursorIcons, &CursorIcon::id, "verbs", report);
}

// --- Parts of scenes ---

void CheckHotspot(const Hotspot& hotspot, const Report& report)
{
    if (!hotspot.useButtons.empty() && !hotspot.provideUseInteraction)
        report("'useButtons' are offered only with 'provideUseInteraction'");
    // The 'lookButton' may exist without having been filled in, so its mere presence says nothing;
    // only a modified one shows that somebody meant it to be used.
    if (hotspot.lookButton && hotspot.lookButton->IsButtonModified() && !hotspot.provideLookInteraction)
        report("the 'lookButton' is offered only with 'provideLookInteraction'");
    if (!hotspot.invButtons.empty() && !hotspot.provideInvInteraction)
        report("'invButtons' count only with 'provideInvInteraction'");
    // Both lists follow the same 'interactionSource', which belongs to the hotspot and not to the
    // button.
    for (const auto* buttons : {&hotspot.useButtons, &hotspot.invButtons})
    {
        for (const auto& button : *buttons)
        {
            const bool isInScene = hotspot.interactionSource == InteractionSource::InScene;
            const bool isInAsset = hotspot.interactionSource == InteractionSource::AssetFile;
            // Reported only when the kind that the source asks for is missing and the other kind
            // is there. A button with both, or with neither, passes: for example, InScene with an
            // 'interaction' and an 'assetFile' still has something to run.
            if (button && isInScene && !button->interaction && button->assetFile)
                report("an 'assetFile' runs only with \"interactionSource\": \"AssetFile\"");
            if (button && isInAsset && !button->assetFile && button->interaction)
                report("an 'interaction' runs only with \"interactionSource\": \"InScene\"");
        }
    }
    // What is above needs the hotspot alone. The lookups below go through the cursor and inventory
    // managers, which must exist for that.
    if (!AreManagersThere()) return;

    for (const auto& button : hotspot.useButtons)
    {
        // A negative iconID, like a negative invID below, means that none was chosen and is not
        // looked up.
        if (button && button->iconID >= 0 && !KickStarter::cursorManager()->GetCursorIconFromID(button->iconID))
            report("useButtons: there is no verb with the iconID " + std::to_string(button->iconID));
    }
    for (const auto& button : hotspot.invButtons)
    {
        if (button && button->invID >= 0 && !KickStarter::inventoryManager()->GetItem(button->invID))
            report("invButtons: there is no item with the invID " + std::to_string(button->invID));
    }
}

// The button alone is enough to judge this, since both fields that must agree are its own.
void CheckInteraction(const Button& button, const Report& report)
{
    if (button.playerAction == PlayerAction::WalkTo && !button.setProximity)
        report("after 'WalkTo' the interaction begins on the way, from afar: only with 'setProximity' the player gets "
               "there first");
}

void CheckDetector(const DetectHotspots& detector, const Report& report)
{
    const engine::SceneObject& object = detector.Owner();
    // The body may sit further up in the hierarchy, so the parents are searched for it, while the
    // collider has to be on the detector's own object.
    const bool isBody = object.GetComponentInParents<engine::Body2D>() ||
                        object.GetComponentInParents<engine::Body3D>() ||
                        object.GetComponentInParents<engine::CharacterController>();
    // The other gather modes ask for neither collider nor body, so they end the check here.
    if (detector.gatherMode != HotspotGatherMode::TriggerDetection) return;
    if (!object.GetComponent<engine::Collider>() || !isBody)
        report("it notices hotspots only with a collider, and with a Body2D or Body3D to which that belongs");
}

void CheckConversation(const Conversation& conversation, const Report& report)
{
    ReportRepeated(conversation.options, &ButtonDialog::ID, "options", report);
    for (const auto& option : conversation.options)
    {
        if (!option) continue;
        // Only this action makes 'newConversation' necessary; with any other one it may stay
        // empty.
        if (option->conversationAction == ConversationAction::RunOtherConversation && !option->newConversation)
            report("'" + option->label + "': 'RunOtherConversation' needs a 'newConversation'");
        // Options are checked here one by one, as they are not among the types for which
        // CheckLineOf is registered below.
        CheckLine(option->label, option->lineID, report);
    }
}

/// Of its first text, which is the one that is copied with everything.
template <class T>
void CheckLineOf(const T& record, const Report& report)
{
    // The cast is made at run time because T, such as Action, need not be translatable itself
    // while a type derived from it is. Records that aren't translatable are passed over.
    if (const auto* translatable = dynamic_cast<const ITranslatable*>(&record))
        CheckLine(translatable->GetTranslatableString(0), translatable->GetTranslationID(0), report);
}

// --- Scripts ---

/// What a step works on is named by a reference, by one of the numbers beside it, or as the player.
bool NamesNeed(const Action& step, const engine::Field& need)
{
    // Field::In takes a pointer that isn't const, hence the casts here and below; the step is only
    // read.
    const auto& reference = *static_cast<const engine::RefBase*>(need.In(const_cast<Action*>(&step)));
    const auto* isPlayer = step.GetType().FindField("isPlayer");
    // An 'isPlayer' that is set answers for every need of the step, not only for the one that is
    // asked about.
    if (reference.GetObject() || (isPlayer && *static_cast<const bool*>(isPlayer->In(const_cast<Action*>(&step)))))
        return true;

    // A new step of the same type supplies the default numbers, since a default may differ from
    // type to type and no single value could stand for "not set".
    const std::unique_ptr<engine::Object> untouched(step.GetType().Create());
    const std::span<const engine::Field> fields = step.GetType().GetFields();
    auto field = std::ranges::find(fields, need.name, &engine::Field::name);
    // Walks over the unbroken run of fields right after the reference whose names end in "ID".
    // With the fields door, doorID, doorParameterID, speed it compares the middle two and stops at
    // speed. The order of declaration therefore matters: a field put between a reference and its
    // numbers hides them, and those numbers must be of type int.
    while (++field != fields.end() && field->name.ends_with("ID"))
    {
        if (*static_cast<const int*>(field->In(const_cast<Action*>(&step))) !=
            *static_cast<int*>(field->In(untouched.get())))
            return true;
    }
    return false;
}

void CheckStep(const Action& step, const Report& report)
{
    // Each need is judged by itself, so a step that lacks two of them gets two reports.
    for (const engine::Field& need : step.GetType().GetNeeds())
    {
        if (!NamesNeed(step, need))
            report("the step does nothing, as '" + std::string(need.name) + "' doesn't say with what");
    }
}

void CheckWalk(const ActionCharPathFind& step, const Report& report)
{
    // A marker can come from the reference, from a markerID other than 0, or from a parameter,
    // whose number counts from 0 up. An offset alone is also a goal, so only a step with neither
    // is reported.
    const bool hasMarker = step.marker || step.markerID != 0 || step.markerParameterID >= 0;
    const bool hasOffset = step.positionOffset != engine::Vector3() || step.positionOffsetParameterID >= 0;
    if (!hasMarker && !hasOffset) report("the step does nothing, as 'marker' doesn't say where to go");
}

void CheckObjective(const ActionObjectiveSet& step, const Report& report)
{
    // An objective that comes from a parameter is known only when the list runs, so its states
    // can't be looked up here.
    if (!AreManagersThere() || step.objectiveParameterID >= 0) return;

    const Objective* objective = KickStarter::inventoryManager()->GetObjective(step.objectiveID);
    // An objectiveID that isn't found gives no report; this check judges only the state within an
    // objective that exists.
    if (objective && !objective->GetState(step.newStateID))
        report("newStateID: '" + objective->title + "' has no state with the number " +
               std::to_string(step.newStateID));
}

void CheckOutputs(const std::vector<std::shared_ptr<Action>>& steps, const Report& report)
{
    for (std::size_t index = 0; index < steps.size(); ++index)
    {
        // Null steps are skipped but still counted, so the index in the report is the one in the
        // file.
        if (!steps[index]) continue;

        const std::string place = "actions[" + std::to_string(index) + "].endings: ";
        for (const ActionEnd& end : steps[index]->endings)
        {
            // A direct reference to a step makes the number irrelevant. Without one the index must
            // lie within the list: with 4 steps, 3 is the last that passes, and 4 or -1 is
            // reported.
            const bool isStep = end.skipActionActual || (end.skipAction >= 0 && end.skipAction < std::ssize(steps));
            if (end.resultAction == ResultAction::Skip && !isStep)
                report(place + "there is no step with the index " + std::to_string(end.skipAction) + " to skip to");
            if (end.resultAction == ResultAction::RunCutscene && !end.linkedCutscene && !end.linkedAsset)
                report(place + "'RunCutscene' needs a 'linkedCutscene' or a 'linkedAsset'");
        }
    }
}

void CheckList(const ActionList& list, const Report& report)
{
    CheckOutputs(list.actions, report);
}

void CheckListAsset(const ActionListAsset& list, const Report& report)
{
    CheckOutputs(list.actions, report);
}

// --- Scenes ---

template <class T>
std::vector<T*> FindActive(const engine::Scene& scene)
{
    // Fetches the inactive ones too and sorts them out by itself below.
    std::vector<T*> found = engine::scenes.FindAllIn<T>(scene, true);
    std::erase_if(found,
                  [](const T* component)
                  {
                      const engine::SceneObject* object = &component->Owner();
                      // Climbs until an object is switched off or the root is passed. Afterwards
                      // 'object' is null only when the whole chain is active; an active child
                      // below an inactive parent stops at that parent and is dropped. A disabled
                      // component is dropped as well.
                      while (object && object->IsActiveSelf())
                          object = object->GetParent();
                      return object || !component->IsEnabled();
                  });
    return found;
}

void CheckEngineObject(const engine::Scene& scene, const Report& report)
{
    const std::vector<KickStarter*> kickStarters = engine::scenes.FindAllIn<KickStarter>(scene, true);
    // A scene without any KickStarter is left alone. The report comes only when there is at least
    // one and none of them is active, so front() always has something to give.
    if (!kickStarters.empty() && FindActive<KickStarter>(scene).empty())
        report("'" + kickStarters.front()->GetName() +
               "' isn't active, but has the KickStarter that makes the game go");
    for (const KickStarter* kickStarter : kickStarters)
    {
        std::string missing;
        // These components must sit on the same object as the KickStarter. A name added here has
        // to be one that Type::Find knows with "Vel." before it, as the result is used straight
        // away.
        for (const char* part : {"MenuSystem", "Dialog", "PlayerInput", "PlayerInteraction", "PlayerMovement",
                                 "PlayerCursor", "PlayerQTE", "SceneSettings", "NavigationManager", "ActionListManager",
                                 "LocalVariables", "MenuPreview", "EventManager"})
        {
            const engine::Type* type = engine::Type::Find("Vel." + std::string(part));
            // A component of a derived type satisfies the need too, because IsA is asked instead
            // of comparing types.
            const bool isThere = std::ranges::any_of(kickStarter->Owner().GetComponents(),
                                                     [=](const auto& other) { return other->GetType().IsA(*type); });
            // Gathers the names into one text, such as "Dialog, PlayerQTE", so that an object
            // gives one report however much it lacks.
            if (!isThere) missing += (missing.empty() ? "" : ", ") + std::string(part);
        }
        if (!missing.empty()) report("'" + kickStarter->GetName() + "' has a KickStarter, and so needs " + missing);
    }
}

template <class T>
void ReportSecond(const engine::Scene& scene, const Report& report)
{
    // Only active ones compete, so spare inactive copies are allowed. Three or more still give a
    // single report, which names the first two.
    const std::vector<T*> found = FindActive<T>(scene);
    if (found.size() > 1)
        report("'" + found[0]->GetName() + "' and '" + found[1]->GetName() + "' both have a " +
               std::string(T::StaticType().GetShortName()) + ", but a scene can have only one");
}

void CheckSingles(const engine::Scene& scene, const Report& report)
{
    ReportSecond<KickStarter>(scene, report);
    ReportSecond<MainCamera>(scene, report);
    ReportSecond<Player>(scene, report);
}

/// Saves would keep the state of only one of them.
void CheckConstantIDs(const engine::Scene& scene, const Report& report)
{
    std::map<int, const engine::SceneObject*> owners;
    for (const ConstantID* id : engine::scenes.FindAllIn<ConstantID>(scene, true))
    {
        // 0 means that no number was given. That matters only for a Remember, which needs one to
        // be saved; any other ConstantID may stay without, and zeros are never compared with each
        // other.
        if (id->constantID == 0)
        {
            if (engine::Cast<Remember>(id))
                report("the " + std::string(id->GetType().GetShortName()) + " of '" + id->GetName() +
                       "' needs a 'constantID' to be saved");
            continue;
        }
        // Gives the object that first had the number, whether it was entered just now or earlier.
        // Several components on one object may thus share a number: if A has 7 twice nothing is
        // said, but B with 7 is reported against A.
        const engine::SceneObject* owner = owners.try_emplace(id->constantID, &id->Owner()).first->second;
        if (owner != &id->Owner())
            report("'" + owner->name + "' and '" + id->GetName() + "' have the same constantID " +
                   std::to_string(id->constantID) + ", by which saves tell objects apart");
    }
}

/// What is shrunk to nothing may yet grow.
bool HasArea(const engine::Component& component)
{
    const engine::Vector3 scale = component.GetTransform().GetWorldScale();
    const auto isWide = [&](const engine::Collider* collider)
    {
        const auto* flat = engine::Cast<engine::Collider2D>(collider);
        // A collider that isn't flat counts as wide without being measured. So does a flat one at
        // scale 0, whose region would be empty now whatever its shape.
        if (!flat || scale.x == 0 || scale.y == 0) return true;

        const engine::Vector2 size = flat->GetRegion().Max() - flat->GetRegion().Min();
        // Both sides must be above 0, so a region of 3 by 0 has no area. One wide collider on the
        // object is enough, and an object without colliders fails.
        return size.x > 0 && size.y > 0;
    };
    return std::ranges::any_of(component.Owner().GetComponents<engine::Collider>(), isWide);
}

void CheckGround(const engine::Scene& scene, const Report& report)
{
    const std::vector<NavigationMesh*> meshes = engine::scenes.FindAllIn<NavigationMesh>(scene, true);
    std::vector<engine::Collider2D*> ground;
    for (const NavigationMesh* mesh : meshes)
    {
        // The colliders of all meshes are put together, inactive ones included, so a place is fine
        // when it lies on any of them, even if another mesh is the current one.
        const auto colliders = mesh->Owner().GetComponents<engine::Collider2D>();
        ground.insert(ground.end(), colliders.begin(), colliders.end());
        if (!HasArea(*mesh))
            report("the NavigationMesh '" + mesh->GetName() + "' needs a collider with an area, which is the ground");
    }
    for (const SceneSettings* settings : engine::scenes.FindAllIn<SceneSettings>(scene, true))
    {
        if (!meshes.empty() && !settings->navMesh)
            report("the 'navMesh' of the SceneSettings names none of the scene's NavigationMeshes");
    }
    // Without flat colliders, as in a scene whose ground is made of 3D ones, there is nothing to
    // measure against, and every place would seem to lie outside.
    if (ground.empty()) return;

    const auto check = [&](const engine::Component& place)
    {
        constexpr float tolerance = 0.1f;
        const engine::Vector2 position(place.GetTransform().GetPosition());
        // Measures the distance to the nearest point of the area and forgives 0.1 units: a marker
        // 0.05 beyond the edge passes, one 0.3 beyond it does not.
        const auto isOn = [&](const engine::Collider2D* area)
        { return (area->ClosestPoint(position) - position).Length() <= tolerance; };
        if (std::ranges::none_of(ground, isOn)) report("'" + place.GetName() + "' lies outside the ground");
    };
    for (const PlayerStart* start : engine::scenes.FindAllIn<PlayerStart>(scene, true))
        check(*start);
    std::set<const Marker*> markers;
    for (const Hotspot* hotspot : engine::scenes.FindAllIn<Hotspot>(scene, true))
    {
        // Hotspots may share a marker. The set lets each be checked once, so that a misplaced one
        // isn't reported for every hotspot that uses it.
        if (const Marker* marker = hotspot->walkToMarker; marker && markers.insert(marker).second) check(*marker);
    }
}

void CheckHotspots(const engine::Scene& scene, const Report& report)
{
    for (const Hotspot* hotspot : engine::scenes.FindAllIn<Hotspot>(scene, true))
    {
        if (!HasArea(*hotspot))
            report("the Hotspot '" + hotspot->GetName() + "' needs a collider with an area, where it can be clicked");
        const auto walksToMarker = [](const auto& button)
        { return button && button->playerAction == PlayerAction::WalkToMarker; };
        // One button that walks to the marker is enough, and the hotspot is reported once however
        // many of them there are.
        const bool needsMarker = std::ranges::any_of(hotspot->useButtons, walksToMarker) ||
                                 std::ranges::any_of(hotspot->invButtons, walksToMarker);
        if (needsMarker && !hotspot->walkToMarker)
            report("the Hotspot '" + hotspot->GetName() + "' needs a 'walkToMarker' for its 'WalkToMarker'");
    }
}

void CheckMenusForScene(const engine::Scene& scene, const Report& report)
{
    if (!AreManagersThere()) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool opensMenu = settings.interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction &&
                           settings.selectInteractions == SelectInteractions::ClickingMenu;
    const auto hotspots = engine::scenes.FindAllIn<Hotspot>(scene, true);
    // Looks for the first hotspot that would need the menu; it serves as the example in the
    // report, so the scene gets one sentence and not one per hotspot.
    const auto hotspot = std::ranges::find_if(
        hotspots, [](const Hotspot* candidate)
        { return candidate->provideUseInteraction && !candidate->useButtons.empty() && !candidate->oneClick; });
    // The order matters: the iterator is dereferenced only after it is known not to be the end.
    if (opensMenu && hotspot != hotspots.end() &&
        !HasMenu([](const Menu& menu) { return menu.appearType == AppearType::OnInteraction; }))
        report(
            "a click on '" + (*hotspot)->GetName() +
            "' opens the menu with the appearType 'OnInteraction', but the game has none: make one, or set 'oneClick'");

    const auto conversations = engine::scenes.FindAllIn<Conversation>(scene, true);
    if (!conversations.empty() && !HasMenu([](const Menu& menu) { return menu.Holds<MenuDialogList>(); }))
        report("the options of '" + conversations.front()->GetName() +
               "' can't be chosen, as no menu has a MenuDialogList");
}

// Deduces from each function's first parameter what it checks, so a check must have exactly this
// shape: a const reference, then the Report. The fold registers from left to right and would stop
// at the first AddCheck that returns false.
template <class... Checked>
bool AddChecks(void (*... checks)(const Checked&, const Report&))
{
    return (DataReader::AddCheck(checks) && ...);
}

// Initialising this constant is what registers the checks, so no other code has to call for it. A
// new check must be added to this list or it never runs. Templates such as CheckLineOf have to be
// named with each type that they are meant for.
const bool areChecksKnown =
    AddChecks(CheckInventory, CheckMenus, CheckMenu, CheckMenuList, CheckTextElement, CheckVariables, CheckLines,
              CheckVerbs, CheckSettings, CheckHotspot, CheckInteraction, CheckDetector, CheckConversation, CheckStep,
              CheckWalk, CheckObjective, CheckList, CheckListAsset, CheckEngineObject, CheckSingles, CheckConstantIDs,
              CheckGround, CheckHotspots, CheckMenusForScene, CheckLineOf<Action>, CheckLineOf<MenuElement>,
              CheckLineOf<Hotspot>, CheckLineOf<Char>, CheckLineOf<InvItem>);

} // namespace

} // namespace Vel
