// One video: its pictures as bytes for a texture, its sound on Audio's channel for videos. Whoever shows it calls
// Advance every frame. The end is always reported, also for a file that is missing or broken.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

class MediaFile;

class Video {
public:
    Video();
    ~Video();

    std::function<void()> onEnd;  // once for each Play that was not stopped

    // By its name among the assets: Open("Video/haste_ad_01"). False when it can't be played.
    bool Open(const std::string& name);
    // From the present place on, or from the start when it had ended.
    void Play();
    // Back to the start.
    void Stop();
    bool Playing() const { return playing; }
    double Seconds() const { return seconds; }
    // Goes on by one picture, playing or not.
    void StepForward();
    void Advance(float frameSeconds);

    // The picture that is due: rows from the top, red, green, blue and alpha of each pixel. Its number grows whenever
    // it changes; 0 means that there is none yet.
    int Width() const;
    int Height() const;
    const std::vector<uint8_t>& Picture() const { return picture; }
    int PictureNumber() const { return pictureNumber; }

private:
    void Show();
    void End();

    std::unique_ptr<MediaFile> file;
    std::shared_ptr<class AudioClip> sound;
    std::vector<uint8_t> picture;
    int pictureNumber = 0;
    bool waiting = false;  // the file's present picture is not due yet
    double seconds = 0;
    bool playing = false;
};
