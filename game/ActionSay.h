#pragma once
#include "scripting/Action.h"

class Caption;

/// Shows a text in the scene's caption, and waits until it has been read.
class ActionSay : public Vel::Action
{
    REFLECT(ActionSay, Vel::Action, text)
    STEP(Dialogue, "Say", "Shows a text until the player has read it.")

public:
    std::string text; ///< may hold text tokens

    void AssignParentList(Vel::ActionList* list) override { localVariables = LocalVariablesOf(list); }
    void AssignValues(const Vel::ActionParameters& parameters) override;
    float Run() override;
    void Skip() override { Reset(nullptr); }
    void Reset(Vel::ActionList* list) override;

private:
    engine::Ref<Vel::LocalVariables> localVariables;
    engine::Ref<Caption> caption;
    std::string runtimeText;
};
