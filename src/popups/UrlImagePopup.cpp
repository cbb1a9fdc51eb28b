#include "popups/UrlImagePopup.h"

#include "engine/Device.h"
#include "engine/Input.h"
#include "resources/ResManager.h"

static const Registered<UrlImagePopup> registered;

static constexpr float kTurn = -1;  // degrees a step
static constexpr const char* kOurs = "loading-4";  // where no address names another one

// A setting, since each store has an address of its own.
static void OpenStore() {
    const char* address = std::getenv("FLEET_STORE");
    if (address) Device::Get().OpenAddress(address);
}

void UrlImagePopup::SetBasePopup(const std::string& url, const std::string& strQuestion, BasePopupDel ok, BasePopupDel no,
                                 EUraniumBuyType type, int uranium) {
    uraniumType = type;
    uraniumNum = uranium;
    SetUsualTexts();
    Ask(strQuestion, std::move(ok), no, no);
    StopRoutine(&UrlImagePopup::CoImageLoadFromUrl);
    if (!ShowPicture(url.empty() ? Sprites::Find(kOurs) : nullptr)) StartRoutine(&UrlImagePopup::CoImageLoadFromUrl, url);
}

bool UrlImagePopup::ShowPicture(const Sprite* otherwise) {
    const Sprite* picture = ResManager::instance()->GetEndPopImg();
    if (!picture) picture = otherwise;
    imgUrl->object->SetActive(picture != nullptr);
    imgLoading->object->SetActive(!picture);
    btnImg->RemoveHandlers();
    if (!picture) return false;
    imgUrl->sprite = picture;
    btnImg->AddHandler(OpenStore);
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
