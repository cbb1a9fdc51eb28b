// Storing the design on the server: as a new one, or over the one that is being revised.
#include "engine/basics/ReadNumber.h"
#include "popups/PopupManager.h"
#include "tools/editor/PartsMakeServer.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"
#include "tools/editor/UIShipMakerColorArea.h"

// Gives no value when the text can't be read as a number, so that the caller can tell this from an
// id of 0.
std::optional<int> UIShipMaker::StringToInt(const std::string& text) {
    int number = 0;
    return ReadNumber(text, number) ? std::optional(number) : std::nullopt;
}

// Gathers the form and the grid into one record and sends it by the request that fits kindship.
// The id is that of the entry being revised, or 0 if none is selected.
void UIShipMaker::OnButtonOkSend() {
    // Every design is shown, and in all sectors.
    constexpr int is_show_sector = 1;
    const List<int> sectors = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
    // This must come before the records are copied, so that they hold the places after the part
    // has been put back.
    mgr->PutBackOverlappingPart();
    const PartsMakeServer::Ship ship{.parts = mgr->CopyRecords(),
                                     .id_ai_user = selectEtObject ? selectEtObject->id_ai_user : 0,
                                     .ai_level = RoundToInt(sliderAddLevel->value),
                                     .name = inputAddName->text,
                                     .craft = {arrItctCount, arrItctlevel},
                                     .id_painting = uiColorArea->nSelectIdLutItem};
    const Action done = IfAlive(this, &UIShipMaker::SaveComplete);
    PartsMakeServer& pms = *PartsMakeServer::instance();
    switch (kindship) {
        case EKindShip::dummy: return pms.DoAddDummyUser(ship, is_show_sector, done);
        case EKindShip::colony:
            return pms.DoAddColony(ship.parts, selectEtColony ? selectEtColony->id_editor_colony : 0, colonysubtype,
                                   ship.ai_level, ship.name, done);
        case EKindShip::npc: {
            // The grade is added to the hull's code: 20 and grade 3 make 23, which
            // OnButtonReviseEtObject takes apart again. For CargoBay the comparison yields 1 for
            // named and 0 for anything else.
            const int grade = addSubType == CargoBay ? addSubType2 == ESubType2::named : static_cast<int>(addSubType2);
            return pms.DoAddNpc(sectors, ship, static_cast<int>(npctype), addSubType + grade, is_show_sector, done);
        }
        case EKindShip::monster: return pms.DoAddMonster(sectors, ship, shipsubtype, is_show_sector, done);
        case EKindShip::wanted:
        case EKindShip::etc:
            // These two kinds are stored under the id typed into the form. If it can't be read, a
            // message asks for it and nothing is sent.
            if (const std::optional<int> id = StringToInt(inputAddID->text)) return pms.DoAddWanted(ship, *id, done);
            return PopupManager::instance()->OpenBasePopup("현상수배 아이디를 넣어주자");
        case EKindShip::evnt:
            // Events count their hulls from 1, so index 2 is sent as 3. A hull that isn't found,
            // with index -1, becomes 0.
            return pms.DoAddEventShip(sectors, ship, std::max(IndexOfHull(addSubType) + 1, 0), is_show_sector, done);
    }
}

// The design stays open after saving. Only the choice of going to the list leads to
// OnButtonReturn; the other one has no handler and lets the user go on editing.
void UIShipMaker::SaveComplete() {
    PopupManager::instance()->OpenBaseSelectPopup(
        "저장성공", "저장했습니다. 해당 리스트로 이동 하시겠습니까?", "리스트로 이동", "계속 수정하기",
        IfAlive(this, &UIShipMaker::OnButtonReturn), {}, {}, EUraniumBuyType::None, 0);
}
