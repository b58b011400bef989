#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace engine
{

// Both for less than 4 GB.

std::string Gzip(std::string_view bytes);
/// None unless the stream is whole, undamaged and holds exactly this many bytes. Never takes more memory than they
/// need.
std::optional<std::string> Gunzip(std::string_view stream, std::size_t size);
/// The same for what has its room already. False when it doesn't hold just that.
bool Gunzip(std::string_view stream, std::span<std::byte> room);

/// The one with which such a stream ends: the same for the same bytes, on every machine.
std::uint32_t Checksum(std::string_view bytes);

} // namespace engine
