// Pictures as pixels, read from PNG and JPEG data that may come from anywhere, and written as PNG.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <vector>

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;  // rows from the top

    // Nothing when the data is broken, cut off or larger than any picture of the game.
    static std::optional<Pixels> Read(std::span<const uint8_t> data);
    // A picture of the atlas as the art program packs it: premultiplied pixels, compressed. It is read ten times as
    // fast as a PNG file.
    static std::optional<Pixels> Unpack(std::span<const uint8_t> data, int width, int height);
    bool Save(const std::filesystem::path& path) const;
    std::string ToPng() const;  // the bytes of the file; empty when there are no pixels

    // Multiplies the colours by their alpha, as blending and smooth scaling need them.
    void Premultiply();
    // Half the size, each pixel the mean of four; an odd last row or column is dropped.
    Pixels Halved() const;
};
