/*
 * Fills one row of the ranking from a member's record.
 */
#include "social/raid/ScrollViewGuildBattlePerson.h"

#include "core/Utills.h"
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"
#include "social/PlayerText.h"

template struct Registered<ScrollViewGuildBattlePerson>;

void ScrollViewGuildBattlePerson::SetItem(Shared<NxRaidRank> rank, int idx, Action tapped) {
    nxinfo = std::move(rank);
    imgflag->sprite = ResManager::instance()->GetFlag(nxinfo->national_flag);
    txtRank->text = Concat("#", idx + 1);
    txtName->text = CaptainText(nxinfo->name);
    txtPerc->text = Concat(nxinfo->damaged, "%");
    // With 45 the bar is 0.45 full beside "45%". Above 100 the bar stays full while the text shows
    // the real figure.
    imgProgress->fill = Clamp01(static_cast<float>(nxinfo->damaged) / 100);
    Utills::AddButtonEvent(btnSituation, std::move(tapped));
}
