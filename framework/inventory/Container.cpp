/*
 * Ties something in the scene that holds items to its InvCollection, which does the work of adding
 * and inserting. The collection is built on creation, and the container is registered with the
 * state handler while it is enabled. Open and Close set the active container in PlayerInput and
 * then raise an event.
 */
#include "inventory/Container.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

REGISTER_TYPE(Vel::Container)

namespace Vel
{

void Container::OnCreated()
{
    // Takes the place of the empty collection that the member starts with; this one reads the slot
    // limit, the categories and the designed items.
    invCollection = std::make_shared<InvCollection>(*this);
}

void Container::OnEnabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void Container::OnStarted()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Container::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

void Container::Open()
{
    if (!Owner().IsActive())
    {
        VelDebug::LogWarning("Cannot open Container " + GetName() + " because its scene object is disabled.", this);
        return;
    }
    PlayerInput* input = KickStarter::playerInput();
    // A second call for the open container ends here, so it raises no second event.
    if (!input || input->activeContainer == this) return;

    // Set before the event, so that whoever hears it already finds this container active.
    input->activeContainer = this;
    EventManager::Call_OnContainerOpenClose(this, true);
}

void Container::Close()
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input || input->activeContainer != this) return;

    input->activeContainer = nullptr;
    EventManager::Call_OnContainerOpenClose(this, false);
}

std::shared_ptr<InvInstance> Container::Add(int itemID, int amount)
{
    return Add(std::make_shared<InvInstance>(itemID, amount));
}

std::shared_ptr<InvInstance> Container::Add(std::shared_ptr<InvInstance> invInstance)
{
    return invCollection->Add(std::move(invInstance));
}

std::shared_ptr<InvInstance> Container::InsertAt(std::shared_ptr<InvInstance> invInstance, int index,
                                                 int amountOverride)
{
    if (!InvInstance::IsValid(invInstance.get())) return nullptr;

    // The amount goes onto the stack itself, where Insert reads it.
    invInstance->SetTransferCount(amountOverride);
    return invCollection->Insert(std::move(invInstance), index);
}

std::string Container::GetLabel(int languageNumber) const
{
    return RuntimeLanguages::Translate(label, labelLineID, languageNumber, Vel_TextType::Container);
}

Vel_TextType Container::GetTranslationType(int /*index*/) const
{
    return Vel_TextType::Container;
}

} // namespace Vel
