#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "speech/SpeechLog.h"

namespace Vel
{

class Char;

/// One line while it is being said.
class Speech : public engine::Object
{
    REFLECT(Speech, engine::Object)

public:
    SpeechLog log;
    engine::Ref<Char> speaker; ///< none for narration
};

} // namespace Vel
