#include "boot/CIManager.h"

#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Preferences.h"
#include "resources/LanguageFiles.h"

template struct Registered<CIManager>;

static constexpr int kFrameRate = 30;
static constexpr float kBeforeLogo = 1.8f, kBeforeLoad = 0.1f, kMark = 2;  // seconds

void CIManager::OnStart() {
    App::SetFrameRate(kFrameRate);
    const int language = LanguageFiles::Supported(Preferences::GetInt("KEY_LANGUAGE", Device::Get().Language()));
    Preferences::SetInt("KEY_LANGUAGE", language);
    Preferences::Save();
    ShowLoadingText(language);
    ShowBar(0);
    StartRoutine(&CIManager::CoShowCi);
    StartRoutine(&CIManager::CoHideCi);
}

void CIManager::CreateTxtFile() {
    if (!LanguageFiles::Written()) LanguageFiles::Write();
}

Routine CIManager::CoShowCi() {
    CreateTxtFile();
    co_await Seconds{kBeforeLogo};
    biAnim->PlayAnimation();
    co_await Seconds{kBeforeLoad};
    Follow(Screens::Load("FirstScene"), 0);
}

Routine CIManager::CoHideCi() {
    co_await Seconds{kMark};
    objCi->SetActive(false);
}
