/*
 * Binds the buttons at the sides of the home screen, decides which of them are shown, and moves
 * one group out of the way of the notices. OnCreate has to come first, since it sets the gm that
 * the other methods use. InitMainSide and InitGrowthBtn then choose the visible buttons from home
 * data, shop packages and stored preferences. New buttons introduce themselves through Reveal,
 * which blocks the screen while UIMainPanel::Blink runs. OnLateFrame works out the group's place
 * from the position of the notices alone, and keeps no state of its own.
 */
#include "game/home/UIMainSideBtn.h"

#include "boot/settings/UIOption.h"
#include "core/Finally.h"
#include "core/PublicVar.h"
#include "core/ShowIfThere.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "engine/basics/Numbers.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"
#include "social/chat/ChatController.h"

template struct Registered<UIMainSideBtn>;

static constexpr const char* kGrowthPack = "nx_growth_pack";
static constexpr int kGrownUp = 9;  // level of the command centre from which the pack, once bought, is of no use
static constexpr int kMissions = 0, kPlayers = 0;  // first tabs

// Whether this player has looked at the offer.
static std::string GrowthSeenKey() { return Concat("KEY_GROWTH_SEEN_", WWWServer::instance()->id_user); }

constexpr Vec2 kPlaceAtRight{-20, -124}, kPlaceAtLeft{134, -124};  // from the screen's upper corners
constexpr Vec2 kColumnOfTwo{72, 186}, kRowOfTwo{186, 72};

// Defined here, where the included headers complete the types that the class's own header only
// declares.
UIMainSideBtn::UIMainSideBtn() = default;

// The notices would cover the buttons at the right. These fade there, and appear at the left.
void UIMainSideBtn::OnLateFrame() {
    // The notices move from 0 to minus their width. At -100 with a width of 400 they are open by
    // 0.25.
    const float open = Clamp01(-modalController->moveRect->at.x / modalController->moveRect->Width());
    const bool left = open > 0.5f;
    Rect& buttons = *rectBesideNotices;
    // Anchors and pivot go to the same upper corner, so the place is measured from the left corner
    // for 0 and from the right one for 1.
    buttons.anchorMin = buttons.anchorMax = buttons.pivot = {left ? 0 : 1, 1};
    buttons.at = left ? kPlaceAtLeft : kPlaceAtRight;
    buttons.size = left ? kRowOfTwo : kColumnOfTwo;
    // Alpha falls to 0 at half open, where the side changes, and rises again. Open by 0.25 gives
    // 0.5 at the right, 0.75 gives 0.5 at the left, so the jump itself is not seen.
    buttons.object->Get<CanvasGroup>()->alpha = std::abs(2 * open - 1);
}

void UIMainSideBtn::OnCreate() {
    gm = GameManager::instance();
    canvasgroup = object->Get<CanvasGroup>();
    // A margin at the side counts as a notch. Of each pair of openers just one is then shown, and
    // a layout may lack either.
    const bool notch = PublicVar::marginUIX > 0;
    const auto show = [](const OptionalRef<Object>& opener, bool shown) {
        if (opener) opener->SetActive(shown);
    };
    show(objModalBtnNotch, notch);
    show(objChatBtnNotch, notch);
    show(objModalBtn, !notch);
    show(objChatBtn, !notch);
    // This adds to the present place, so a second run would shift the button again.
    if (notch) btnOption->object->rect->at.y += PublicVar::marginUIY;
}

void UIMainSideBtn::InitMainSide() {
    Utills::AddButtonEvent(btnRangking, [this] { OnRangking(); });
    Utills::AddButtonEvent(btnOption, [this] { OnOption(); });
    Utills::AddButtonEvent(btnLogBook, [this] { OnLogBook(); });
    Utills::AddButtonEvent(btnColony, [this] { OnColony(); });
    Utills::AddButtonEvent(btnGrowth, [this] { OnGrowth(); });
    PublicVar::is_medal_pvp_able_me = gm->home->is_medal_pvp_able_me;
    // Both the permission from the home data and the stored mark are needed. Without the mark the
    // button stays hidden until StartPVPBtnShowAnimation shows it.
    btnRangking->object->SetActive(PublicVar::is_medal_pvp_able_me > 0 &&
                                   Preferences::GetInt(StoredKeys::kPvpIntroduced) == 1);
}

void UIMainSideBtn::InitGrowthBtn() {
    const Shared<PackageShopItem>* pack = PublicVar::dicPackageItem.Find(kGrowthPack);
    const int bought = pack ? (*pack)->count : 0;
    // At level 8 the button is there whether the pack is bought or not. From level 9 on it stays
    // only while the pack is unbought, and without a pack in the list there is no button.
    btnGrowth->object->SetActive(pack && (gm->GetCCLevel() < kGrownUp || bought < 1));
    const bool offered = bought == 0 && PublicFunc::instance()->SellsForMoney();
    // The key contains the user's id, so each player on one device has a mark of her own.
    objGrothNewmark->SetActive(offered && Preferences::GetInt(GrowthSeenKey()) == 0);
}

void UIMainSideBtn::SetMedal(const Shared<NxHomeData>&) {
    const Ref<WWWServer> server = WWWServer::instance();
    const Ref<ResManager> pictures = ResManager::instance();
    txtMedal->text = Utills::GetComma1000(server->my_medal);
    int grade = 0, level = 0;
    // A tier below 0 is taken as 0. Levels count from 1 but the badge pictures from 0, hence the
    // level - 1 below.
    PublicFunc::instance()->GetGradeAndGradeLv(std::max(server->my_tier, 0), grade, level);
    ShowInOwnSize(*imgGrade, PictureAt(pictures->spriteEmblem, grade));
    if (level > 0) imgGradeLv->sprite = PictureAt(pictures->spriteEmblemBadge, level - 1);
    imgGradeLv->object->SetActive(false);
}

void UIMainSideBtn::CloseMainSidepop() {
    chatController->ForcedOpenClose(false);
    chatController->ShowAndHideOption(false);
}

void UIMainSideBtn::SectorDetailMode(bool bdetailmode) {
    // The buttons stay in sight and only stop reacting. Empty references in the list are passed
    // over.
    for (const Ref<Button>& button :
         List<Ref<Button>>{btnRangking, btnOption, btnLogBook, btnColony, btnGrowth, chatController->btnArrow,
                           chatController->btnArrowNotch, modalController->btnArrow, modalController->btnArrowNotch})
        if (button) button->interactable = !bdetailmode;
}

void UIMainSideBtn::StartPVPBtnShowAnimation() {
    btnRangking->object->SetActive(true);
    // Restarting keeps two runs from fading the same button at once.
    RestartRoutine(&UIMainSideBtn::PVPBtnOpenAnimation);
}

void UIMainSideBtn::StartLogbookBtnShowAnimation() {
    btnLogBook->object->SetActive(true);
    RestartRoutine(&UIMainSideBtn::LogbookBtnOpenAnimation);
}

Routine UIMainSideBtn::PVPBtnOpenAnimation() { co_await Reveal(btnRangking); }
Routine UIMainSideBtn::LogbookBtnOpenAnimation() { co_await Reveal(btnLogBook); }

Routine UIMainSideBtn::Reveal(Ref<Button> button) {
    gm->objCantTouchImage->SetActive(true);
    // The guard also runs when the routine is stopped halfway and its frame is destroyed, so the
    // screen cannot stay blocked. It holds its own reference to the game, and tests it, instead of
    // reaching through this object.
    const Finally unlock{[game = gm] {
        if (game) ShowIfThere(game->objCantTouchImage, false);
    }};
    co_await UIMainPanel::Blink(button->object->Get<CanvasGroup>());
}

void UIMainSideBtn::OnRangking() { gm->OpenRanking(kPlayers); }
void UIMainSideBtn::OnOption() { gm->OpenOption(EOptionTap::none); }
void UIMainSideBtn::OnLogBook() { gm->OpenLogbook(kMissions); }
void UIMainSideBtn::OnColony() { gm->OpenMyColony(); }

void UIMainSideBtn::OnGrowth() {
    const Shared<PackageShopItem>* pack = PublicVar::dicPackageItem.Find(kGrowthPack);
    // The pack may have left the list since the button was shown; then nothing opens.
    if (!pack) return;
    PopupManager::instance()->OpenBMPopup(*pack, {});
    // Opening the offer is enough to clear the mark, whether or not anything is bought.
    Preferences::SetInt(GrowthSeenKey(), 1);
    Preferences::Save();
    objGrothNewmark->SetActive(false);
}
