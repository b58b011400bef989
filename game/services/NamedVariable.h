#pragma once
#include "engine/core/Ref.h"
#include <string>

namespace Vel
{
class GVar;
}

/// A global variable that the game's parts and its designers share, found by its label when it is first needed. Where
/// there is none, it reads as off and can't be set, after one warning.
class NamedVariable
{
public:
    explicit NamedVariable(std::string label = {}) : label(std::move(label)) {}

    bool IsOn();
    void Set(bool value);
    void SetIndex(int value);

private:
    std::string label;
    engine::Ref<Vel::GVar> variable;
    bool isMissing = false;

    Vel::GVar* Find();
};
