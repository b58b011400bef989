#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// Where the player hears from, usually on the camera. Of several enabled ones the newest counts.
class AudioListener : public Component
{
    REFLECT(AudioListener, Component)

public:
    /// None when no listener is enabled: sounds then play the same from everywhere.
    static const AudioListener* GetCurrent();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace engine
