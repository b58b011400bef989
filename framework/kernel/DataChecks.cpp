#include "characters/Player.h"
#include "engine/reflect/DataReader.h"
#include "engine/scene/Scenes.h"
#include "engine/shapes/Collider2D.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/Document.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuListElement.h"
#include "menus/MenuManager.h"
#include "navigation/Marker.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "persistence/ConstantID.h"
#include "scripting/GVar.h"
#include "scripting/VariablesManager.h"
#include "speech/Conversation.h"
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
    std::set<Key> known;
    for (const auto& entry : list)
    {
        const Record* record = nullptr;
        if constexpr (std::is_same_v<std::decay_t<decltype(entry)>, Record>) record = &entry;
        else record = entry ? &*entry : nullptr;
        if (!record || known.insert(record->*key).second) continue;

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
            if (interaction && !manager.GetItem(interaction->combineID))
                report("'" + item->label + "' combines with the item " + std::to_string(interaction->combineID) +
                       ", which doesn't exist");
        }
    }
}

void CheckMenus(const MenuManager& manager, const Report& report)
{
    ReportRepeated(manager.menus, &Menu::id, "menus", report);
    ReportRepeated(manager.menus, &Menu::title, "menus", report);
}

void CheckMenu(const Menu& menu, const Report& report)
{
    ReportRepeated(menu.elements, &MenuElement::ID, "elements", report);
    ReportRepeated(menu.elements, &MenuElement::title, "elements", report);

    const bool isFixed = menu.positionType == Vel_PositionType::Centred ||
                         menu.positionType == Vel_PositionType::Aligned ||
                         menu.positionType == Vel_PositionType::Manual;
    if (menu.menuSource == MenuSource::Velmora && !isFixed && menu.manualPosition == engine::Vector2())
        report("without a 'manualPosition' it lies half a screen away from what it follows; [50, 50] is right there");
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
    if (!hotspot.invButtons.empty() && !hotspot.provideInvInteraction)
        report("'invButtons' count only with 'provideInvInteraction'");
    if (!AreManagersThere()) return;

    for (const auto& button : hotspot.useButtons)
    {
        if (button && button->iconID >= 0 && !KickStarter::cursorManager()->GetCursorIconFromID(button->iconID))
            report("useButtons: there is no verb with the iconID " + std::to_string(button->iconID));
    }
    for (const auto& button : hotspot.invButtons)
    {
        if (button && button->invID >= 0 && !KickStarter::inventoryManager()->GetItem(button->invID))
            report("invButtons: there is no item with the invID " + std::to_string(button->invID));
    }
}

void CheckInteraction(const Button& button, const Report& report)
{
    if (button.playerAction == PlayerAction::WalkTo && !button.setProximity)
        report("after 'WalkTo' the interaction begins on the way, from afar: only with 'setProximity' the player gets "
               "there first");
}

void CheckConversation(const Conversation& conversation, const Report& report)
{
    ReportRepeated(conversation.options, &ButtonDialog::ID, "options", report);
}

// --- Scenes ---

template <class T>
std::vector<T*> FindActive(const engine::Scene& scene)
{
    std::vector<T*> found = engine::scenes.FindAllIn<T>(scene, true);
    std::erase_if(found,
                  [](const T* component)
                  {
                      const engine::SceneObject* object = &component->Owner();
                      while (object && object->IsActiveSelf())
                          object = object->GetParent();
                      return object || !component->IsEnabled();
                  });
    return found;
}

void CheckEngineObject(const engine::Scene& scene, const Report& report)
{
    for (const KickStarter* kickStarter : engine::scenes.FindAllIn<KickStarter>(scene, true))
    {
        std::string missing;
        for (const char* part : {"MenuSystem", "Dialog", "PlayerInput", "PlayerInteraction", "PlayerMovement",
                                 "PlayerCursor", "PlayerQTE", "SceneSettings", "NavigationManager", "ActionListManager",
                                 "LocalVariables", "MenuPreview", "EventManager"})
        {
            const engine::Type* type = engine::Type::Find("Vel." + std::string(part));
            const bool isThere = std::ranges::any_of(kickStarter->Owner().GetComponents(),
                                                     [=](const auto& other) { return other->GetType().IsA(*type); });
            if (!isThere) missing += (missing.empty() ? "" : ", ") + std::string(part);
        }
        if (!missing.empty()) report("'" + kickStarter->GetName() + "' has a KickStarter, and so needs " + missing);
    }
}

void CheckPlayers(const engine::Scene& scene, const Report& report)
{
    const std::vector<Player*> players = FindActive<Player>(scene);
    if (players.size() > 1)
        report("'" + players[0]->GetName() + "' and '" + players[1]->GetName() +
               "' are both players, but only one can be in a scene");
}

/// Saves would keep the state of only one of them.
void CheckConstantIDs(const engine::Scene& scene, const Report& report)
{
    std::map<int, const engine::SceneObject*> owners;
    for (const ConstantID* id : engine::scenes.FindAllIn<ConstantID>(scene, true))
    {
        if (id->constantID == 0) continue;

        const engine::SceneObject* owner = owners.try_emplace(id->constantID, &id->Owner()).first->second;
        if (owner != &id->Owner())
            report("'" + owner->name + "' and '" + id->GetName() + "' have the same constantID " +
                   std::to_string(id->constantID) + ", by which saves tell objects apart");
    }
}

void CheckGround(const engine::Scene& scene, const Report& report)
{
    std::vector<engine::Collider2D*> ground;
    for (const NavigationMesh* mesh : engine::scenes.FindAllIn<NavigationMesh>(scene, true))
        std::ranges::copy(mesh->Owner().GetComponents<engine::Collider2D>(), std::back_inserter(ground));
    if (ground.empty()) return;

    const auto check = [&](const engine::Component& place)
    {
        constexpr float tolerance = 0.1f;
        const engine::Vector3 position = place.GetTransform().GetPosition();
        const auto isOn = [&](const engine::Collider2D* area)
        { return (area->ClosestPoint(position) - position).Length() <= tolerance; };
        if (std::ranges::none_of(ground, isOn)) report("'" + place.GetName() + "' lies outside the ground");
    };
    for (const PlayerStart* start : engine::scenes.FindAllIn<PlayerStart>(scene, true))
        check(*start);
    std::set<const Marker*> markers;
    for (const Hotspot* hotspot : engine::scenes.FindAllIn<Hotspot>(scene, true))
    {
        if (const Marker* marker = hotspot->walkToMarker; marker && markers.insert(marker).second) check(*marker);
    }
}

void CheckInteractionMenu(const engine::Scene& scene, const Report& report)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool opensMenu = settings.interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction &&
                           settings.selectInteractions == SelectInteractions::ClickingMenu;
    const auto isIt = [](const Menu* menu) { return menu && menu->appearType == AppearType::OnInteraction; };
    if (!opensMenu || !AreManagersThere() || std::ranges::any_of(KickStarter::menuManager()->menus, isIt)) return;

    for (const Hotspot* hotspot : engine::scenes.FindAllIn<Hotspot>(scene, true))
    {
        if (!hotspot->provideUseInteraction || hotspot->useButtons.empty() || hotspot->oneClick) continue;

        return report("a click on '" + hotspot->GetName() +
                      "' opens the menu with the appearType 'OnInteraction', but the game has none: make one, or set " +
                      "'oneClick'");
    }
}

const bool areChecksKnown =
    DataReader::AddCheck(CheckInventory) && DataReader::AddCheck(CheckMenus) && DataReader::AddCheck(CheckMenu) &&
    DataReader::AddCheck(CheckMenuList) && DataReader::AddCheck(CheckVariables) && DataReader::AddCheck(CheckLines) &&
    DataReader::AddCheck(CheckVerbs) && DataReader::AddCheck(CheckHotspot) && DataReader::AddCheck(CheckInteraction) &&
    DataReader::AddCheck(CheckConversation) && DataReader::AddCheck(CheckEngineObject) &&
    DataReader::AddCheck(CheckPlayers) && DataReader::AddCheck(CheckConstantIDs) && DataReader::AddCheck(CheckGround) &&
    DataReader::AddCheck(CheckInteractionMenu);

} // namespace

} // namespace Vel
