/*
 * Fills the framework's managers with what a test needs, and clears what would outlast the test.
 * Each helper appends straight to the list that the game itself reads and doesn't look for
 * duplicates, so a test has to choose distinct IDs.
 */
#include "tests/support/FrameworkTest.h"
#include "characters/Player.h"
#include "events/EventManager.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "navigation/Paths.h"
#include "tests/support/TestStep.h"

FrameworkTest::~FrameworkTest()
{
// The table turns into one Clear for each event it lists. The events are static, so a listener
// left in them would be called in later tests.
#define EVENT(name, Handler) Vel::EventManager::name.Clear();
#include "events/EventTable.inc"
    TestStep::log.clear();
}

Vel::Player& FrameworkTest::AddPlayer(engine::Vector2 position, std::string name)
{
    engine::SceneObject& object = AddObject(std::move(name));
    object.transform.SetPosition(position);
    object.AddComponent<Vel::Paths>();
    auto& player = object.AddComponent<Vel::Player>();
    Vel::KickStarter::SetPlayer(&player);
    return player;
}

Vel::InvItem& FrameworkTest::AddItem(int id, std::string label)
{
    auto& item = *Vel::KickStarter::inventoryManager()->items.emplace_back(std::make_shared<Vel::InvItem>());
    item.id = id;
    // AddItem(7) gives the label "Item7".
    item.label = label.empty() ? "Item" + std::to_string(id) : std::move(label);
    return item;
}

Vel::SpeechLine& FrameworkTest::AddLine(int id, std::string text, std::vector<std::string> translations,
                                        Vel::Vel_TextType type)
{
    // The entry is made in the manager's list first and filled there, so what the caller changes
    // through the reference reaches the game.
    Vel::SpeechLine& line = Vel::KickStarter::speechManager()->lines.emplace_back();
    line.lineID = id;
    line.text = std::move(text);
    line.translationText = std::move(translations);
    line.textType = type;
    return line;
}

std::shared_ptr<Vel::InvInstance> FrameworkTest::Carry(int itemID, int count)
{
    auto& carried = Vel::KickStarter::runtimeInventory()->playerInvCollection->invInstances;
    // Each call adds an instance of its own: carrying the same item twice gives two entries, not
    // one with a larger count.
    return carried.emplace_back(std::make_shared<Vel::InvInstance>(itemID, count));
}
