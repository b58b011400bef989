#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/cursor/CursorIconBase.h"
#include "speech/ConversationAction.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class SceneObject;
class Texture;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class Conversation;
class DialogueOption;

/// Something that the player can say in a conversation.
class ButtonDialog : public engine::Object
{
    REFLECT(ButtonDialog, engine::Object, label, lineID, icon, cursorIcon, isOn, isLocked, conversationAction,
            newConversation, ID, hasBeenChosen, autoTurnOff, linkToInventory, linkedInventoryID, dialogueOption,
            assetFile, customScriptObject, customScriptFunction)

public:
    std::string label;
    int lineID = -1;
    engine::Ref<engine::Texture> icon; ///< older form of the next
    std::shared_ptr<CursorIconBase> cursorIcon = std::make_shared<CursorIconBase>();
    bool isOn = true;
    bool isLocked = false; ///< stays on or off
    ConversationAction conversationAction = ConversationAction::ReturnToConversation;
    engine::Ref<Conversation> newConversation;
    int ID = 1; ///< unique in its conversation
    bool hasBeenChosen = false;
    bool autoTurnOff = false;     ///< when it is chosen
    bool linkToInventory = false; ///< shows only while the player carries this item
    int linkedInventoryID = 0;

    // The answer; which one counts is up to the conversation
    engine::Ref<DialogueOption> dialogueOption;
    engine::Ref<ActionListAsset> assetFile;
    engine::Ref<engine::SceneObject> customScriptObject;
    std::string customScriptFunction;

    ButtonDialog() = default;
    /// With an ID that none of the others has.
    explicit ButtonDialog(const std::vector<int>& idArray);
    ButtonDialog(int ID, const std::string& label, bool startEnabled, DialogueOption* dialogueOption,
                 bool endsConversation);
    ButtonDialog(int ID, const std::string& label, bool startEnabled, ActionListAsset* actionListAsset,
                 bool endsConversation);
    ButtonDialog(int ID, const std::string& label, bool isOn);

    bool CanShow() const;
    /// Turns older data into today's. Whether anything has changed.
    bool Upgrade();
};

} // namespace Vel
