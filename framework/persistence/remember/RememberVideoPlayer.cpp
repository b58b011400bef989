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

    if (saveClipAsset) player->SetClip(AssetLoader::RetrieveAsset(player->GetClip(), data.clipAssetID));
    player->prepared.Remove(this, &RememberVideoPlayer::OnPrepared);
    if (!data.isPlaying && data.currentTime <= 0) return player->Stop();

    loadTime = data.currentTime;
    playAfterLoad = data.isPlaying;
    if (player->IsPrepared()) return OnPrepared(*player);

    player->prepared.Add(this, &RememberVideoPlayer::OnPrepared);
    player->Prepare();
}

void RememberVideoPlayer::OnPrepared(engine::VideoPlayer& player)
{
    player.prepared.Remove(this, &RememberVideoPlayer::OnPrepared);
    player.SetTime(loadTime);
    playAfterLoad ? player.Play() : player.Pause();
}

} // namespace Vel
