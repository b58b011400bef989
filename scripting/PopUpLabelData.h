#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>
#include <vector>

namespace Vel
{

/// Labels that several pop-up variables share.
class PopUpLabelData : public engine::Object
{
    REFLECT(PopUpLabelData, engine::Object, id, labels)

public:
    int id = 0;
    std::vector<std::string> labels;

    /// Empty when there is no such label.
    std::string GetValue(int index) const;
};

} // namespace Vel
