/*
 * Declares the button with which the player chooses a figure, the figures themselves and the click
 * event.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::RPSPuzzle
{

enum class HandFigureType
{
    // Set to -1 so that the real figures count from 0: Rock 0, Paper 1, Scissors 2. The controller
    // uses these numbers as indexes, so their order must match the lists in RPSConfig.
    None = -1,
    Rock,
    Paper,
    Scissors
};
ENUM_NAMES(HandFigureType, None, Rock, Paper, Scissors)

/// Shows its figure with the player's hand.
class RPSButton : public engine::Component
{
    REFLECT(RPSButton, engine::Component, _handFigureType)
    NEEDS(_rpsButton)

public:
    // The method has the name of its return type, which is why the type is written with its
    // namespace.
    RPSPuzzle::HandFigureType HandFigureType() const { return _handFigureType; }
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    RPSPuzzle::HandFigureType _handFigureType = RPSPuzzle::HandFigureType::Rock;
    engine::Ref<engine::Button> _rpsButton;

    void OnClicked();
};

struct RPSButtonClickedEvent : Tinmoor2Event
{
    RPSPuzzle::RPSButton* RPSButton;
};

} // namespace Tinmoor2::MiniGames::RPSPuzzle
