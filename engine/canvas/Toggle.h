#pragma once
#include "engine/canvas/Selectable.h"
#include "engine/core/Event.h"

namespace engine
{

/// A switch that is on or off.
class Toggle : public Selectable, public PointerClickHandler, public SubmitHandler
{
    REFLECT(Toggle, Selectable, isOn, mark)

public:
    Ref<Graphic> mark; ///< seen while it is on
    Event<void(bool isOn)> changed;

    bool IsOn() const { return isOn; }
    void SetOn(bool newState);
    void SetOnSilently(bool newState);

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;

protected:
    void OnEnabled() override;

private:
    bool isOn = false;
};

} // namespace engine
