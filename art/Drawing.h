// Turns a registered picture into pixels, or takes them from the cache if its recipe still draws the same.
#pragma once

#include "Pictures.h"

struct Drawing {
    const Picture* picture = nullptr;
    uint64_t fingerprint = 0;  // of everything that the recipe draws
    int fullWidth = 0, fullHeight = 0;
    int x = 0, y = 0, w = 0, h = 0;  // the part that is not empty, from the upper left corner of the full size
    std::vector<uint32_t> pixels;    // of that part, premultiplied, as Cairo keeps them
};

// Thin edges stay crisp at half size if the corner of the full size lies on even pixels.
inline constexpr int kGrid = 2;

// Pictures that stand alone get their file in FOLDER/pictures and no pixels here.
Drawing Draw(const Picture& picture, const std::string& folder);

uint64_t Hash(const void* data, size_t size, uint64_t hash = 0xcbf29ce484222325u);
std::string CacheFile(const std::string& folder, uint64_t fingerprint);
// Of a picture that stands alone.
std::string OwnFile(const std::string& folder, const Picture& picture);
// The file's ending says whether it becomes a PNG or a JPEG.
void WriteImage(const std::string& file, cairo_surface_t* surface);
