/*
 * Plays the advert clip with timed captions in place of the home music. OnFrame advances the video
 * and copies its pictures to the screen, while PlayCallbackCheck shows the captions that are due
 * and ends the popup when the video stops playing.
 */
#include "popups/VideoPlayerPopup.h"

#include "boot/sound/SoundManager.h"
#include "engine/basics/Clock.h"
#include "engine/basics/ReadNumber.h"
#include "engine/drawing/Sprite.h"
#include "resources/ResManager.h"
#include "shared/PlainText.h"

template struct Registered<VideoPlayerPopup>;

static constexpr int kCaptions = 9;
static constexpr float kBeforeFirstLook = 2;  // seconds
static constexpr const char *kClip = "Video/haste_ad_01", *kHomeMusic = "Chill";

// A caption reads "start in milliseconds:text:seconds that it stays".
void VideoPlayerPopup::ReadCaptions() {
    listSmiTime.clear();
    listSmiStr.clear();
    listSmiHideTime.clear();
    for (int i = 1; i <= kCaptions; ++i) {
        const std::string caption = Localized(Concat("STRKEY#HASTEADSCRIPT#", i));
        const size_t first = caption.find(':'), last = caption.rfind(':');
        double start = 0, stays = 0;
        // "1500:Ready: go:3" gives start 1500, text "Ready: go" and 3 seconds, because only the
        // first and the last colon divide. With one colon or none, first equals last and the
        // caption is skipped. The three lists grow together, so one index serves them all.
        if (first == last || !ReadNumber(std::string_view(caption).substr(0, first), start) ||
            !ReadNumber(std::string_view(caption).substr(last + 1), stays)) {
            Log::Warn("no caption: ", caption);
            continue;
        }
        listSmiTime.push_back(start);
        listSmiStr.push_back(caption.substr(first + 1, last - first - 1));
        listSmiHideTime.push_back(static_cast<float>(stays));
    }
}

void VideoPlayerPopup::PlayHasteAD(VideoPlayerPopupDel ended) {
    del = std::move(ended);
    index = 0;
    ReadCaptions();  // the player may have chosen another language since
    Show();
    SetText("", 0);
    SoundManager::instance()->BgmSoundFadeOut();
    if (video.Open(kClip)) {
        video.StepForward();
        video.Play();
    }
    // Started even if the clip did not open: a video that is not playing ends the popup at the
    // first look, so the caller still hears of it.
    RestartRoutine(&VideoPlayerPopup::PlayCallbackCheck);
}

void VideoPlayerPopup::OnFrame() {
    video.Advance(Clock::Delta());
    // The screen is touched only when the video has moved on to another picture.
    if (video.PictureNumber() == shownPicture) return;
    shownPicture = video.PictureNumber();
    const uint8_t* pixels = video.Picture().data();
    // A sprite that already bears the clip's name just gets new pixels; otherwise one is made in
    // the video's size.
    if (imgVideo->sprite && imgVideo->sprite->name == kClip) Sprites::Replace(imgVideo->sprite, pixels);
    else imgVideo->sprite = Sprites::FromPixels(kClip, video.Width(), video.Height(), pixels);
}

Routine VideoPlayerPopup::PlayCallbackCheck() {
    co_await Seconds{kBeforeFirstLook};
    while (video.Playing()) {
        ShowDueCaption();
        co_await FixedStep{};
    }
    End();
}

void VideoPlayerPopup::ShowDueCaption() {
    const auto at = static_cast<size_t>(index);
    // Only the next caption is looked at, so the list must be in order of time: an early one
    // behind a late one waits for it. A start of 1500 is due from 1.5 s of the video, but appears
    // no sooner than the first look.
    if (at >= listSmiTime.size() || listSmiTime[at] > video.Seconds() * 1000) return;
    ++index;
    SetText(listSmiStr[at], listSmiHideTime[at]);
}

void VideoPlayerPopup::ExitVideoClip() {
    video.Stop();
    End();
}

void VideoPlayerPopup::End() {
    SoundManager::instance()->PlayBgmSoundFade(kHomeMusic);
    HideAfter(del);
}

void VideoPlayerPopup::SetText(const std::string& str, float time) {
    // The timer of the caption before would otherwise wipe the new one too early.
    StopRoutine(&VideoPlayerPopup::CoHideText);
    txtSmi->text = str;
    rectTxtbox->SetActive(!str.empty());
    if (!str.empty()) StartRoutine(&VideoPlayerPopup::CoHideText, time);
}

Routine VideoPlayerPopup::CoHideText(float time) {
    co_await Seconds{time};
    SetText("", 0);
}
