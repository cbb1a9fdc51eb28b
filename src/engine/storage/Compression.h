// gzip streams.
#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string Gzip(std::string_view bytes);
// Nothing when the stream is broken, or holds more than `most` bytes.
std::optional<std::string> Gunzip(std::string_view packed, size_t most);
