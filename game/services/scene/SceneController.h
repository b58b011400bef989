#pragma once
#include "engine/scene/Component.h"

/// Goes to another scene at once, without what the framework does when the player leaves one.
class SceneController : public engine::Component
{
    REFLECT(SceneController, engine::Component)
    REFLECT_OPERATIONS(SwitchScene)

public:
    void SwitchScene(int nextScene);
};
