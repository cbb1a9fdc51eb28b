/*
 * Shows the next level of the construction ship: its picture, its numbers of build and repair
 * robots, and its price in uranium. SetUpgradeSptPanel reads the present level from the server
 * data and derives the present, next and last rows, which the statistics and the button then
 * share. RefreshPanel decides the button again from the same rows, so a changed uranium balance
 * shows without refilling the panel. The upgrade itself is carried out by GameManager.
 */
#include "base/construction/UIUpgradeSptPanel.h"

#include "base/PanelButtons.h"
#include "core/Utills.h"
#include "core/widgets/GageListChildObject.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<UIUpgradeSptPanel>;

namespace {

// A sprite name and the position at which that sprite belongs; the two change together from level
// to level.
struct BuilderPicture {
    const char* sprite;
    Vec2 place;
};
// The ship and the robot that flies ahead of it, by level from 1.
// clang-format off
constexpr std::pair<BuilderPicture, BuilderPicture> kBuilderPictures[] = {
    {{"sp_construction_01",      {280, -354}},        {"sp_construction_02",      {-40, 40}}},
    {{"sp_construction_lv02_01", {420, -265}},        {"sp_construction_lv02_02", {-70, 30}}},
    {{"sp_construction_lv03_01", {413, -278}},        {"sp_construction_lv03_02", {-80, 25}}},
    {{"sp_construction_lv04_01", {327.6f, -325.4f}},  {"sp_construction_lv04_02", {-85, 25}}}};
// clang-format on

void ShowBuilderPicture(Image& image, const BuilderPicture& picture) {
    image.sprite = ResManager::instance()->GetSprite(picture.sprite);
    // The size is taken from the sprite, so the sprite has to be set first.
    image.SetNativeSize();
    image.object->rect->at = picture.place;
}

}  // namespace

UIUpgradeSptPanel::UIUpgradeSptPanel() = default;

void UIUpgradeSptPanel::Init() {
    Utills::AddButtonEvent(m_btn_upgrade_exit, [this] { ClickExitBtn(); });
    Utills::AddButtonEvent(m_btn_upgrade_upgrade, [this] { GM()->OnUpgradeSpt(); });
    // The panel starts fully transparent.
    canvasGroup->alpha = 0;
}

void UIUpgradeSptPanel::ClickExitBtn() { GM()->OnBack(); }

void UIUpgradeSptPanel::SetUpgradeSptPanel() {
    const int level = WWWS()->nx_basic->spt_level;
    nowLevelInfo = WWWS()->GetLUTSPT(level);
    // A level without a row, such as 0 before the first ship, gets a substitute that carries the
    // level and default values, so the code below always has a row to read.
    if (!nowLevelInfo) nowLevelInfo = Make<LUTSPT>(LUTSPT{.level = level});
    nextLevelInfo = WWWS()->GetLUTSPT(level + 1);
    if (!nextLevelInfo) nextLevelInfo = nowLevelInfo;
    lastLevelInfo = nowLevelInfo;
    // Counts up from level 1 to the first gap: with rows 1 to 4 the last one is 4. With no rows at
    // all it stays the present row.
    for (int higher = 1; const Shared<LUTSPT> row = WWWS()->GetLUTSPT(higher); ++higher) lastLevelInfo = row;

    // The picture is that of the level to be reached: level 0 shows the first picture. At level 4
    // the request for a fifth is ignored by InitIcon.
    InitIcon(level + 1);
    txtPanelTitle->text = Format(Localized("STRKEY#UPGRADE#TITLE"), level + 1);
    txtSptName->text = Localized("STRKEY#SPT#TITLE");
    resTextList.Init();
    resTextList.Add({}, txtUpgradeCost, EResType::uranium, nextLevelInfo->upgrade_uranium);
    ShowList();
    ShowUpgradeButton();
}

void UIUpgradeSptPanel::ShowList() {
    // The member pointer selects which robot count is read from the three rows, so one function
    // serves both lines. gageObjs must hold at least two entries.
    const auto show = [this](GageListChildObject& line, int LUTSPT::*robots, EGageListType type) {
        const auto of = [robots](const Shared<LUTSPT>& row) { return static_cast<float>((*row).*robots); };
        line.SetActive(true);
        line.SetObject(of(nowLevelInfo), of(nextLevelInfo), of(lastLevelInfo), type);
    };
    show(*gageObjs[0], &LUTSPT::max_build_num, EGageListType::BUILD_ROBOT_NUM);
    show(*gageObjs[1], &LUTSPT::max_repair_num, EGageListType::REPAIR_ROBOT_NUM);
}

void UIUpgradeSptPanel::InitIcon(int level) {
    // Levels count from 1 and the table from 0. A level outside the table leaves the present
    // pictures in place.
    if (level < 1 || level > std::ssize(kBuilderPictures)) return;
    ShowBuilderPicture(*imgShip, kBuilderPictures[level - 1].first);
    ShowBuilderPicture(*imgSubShip, kBuilderPictures[level - 1].second);
}

void UIUpgradeSptPanel::ShowUpgradeButton() {
    const int price = nextLevelInfo->upgrade_uranium;
    // The highest level rules out a shortage, so at most one of the two reasons holds. With a
    // price of 500 and 300 uranium the note appears, yet the button stays usable and leads to the
    // uranium offer.
    const bool highest = nowLevelInfo->level >= lastLevelInfo->level;
    const bool tooDear = !highest && WWWS()->nx_basic->uranium_num < price;
    m_rect_upgrade_note->object->SetActive(highest || tooDear);
    // Set in any case; when neither reason holds, the note around it is hidden.
    m_txt_upgrade_errmsg->text = Localized(highest ? "STRKEY#SPTLEVEL#FULL" : "STRKEY#ERR#NOENOUGH#URANIUM");
    SetUsable(m_btn_upgrade_upgrade, !highest);
    // The handler is bound again on each call, since the balance may have passed the price in
    // either direction since the last one.
    if (tooDear)
        Utills::AddButtonEvent(m_btn_upgrade_upgrade, [price] { PublicFunc::instance()->OfferUranium(price); });
    else Utills::AddButtonEvent(m_btn_upgrade_upgrade, [this] { GM()->OnUpgradeSpt(); });
}

void UIUpgradeSptPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::upgradespt_show});
}

void UIUpgradeSptPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::upgradespt_hide});
}

void UIUpgradeSptPanel::RefreshPanel() {
    resTextList.Refresh();
    // Before SetUpgradeSptPanel has run there are no rows, and ShowUpgradeButton reads them
    // without a test.
    if (nowLevelInfo) ShowUpgradeButton();
}
