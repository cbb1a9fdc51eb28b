/*
 * Asks the device to open an address and, if it refuses, shows the address in a popup after trying
 * to copy it.
 */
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
    const char* why = Device::Get().Copy(shown) ? "STRKEY#ERR#OPENLINK#COPIED" : "STRKEY#ERR#OPENLINK";
    PopupManager::instance()->OpenBaseLargePopup(Localized("STRKEY#NOTICETITLE"),
                                                 Concat(Localized(why), "\n\n", Label::Escape(shown)));
}
