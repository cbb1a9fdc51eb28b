// The design's totals, the panel at the top of the editor, and the tools that work on the whole ship.
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"
#include "ship/FitPicture.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/PartsMakeServer.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMakeSideInfo.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerSelectEquip.h"

namespace {

constexpr Vec2 kCanvasAtScaleOne{2400, 1350};  // The layout is made for the first scale, 1.5.
// The place in the array gives the grade, counted from 1: A picks grade 1 and G grade 5. Slots
// count from 0, so Q is slot 0 and E slot 2.
constexpr std::array kGradeKeys = {"A", "S", "D", "F", "G"};
constexpr std::array kSlotKeys = {"Q", "W", "E"};

std::string PopulationText(int used, int room) {
    // A full ship is still within its limit: 10 of 10 stays plain, and 11 of 10 turns red.
    return Format(used > room ? "<color=red>{0}/{1}</color>" : "{0}/{1}", used, room);
}

}  // namespace

std::string ShipMakerManager::RefeshShipInfo() {
    if (listPartsController.empty()) return uiShipMaker->txtShipinfo->text = "";
    maxhp = maxsp = maxdps = pop = maxpop = itctpop = maxitctpop = 0;
    for (const Ref<PartsController>& part : listPartsController) {
        const GeneralLUTParts& row = *part->generalLutParts;
        maxhp += row.hp;
        maxsp += row.shield_point;
        maxdps += PublicFunc::instance()->GetDPS(row, 0, 0);  // Skills count here, other than in the game.
        pop += row.population_parts;
        // Every part uses up room, but only command centres provide it. Interceptors have a
        // separate account, whose room comes from the hangars alone.
        if (part->parts_type == EPartsType::comandcenter) maxpop += row.max_population_parts;
        if (row.kind_parts == IC_hangar) maxitctpop += row.max_population_itct;
    }
    // A group counts its row's population once for each interceptor, so 3 of population 2 add 6. A
    // group whose type and level have no row adds nothing.
    for (const EtItct& group : listEtItct)
        if (const Shared<LUTItct> row = WWWServer::instance()->GetLUTItct(group.itct_type, group.itct_level))
            itctpop += row->population_itct * group.itct_num;
    return Format("HP: {0}\nSP: {1}\nDPS: {2}\nParts population: {3}\nIntorceptor population: {4}\n", maxhp, maxsp,
                  maxdps, PopulationText(pop, maxpop), PopulationText(itctpop, maxitctpop));
}

int ShipMakerManager::GetCCLevel() const {
    int level = 0;
    for (const Ref<PartsController>& part : listPartsController)
        if (part->parts_type == EPartsType::comandcenter) level = std::max(level, part->dataParts->level);
    return level;
}

void ShipMakerManager::BindToolPanel() {
    const bool release = PartsMakeServer::instance()->cur_server == Settings::Get().server_1;
    toggleIgnoreCC->label->text = Concat("커맨드센터무시   [ 현재서버 : ", release ? "릴리즈" : "테스트", " ]");
    // The start values are set before the handlers are assigned here, so filling the panel doesn't
    // set off a refresh of lists that have no data yet.
    toggleIgnoreCC->Set(bIgnoreCCparts, false);
    toggleIgnoreCC->onChange = [this](bool on) {
        bIgnoreCCparts = on;
        uiShipMaker->RefreshPartsScrollViewItem();
    };
    toggleHideOld->Set(bHideOldShip, false);
    toggleHideOld->onChange = [this](bool on) {
        bHideOldShip = on;
        // Outside this mode there is no list of ships to rebuild, and the new setting just waits
        // in bHideOldShip.
        if (uiShipMaker->bShowMode) uiShipMaker->ReSetScrollView();
    };
    sliderUiScale->Set(uiscale, false);
    // Only notes the wish. ApplyUiScale picks it up in the next frame and decides which canvas may
    // change at once.
    sliderUiScale->onChange = [this](float scale) { uiscale = scale; };
}

void ShipMakerManager::OnFrame() {
    ReadEquipShortcuts();
    ApplyUiScale();
    // Added up anew in every frame, so the tools that change the design needn't refresh the text.
    // Without parts the string is empty, rfind finds nothing, and substr returns the empty string
    // unchanged.
    const std::string totals = RefeshShipInfo();
    txtTotals->text = totals.substr(0, totals.rfind('\n'));  // The last line break would count as a line.
}

void ShipMakerManager::ReadEquipShortcuts() {
    if (!selectParts || !UIShipMaker::AreShortcutsOn()) return;
    for (size_t i = 0; i < kGradeKeys.size(); ++i)
        if (Input::KeyPressed(kGradeKeys[i])) uiSideEquip->OnSelectDetailGrade(static_cast<int>(i) + 1);
    for (size_t i = 0; i < kSlotKeys.size(); ++i)
        if (Input::KeyPressed(kSlotKeys[i])) uiSideEquip->OnSelectSlot(static_cast<int>(i));
}

// The panel of tools grows too, and would carry its slider from under the pointer. So it waits for the release.
void ShipMakerManager::ApplyUiScale() {
    // The two scales start out different, 1.5 and 1, so the first frame applies the layout without
    // a touch of the slider. At 1.5 the canvas measures 1600 by 900 units, and fewer units on the
    // same screen make everything larger.
    if (uiscale != lastuiscale) {
        lastuiscale = uiscale;
        canvas->design = kCanvasAtScaleOne / uiscale;
    }
    // Below scale 1 the tools stop shrinking. At 0.5 the main canvas has 4800 by 2700 units while
    // this one stays at 2400 by 1350, so the slider remains large enough to use.
    if (Input::TouchCount() == 0) toolCanvas->design = kCanvasAtScaleOne / std::max(lastuiscale, 1.0f);
}

void ShipMakerManager::ChangeBrokenORLiveImage() {
    // The flag still holds the state before the switch: if it is true, the parts are shown broken
    // and get their intact pictures back.
    for (const Ref<PartsController>& part : listPartsController)
        bshowbroken ? part->m_partsmoveandreoder->LiveObjectImage() : part->m_partsmoveandreoder->DestroyObjectImage();
    bshowbroken = !bshowbroken;
}

void ShipMakerManager::ShowORHideUI() {
    bshowui = !bshowui;
    canvasGroup->alpha = bshowui ? 1 : 0;
    // Alpha only makes the panels invisible. They must also let touches through, or they would
    // cover the ship unseen.
    canvasGroup->blocksTouches = bshowui;
}

void ShipMakerManager::AllPartsLvUP() {
    // ChangePartsLevel puts a rebuilt part at the same index, so the list keeps its length and no
    // part is met twice.
    for (size_t i = 0; i < listPartsController.size(); ++i) {
        const Ref<PartsController> part = listPartsController[i];
        // As command centres keep their level, GetCCLevel gives the same answer for the whole
        // loop, and the order of the parts doesn't matter to it.
        if (part->parts_type == EPartsType::comandcenter || part->kind_parts == POWER_system) continue;
        ChangePartsLevel(part, uiSideInfo->GetPartsMaxLevelWithCC(*part));
    }
    // The selected part may have been rebuilt at another level, which the side panel has to read
    // again.
    if (selectParts) uiSideInfo->SetParts(selectParts);
    uiShipMaker->RefreshPartsScrollViewItem();
}

void ShipMakerManager::SavePartsToTempParts() {
    // Comes before the copy, so that the records don't keep the place of a part that lies on
    // another.
    PutBackOverlappingPart();
    templistEtParts = CopyRecords();
    for (EtParts& record : templistEtParts)
        for (int slot = 0; slot < EtParts::kSlots; ++slot) record.SetEquip(slot, {});
}

void ShipMakerManager::LoadPartsToTempParts() {
    // Saving an empty grid leaves an empty list as well, so loading after that gives the same
    // message as never having saved.
    if (templistEtParts.empty()) PopupManager::instance()->OpenBasePopup(Localized("STRKEY#NOSAVEPARTS"));
    else uiShipMaker->MakeShip(templistEtParts);
    uiShipMaker->RefreshPartsScrollViewItem();
}

void ShipMakerManager::ClearParts() {
    uiShipMaker->MakeShip({});
    uiShipMaker->RefreshPartsScrollViewItem();
}

void ShipMakerManager::Make2dIcons() {
    List<Shared<Parts>> parts;
    // Built from the records and not from the objects, so a part that is being dragged appears at
    // its last stored place.
    for (const Shared<EtParts>& record : listEtParts) {
        const Shared<Parts> part = parts.emplace_back(Make<Parts>());
        part->kind_parts = record->kind_parts;
        part->level = record->level;
        part->x = record->x;
        part->y = record->y;
        part->rotate = record->rotate;
        part->is_flip = record->is_flip;
    }
    List<Ref<PartsController2DIcon>> icons;
    Vec2 size(0);
    PartsManager::instance()->Create2DShipParts(parts, rect2dIcon, icons, size.x, size.y, false, 0, 0);
    // The size starts at zero and is handed to the call above, so the scale can only be worked out
    // after it.
    rect2dIcon->SetLocalScale(ScaleToFit(size, *rect2dIcon->rect, 1));
    // The frame around the icon is hidden for an empty design, as DestroyAllParts does too.
    rect2dIcon->Parent()->SetActive(!parts.empty());
}
