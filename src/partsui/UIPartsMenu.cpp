/*
 * Builds the row of buttons for the selected part and slides it in and out. SetBottomMenuBtn picks
 * the entries for the hold or for home, ShowSelectPartsInfoAndMenu counts how many are in use, and
 * ShowMenu fills the buttons and starts the slide. OnFixedStep runs the same path again while the
 * menu is not in equipment mode, so times and prices keep moving. Init has to come first, as no
 * timed rebuild happens before it.
 */
#include "partsui/UIPartsMenu.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/FadingGroup.h"
#include "partsui/UIPartsSideInfo.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"

template struct Registered<UIPartsMenu>;

namespace {

constexpr float kMenuWidthOfTwo = 290, kMenuWidthPerButton = 150;
constexpr float kMenuHiddenHeight = -140;
constexpr float kMenuRebuildSeconds = 1;

// The charges of a skill go on while the game is closed, so only the server knows them.
void FetchSkillCharge(const Shared<Parts>& data) {
    if (!kSkillParts.Has(data->kind_parts) || data->is_complete != 1) return;
    // The answer writes to the record it was asked for, even if another part has been selected by
    // then.
    WWWServer::instance()->ReqSkillParts(data->id_parts, [data](ReqSkillPartsOutput& reply) {
        data->GetTimeSet();
        data->dt_skill_charge_end = reply.dt_skill_charge_end;
        RTLOG::CLOGN("A skill is charged in ", reply.dt_skill_charge_end, " seconds.");
    });
}

}  // namespace

void UIPartsMenu::Init() {
    updateTime = Clock::Now();
    bInit = true;
    background->SetAlpha(0);
    for (const Ref<PartsBottomMenuBtn>& button : partsBottomMenuBtns) button->InitBtn();
}

void UIPartsMenu::OnFixedStep() {
    // A direct call of SetBottomMenuBtn leaves updateTime alone, so a timed rebuild may follow a
    // fresh selection in less than a second.
    if (!bInit || PartsManager::instance()->bEquipMode || Clock::Now() - updateTime <= kMenuRebuildSeconds) return;
    updateTime = Clock::Now();
    SetBottomMenuBtn(false);
}

void UIPartsMenu::SetBottomMenuBtn(bool bFirst) {
    const Ref<PartsController> part = GameManager::instance()->selectParts;
    if (!part || !part->dataParts || !part->generalLutParts) return;
    const Ref<PartsManager> ships = PartsManager::instance();
    // Asked only upon selection; the timed rebuilds pass false and so send no request each second.
    if (bFirst && part->thisShip == ships->myShip) FetchSkillCharge(part->dataParts);

    Entries entries = ships->bCargoMode ? CargoEntries(*part) : HomeEntries(*part);
    // During such a step of the tutorial the first three buttons keep their labels but do nothing.
    if (TutorialManager::KindToMove() != 0) entries[0].action = entries[1].action = entries[2].action = {};

    const std::string name = ResManager::instance()->GetPartsName(*part->dataParts, *part->generalLutParts);
    ShowSelectPartsInfoAndMenu(Format("{0} {1} {2}", Localized("STRKEY#LEVEL"), part->generalLutParts->level, name),
                               entries);
}

void UIPartsMenu::ShowSelectPartsInfoAndMenu(const std::string& title, const Entries& entries) {
    const Ref<GameManager> game = GameManager::instance();
    const Ref<PartsManager> ships = PartsManager::instance();
    game->HideSystemMenu();
    // The first two entries count even when empty. From the third on, the first empty label ends
    // the row, so an entry behind a gap stays hidden: labels in places 1, 2, 3 and 5 give a count
    // of 3.
    const auto unused = std::find_if(entries.begin() + 2, entries.end(),
                                     [](const PartsMenuEntry& entry) { return entry.label.empty(); });
    ShowMenu(title, entries, static_cast<int>(unused - entries.begin()));

    const bool legendShown = ships->objLegendShip && ships->objLegendShip->Active();
    if (!ships->bEquipMode && !legendShown && game->partsjoystick) {
        game->partsjoystick->object->SetActive(true);
        game->partsjoystick->SetPartsController(game->selectParts);
    }
    if (TutorialManager::KindToMove() != 0) return;  // The part's numbers would cover the place to which it is to go.
    // SetParts returns at once for the part it already shows, which is why the changing numbers
    // are refreshed separately below.
    game->uiPartsSideInfo->SetParts(game->selectParts, false);
    // Repairs, harvests and charges go on while the part stays selected.
    game->uiPartsSideInfo->RefreshDurability();
    game->uiPartsSideInfo->SetRightInfo();
}

void UIPartsMenu::ShowMenu(const std::string& title, const Entries& entries, int count) {
    // Five buttons give 290 + 150 * 3 = 740, two give 290.
    m_img_partsmenubg->object->rect->size.x = kMenuWidthOfTwo + kMenuWidthPerButton * static_cast<float>(count - 2);
    txtTitle->text = title;
    resTextList.Init();
    for (size_t i = 0; i < entries.size(); ++i) {
        PartsBottomMenuBtn& button = *partsBottomMenuBtns[i];
        button.object->SetActive(std::cmp_less(i, count));
        if (!button.object->Active()) continue;
        button.SetBtn(entries[i]);
        button.SetRedLabel(resTextList);
    }
    ShowPartsMenuAnimation();
    resTextList.Refresh();
}

void UIPartsMenu::ShowPartsMenuAnimation() {
    const Ref<PartsManager> ships = PartsManager::instance();
    if (ships->bEquipMode) return;
    bOpenPanel = true;
    // Nothing can be done to the ships of others, nor to a part that has not been bought yet.
    Slide(!ships->legendShip && !ships->tempShopPartscontroller);
}

void UIPartsMenu::HidePartsMenuAnimation() {
    if (PartsManager::instance()->bEquipMode) return;
    bOpenPanel = false;
    Slide(false);
}

void UIPartsMenu::SetBtnsAlpha(float alpha) {
    for (const Ref<PartsBottomMenuBtn>& button : partsBottomMenuBtns) button->SetBtnAlpha(alpha);
}

void UIPartsMenu::Slide(bool in) {
    const float alpha = in ? 1 : 0, height = in ? PublicVar::marginUIY : kMenuHiddenHeight;
    background->FadeTo(alpha, GameManager::instance()->m_fuispeed);
    SetBtnsAlpha(alpha);
    // CoSlide never ends by itself. Without this stop, an older slide would go on pulling towards
    // the other height.
    StopRoutine(&UIPartsMenu::CoSlide);
    if (Shown()) StartRoutine(&UIPartsMenu::CoSlide, height);
    else m_rect_partsmenu->at = {0, height};
}

Routine UIPartsMenu::CoSlide(float height) {
    const Vec2 goal(0, height);
    while (true) {
        co_await FixedStep{};
        // Here m_fuispeed is the share of the remaining way covered in one step, not a time. With
        // 0.25, a distance of 100 shrinks to 75, then to about 56, so the row slows down as it
        // nears the goal.
        m_rect_partsmenu->at = Lerp(m_rect_partsmenu->at, goal, GameManager::instance()->m_fuispeed);
    }
}

void UIPartsMenu::OnPartsInfo() { RTLOG::CLOGN("OnPartsInfo"); }

void UIPartsMenu::OnPartsMenuSell() { RTLOG::CLOGN("OnPartsMenuSell"); }
