/*
 * Fills one row of a ranking: a captain, a guild, a legend or, through SetLanguage, a language to
 * choose. The three SetItem methods begin with SetLayout, which turns the blocks on or off for the
 * kind of row and binds the button, and end in Localizing, directly or through SetCaptain.
 * Localizing builds the texts from the stored name, level, score and sector, so these must be set
 * before it runs. SetLayout also stores the legend's rank, on which the displayed name depends.
 */
#include "social/ranking/ScrollViewRanking.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/replies/GuildReplies.h"
#include "shared/replies/SocialReplies.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/ranking/UIRanking.h"

template struct Registered<ScrollViewRanking>;

namespace {

constexpr float kRankRowHeight = 80, kLegendRowHeight = 90;
constexpr float kDropWithoutGuild = 14;  // So the name of a captain without a guild stands in the middle of its row.
constexpr int kLegendNumberFont = 26;
constexpr int kFirstLargeBadge = 3;  // Among the badges, the three large ones follow the three small ones.

// A template because captains, legends and guilds are separate record types that share the names
// of these fields. Without a guild, emblem and name are hidden and their old contents stay.
template <class Member>
void ShowGuildOf(const Member& member, const Ref<Image>& emblem, Label& name) {
    const bool any = !member.guild_name.empty();
    emblem->object->SetActive(any);
    name.object->SetActive(any);
    if (!any) return;
    GuildManager::instance()->GetGuildEmblem(emblem, member.guild_emblem, member.emblem_color);
    name.text = PlayerText(member.guild_name);
}

}  // namespace

void ScrollViewRanking::ShowTier(Image& emblem, Image& badge, int tier) {
    int grade = 0, level = 0;
    // A tier below 0 is graded as 0.
    PublicFunc::instance()->GetGradeAndGradeLv(std::max(tier, 0), grade, level);
    const ResManager& pictures = *ResManager::instance();
    ShowPicture(emblem, PictureAt(pictures.spriteEmblem, grade));
    // Level 1 takes badge 3 + 1 - 1 = 3, the first large one; a level below 1 has no badge.
    ShowPicture(badge, level < 1 ? nullptr : PictureAt(pictures.spriteEmblemBadge, kFirstLargeBadge + level - 1));
}

void ScrollViewRanking::SetLayout(int kind, int rank, Action tapped) {
    const bool guild = kind == UIRanking::eUnion, legend = kind == UIRanking::eDeath;
    objRankLeft->SetActive(!guild && !legend);
    objUnionLeft->SetActive(guild);
    // Switched both ways and not just on, so that a row can be filled again with another kind.
    for (const Ref<Object>& block : {objDeathLeft, objRightBuff, objRightSector}) block->SetActive(legend);
    objRightMedal->SetActive(!legend);
    imgGuildEm->object->Parent()->SetActive(!guild);
    imgLeagueMark->object->Parent()->SetActive(kind == UIRanking::eRanking);
    imgSpriteMedal->sprite = guild ? spUnionMedal : spLeagueMedal;
    object->rect->size.y = legend ? kLegendRowHeight : kRankRowHeight;
    // 0 marks a row that is no legend. Name relies on it, so it has to be reset when the row
    // changes its kind.
    legendRank = legend ? rank : 0;
    txtRank->text = std::to_string(rank);
    btnVisit->label->text = guild ? "STRKEY#VIEWDETAILS" : "STRKEY#LOGBOOK#VISIT";
    Utills::AddButtonEvent(btnVisit, std::move(tapped));
}

template <class Captain>
void ScrollViewRanking::SetCaptain(const Captain& captain) {
    const Ref<WWWServer> server = WWWServer::instance();
    name = captain.name;
    if (captain.id_user == server->id_user) name = server->GetUserName();  // Also when she has not chosen one yet.
    level = captain.level;
    nSector = captain.id_sector;
    ShowGuildOf(captain, imgGuildEm, *txtGuildName);
    // Goes back to 0 for a captain with a guild, since the row may have shown one without before.
    for (const Ref<Image>& lineStart : {imgFlag, imgFlag2})
        lineStart->object->Parent()->rect->at.y = captain.guild_name.empty() ? -kDropWithoutGuild : 0;
    const Sprite* flag = ResManager::instance()->GetFlag(captain.national_flag);
    ShowPicture(*imgFlag, flag);
    ShowPicture(*imgFlag2, flag);
    Localizing();
}

void ScrollViewRanking::SetItem(int rank, const NxRank& captain, Action tapped, int kind) {
    SetLayout(kind, rank, std::move(tapped));
    ShowTier(*imgLeagueMark, *imgLeagueGrade, captain.tier);
    // Has to follow ShowTier, which would otherwise leave the emblem of tier 0 standing for a
    // captain who has no tier.
    if (captain.tier < 1) imgLeagueMark->object->SetActive(false);
    // Set before SetCaptain, which ends in Localizing and writes the score into its label.
    score = captain.medal;
    SetCaptain(captain);
}

void ScrollViewRanking::SetItem(int rank, const NxGuildInfo& guild, Action tapped) {
    SetLayout(UIRanking::eUnion, rank, std::move(tapped));
    // Guild rows have an emblem and a name label of their own, so SetCaptain is not used here.
    ShowGuildOf(guild, imgGuildEm2, *txtGuildName2);
    score = guild.raid_point;
    Localizing();
}

void ScrollViewRanking::SetItem(int rank, const LegendaryDeath& legend, Action tapped) {
    SetLayout(UIRanking::eDeath, rank, std::move(tapped));
    SetLegendBonuses(rank);
    SetCaptain(legend);
}

void ScrollViewRanking::SetLegendBonuses(int rank) {
    using enum PublicFunc::ELegendShip;
    const PublicFunc::ELegendShip ship = PublicFunc::GetLegendShip(rank);
    // Both are factors, and 1 means no bonus: 1.25 is shown as 1.25 * 100 - 100 = 25, so "25%".
    float damage = 1, hull = 1;
    PublicFunc::instance()->CheckLegendParts(rank, damage, hull);
    txtDeathAtk->text = Format("{0:0.##}%", damage * 100 - 100);
    txtDeathHps->text = Format("{0:0.##}%", hull * 100 - 100);
    // Destroyer shows both bonuses, BloodShip the damage alone and PainShip the hull alone.
    txtDeathAtk->object->Parent()->SetActive(ship == Destroyer || ship == BloodShip);
    txtDeathHps->object->Parent()->SetActive(ship == Destroyer || ship == PainShip);
    // Any ship but the first two falls to the third crown.
    const int crown = ship == Destroyer ? LEGEND_RANK1 : ship == BloodShip ? LEGEND_RANK2 : LEGEND_RANK3;
    ShowPicture(*imgDeathParts, ResManager::instance()->GetPartsIcon(crown, 1));
}

// A legend that no player holds has a text key for a name, and goes by its title.
std::string ScrollViewRanking::Name() const {
    // Other rows, and legends held by a player, return here with the name put on one line.
    if (legendRank == 0 || name.find("STRKEY") == name.npos) return OneLine(name);
    std::string title, about;
    Colour colour;
    PublicFunc::instance()->SetPvpColorAndName(legendRank, title, colour, about);
    return title;
}

std::string ScrollViewRanking::ProfileName() const { return Concat("Lv.", level, " ", Name()); }

// Reads stored fields alone, so it can run again at any time without the record that filled the
// row.
void ScrollViewRanking::Localizing() {
    txtMedal->text = Utills::GetComma1000(score);
    txtSector->text = ResManager::instance()->GetSectorName(nSector);
    // The label reads tags such as the size here, so the name is escaped, or tags within it would
    // take effect too.
    txtName->text = txtName3->text = Concat("<size=18>Lv.", level, "</size> ", Label::Escape(Name()));
    std::string about;
    // Writes straight into the text and colour of the label. The last argument has to be given,
    // but its result is not used.
    PublicFunc::instance()->SetPvpColorAndName2(legendRank, kLegendNumberFont, txtDeathName->text, txtDeathName->colour,
                                                about);
}

// Does without SetLayout, so the blocks of the row stay as they were; only the rank label and the
// button change.
void ScrollViewRanking::SetLanguage(const std::string& text, Action chosen) {
    txtRank->text = text;
    Utills::AddButtonEvent(btnVisit, std::move(chosen));
}
