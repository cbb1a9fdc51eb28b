/*
 * Places the buttons beside a cell, picks the side with room for them and connects their actions.
 * ShowBtnPop does it all in one call and ends in the plain form, with the third button hidden;
 * SetData switches between that and the edit form.
 */
#include "dormant/UIFormationPop.h"

#include "core/Utills.h"
#include "engine/objects/Object.h"
#include "engine/widgets/Canvas.h"
#include "resources/ResManager.h"

template struct Registered<UIFormationPop>;

// The buttons hang down from a cell in the upper half of the screen, and stand on one in the lower half.
static constexpr Vec2 kFormationPopHanging{37.9f, 43}, kFormationPopStanding{37.9f, 136};

void UIFormationPop::ShowBtnPop(const Rect& cell, bool check, Action edit, Action apply, Action third) {
    object->SetActive(true);
    btnFunc2->interactable = !check;
    Vec3 place = object->Position();
    // Only the height follows the cell; the column of the buttons stays.
    place.y = cell.object->Position().y;
    object->SetPosition(place);
    // Canvas height is taken from the middle here, so above 0 means the upper half.
    const bool upperHalf = Canvas::Of(*object)->FromScreen(cell.ToScreen(Vec2(0))).y > 0;
    rectChild->at = upperHalf ? kFormationPopHanging : kFormationPopStanding;
    // A height of -1 mirrors the frame for the standing form.
    imgFrame->object->SetLocalScale({1, upperHalf ? 1 : -1, 1});
    SetData(false);
    // A button whose action is empty is not touched and keeps the handler it had.
    if (edit) Utills::AddButtonEvent(btnFunc1, std::move(edit));
    if (apply) Utills::AddButtonEvent(btnFunc2, std::move(apply));
    if (third) Utills::AddButtonEvent(btnFunc3, std::move(third));
}

void UIFormationPop::SetData(bool editMode) {
    txtFunc1->text = Localized(editMode ? "STRKYE#FORMATIONRESET" : "STRKYE#FORMATIONEDIT");
    txtFunc2->text = Localized(editMode ? "STRKYE#FORMATIONSAVE" : "STRKYE#FORMATIONAPPLY");
    txtFunc3->text = Localized("STRKYE#FORMATIONCANCEL");
    btnFunc3->object->SetActive(editMode);
}

void UIFormationPop::HidePop() { object->SetActive(false); }

bool UIFormationPop::IsShowPop() const { return object->Active(); }
