#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class GVar;

/// The variables of one scene.
class LocalVariables : public engine::Component
{
    REFLECT(LocalVariables, engine::Component, localVars)

public:
    std::vector<std::shared_ptr<GVar>> localVars;

    void OnInitGameEngine() {}
    /// In the current scene when no component is given.
    static GVar* GetVariable(int id, const LocalVariables* localVariables = nullptr);
    void BackupAllValues();
};

} // namespace Vel
