#pragma once
#include "engine/core/Deferred.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/ScaledPicture.h"
#include "engine/math/Color.h"
#include "engine/resources/Asset.h"
#include <array>
#include <memory>
#include <span>

namespace engine
{

class Drawing;
class PaintedTexture;

/// A picture that can be drawn. Its pixels can always be read; the painter makes a copy for each size at which it
/// is drawn, and needs no more than that of a drawing. Those of a file are read beside the game, and waited for when
/// somebody needs them earlier. When nobody uses them, they leave the memory and are read again later.
class Texture : public Asset
{
    REFLECT(Texture, Asset)

public:
    Texture();
    ~Texture() override;

    int GetWidth() const { return picture.width; }
    int GetHeight() const { return picture.height; }

    const Picture& GetPicture() const
    {
        if (drawing) DrawOwnSize();
        else IsThere();
        return picture;
    }
    /// Whether it has anything to show.
    bool IsThere() const
    {
        isUsed = true;
        if (isUnread) FinishReading();
        return picture.width > 0;
    }
    void SetPicture(Picture newPicture);

    /// Four bytes a pixel (red, green, blue, alpha; not multiplied by alpha), rows from the top.
    const std::vector<std::uint8_t>& GetPixels() const { return GetPicture().pixels; }
    void SetPixels(int width, int height, std::vector<std::uint8_t> pixels);
    /// Changes a part, which must lie within. Cheap, but what this frame has already drawn may show the change too.
    void SetPixels(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);
    /// (0, 0) is the top left pixel; outside the picture it is clear.
    Color GetPixel(int x, int y) const;

    /// It has the drawing's own size here, and is drawn as finely as the screen can show it.
    void SetDrawing(std::shared_ptr<const Drawing> newDrawing);

    /// What `read` returns beside the game becomes its pixels; the size is known already. A reader that fails says why.
    using Reader = std::function<std::optional<Picture>(std::string& fault)>;
    void ReadLater(int width, int height, const Reader& read);

    /// Pictures of files that nobody has drawn, read or loaded since the last call leave the memory, but for small
    /// ones.
    static void LetGoUnused();
    void OnNeeded() override;

private:
    friend class Painter;
    friend class RenderTexture;

    struct ReadPicture
    {
        Picture picture;
        ScaledPicture scaled;
        std::string fault;
    };

    mutable Picture picture;
    mutable ScaledPicture scaled; ///< until the painter has taken it
    mutable Deferred<ReadPicture> reading;
    mutable Deferred<ScaledPicture> scaling; ///< of a drawing that is shown in another size than before
    Reader reader;                           ///< none when the pixels are not those of a file
    mutable bool isUnread = false;
    mutable bool isUsed = true;
    std::shared_ptr<const Drawing> drawing;
    bool isDrawnInto = false; ///< only the painter knows its pixels
    /// From a quarter of its size up to 16 times, each twice as large as the one before.
    mutable std::array<std::shared_ptr<PaintedTexture>, 7> painted;

    static ReadPicture ReadScaled(const Reader& read, float scale);
    static ReadPicture DrawScaled(const Drawing& drawing, float scale);
    void ExpectPicture(int width, int height);
    void StartReading() const;
    void FinishReading() const;
    void DrawOwnSize() const;
    void LetGo();
};

} // namespace engine
