/*
 * Fills one list cell from a table row and decides whether its contents are worth drawing. A
 * setter stores its row and passes the tap callback to BeginFill, which wakes a cell that was
 * blank; it then writes pictures and texts into the layout's slots, or falls back to ShowBlank
 * when there is no row. Greying, fading and grid layout work on lists that Gather collects once,
 * at creation or earlier if a caller needs them first. From its second late frame on, a cell with
 * a contents node is switched on or off by its blank mark and, in a long list, by its distance
 * from the view.
 */
#include "cells/ScrollViewItem.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/widgets/TextGrid.h"
#include "market/PopDiscount.h"
#include "market/ScrollViewPackage.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"

template struct Registered<ScrollViewItem>;

namespace {

constexpr int kRareGrade = 2;
constexpr Colour kRareName{218 / 255.0f, 123 / 255.0f, 16 / 255.0f, 1};
constexpr Colour kGreyText{0.5f, 0.5f, 0.5f, 1};
constexpr std::array<Vec2, 3> kCraftPlaces = {{{-60, 4}, {3.8f, 8.4f}, {-9.2f, 8.4f}}};  // By kind, from 1.

// In a list with more rows than this, only those near the view have their contents laid out and drawn.
constexpr int kLongList = 40;
constexpr float kAwakeBeyondView = 300;  // Units; more than a list glides in one frame.

void Refuse(const char* key) { PopupManager::instance()->OpenNoticePopup(Localized(key), false); }

// Counts the cell itself among its parent's children: 40 rows are still a short list, 41 are a
// long one.
bool IsInLongList(const Object& cell) { return cell.RawParent() && cell.RawParent()->ChildCount() > kLongList; }

}  // namespace

ScrollViewItem::ScrollViewItem() = default;

void ScrollViewItem::OnCreate() {
    Gather();
    for (const Ref<Label>& text : txts) text->touchable = false;
    UnSelectItem();
    // Rows of a long list start hidden; OnLateFrame wakes those near the view once their places
    // are known.
    if (objContents && IsInLongList(*object)) objContents->SetActive(false);
}

// A cell may be filled before it is first shown.
void ScrollViewItem::Gather() {
    // The exchange returns the old flag, so only the first call collects. Images or labels added
    // to the cell afterwards are not in the lists and miss greying and fading.
    if (std::exchange(gathered, true)) return;
    m_rect = object->rect;
    listimgs = object->GetAllInChildren<Image>(Hidden::Include);
    txts = object->GetAllInChildren<Label>(Hidden::Include);
    textGrids = object->GetAllInChildren<TextGrid>(Hidden::Include);
    arrPackage = object->GetAllInChildren<ScrollViewPackage>(Hidden::Include);
}

void ScrollViewItem::OnLateFrame() {
    // A new row has no place until its list has been laid out once.
    if (!objContents || !std::exchange(laidOut, true)) return;
    // The blank mark comes first: a blank row stays hidden even in the middle of the view.
    const bool wanted = !blank && (!IsInLongList(*object) || IsNearView());
    if (objContents->Active() != wanted) objContents->SetActive(wanted);
}

// Climbs from the cell to the nearest ancestor with a Mask and adds up local positions, which
// gives the cell's middle in the mask's own coordinates. Scales on the way are not taken into
// account.
bool ScrollViewItem::IsNearView() const {
    Vec2 middle = object->rect->Own().Centre();
    const Object* view = object;
    do {
        middle += Vec2(view->LocalPosition());
        view = view->RawParent();
    } while (view && !view->Get<Mask>());
    // Without a mask above it nothing clips the list, so the row counts as near.
    if (!view) return true;
    const Area seen = view->rect->Own();
    const Vec2 distance = glm::abs(middle - seen.Centre());
    // Half the sum of both sizes is the distance at which row and view just touch. With a view 400
    // high and a row 100 high the reach is 250 + 300 = 550, so a row 549 away is awake and one 550
    // away is not.
    const Vec2 reach = (seen.size + object->rect->RealSize()) * 0.5f + kAwakeBeyondView;
    return distance.x < reach.x && distance.y < reach.y;
}

Ref<Rect> ScrollViewItem::GetRect() {
    Gather();
    return m_rect;
}

void ScrollViewItem::UnSelectItem() {
    if (selectSprite) btnItem->object->Get<Image>()->sprite = unselectSprite;
}

// The callback is attached before the row is checked, so a blank part cell still answers taps,
// unlike a blank craft cell in SetItemItct.
void ScrollViewItem::SetItem(Shared<GeneralLUTParts> lut, Action callback) {
    generalLut = std::move(lut);
    BeginFill(std::move(callback));
    if (!generalLut) return ShowBlank();
    imgIcon->sprite = ResManager::instance()->GetPartsIcon(generalLut->kind_parts, generalLut->level);
    imgIcon->SetNativeSize();
    ShowPartName(*generalLut, Localized(generalLut->name));
    if (txtDescription) txtDescription->text = Localized(generalLut->desc);
}

void ScrollViewItem::SetItem(const Shared<Parts>& data, Action callback) {
    SetItem(data ? WWWServer::instance()->GetGeneralParts(data->kind_parts, data->level) : nullptr,
            std::move(callback));
    // A row is found only when `data` was given, so `data` can be read here. The part's own name
    // replaces the table's, while the colour set for the grade stays.
    if (generalLut) txtName->text = ResManager::instance()->GetPartsName(*data, *generalLut);
}

void ScrollViewItem::SetItemItct(Shared<LUTItct> lut, Action callback) {
    m_data_Interceptor = std::move(lut);
    BeginFill(m_data_Interceptor ? std::move(callback) : Action());
    if (!m_data_Interceptor) return ShowBlank();
    const int kind = m_data_Interceptor->kind_itct;
    imgSlider->sprite = ResManager::instance()->GetItctIcon(kind, m_data_Interceptor->level);
    imgSlider->object->SetLocalScale(1);
    imgSlider->SetNativeSize();
    // Kind 2 gives index 1 and the place {3.8, 8.4}. Kind 0 wraps round to a huge index and fails
    // the check like any kind above 3; the picture then stays where it was.
    if (const auto index = static_cast<size_t>(kind - 1); index < kCraftPlaces.size())
        imgSlider->object->rect->at = kCraftPlaces[index];
    if (txtName) txtName->text = ResManager::instance()->GetItctName(kind);
}

// The tap is replaced, and UnSetGrayScale does not bring the earlier one back. Whoever lifts the
// grey has to attach the callback again, as CheckProductItct does.
void ScrollViewItem::SetGrayScale(Action func, bool grayTxt) {
    Gather();
    for (const Ref<Image>& image : listimgs)
        if (image && image != imgNoGray) image->grey = true;
    Utills::AddButtonEvent(btnItem, std::move(func));
    if (!grayTxt) return;
    for (const Ref<Label>& text : txts) {
        if (!text || text == txtNoGray || text->colour == kGreyText) continue;
        coloursBeforeGrey.emplace_back(text, text->colour);
        text->colour = kGreyText;
    }
}

void ScrollViewItem::UnSetGrayScale(bool grayTxt) {
    Gather();
    for (const Ref<Image>& image : listimgs)
        if (image) image->grey = false;
    if (!grayTxt) return;
    coloursBeforeGrey.clear();
    for (const Ref<Label>& text : txts)
        if (text) text->colour = PublicVar::colorDefaultWhite;
}

// Overwrites the alpha of every gathered image and label, so a slot that the layout made
// translucent loses its own value.
void ScrollViewItem::SetAlpha(float val) {
    Gather();
    for (const Ref<Image>& image : listimgs)
        if (image) image->colour.a = val;
    for (const Ref<Label>& text : txts)
        if (text) text->colour.a = val;
}

void ScrollViewItem::SetSprite(const std::string& flag) {
    if (!stIcon) return;
    stIcon->sprite = ResManager::instance()->GetFlag(flag);
    // Set both ways, because a reused cell may have been hidden by an earlier row without a flag.
    stIcon->object->SetActive(stIcon->sprite != nullptr);
}

void ScrollViewItem::SetTextGrid() {
    Gather();
    for (const Ref<TextGrid>& grid : textGrids)
        if (grid->Shown()) grid->ExecuteGrid();
}

void ScrollViewItem::StudyPartNeedNotice() { Refuse("STRKEY#ERR#NOEXIST#ITCTSTUDY"); }
void ScrollViewItem::ItctPopuplationMaxNotice() { Refuse("STRKEY#ERR#MAX#ITCT#POPULATION"); }

// The sign is tested before the cast, since -1 would turn into a huge index. In a list of three,
// index 2 gives the last picture, and 3 or -1 gives none.
const Sprite* ScrollViewItem::PictureAt(const ResManager::Pictures& pictures, int index) {
    return index >= 0 && index < std::ssize(pictures) ? pictures[static_cast<size_t>(index)] : nullptr;
}

void ScrollViewItem::Enter(const Ref<Object>& list, Action callback) {
    if (list) object->SetParent(list, false);
    object->SetLocalScale(1);
    BeginFill(std::move(callback));
}

// Only the plate is left. A layout without a node for its contents loses its texts and its main picture instead.
void ScrollViewItem::ShowBlank() {
    // Keeps OnLateFrame from waking the contents until BeginFill takes the mark away.
    blank = true;
    resTextList.Init();
    for (const Ref<Label>& text :
         {txtName, txtDescription, txtSub, txtPercentage, txtCostValue1, txtCostValue2, txtCostValue3})
        if (text) text->text.clear();
    if (objContents) objContents->SetActive(false);
    else if (const Ref<Image> picture = imgIcon ? imgIcon : imgSlider) picture->sprite = nullptr;
}

// Wakes only a cell that was blank; a row hidden for being out of sight stays hidden. Setters must
// call this before ShowBlank, as the other order would remove the blank mark again.
void ScrollViewItem::BeginFill(Action callback) {
    if (std::exchange(blank, false) && objContents) objContents->SetActive(true);
    Utills::AddButtonEvent(btnItem, std::move(callback));
}

void ScrollViewItem::ShowPartName(const GeneralLUTParts& row, const std::string& name) {
    txtName->text = name;
    // The default colour is written too, or a reused cell would keep the colour of a rare part.
    txtName->colour = row.grade == kRareGrade ? kRareName : PublicVar::colorDefaultWhite;
}

void ScrollViewItem::ShowCosts(std::initializer_list<Cost> costs, int slots) {
    const std::array<Ref<Image>, 3> icons = {stIcon, ndIcon, rdIcon};
    const std::array<Ref<Label>, 3> texts = {txtCostValue1, txtCostValue2, txtCostValue3};
    // `slots` must lie between 0 and 3, the number of labels. With 2, the third label is not
    // handed over and stays free for other text.
    resTextList.ShowCosts(costs, icons, std::span(texts).first(static_cast<size_t>(slots)));
    // Comes last so that the grids are laid out around the new texts.
    SetTextGrid();
}

void ScrollViewItem::ShowNewMark(bool shown) {
    bNewMark = shown;
    if (objNewMark) objNewMark->SetActive(shown);
}

void ScrollViewItem::ShowPlate(EMaskbg plate) {
    const auto index = static_cast<size_t>(plate);
    // A layout may list fewer plates than the enum has: eUranium is index 5 and needs six sprites.
    // A plate beyond the list leaves the present one in place.
    if (imgMaskBg && index < spriteMaskBgs.size()) imgMaskBg->sprite = spriteMaskBgs[index];
}
