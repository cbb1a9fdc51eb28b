/*
 * Edits the equipment of one part through a working copy, arrMyItem, from which the chosen slot is
 * written back to the part's record. SetPartsEquip fills the copy, and the handlers for items,
 * sliders and grades change the slot at selectIdx. They all end in OnApplyButton, which redraws
 * first and stores afterwards, because redrawing also clamps the values. InitItem fills the list
 * of items and depends on the server's tables, while the texts and the number of sliders for each
 * item come from a table in the code.
 */
#include "tools/editor/UIShipMakerSelectEquip.h"

#include "core/Utills.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/EquipBands.h"

template struct Registered<UIListShipMakerSubEquip>;
template struct Registered<UIShipMakerSelectEquip>;

namespace {

constexpr float kShownPerStored = 0.1f;  // Values are stored in tenths.
constexpr std::array kSlotTitles = {"첫번째 장비", "두번째 장비", "세번째 장비"};

// The explanation may use {0}, {1} and {2} for the item's three values. A slider's text is
// formatted with its own value alone, so it says {0} even for the second or third one. The number
// of slider texts decides how many sliders are shown: item 1003 has three, item 909 none.
struct EquipWords {
    int id;
    const char* explanation;
    std::vector<const char*> sliders;
};
// The items that can be chosen, in the order of their list.
// clang-format off
const EquipWords kEquipWords[] = {
    {0, "", {}},
    {902, "식량 수확시 {0}% 확률로 {1}배의 식량을 생산합니다", {"{0} 확률", "{0} 몇배"}},
    {903, "고철 수확시 {0}% 확률로 {1}배의 고철을 생산합니다", {"{0} 확률", "{0} 몇배"}},
    {904, "요격기들의 공격력 {0}% 증가", {"{0} 공격력(%)"}},
    {906, "파츠가 파괴되면 나터가 {0}기 출격.", {"{0} 기체수"}},
    {907, "파츠가 파괴되면 마셀린이 {0}기 출격.", {"{0} 기체수"}},
    {908, "파츠가 파괴되면 소드피쉬가 {0}기 출격.", {"{0} 기체수"}},
    {909, "파츠를 때릴수 있도록 함.", {}},
    {910, "레이저의 재장전 속도가 {0}% 상승.", {"{0} 속도상승(%)"}},
    {911, "{0}% 로 미사일이 적을 쫓아감(유도 미사일처럼)", {"{0} 타겟이 파괴되면 타겟이변경(%)"}},
    {912, "미사일이 {0}%로 범위 공격.", {"{0} 확률(%)"}},
    {913, "쉴드를 공격할때 {0}%의 추가 대미지 ", {"{0} 추가대미지(%)"}},
    {914, "타겟을 관통 후 {0}초 동안 다른 타겟을 찾아 움직인다.", {"{0} 시간(초)"}},
    {915, "{0}% 확률로 범위 증가된 미사일을 발사", {"{0} 확률(%)"}},
    {916, "AI향상 (날아가던 도중 파츠나 요격기가 파괴되면 {0}% 확률로 다른 타겟을 찾는다.", {"{0} 확률(%)"}},
    {920, "전체쉬드가 다 닳았을때 {0}초 뒤에{1}%로 회복({2}회)", {"{0} 초뒤에", "{0} 회복량(%)", "{0} 회"}},
    {921, "{0}% 확률로 완전방어 (쉴드가 안닳음)", {"{0} 확률(%)"}},
    {926, "공격력 {0}% 증가", {"{0} 대미지증가(%)"}},
    {1001, "대상을 결빙시켜 {0}초 동안 파츠의 미사일 재장선 시간을 {1}% 증가시킨다.", {"{0} 시간(초)", "{0} 감속(%)"}},
    {1002, "{0}% 확률로 크리티컬 데미지 ({1}%)", {"{0} 확률(%)", "{0} 증댐(%)"}},
    {1003, "{0}초 동안 ({1}초당 기본데미지의 {2}%에 해당하는 피해를 입힘)", {"{0} 중독시간(초)", "{0} 도트시간(초)", "{0} 피해량(%)"}},
    {1004, "{0}% 확률로 {1}초간 기능 정지", {"{0} 확률(%)", "{0} 시간(초)"}},
    {1005, "흡혈 (입힌 대미지의 {0}% 만큼 파츠의 HP를 회복)", {"{0} 흡수율(%)"}},
    {1006, "공격력 {0}% 증가", {"{0} 증댐(%)"}},
    {1007, "파츠의 공격속도가 {0}% 빨라짐", {"{0} 공격시간감소율(%)"}},
    {1008, "파츠의HP {0}% 만큼 증가", {"{0} HP증가(%)"}},
    {1009, "파츠의HP {0} 만큼 증가", {"{0} HP증가"}},
    {1010, "파츠가 파괴되지 전까지 {0}초 마다 파츠의 HP의{1}% 만큼 파츠의 HP를 회복", {"{0} 시간간격(초)", "{0} 회복률(%)"}},
    {1011, "전투후 파츠의 깍이는 내구도의 {0}%를 보호함", {"{0} 내구도 보호율(%)"}},
    {1012, "상태이상면역", {}},
    {1013, "파츠의 피해가  {0}% 감소", {"{0} 감소률(%)"}},
};
// clang-format on
constexpr KindRange kPostponedEquip[] = {{905, 905}, {917, 919}, {922, 925}};

// An id without an entry still gets words, with no sliders. Its explanation is the mark for
// postponed items if it lies in one of those ranges, as 918 does in 917 to 919, and otherwise
// empty.
EquipWords WordsOfEquip(int id) {
    const auto* words = std::ranges::find(kEquipWords, id, &EquipWords::id);
    return words != std::end(kEquipWords) ? *words : EquipWords{id, AnyHas(kPostponedEquip, id) ? "보류" : "", {}};
}

// Gives null for an id that the table doesn't have. The callers take that as an item without
// grades or values.
Shared<LUTEquip> RowOfEquip(int id) {
    const Shared<LUTEquip>* row = WWWServer::instance()->dicLUTEquip.Find(id);
    return row ? *row : nullptr;
}

}  // namespace

// An id above 0 must have a row in the item table, because its name is read without a check.
// InitItem keeps to this by leaving such items out. For 0 neither the icon nor the row is looked
// up.
void UIListShipMakerSubEquip::SetEquipInfo(int id, Handler chosen) {
    value = id;
    icon->object->SetActive(id > 0);
    if (id > 0) icon->sprite = ResManager::instance()->GetItemIcon(id);
    txt->text = id > 0 ? Localized(WWWServer::instance()->GetLUTItem(id)->name) : "사용 안함";
    Utills::AddButtonEvent(btn, std::move(chosen));
}

void UIShipMakerSelectEquip::OnCreate() {
    // Each handler takes its own copy of the counter as it is made. Slots count from 0, to index
    // arrMyItem, but grades from 1, with kRandomGrade as the number that asks for a random one.
    for (int slot = 0; const Ref<Button>& button : arrBtnSelectEquip)
        Utills::AddButtonEvent(button, [this, own = slot++] { OnSelectSlot(own); });
    for (int grade = 1; const Ref<Button>& button : arrDetailBtnGrade)
        Utills::AddButtonEvent(button, [this, own = grade++] { OnSelectDetailGrade(own); });
    for (size_t i = 0; i < arrDetailSlider.size(); ++i)
        arrDetailSlider[i]->onChange = [this, i](float) { SliderValueChanged(i); };
    Utills::AddButtonEvent(btnApply, [this] { OnApplyButton(); });
    Utills::AddButtonEvent(btnEquipPop, [this] { OnOpenEquip(); });
    OnCloseEquip();
}

void UIShipMakerSelectEquip::InitItem() {
    List<int> listEquipLutId;
    // An item is offered only if both tables know it. The choice of none has no row to find and is
    // let through by its id.
    for (const EquipWords& words : kEquipWords)
        if (words.id == 0 || (RowOfEquip(words.id) && WWWServer::instance()->GetLUTItem(words.id)))
            listEquipLutId.push_back(words.id);
    FillRows(uiList, listEquipLutId, [this](UIListShipMakerSubEquip& entry, int id) {
        entry.SetEquipInfo(id, [this, id] { DropdownValueChanged(id); });
    });
}

// The record must not be null, since the slots are read from it at once. Showing the part goes
// through ChangeSliderAndTxt and not OnApplyButton, so that merely selecting a part doesn't write
// to its record.
void UIShipMakerSelectEquip::SetPartsEquip(Shared<EtParts> record) {
    selectEtParts = std::move(record);
    for (int slot = 0; slot < EtParts::kSlots; ++slot) ResetEquipSetting(slot);
    OnCloseEquip();
    ChangeSliderAndTxt();
}

void UIShipMakerSelectEquip::ResetEquipSetting(int slot) {
    arrMyItem.at(static_cast<size_t>(slot)) = selectEtParts->GetEquip(slot);
}

// The index is set first because both calls below depend on it: the first shows the slot and
// stores its clamped values, the second opens the list only when a slot is chosen.
void UIShipMakerSelectEquip::OnSelectSlot(int slot) {
    selectIdx = slot;
    OnApplyButton();
    OnOpenEquip();
}

// Needs a chosen slot, as Chosen() throws for -1. The values left from the item before are brought
// into the new item's range by OnApplyButton.
void UIShipMakerSelectEquip::DropdownValueChanged(int id) {
    OnCloseEquip();
    Chosen().id_lut_item = id;
    OnApplyButton();
}

// The slider works in stored tenths, so a position of 125 is kept as 125 and shown as 12.5.
void UIShipMakerSelectEquip::SliderValueChanged(size_t index) {
    Chosen().values[index] = ToInt(arrDetailSlider[index]->value);
    OnApplyButton();
}

void UIShipMakerSelectEquip::OnSelectDetailGrade(int grade) {
    const Shared<LUTEquip> row = selectIdx < 0 ? nullptr : RowOfEquip(Chosen().id_lut_item);
    if (!row) return;
    // The upper end of the range is not drawn itself, hence the + 1 to let the highest grade come
    // up. All values of the slot are replaced together.
    Chosen().values = EquipBands(*row).Draw(grade == kRandomGrade ? Random::Range(1, EquipBands::kGrades + 1) : grade);
    OnApplyButton();
}

// Without a slot or a part there is nothing to store. The redraw has to precede SetEquip, or
// values outside the item's range would reach the record.
void UIShipMakerSelectEquip::OnApplyButton() {
    if (selectIdx < 0 || !selectEtParts) return;
    ChangeSliderAndTxt();
    selectEtParts->SetEquip(selectIdx, Chosen());
}

// It also brings the values that have a slider into the item's range.
void UIShipMakerSelectEquip::ChangeSliderAndTxt() {
    objHint->SetActive(selectIdx < 0);
    objDetailEquip->SetActive(selectIdx >= 0);
    if (selectIdx < 0) return ShowSlots();
    const EtParts::Equip& equip = Chosen();
    const EquipWords words = WordsOfEquip(equip.id_lut_item);
    const Shared<LUTEquip> row = RowOfEquip(equip.id_lut_item);
    txtTitle->text = kSlotTitles.at(static_cast<size_t>(selectIdx));
    // Without a row there are no ranges to set, so the boxes are hidden and the loop below is
    // skipped.
    for (const Ref<Object>& box : {objGradeBox, objValueBox, objExplainBox}) box->SetActive(row != nullptr);
    // Reads through a reference, so it gives the value as clamped by SetSliderValue. If 500 is
    // stored and the range ends at 300, the text says 30 and not 50. For the same reason the
    // explanation is written after the loop.
    const auto shown = [&equip](size_t i) { return static_cast<float>(equip.values[i]) * kShownPerStored; };
    for (size_t i = 0; row && i < arrDetailSlider.size(); ++i) {
        SliverVisible(i, i < words.sliders.size());
        // A value without a slider is left as it is, and there is no text for it to be formatted
        // with.
        if (i >= words.sliders.size()) continue;
        SetSliderValue(i, *row);
        arrDetailTxt[i]->text = Format(words.sliders[i], shown(i));
    }
    txtTotalExplain->text = Format(words.explanation, shown(0), shown(1), shown(2));
    ShowSlots();
}

void UIShipMakerSelectEquip::ShowSlots() {
    for (size_t slot = 0; slot < arrMyItem.size(); ++slot) {
        const int id = arrMyItem[slot].id_lut_item;
        // The grade of a slot is worked out from the item and its first value alone; the other two
        // don't count.
        MyItem item{.id_lut_item = id, .equip_value_1 = arrMyItem[slot].values[0]};
        arrImageSelectEquip[slot]->sprite = id == 0 ? spNone : ResManager::instance()->GetItemIcon(id);
        arrTxtSelectGrade[slot]->text = EquipBands::Letter(item.GetEquipGrade(*WWWServer::instance()));
        arrBtnSelectEquip[slot]->object->FindByName("chosen")->SetActive(static_cast<int>(slot) == selectIdx);
    }
}

void UIShipMakerSelectEquip::SliverVisible(size_t index, bool visible) {
    arrDetailSlider[index]->object->SetActive(visible);
    arrDetailTxt[index]->object->SetActive(visible);
}

void UIShipMakerSelectEquip::SetSliderValue(size_t index, const LUTEquip& row) {
    // Chosen() is changed in place here, which is how the clamped value gets to OnApplyButton.
    const auto [low, high] = EquipBands(row).Range(index);
    int& value = Chosen().values[index];
    value = Clamp(value, low, high);
    Slider& slider = *arrDetailSlider[index];
    slider.low = static_cast<float>(low);
    slider.high = static_cast<float>(high);
    // The bounds are replaced first, so that the value meets the new item's range and not the old
    // one. A call of onChange from here would lead through OnApplyButton back into this method.
    slider.Set(static_cast<float>(value), false);
}
