// Red dots: what is new to the player until she has seen it. Most are kept for each account.
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/basics/Clock.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/ShopReplies.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// These texts are part of the keys under which marks are stored, so changing one would orphan the
// marks players already have.
constexpr const char *kMarkedParts = "PARTS_NEWMARK_", *kCraft = "ITCT_NEWMARK_", *kEquipCraft = "EQUIP_CRAFT_NEWMARK_",
                     *kArrest = "ARREST_NEWMARK_ID", *kSpecialShop = "SPECIAL_DATE_TIME";

// The user's id is part of the key, so two accounts on one phone don't hide each other's arrests.
std::string ArrestKey() { return Concat(kArrest, WWWServer::instance()->id_user); }

std::string Today() {
    // Counted in UTC, so the day changes at the same moment wherever the phone is.
    const Clock::Date date = Clock::Utc(Clock::Unix());
    return Concat(date.month, "/", date.day, "/", date.year);
}

bool DeservesBuyMark(const std::string& product) {
    if (!PublicFunc::instance()->SellsForMoney()) return false;
    const Shared<PackageShopItem>* package = PublicVar::dicPackageItem.Find(product);
    // A maxcount of 0 passes without asking GetAbleBuy. A product missing from the table gives no
    // mark.
    return package && ((*package)->maxcount == 0 || (*package)->GetAbleBuy());
}

// A complete set of blueprints marks its part once; when it was used up, the next one does so again.
void MarkCompleteSets() {
    const Ref<WWWServer> tables = WWWServer::instance();
    const auto held = [](const ItemCount& needed) {
        const Shared<MyItem> stack = PublicFunc::instance()->GetHaveItem(needed.id_lut_item);
        return stack && stack->item_num >= needed.count;
    };
    for (const PartFamily& family : PartFamilies()) {
        if (!family.Legendary()) continue;
        // The blueprints are those named by the row of level 1; a part without that row or without
        // a set is passed over.
        const Shared<GeneralLUTParts> first = tables->GetGeneralParts(family.kind, 1);
        const Shared<LUTBpSet> set = first ? tables->GetLUTBpSet(first->upgrade_bp_set) : Shared<LUTBpSet>();
        if (!set) continue;
        // Every blueprint must reach its own count: if 10 and 5 are needed, holding 30 and 4 is
        // not complete.
        const bool complete = std::ranges::all_of(set->Items(), held);
        const int mark = Preferences::GetInt(StoredMarks::KeyOf(kMarkedParts, family.kind));
        if (complete && mark == StoredMarks::None) StoredMarks::Set(kMarkedParts, family.kind, StoredMarks::Due);
        // Going back to None is what lets the next complete set mark the part again. A mark that
        // is still Due stays, even if the blueprints are spent before she looks.
        if (!complete && mark == StoredMarks::Seen) StoredMarks::Set(kMarkedParts, family.kind, StoredMarks::None);
    }
}

}  // namespace

bool PublicFunc::CheckPartsNewMark(int kind) {
    // A kind other than 0 asks about that part alone; 0 asks whether any part on sale has a mark.
    if (kind != 0) return StoredMarks::IsDue(kMarkedParts, kind);
    const bool skills = GameManager::instance()->bUseSkillPartsBtn;
    return std::ranges::any_of(WWWServer::instance()->dicLUTParts, [&](const auto& row) {
        // What nobody sells is marked with the rest of its level, but no page would ever show it.
        const bool isSold = row.second->is_open == 1 && (skills || !kSkillParts.Has(row.first));
        return isSold && StoredMarks::IsDue(kMarkedParts, row.first);
    });
}
void PublicFunc::ShowPartsNewMark(int kind) { StoredMarks::Set(kMarkedParts, kind, StoredMarks::Due); }
void PublicFunc::RemovePartsNewMark(int kind) {
    // Must come before MarkCompleteSets, which resets a part with an incomplete set only if it is
    // already Seen. Left at Seen, the part would get no mark when its blueprints are completed.
    StoredMarks::Set(kMarkedParts, kind, StoredMarks::Seen);
    MarkCompleteSets();  // The level may have marked a part whose blueprints are still to come.
}

void PublicFunc::RefreshMyBluePrintItem() {
    MarkCompleteSets();
    // The marks above are stored even without a game; only the dots on the screen need one.
    if (GameManager::IsCreate()) GameManager::instance()->CheckNewMark();
}

bool PublicFunc::CheckITCTNewMark(int kind) {
    if (kind != 0) return StoredMarks::IsDue(kCraft, kind);
    // Kinds are tried from 1 up to IC_tron, so a kind added after it would be left out until this
    // bound is moved.
    for (int any = 1; any <= static_cast<int>(EInterceptorKind::IC_tron); ++any)
        if (StoredMarks::IsDue(kCraft, any)) return true;
    return false;
}
void PublicFunc::ShowITCTNewMark(int kind) { StoredMarks::Set(kCraft, kind, StoredMarks::Due); }
void PublicFunc::RemoveITCTNewMark(int kind) { StoredMarks::Set(kCraft, kind, StoredMarks::Seen); }

// These are new until they are stored at all.
bool PublicFunc::CheckEquipCraftNewMark(const List<int>& ids) {
    return std::ranges::any_of(
        ids, [](int id) { return id != 0 && Preferences::GetInt(StoredMarks::KeyOf(kEquipCraft, id)) == 0; });
}

void PublicFunc::SetEquipCraftNewMark(const List<int>& ids) {
    for (const int id : ids) Preferences::SetInt(StoredMarks::KeyOf(kEquipCraft, id), 1);
    // Saved once after the loop rather than for each id.
    Preferences::Save();
}

// Only the last id seen is stored, so ids have to grow: with 41 stored, 42 is new while 41 and 40
// are not.
bool PublicFunc::CheckArrestNewMark(int id) { return id != 0 && Preferences::GetInt(ArrestKey()) < id; }

void PublicFunc::SetArrestNewMark(int id) {
    if (id == 0) return;
    // Stored as given, without comparing, so pass the newest id; a lower one would make later
    // arrests new again.
    Preferences::SetInt(ArrestKey(), id);
    Preferences::Save();
}

// Any difference from today's text counts as new, so the mark returns each day. The key has no
// user id, so accounts on one phone share it.
bool PublicFunc::CheckSpecialNewMark() { return Preferences::GetText(kSpecialShop) != Today(); }

void PublicFunc::SetSpecialNewMark() {
    Preferences::SetText(kSpecialShop, Today());
    Preferences::Save();
}

// The flag is cleared once she has seen the offer, and the offer must also still be for sale.
// Neither this flag nor the one for the rich pack is written to the preferences here.
bool PublicFunc::CheckBPPickNewMark() { return bbppicknewmark && DeservesBuyMark("nx_bppick_pack"); }
void PublicFunc::SetBPPickNewMark() { bbppicknewmark = false; }
bool PublicFunc::CheckRichNewMark() { return brichnewmark && DeservesBuyMark("nx_rich_pack_half"); }
void PublicFunc::SetRichNewMark() { brichnewmark = false; }

void PublicFunc::ReSetNewMarkWithCCUpgrade(const GeneralLUTParts& centre) {
    const Ref<WWWServer> server = WWWServer::instance();
    for (const auto& [kind, row] : server->dicLUTParts) {
        if (kind == DEF_nightingale || kind == ATK_crescendo) continue;  // They come with a story of their own.
        // The limit of level 1 decides, as that is the level at which the part can first be had.
        const Shared<GeneralLUTParts> first = server->GetGeneralParts(kind, 1);
        // Equal, not at most: a centre that reaches level 5 marks the parts with limit 5 and
        // doesn't bring back the marks of those with limit 4.
        if (!first) RTLOG::CLOGN("parts null : ", kind);
        else if (first->cc_level_limit == centre.level) ShowPartsNewMark(kind);
    }
}
