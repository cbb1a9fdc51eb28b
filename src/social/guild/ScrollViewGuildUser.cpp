/*
 * Fills a captain's row for one of three uses: visiting a member, ticking members, or deciding
 * about an applicant. ShowCaptain sets what all three have in common, and ShowMember adds the
 * nodes for members and starts the row unticked. The presses are attached last, after the row is
 * filled.
 */
#include "social/guild/ScrollViewGuildUser.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"
#include "social/PlayerText.h"

template struct Registered<ScrollViewGuildUser>;

static constexpr float kUntickedRowAlpha = 0.05f;

void ScrollViewGuildUser::ShowCaptain(Shared<NxGuildUserInfo> info) {
    nxInfo = std::move(info);
    const Ref<ResManager> pictures = ResManager::instance();
    int grade = 0, level = 0;
    // Below tier 1 both numbers stay 0.
    if (nxInfo->tier >= 1) PublicFunc::instance()->GetGradeAndGradeLv(nxInfo->tier, grade, level);
    ShowPicture(*imgRank, PictureAt(pictures->spriteEmblem, grade));
    // The badges are indexed from 0, so level 3 takes index 2.
    ShowPicture(*imgRankGrade, PictureAt(pictures->spriteEmblemBadge, level - 1));
    txtLv->text = Concat("Lv.", nxInfo->cc_level);
    txtName->text = CaptainText(nxInfo->name);
    // Written into the shared record itself, so its other holders see "00" as well.
    if (nxInfo->national_flag.empty()) nxInfo->national_flag = "00";
    if (imgFlag) ShowPicture(*imgFlag, pictures->GetFlag(nxInfo->national_flag));
    txtShip->text = Localized("STRKEY#LOGBOOK#VISIT");
}

void ScrollViewGuildUser::ShowMember(Shared<NxGuildUserInfo> info, bool editing) {
    ShowCaptain(std::move(info));
    const int position = static_cast<int>(nxInfo->id_guild_position);
    ShowPicture(*imgPosition, editing ? nullptr : ResManager::instance()->GetGuildPosition(position));
    txtLastAcces->text = PlayerText(nxInfo->dt_skey);
    btn->object->SetActive(!editing);
    imgCheckbox->object->SetActive(editing);
    btnBack->object->SetActive(editing);
    // A row that is filled again must not keep the tick of the captain it showed before.
    bSelect = false;
    CheckSelectState();
}

void ScrollViewGuildUser::SetUserInfo(Shared<NxGuildUserInfo> info, Action visit) {
    ShowMember(std::move(info), false);
    Utills::AddButtonEvent(btn, std::move(visit));
}

void ScrollViewGuildUser::SetUserInfoEditor(Shared<NxGuildUserInfo> info, Action ticked) {
    ShowMember(std::move(info), true);
    Utills::AddButtonEvent(btnBack, [this, ticked] {
        // Flipped before `ticked` runs, so that the caller already finds the new state in
        // IsSelected.
        bSelect = !bSelect;
        CheckSelectState();
        if (ticked) ticked();
    });
}

void ScrollViewGuildUser::CheckSelectState() {
    // An unticked row is made nearly transparent, not inactive, so that it can still be pressed.
    btnBack->object->Get<Image>()->colour = Colour::White.WithAlpha(bSelect ? 1 : kUntickedRowAlpha);
    imgCursor->object->SetActive(bSelect);
}

void ScrollViewGuildUser::SetJudgeUserInfo(Shared<NxGuildUserInfo> info, Action callship, Action callok,
                                           Action callno) {
    // ShowMember is left out because it uses nodes, such as `btnBack`, that the applicants'
    // template does not bring.
    ShowCaptain(std::move(info));
    txtJoin->text = Localized("STRKEY#GUILDSENDJOIN");
    txtok->text = Localized("STRKEY#GUILD#JOINOK");
    txtno->text = Localized("STRKEY#GUILD#JOINNO");
    Utills::AddButtonEvent(btn, std::move(callship));
    Utills::AddButtonEvent(btnOk, std::move(callok));
    Utills::AddButtonEvent(btnNo, std::move(callno));
}
