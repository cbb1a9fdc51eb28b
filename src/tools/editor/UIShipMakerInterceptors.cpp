// The level and the number of a design's interceptors, a row for each of the four types.
#include "net/WWWServer.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"

namespace {

constexpr size_t kMonsterCraftRow = 3;  // The three rows before it have a study part each.
constexpr int kMostTypedCraft = 999;

int StudyKindOfRow(size_t index) { return IC_stydy_natter + static_cast<int>(index); }
int CraftTypeOfRow(size_t index) { return static_cast<int>(index) + 1; }

// The number in a text such as "Lv.3" or "12EA".
std::optional<int> DigitsOf(std::string text) {
    std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
    return UIShipMaker::StringToInt(text);
}

}  // namespace

void UIShipMaker::BindItctRows() {
    BindGroup(arrBtnItctLvPlus, [this](int i) { PlusItctLevel(static_cast<size_t>(i)); });
    BindGroup(arrBtnItctLvMinus, [this](int i) { MinusItctLevel(static_cast<size_t>(i)); });
    BindGroup(arrBtnItctPlus, [this](int i) { PlusItctCount(static_cast<size_t>(i)); });
    BindGroup(arrBtnItctMinus, [this](int i) { MinusItctCount(static_cast<size_t>(i)); });
    for (size_t i = 0; i < arrItctlevel.size(); ++i) {
        // A typed level is approached step by step, as far as the rules of the two buttons allow.
        arrInputItctLvCount[i]->onEnd = [this, i](const std::string& text) {
            const int wanted = DigitsOf(text).value_or(arrItctlevel[i]);
            while (arrItctlevel[i] != wanted) {
                const int before = arrItctlevel[i];
                wanted > before ? PlusItctLevel(i) : MinusItctLevel(i);
                if (arrItctlevel[i] == before) break;
            }
            ShowItctValues(i);
        };
        arrInputItctCount[i]->onEnd = [this, i](const std::string& text) {
            arrItctCount[i] = std::min(DigitsOf(text).value_or(arrItctCount[i]), kMostTypedCraft);
            ShowItctValues(i);
            RefeshEtItctInfo();
        };
    }
}

void UIShipMaker::ShowItctRows(bool editable) {
    const bool allTypes = kindship == EKindShip::wanted || kindship == EKindShip::etc;
    for (size_t i = 0; i < arrItctlevel.size(); ++i) {
        const bool used = allTypes || (i == kMonsterCraftRow) == (kindship == EKindShip::monster);
        arrObjItctEdit[i]->Parent()->SetActive(used);
        arrObjItctEdit[i]->SetActive(editable);
        arrObjItctRead[i]->SetActive(!editable);
    }
}

void UIShipMaker::ShowItctValues(size_t index) {
    arrTxtItctLvCount[index]->text = Concat("Lv.", arrItctlevel[index]);
    arrTxtItctCount[index]->text = Concat(arrItctCount[index], "EA");
    arrInputItctLvCount[index]->Set(arrTxtItctLvCount[index]->text, false);
    arrInputItctCount[index]->Set(arrTxtItctCount[index]->text, false);
}

void UIShipMaker::LoadItctRows(const List<EtItct>& groups) {
    objInterceptor->SetActive(true);
    for (size_t i = 0; i < arrItctlevel.size(); ++i) {
        const auto group = std::ranges::find(groups, CraftTypeOfRow(i), &EtItct::itct_type);
        const bool given = group != groups.end();
        arrItctlevel[i] = given ? group->itct_level : 0;
        arrItctCount[i] = given ? group->itct_num : 0;
        ShowItctValues(i);
        if (!given) arrInputItctCount[i]->Set("0 EA", false);
    }
}

void UIShipMaker::ShowEtItctInfo(const List<EtItct>& groups) {
    ShowItctRows(true);
    LoadItctRows(groups);
}

void UIShipMaker::ShowItctInfo(const List<EtItct>& groups) {
    ShowItctRows(false);
    LoadItctRows(groups);
}

bool UIShipMaker::AreItctRulesOff() const {
    const bool npcOrMonster = kindship == EKindShip::npc || kindship == EKindShip::monster;
    return mgr->bIgnoreCCparts || (selectEtObject && npcOrMonster) || selectEtColony;
}

void UIShipMaker::PlusItctLevel(size_t index) {
    const StaticTables& tables = *WWWServer::instance();
    const int next = arrItctlevel[index] + 1;
    if (!AreItctRulesOff() && index != kMonsterCraftRow) {
        const Shared<GeneralLUTParts> study = tables.GetGeneralParts(StudyKindOfRow(index), next);
        if (!study || mgr->GetCCLevel() < study->cc_level_limit) return;
    }
    if (!tables.GetLUTItct(CraftTypeOfRow(index), next)) return;
    arrItctlevel[index] = next;
    ShowItctValues(index);
    RefeshEtItctInfo();
}

void UIShipMaker::MinusItctLevel(size_t index) {
    if (!WWWServer::instance()->GetLUTItct(CraftTypeOfRow(index), arrItctlevel[index] - 1)) return;
    --arrItctlevel[index];
    ShowItctValues(index);
    RefeshEtItctInfo();
}

void UIShipMaker::PlusItctCount(size_t index) {
    ++arrItctCount[index];
    ShowItctValues(index);
    RefeshEtItctInfo();
}

void UIShipMaker::MinusItctCount(size_t index) {
    arrItctCount[index] = std::max(arrItctCount[index] - 1, 0);
    ShowItctValues(index);
    RefeshEtItctInfo();
}

// The monsters' craft take no room in a hangar, so the totals don't hear of them.
void UIShipMaker::RefeshEtItctInfo() {
    mgr->listEtItct.clear();
    for (size_t i = 0; i < kMonsterCraftRow; ++i)
        if (arrItctlevel[i] > 0) mgr->listEtItct.push_back({CraftTypeOfRow(i), arrItctlevel[i], arrItctCount[i]});
}

void UIShipMaker::CheckMakeItct() {
    const auto levelOf = [this](int kind) {  // 0: the design has no such part
        const auto part = std::ranges::find(mgr->listEtParts, kind, [](const auto& one) { return one->kind_parts; });
        return part == mgr->listEtParts.end() ? 0 : (*part)->level;
    };
    const bool ruled = !AreItctRulesOff();
    const std::string lacking = !ruled                        ? ""
                                : levelOf(IC_hangar) == 0     ? "격납고 필요"
                                : levelOf(IC_production) == 0 ? "생산소 필요"
                                                              : "";
    for (size_t i = 0; i < arrItctlevel.size(); ++i) {
        const bool needsStudy = ruled && lacking.empty() && i != kMonsterCraftRow;
        const int studied = needsStudy ? levelOf(StudyKindOfRow(i)) : 0;
        arrTextEnable[i]->text = lacking;
        if (studied > 0) {
            arrItctlevel[i] = studied;
            ShowItctValues(i);
            RefeshEtItctInfo();
        } else if (needsStudy) {
            const Shared<GeneralLUTParts> study = WWWServer::instance()->GetGeneralParts(StudyKindOfRow(i), 1);
            if (study && mgr->GetCCLevel() < study->cc_level_limit) arrTextEnable[i]->text = "커맨드센터레벨 부족";
        }
        arrObjItctCover[i]->SetActive(!arrTextEnable[i]->text.empty());
        arrBtnItctLvPlus[i]->object->SetActive(studied == 0);
        arrBtnItctLvMinus[i]->object->SetActive(studied == 0);
        arrInputItctLvCount[i]->readOnly = studied > 0;
    }
}
