#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// Counts up or down while it runs.
class Timer : public engine::Object
{
    REFLECT(Timer, engine::Object, id, label)

public:
    int id = 0;
    std::string label;

    const std::string& Label();
    /// Once a frame.
    void Update() {}
    /// As a new game begins with it.
    void SetDefaultState() {}
    bool IsRunning() const { return isOn; }

private:
    bool isOn = false;
};

} // namespace Vel
