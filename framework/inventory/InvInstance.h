#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/hotspots/SelectItemMode.h"
#include "inventory/ItemStackingMode.h"
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace engine
{
class Texture;
}

namespace Vel
{

class Container;
class CursorIcon;
class InvCollection;
class InvCombineInteraction;
class InvInteraction;
class InvItem;
class InvVar;
class InventoryNews;
class MatchingInvInteractionData;
class SceneItem;
struct ContainerItem;
struct InteractionCycle;

/// A stack of one item, wherever it lies. It has properties of its own, and knows which of the item's interactions are
/// disabled for it. Which stack it is matters, not what it equals: the same one may lie in the inventory and stand for
/// an object in the scene.
class InvInstance : public engine::Object, public std::enable_shared_from_this<InvInstance>
{
    REFLECT(InvInstance, engine::Object)

public:
    int itemID = -1;
    int count = 0; ///< see `SetCount`
    engine::Ref<Vel::InvItem> invItem;
    std::vector<std::shared_ptr<InvVar>> invVars;
    std::vector<std::shared_ptr<InvInteraction>> enabledInteractions;
    std::vector<std::shared_ptr<InvCombineInteraction>> enabledCombineInteractions;
    int lastInteractionIndex = 0;      ///< what the player chose last
    std::string sceneItemRememberData; ///< how the object was left that it stood for in a scene; see `SceneItem`

    // In place of what the item has
    engine::Ref<engine::Texture> overrideTex;
    engine::Ref<engine::Texture> overrideActiveTex;
    engine::Ref<engine::Texture> overrideSelectedTex;
    std::string overrideLabel;
    bool treatOverridesAsSeparate = false; ///< it is never merged with a stack that looks different

    InvInstance() = default;
    /// As many as the item allows in one stack.
    InvInstance(Vel::InvItem* invItem, int count);
    InvInstance(int itemID, int count);
    InvInstance(const std::string& itemName, int count);
    explicit InvInstance(const ContainerItem& containerItem);
    /// As it was saved.
    InvInstance(int itemID, int count, const std::string& propertyData, const std::string& disabledInteractionData,
                const std::string& disabledCombineData, std::string sceneItemRememberData);
    explicit InvInstance(const InvInstance& source);

    /// The one test whether there is anything in a stack, which may be none.
    static bool IsValid(const InvInstance* invInstance);

    // --- How many. Part of the stack may be about to be moved elsewhere. ---

    void SetCount(int value);
    /// How many of them the next move takes: all, unless there is a number.
    int TransferCount() const;
    void SetTransferCount(int value);
    bool IsPartialTransfer() const { return TransferCount() != count; }
    /// How many more it can take.
    int Capacity() const;
    Vel::ItemStackingMode ItemStackingMode() const;
    /// Without those that are being moved elsewhere.
    int GetInventoryDisplayCount() const;

    /// Takes what is to be moved out of this stack.
    std::shared_ptr<InvInstance> CreateTransferInstance();
    /// Removes them; 0 for all.
    void Clear(int amount = 0);

    /// Whether the player can take one more of it.
    bool CanStack() const;
    void AddStack();
    void RemoveStack();

    /// Whether the other stack could become part of this one.
    bool IsMatch(const InvInstance* other, bool checkProperties) const;

    /// What holds the stack; may be none.
    InvCollection* GetSource() const;
    Container* GetSourceContainer() const;

    // --- Properties ---

    InvVar* GetProperty(int id) const;
    InvVar* GetProperty(const std::string& name) const;
    void ResetProperties();

    // --- How it looks ---

    engine::Texture* Tex() const;
    engine::Texture* ActiveTex() const;
    engine::Texture* SelectedTex() const;
    /// Its own, so that it is animated by itself; none without an item.
    Vel::CursorIcon* CursorIcon();
    bool HasCursorIcon();
    /// There is something to see when the player can use it.
    bool CanBeAnimated();

    // --- Texts ---

    /// In the player's language.
    std::string ItemLabel() const;
    std::string GetLabel(int languageNumber) const;
    /// As the rest of a sentence, unless there is nothing before it.
    std::string GetLabelBehind(const std::string& prefix, int languageNumber) const;
    /// With the verb before it, when there is one.
    std::string GetFullLabel(int languageNumber) const;
    std::string GetLabelPrefix(int languageNumber, int cursorID = -1) const;
    /// "Use key on".
    std::string GetHotspotPrefixLabel(int languageNumber, bool canGive = false) const;

    // --- What the player does with it ---

    Vel::SelectItemMode SelectItemMode() const { return selectItemMode; }
    /// Only where the settings let items be given; otherwise it is to use.
    void SetSelectItemMode(Vel::SelectItemMode mode);
    void Select(Vel::SelectItemMode mode = Vel::SelectItemMode::Use);
    void Deselect();

    void Examine();
    /// With nothing to run, selects it if so asked.
    void Use(bool selectIfUnhandled);
    /// Runs what the item has for a verb.
    void Use(int iconID);
    /// The first one that the item has.
    void RunDefaultInteraction();
    /// Its verb; -1 when there is none.
    int GetFirstStandardIcon() const;
    /// This one is used on the other. With `allowSelfCombining`, as when chosen from its own menu, also on itself, and
    /// its own combinations count where the other has none.
    void Combine(InvInstance* other, bool allowSelfCombining);

    // --- Going through its verbs, and then the carried items that it can be combined with ---

    const MatchingInvInteractionData* GetMatchingInvInteractionData(bool rebuild);
    int GetNextInteraction(int i);
    int GetPreviousInteraction(int i);
    /// The item that the chosen interaction combines it with; -1 for none.
    int GetActiveInvButtonID() const;
    /// When it is chosen anew.
    void RestoreInteraction();

    // --- Enabled interactions ---

    /// By its own ID, or by that of its verb.
    void SetInteractionState(int id, bool state, bool useCursorID);
    /// By its own ID, or by that of the other item.
    void SetCombineInteractionState(int id, bool state, bool useItemID);
    /// Back to what the designer chose.
    void GenerateDefaultDisabledInteractionIDs();
    void GenerateDefaultDisabledCombineIDs();
    void UpdateInteractionsRecord();
    void UpdateCombineInteractionsRecord();

    // --- In a scene ---

    /// As an object made from the item's template; none when it has none. The object takes one of several, or a copy of
    /// the last; otherwise it stands for this very stack.
    SceneItem* SpawnInScene(bool reduceCount, bool applyRememberData);
    SceneItem* GetLinkedSceneItem() const;

    // --- Saving, in parts between ":" ---

    static std::string GetSaveData(const InvInstance* invInstance);
    /// None when the text isn't one.
    static std::shared_ptr<InvInstance> LoadData(const std::string& dataString);
    std::string GetPropertySaveData() const;
    std::string GetDisabledInteractionData() const;
    std::string GetDisabledCombineData() const;
    void LoadPropertyData(const std::string& dataString);
    // An empty text leaves what the designer chose; "#" enables all.
    void LoadDisabledInteractionData(const std::string& dataString);
    void LoadDisabledCombineData(const std::string& dataString);

private:
    friend class InvCollection;

    int transferCount = 0; ///< 0 for all
    std::shared_ptr<Vel::CursorIcon> cursorIcon;
    Vel::SelectItemMode selectItemMode = Vel::SelectItemMode::Use;
    std::shared_ptr<MatchingInvInteractionData> matchingInvInteractionData;
    // Stacks that were one share them.
    std::shared_ptr<std::set<int>> disabledInteractionIDs = std::make_shared<std::set<int>>();
    std::shared_ptr<std::set<int>> disabledCombineIDs = std::make_shared<std::set<int>>();

    void TakeDefaults();
    int LimitCount(int value) const;
    std::shared_ptr<InvInstance> Split(InventoryNews& news);

    bool IsSelected() const;
    void AnnounceSelection();
    void CombineWithOther(InvInstance& other, bool countsOwn);
    bool RunCombination(const InvInstance& with) const;
    void CombineWithSame(InvInstance& other);
    bool IsExaminedByDrop() const;
    void MergeInto(InvInstance& other);

    std::string GetCycledPrefix(int languageNumber) const;
    InteractionCycle GetCycle(int items) const;
    void SetState(std::set<int>& disabledIDs, int id, bool state, int position);
};

} // namespace Vel
