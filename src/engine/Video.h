// One video: its pictures as bytes for a texture, its sound on Audio's channel for videos. Whoever shows it calls
// Advance every frame. The end is always reported, also for a file that is missing or broken.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class Video {
public:
    Video();
    ~Video();

    std::function<void()> onEnd;  // once for each Play; Stop reports nothing

    // By its name among the assets: Open("Video/haste_ad_01"). False when it can't be played.
    bool Open(const std::string& name);
    void Play();
    // Back to the start.
    void Stop();
    bool Playing() const { return playing; }
    double Seconds() const { return seconds; }
    // Shows the next picture at once, playing or not.
    void StepForward();
    void Advance(float frameSeconds);

    // The picture that is due: rows from the top, four bytes (red, green, blue, alpha) for each pixel. Its number grows
    // whenever it changes; 0 means that there is none yet.
    int Width() const { return width; }
    int Height() const { return height; }
    const std::vector<uint8_t>& Picture() const { return picture; }
    int PictureNumber() const { return pictureNumber; }

private:
    struct Decoder;
    std::unique_ptr<Decoder> decoder;
    std::vector<uint8_t> picture;
    int width = 0, height = 0, pictureNumber = 0;
    double seconds = 0;
    bool playing = false;
};
