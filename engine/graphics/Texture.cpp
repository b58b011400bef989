/*
 * Fills textures from picture files, drawings or pixels given by code. Importing a file finds out
 * just the size; the pixels are read by a deferred job that StartReading sets up and FinishReading
 * takes over into the texture. The reader or drawing stays with the texture as its source, so
 * large textures that go unused can drop their pixels and read them again. Setting pixels by code
 * cuts that tie, since the file no longer matches.
 */
#include "engine/graphics/Texture.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/PaintedTexture.h"
#include "engine/graphics/Painter.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include <fstream>

REGISTER_TYPE(engine::Texture)

namespace engine
{
namespace
{

// Makes the whole message, so that readers can hand it on and FinishReading can log it as it is.
std::string Describe(const std::filesystem::path& file, const std::string& fault)
{
    return "The picture '" + file.string() + "' can't be read: " + fault;
}

std::optional<Picture> ReadPictureFile(const std::filesystem::path& file, std::string& fault)
{
    std::error_code unreadable;
    const std::optional<std::string> data = ReadFile(file, unreadable);
    if (data) return DecodePicture(*data, fault);

    fault = unreadable.message();
    return std::nullopt;
}

/// Without its pixels.
std::optional<Picture> ReadPictureSize(const std::filesystem::path& file, std::string& fault)
{
    // Only after long notes of a camera it comes later, and then all of the file is read.
    std::string start(65536, '\0');
    std::ifstream stream(file, std::ios::binary);
    stream.read(start.data(), static_cast<std::streamsize>(start.size()));
    // A file shorter than the buffer would otherwise leave zeros behind its data.
    start.resize(static_cast<std::size_t>(stream.gcount()));
    const std::optional<Picture> size = DecodePictureSize(start, fault);
    return size ? size : ReadPictureFile(file, fault);
}

std::unique_ptr<Asset> ImportPicture(const std::filesystem::path& file)
{
    std::string fault;
    const std::optional<Picture> size = ReadPictureSize(file, fault);
    if (!size)
    {
        LogError(Describe(file, fault));
        return nullptr;
    }
    // Holds its own copy of the path, because it runs after the import has returned, and again
    // whenever the pixels were let go.
    const auto read = [file](std::string& fault)
    {
        std::optional<Picture> picture = ReadPictureFile(file, fault);
        if (!picture) fault = Describe(file, fault);
        return picture;
    };
    auto texture = std::make_unique<Texture>();
    texture->ReadLater(size->width, size->height, read);
    return texture;
}

std::unique_ptr<Asset> ImportDrawing(const std::filesystem::path& file)
{
    std::string fault;
    std::shared_ptr<const Drawing> drawing = Drawing::Load(file, fault);
    if (!drawing)
    {
        LogError(Describe(file, fault));
        return nullptr;
    }

    auto texture = std::make_unique<Texture>();
    texture->SetDrawing(std::move(drawing));
    return texture;
}

// Its initializer runs as the program starts, which registers the importers without a call from
// elsewhere.
const bool areImportersAdded = []
{
    Resources::AddImporter(&Texture::StaticType, {"png", "jpg", "jpeg"}, ImportPicture);
    Resources::AddImporter(&Texture::StaticType, {"svg"}, ImportDrawing);
    return true;
}();

} // namespace

Texture::Texture() = default;
Texture::~Texture() = default;

void Texture::SetPicture(Picture newPicture)
{
    picture = std::move(newPicture);
    // Four bytes a pixel: missing ones are filled with zeros and surplus ones cut off. The cast
    // comes first so that large sizes are not multiplied as int.
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
    // From here on whatever belonged to the former picture goes, its source included, or a later
    // reading would bring the old pixels back.
    reading = {};
    reader = nullptr;
    isUnread = false;
    scaled = {};
    scaling = {};
    drawing = nullptr;
    painted.fill(nullptr);
}

void Texture::SetPixels(int width, int height, std::vector<std::uint8_t> pixels)
{
    SetPicture({width, height, std::move(pixels)});
}

void Texture::SetPixels(int x, int y, int width, int height, std::span<const std::uint8_t> pixels)
{
    // Called for its effect: the rows below are written into the full picture, and its source is
    // dropped right after. The rectangle has to lie within the picture.
    GetPicture();
    reading = {};
    reader = nullptr;
    isUnread = false;
    scaled = {};
    scaling = {};
    const std::size_t rowSize = static_cast<std::size_t>(width) * 4;
    for (int row = 0; row < height; row++)
    {
        // In a picture 10 pixels wide, the place 2, 3 begins at byte (3 * 10 + 2) * 4 = 128.
        const std::size_t place = (static_cast<std::size_t>(y + row) * picture.width + x) * 4;
        std::ranges::copy(pixels.subspan(row * rowSize, rowSize), picture.pixels.begin() + place);
    }
    drawing = nullptr;
    for (std::shared_ptr<PaintedTexture>& copy : painted)
    {
        // A painted copy that doesn't take the change is dropped, so none is left showing the old
        // pixels.
        if (copy && !copy->Change(x, y, width, height, pixels)) copy = nullptr;
    }
}

Color Texture::GetPixel(int x, int y) const
{
    if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) return Color::Clear;

    const std::uint8_t* pixel = &GetPixels()[(static_cast<std::size_t>(y) * picture.width + x) * 4];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetDrawing(std::shared_ptr<const Drawing> newDrawing)
{
    // Has to come first, as it clears the drawing and the reader. StartReading comes last because
    // it copies whichever of them is set.
    ExpectPicture(newDrawing->GetWidth(), newDrawing->GetHeight());
    drawing = std::move(newDrawing);
    StartReading();
}

void Texture::ReadLater(int width, int height, const Reader& read)
{
    ExpectPicture(width, height);
    reader = read;
    StartReading();
}

void Texture::ExpectPicture(int width, int height)
{
    // The size is set only after this call. Passed along with it, the size would make SetPicture
    // allocate all the pixels, 4 MiB for 1024 by 1024.
    SetPicture({});
    picture.width = width;
    picture.height = height;
    isUnread = true;
}

Texture::ReadPicture Texture::ReadScaled(const Reader& read, float scale)
{
    ReadPicture result;
    if (std::optional<Picture> picture = read(result.fault)) result.picture = std::move(*picture);
    // Skipped after a fault, when there is no picture to scale.
    if (result.fault.empty()) result.scaled = ScaledPicture::Make(result.picture, scale);
    return result;
}

/// The size will do for the picture.
Texture::ReadPicture Texture::DrawScaled(const Drawing& drawing, float scale)
{
    // The picture gets its size but no pixels; DrawOwnSize renders those once somebody asks for
    // them.
    ReadPicture result{{drawing.GetWidth(), drawing.GetHeight(), {}}, {}, {}};
    result.scaled = ScaledPicture::Make(drawing, scale, result.fault);
    if (result.fault.empty()) return result;

    return {{}, {}, Describe(drawing.GetFile(), result.fault)};
}

void Texture::StartReading() const
{
    // The job gets copies of the reader, the drawing and the scale, so it stays valid when the
    // texture changes or goes away meanwhile. A drawing takes precedence over a reader.
    const auto read = [read = reader, drawing = drawing, scale = painter.ExpectScale(*this)]
    { return drawing ? DrawScaled(*drawing, scale) : ReadScaled(read, scale); };
    const auto finish = [texture = Ref<const Texture>(this)]
    {
        // It may have left the memory again.
        const bool isThere = texture && (!texture->isUnread || texture->reading.IsReady());
        if (isThere) painter.Prepare(*texture);
    };
    reading = Deferred<ReadPicture>(read, finish);
}

void Texture::FinishReading() const
{
    // Nothing is under way after LetGo, so the reading starts anew here.
    if (!reading.HasResult()) StartReading();
    ReadPicture result = reading.Take();
    if (!result.fault.empty()) LogError(result.fault);
    // Pixels that are already there are kept. After a fault the empty picture replaces the
    // expected size, and as isUnread is cleared all the same, the file isn't tried again.
    if (picture.pixels.empty()) picture = std::move(result.picture);
    scaled = std::move(result.scaled);
    isUnread = false;
}

void Texture::DrawOwnSize() const
{
    isUsed = true;
    // A size without pixels is what DrawScaled leaves behind for a drawing.
    const bool isMissing = picture.pixels.empty() && picture.width > 0;
    if (!isMissing) return;

    std::string fault;
    const std::optional<std::vector<Pixel>> pixels = drawing->Render(picture.width, picture.height, fault);
    // Rendered colours are multiplied by their alpha, while the picture keeps them undivided by
    // it, as picture files do.
    if (pixels) picture.pixels = DivideByAlpha(*pixels);
    else if (IsThere()) picture.pixels.resize(4ull * picture.width * picture.height); // the file has gone
}

// --- While nobody uses it ---

void Texture::LetGoUnused()
{
    resources.ForgetNeeds();
    for (Texture* texture : resources.GetLoaded<Texture>())
    {
        // Reads the mark and clears it in one go. A texture used before one call survives that
        // call and is let go at the next, unless it was used in between.
        if (!std::exchange(texture->isUsed, false)) texture->LetGo();
    }
}

void Texture::LetGo()
{
    constexpr int smallArea = 256 * 256;
    const bool isOfFile = reader || drawing;
    // Without a reader or drawing the pixels could not be brought back. Small textures stay as
    // well: 256 by 256 is kept, 257 by 256 goes.
    if (!isOfFile || GetWidth() * GetHeight() <= smallArea) return;

    reading = {};
    // The size stays known, so it can still be asked for while the pixels are gone.
    picture = {GetWidth(), GetHeight(), {}};
    scaled = {};
    scaling = {};
    painted.fill(nullptr);
    isUnread = true;
}

void Texture::OnNeeded()
{
    isUsed = true;
    // Starts early, before the pixels are asked for, but not a second time when a reading is
    // already there.
    if (isUnread && !reading.HasResult()) StartReading();
}

} // namespace engine
