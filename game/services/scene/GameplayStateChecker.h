#pragma once
#include "engine/scene/Component.h"
#include "game/services/NamedVariable.h"

/// Keeps a global variable that tells whether a script blocks the player.
class GameplayStateChecker : public engine::Component
{
    REFLECT(GameplayStateChecker, engine::Component, _gameplayStateVariableName)

protected:
    void OnStarted() override { _gameplayStateVariable = NamedVariable(_gameplayStateVariableName); }
    void OnFrame() override;

private:
    std::string _gameplayStateVariableName;
    NamedVariable _gameplayStateVariable;
};
