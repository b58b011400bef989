#pragma once
#include "scripting/Action.h"

namespace engine
{
class Texture;
}

/// Lets the player click on an element of a menu, or no longer, and shows it.
class SetUpMenuElementActivity : public Vel::Action
{
    REFLECT(SetUpMenuElementActivity, Vel::Action, menuName, menuNameParameterID, elementName, elementNameParameterID,
            blockedTexture, normalTexture, selectFirstVisible, selectMenuElementActivity)
    STEP(Custom, "Set Menu Element Activity", "Set activity an menu element")

public:
    std::string menuName;
    int menuNameParameterID = -1;
    std::string elementName;
    int elementNameParameterID = -1;
    engine::Ref<engine::Texture> blockedTexture;
    engine::Ref<engine::Texture> normalTexture;
    bool selectFirstVisible = false; ///< that element, whatever its name
    bool selectMenuElementActivity = false;

    void AssignValues(const Vel::ActionParameters& parameters) override;
    float Run() override;
};
