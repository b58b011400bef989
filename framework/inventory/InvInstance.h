#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/hotspots/SelectItemMode.h"
#include <memory>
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
class MatchingInvInteractionData;

/// A stack of one item, wherever it lies.
class InvInstance : public engine::Object
{
    REFLECT(InvInstance, engine::Object)

public:
    int itemID = -1;
    int count = 0;
    engine::Ref<InvItem> invItem;
    std::vector<std::shared_ptr<InvInteraction>> enabledInteractions;
    std::vector<std::shared_ptr<InvCombineInteraction>> enabledCombineInteractions;
    int lastInteractionIndex = 0; ///< what the player chose last

    InvInstance() = default;
    InvInstance(int itemID, int count);

    /// The one test whether there is anything in a stack, which may be none.
    static bool IsValid(const InvInstance* invInstance);

    /// The first one that the item has.
    void RunDefaultInteraction() {}

    // How it looks; none when the stack isn't valid

    engine::Texture* Tex() const;
    engine::Texture* ActiveTex() const;
    /// Its own, so that it is animated by itself.
    Vel::CursorIcon* CursorIcon();
    bool HasCursorIcon();
    /// There is something to see when the player can use it.
    bool CanBeAnimated();

    /// Without those that are being moved elsewhere.
    int GetInventoryDisplayCount() const { return count; }

    Vel::SelectItemMode SelectItemMode() const { return selectItemMode; }
    /// Only where the settings let items be given; otherwise it is to use.
    void SetSelectItemMode(Vel::SelectItemMode mode);

    /// Runs what the item has for a verb.
    void Use(int iconID);
    void Examine();

    // Going through its verbs, and then the carried items that it can be combined with

    int GetNextInteraction(int i);
    int GetPreviousInteraction(int i);
    /// The item that the chosen interaction combines it with; -1 for none.
    int GetActiveInvButtonID() const;

    /// "Use key on".
    std::string GetHotspotPrefixLabel(int languageNumber, bool canGive = false) const;

    /// What holds the stack; may be none.
    InvCollection* GetSource() const;
    Container* GetSourceContainer() const;

private:
    std::shared_ptr<Vel::CursorIcon> cursorIcon;
    Vel::SelectItemMode selectItemMode = Vel::SelectItemMode::Use;
    std::shared_ptr<MatchingInvInteractionData> matchingInvInteractionData;

    int CountInteractions();
};

} // namespace Vel
