/*
 * Records a film's time, play state and, on request, its clip, and on load leaves the player
 * stopped, playing or paused.
 */
#include "persistence/remember/RememberVideoPlayer.h"
#include "engine/reflect/Register.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "scripting/AssetLoader.h"

REGISTER_TYPE(Vel::VideoPlayerData)
REGISTER_TYPE(Vel::RememberVideoPlayer)

namespace Vel
{

bool RememberVideoPlayer::Fill(VideoPlayerData& data)
{
    const engine::VideoPlayer* player = Find(videoPlayer);
    if (!player) return true;

    data.isPlaying = player->IsPlaying();
    data.currentFrame = player->GetFrame();
    data.currentTime = player->GetTime();
    if (saveClipAsset) data.clipAssetID = AssetLoader::GetAssetInstanceID(player->GetClip());
    return true;
}

void RememberVideoPlayer::Apply(const VideoPlayerData& data)
{
    engine::VideoPlayer* player = Find(videoPlayer);
    if (!player) return;

    // The clip goes in before the time, which is a place within it.
    if (saveClipAsset) player->SetClip(AssetLoader::RetrieveAsset(player->GetClip(), data.clipAssetID));
    // Only a film at rest at its start is stopped. One recorded at 12.5 seconds and not playing is
    // prepared and paused there.
    if (!data.isPlaying && data.currentTime <= 0) return player->Stop();

    player->SetTime(data.currentTime);
    if (data.isPlaying) return player->Play();
    player->Prepare();
    player->Pause();
}

} // namespace Vel
