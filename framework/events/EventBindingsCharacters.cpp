/*
 * Runs action lists when a character holds or drops an object, when the active player is set and
 * when the player is sent somewhere by point and click. The reactions subscribed in Listen turn
 * characters into their scene objects and call Run with values in the order that
 * GetParameterReferences declares. Holding and dropping share a reaction and are told apart by the
 * variant alone.
 */
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"

namespace Vel
{

// The values are places in Variants, so the order here, there and in Listen must be the same.
enum class HoldDrop
{
    Hold,
    Drop
};
ENUM_NAMES(HoldDrop, Hold, Drop)

class EventCharacterHoldObject : public EventBase
{
    REFLECT(EventCharacterHoldObject, EventBase, isPlayer, character, holdDrop)

    bool isPlayer = false; ///< whoever the player is at the time, in place of `character`
    engine::Ref<Char> character;
    HoldDrop holdDrop = HoldDrop::Hold;

    std::vector<Variant> Variants() const override
    {
        return {{"Character/Hold object", "OnCharacterHoldObject"}, {"Character/Drop object", "OnCharacterDropObject"}};
    }
    int Choice() const override { return static_cast<int>(holdDrop); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Character"},
                {ParameterType::SceneObject, "Held object"},
                {ParameterType::Integer, "Attachment point ID"}};
    }

    std::string ConditionHelp() const override
    {
        return std::string("Whenever an object is ") + (holdDrop == HoldDrop::Hold ? "held" : "dropped") + " by " +
               (isPlayer ? "the Player" : Describe("character", character, "a character")) + ".";
    }

    void Listen(bool on) override
    {
        // Both events have the same signature, so one call covers them and counts: holding is
        // variant 0, dropping is 1.
        Hear<&Self::React>(on, EventManager::OnCharacterHoldObject, EventManager::OnCharacterDropObject);
    }

    void React(Char* who, engine::SceneObject* heldObject, int attachmentPointID)
    {
        // With isPlayer on, character is ignored and a null who is turned down. With it off, an
        // empty character accepts whoever comes.
        const bool isMeant = isPlayer ? who && who->IsActivePlayer() : Accepts(character, who);
        if (isMeant) Run({ObjectOf(who), heldObject, attachmentPointID});
    }
};

class EventPlayerSet : public EventBase
{
    REFLECT(EventPlayerSet, EventBase)

    std::vector<Variant> Variants() const override { return {{"Character/Set Player", "OnSetPlayer"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Player"}};
    }

    std::string ConditionHelp() const override { return "Whenever the active Player is set."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnPlayerSpawn); }
    // With a null player the list still runs, and its parameter keeps the value it had.
    void React(Player* player) { Run({ObjectOf(player)}); }
};

class EventPointClick : public EventBase
{
    REFLECT(EventPointClick, EventBase)

    std::vector<Variant> Variants() const override { return {{"Character/Point and click", "OnPointAndClick"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Vector3, "Destination"}, {ParameterType::Boolean, "Is running"}};
    }

    std::string ConditionHelp() const override { return "Whenever the Player moves via Point and Click."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnPointAndClick); }

    void React(std::vector<engine::Vector3>& pointArray, bool run)
    {
        // The last point is the destination: of a path A, B, C, the list gets C. A path of one
        // point or none is passed over, which also keeps back() from being called on an empty
        // array.
        if (pointArray.size() >= 2) Run({pointArray.back(), run});
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventCharacterHoldObject)
REGISTER_TYPE(Vel::EventPlayerSet)
REGISTER_TYPE(Vel::EventPointClick)
