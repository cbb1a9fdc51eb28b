/*
 * Shows one piece in a pane, with its badges, texts and a button whose action the caller supplies.
 * SetEquipItem fills the pane and keeps the table row, which CheckAbleEquip then uses to show or
 * hide the button, so it has to be called first.
 */
#include "partsui/equipment/SubUIEquipInfo.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "partsui/equipment/Equipment.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"

template struct Registered<SubUIEquipInfo>;

namespace {

constexpr Colour kPaleGradeB{0.56f, 0.71f, 1, 1};  // PublicVar::colorEquipRankB is too dark for writing on a pane
constexpr std::array kNameColoursByGrade = {PublicVar::colorEquipRankC, kPaleGradeB, PublicVar::colorEquipRankA,
                                            PublicVar::colorEquipRankS};
constexpr Colour kInkOnTeal{0.016f, 0.133f, 0.173f, 1};

std::string UsablePartsLine(const LUTEquip& row) {
    if (row.kind_equip == Rules::kForAllParts) return Concat("- ", Localized("STRKEY#ALLPARTSUSE"), "\n");
    if (row.kind_equip == Rules::kForWeapons) return Concat("- ", Localized("STRKEY#ONLYATTACKPARTSUSE"), "\n");
    const Shared<LUTParts> part = WWWServer::instance()->GetLUTParts(row.kind_parts);
    // An unknown kind, or a part missing from the tables, gives no line at all, and the
    // description starts with the general one.
    if (row.kind_equip != Rules::kForOnePart || !part) return "";
    return Concat("- <color=#fdfd00>", Localized(part->name), Localized("STRKEY#ONLYPARTS"), "</color>\n");
}

}  // namespace

void SubUIEquipInfo::SetEquipItem(Shared<MyItem> item, bool takeOut, const std::string& label, Action action,
                                  Action close) {
    selectItem = item;
    lutEquip = Equipment::RowOf(*item);
    imgEquipFrame->sprite = Equipment::FrameOf(*item);
    imgEquipIcon->sprite = ResManager::instance()->GetItemIcon(item->id_lut_item);
    imgEquipIcon->SetNativeSize();
    Equipment::ShowBadges(*item, imgEquipMark, imgEquipRank);
    // The second rank image stands alone, so no image is passed for the kind.
    Equipment::ShowBadges(*item, {}, imgEquipRank2);

    txtEquipName->text = Goods::NameOf(item->id_lut_item);
    // The check keeps the index within the four colours: grade 4 reads entry 3, and any other
    // grade leaves the colour as it is.
    if (const int grade = Equipment::GradeOf(*item); grade >= 1 && grade <= kBestGrade)
        txtEquipName->colour = kNameColoursByGrade[static_cast<size_t>(grade - 1)];
    // Upgraders and pieces without a row get no line about the parts they fit.
    const bool fits = lutEquip && !Equipment::IsUpgrader(*item);
    txtEquipDesc1->text = Concat(fits ? UsablePartsLine(*lutEquip) : "", "- ", Localized("STRKEY#KINDITEM#EQUIP"));
    txtEquipDesc2->text = PublicFunc::instance()->GetDescriptEquip(*item);

    // Tested before `close` is moved into the handler below, after which its content can't be
    // relied on.
    closeMark->SetActive(close != nullptr);
    Utills::AddButtonEvent(btnBtn1, std::move(action));
    Utills::AddButtonEvent(btnBG, std::move(close));
    btnBtn1->object->Get<Image>()->sprite = takeOut ? spBtnOut : spBtnIn;
    // When taking out, the caller's label is ignored in favour of the fixed text.
    txtBtnName->text = takeOut ? Localized("STRKEY#EQUIPOUT") : label;
    txtBtnName->colour = takeOut ? PublicVar::colorDefaultWhite : kInkOnTeal;
}

void SubUIEquipInfo::CheckAbleEquip(int kind_parts) {
    // A piece without a row fits nothing, so its button is hidden.
    btnBtn1->object->SetActive(lutEquip && Rules::Fits(*lutEquip, kind_parts));
}

// SetEquipItem doesn't change whether the button is visible. One hidden for an earlier piece stays
// hidden until this call or a CheckAbleEquip that succeeds.
void SubUIEquipInfo::ShowEquipButton() { btnBtn1->object->SetActive(true); }

void SubUIEquipInfo::HideEquipButton() { btnBtn1->object->SetActive(false); }
