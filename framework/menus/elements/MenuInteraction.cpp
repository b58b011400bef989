#include "menus/elements/MenuInteraction.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"

REGISTER_TYPE(Vel::MenuInteraction)

namespace Vel
{

void MenuInteraction::MatchInteractions(const std::vector<std::shared_ptr<Button>>& buttons)
{
    if (!fixedIcon) return;

    const auto offersIt = [this](const auto& button)
    { return button && button->iconID == iconID && !button->isDisabled; };
    SetIsVisible(std::ranges::any_of(buttons, offersIt));
}

void MenuInteraction::MatchInteractions(const InvInstance& invInstance)
{
    if (!fixedIcon) return;

    const auto offersIt = [this](const auto& interaction) { return interaction && interaction->IconID() == iconID; };
    SetIsVisible(std::ranges::any_of(invInstance.enabledInteractions, offersIt));
}

void MenuInteraction::MatchUseInteraction(const Button& button)
{
    if (!button.isDisabled) MatchInteraction(button.iconID);
}

void MenuInteraction::MatchInteraction(int matchingIconID)
{
    if (fixedIcon && matchingIconID == iconID) SetIsVisible(true);
}

} // namespace Vel
