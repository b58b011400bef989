/*
 * Packs bytes into a gzip stream and unpacks them with zlib, where each call sets up and ends its
 * own `z_stream`. Unpacking succeeds only if the stream ends where the input ends and yields the
 * expected number of bytes; one `Gunzip` grows a string for them, the other fills the caller's
 * memory.
 */
#include "engine/formats/Gzip.h"
#include <algorithm>
#include <new>
#include <zlib.h>

namespace engine
{

namespace
{

constexpr int gzipFormat = 15 + 16; // the largest window, with the gzip header and checksum

void SetInput(z_stream& zlib, std::string_view bytes)
{
    // zlib declares its input pointer without const, but only reads through it.
    zlib.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    zlib.avail_in = static_cast<uInt>(bytes.size());
}

void SetOutput(z_stream& zlib, char* start, std::size_t size)
{
    zlib.next_out = reinterpret_cast<Bytef*>(start);
    zlib.avail_out = static_cast<uInt>(size);
}

} // namespace

std::string Gzip(std::string_view bytes)
{
    constexpr int usualMemory = 8;
    z_stream zlib{};
    if (deflateInit2(&zlib, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipFormat, usualMemory, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();

    // `deflateBound` needs the initialised state. With that much room, a single `deflate` with
    // `Z_FINISH` completes the stream.
    std::string stream(deflateBound(&zlib, bytes.size()), '\0');
    SetInput(zlib, bytes);
    SetOutput(zlib, stream.data(), stream.size());
    deflate(&zlib, Z_FINISH);
    stream.resize(zlib.total_out);
    deflateEnd(&zlib);
    return stream;
}

std::optional<std::string> Gunzip(std::string_view stream, std::size_t size)
{
    z_stream zlib{};
    if (inflateInit2(&zlib, gzipFormat) != Z_OK) throw std::bad_alloc();

    // The size may be a lie, so the bytes get room only as they come.
    constexpr std::size_t step = 1 << 16;
    std::string bytes;
    SetInput(zlib, stream);
    int result = Z_OK;
    // Goes on even when `bytes` has just reached `size`, since the end of the stream and its
    // checksum may not have been read yet. One byte more ends it.
    while (result == Z_OK && bytes.size() <= size)
    {
        const std::size_t start = bytes.size();
        bytes.resize(start + step);
        // Set anew in each round, because the resize may have moved the string.
        SetOutput(zlib, bytes.data() + start, step);
        result = inflate(&zlib, Z_NO_FLUSH);
        bytes.resize(start + step - zlib.avail_out);
    }
    // Input left over means that something follows the stream, which is refused too.
    const bool isWhole = result == Z_STREAM_END && zlib.avail_in == 0 && bytes.size() == size;
    inflateEnd(&zlib);
    return isWhole ? std::optional(std::move(bytes)) : std::nullopt;
}

bool Gunzip(std::string_view stream, std::span<std::byte> room)
{
    z_stream zlib{};
    if (inflateInit2(&zlib, gzipFormat) != Z_OK) throw std::bad_alloc();

    SetInput(zlib, stream);
    SetOutput(zlib, reinterpret_cast<char*>(room.data()), room.size());
    // All input and all room are there at once, so one call must reach the end; a stream with more
    // bytes than the room doesn't give `Z_STREAM_END`.
    const int result = inflate(&zlib, Z_FINISH);
    inflateEnd(&zlib);
    return result == Z_STREAM_END && zlib.avail_in == 0 && zlib.avail_out == 0;
}

std::uint32_t Checksum(std::string_view bytes)
{
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

} // namespace engine
