// Linking a guest's ship to an account, and logging out.
#include "boot/settings/UIOption.h"
#include "core/IfAlive.h"
#include "core/player/FBLoginData.h"
#include "core/player/PublicFunc.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"

static ELoginType Provider() { return static_cast<ELoginType>(PublicFunc::instance()->GetPreLoginType()); }

// Two types may share an icon, as google and gpgs do. A type that is not listed leaves the icon
// unchanged.
static constexpr std::pair<ELoginType, const char*> kProviderIcons[] = {
    {ELoginType::google, "flat-google"},     {ELoginType::gpgs, "flat-google"},
    {ELoginType::facebook, "flat-facebook"}, {ELoginType::gamecenter, "flat-gamepad"},
    {ELoginType::apple, "flat-apple"},       {ELoginType::guest, "flat-rocket"}};

void UIOption::LoginBtnsSetting() {
    const bool guest = Provider() == ELoginType::guest;
    for (const auto& [provider, icon] : kProviderIcons)
        if (provider == Provider()) imgAccountIcon->sprite = Sprites::Find(icon);
    // For a guest the last action is empty, so SetLoginPop shows the providers; for a linked
    // account it is set, and the way to log out is shown instead. The guest button gets no action
    // and stays hidden in both cases.
    uiLoginSelect->SetLoginPop([this] { OnFaceBook(); }, [this] { OnGoogle(); }, {},
                               guest ? Action() : [this] { OnLogOut(); });
    btnAchive->object->SetActive(Provider() == ELoginType::google || Provider() == ELoginType::gamecenter);
    InitLanguage();
}

void UIOption::SettingEmail() {
    // The address is escaped because the label reads markup, as the size tag around it shows.
    txtMail->text = Concat(Localized("STRKEY#OPTIONLOGINED"), "\n<size=30>",
                           Label::Escape(PublicFunc::instance()->GetEmail()), "</size>");
    txtAccountNumber->text = std::to_string(WWWS()->id_user);
}

void UIOption::OnGoogle() {
    // Only a guest can link an account; for others the tap does nothing.
    if (Provider() != ELoginType::guest) return;
    POPM()->OpenLoadingPopup(0);
    PublicFunc::instance()->LoginGoogle(IfAlive(this, [this](bool signedIn) {
        // Closed before the result is looked at, so that a failed sign-in does not leave the
        // loading popup open.
        POPM()->CloseLoadingPopup();
        const Ref<PublicFunc> player = PublicFunc::instance();
        player->bLoginedGoogle = signedIn;
        if (!signedIn) return;
        player->LoginGPGS2();
        Link(ELoginType::google, player->googleUserID);
    }));
}

void UIOption::OnFaceBook() {
    if (Provider() != ELoginType::guest) return;
    POPM()->OpenLoadingPopup(0);
    PublicFunc::instance()->LoginFaceBook(IfAlive(this, [this](const std::optional<SignIn::Result>& result) {
        POPM()->CloseLoadingPopup();
        // Stays empty when the sign-in failed, and the check below then ends the attempt without a
        // message.
        std::string id;
        if (!result) id = SignIn::Get().Account(SignIn::Provider::Facebook).id;  // Signed in by a link that failed.
        else if (result->Succeeded()) id = FBLoginData::UserOf(result->raw);
        if (id.empty()) return;
        PublicFunc::instance()->bLoginedFaceBook = true;
        Link(ELoginType::facebook, id);
    }));
}

void UIOption::Link(ELoginType type, const std::string& id) {
    // The type and id are stored only in the reply's callback, so nothing changes on the device
    // while the request is under way.
    const auto linked = IfAlive(this, [this, type, id](BaseOutput&) {
        const Ref<PublicFunc> player = PublicFunc::instance();
        player->SetLoginType(static_cast<int>(type));
        player->SetLoginID(id);
        // The address line is written again once this call reports back; LoginBtnsSetting below
        // does not wait for it.
        if (type == ELoginType::facebook) player->SetFaceBookID(id, IfAlive(this, &UIOption::SettingEmail));
        LoginBtnsSetting();
        BBM()->ConnectSocial();
    });
    WWWS()->DoSocialIDAdd(static_cast<int>(type), id, 0, linked);
}

void UIOption::OnLogOut() {
    const Action leave = [] { WWWServer::instance()->LogOut(); };
    // A linked account logs out at once. A guest is first shown a notice, and leaves only on
    // accepting it.
    if (Provider() != ELoginType::guest) return leave();
    POPM()->OpenBaseSelectPopup(Localized("STRKEY#GUESTLOGINNOTICE"), leave, {}, EButtonTone::Destroys);
}
