/*
 * Sets the frame rate, stores the language and then runs two routines side by side. CoShowCi sees
 * to the text files, starts the animation and loads the next screen, while CoHideCi takes the mark
 * away.
 */
#include "boot/CIManager.h"

#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/app/App.h"
#include "engine/objects/Screens.h"
#include "resources/LanguageFiles.h"

template struct Registered<CIManager>;

static constexpr int kFrameRate = 30;
static constexpr float kSecondsBeforeLogo = 1.8f, kSecondsBeforeLoad = 0.1f, kMarkSeconds = 2;

void CIManager::OnStart() {
    App::SetFrameRate(kFrameRate);
    const int language = PublicFunc::ChosenLanguage();
    Preferences::SetInt(StoredKeys::kLanguage, language);
    Preferences::Save();
    ShowLoadingText(language);
    ShowBar(0);
    StartRoutine(&CIManager::CoShowCi);
    StartRoutine(&CIManager::CoHideCi);
}

void CIManager::CreateTxtFile() {
    // Current is asked only when the files have been written; either answer of no writes them
    // anew.
    if (!LanguageFiles::Written() || !LanguageFiles::Current()) LanguageFiles::Write();
}

Routine CIManager::CoShowCi() {
    CreateTxtFile();
    co_await Seconds{kSecondsBeforeLogo};
    biAnim->PlayAnimation();
    co_await Seconds{kSecondsBeforeLoad};
    // The waits of 1.8 and 0.1 seconds put this at about 1.9 seconds, shortly before the mark goes
    // at 2.
    Follow(Screens::Load("FirstScene"), 0);
}

Routine CIManager::CoHideCi() {
    co_await Seconds{kMarkSeconds};
    objCi->SetActive(false);
}
