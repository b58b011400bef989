#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

namespace engine
{
class TextRenderer;
}

/// Shows what a click would do, above the thing under the pointer.
class HotspotName : public engine::Component
{
    REFLECT(HotspotName, engine::Component, distance)

public:
    /// The hotspot of this frame is known by then.
    static constexpr int callbackOrder = 2000;

    float distance = 0.1f; ///< from the thing, in units

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::TextRenderer> renderer;

    engine::Vector3 KeepInPicture(const engine::Vector3& position) const;
};
