#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// What each player of the device prefers: languages, volumes, subtitles.
class Options : public engine::Component
{
    REFLECT(Options, engine::Component)

public:
    void OnInitPersistentEngine() {}
    void OnInitialiseScene() {}

    /// Its lines in the status window.
    static void DrawStatus() {}
    /// Their lines in the status window.
    static void DrawStatus() {}

    /// 0 for the language that the game was written in.
    static int GetLanguage() { return 0; }
};

} // namespace Vel
