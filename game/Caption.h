#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class TextRenderer;
}

/// Shows what is being said, on the text of its object.
class Caption : public engine::Component
{
    REFLECT(Caption, engine::Component)

public:
    /// Once speech has moved on in this frame.
    static constexpr int callbackOrder = 1001;

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::TextRenderer> renderer;
};
