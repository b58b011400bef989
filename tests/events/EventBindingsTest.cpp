/*
 * Checks which event bindings of a scene run their action lists for a given event, and with which
 * values. A test describes bindings as JSON; the fixture opens a scene with them, gives each a
 * list with one parameter per value, and hooks a function to the start of action lists. The test
 * then raises events through the event manager, and the hook turns each list that starts into text
 * such as "door selected(door) ". Most tests are tables of an event and its expected text, where
 * an empty text means that no binding may react.
 */
#include "actions/actionlist/ActionComment.h"
#include "camera/CameraSplitOrientation.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "events/EventRunner.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/TrackSnapData.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/QTEType.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryEventType.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "inventory/SceneItem.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "persistence/FileAccessState.h"
#include "persistence/LoadingGame.h"
#include "persistence/SaveFile.h"
#include "scripting/ActionListAsset.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Variables.h"
#include "sound/SoundType.h"
#include "speech/Conversation.h"
#include "speech/Speech.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

namespace
{

// Turns a parameter into text according to its type, reading just the field that belongs to that
// type. Kinds without a case of their own, such as ids and switches, are written as their integer,
// so true appears as 1.
std::string ValueOf(const ActionParameter& parameter)
{
    switch (parameter.parameterType)
    {
    case ParameterType::SceneObject: return parameter.sceneObject ? parameter.sceneObject->name : "none";
    case ParameterType::String: return parameter.stringValue;
    case ParameterType::Float: return engine::ToText(parameter.floatValue);
    // Only x is written, so tests that check a position give its points different x values.
    case ParameterType::Vector3: return engine::ToText(parameter.vector3Value.x);
    // Written as owner and id, like "radio:5", since the same id can occur in several components.
    // The component must be set here; unlike a scene object, it isn't checked for null.
    case ParameterType::ComponentVariable:
        return parameter.variables->GetName() + ":" + engine::ToText(parameter.intValue);
    default: return engine::ToText(parameter.intValue);
    }
}

// Lies outside the fixture because the hook is a plain function that has no access to a test's
// members.
std::string listsRun;

// Called at the start of an action list. It reads the parameters at that moment, after the binding
// has filled them in, and ends each entry with a space, which is why the expected texts end with
// one too. It needs a list that comes from an asset.
void WriteDown(ActionList*, ActionListAsset* asset, int, bool)
{
    std::string values;
    for (const auto& parameter : asset->GetParameters())
        values += (values.empty() ? "" : ", ") + ValueOf(*parameter);
    listsRun += asset->name + "(" + values + ") ";
}

} // namespace

/// Writes down which bindings ran their lists, each by its label with the values that the list was given:
/// "door selected(door) ".
class EventBindingsTest : public FrameworkTest
{
protected:
    EventRunner* runner = nullptr;
    EventManager* hub = nullptr;

    // The text outlives the fixture, so what a test left untaken is dropped here and can't show up
    // in the next one.
    ~EventBindingsTest() override { listsRun.clear(); }

    /// As designer data, in a scene with what they may refer to.
    void OpenWithBindings(const std::string& bindings)
    {
        // One object of each kind that a binding can name. The JSON of the tests refers to them by
        // these names, and Find looks them up in the same way, so a renamed object has to be
        // renamed in both places.
        WriteScene("Second", R"({"name": "door", "components": [{"type": "Hotspot"}]},
            {"name": "hall", "components": [{"type": "_Camera"}]}, {"name": "anna", "components": [{"type": "Char"}]},
            {"name": "chest", "components": [{"type": "Container"}]},
            {"name": "talk", "components": [{"type": "Conversation"}]},
            {"name": "box", "components": [{"type": "DragBase"}]}, {"name": "rail", "components": [{"type": "DragTrack"}]},
            {"name": "lamp", "components": [{"type": "Variables", "vars": [{"id": 5}]}]},
            {"name": "Runner", "components": [{"type": "EventRunner", "events": [)" +
                                 bindings + "]}]}");
        OpenScene("Second");

        runner = engine::scenes.FindFirst<EventRunner>();
        hub = KickStarter::eventManager();
        // Entries may be null, as one test has it, and are passed over here.
        for (const auto& binding : runner->events)
        {
            if (binding) GiveList(*binding);
        }
        // Added last, so that lists begun while the scene was opening aren't written down.
        EventManager::OnBeginActionList.Add(&WriteDown);
    }

    /// With a parameter for each value.
    static void GiveList(EventBase& binding)
    {
        // The list is named after the binding's label, which is how the written text tells which
        // binding ran. Bindings without a label appear under the name of their event, such as
        // "OnHotspotsFlash".
        auto& list = engine::resources.Create<ActionListAsset>(binding.Label());
        list.actions = {std::make_shared<ActionComment>()};
        list.useParameters = list.canRunMultipleInstances = true;
        for (const auto& reference : binding.ParameterReferences())
        {
            // Ids count from 10, so they differ from the positions 0, 1, 2 and a mix-up of id and
            // position would show. The test with missing places builds on these numbers.
            const int id = 10 + static_cast<int>(list.parameters.size());
            list.parameters.push_back(std::make_shared<ActionParameter>(id));
            list.parameters.back()->parameterType = reference.Type;
            // Entry i of parameterIDs names the parameter that receives value i, so both have to
            // grow in the same order as ParameterReferences.
            binding.parameterIDs.push_back(id);
        }
        binding.actionListAsset = &list;
    }

    // Looks for a component by the name of its object and gives the first match, or null when
    // there is none. The tests use the result without a check, so the name must exist in the
    // scene.
    template <class T>
    static T* Find(std::string_view name)
    {
        for (T* component : engine::scenes.FindAll<T>())
        {
            if (component->Owner().name == name) return component;
        }
        return nullptr;
    }

    static std::string TakeListsRun() { return std::exchange(listsRun, {}); }

    // An event to raise and the exact text that it must leave behind; an empty text says that no
    // list may run.
    struct Case
    {
        std::function<void()> fire;
        std::string expected;
    };

    static void Check(const std::vector<Case>& cases)
    {
        for (std::size_t i = 0; i < cases.size(); ++i)
        {
            // The text is taken after each event, so one wrong case can't spoil the next. The
            // number in the message counts from 0 in the order of the table.
            cases[i].fire();
            EXPECT_EQ(TakeListsRun(), cases[i].expected) << "case " << i;
        }
    }
};

TEST_F(EventBindingsTest, ReactToHotspotsDraggablesAndQuickTimeEvents)
{
    // A binding that names no object reacts to whichever one the event concerns, while one that
    // names the door or the box is limited to it. Left-out conditions have a fixed meaning: here
    // they stand for deselecting, grabbing and the beginning of a quick-time event.
    OpenWithBindings(R"(
        {"type": "EventHotspotSelect", "label": "select door", "onSelect": true, "hotspot": "door"},
        {"type": "EventHotspotSelect", "label": "deselect"},
        {"type": "EventHotspotInteract", "label": "use door", "hotspot": "door"},
        {"type": "EventHotspotFlash", "label": "flash"},
        {"type": "EventMoveableGrab", "label": "grab box", "draggable": "box"},
        {"type": "EventMoveableGrab", "label": "drop", "grabDrop": "Dropped"},
        {"type": "EventDraggableSnap", "label": "snap"},
        {"type": "EventDraggableSnap", "label": "snap to rail", "dragTrack": "rail"},
        {"type": "EventQTE", "label": "begin"},
        {"type": "EventQTE", "label": "win", "qteCondition": "Win"},
        {"type": "EventQTE", "label": "lose", "qteCondition": "Lose"})");
    // The window, the ball and the rope are named by no binding. They show that a limited binding
    // ignores strangers and that an unlimited one takes them.
    auto *door = Find<Hotspot>("door"), *window = &Add<Hotspot>("window");
    auto *box = Find<DragBase>("box"), *ball = &Add<DragBase>("ball");
    auto *rail = Find<DragTrack>("rail"), *rope = &Add<DragTrack>("rope");
    // The id of the icon becomes the second value of an interaction; without a button the list
    // receives -1 in its place.
    Button button;
    button.iconID = 3;
    TrackSnapData region;
    region.id = 4;
    // Several bindings may answer one event, and they do so in the order of the runner's list:
    // snapping the box to the rail runs "snap" and then "snap to rail", each with the values box,
    // rail and 4, while snapping it to the rope runs only the first.
    Check({
        {[&] { hub->Call_OnChangeHotspot(door, true); }, "select door(door) "},
        {[&] { hub->Call_OnChangeHotspot(window, true); }, ""},
        {[&] { hub->Call_OnChangeHotspot(window, false); }, "deselect(window) "},
        {[&] { hub->Call_OnInteractHotspot(door, &button); }, "use door(door, 3) "},
        {[&] { hub->Call_OnInteractHotspot(door, nullptr); }, "use door(door, -1) "},
        {[&] { hub->Call_OnInteractHotspot(window, &button); }, ""},
        {[&] { hub->Call_OnHotspotsFlash(); }, "flash() "},
        {[&] { hub->Call_OnGrabMoveable(box); }, "grab box(box) "},
        {[&] { hub->Call_OnGrabMoveable(ball); }, ""},
        {[&] { hub->Call_OnDropMoveable(ball); }, "drop(ball) "},
        {[&] { hub->Call_OnDraggableSnap(box, rail, &region); }, "snap(box, rail, 4) snap to rail(box, rail, 4) "},
        {[&] { hub->Call_OnDraggableSnap(box, rope, &region); }, "snap(box, rope, 4) "},
        {[&] { hub->Call_OnQTEBegin(QTEType::HoldKey, "Jump", 2); }, "begin() "},
        {[&] { hub->Call_OnQTEEnd(QTEType::HoldKey, true); }, "win() "},
        {[&] { hub->Call_OnQTEEnd(QTEType::HoldKey, false); }, "lose() "},
    });
}

TEST_F(EventBindingsTest, ReactToCamerasAndCharacters)
{
    // The binding "player holds" also names anna, but isPlayer takes precedence: its list runs for
    // the hero and not for her.
    OpenWithBindings(R"(
        {"type": "EventCameraShake", "label": "shake hall", "camera": "hall"},
        {"type": "EventCameraSwitch", "label": "to hall", "camera": "hall"},
        {"type": "EventCameraSwitch", "label": "switch"},
        {"type": "EventCameraSplitScreen", "label": "split", "camera": "hall"},
        {"type": "EventCameraSplitScreen", "label": "unite", "startStop": "Stop"},
        {"type": "EventCharacterHoldObject", "label": "player holds", "isPlayer": true, "character": "anna"},
        {"type": "EventCharacterHoldObject", "label": "anna drops", "character": "anna", "holdDrop": "Drop"},
        {"type": "EventPlayerSet", "label": "player"},
        {"type": "EventPointClick", "label": "walk"})");
    auto *hall = Find<_Camera>("hall"), *yard = &Add<_Camera>("yard");
    auto* anna = Find<Char>("anna");
    auto* hero = &Add<Player>("hero");
    KickStarter::SetPlayer(hero);
    // Drops whatever was written while the player was set, since the table should start with an
    // empty text.
    TakeListsRun();
    engine::SceneObject* cup = &AddObject("cup");
    // The shake event carries no camera, so "shake hall" depends on which camera the main camera
    // uses at that moment. The first two cases therefore set the camera before they shake: with
    // the yard only the switch is written, with the hall the switch bindings and then the shake
    // with its second argument, 2.5.
    Check({
        {[&] { KickStarter::mainCamera()->SetGameCamera(yard), hub->Call_OnShakeCamera(1, 2.5f); }, "switch(yard, 0) "},
        {[&] { KickStarter::mainCamera()->SetGameCamera(hall), hub->Call_OnShakeCamera(1, 2.5f); },
         "to hall(hall, 0) switch(hall, 0) shake hall(2.5) "},
        {[&] { hub->Call_OnSwitchCamera(yard, hall, 0.5f); }, "to hall(hall, 0.5) switch(hall, 0.5) "},
        {[&] { hub->Call_OnSwitchCamera(hall, yard, 0); }, "switch(yard, 0) "},
        {[&] { hub->Call_OnCameraSplitScreenStart(yard, CameraSplitOrientation::Overlay, 1, 1, true); },
         "split(yard) "},
        {[&] { hub->Call_OnCameraSplitScreenStop(yard); }, "unite(yard) "},
        {[&] { hub->Call_OnCharacterHoldObject(hero, cup, 2); }, "player holds(hero, cup, 2) "},
        {[&] { hub->Call_OnCharacterHoldObject(anna, cup, 2); }, ""},
        {[&] { hub->Call_OnCharacterDropObject(anna, cup, 1); }, "anna drops(anna, cup, 1) "},
        {[&] { hub->Call_OnCharacterDropObject(hero, cup, 1); }, ""},
        {[&] { hub->Call_OnPlayerSpawn(hero); }, "player(hero) "},
        {[&] { hub->Call_OnSetPlayer(hero); }, ""},
        {[&]
         {
             // A way with a single point is expected to run nothing, unlike the longer one in the
             // next case.
             std::vector<engine::Vector3> way{{1, 0, 0}};
             hub->Call_OnPointAndClick(way, true);
         },
         ""},
        {[&]
         {
             // The list receives the last point, whose x is 3, and the flag, which is written as
             // 1.
             std::vector<engine::Vector3> way{{1, 0, 0}, {2, 0, 0}, {3, 0, 0}};
             hub->Call_OnPointAndClick(way, true);
         },
         "walk(3, 1) "},
    });
}

TEST_F(EventBindingsTest, ReactToItemsAndContainers)
{
    OpenWithBindings(R"(
        {"type": "EventInventoryAddRemove", "label": "add"},
        {"type": "EventInventoryAddRemove", "label": "remove key", "addRemove": "Remove", "itemID": 7},
        {"type": "EventInventoryCombine", "label": "combine key", "itemID": 7},
        {"type": "EventInventoryInteract", "label": "use key", "itemID": 7},
        {"type": "EventInventorySelect", "label": "select"},
        {"type": "EventInventorySelect", "label": "deselect", "selectDeselect": "Deselect"},
        {"type": "EventInventorySelect", "label": "hover key", "selectDeselect": "Hover", "itemID": 7},
        {"type": "EventInventorySpawn", "label": "spawn"},
        {"type": "EventContainerAddRemove", "label": "put in chest", "container": "chest"},
        {"type": "EventContainerAddRemove", "label": "take", "addRemove": "Remove"},
        {"type": "EventContainerOpenClose", "label": "open chest", "container": "chest"},
        {"type": "EventContainerOpenClose", "label": "close", "openClose": "Close"})");
    AddItem(7);
    AddItem(8);
    // The second numbers, 2 and 1, differ from the amounts that the events below pass along.
    // "add(8, 3)" thus shows that the amount comes from the event and not from the coin.
    InvInstance key(7, 2), coin(8, 1), nothing;
    auto *chest = Find<Container>("chest"), *shelf = &Add<Container>("shelf");
    // The player's own collection decides between the two families of bindings: changes in it run
    // the inventory bindings, while changes in the collection of a chest or shelf run the
    // container bindings. Adding the key to the chest gives "put in chest(chest, 7)" but no "add".
    auto* pockets = KickStarter::runtimeInventory()->playerInvCollection.get();
    auto* coinOnFloor = &Add<SceneItem>("coin on floor");
    using enum InventoryEventType;
    // For combining, the first item counts: key with coin runs "combine key(7, 8)", coin with key
    // runs nothing. Hovering over an empty instance or over null must be ignored and not reported
    // as an item.
    Check({
        {[&] { hub->Call_OnChangeInventory(pockets, &coin, Add, 3); }, "add(8, 3) "},
        {[&] { hub->Call_OnChangeInventory(pockets, &coin, Remove, 3); }, ""},
        {[&] { hub->Call_OnChangeInventory(pockets, &key, Remove, 1); }, "remove key(7, 1) "},
        {[&] { hub->Call_OnChangeInventory(chest->invCollection.get(), &key, Add, 1); }, "put in chest(chest, 7) "},
        {[&] { hub->Call_OnChangeInventory(shelf->invCollection.get(), &key, Add, 1); }, ""},
        {[&] { hub->Call_OnChangeInventory(shelf->invCollection.get(), &key, Remove, 1); }, "take(shelf, 7) "},
        {[&] { hub->Call_OnChangeInventory(pockets, &key, Select, 1); }, "select(7) "},
        {[&] { hub->Call_OnChangeInventory(pockets, &key, Deselect, 1); }, "deselect(7) "},
        {[&] { hub->Call_OnInventoryHover(pockets, &key); }, "hover key(7) "},
        {[&] { hub->Call_OnInventoryHover(pockets, &nothing); }, ""},
        {[&] { hub->Call_OnInventoryHover(pockets, nullptr); }, ""},
        {[&] { hub->Call_OnUseInventory(&key, 2); }, "use key(7, 2) "},
        {[&] { hub->Call_OnUseInventory(&coin, 2); }, ""},
        {[&] { hub->Call_OnCombineInventory(&key, &coin); }, "combine key(7, 8) "},
        {[&] { hub->Call_OnCombineInventory(&coin, &key); }, ""},
        {[&] { hub->Call_OnInventorySpawn(&coin, coinOnFloor); }, "spawn(8, coin on floor) "},
        {[&] { hub->Call_OnContainerOpenClose(chest, true); }, "open chest(chest) "},
        {[&] { hub->Call_OnContainerOpenClose(shelf, true); }, ""},
        {[&] { hub->Call_OnContainerOpenClose(shelf, false); }, "close(shelf) "},
    });
}

TEST_F(EventBindingsTest, ReactToDocumentsAndObjectives)
{
    OpenWithBindings(R"(
        {"type": "EventDocumentAddRemove", "label": "add"},
        {"type": "EventDocumentAddRemove", "label": "remove diary", "addRemove": "Remove", "documentID": 3},
        {"type": "EventDocumentOpenClose", "label": "open diary", "documentID": 3},
        {"type": "EventDocumentOpenClose", "label": "close", "openClose": "Close"},
        {"type": "EventObjectiveSelect", "label": "select 6", "objectiveID": 6},
        {"type": "EventObjectiveUpdate", "label": "any"},
        {"type": "EventObjectiveUpdate", "label": "other", "objectiveID": 9},
        {"type": "EventObjectiveUpdate", "label": "start", "objectiveStateCondition": "Started"},
        {"type": "EventObjectiveUpdate", "label": "update", "objectiveStateCondition": "Updated"},
        {"type": "EventObjectiveUpdate", "label": "complete", "objectiveStateCondition": "Completed"},
        {"type": "EventObjectiveUpdate", "label": "fail", "objectiveStateCondition": "Failed"})");
    Document diary;
    diary.ID = 3;
    // One instance has a document and the other has none. The blank one is reported as -1 by
    // bindings that name no document, and is ignored by those that ask for document 3.
    DocumentInstance found, blank;
    found.Document = &diary;

    Objective escape;
    escape.ID = 6;
    // The states that a new objective may already have are removed, so that it has exactly the
    // ones made below.
    escape.states.clear();
    for (const auto type : {ObjectiveStateType::Active, ObjectiveStateType::Complete, ObjectiveStateType::Fail})
    {
        escape.states.push_back(std::make_shared<ObjectiveState>());
        // The id of each state equals the number of its type, which lets the update function below
        // choose a state by casting the type.
        escape.states.back()->ID = static_cast<int>(type);
        escape.states.back()->stateType = type;
    }
    const auto task = std::make_shared<ObjectiveInstance>();
    task->linkedObjective = &escape;
    KickStarter::runtimeObjectives()->playerObjectiveInstances = {task};
    // Puts the objective into a state with a given predecessor and then reports the change. Both
    // ids must be set before the call, because the conditions are judged from them; -1 stands for
    // no earlier state.
    const auto update = [&](ObjectiveStateType state, int previousStateID)
    {
        task->currentStateID = static_cast<int>(state);
        task->previousStateID = previousStateID;
        hub->Call_OnObjectiveUpdate(task.get());
    };

    // For an active objective the predecessor decides: from -1 it counts as started only, from 0
    // as updated only. A completed or failed one is expected to run "start" and "update" as well
    // as its own condition. The binding without a condition runs each time, and the one for
    // objective 9 never does.
    Check({
        {[&] { hub->Call_OnAddRemoveDocument(&found, true); }, "add(3) "},
        {[&] { hub->Call_OnAddRemoveDocument(&blank, true); }, "add(-1) "},
        {[&] { hub->Call_OnAddRemoveDocument(&found, false); }, "remove diary(3) "},
        {[&] { hub->Call_OnAddRemoveDocument(&blank, false); }, ""},
        {[&] { hub->Call_OnHandleDocument(&found, true); }, "open diary(3) "},
        {[&] { hub->Call_OnHandleDocument(&blank, false); }, "close(-1) "},
        {[&] { hub->Call_OnObjectiveSelect(task.get()); }, "select 6(6) "},
        {[&] { update(ObjectiveStateType::Active, -1); }, "any(6) start(6) "},
        {[&] { update(ObjectiveStateType::Active, 0); }, "any(6) update(6) "},
        {[&] { update(ObjectiveStateType::Complete, 0); }, "any(6) start(6) update(6) complete(6) "},
        {[&] { update(ObjectiveStateType::Fail, -1); }, "any(6) start(6) update(6) fail(6) "},
    });
}

TEST_F(EventBindingsTest, ReactToMenusSpeechAndOptions)
{
    // The binding "click" names an element but no menu, and still answers clicks on both Save and
    // Load: the element's name counts only together with a menu's name. A left-out volumeType, on
    // the other hand, doesn't mean every volume, as the last case of the table shows.
    OpenWithBindings(R"(
        {"type": "EventMenuClick", "label": "click save", "menuName": "Pause", "elementName": "Save"},
        {"type": "EventMenuClick", "label": "click", "elementName": "Nobody"},
        {"type": "EventMenuHover", "label": "hover pause", "menuName": "Pause"},
        {"type": "EventMenuTurnOnOff", "label": "pause on", "menuName": "Pause"},
        {"type": "EventMenuTurnOnOff", "label": "off", "onOff": "Off"},
        {"type": "EventMenuJournalPage", "label": "add page"},
        {"type": "EventMenuJournalPage", "label": "remove page", "addRemove": "Remove"},
        {"type": "EventConversationStart", "label": "start talk", "conversation": "talk"},
        {"type": "EventConversationStart", "label": "end", "startEnd": "End"},
        {"type": "EventConversationClick", "label": "option"},
        {"type": "EventSpeechStart", "label": "speak"},
        {"type": "EventSpeechStart", "label": "fall silent", "startStop": "Stop"},
        {"type": "EventSpeechStart", "label": "narrated", "startStop": "Stop", "speakerType": "Narrator"},
        {"type": "EventOptionsLanguage", "label": "language"},
        {"type": "EventOptionsSubtitles", "label": "subtitles"},
        {"type": "EventOptionsVolume", "label": "speech", "volumeType": "Speech"},
        {"type": "EventOptionsVolume", "label": "music"})");
    // No binding names the menu "Map" or the element "Load"; they serve as the strangers of this
    // test.
    auto &pause = engine::resources.Create<Menu>(), &map = engine::resources.Create<Menu>();
    MenuElement save, load;
    pause.title = "Pause";
    map.title = "Map";
    save.title = "Save";
    load.title = "Load";
    auto *talk = Find<Conversation>("talk"), *chat = &Add<Conversation>("chat");
    // The narration keeps its speaker empty, which is what separates it from a character's line.
    // When it stops, only "narrated" runs; when anna's line stops, only "fall silent" does.
    Speech line, narration;
    line.speaker = Find<Char>("anna");
    // A missing element leaves an empty place between the commas, as in "hover pause(Pause, , 0)",
    // so the number of values stays the same.
    Check({
        {[&] { hub->Call_OnMenuElementClick(&pause, &save, 1, 0); },
         "click save(Pause, Save, 1) click(Pause, Save, 1) "},
        {[&] { hub->Call_OnMenuElementClick(&pause, &load, 1, 0); }, "click(Pause, Load, 1) "},
        {[&] { hub->Call_OnMouseOverMenuElement(&pause, nullptr, 0); }, "hover pause(Pause, , 0) "},
        {[&] { hub->Call_OnMouseOverMenuElement(&map, nullptr, 0); }, ""},
        {[&] { hub->Call_OnMenuTurnOn(&pause, true); }, "pause on(Pause) "},
        {[&] { hub->Call_OnMenuTurnOn(&map, true); }, ""},
        {[&] { hub->Call_OnMenuTurnOff(&map, true); }, "off(Map) "},
        {[&] { hub->Call_OnModifyJournalPage(nullptr, nullptr, 0, true); }, "add page() "},
        {[&] { hub->Call_OnModifyJournalPage(nullptr, nullptr, 0, false); }, "remove page() "},
        {[&] { hub->Call_OnStartConversation(talk); }, "start talk(talk) "},
        {[&] { hub->Call_OnStartConversation(chat); }, ""},
        {[&] { hub->Call_OnEndConversation(chat); }, "end(chat) "},
        {[&] { hub->Call_OnClickConversation(chat, 2); }, "option(chat) "},
        {[&] { hub->Call_OnStartSpeech(&line, line.speaker, "Hm", 0); }, "speak(anna) "},
        {[&] { hub->Call_OnStopSpeech(&line, line.speaker); }, "fall silent(anna) "},
        {[&] { hub->Call_OnStopSpeech(&narration, nullptr); }, "narrated() "},
        {[&] { hub->Call_OnChangeLanguage(2); }, "language(2) "},
        {[&] { hub->Call_OnChangeSubtitles(true); }, "subtitles(1) "},
        {[&] { hub->Call_OnChangeSubtitles(false); }, "subtitles(0) "},
        {[&] { hub->Call_OnChangeVolume(SoundType::Speech, 0.5f); }, "speech(0.5) "},
        {[&] { hub->Call_OnChangeVolume(SoundType::Other, 0.5f); }, ""},
    });
}

TEST_F(EventBindingsTest, ReactToScenesSavesAndVariables)
{
    // Left-out conditions of a scene switch mean before the change and not due to a loaded save.
    // That is why "leave for save" stays silent in the table, and why "changed", which asks for
    // either cause, runs beside both "arrive" and "loaded". A varID of -2 matches none of the
    // variables below.
    OpenWithBindings(R"(
        {"type": "EventBeginGame", "label": "begin"},
        {"type": "EventSceneCompletePreload", "label": "preloaded"},
        {"type": "EventSceneSwitch", "label": "leave"},
        {"type": "EventSceneSwitch", "label": "leave for save", "dueToLoadingSave": "Yes"},
        {"type": "EventSceneSwitch", "label": "arrive", "beforeAfter": "After"},
        {"type": "EventSceneSwitch", "label": "loaded", "beforeAfter": "After", "dueToLoadingSave": "Yes"},
        {"type": "EventSceneSwitch", "label": "changed", "beforeAfter": "After", "dueToLoadingSave": "Either"},
        {"type": "EventSaveSave", "label": "save"},
        {"type": "EventSaveSave", "label": "saved", "fileAccessState": "After"},
        {"type": "EventSaveLoad", "label": "load"},
        {"type": "EventSaveLoad", "label": "load failed", "fileAccessState": "Fail"},
        {"type": "EventSaveProfile", "label": "profile"},
        {"type": "EventVariableChange", "label": "global"},
        {"type": "EventVariableChange", "label": "nothing", "varID": -2},
        {"type": "EventVariableChange", "label": "local 5", "variableLocation": "Local", "varID": 5},
        {"type": "EventVariableChange", "label": "component", "variableLocation": "Component"},
        {"type": "EventVariableChange", "label": "lamp 5", "variableLocation": "Component", "variables": "lamp",
         "varID": 5})");
    // Makes a variable that has nothing but its id. The test keeps the pointers, so it can change
    // a value later and let the variable itself raise the event.
    const auto variable = [](int id)
    {
        const auto made = std::make_shared<GVar>();
        made->id = id;
        return made;
    };
    // Three of the four share the id 5, so only the place where a variable is kept can tell them
    // apart. The fourth, a local one with id 6, checks that "local 5" also looks at the id.
    const auto global = variable(5), local = variable(5), otherLocal = variable(6), other = variable(5);
    KickStarter::runtimeVariables()->globalVars = {global};
    KickStarter::localVariables()->localVars = {local, otherLocal};
    Add<Variables>("radio").vars = {other};
    // The file has the id 4 while the calls below pass 9, so the text reveals which of the two a
    // binding hands on: 9 before saving and after a failed load, 4 after saving and before
    // loading.
    SaveFile file(4, 0, "", "", nullptr, "", 0);
    // Before a change the list receives the name of the coming scene, "Third"; afterwards it
    // receives that of the open one, "Second". Switching the player counts as an ordinary change,
    // while loading within the same scene counts as loading a save.
    Check({
        {[&] { hub->Call_OnBeginGame(); }, "begin() "},
        {[&] { hub->Call_OnCompleteScenePreload("Third"); }, "preloaded(Third) "},
        {[&] { hub->Call_OnBeforeChangeScene("Third"); }, "leave(Third) "},
        {[&] { hub->Call_OnAfterChangeScene(LoadingGame::No); }, "arrive(Second) changed(Second) "},
        {[&] { hub->Call_OnAfterChangeScene(LoadingGame::JustSwitchingPlayer); }, "arrive(Second) changed(Second) "},
        {[&] { hub->Call_OnAfterChangeScene(LoadingGame::InSameScene); }, "loaded(Second) changed(Second) "},
        {[&] { hub->Call_OnSave(FileAccessState::Before, 9, &file); }, "save(9) "},
        {[&] { hub->Call_OnSave(FileAccessState::After, 9, &file); }, "saved(4) "},
        {[&] { hub->Call_OnLoad(FileAccessState::Before, 9, &file); }, "load(4) "},
        {[&] { hub->Call_OnLoad(FileAccessState::After, 9, &file); }, ""},
        {[&] { hub->Call_OnLoad(FileAccessState::Fail, 9, &file); }, "load failed(9) "},
        {[&] { hub->Call_OnSwitchProfile(2); }, "profile(2) "},
        {[&] { global->SetIntegerValue(1); }, "global(5) "},
        {[&] { local->SetIntegerValue(1); }, "local 5(5) "},
        {[&] { otherLocal->SetIntegerValue(1); }, ""},
        {[&] { other->SetIntegerValue(1); }, "component(radio:5) "},
        {[&] { Find<Variables>("lamp")->vars[0]->SetIntegerValue(1); }, "component(lamp:5) lamp 5(lamp:5) "},
    });
}

TEST_F(EventBindingsTest, CountOnlyWhileTheirRunnerIsEnabled)
{
    // The null entry stands before the real one, so the test also shows that an empty place
    // doesn't keep later bindings from being enabled.
    OpenWithBindings(R"(null, {"type": "EventHotspotFlash"})");
    hub->Call_OnHotspotsFlash();
    EXPECT_EQ(TakeListsRun(), "OnHotspotsFlash() ");

    runner->SetEnabled(false);
    hub->Call_OnHotspotsFlash();
    EXPECT_EQ(TakeListsRun(), "");

    runner->SetEnabled(true);
    hub->Call_OnHotspotsFlash();
    // The text must appear once: a binding that was still listening from before, or that began to
    // listen twice, would write it again.
    EXPECT_EQ(TakeListsRun(), "OnHotspotsFlash() ");
}

TEST_F(EventBindingsTest, RestWhenWhatTheyAreForIsGone)
{
    OpenWithBindings(R"({"type": "EventHotspotInteract"})");
    const auto binding = runner->events[0];
    auto& door = Add<Hotspot>("Door");
    auto& window = Add<Hotspot>("Window");
    // The field is set while the runner is off, so that the binding starts anew with its door. It
    // is reached by name through reflection, and the cast is unchecked: the field must really be a
    // Ref to a Hotspot.
    runner->SetEnabled(false);
    *static_cast<engine::Ref<Hotspot>*>(binding->GetType().FindField("hotspot")->In(binding.get())) = &door;
    runner->SetEnabled(true);
    hub->Call_OnInteractHotspot(&window, nullptr);
    EXPECT_EQ(TakeListsRun(), "");
    hub->Call_OnInteractHotspot(&door, nullptr);
    EXPECT_NE(TakeListsRun(), "");
    engine::DestroyNow(&door.Owner());
    // The reference to the door is empty now, just like that of a binding which never named a
    // hotspot. The binding must not take this for "any hotspot" and answer for the window.
    hub->Call_OnInteractHotspot(&window, nullptr);
    EXPECT_EQ(TakeListsRun(), "");
}

TEST_F(EventBindingsTest, LeaveOutValuesThatTheListHasNoPlaceFor)
{
    OpenWithBindings(R"({"type": "EventMenuClick"})");
    EventBase& binding = *runner->events[0];
    auto& menu = engine::resources.Create<Menu>();
    menu.title = "Pause";

    // The list has the places 10 and 11 for texts and 12 for a number. With just 10 known, only
    // the menu's name arrives; the others keep "" and -1, although the event carried the slot 3.
    // The missing ids are filled up with -1.
    binding.parameterIDs = {10}; // an older binding, with fewer values
    hub->Call_OnMenuElementClick(&menu, nullptr, 3, 0);
    EXPECT_EQ(TakeListsRun(), "OnMenuElementClick(Pause, , -1) ");
    EXPECT_EQ(binding.parameterIDs, std::vector<int>({10, -1, -1}));

    // The menu's name is sent to the number 12, the element's to 99, which doesn't exist, and the
    // slot to the text 10. None of them arrives, so the list still shows "Pause" from the call
    // before, although the title is "Map" by now. The surplus fourth id is cut off.
    binding.parameterIDs = {12, 99, 10, 11}; // a number can't receive a name, nor a text a number
    menu.title = "Map";
    hub->Call_OnMenuElementClick(&menu, nullptr, 3, 0);
    EXPECT_EQ(TakeListsRun(), "OnMenuElementClick(Pause, , -1) ");
    EXPECT_EQ(binding.parameterIDs.size(), 3u);

    // A binding without a list has nothing to run and must simply do nothing.
    binding.actionListAsset = nullptr;
    hub->Call_OnMenuElementClick(&menu, nullptr, 3, 0);
    EXPECT_EQ(TakeListsRun(), "");
}

TEST_F(EventBindingsTest, TellDesignersWhenTheyRun)
{
    // Only item 7 gets a name, so its sentence says 'Lamp', while the sentence for item 8 falls
    // back to the number. The local variable 3 is described by its number too.
    AddItem(7, "Lamp");
    OpenWithBindings(R"(
        {"type": "EventHotspotSelect", "hotspot": "door"},
        {"type": "EventCameraSplitScreen", "camera": "hall", "startStop": "Stop"},
        {"type": "EventInventorySelect", "itemID": 7, "selectDeselect": "Hover"},
        {"type": "EventInventoryCombine", "itemID": 8},
        {"type": "EventMenuClick", "menuName": "Pause", "elementName": "Save"},
        {"type": "EventSceneSwitch", "beforeAfter": "After", "dueToLoadingSave": "Yes"},
        {"type": "EventVariableChange", "variableLocation": "Local", "varID": 3})");
    // Each row belongs to the binding at the same position in the JSON above, so both have to be
    // changed together. The name of the event follows the condition and not just the type: an
    // EventInventorySelect set to "Hover" calls itself OnInventoryHover, and an EventHotspotSelect
    // without onSelect is a deselection.
    const char* const expected[][2] = {
        {"OnHotspotDeselect", "Whenever hotspot 'door' is deselected."},
        {"OnCameraSplitScreenStop", "Whenever camera 'hall's split-screen effect stops."},
        {"OnInventoryHover", "Whenever item 'Lamp' is hovered."},
        {"OnInventoryCombine", "Whenever item 8 is combined with another."},
        {"OnMenuElementClick", "Whenever menu Pause's 'Save' element is clicked on."},
        {"OnAfterChangeScene", "After a change in the active scene, due to loading a save-file."},
        {"OnVariableChange", "Whenever Local variable 3's value is changed."},
    };
    for (std::size_t i = 0; i < std::size(expected); ++i)
    {
        EXPECT_EQ(runner->events[i]->EventName(), expected[i][0]);
        EXPECT_EQ(runner->events[i]->ConditionHelp(), expected[i][1]);
    }
}
