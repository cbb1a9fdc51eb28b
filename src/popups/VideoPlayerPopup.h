// An advert of the game's own world, with captions. The back key ends it.
#pragma once

#include "engine/media/Video.h"
#include "popups/Popup.h"

class VideoPlayerPopup : public Popup {
public:
    Ref<Image> imgVideo;
    Ref<Object> rectTxtbox;
    Ref<Label> txtSmi;
    VideoPlayerPopupDel del;

    // Captions, in the order of their times
    std::vector<double> listSmiTime;  // milliseconds of the video
    std::vector<std::string> listSmiStr;
    std::vector<float> listSmiHideTime;  // seconds that each stays
    int index = 0;                       // the next one

    void PlayHasteAD(VideoPlayerPopupDel ended);
    void ExitVideoClip();
    void SetText(const std::string& str, float time);
    void OnFrame() override;
    FIELDS(imgVideo, rectTxtbox, txtSmi)

private:
    Video video;
    int shownPicture = 0;
    void ReadCaptions();
    void ShowDueCaption();
    void End();
    Routine PlayCallbackCheck();
    Routine CoHideText(float time);
};
