#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

namespace Vel
{
class Player;
}

namespace Vel::Templates::FirstPersonPlayer
{

/// Lets the player be heard on jumping off and on landing.
class FPAudio : public engine::Component
{
    REFLECT(FPAudio, engine::Component, jumpSound, landSound, audioSource, minLandTime)

public:
    engine::Ref<engine::AudioClip> jumpSound;
    engine::Ref<engine::AudioClip> landSound;
    engine::Ref<engine::AudioSource> audioSource;
    float minLandTime = 0.5f; ///< seconds; after a shorter jump the landing isn't heard

    void OnPlayerJump(Player* player);

protected:
    void OnEnabled() override;

private:
    engine::Routine AwaitLanding(engine::Ref<Player> player);
};

} // namespace Vel::Templates::FirstPersonPlayer
