#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// Something to read, as designed.
class Document : public engine::Object
{
    REFLECT(Document, engine::Object, ID, title, titleLineID)

public:
    int ID = 0;
    std::string title;
    int titleLineID = -1;

    /// 0 for the language that it was written in.
    std::string GetTitleText(int /*languageNumber*/) const { return title; }
};

} // namespace Vel
