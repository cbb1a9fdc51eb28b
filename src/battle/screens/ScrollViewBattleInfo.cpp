/*
 * Fills one row of the statistics from one of three sources: a single part, the sums of a kind in
 * this battle, or figures with maxima that the caller brings. All three set the icon and name
 * through ShowPart and the three bars through ShowColumns. Durability is shown only for the
 * player's side, and not from the third source.
 */
#include "battle/screens/ScrollViewBattleInfo.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

template struct Registered<ScrollViewBattleInfo>;

static void ShowStatistic(Label& text, Image& bar, float value, float maximum) {
    text.text = Utills::GetComma1000(ToLong(Round(value)));
    // A maximum of 0, when nobody has scored yet, gives an empty bar instead of a division by
    // zero.
    bar.fill = maximum > 0 ? Clamp01(value / maximum) : 0;
}

void ScrollViewBattleInfo::SetInfo(PartsController& parts) {
    partsController = &parts;
    const int level = parts.dataParts->level;
    const std::string name = ResManager::instance()->GetPartsName(*parts.dataParts, *parts.generalLutParts);
    const bool mine = parts.thisShip == PartsManager::instance()->myShip;
    ShowPart(parts.kind_parts, level, Format("Lv.{0} {1}", level, name), !mine);

    const BattleManager& battle = *BattleManager::instance();
    const bool shield = parts.parts_type == EPartsType::defence;
    // A shield deals no damage to show here, so its column takes the shield value, and ShowColumns
    // gives the bar the other colour.
    ShowColumns({static_cast<float>(shield ? BattleManager::GetShieldValue(parts) : parts.totalDamage),
                 static_cast<float>(parts.totalDamaged), static_cast<float>(parts.totalRecovery)},
                mine ? Columns{battle.fMyMaxDamage, battle.fMyMaxDamaged, battle.fMyMaxRecovery}
                     : Columns{battle.fEmMaxDamage, battle.fEmMaxDamaged, battle.fEmMaxRecovery},
                shield);
    if (mine) ShowDurability(parts.preDura, parts.nowDura);
}

void ScrollViewBattleInfo::SetInfo(int kind, int lv, float damage, float damaged, float recovery, float durapre,
                                   float duranow, float duraper, bool enemy) {
    const BattleManager& battle = *BattleManager::instance();
    ShowKind(kind, lv, enemy);
    ShowColumns({damage, damaged, recovery},
                enemy ? Columns{battle.fEmMaxDamageParts, battle.fEmMaxDamagedParts, battle.fEmMaxRecoveryParts}
                      : Columns{battle.fMyMaxDamageParts, battle.fMyMaxDamagedParts, battle.fMyMaxRecoveryParts},
                BattleManager::CountsShieldAsDamage(kind));
    // Turns the sums into percentages: 150 before and 90 now, out of 200, become 75 and 45. A full
    // sum of 0 is skipped, as it can't be divided by.
    if (!enemy && duraper > 0) ShowDurability(durapre * 100 / duraper, duranow * 100 / duraper);
}

void ScrollViewBattleInfo::SetInfo(int kind, int lv, float damage, float damaged, float defence, float recovery,
                                   float max_damage, float max_damaged, float max_recovery, bool enemy) {
    const bool shield = BattleManager::CountsShieldAsDamage(kind);
    ShowKind(kind, lv, enemy);
    ShowColumns({shield ? defence : damage, damaged, recovery}, {max_damage, max_damaged, max_recovery}, shield);
}

void ScrollViewBattleInfo::ShowPart(int kind, int lv, const std::string& name, bool enemy) {
    const Sprite* icon = ResManager::instance()->GetPartsIcon(kind, lv);
    iconParts->sprite = enemy ? FoePicture(icon) : icon;
    iconParts->SetNativeSize();
    // The click handler keeps its own copy of the name, but reads the sprite from the icon when it
    // is clicked.
    Utills::AddButtonEvent(btnParts, [this, name] {
        PopupManager::instance()->OpenBubblePop(iconParts->sprite, Vec3(Input::PointerPosition(), 0), name, "");
    });
}

void ScrollViewBattleInfo::ShowKind(int kind, int lv, bool enemy) {
    // The table is asked for level 1 at least, while the icon and the bubble's caller keep the
    // level as given. If there is no row, the name stays empty.
    const Shared<GeneralLUTParts> row = WWWServer::instance()->GetGeneralParts(kind, std::max(lv, 1));
    // A row for a kind stands for no single part, so one left from an earlier SetInfo is dropped.
    partsController = nullptr;
    ShowPart(kind, lv, row ? ResManager::instance()->GetPartsName(*row) : "", enemy);
}

void ScrollViewBattleInfo::ShowColumns(const Columns& values, const Columns& maxima, bool shield) {
    imgDamage->colour = shield ? colDef : colDam;
    ShowStatistic(*txtDamage, *imgDamage, values.damage, maxima.damage);
    ShowStatistic(*txtDamaged, *imgDamaged, values.damaged, maxima.damaged);
    ShowStatistic(*txtRecovery, *imgRecovery, values.recovery, maxima.recovery);
}

// Takes percentages. For 75 and 45 the bars fill to 0.75 and 0.45 and the text reads 45% with -30%
// in red. At 0 or below, the broken mark replaces the percentage.
void ScrollViewBattleInfo::ShowDurability(float before, float after) {
    objBroken->SetActive(after <= 0);
    objPercent->SetActive(after > 0);
    imgDura1->fill = before / 100;
    imgDura2->fill = after / 100;
    txtdura->text = Format("{0}%<size=18><color=red>(-{1}%)</color></size>", ToInt(after), ToInt(before - after));
}
