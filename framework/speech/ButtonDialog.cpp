/*
 * Builds the options of a conversation and decides whether they can be shown. The constructors
 * that take an answer delegate to the one with only an ID, a label and a state, which ends the
 * conversation by default, and then change that if endsConversation is false. Upgrade() carries an
 * older icon over into cursorIcon.
 */
#include "speech/ButtonDialog.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/DialogueOption.h"
#include "scripting/Records.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::ButtonDialog)

namespace Vel
{

// Unlike the constructors below, this one keeps the default of returning to the conversation.
ButtonDialog::ButtonDialog(const std::vector<int>& idArray) : ID(FindFreeID(idArray, 1)) {}

ButtonDialog::ButtonDialog(int ID, const std::string& label, bool startEnabled, DialogueOption* dialogueOption,
                           bool endsConversation)
    : ButtonDialog(ID, label, startEnabled)
{
    this->dialogueOption = dialogueOption;
    if (!endsConversation) conversationAction = ConversationAction::ReturnToConversation;
}

ButtonDialog::ButtonDialog(int ID, const std::string& label, bool startEnabled, ActionListAsset* actionListAsset,
                           bool endsConversation)
    : ButtonDialog(ID, label, startEnabled)
{
    assetFile = actionListAsset;
    if (!endsConversation) conversationAction = ConversationAction::ReturnToConversation;
}

ButtonDialog::ButtonDialog(int ID, const std::string& label, bool isOn)
    : label(label), isOn(isOn), conversationAction(ConversationAction::Stop), ID(ID)
{
}

bool ButtonDialog::CanShow() const
{
    // An option that is off stays hidden, whatever the player carries.
    if (!isOn || !linkToInventory) return isOn;

    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    return inventory->IsCarryingItem(linkedInventoryID);
}

bool ButtonDialog::Upgrade()
{
    if (!icon) return false;

    // A texture already in cursorIcon wins, and the older icon is dropped.
    if (cursorIcon && !cursorIcon->texture)
    {
        cursorIcon->ReplaceTexture(icon);
        return true;
    }
    icon = nullptr;
    return false;
}

} // namespace Vel
