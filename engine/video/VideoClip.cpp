/*
 * Makes film files loadable as clips. The import opens the film only to read its measures and
 * keeps these with the path, so a clip holds no pictures. A film that can't be opened is logged
 * and gives no asset.
 */
#include "engine/video/VideoClip.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/video/VideoStream.h"

REGISTER_TYPE(engine::VideoClip)

namespace engine
{
namespace
{

// The comma expression adds the importer while static variables are set up; `true` only gives the
// constant its value.
const bool isImporterAdded =
    (Resources::AddImporter(&VideoClip::StaticType, {"mp4", "m4v", "mov", "webm", "mkv", "ogv", "avi"},
                            &VideoClip::Import),
     true);

} // namespace

std::unique_ptr<Asset> VideoClip::Import(const std::filesystem::path& path)
{
    std::string fault;
    const std::shared_ptr<VideoStream> stream = VideoStream::Open(path, fault);
    if (!stream)
    {
        LogError("The film '" + path.string() + "' can't be read: " + fault);
        return nullptr;
    }
    auto clip = std::make_unique<VideoClip>();
    clip->file = path;
    clip->width = stream->GetWidth();
    clip->height = stream->GetHeight();
    clip->length = stream->GetLength();
    clip->frameRate = stream->GetFrameRate();
    clip->soundTrackCount = stream->GetSoundTrackCount();
    return clip;
}

} // namespace engine
