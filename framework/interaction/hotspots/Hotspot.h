#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "interaction/hotspots/HotspotInteractionType.h"
#include "interaction/hotspots/InteractionSource.h"
#include "scripting/LerpUtils.h"
#include "speech/DesignedText.h"
#include "speech/ITranslatable.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Collider;
class SpriteRenderer;
} // namespace engine

namespace Vel
{

class _Camera;
class Button;
class CursorIcon;
class CursorIconBase;
class DetectHotspots;
class Highlight;
class InteractiveBoundary;
class InvInstance;
class InvItem;
class Marker;
class MatchingInvInteractionData;
class Menu;
struct InteractionCycle;

/// What a double click on a hotspot does.
enum class DoubleClickingHotspot
{
    MakesPlayerRun,
    TriggersInteractionInstantly,
    DoesNothing,
    IsRequiredToUse
};
ENUM_NAMES(DoubleClickingHotspot, MakesPlayerRun, TriggersInteractionInstantly, DoesNothing, IsRequiredToUse)

/// What a hotspot's centre point stands for.
enum class CentrePointOverrides
{
    FacingAndIconPosition,
    FacingPositionOnly,
    IconPositionOnly
};
ENUM_NAMES(CentrePointOverrides, FacingAndIconPosition, FacingPositionOnly, IconPositionOnly)

/// Something in the scene that the player can look at and use. Its object has a collider, and its layer says whether
/// the hotspot is on, and whether it is near.
///
/// Its interactions have one order, in which the player goes through them: first the verbs, then the items that the
/// player carries and that it has an interaction for.
class Hotspot : public engine::Component, public ITranslatable
{
    REFLECT(Hotspot, engine::Component, interactionSource, _limitToCamera, interactiveBoundary, hotspotName, lineID,
            highlight, walkToMarker, centrePoint, centrePointOverrides, provideUseInteraction, useButton, useButtons,
            oneClick, provideLookInteraction, lookButton, provideInvInteraction, invButtons,
            provideUnhandledUseInteraction, provideUnhandledInvInteraction, unhandledUseButton, unhandledInvButton,
            canBeLowerCase, drawGizmos, iconSortingLayer, iconSortingOrder, doubleClickingHotspot, playerTurnsHead)

public:
    InteractionSource interactionSource = InteractionSource::InScene;
    engine::Ref<InteractiveBoundary> interactiveBoundary; ///< in which the player has to stand
    std::string hotspotName;                              ///< in place of the object's own name
    int lineID = -1;                                      ///< of the name's translations
    engine::Ref<Highlight> highlight;                     ///< the object's own, unless another one is set
    engine::Ref<Marker> walkToMarker;
    engine::Ref<engine::Transform> centrePoint;
    CentrePointOverrides centrePointOverrides = CentrePointOverrides::FacingAndIconPosition;

    // What the player can do with it, and whether it is offered
    bool provideUseInteraction = false;
    std::shared_ptr<Button> useButton;               ///< of older data; see `useButtons`
    std::vector<std::shared_ptr<Button>> useButtons; ///< one for each verb
    bool oneClick = false;                           ///< there is a single interaction, which a click runs
    bool provideLookInteraction = false;
    std::shared_ptr<Button> lookButton;
    bool provideInvInteraction = false;
    std::vector<std::shared_ptr<Button>> invButtons; ///< one for each item
    bool provideUnhandledUseInteraction = false;
    bool provideUnhandledInvInteraction = false;
    std::shared_ptr<Button> unhandledUseButton; ///< for verbs without one
    std::shared_ptr<Button> unhandledInvButton; ///< for items without one

    bool canBeLowerCase = false; ///< the name, behind a verb
    bool drawGizmos = true;      ///< in editors
    std::string iconSortingLayer;
    int iconSortingOrder = 0;
    DoubleClickingHotspot doubleClickingHotspot = DoubleClickingHotspot::MakesPlayerRun;
    bool playerTurnsHead = true;  ///< to the hotspot, while it is selected
    int lastInteractionIndex = 0; ///< what the player chose last

    Hotspot();
    std::string ToString() const { return hotspotName.empty() ? GetName() : hotspotName; }

    // --- On and off ---

    void TurnOn() { TurnOn(true); }
    void TurnOff() { TurnOff(true); }
    /// Not by hand means: without changing what it was set to.
    virtual void TurnOn(bool manualSet);
    virtual void TurnOff(bool manualSet);
    /// How often it was turned on or off by hand. Whoever turns it off for a while sees here that others did so, too.
    int OrderCount() const { return orderCount; }
    virtual bool IsOn() const;

    /// The only camera with which it can be used; none for all.
    _Camera* limitToCamera() const { return _limitToCamera; }
    void SetLimitToCamera(_Camera* camera);
    void LimitToActiveCamera(const _Camera* activeCamera);

    void PlaceOnHotspotLayer();
    void PlaceOnDistantLayer();
    void OnExitPlayerVicinityMode();
    bool PlayerIsWithinBoundary() const;

    // Called by the frame driver
    /// False when it has nothing for the chosen verb or item.
    bool UpdateUnhandledVisibility();
    bool UpdateIcon() { return CanDisplayHotspotIcon(); }
    void DrawHotspotIcon(bool inWorldSpace);
    void UpdateProximity(const DetectHotspots* detectHotspots);
    void SetProximity(bool isGameplay);

    // --- Selection ---

    void SetAsActive();
    void SetAsInactive();
    void Select();
    void Deselect();
    void DeselectInstant();
    void Flash();

    // --- Interactions: none, or -1, when nothing matches ---

    Button* GetFirstUseButton() const;
    int GetFirstUseIcon() const;
    Button* GetUseButton(int iconID) const;
    Button* GetInvButton(int invID) const;
    HotspotInteractionType GetButtonInteractionType(const Button* button) const;
    void SetButtonState(Button* button, bool isEnabled);
    bool HasContextUse() const;
    bool HasContextLook() const;
    bool IsSingleInteraction() const;
    bool HasInventoryInteraction(const InvItem* invItem) const;
    // Whether they are offered or not
    bool HasEnabledInvInteraction(int itemID) const;
    bool HasEnabledUseInteraction(int iconID) const;

    // As if the player had chosen them
    void RunInteraction(const Button* button);
    void RunExamineInteraction();
    void RunUseInteraction(int iconID = -1);
    /// Without an item, the selected one.
    void RunInventoryInteraction(int invID = -1);
    void RunInventoryInteraction(const InvItem* invItem);
    void RunInventoryInteraction(std::shared_ptr<InvInstance> invInstance);

    void ShowInteractionMenus();
    void ShowInteractionMenu(Menu* menu, bool includeInventoryItems);

    // --- Going through the interactions ---

    int FindFirstEnabledInteraction() const;
    void FindFirstInteractionIndex() { lastInteractionIndex = FindFirstEnabledInteraction(); }
    int FindLastEnabledInteraction(int numInvInteractions) const;
    int GetNextInteraction(int i);
    int GetNextInteraction(int i, int numInvInteractions) const;
    int GetPreviousInteraction(int i);
    int GetPreviousInteraction(int i, int numInvInteractions) const;
    int GetNumInteractions(int numInvInteractions) const;
    const MatchingInvInteractionData& GetMatchingInvInteractionData(bool rebuild);
    /// The item that the chosen interaction is for; -1 when it is for none.
    int GetActiveInvButtonID();
    /// When it is selected again.
    void RestoreInteraction();

    // --- Texts ---

    using engine::Component::GetName;
    std::string GetName(int languageNumber) const;
    /// As the rest of a sentence, unless there is nothing before it.
    std::string GetNameBehind(const std::string& prefix, int languageNumber) const;
    /// Without a line ID, only the designed name is translated.
    void SetName(const std::string& newName, int newLineID);
    /// Of the translations of the name that is shown.
    int DisplayLineID() const { return displayLineID.value_or(lineID); }
    void UpdateLabel(int languageNumber) const;
    /// With what a click would do; -1 for the chosen verb.
    std::string GetFullLabel(int languageNumber, int cursorID = -1);
    std::string GetLabelPrefix(int languageNumber, int cursorID = -1);
    std::string GetTranslatableString(int /*index*/) const override { return ToString(); }
    int GetTranslationID(int /*index*/) const override { return lineID; }

    // --- Places and the icon ---

    virtual engine::Vector3 GetIconPosition(bool inLocalSpace = false) const;
    /// Where the player looks.
    virtual engine::Vector3 GetFacingPosition(bool inLocalSpace = false) const;
    /// In pixels from the lower left.
    engine::Vector3 GetIconScreenPosition() const;
    engine::Collider* Collider() const { return collider; }

    /// The verb that the icon shows; may be none.
    CursorIcon* GetMainIcon();
    void ResetMainIcon() { mainIcon = nullptr; }
    /// When the settings leave icons to scripts. A speed of 0 is at once.
    void SetIconVisibility(bool makeVisible, float speed = 5);

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("TurnOn", static_cast<void (Hotspot::*)()>(&Hotspot::TurnOn));
        visit("TurnOff", static_cast<void (Hotspot::*)()>(&Hotspot::TurnOff));
    }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    engine::Ref<_Camera> _limitToCamera;
    engine::Ref<engine::Collider> collider;
    bool isOn = true;
    int orderCount = 0;
    bool tooFarAway = false;

    DesignedText designedName;
    std::optional<int> displayLineID; ///< of the translations of a name that has replaced the designed one
    mutable std::string cachedLabel;  ///< the name in the player's language
    std::shared_ptr<MatchingInvInteractionData> matchingInvInteractionData;

    std::shared_ptr<CursorIcon> mainIcon;
    std::shared_ptr<CursorIconBase> hotspotIcon;
    engine::Ref<engine::SpriteRenderer> iconRenderer;
    float iconAlpha = 0;
    LerpUtils::FloatLerp iconAlphaLerp{true};
    bool manuallyShowIcon = false;
    float manualShowIconSpeed = 5;

    void UpgradeSelf();
    InteractionCycle GetCycle(int numInvInteractions) const;
    void LetPlayerGo();
    bool IsOnLayer(const std::string& layerName) const;
    void SetLayer(const std::string& layerName);
    void OnSwitchCamera(_Camera* oldCamera, _Camera* newCamera, float transitionTime);
    void OnChangeLanguage(int language) { UpdateLabel(language); }

    /// For what the player has gone to while an interaction menu is open.
    std::string GetPrefixOfMenu(int languageNumber, bool canPrepareItem);
    engine::Vector3 GetCentre(CentrePointOverrides exception, bool inLocalSpace) const;

    void GenerateMainIcon();
    bool CanDisplayHotspotIcon();
    bool HideIcon();
    bool IsBehindCamera() const;
    bool IsIconOccluded() const;
    float GetWantedIconAlpha();
    CursorIconBase* GetShownIcon();
    void DrawInScene();
};

} // namespace Vel
