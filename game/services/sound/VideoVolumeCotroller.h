#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class VideoPlayer;
}

/// Lets the film of its object sound as loud as the player wants.
class VideoVolumeCotroller : public engine::Component
{
    REFLECT(VideoVolumeCotroller, engine::Component)
    REFLECT_OPERATIONS(SetUpVideoVolume)

public:
    void SetUpVideoVolume();

protected:
    void OnStarted() override;

private:
    engine::Ref<engine::VideoPlayer> videoPlayer;
};
