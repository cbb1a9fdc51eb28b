/*
 * Picks colour and grade of a ticket by the item's number. The table starts at item 54 and has 11
 * rows, so the valid ids are 54 to 64; item 58 is row 4, spPickR with spGradeB.
 */
#include "market/picks/PickTicket.h"

#include "resources/Pictures.h"

template struct Registered<PickTicket>;

static constexpr int kFirstPickTicket = 54;

void PickTicket::SetTicket(int id_lut_item) {
    // clang-format off
    const List<std::pair<const Sprite*, const Sprite*>> looks = {
        {spPickP, spGradeC}, {spPickR, spGradeC}, {spPickY, spGradeC},
        {spPickP, spGradeB}, {spPickR, spGradeB}, {spPickY, spGradeB},
        {spPickP, spGradeA}, {spPickR, spGradeA}, {spPickY, spGradeA},
        {spPickG, nullptr},  {spPickB, nullptr}};
    // clang-format on
    const auto& [colour, grade] = looks[id_lut_item - kFirstPickTicket];
    imgPick->sprite = colour;
    ShowPicture(*imgPickGrade, grade);
}
