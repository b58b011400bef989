#pragma once
#include "engine/scene/Component.h"

/// Keeps its object when the scene is left.
class DontDestroySceneComponent : public engine::Component
{
    REFLECT(DontDestroySceneComponent, engine::Component)

protected:
    void OnCreated() override;
};
