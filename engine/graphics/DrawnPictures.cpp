/*
 * Stores the pixels of rendered drawings as compressed files in one folder and reads them back. An
 * entry holds a readable description of the source file and the pixel size, then the packed
 * pixels; its name is a hash of that description. Find and Keep build the description alike, so a
 * changed source or another size leads to another entry. Open has to set the folder first, since
 * both return at once while it is empty. Keep writes in the background and has MakeRoom clear out
 * old entries once the limit is passed.
 */
#include "engine/graphics/DrawnPictures.h"
#include "engine/core/Background.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Files.h"
#include "engine/formats/Gzip.h"
#include "engine/graphics/Drawing.h"
#include <algorithm>

namespace engine
{

DrawnPictures drawnPictures;

namespace
{

constexpr std::string_view extension = ".drawn";

/// Tells one picture from all others, also from those of the same file before it was changed.
std::string DescribeDrawn(const Drawing& drawing, int width, int height)
{
    const std::filesystem::path& file = drawing.GetFile();
    std::error_code error;
    const auto time = std::filesystem::last_write_time(file, error).time_since_epoch().count();
    const auto length = std::filesystem::file_size(file, error);
    // The last line break ends the size: without it, the description for 20x1 would also be the
    // start of the one for 20x10.
    return file.string() + "\n" + std::to_string(time) + " " + std::to_string(length) + " " + std::to_string(width) +
           "x" + std::to_string(height) + "\n";
}

std::string NameDrawn(const std::string& description)
{
    return std::to_string(std::hash<std::string>()(description)) + std::string(extension);
}

} // namespace

void DrawnPictures::Open(const std::filesystem::path& newFolder)
{
    folder = newFolder;
    if (OpenDataFolder(folder)) folder.clear(); // then they are drawn each time
    else MakeRoom();
}

std::optional<std::vector<Pixel>> DrawnPictures::Find(const Drawing& drawing, int width, int height) const
{
    if (folder.empty()) return std::nullopt;

    const std::string description = DescribeDrawn(drawing, width, height);
    const std::filesystem::path file = folder / NameDrawn(description);
    std::error_code error;
    const std::optional<std::string> data = ReadFile(file, error);
    // Two descriptions can share a hash and so a file name; the whole text at the start tells them
    // apart.
    if (!data || !data->starts_with(description)) return std::nullopt;

    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    const std::string_view packed = std::string_view(*data).substr(description.size());
    if (!Gunzip(packed, std::as_writable_bytes(std::span(pixels)))) return std::nullopt;

    // The write time serves as the time of last use, by which MakeRoom sorts.
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now(), error);
    return pixels;
}

void DrawnPictures::Keep(const Drawing& drawing, int width, int height, std::span<const Pixel> pixels)
{
    if (folder.empty()) return;

    const std::string description = DescribeDrawn(drawing, width, height);
    // The job runs later, when the caller's pixels may be gone, so it takes a copy along.
    std::string content(reinterpret_cast<const char*>(pixels.data()), pixels.size_bytes());
    background.AddLater(
        [this, description, file = folder / NameDrawn(description), content = std::move(content)]
        {
            const std::string data = description + Gzip(content);
            if (WriteFile(file, data, false)) return; // the next one may have more luck

            size += data.size();
            if (size > limit) MakeRoom();
        });
}

void DrawnPictures::MakeRoom()
{
    struct Kept
    {
        std::filesystem::file_time_type lastUse;
        std::uintmax_t size;
        std::filesystem::path file;
    };
    std::vector<Kept> all;
    std::error_code error;
    // Counted anew from the folder, which brings in entries from earlier runs.
    size = 0;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    {
        std::error_code gone;
        const std::uintmax_t entrySize = entry->file_size(gone);
        // Other files in the folder are neither counted nor removed.
        if (entry->path().extension() != extension || gone) continue;

        all.push_back({entry->last_write_time(gone), entrySize, entry->path()});
        size += entrySize;
    }
    if (size <= limit) return;

    // More than needed, so that this doesn't come with each new picture.
    std::ranges::sort(all, {}, &Kept::lastUse);
    for (const Kept& kept : all)
    {
        // With a limit of 100,000,000 bytes it stops at 75,000,000.
        if (size <= limit / 4 * 3) return;
        // What can't be removed stays counted, and the next oldest has to go instead.
        if (std::filesystem::remove(kept.file, error)) size -= kept.size;
    }
}

} // namespace engine
