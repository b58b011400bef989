/*
 * Checks which static events of EventManager fire, with which arguments, when the hub's Call_
 * methods run. ListenToAll hooks an Ear to each event of the event table, and the Ear appends the
 * event's name and its described arguments to the global text heard. Check then fires cases one by
 * one and compares heard with the expected text, looking up objects and events by address in the
 * global names. Tests about answers, delays or bindings skip ListenToAll and add handlers of their
 * own. Since events, heard and names outlive a single test, TearDown empties them all.
 */
#include "events/EventManager.h"
#include "camera/CameraSplitOrientation.h"
#include "characters/Char.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "inventory/Container.h"
#include "inventory/HighlightType.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryEventType.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/DebugLogType.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuElement.h"
#include "persistence/FileAccessState.h"
#include "speech/Speech.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

namespace
{

// Grows with each firing, in firing order, so a comparison with it checks the order of events as
// well as their arguments.
std::string heard;
std::map<const void*, std::string> names; ///< of the objects and events that a test knows

// Picks the wording at compile time from the argument's type. Bools count as integers and read 0
// or 1, enums read as their number, and floating-point values lose their fraction, so 1.0f reads
// "1". A type that fits no branch still compiles and reads "...".
template <class T>
std::string Describe(const T& value)
{
    // A null pointer reads "none". A pointer that was never named reads as empty text, because the
    // lookup inserts an empty entry, so an object must be named before its event can be matched in
    // full.
    if constexpr (std::is_pointer_v<T>) return value ? names[value] : "none";
    else if constexpr (std::is_enum_v<T>) return std::to_string(static_cast<int>(value));
    else if constexpr (std::is_integral_v<T>) return std::to_string(value);
    else if constexpr (std::is_floating_point_v<T>) return std::to_string(static_cast<int>(value));
    else if constexpr (std::is_convertible_v<T, std::string>) return value;
    else return "...";
}

/// Writes down each firing of one event: "OnHotspotSelect(hotspot) ".
template <class Signature, engine::Event<Signature>* event>
struct Ear;

// Splits the signature into result and arguments so that Hear has the plain function type the
// event calls. With the event itself as a template argument, each event gets its own static Hear,
// which knows its source without holding any state.
template <class Result, class... Arguments, engine::Event<Result(Arguments...)>* event>
struct Ear<Result(Arguments...), event>
{
    // Answers with a default-made Result, which also compiles for void. On an event that returns
    // something, this counts as a real answer.
    static Result Hear(Arguments... arguments)
    {
        // The fold runs from left to right and puts ", " before an argument once the list has
        // text: none, "Hm" and 4 become "none, Hm, 4". Without arguments the list stays empty, as
        // in "OnBeforeImporting() ".
        std::string list;
        ((list += (list.empty() ? "" : ", ") + Describe(arguments)), ...);
        // The closing space separates firings, so expected texts must end with one too.
        heard += names[event] + "(" + list + ") ";
        return Result();
    }
};

// Stands in for a project's event binding and keeps the balance of Listen calls: 1 while
// registered once, 0 after it is released. A double registration would show as 2.
class CountedBinding : public EventBase
{
    REFLECT(CountedBinding, EventBase)

public:
    int registered = 0;

    void Listen(bool on) override { registered += on ? 1 : -1; }
    std::vector<Variant> Variants() const override { return {}; }
    std::string ConditionHelp() const override { return {}; }
};

// A listener that holds a scene change back: it stores the callback instead of running it, and the
// test calls goOn when it wants the change to proceed.
class Curtain : public engine::Object
{
    REFLECT(Curtain, engine::Object)

public:
    std::function<void()> goOn;

    // Copies the function, since the reference need not outlive the call.
    void OnDelay(SceneInfo*, const std::function<void()>& callback) { goOn = callback; }
};

class EventManagerTest : public SceneTest
{
protected:
    EventManager* hub = nullptr;

    // The base class sets up first here and tears down last in TearDown, so the hub is added, and
    // the events are cleared, while the base's set-up stands.
    void SetUp() override
    {
        SceneTest::SetUp();
        hub = &Add<EventManager>("Hub");
    }

    void TearDown() override
    {
// Expands the event table into one Clear per event. The events are static, so handlers left on
// them would also hear the next test.
#define EVENT(name, Handler) EventManager::name.Clear();
#include "events/EventTable.inc"
        heard.clear();
        // Later objects may reuse an old address and would otherwise be described by a stale name.
        names.clear();
        SceneTest::TearDown();
    }

    // Must run before the calls whose firings a test wants to read in heard.
    static void ListenToAll()
    {
// Expands the table a second time: it files the event's own name under its address, where Hear
// looks it up, then adds the Ear made for that event.
#define EVENT(name, Handler)                                                                                           \
    names[&EventManager::name] = #name;                                                                                \
    EventManager::name.Add(&Ear<EventManager::Handler, &EventManager::name>::Hear);
#include "events/EventTable.inc"
    }

    // Files the object under its address and hands the pointer back. The object must stay where it
    // is while the test runs, as a moved or copied one would no longer be found.
    template <class T>
    static T* Named(std::string name, T& object)
    {
        names[&object] = std::move(name);
        return &object;
    }

    /// The hub only asks whether its subjects exist, so that any object can stand for them.
    template <class T>
    T* Subject(const std::string& name)
    {
        // The result is a T in type alone. It may be passed, compared and checked for existence,
        // but no member of T may be read through it; tests where the hub reads fields build real
        // objects instead.
        return Named(name, reinterpret_cast<T&>(AddObject(name)));
    }

    // Gives a pointer that is not null though its object has been destroyed. This tells a check
    // for existence apart from a mere comparison with null.
    template <class T>
    T* Destroyed()
    {
        engine::SceneObject& object = AddObject();
        engine::DestroyNow(&object);
        return reinterpret_cast<T*>(&object);
    }

    // The call is wrapped in a function so that it runs inside Check, after heard was emptied. An
    // empty expected text means that no event may fire.
    struct Case
    {
        std::function<void()> fire;
        std::string expected;
    };

    // Cases run in order and share the test's objects, so a change made by one case is still there
    // for the next. A failed case does not stop the rest, and its index in the message counts from
    // 0.
    static void Check(const std::vector<Case>& cases)
    {
        for (std::size_t i = 0; i < cases.size(); i++)
        {
            heard.clear();
            cases[i].fire();
            EXPECT_EQ(heard, cases[i].expected) << "case " << i;
        }
    }
};

} // namespace

// REFLECT inside the classes is paired with a registration out here, beyond the unnamed namespace.
REGISTER_TYPE(CountedBinding)
REGISTER_TYPE(Curtain)

TEST_F(EventManagerTest, FiresTheEventsThatTheFlagsChoose)
{
    ListenToAll();
    auto* hotspot = Subject<Hotspot>("hotspot");
    auto* player = Subject<Player>("player");
    auto* container = Subject<Container>("chest");
    auto* document = Subject<DocumentInstance>("diary");
    auto* journal = Subject<MenuJournal>("journal");
    auto* file = Subject<SaveFile>("file");
    // A flag or state picks the event and is then dropped from the arguments: true in
    // OnPlaySoundtrack leads to OnPlayMusic. A soundtrack's -1 arrives as 0, while OnStopSound
    // passes -1 on. Saving reports the number 7 before and on failure but the file afterwards;
    // loading reports the file before and the number in the other two states. State 3 matches no
    // save event and stays silent.
    Check({
        {[&] { hub->Call_OnChangeGameState(GameState::Normal, GameState::Cutscene); },
         "OnExitGameState(0) OnEnterGameState(1) "},
        {[&] { hub->Call_OnChangeHotspot(hotspot, true); }, "OnHotspotSelect(hotspot) "},
        {[&] { hub->Call_OnChangeHotspot(hotspot, false); }, "OnHotspotDeselect(hotspot) "},
        {[&] { hub->Call_OnTurnHotspot(hotspot, true); }, "OnHotspotTurnOn(hotspot) "},
        {[&] { hub->Call_OnTurnHotspot(hotspot, false); }, "OnHotspotTurnOff(hotspot) "},
        {[&] { hub->Call_OnRegisterHotspot(hotspot, true); }, "OnRegisterHotspot(hotspot) "},
        {[&] { hub->Call_OnRegisterHotspot(hotspot, false); }, "OnUnregisterHotspot(hotspot) "},
        {[&] { hub->Call_OnManuallySwitchVel(true); }, "OnManuallyTurnVelOn() "},
        {[&] { hub->Call_OnManuallySwitchVel(false); }, "OnManuallyTurnVelOff() "},
        {[&] { hub->Call_OnQTEEnd(QTEType(), true); }, "OnQTEWin(0) "},
        {[&] { hub->Call_OnQTEEnd(QTEType(), false); }, "OnQTELose(0) "},
        {[&] { hub->Call_OnModifyJournalPage(journal, nullptr, 3, true); }, "OnJournalPageAdd(journal, none, 3) "},
        {[&] { hub->Call_OnModifyJournalPage(journal, nullptr, 3, false); }, "OnJournalPageRemove(journal, none, 3) "},
        {[&] { hub->Call_OnPlaySoundtrack(2, true, false, 4, 5); }, "OnPlayMusic(2, 0, 4, 5) "},
        {[&] { hub->Call_OnPlaySoundtrack(2, false, true, -1, 0); }, "OnPlayAmbience(2, 1, 0, 0) "},
        {[&] { hub->Call_OnStopSoundtrack(true, -1); }, "OnStopMusic(0) "},
        {[&] { hub->Call_OnStopSoundtrack(false, 3); }, "OnStopAmbience(3) "},
        {[&] { hub->Call_OnStopSound(nullptr, nullptr, nullptr, -1); }, "OnStopSound(none, none, none, -1) "},
        {[&] { hub->Call_OnCharacterTimeline(reinterpret_cast<Char*>(player), nullptr, 1, true); },
         "OnCharacterEnterTimeline(player, none, 1) "},
        {[&] { hub->Call_OnCharacterTimeline(reinterpret_cast<Char*>(player), nullptr, 1, false); },
         "OnCharacterExitTimeline(player, none, 1) "},
        {[&] { hub->Call_OnContainerOpenClose(container, true); }, "OnContainerOpen(chest) "},
        {[&] { hub->Call_OnContainerOpenClose(container, false); }, "OnContainerClose(chest) "},
        {[&] { hub->Call_OnHandleDocument(document, true); }, "OnDocumentOpen(diary) "},
        {[&] { hub->Call_OnHandleDocument(document, false); }, "OnDocumentClose(diary) "},
        {[&] { hub->Call_OnAddRemoveDocument(document, true); }, "OnDocumentAdd(diary) "},
        {[&] { hub->Call_OnAddRemoveDocument(document, false); }, "OnDocumentRemove(diary) "},
        {[&] { hub->Call_OnSave(FileAccessState::Before, 7, file); }, "OnBeforeSaving(7) "},
        {[&] { hub->Call_OnSave(FileAccessState::After, 7, file); }, "OnFinishSaving(file) "},
        {[&] { hub->Call_OnSave(FileAccessState::Fail, 7, file); }, "OnFailSaving(7) "},
        {[&] { hub->Call_OnSave(FileAccessState(3), 7, file); }, ""},
        {[&] { hub->Call_OnLoad(FileAccessState::Before, 7, file); }, "OnBeforeLoading(file) "},
        {[&] { hub->Call_OnLoad(FileAccessState::After, 7, file); }, "OnFinishLoading(7) "},
        {[&] { hub->Call_OnLoad(FileAccessState::Fail, 7, file); }, "OnFailLoading(7) "},
        {[&] { hub->Call_OnImport(FileAccessState::Before); }, "OnBeforeImporting() "},
        {[&] { hub->Call_OnImport(FileAccessState::After); }, "OnFinishImporting() "},
        {[&] { hub->Call_OnImport(FileAccessState::Fail); }, "OnFailImporting() "},
    });
}

// Destroyed subjects silence most of these calls. Unregistering a hotspot, a player's jump and a
// click in a conversation fire all the same, so these tell of a subject that may already be gone.
TEST_F(EventManagerTest, SaysNothingOfWhatIsMissing)
{
    ListenToAll();
    auto* hotspot = Destroyed<Hotspot>();
    auto* player = Destroyed<Player>();
    auto* conversation = Named("conversation", *Destroyed<Conversation>());
    auto* camera = Destroyed<_Camera>();
    auto* button = Subject<Button>("button");
    // Named although destroyed, because the calls that still fire must be recognisable in heard.
    // Just the address is used.
    names[hotspot] = "hotspot";
    names[player] = "player";
    // Where two subjects matter, both are tried: a live door without a button stays silent, and a
    // camera switch needs the new camera but accepts none as the old one.
    Check({
        {[&] { hub->Call_OnChangeHotspot(nullptr, true); }, ""},
        {[&] { hub->Call_OnChangeHotspot(hotspot, true); }, ""},
        {[&] { hub->Call_OnTurnHotspot(hotspot, true); }, ""},
        {[&] { hub->Call_OnInteractHotspot(hotspot, button); }, ""},
        {[&] { hub->Call_OnDoubleClickHotspot(hotspot, button); }, ""},
        {[&] { hub->Call_OnHotspotReach(hotspot, button); }, ""},
        {[&] { hub->Call_OnHotspotStopMovingTo(hotspot); }, ""},
        {[&] { hub->Call_OnHotspotSetInteractionState(hotspot, button, true); }, ""},
        {[&] { hub->Call_OnHotspotSetInteractionState(Subject<Hotspot>("door"), nullptr, true); }, ""},
        {[&] { hub->Call_OnRegisterHotspot(hotspot, false); }, "OnUnregisterHotspot(hotspot) "},
        {[&] { hub->Call_OnRunTrigger(Destroyed<Vel_Trigger>(), nullptr); }, ""},
        {[&] { hub->Call_OnTeleport(Destroyed<engine::SceneObject>()); }, ""},
        {[&] { hub->Call_OnSetPlayer(player); }, ""},
        {[&] { hub->Call_OnPlayerSpawn(player); }, ""},
        {[&] { hub->Call_OnPlayerRemove(player); }, ""},
        {[&] { hub->Call_OnPlayerJump(player); }, "OnPlayerJump(player) "},
        {[&] { hub->Call_OnOccupyPlayerStart(player, nullptr); }, ""},
        {[&] { hub->Call_OnCharacterTimeline(Destroyed<Char>(), nullptr, 0, true); }, ""},
        {[&] { hub->Call_OnStartConversation(conversation); }, ""},
        {[&] { hub->Call_OnClickConversation(conversation, 2); }, "OnClickConversation(conversation, 2) "},
        {[&] { hub->Call_OnEndConversation(conversation); }, ""},
        {[&] { hub->Call_OnContainerOpenClose(Destroyed<Container>(), true); }, ""},
        {[&] { hub->Call_OnSwitchCamera(Subject<_Camera>("old"), camera, 1); }, ""},
        {[&] { hub->Call_OnSwitchCamera(nullptr, Subject<_Camera>("new"), 1); }, "OnSwitchCamera(none, new, 1) "},
        {[&] { hub->Call_OnCameraSplitScreenStart(camera, CameraSplitOrientation::Overlay, 1, 1, true); }, ""},
        {[&] { hub->Call_OnCameraSplitScreenStop(camera); }, ""},
    });
}

TEST_F(EventManagerTest, TellsOfSpeechBySpeakerAndLineFirst)
{
    ListenToAll();
    auto* speaker = Subject<Char>("Anna");
    Speech speech, narration;
    Named("speech", speech);
    Named("narration", narration);
    // OnSpeechToken is given no speaker, so the expected "Anna, 12" comes from these two fields.
    // The narration leaves them unset and yields "none, -1".
    speech.speaker = speaker;
    speech.log.lineID = 12;
    // Each call fires two events, first the one with speaker and text or line, then its _Alt twin
    // with the speech itself. The order is part of the expected text.
    Check({
        {[&] { hub->Call_OnStartSpeech(&narration, nullptr, "Hm", 4); },
         "OnStartSpeech(none, Hm, 4) OnStartSpeech_Alt(narration) "},
        {[&] { hub->Call_OnStartSpeechScroll(&speech, speaker, "Hm", 4); },
         "OnStartSpeechScroll(Anna, Hm, 4) OnStartSpeechScroll_Alt(speech) "},
        {[&] { hub->Call_OnEndSpeechScroll(&speech, speaker, "Hm", 4); },
         "OnEndSpeechScroll(Anna, Hm, 4) OnEndSpeechScroll_Alt(speech) "},
        {[&] { hub->Call_OnCompleteSpeechScroll(&speech, speaker, "Hm", 4); },
         "OnCompleteSpeechScroll(Anna, Hm, 4) OnCompleteSpeechScroll_Alt(speech) "},
        {[&] { hub->Call_OnStopSpeech(&speech, speaker); }, "OnStopSpeech(Anna) OnStopSpeech_Alt(speech) "},
        {[&] { hub->Call_OnSpeechToken(&speech, "key", "value"); },
         "OnSpeechToken(Anna, 12, key, value) OnSpeechToken_Alt(speech, key, value) "},
        {[&] { hub->Call_OnSpeechToken(&narration, "key", "value"); },
         "OnSpeechToken(none, -1, key, value) OnSpeechToken_Alt(narration, key, value) "},
    });
}

TEST_F(EventManagerTest, TellsOfItemsByWhereTheyLie)
{
    // Set first, because the player's collection is fetched through KickStarter further down.
    KickStarter::SetPersistentEngine();
    ListenToAll();
    InvItem item;
    Named("lamp", item);
    // Makes stacks of five that share one item, so plain events read "lamp" for each of them and
    // the _Alt events tell them apart by name.
    const auto stack = [&](const std::string& name)
    {
        auto result = std::make_shared<InvInstance>();
        result->itemID = 7;
        result->count = 5;
        result->invItem = &item;
        Named(name, *result);
        return result;
    };

    const auto carried = stack("carried"), stored = stack("stored"), loose = stack("loose"), empty = stack("empty");
    // Its item is still set, so the zero count alone makes it pass for no item: using, combining
    // or failing to take it is silent, and OnEnableInteractionMenus reports none.
    empty->count = 0;
    InvCollection& pockets = *KickStarter::runtimeInventory()->playerInvCollection;
    // Created ahead of the using enum below, after which Add means the enumerator and hides the
    // fixture's Add.
    Container& chest = Add<Container>("Chest");
    InvCollection other;
    Named("pockets", pockets);
    Named("chest", chest);
    Named("content", *chest.invCollection);
    Named("other", other);
    // These lists decide where a stack lies: carried with the player, stored in the chest, and
    // loose in neither.
    pockets.invInstances = {carried};
    chest.invCollection->invInstances = {stored};

    using enum InventoryEventType;
    // An amount of -1 becomes the stack's whole count, 5, while 0 and 2 pass unchanged. Without a
    // collection the hub finds the one holding the stack: carried leads to pockets, stored to
    // content. Player stacks fire the inventory event, chest stacks the container event, and a
    // stack in the unrelated collection just the _Alt one. For loose with no collection, adding
    // and removing are silent, yet selecting fires the plain event and deselecting fires both,
    // with none as the collection.
    Check({
        {[&] { hub->Call_OnChangeInventory(&pockets, carried.get(), Add, -1); },
         "OnInventoryAdd(lamp, 5) OnInventoryAdd_Alt(pockets, carried, 5) "},
        {[&] { hub->Call_OnChangeInventory(nullptr, carried.get(), Remove, 0); },
         "OnInventoryRemove(lamp, 0) OnInventoryRemove_Alt(pockets, carried, 0) "},
        {[&] { hub->Call_OnChangeInventory(nullptr, stored.get(), Add, -1); },
         "OnContainerAdd(chest, stored) OnInventoryAdd_Alt(content, stored, 5) "},
        {[&] { hub->Call_OnChangeInventory(chest.invCollection.get(), stored.get(), Remove, 2); },
         "OnContainerRemove(chest, stored) OnInventoryRemove_Alt(content, stored, 2) "},
        {[&] { hub->Call_OnChangeInventory(&other, loose.get(), Add, 1); }, "OnInventoryAdd_Alt(other, loose, 1) "},
        {[&] { hub->Call_OnChangeInventory(nullptr, loose.get(), Add, 1); }, ""},
        {[&] { hub->Call_OnChangeInventory(nullptr, loose.get(), Remove, 1); }, ""},
        {[&] { hub->Call_OnChangeInventory(nullptr, loose.get(), Select, 1); }, "OnInventorySelect(lamp) "},
        {[&] { hub->Call_OnChangeInventory(nullptr, loose.get(), Deselect, 1); },
         "OnInventoryDeselect(lamp) OnInventoryDeselect_Alt(none, loose) "},
        {[&] { hub->Call_OnChangeInventory(nullptr, carried.get(), Select, 1); },
         "OnInventorySelect(lamp) OnInventorySelect_Alt(pockets, carried) "},
        {[&] { hub->Call_OnChangeInventory(&pockets, nullptr, Add, 1); }, ""},

        {[&] { hub->Call_OnUseInventory(carried.get(), 3); },
         "OnInventoryInteract(lamp, 3) OnInventoryInteract_Alt(carried, 3) "},
        {[&] { hub->Call_OnUseInventory(empty.get(), 3); }, ""},
        {[&] { hub->Call_OnCombineInventory(carried.get(), loose.get()); },
         "OnInventoryCombine(lamp, lamp) OnInventoryCombine_Alt(carried, loose) "},
        {[&] { hub->Call_OnCombineInventory(carried.get(), empty.get()); }, ""},
        {[&] { hub->Call_OnInventoryHighlight(carried.get(), HighlightType::PulseOnce); },
         "OnInventoryHighlight(lamp, 2) OnInventoryHighlight_Alt(carried, 2) "},
        {[&] { hub->Call_OnInventoryHighlight(nullptr, HighlightType::PulseOnce); }, ""},
        {[&] { hub->Call_OnUseContainerFail(&chest, stored.get()); }, "OnContainerRemoveFail(chest, stored) "},
        {[&] { hub->Call_OnUseContainerFail(&chest, empty.get()); }, ""},
        {[&] { hub->Call_OnUseContainerFail(nullptr, stored.get()); }, ""},
        {[&] { hub->Call_OnEnableInteractionMenus(nullptr, carried.get()); }, "OnEnableInteractionMenus(none, lamp) "},
        {[&] { hub->Call_OnEnableInteractionMenus(nullptr, empty.get()); }, "OnEnableInteractionMenus(none, none) "},
    });
}

TEST_F(EventManagerTest, ReadsTheStateOfItsSubjectWhenItFires)
{
    ListenToAll();
    // Lets the test switch visibility by hand. The hub's call carries no flag, so the choice
    // between show and hide has to come from IsVisible at that moment.
    class Blinking : public MenuElement
    {
    public:
        bool isLit = true;
        bool IsVisible() const override { return isLit; }
    };
    Blinking element;
    Named("element", element);

    Objective objective;
    Named("objective", objective);
    // The IDs differ from the positions 0 and 1, so a lookup by index could not pass for one by
    // ID: currentStateID 9 must find the second state.
    for (int id : {4, 9})
    {
        objective.states.push_back(std::make_shared<ObjectiveState>());
        objective.states.back()->ID = id;
        Named("state " + std::to_string(id), *objective.states.back());
    }
    ObjectiveInstance instance;
    instance.linkedObjective = &objective;
    instance.currentStateID = 9;

    // The second case turns isLit off before its call, so the same element goes from show to hide.
    Check({
        {[&] { hub->Call_OnMenuElementChangeVisibility(&element); }, "OnMenuElementShow(element) "},
        {[&] { element.isLit = false, hub->Call_OnMenuElementChangeVisibility(&element); },
         "OnMenuElementHide(element) "},
        {[&] { hub->Call_OnObjectiveUpdate(&instance); }, "OnObjectiveUpdate(objective, state 9) "},
        {[&] { hub->Call_OnObjectiveSelect(&instance); }, "OnObjectiveSelect(objective, state 9) "},
    });
}

TEST_F(EventManagerTest, TakesTheLastAnswerAndKeepsWhatNobodyChanges)
{
    // ListenToAll is left out here, as its default answers would replace the results expected when
    // nobody listens. Without a handler the token gives empty text, and the message and the list
    // come back unchanged.
    const EventManager::HotspotList hotspots(2);
    EXPECT_EQ(hub->Call_OnRequestTextTokenReplacement("key", "value"), "");
    EXPECT_EQ(hub->Call_OnDebugLog("Hello", DebugLogType::Info, nullptr, true), "Hello");
    EXPECT_EQ(hub->Call_OnModifyHotspotDetectorCollection(nullptr, hotspots).size(), 2u);

    // The plus sign turns a lambda without captures into a plain function pointer. Both handlers
    // run in the order they were added, and the last answer wins even though it is empty and the
    // first was "replaced".
    EventManager::OnRequestTextTokenReplacement.Add(+[](const std::string&, const std::string&)
                                                    {
                                                        heard += "first ";
                                                        return std::string("replaced");
                                                    });
    EventManager::OnRequestTextTokenReplacement.Add(+[](const std::string&, const std::string&)
                                                    {
                                                        heard += "last ";
                                                        return std::string();
                                                    });
    EXPECT_EQ(hub->Call_OnRequestTextTokenReplacement("key", "value"), "");
    EXPECT_EQ(heard, "first last ");

    EventManager::OnDebugLog.Add(+[](const std::string& message, DebugLogType, const engine::Object*, bool)
                                 { return message + "!"; });
    EXPECT_EQ(hub->Call_OnDebugLog("Hello", DebugLogType::Info, nullptr, true), "Hello!");

    // Returns one of the two entries, so a size of 1 shows that the handler's list took the place
    // of the one passed in.
    EventManager::OnModifyHotspotDetectorCollection.Add(+[](DetectHotspots*, const EventManager::HotspotList& found)
                                                        { return EventManager::HotspotList{found[0]}; });
    EXPECT_EQ(hub->Call_OnModifyHotspotDetectorCollection(nullptr, hotspots).size(), 1u);
}

TEST_F(EventManagerTest, ASceneChangeWaitsForItsListenerUnlessThatIsGone)
{
    int changes = 0;
    // Captures the counter by reference, so copies of this function, such as the one Curtain
    // keeps, still count in the same place.
    const auto change = [&] { ++changes; };

    // With no listener, the change runs within the call.
    hub->Call_OnDelayChangeScene(nullptr, change);
    EXPECT_EQ(changes, 1);

    {
        Curtain curtain;
        // The count stays at 1 after the next call, since the curtain has the callback and has not
        // run it; goOn then brings it to 2.
        EventManager::OnDelayChangeScene.Add(&curtain, &Curtain::OnDelay);
        hub->Call_OnDelayChangeScene(nullptr, change);
        EXPECT_EQ(changes, 1);
        curtain.goOn();
        EXPECT_EQ(changes, 2);
    }

    // The curtain went out of scope without being removed from the event. Its handler no longer
    // holds the change back, which runs at once and makes 3.
    hub->Call_OnDelayChangeScene(nullptr, change);
    EXPECT_EQ(changes, 3);
}

TEST_F(EventManagerTest, AHandlerCanLeadACharacterElsewhere)
{
    // The target is passed by reference, so the handler's change reaches the caller's vector: x
    // goes from 1 to 11 while y and z stay.
    EventManager::OnCharacterRecalculatePathfind.Add(+[](Char*, engine::Vector3& target) { target.x += 10; });
    engine::Vector3 destination = {1, 2, 3};
    hub->Call_OnCharacterRecalculatePathfind(nullptr, destination);
    EXPECT_EQ(destination, engine::Vector3(11, 2, 3));
}

TEST_F(EventManagerTest, KeepsTheProjectsBindingsRegisteredWhileEnabled)
{
    auto& settings = engine::resources.Create<SettingsManager>();
    const auto binding = std::make_shared<CountedBinding>();
    // The null entry comes first to show that the hub steps over it and still reaches the binding
    // behind it.
    settings.events = {nullptr, binding};
    KickStarter::SetSettingsManager(&settings);

    // Added after the settings are in place, because bindings are registered as a manager starts.
    // The hub from SetUp was there earlier and adds nothing to the count, so 1 belongs to this
    // manager and disabling it returns the count to 0.
    auto& next = Add<EventManager>();
    EXPECT_EQ(binding->registered, 1);
    next.SetEnabled(false);
    EXPECT_EQ(binding->registered, 0);
}
