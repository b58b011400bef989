#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include <optional>
#include <string>

namespace Vel
{

class Hotspot;
class InvInstance;
class Menu;
class MenuElement;

/// What a click would do now, in words, and with what: a hotspot, an item, the slot of a menu.
class HotspotLabelData
{
public:
    const std::string& HotspotLabel() const { return label; }
    bool HasLabel() const { return !label.empty(); }
    Vel::Hotspot* Hotspot() const { return hotspot; }
    Vel::InvInstance* InvInstance() const { return invInstance; }
    /// Whether it comes from anything.
    bool HasData() const;

    // Each replaces the text and all that it comes from.
    void SetData(MenuElement* newMenuElement, int newSlot, std::string newLabel);
    void SetData(MenuElement* newMenuElement, int newSlot, Vel::Hotspot* newHotspot, std::string newLabel);
    void SetData(MenuElement* newMenuElement, int newSlot, Vel::InvInstance* newInvInstance, std::string newLabel);
    void SetData(Vel::Hotspot* newHotspot, std::string newLabel);
    void SetData(Vel::Hotspot* newHotspot, Vel::InvInstance* newInvInstance, std::string newLabel);
    void SetData(Vel::InvInstance* newInvInstance, std::string newLabel);
    void SetData(std::string newLabel);
    void ClearString() { SetData(std::string()); }

    /// An empty label leaves this one the place where it was last seen.
    void Copy(const HotspotLabelData& other);
    /// Whether both come from the same thing, whatever they say.
    bool SourceMatches(const HotspotLabelData& other) const;

    /// Puts the menu where the label comes from, or where it last came from.
    void UpdateAutoPosition(Menu& menu);

private:
    std::string label;
    engine::Ref<MenuElement> menuElement;
    int elementSlot = 0;
    engine::Ref<Vel::Hotspot> hotspot;
    engine::Ref<Vel::Hotspot> backupHotspot; ///< the last one, over which a label fades out
    engine::Ref<Vel::InvInstance> invInstance;

    /// In parts of the screen, from the upper left. None for what has no place on it.
    std::optional<engine::Vector2> GetPosition(const Vel::Hotspot* atHotspot) const;
};

} // namespace Vel
