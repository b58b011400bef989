#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Vel
{
class GVar;
class Variables;
} // namespace Vel

/// A missing piece that lies beside its puzzle. A tap picks it up, for good. What follows is up to the button's
/// calls.
class Keepsake : public engine::Component
{
    REFLECT(Keepsake, engine::Component, variables, variableID, value)
    NEEDS(variables, button, image)

public:
    engine::Ref<Vel::Variables> variables; ///< that remember it
    int variableID = 0;
    int value = 1; ///< once the player has it

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> image;

    Vel::GVar& GetVariable() const;
    void HideWhenTaken();
    void OnFinishLoading(int saveID);
    void OnClicked();
}; // namespace engine::Component
