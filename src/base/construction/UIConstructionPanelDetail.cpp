// The part that is selected in the shop, shown in place of the list.
#include "base/construction/PartStatistics.h"
#include "base/construction/SubUIConstructionDetail.h"
#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/SkillPartsDetail.h"
#include "popups/PopupManager.h"
#include "ship/PartsManager.h"

namespace {

constexpr int kGradeOfRareParts = 2;
constexpr int kTronDroneKind = 5;
// Lerp covers only a share of the remaining way each time, so CoFold needs a distance at which it
// stops and sets the exact height.
constexpr float kFoldEndsWithin = 0.01f;  // of the full height
constexpr Vec3 kFolded{1, 0, 1};
constexpr Vec2 kTooltipPlace{0, 12};  // from the middle of its button: the tooltip ends above the first value

// By the codes of a part's footprint: free, taken, kept free, free, kept free.
constexpr std::array<const char*, 5> kFootprintSprites = {nullptr, "etc_parts_move_grid_01", "etc_parts_move_grid_02",
                                                          nullptr, "etc_parts_move_grid_02"};

struct Footprint {
    int columns = 0, rows = 0;
};
// The columns kept free at the sides belong to the grid. With partsSizeX 2, isNoneBuildLeft 1 and
// isNoneBuildRight 0 the width is 3, and a list of 9 codes then has 3 rows. The width must not be
// 0, as the rows come from dividing by it.
Footprint FootprintOf(const PartsController& part) {
    const int width = part.partsSizeX + part.isNoneBuildLeft + part.isNoneBuildRight;
    return {width, part.listPartsGrid.Count() / width};
}

const char* FootprintSpriteAt(const PartsController& part, int column, int row) {
    const auto [width, height] = FootprintOf(part);
    // Cells outside the footprint count as free, so the caller may ask for any cell of the plan,
    // negative ones included.
    if (column < 0 || row < 0 || column >= width || row >= height) return nullptr;
    // The codes lie row by row: at a width of 3, column 1 of row 2 is entry 7. A negative code
    // becomes a huge size_t and yields no sprite, just like one above 4.
    const auto code = static_cast<size_t>(part.listPartsGrid[static_cast<size_t>(row * width + column)]);
    return code < kFootprintSprites.size() ? kFootprintSprites[code] : nullptr;
}

// A button without a picture stays hidden.
void ShowDamageIcons(const Ref<Button>& missileType, const Ref<Button>& damageType, const Shared<LUTMissile>& missile) {
    // The buttons stay as they are, which means hidden, because ShowStatisticsOfType has switched
    // them off beforehand.
    if (!missile) return;
    const auto show = [](const Ref<Button>& button, const Sprite* icon) {
        button->object->Get<Image>()->sprite = icon;
        button->object->SetActive(icon != nullptr);
    };
    show(missileType, ResManager::instance()->GetMissileTypeIcon(missile->kind_missile));
    show(damageType, ResManager::instance()->GetDamageTypeIcon(missile->type));
}

}  // namespace

void UIConstructionPanel::InitDetailView() {
    Utills::AddButtonEvent(m_btn_detail_buy, [this] { OnConstructionBuy(); });
    for (size_t cell = 0; const Ref<Image>& image : objGridBoxParent->GetAllInChildren<Image>(Hidden::Include)) {
        // Images come row by row, so number 23 goes to column 3 of row 2. The parent must yield
        // exactly 100 of them: at() throws on one more, and PartsGridCalculationAndPrint
        // dereferences every cell.
        imgUiGridBox.at(cell % kGridBoxSide).at(cell / kGridBoxSide) = image;
        image->sprite = nullptr;
        ++cell;
    }
    for (const Ref<Button>& button : {btnMissileType, btnDamageType, btnMissileType_skill, btnDamageType_skill}) {
        // The picture is read when the button is pressed, so this one handler serves whatever type
        // the current part has put there.
        Utills::AddButtonEvent(button, [this, button] {
            const Rect& rect = *button->object->rect;
            POPM()->OpenBubblePop(button->object->Get<Image>()->sprite,
                                  Vec3(rect.ToScreen(rect.Own().Centre() + kTooltipPlace), 0));
        });
    }
}

void UIConstructionPanel::FillDetailView(const Row& row) {
    subUIConstructionDetail->SetBluePrintInfo(*row);
    PM()->tempShopLut = row;
    // Starting from the row itself makes a part without higher levels its own last level. This has
    // to be settled before ShowStatisticsOfType, which reads lastLevelInfo.
    lastLevelInfo = row;
    // Climbs until a level is missing: from level 1 of 5 it finds 2 to 5 and stops at 6. A gap
    // between levels would end the climb early.
    while (const Row higher = WWWS()->GetGeneralParts(row->kind_parts, lastLevelInfo->level + 1))
        lastLevelInfo = higher;

    const std::string name = Localized(row->name);
    m_txt_detail_partname->text =
        row->grade == kGradeOfRareParts ? Concat("<color=#DA7B10FF>", name, "</color>") : name;
    txtDescription->text = Localized(row->desc);
    txtPopulation->text = Concat(row->population_parts);
    txtPopulation->colour = GM()->HasPowerFor(*row) ? PublicVar::colorDefaultWhite : PublicVar::colorRed;
    imgPartsIcon->sprite = RESM()->GetPartsIcon(row->kind_parts, 1);

    const std::string path = "Prefabs/Parts/" + RESM()->GetPartsPath(row->kind_parts, 1);
    // A kind without a template leaves this null; the plan then shows no footprint and the size
    // text is empty.
    partsController = Templates::Exists(path) ? Templates::Pattern(path).Get<PartsController>() : nullptr;
    PartsGridCalculationAndPrint();
    m_txt_detail_size->text = partsController
                                  ? Format("{0} {1}x{2}", Localized("STRKEY#CONSTRUCTION#CONSTRUCTION#DETAIL#SIZE"),
                                           partsController->partsSizeX, partsController->partsSizeY)
                                  : "";
    ShowStatisticsOfType(row);
    m_txt_detail_buildingtime->text = Utills::GetTime(row->upgrade_sec);
    AddIconAndValueAtConstruction({m_img_detail_costicon1, m_img_detail_costicon2, m_img_detail_costicon3},
                                  {m_txt_detail_costvalue1, m_txt_detail_costvalue2, m_txt_detail_costvalue3}, row);
}

// In the middle of the plan, to which an odd footprint moves the plan by half a cell.
void UIConstructionPanel::PartsGridCalculationAndPrint() {
    const auto [columns, rows] = partsController ? FootprintOf(*partsController) : Footprint{};
    // A footprint of 3x2 gets left = 7 / 2 = 3 and top = 8 / 2 = 4, so it fills columns 3 to 5 and
    // rows 4 to 5. The rows are centred, but the columns lie half a cell too far left.
    const int left = (kGridBoxSide - columns) / 2, top = (kGridBoxSide - rows) / 2;
    Rect& plan = *objGridBoxParent->rect;
    // Recorded while it is still zero, before the first shift. Counting from this place keeps the
    // shifts of successive parts from adding up.
    if (planPlace == Vec2(0)) planPlace = plan.at;
    // One cell is a tenth of the plan, so half a cell is size / 20. The 3x2 example moves right by
    // that much and not vertically; an odd number of rows moves the plan down.
    plan.at = planPlace + Vec2(columns % 2, -(rows % 2)) * plan.size / (2.0f * kGridBoxSide);
    for (int column = 0; column < kGridBoxSide; ++column) {
        for (int row = 0; row < kGridBoxSide; ++row) {
            const char* sprite =
                partsController ? FootprintSpriteAt(*partsController, column - left, row - top) : nullptr;
            Image& cell = *imgUiGridBox[static_cast<size_t>(column)][static_cast<size_t>(row)];
            cell.sprite = RESM()->GetSprite(sprite ? sprite : "bg_main_parts_detail_01.9");
            // Cells outside the footprint turn transparent, which also wipes what the previous
            // part left there.
            cell.colour = Colour::White.WithAlpha(sprite ? 1 : 0);
        }
    }
}

void UIConstructionPanel::ShowStatisticsOfType(const Row& row) {
    // Everything optional is switched off first, so each setter below only has to switch on what
    // its type needs. Otherwise the icons of a weapon would remain when a factory is selected
    // next.
    StatisticsOf(row).HideAll();
    MakeRoomForSkillDetail(false);
    for (const Ref<Button>& button : {btnMissileType, btnDamageType, btnMissileType_skill, btnDamageType_skill})
        button->object->SetActive(false);
    txtdamageType->object->SetActive(true);
    switch (PartsController::TypeOfKind(row->kind_parts)) {
        case EPartsType::comandcenter: return SetConmandcenter(row);
        case EPartsType::product_resource: return SetProductionRes(row);
        case EPartsType::product_itct: return SetProductionInterceptor(row);
        case EPartsType::study_itct: return SetStudyInterceptor(row);
        case EPartsType::hangar_itct: return SetHangarInterceptor(row);
        case EPartsType::attack: return SetAttack(row);
        case EPartsType::defence: return SetDef(row);
        case EPartsType::skill: return SetSkill(row);
        default: return SetPowerSystem(row);  // All other parts have nothing to show but hit points.
    }
}

PartStatistics UIConstructionPanel::StatisticsOf(const Row& row) const {
    // The row counts as both the present and the next level; only last differs, and it is right
    // only after FillDetailView has looked for the highest level.
    return {.lines = constructDetailGageObjs, .now = row, .next = row, .last = lastLevelInfo};
}

void UIConstructionPanel::MakeRoomForSkillDetail(bool wanted) {
    skillPartsDetail->object->SetActive(wanted);
    txtDescription->object->rect->at = wanted ? v2DescOffset2 : v2DescOffset1;
    // Only the first line is moved here, so the list must not be empty.
    constructDetailGageObjs[0]->object->rect->at = wanted ? v2GageListOffset2 : v2GageListOffset1;
}

void UIConstructionPanel::SetConmandcenter(const Row& row) { StatisticsOf(row).ShowCommandCentre(); }

void UIConstructionPanel::SetPowerSystem(const Row& row) { StatisticsOf(row).ShowHp(0); }

void UIConstructionPanel::SetProductionRes(const Row& row) { StatisticsOf(row).ShowProducer(""); }

void UIConstructionPanel::SetProductionInterceptor(const Row& row) { StatisticsOf(row).ShowCraftFactory(""); }

void UIConstructionPanel::SetHangarInterceptor(const Row& row) { StatisticsOf(row).ShowHangar(); }

void UIConstructionPanel::SetStudyInterceptor(const Row& row) {
    StatisticsOf(row).ShowHp(0);
    MakeRoomForSkillDetail(true);
    skillPartsDetail->SetItctStudyDetail(row, lastLevelInfo);
}

void UIConstructionPanel::SetAttack(const Row& row) {
    using enum EGageListType;
    const PartStatistics statistics = StatisticsOf(row);
    // A part fires the missile of its own level.
    Shared<LUTMissile> missile = WWWS()->GetLUTMissile(row->missile_kind, row->level);
    statistics.ShowNumber(0, DPS,
                          [](const GeneralLUTParts& level) { return PublicFunc::instance()->GetDPS(level, 0, 0); });
    statistics.ShowHp(1);
    // A missing missile row is passed on as -1.
    statistics.ShowWords(4, WordsForNumber(missile ? ToInt(missile->range_type) : -1, DAMAGE_TYPE_NONE, 3, NONE));
    statistics.ShowWords(5, WordsForNumber(row->atk_target, TARGET_NONE, 4, NONE));
    statistics.ShowWords(6, WordsForNumber(row->atk_first_target, FAVORITE_TARGET_NONE, 3, NONE));

    // The icons of this kind describe the missile of its drone, while the range above still comes
    // from the part's own missile. If the drone's row is missing, missile becomes null and both
    // buttons stay hidden.
    if (row->kind_parts == ATK_tron) {
        const Shared<LUTItct> drone = WWWS()->GetLUTItct(kTronDroneKind, row->level);
        missile = drone ? WWWS()->GetLUTMissile(drone->missile_kind, drone->missile_level) : nullptr;
    }
    txtdamageType->object->SetActive(false);
    ShowDamageIcons(btnMissileType, btnDamageType, missile);
}

void UIConstructionPanel::SetDef(const Row& row) {
    const auto shield = static_cast<int>(PartsController::ShieldOfKind(row->kind_parts));
    StatisticsOf(row).ShowShield(WordsForNumber(shield, EGageListType::SHIELD_TYPE_NONE, 3, EGageListType::NONE));
}

void UIConstructionPanel::SetSkill(const Row& row) {
    StatisticsOf(row).ShowHp(0);
    MakeRoomForSkillDetail(true);
    skillPartsDetail->SetSkillPartsDetail(row, lastLevelInfo);
    // Only this kind uses the second pair of buttons; for other skills they remain hidden.
    if (row->kind_parts == SKILL_nuclear)
        ShowDamageIcons(btnMissileType_skill, btnDamageType_skill,
                        WWWS()->GetLUTMissile(row->missile_kind, row->level));
}

void UIConstructionPanel::AddIconAndValueAtConstruction(const std::array<Ref<Image>, 3>& icons,
                                                        const std::array<Ref<Label>, 3>& texts, const Row& row) {
    // This is the same resTextList that RefreshPanel refreshes while the panel is open.
    ShowCostsOfLevel(resTextList, icons, texts, *row);
}

void UIConstructionPanel::ShowDetailViewAnimation() {
    // Left running, the closing routine would scale the same two objects in the opposite
    // direction.
    StopRoutine(&UIConstructionPanel::HideConstructionDetailView);
    StartRoutine(&UIConstructionPanel::ShowConstructionDetailView);
    bDetailMode = false;  // Or the tap that chose a part while the list unfolds would close its view again.
}

void UIConstructionPanel::HideDetailViewAnimation() {
    StopRoutine(&UIConstructionPanel::ShowConstructionDetailView);
    // bDetailMode stays true until the view has closed, so further taps still arrive here; without
    // this test each would start the closing over.
    if (!RoutineRuns(&UIConstructionPanel::HideConstructionDetailView))
        StartRoutine(&UIConstructionPanel::HideConstructionDetailView);
}

// Without the animation. A selection that stayed would use up the next press of the back button unseen.
void UIConstructionPanel::DropSelection() {
    // Both routines end before the state is reset, or a half-finished one would go on scaling and
    // could set bDetailMode again.
    StopRoutine(&UIConstructionPanel::ShowConstructionDetailView);
    StopRoutine(&UIConstructionPanel::HideConstructionDetailView);
    m_panel_detailview->SetActive(false);
    m_panel_detailview->SetLocalScale(kFolded);
    PM()->tempShopLut = {};
    bDetailMode = false;
}

Routine UIConstructionPanel::ShowConstructionDetailView() {
    m_panel_detailview->SetActive(true);
    // Both scales are set outright because a routine that was stopped midway may have left either
    // object partly folded.
    m_panel_detailview->SetLocalScale(kFolded);
    m_panel_scrollview->SetLocalScale(1);
    co_await CoFold(m_panel_scrollview, 0);
    co_await CoFold(m_panel_detailview, 1);
    // Set only after both folds, so a tap during the opening does not close the view.
    bDetailMode = true;
    GM()->OpenDetailMode();
}

Routine UIConstructionPanel::HideConstructionDetailView() {
    // The selection goes before the first wait, so no part counts as selected while the view
    // folds.
    PM()->tempShopLut = {};
    co_await CoFold(m_panel_detailview, 0);
    co_await CoFold(m_panel_scrollview, 1);
    m_panel_detailview->SetActive(false);
    bDetailMode = false;
    GM()->CloseDetailMode();
}

Routine UIConstructionPanel::CoFold(Ref<Object> folded, float height) {
    // This sets a pace, not a duration. At the default 0.3 a step of 0.02 seconds would cover 0.02
    // / 0.15, about 13 percent of what remains; folding from 1 to 0 would then take 33 steps, or
    // 0.66 seconds.
    const float sharePerStep = FixedStep::kLength / (0.5f * detailModeAnimationTime);
    do {
        co_await FixedStep{};
        folded->SetLocalScale({1, Lerp(folded->LocalScale().y, height, sharePerStep), 1});
    } while (std::abs(folded->LocalScale().y - height) > kFoldEndsWithin);
    folded->SetLocalScale({1, height, 1});
}

void UIConstructionPanel::OnFrame() {
    // While a tutorial step is set, taps do not close the view. Otherwise only the first touch
    // counts.
    if (PublicVar::tutoIdx != -1 || Input::Touches().empty()) return;
    const Touch::Phase phase = Input::Touches().front().phase;
    const Vec2 scrolled = skillPartsDetail->scrollRect->Position();
    if (phase == Touch::Phase::Began) {
        v2DetailViewScrollPos = scrolled;
        // Closing the tooltip here means that one found open when the touch ends belongs to this
        // same touch, and the view then stays open.
        POPM()->CloseBubblePop();
    } else if (phase == Touch::Phase::Ended && bDetailMode && !POPM()->IsOpenBubblePop()) {
        // Any change of the scroll position makes the touch a drag through the skill's details,
        // not a tap.
        if (scrolled != v2DetailViewScrollPos) return;
        const Ref<Button> buy = m_btn_detail_buy;
        // A disabled buy button is answered here with the reason, and the view stays open; a tap
        // elsewhere, or on the enabled button, closes it.
        const bool refuses = !buy->interactable && buy->object->rect->ContainsScreen(Input::Touches().front().position);
        if (refuses) TellWhyNotBuildable();
        else HideDetailViewAnimation();
    }
}
