/*
 * Declares a script step that carries a web address to go to.
 */
#pragma once
#include "scripting/Action.h"

class GoToLink : public Vel::Action
{
    REFLECT(GoToLink, Vel::Action, LinkPath)
    STEP(Custom, "Go To Link", "Go To Link")

public:
    std::string LinkPath; ///< the web address

    float Run() override;
};
