#pragma once
#include "engine/canvas/Selectable.h"
#include "engine/core/Event.h"
#include "engine/core/Reaction.h"
#include "engine/scene/DesignerCall.h"

namespace engine
{

/// Can be clicked: tapped, or submitted while it is selected.
///     button->clicked.Add(this, &Arrow::OnClicked);
class Button : public Selectable, public PointerClickHandler, public SubmitHandler
{
    REFLECT(Button, Selectable, onClick)

public:
    Event<void()> clicked;
    /// Like `clicked`, for those that must carry something with them. They come after it.
    std::vector<Reaction> reactions;
    std::vector<DesignerCall> onClick; ///< the designer's own, after all others

    /// As the player would. Does nothing while it can't be used.
    void Click();

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override { Click(); }
};

} // namespace engine
