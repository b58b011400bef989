/*
 * Turns PNG and JPEG data into pixels and back, converts between sRGB and linear light, and
 * resizes. Decode picks the decoder by the first bytes; both check the size from the header before
 * they allocate pixels, and stop there when only the size is asked for. libpng reports failure in
 * its image structure, while libjpeg jumps out through JpegFailure. Decoders then return nothing
 * and set the error text; encoders return an empty string.
 */
#include "engine/graphics/Picture.h"
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <jpeglib.h>
#include <png.h>

namespace engine
{
namespace
{

constexpr std::string_view tooLarge = "its size can't be drawn";

enum class Extent
{
    All,
    Size
};

std::optional<Picture> DecodePng(std::string_view data, Extent extent, std::string& error)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    // When the beginning can't be read, this block and the next are both skipped, and the message
    // from libpng is returned at the end.
    if (png_image_begin_read_from_memory(&image, data.data(), data.size()) &&
        !Picture::IsSizeAllowed(image.width, image.height))
    {
        png_image_free(&image);
        error = tooLarge;
        return std::nullopt;
    }

    Picture picture;
    if (!PNG_IMAGE_FAILED(image))
    {
        // Asking for this format makes png_image_finish_read convert whatever kind of PNG it is.
        // That call also frees the image, so the earlier ways out must do it themselves.
        image.format = PNG_FORMAT_RGBA;
        picture.width = static_cast<int>(image.width);
        picture.height = static_cast<int>(image.height);
        if (extent == Extent::Size)
        {
            png_image_free(&image);
            return picture;
        }
        picture.pixels.resize(PNG_IMAGE_SIZE(image));
        png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr);
    }
    if (!PNG_IMAGE_FAILED(image)) return picture;

    error = image.message;
    return std::nullopt;
}

/// The library leaves through here when it fails, so nothing that must be cleaned up may be made in between.
struct JpegFailure
{
    // Must stay first: error_exit receives a pointer to this member and casts it to the whole
    // JpegFailure.
    jpeg_error_mgr manager;
    std::jmp_buf leave;
    char message[JMSG_LENGTH_MAX];

    jpeg_error_mgr* Prepare()
    {
        jpeg_std_error(&manager);
        // The default handler ends the process. A replacement must not return either, so it keeps
        // the text and jumps to the setjmp of the running function.
        manager.error_exit = [](j_common_ptr info)
        {
            auto* failure = reinterpret_cast<JpegFailure*>(info->err);
            info->err->format_message(info, failure->message);
            std::longjmp(failure->leave, 1);
        };
        manager.output_message = [](j_common_ptr) {};
        return &manager;
    }
};

/// The picture is the caller's, as what is local may be lost when the library fails.
bool DecodeJpeg(std::string_view data, Extent extent, Picture& picture, std::string& error)
{
    JpegFailure failure;
    jpeg_decompress_struct info;
    info.err = failure.Prepare();
    jpeg_create_decompress(&info);
    // Gives 0 at first; after a longjmp it returns again with 1 and cleans up for the calls below.
    if (setjmp(failure.leave))
    {
        jpeg_destroy_decompress(&info);
        error = failure.message;
        return false;
    }

    jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(data.data()), data.size());
    jpeg_read_header(&info, true);
    if (!Picture::IsSizeAllowed(info.image_width, info.image_height))
    {
        jpeg_destroy_decompress(&info);
        error = tooLarge;
        return false;
    }
    picture.width = static_cast<int>(info.image_width);
    picture.height = static_cast<int>(info.image_height);
    if (extent == Extent::Size)
    {
        jpeg_destroy_decompress(&info);
        return true;
    }
    // Must come after jpeg_read_header, which sets a default, and before jpeg_start_decompress.
    // Each pixel then has four bytes, with 255 as alpha.
    info.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&info);
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
    while (info.output_scanline < info.output_height)
    {
        JSAMPROW row = &picture.pixels[static_cast<std::size_t>(info.output_scanline) * picture.width * 4];
        jpeg_read_scanlines(&info, &row, 1);
    }
    jpeg_finish_decompress(&info);
    jpeg_destroy_decompress(&info);
    return true;
}

/// For each new place along one side: where the old pixels begin that make it up, and the share of each.
struct Mix
{
    int first;
    std::vector<float> shares;
};

// Weights fall evenly from the middle of the new pixel to zero at `reach`. From 4 to 2, the first
// new pixel has its middle at 0.5 and a reach of 2, so old pixels 0, 1 and 2 weigh 0.75, 0.75 and
// 0.25, which become 0.43, 0.43 and 0.14. When enlarging, the reach stays 1, which blends the
// nearest neighbours.
std::vector<Mix> MixesFor(int oldSize, int newSize)
{
    const float step = static_cast<float>(oldSize) / newSize;
    const float reach = std::max(step, 1.0f);
    std::vector<Mix> mixes(newSize);
    for (int i = 0; i < newSize; i++)
    {
        const float middle = (i + 0.5f) * step - 0.5f;
        const int first = std::max(0, static_cast<int>(std::ceil(middle - reach)));
        const int last = std::min(oldSize - 1, static_cast<int>(std::floor(middle + reach)));
        float sum = 0;
        mixes[i].first = first;
        for (int old = first; old <= last; old++)
        {
            mixes[i].shares.push_back(1 - std::abs(old - middle) / reach);
            sum += mixes[i].shares.back();
        }
        // Makes the shares add up to 1, also at the borders, where neighbours are missing, so that
        // the brightness stays.
        for (float& share : mixes[i].shares)
            share /= sum;
    }
    return mixes;
}

std::optional<Picture> Decode(std::string_view data, Extent extent, std::string& error)
{
    if (data.starts_with("\x89PNG")) return DecodePng(data, extent, error);

    Picture picture;
    if (data.starts_with("\xFF\xD8"))
        return DecodeJpeg(data, extent, picture, error) ? std::optional(std::move(picture)) : std::nullopt;

    error = "it is neither PNG nor JPEG";
    return std::nullopt;
}

} // namespace

std::optional<Picture> DecodePicture(std::string_view data, std::string& error)
{
    return Decode(data, Extent::All, error);
}

std::optional<Picture> DecodePictureSize(std::string_view data, std::string& error)
{
    return Decode(data, Extent::Size, error);
}

static void Convert(Picture& picture, double (*convert)(double value))
{
    // One entry for each byte value, so the costly curve runs 256 times whatever the size of the
    // picture. Rounding to bytes loses dark shades: ToLinear turns 1 to 6 all into 0.
    std::array<std::uint8_t, 256> table{};
    for (std::size_t i = 0; i < table.size(); i++)
        table[i] = static_cast<std::uint8_t>(std::lround(convert(i / 255.0) * 255));
    for (std::size_t i = 0; i < picture.pixels.size(); i++)
    {
        const bool isAlpha = i % 4 == 3;
        if (!isAlpha) picture.pixels[i] = table[picture.pixels[i]];
    }
}

void ToLinear(Picture& picture)
{
    // The sRGB curve: 128 becomes 55, and FromLinear makes 128 of it again.
    Convert(picture,
            [](double value) { return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4); });
}

void FromLinear(Picture& picture)
{
    Convert(picture,
            [](double value) { return value <= 0.0031308 ? value * 12.92 : 1.055 * std::pow(value, 1 / 2.4) - 0.055; });
}

std::string EncodePng(const Picture& picture)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.width);
    image.height = static_cast<png_uint_32>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    // An upper bound for the encoded size, so one write is enough; `size` then holds the real
    // length, or 0 after a failure.
    std::string data(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
    png_alloc_size_t size = data.size();
    if (!png_image_write_to_memory(&image, data.data(), &size, 0, picture.pixels.data(), 0, nullptr)) size = 0;
    data.resize(size);
    return data;
}

std::string EncodeJpeg(const Picture& picture, int quality)
{
    JpegFailure failure;
    jpeg_compress_struct info;
    unsigned char* buffer = nullptr;
    unsigned long size = 0;
    info.err = failure.Prepare();
    jpeg_create_compress(&info);
    if (setjmp(failure.leave))
    {
        jpeg_destroy_compress(&info);
        // jpeg_mem_dest allocates with malloc and leaves the buffer to its caller, so both ways
        // out free it.
        std::free(buffer);
        return {};
    }

    jpeg_mem_dest(&info, &buffer, &size);
    info.image_width = static_cast<JDIMENSION>(picture.width);
    info.image_height = static_cast<JDIMENSION>(picture.height);
    info.input_components = 4;
    info.in_color_space = JCS_EXT_RGBA;
    // Needs in_color_space to be set, and sets a quality of its own, so it belongs between the
    // two.
    jpeg_set_defaults(&info);
    jpeg_set_quality(&info, quality, true);
    jpeg_start_compress(&info, true);
    while (info.next_scanline < info.image_height)
    {
        auto* row = const_cast<JSAMPROW>(&picture.pixels[4ull * info.next_scanline * info.image_width]);
        jpeg_write_scanlines(&info, &row, 1);
    }
    jpeg_finish_compress(&info);
    jpeg_destroy_compress(&info);

    std::string data(reinterpret_cast<const char*>(buffer), size);
    std::free(buffer);
    return data;
}

Picture Resize(const Picture& picture, int width, int height)
{
    if (picture.width == width && picture.height == height) return picture;

    Picture result{width, height, std::vector<std::uint8_t>(4ull * width * height)};
    // A picture without pixels, as from DecodePictureSize, gives a transparent one of the new
    // size.
    if (picture.pixels.empty()) return result;

    const std::vector<Mix> columns = MixesFor(picture.width, width);
    const std::vector<Mix> rows = MixesFor(picture.height, height);

    // Colours count by their alpha. First all rows become as wide as wanted, then they are put together.
    std::vector<std::array<float, 4>> narrow(static_cast<std::size_t>(width) * picture.height);
    for (int y = 0; y < picture.height; y++)
    {
        for (int x = 0; x < width; x++)
        {
            const std::uint8_t* source =
                &picture.pixels[4 * (static_cast<std::size_t>(y) * picture.width + columns[x].first)];
            std::array<float, 4>& sum = narrow[static_cast<std::size_t>(y) * width + x];
            for (const float share : columns[x].shares)
            {
                // An opaque red pixel and a clear green one with equal shares give pure red with
                // alpha 128; without this weight the green would show.
                const float alpha = share * source[3];
                for (int i = 0; i < 3; i++)
                    sum[i] += alpha * source[i];
                sum[3] += alpha;
                source += 4;
            }
        }
    }
    for (int y = 0; y < height; y++)
    {
        for (int x = 0; x < width; x++)
        {
            std::array<float, 4> sum{};
            for (std::size_t row = 0; row < rows[y].shares.size(); row++)
            {
                const std::array<float, 4>& part = narrow[(rows[y].first + row) * width + x];
                for (int i = 0; i < 4; i++)
                    sum[i] += rows[y].shares[row] * part[i];
            }
            std::uint8_t* target = &result.pixels[4 * (static_cast<std::size_t>(y) * width + x)];
            // Divides the alpha out again. Where it is zero, the colour stays at the zeros it was
            // made with.
            for (int i = 0; i < 3 && sum[3] > 0; i++)
                target[i] = static_cast<std::uint8_t>(sum[i] / sum[3] + 0.5f);
            target[3] = static_cast<std::uint8_t>(sum[3] + 0.5f);
        }
    }
    return result;
}

} // namespace engine
