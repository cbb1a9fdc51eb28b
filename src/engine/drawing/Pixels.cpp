/*
 * Turns PNG, JPEG or zstd data into RGBA pixels, four bytes each without gaps between rows, and
 * writes them as PNG. The size is judged by Fits before memory for the picture is reserved, so
 * data that claims a huge picture is turned away early. Failure shows as an empty optional, an
 * empty string or false. Premultiply and Halved work on each pixel as one 32-bit number with red
 * in its lowest byte and alpha in its highest.
 */
#include "engine/drawing/Pixels.h"

#include <png.h>
#include <turbojpeg.h>
#include <zstd.h>

#include <cstring>
#include <fstream>

namespace {
constexpr int kLargestSide = 8192;
// Both limits count: 8192 by 8192 would be 67 million pixels and is refused, while 8192 by 4096 is
// 33.5 million and passes.
constexpr int64_t kMostPixels = 40'000'000;

bool Fits(int64_t width, int64_t height) {
    return width > 0 && height > 0 && width <= kLargestSide && height <= kLargestSide && width * height <= kMostPixels;
}

bool IsPng(std::span<const uint8_t> data) { return data.size() > 8 && png_sig_cmp(data.data(), 0, 8) == 0; }

// Opens the data and frees what the library holds of it.
struct PngReader {
    explicit PngReader(std::span<const uint8_t> data) {
        image.version = PNG_IMAGE_VERSION;
        // Fits must come last, since the size is known only once the header has been read.
        good = png_image_begin_read_from_memory(&image, data.data(), data.size()) && Fits(image.width, image.height);
    }
    ~PngReader() { png_image_free(&image); }
    png_image image{};
    bool good = false;
};

std::optional<Pixels> ReadPng(std::span<const uint8_t> data) {
    PngReader png(data);
    if (!png.good) return {};
    // Set before the buffer is sized: PNG_IMAGE_SIZE takes the bytes of a pixel from this format.
    png.image.format = PNG_FORMAT_RGBA;
    Pixels pixels{static_cast<int>(png.image.width), static_cast<int>(png.image.height), {}};
    pixels.rgba.resize(PNG_IMAGE_SIZE(png.image));
    // A row stride of 0 means rows without gaps, which is how the buffer was sized.
    if (!png_image_finish_read(&png.image, nullptr, pixels.rgba.data(), 0, nullptr)) return {};
    return pixels;
}

struct JpegReader {
    explicit JpegReader(std::span<const uint8_t> data) : handle(tjInitDecompress()) {
        int sampling = 0, colours = 0;
        good = handle &&
               tjDecompressHeader3(handle, data.data(), data.size(), &width, &height, &sampling, &colours) == 0 &&
               Fits(width, height);
    }
    ~JpegReader() {
        if (handle) tjDestroy(handle);
    }
    tjhandle handle;
    int width = 0, height = 0;
    bool good = false;
};

std::optional<Pixels> ReadJpeg(std::span<const uint8_t> data) {
    JpegReader jpeg(data);
    if (!jpeg.good) return {};
    Pixels pixels{jpeg.width, jpeg.height, {}};
    pixels.rgba.resize(size_t{4} * jpeg.width * jpeg.height);
    // A warning means that a part of the picture is missing.
    if (tjDecompress2(jpeg.handle, data.data(), data.size(), pixels.rgba.data(), jpeg.width, 0, jpeg.height, TJPF_RGBA,
                      0) != 0)
        return {};
    return pixels;
}
}  // namespace

// What lacks the PNG signature goes to the JPEG reader, whose header check refuses anything else.
std::optional<Pixels> Pixels::Read(std::span<const uint8_t> data) {
    return IsPng(data) ? ReadPng(data) : ReadJpeg(data);
}

std::optional<Pixels> Pixels::Unpack(std::span<const uint8_t> data, int width, int height) {
    if (!Fits(width, height)) return {};
    Pixels pixels{width, height, std::vector<uint8_t>(size_t{4} * width * height)};
    const size_t read = ZSTD_decompress(pixels.rgba.data(), pixels.rgba.size(), data.data(), data.size());
    // An error code of zstd is a huge number, so this one comparison catches errors as well as
    // data that fills only a part of the picture.
    if (read != pixels.rgba.size()) return {};
    return pixels;
}

std::string Pixels::ToPng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = width;
    image.height = height;
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    // The size goes in as the most that the file can take and comes out as the bytes written; a
    // failed write leaves an empty string.
    png.resize(png_image_write_to_memory(&image, png.data(), &size, 0, rgba.data(), 0, nullptr) ? size : 0);
    return png;
}

bool Pixels::Save(const std::filesystem::path& path) const {
    const std::string png = ToPng();
    std::error_code ignored;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), ignored);
    // Without the flush, a full disk could show only when the stream closes, after good() was
    // asked.
    return !png.empty() && (std::ofstream(path, std::ios::binary) << png << std::flush).good();
}

void Pixels::Premultiply() {
    for (size_t i = 0; i < rgba.size(); i += 4) {
        uint32_t pixel;
        std::memcpy(&pixel, &rgba[i], 4);
        const uint32_t alpha = pixel >> 24;
        if (alpha == 255) continue;
        // Two parts at a time; (x + 128) * 257 >> 16 divides by 255, rounded.
        const uint64_t wide = (pixel & 0xff) | uint64_t(pixel & 0xff00) << 16 | uint64_t(pixel & 0xff0000) << 32;
        // The colours now lie at bits 0, 24 and 48. A product is at most 65025, so with its 128 it
        // stays within 16 bits and can't spill into the next. Red 200 at alpha 128: 25600 + 128 =
        // 25728, times 257 and shifted by 16 gives 100.
        const uint64_t sum = wide * alpha + 0x0080'0000'8000'0080;
        const auto part = [&](int bit) { return static_cast<uint32_t>(((sum >> bit & 0xffff) * 257) >> 16); };
        pixel = part(0) | part(24) << 8 | part(48) << 16 | alpha << 24;
        std::memcpy(&rgba[i], &pixel, 4);
    }
}

Pixels Pixels::Halved() const {
    Pixels half{std::max(1, width / 2), std::max(1, height / 2), {}};
    half.rgba.resize(size_t{4} * half.width * half.height);
    // A picture one pixel wide or high has no neighbour there; a step of 0 counts the same pixel
    // twice instead of reading past the end.
    const size_t right = width > 1 ? 4 : 0, down = height > 1 ? size_t{4} * width : 0;
    constexpr uint32_t kEven = 0x00ff00ff;
    for (int y = 0; y < half.height; ++y) {
        const uint8_t* from = &rgba[size_t{8} * width * y];
        uint8_t* to = &half.rgba[size_t{4} * half.width * y];
        for (int x = 0; x < half.width; ++x, from += 8, to += 4) {
            // Each number sums two channels in 16-bit halves, at most 4 * 255 + 2. The 2 rounds
            // the division by four: 10, 11, 11 and 11 make 43, then 45, and give 11.
            uint32_t low = 0x00020002, high = 0x00020002;
            for (const uint8_t* place : {from, from + right, from + down, from + right + down}) {
                uint32_t pixel;
                std::memcpy(&pixel, place, 4);
                low += pixel & kEven;
                high += pixel >> 8 & kEven;
            }
            const uint32_t mean = (low >> 2 & kEven) | (high >> 2 & kEven) << 8;
            std::memcpy(to, &mean, 4);
        }
    }
    return half;
}
