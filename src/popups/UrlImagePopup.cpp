/*
 * Asks a question below a picture that may still have to be downloaded. ShowPicture is tried at
 * once; if there is no picture yet, a routine starts the download and tries again at every step,
 * turning the loading image meanwhile.
 */
#include "popups/UrlImagePopup.h"

#include "core/OpenLink.h"
#include "engine/widgets/Input.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"

template struct Registered<UrlImagePopup>;

static constexpr float kTurn = -1;  // degrees a step

void UrlImagePopup::SetBasePopup(const std::string& url, const std::string& strQuestion, BasePopupDel ok,
                                 BasePopupDel no, EUraniumBuyType type, int uranium) {
    uraniumType = type;
    uraniumNum = uranium;
    SetUsualTexts();
    // The cross counts as a no.
    Ask(strQuestion, std::move(ok), no, no);
    // A routine left from an earlier question would otherwise go on beside the new one.
    StopRoutine(&UrlImagePopup::CoImageLoadFromUrl);
    if (!ShowPicture()) StartRoutine(&UrlImagePopup::CoImageLoadFromUrl, url);
}

bool UrlImagePopup::ShowPicture() {
    const Sprite* picture = ResManager::instance()->GetEndPopImg();
    imgUrl->object->SetActive(picture != nullptr);
    imgLoading->object->SetActive(!picture);
    // Each question comes through here again; handlers left in place would pile up and open the
    // store several times for one tap.
    btnImg->RemoveHandlers();
    if (!picture) return false;
    imgUrl->sprite = picture;
    if (const std::string& store = Settings::Get().StorePage(); !store.empty())
        btnImg->AddHandler([store] { OpenLink(store); });
    return true;
}

Routine UrlImagePopup::CoImageLoadFromUrl(std::string url) {
    ResManager::instance()->DownLoadEndPop(url);
    do {
        co_await FixedStep{};
        imgLoading->object->TurnBy({0, 0, kTurn});
    } while (!ShowPicture());
}

void UrlImagePopup::OnFrame() {
    if (Input::KeyPressed("Return")) ClickOk();
}
