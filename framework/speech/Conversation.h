#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "speech/ButtonDialog.h"
#include "speech/ITranslatable.h"
#include "speech/Vel_TextType.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class ActionConversation;
class ActionList;
class ActiveList;
class MenuDialogList;

/// Offers the player things to say, and answers them. The menus show its options while it is the active conversation of
/// `PlayerInput`; they count only those that can show, in slots.
class Conversation : public engine::Component, public ITranslatable
{
public:
    /// What answers the options.
    enum class InteractionSource
    {
        InScene,
        AssetFile,
        CustomScript
    };

private:
    REFLECT(Conversation, engine::Component, interactionSource, options, lastOption, autoPlay, isTimed, timer,
            defaultOption, linkedDialogList)
    REFLECT_OPERATIONS(Interact, TurnOn, TurnOff, TurnOptionOn, TurnOptionOff, UnmarkAsChosen, UnmarkAllAsChosen)

public:
    InteractionSource interactionSource = InteractionSource::InScene;
    std::vector<std::shared_ptr<ButtonDialog>> options; ///< none of them is none
    int lastOption = -1;   ///< the index of the one that was chosen for a step; -1 for none
    bool autoPlay = false; ///< an option without an alternative is chosen by itself
    bool isTimed = false;
    float timer = 5;       ///< seconds for the choice
    int defaultOption = 0; ///< the index of the one that is chosen then; without such an option, the conversation ends
    engine::Ref<MenuDialogList> linkedDialogList; ///< which shows the options

    // --- Running ---

    void Interact() { Interact(nullptr, nullptr); }
    void TurnOn() { Interact(); }
    /// For a step, whose list waits for the end or goes on from the option that is chosen.
    void Interact(ActionList* actionList, ActionConversation* actionConversation);
    void TurnOff();

    // Forced, also one that doesn't show.
    virtual void RunOption(int slot, bool force);
    void RunOptionWithID(int ID, bool force);
    /// At once.
    void RunOption(std::shared_ptr<ButtonDialog> option);

    /// Also between a choice and its answer; with the answers, if so asked.
    bool IsActive(bool includeResponses) const;
    /// What is left for the choice, from 1 to 0.
    float GetTimeRemaining() const;
    /// In a game that was saved during it, with so many seconds left for the choice.
    void GoOn(float secondsLeft);
    /// Whether its options stand in for the outputs of a step, of any or of that list.
    bool HasActionListOverride() const { return overrideActiveList != nullptr; }
    bool IsOverridingActionList(const ActionList* actionList) const;
    /// Whether a list waits for it: any, or that one. For an asset, any of its runs.
    bool HoldsList() const { return overrideActiveList || onFinishActiveList; }
    bool HoldsList(const ActionList* list, const ActionListAsset* asset) const;

    // --- ConversationOptions.cpp: by slot. Ask first whether there is one. ---

    int ConvertSlotToOption(int slot, bool force = false) const; ///< the index of the option; -1 when there is none
    bool SlotIsAvailable(int slot) const { return ConvertSlotToOption(slot) >= 0; }
    ButtonDialog* GetOption(int slot) const;
    int GetOptionID(int slot) const;
    std::string GetOptionName(int slot) const; ///< as the player reads it
    CursorIconBase* GetOptionIcon(int slot) const;
    bool OptionHasBeenChosen(int slot) const;
    int GetCount() const; ///< of those that can show
    int GetNumEnabledOptions() const;

    // By ID; nothing for one that there isn't.

    ButtonDialog* GetOptionWithID(int ID) const;
    std::string GetOptionNameWithID(int ID) const;
    CursorIconBase* GetOptionIconWithID(int ID) const;
    bool OptionWithIDHasBeenChosen(int ID) const;
    bool OptionWithIDIsActive(int ID) const;
    std::vector<int> GetIDArray() const; ///< ascending

    void TurnOptionOn(int ID);
    void TurnOptionOff(int ID);
    void SetOptionState(int ID, bool flag, bool isLocked);
    void TurnAllOptionsOn(bool includingLocked);
    void RenameOption(int ID, const std::string& newLabel, int newLineID);
    void UnmarkAsChosen(int ID);
    void UnmarkAllAsChosen();
    bool AllOptionsBeenChosen(bool onlyEnabled) const;

    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    Vel_TextType GetTranslationType(int /*index*/) const { return Vel_TextType::DialogueOption; }

protected:
    void OnCreated() override { std::erase(options, nullptr); } // that could not be read
    void OnStarted() override;
    void OnDestroyed() override;

private:
    double startTime = 0; ///< of the timed choice, in game time
    engine::RoutineRun timeOut;
    bool isOpen = false;                                    ///< from its start to its end, with the answers
    std::vector<std::shared_ptr<ButtonDialog>> loneOptions; ///< those that are being answered without a choice
    std::shared_ptr<ButtonDialog> lastLoneOption;           ///< of them, while it is open
    std::shared_ptr<ActiveList> overrideActiveList;         ///< goes on from the option that is chosen
    std::shared_ptr<ActiveList> onFinishActiveList;         ///< goes on when the conversation ends
    engine::Ref<ActionList> heldList;                       ///< that one of them was made for
    bool isListening = false;

    /// The one that is chosen by itself; none when there is a choice.
    std::shared_ptr<ButtonDialog> FindLoneOption() const;
    bool RepeatsItself() const;
    void HoldList(ActionList& list, const ActionConversation* step);
    void ReleaseList();
    void Open();
    ActionList* FindAnswer() const;
    std::shared_ptr<ActiveList> FindContinuation(ActionList& list, const ActionConversation& step, int index) const;
    void Choose(std::shared_ptr<ButtonDialog> option, bool isDelayed);
    bool RunResponse(const ButtonDialog& option, Conversation* endConversation);
    static void LetGo(ActionList* held, const std::shared_ptr<ActiveList>& next);
    static engine::Routine LetGoAfter(engine::Ref<ActionList> answer, engine::Ref<ActionList> held,
                                      std::shared_ptr<ActiveList> next);
    static engine::Routine RunDefaultLater(engine::Ref<Conversation> conversation, float seconds);
    void RunDefault();
    void StartTimer(float secondsLeft);
    /// Tells of it, once for each start.
    void End();
    bool IsResponse(const ButtonDialog& option, const ActionList* list, const ActionListAsset* asset) const;

    static std::string NameOf(const ButtonDialog* option);

    void OnEndActionList(ActionList* list, ActionListAsset* asset, bool isSkipping);
    void OnEndConversation(Conversation* conversation);
    void OnFinishLoading(int saveID);
};
ENUM_NAMES(Conversation::InteractionSource, InScene, AssetFile, CustomScript)

} // namespace Vel
