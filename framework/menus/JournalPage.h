#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace engine
{
class Texture;
}

namespace Vel
{

/// A page of a document or a journal.
class JournalPage : public engine::Object
{
    REFLECT(JournalPage, engine::Object, lineID, text, texture)

public:
    int lineID = -1; ///< of the translations
    std::string text;
    engine::Ref<engine::Texture> texture;
};

} // namespace Vel
