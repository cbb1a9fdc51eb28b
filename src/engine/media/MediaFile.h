// Reads sounds and videos of any kind: a sound whole, a video picture by picture.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

class MediaFile {
public:
    static constexpr int kSoundFrequency = 44100;
    // The sound of a file: left and right in turn. Empty when it has none or can't be read.
    static std::vector<int16_t> ReadSound(const std::filesystem::path& path);
    // How long it is, as the file says of itself: nothing is decoded. 0 when it can't be read.
    static float SoundSeconds(const std::filesystem::path& path);

    explicit MediaFile(const std::filesystem::path& path);
    ~MediaFile();

    bool HasPictures() const;
    int Width() const;
    int Height() const;
    // Goes on to the next picture; false after the last.
    bool Next();
    // When the present picture is due, and until when it stays, in seconds.
    double Time() const;
    double End() const;
    // The present picture: rows from the top, red, green, blue and alpha of each pixel.
    void Copy(std::vector<uint8_t>& pixels) const;
    void Rewind();

private:
    struct Stream;
    std::unique_ptr<Stream> stream;
};
