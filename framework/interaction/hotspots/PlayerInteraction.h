#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/shapes/Shapes.h"
#include "menus/HotspotLabelData.h"
#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class ActionListAsset;
class Button;
class Char;
class Hotspot;
class HotspotUse;
class InvInstance;
class InvItem;
class Marker;
class Menu;
struct MainData;
enum class GameState;
enum class HotspotDetection;
enum class MouseState;

/// Finds the hotspot that the player means, works out which of its interactions a click stands for, brings the player
/// character there and runs it. It also goes through the interactions, and says in words what a click would do.
class PlayerInteraction : public engine::Component
{
    REFLECT(PlayerInteraction, engine::Component, hotspotsPreventCameraDragging)

public:
    bool hotspotsPreventCameraDragging = false; ///< a drag that begins on one moves no camera
    bool inPreInteractionCutscene = false;      ///< the player turns to a hotspot before its script begins

    enum class InteractionType
    {
        Use,
        Examine,
        Inventory
    };

    // Called by the frame driver
    void UpdateInteractionLabel();
    void UpdateInteraction();
    void UpdateInventory();

    // --- Selection. Each getter may return none. ---

    Hotspot* GetActiveHotspot() const { return hotspot; }
    Hotspot* GetLastOrActiveHotspot();
    /// To which the player walks.
    Hotspot* GetHotspotMovingTo() const { return hotspotMovingTo; }
    /// When the settings leave the detection to scripts.
    void SetActiveHotspot(Hotspot* newHotspot);
    void DeselectHotspot(bool isInstant = false);

    /// What the player means now.
    Hotspot* CheckForHotspots();
    /// Under the cursor, whatever is selected. While the player chooses where to walk, none is.
    bool IsMouseOverHotspot();
    /// Whether one rests on a hotspot that it will use when it lifts.
    static bool IsFingerDeciding();
    Hotspot* MouseOverHotspot();
    engine::LayerMask HotspotLayerMask();
    void SetHotspotLayerMask(engine::LayerMask mask) { hotspotLayerMask = mask; }

    // In parts of the screen, from the upper left
    engine::Vector2 GetHotspotScreenCentre() const;
    engine::Vector2 GetLastHotspotScreenCentre();

    /// Whether the hotspot has an interaction for the selected item.
    bool DoesHotspotHaveInventoryInteraction() const;
    /// Whether the player lets go of the selected item.
    bool IsDroppingInventory() const;
    /// On a touch screen, the first one only selects.
    bool RequireTwoTaps() const;
    /// Runs it when the player asks for it.
    bool IsInvokingDefaultInteraction();
    virtual bool EngineUIBlocksClick() const;

    // --- Running interactions. A call ends what is under way, without running its script. ---

    /// Without a hotspot, the selected one. The item may be none.
    void ClickButton(InteractionType interactionType, int selectedCursorID,
                     std::shared_ptr<InvInstance> selectedInvInstance = nullptr, Hotspot* clickedHotspot = nullptr);
    void UseHotspot(Hotspot* newHotspot, int selectedCursorID = -1);
    void UseHotspot(Hotspot* newHotspot, Button* newButton);
    void ExamineHotspot(Hotspot* newHotspot);
    void UseInventoryOnHotspot(Hotspot* newHotspot, std::shared_ptr<InvInstance> invInstance, bool requireCarry);
    /// Runs what the player has gone to.
    void ClickHotspotToInteract(Hotspot* newHotspot);
    /// Only walks.
    void ClickHotspotToWalk(const Marker* marker);
    void RunUnhandledHotspotInteraction(ActionListAsset* actionListAsset, Hotspot* newHotspot, bool passHotspot);

    /// Also lets the player stop.
    void StopMovingToHotspot();
    void StopInteraction();
    // What the player is on the way to do, in saved games
    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);
    /// What was clicked in this frame has been dealt with.
    void IgnoreInputThisFrame() { ignoreInputThisFrame = true; }

    // --- Going through the interactions of the hotspot, or of the item under the cursor ---

    int InteractionIndex() const { return interactionIndex; }
    void SetInteractionIndex(int value) { interactionIndex = value; }
    void ResetInteractionIndex();
    /// For what has been selected again: to where the player was, or to the beginning, as the settings say. An item
    /// that belongs to the interaction there is selected, too; `getItemID` tells it, and -1 for none.
    void RestoreInteractionIndex(int& lastIndex, const std::function<int()>& getItemID, bool putsItemAway);
    void OffsetInteraction(bool goForward);
    void SetNextInteraction() { OffsetInteraction(true); }
    void SetPreviousInteraction() { OffsetInteraction(false); }
    /// Only selects the next item, if it is one.
    void PreAutoCycle();
    /// The verb gone to; -1 for none.
    int GetActiveUseButtonIconID();
    /// On an interaction menu.
    void ClickInteractionIcon(Menu* menu, int iconID);

    // --- What a click would do, in words ---

    void UpdateInteractionLabel(int language);
    const std::string& InteractionLabel() const { return hotspotLabelData.HotspotLabel(); }
    const Vel::HotspotLabelData& HotspotLabelData() const { return hotspotLabelData; }
    /// What the player walks to do.
    const std::string& MovingToHotspotLabel() const { return movingToHotspotLabel; }

protected:
    void OnEnabled() override;

private:
    static constexpr int maxRaycastHits = 5;

    engine::Ref<Hotspot> hotspot; ///< selected
    engine::Ref<Hotspot> lastHotspot;
    engine::Ref<Hotspot> manualHotspot; ///< set by a script
    engine::Ref<Hotspot> hotspotMovingTo;
    engine::Ref<Button> button;           ///< whose interaction is under way
    std::weak_ptr<HotspotUse> currentUse; ///< until its script begins
    int interactionIndex = -1;
    int lastClickedCursorID = 0;
    bool ignoreInputThisFrame = false;
    bool hasToldOfDetector = false; ///< that the player needs one
    Vel::HotspotLabelData hotspotLabelData;
    std::string movingToHotspotLabel;

    HotspotDetection lastFrameHotspotDetection{};
    engine::LayerMask hotspotLayerMask = 0;
    std::array<engine::RayHit, maxRaycastHits> results2D;

    void OnEnterGameState(GameState state);
    void OnInventoryInteract(InvItem* /*invItem*/, int /*iconID*/) { OnUseInventory(); }
    void OnInventoryCombine(InvItem* /*invItem*/, InvItem* /*invItem2*/) { OnUseInventory(); }
    void OnUseInventory();
    void OnCharacterRecalculatePathfind(Char* character, engine::Vector3& targetPosition);

    void FollowDetectionMethod();
    void HandleInput();
    bool UseRightClickOnItem();
    void TurnHead();
    void TurnHeadToHotspot();
    void TurnHeadBack();

    void SelectHotspot(Hotspot* newHotspot);
    Hotspot* CheckHotspotValid(Hotspot* found) const;
    Hotspot* FindUnderCursor();

    void HandleInteractionMenu(MouseState mouseState);
    void CustomScriptMethod();
    void ContextSensitiveClick(MouseState mouseState);
    void FollowCursor(Hotspot* found);
    void ChooseHotspotThenInteractionClick(MouseState mouseState);

    // What a click on the selected hotspot means, by the interaction method
    void HandleInteraction(MouseState mouseState);
    void HandleContextSensitive(MouseState mouseState);
    void HandleChosenVerb(MouseState mouseState);
    void HandleChosenHotspot(MouseState mouseState);
    void UseSelectedItem();
    bool IsDroppedHere() const;

    void ConsumeClick();
    void GoOnAfterInteraction();
    void GiveUpClick();
    Button* FindUseButton(int iconID) const;
    Button* FindInventoryButton(const InvInstance* invInstance) const;
    void RunUnhandledVerb(int iconID, Hotspot* unhandledHotspot);

    // The way to the hotspot, and then its script
    void UseObject(std::shared_ptr<InvInstance> selectedInvInstance, Button* chosen);
    void BeginUse(HotspotUse use);
    engine::Routine UseObjectCo(std::shared_ptr<HotspotUse> use);
    void RunButton(const HotspotUse& use);
    void RunUnhandledItem(Hotspot* target, const InvInstance* item);
};

} // namespace Vel
