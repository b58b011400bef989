#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Routine.h"
#include <memory>
#include <optional>
#include <vector>

namespace Vel
{

class Button;
class Hotspot;
class InvInstance;

/// One use of a hotspot: the player character goes there as the interaction asks for it, and then its script runs.
class HotspotUse
{
public:
    engine::Ref<Hotspot> hotspot;
    engine::Ref<Button> button;        ///< the interaction; none for an item that has none there
    std::shared_ptr<InvInstance> item; ///< with which the hotspot is used; may be none
    bool doRun = false;
    bool doSnap = false;     ///< the player is there at once
    bool isUnderWay = false; ///< in a game that was loaded: the player may be walking there already

    HotspotUse(Hotspot* hotspot, Button* button, std::shared_ptr<InvInstance> item = nullptr);

    /// Whether the player may choose one now. Scripts run interactions in any case.
    static bool IsOffered(const Hotspot& hotspot);

    /// The hotspot or its interaction was destroyed on the way.
    bool IsGone() const;
    bool HasApproach() const;
    engine::Routine Approach();
    /// Where the player still has to walk to; none when near enough.
    std::optional<engine::Vector3> GetDestination() const;

    /// The player's way to a place: straight there, when the scene has no way of finding paths.
    static std::vector<engine::Vector3> FindWay(const engine::Vector3& target);

    /// False when the interaction has none.
    bool RunScript() const;

private:
    bool hasButton;

    engine::Routine WalkToMarker();
    engine::Routine WalkToHotspot();
    engine::Routine FaceAfter(engine::Vector3 direction, bool isSnapSkipped);
    bool IsNearEnough() const;
    bool IsWalking() const;
    bool SetOutToMarker() const;
    void RunInScene() const;
    void RunAsset() const;
};

} // namespace Vel
