/*
 * Finds the video player on its object and sets its volume from the options, at the start and
 * whenever a script asks.
 */
#include "game/services/sound/VideoVolumeCotroller.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/VideoPlayer.h"
#include "persistence/Options.h"
#include <algorithm>

REGISTER_TYPE(VideoVolumeCotroller)

void VideoVolumeCotroller::OnStarted()
{
    videoPlayer = GetComponent<engine::VideoPlayer>();
    SetUpVideoVolume();
}

void VideoVolumeCotroller::SetUpVideoVolume()
{
    // The louder option wins: music at 0.3 and effects at 0.8 give 0.8.
    if (videoPlayer) videoPlayer->SetVolume(0, std::max(Vel::Options::GetMusicVolume(), Vel::Options::GetSFXVolume()));
}
