/*
 * Each late frame compares the link under the pointer with the remembered one and moves the
 * highlight when they differ. A click asks the label again at its own position, so it does not
 * depend on the hover state. Two reserved ids lead to a popup and to a support letter; other links
 * go to OpenLink as they are.
 */
#include "core/widgets/UIRichTextLink.h"

#include "core/OpenLink.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Http.h"
#include "engine/widgets/Input.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"

template struct Registered<UIRichTextLink>;

namespace {

constexpr const char *kWithdrawal = "id_1", *kSupport = "id_2";

constexpr const char* kWithdrawalTitle = "청약철회 안내";
constexpr const char* kWithdrawalText =
    "상품을 사용하지 않은 경우 7일 내 청약철회가 가능하며,\n"
    "법정대리인의 동의를 받지 않은 미성년자 거래는 취소할 수 있습니다.\n"
    "(단, 결제가 진행된 휴대폰 또는 신용카드 등 결제 수단의 명의자가 성년일 경우에는\n"
    "취소가 제한됩니다.)\n"
    "\n"
    "다음과 같은 경우, 유료 서비스의 청약철회가 제한될 수 있습니다.\n"
    "  1.구매 후 즉시 사용이 시작되거나 서비스에 바로 적용되는 아이템의 경우\n"
    "  2.추가로 제공되는 혜택이 사용된 경우\n"
    "  3.우편으로 지급된 상품을 받은 경우\n"
    "  4.개봉행위를 사용으로 볼 수 있거나 개봉 즉시 효과가 결정되는 확률형 아이템의 경우";

// The letter to the people who can lift a block; the player sends it herself.
std::string SupportMail() {
    const std::string subject = Localized("STRKEY#POPACCOUNTTITLE") + " BOLOCK USER";
    const std::string body = "account ID : " + PublicFunc::instance()->GetPreLoginID() + "\r\n";
    // Subject and body are escaped so that spaces, line breaks or an ampersand in them cannot
    // break up the address.
    return "mailto:" + Settings::Get().support_mail + "?subject=" + Http::Escape(subject) +
           "&body=" + Http::Escape(body);
}

}  // namespace

void UIRichTextLink::OnCreate() {
    label = object->Get<Label>();
    label->touchable = true;
}

void UIRichTextLink::OnLateFrame() {
    const Vec2 pointer = Input::PointerPosition();
    const std::string under = object->rect->ContainsScreen(pointer) ? label->LinkAt(pointer) : "";
    if (under == current) return;
    // The old link is put back even if hover colouring was switched off meanwhile, so no colour
    // stays behind.
    if (!current.empty()) label->HighlightLink(current, {});
    current = under;
    if (!current.empty() && doesColorChangeOnHover) label->HighlightLink(current, hoverColor);
}

// Addresses come from outside: the device opens pages and letters, and nothing else.
void UIRichTextLink::OnClick(const Pointer& pointer) {
    const std::string link = label->LinkAt(pointer.position);
    if (link.empty()) return;
    if (link == kWithdrawal) PopupManager::instance()->OpenBaseLargePopup(kWithdrawalTitle, kWithdrawalText);
    else OpenLink(link == kSupport ? SupportMail() : link);
}
