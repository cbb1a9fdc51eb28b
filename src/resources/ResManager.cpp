#include "resources/ResManager.h"

#include "engine/app/Tour.h"
#include "engine/widgets/Label.h"

template struct Registered<ResManager>;

void ResManager::OnCreate() {
    MonoSingleton::OnCreate();
    NamePictures();
    // A layout writes a key where it wants a text in the player's language.
    Label::SetTranslator([](const std::string& text) -> std::optional<std::string> {
        if (!text.starts_with("STRKEY#")) return {};
        return instance()->GetLocalizingStringWithKey(text);
    });
    Tour::SetTexts([](const std::string& key) { return instance()->GetLocalizingStringWithKey(key); });
    InitLocal();
    InitPartsColor();
}
