#include "core/OpenLink.h"

#include "engine/app/Device.h"
#include "engine/basics/Format.h"
#include "engine/widgets/Label.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"

void OpenLink(const std::string& address) {
    if (Device::Get().OpenAddress(address)) return;
    constexpr std::string_view kMail = "mailto:";
    const std::string shown =
        address.starts_with(kMail) ? address.substr(kMail.size(), address.find('?') - kMail.size()) : address;
    PopupManager::instance()->OpenBasePopup(Concat(Localized("STRKEY#ERR#OPENLINK"), "\n", Label::Escape(shown)));
}
