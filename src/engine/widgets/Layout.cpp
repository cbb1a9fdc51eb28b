/*
 * Places the children of rows, columns and grids, and sizes rectangles to their contents. Groups
 * and fitters enter a shared list when they are enabled and leave it when disabled; an update
 * sorts that list by depth and works through it twice, first for widths, then for heights. Lengths
 * are asked from the top down through the contents, while places are written to the direct
 * children of a group. A group remembers what it last placed by, and does nothing while that stays
 * the same.
 */
#include "engine/widgets/Layout.h"

#include <numeric>

#include "engine/basics/Numbers.h"
#include "engine/objects/World.h"
#include "engine/widgets/Label.h"

template struct Registered<RowLayout>;
template struct Registered<ColumnLayout>;
template struct Registered<GridLayout>;
template struct Registered<LayoutElement>;
template struct Registered<Fitter>;

namespace {

// A shown group or fitter. Only one of the two is set.
struct Part {
    Component* component = nullptr;
    LayoutGroup* group = nullptr;
    Fitter* fitter = nullptr;
    int place = 0;  // in the order of work

    void Apply(int axis) const {
        if (fitter) fitter->Fit(axis);
        else group->Arrange(axis);
    }
};
// Holds bare pointers, so a part must be taken out in OnDisable before its component can go.
std::vector<Part> shownParts;

void Forget(const Component& component) {
    std::erase_if(shownParts, [&](const Part& part) { return part.component == &component; });
}

// Parents come first, and a fitter before the group of the same object: it gives the room in which children are placed.
void ApplyAll(std::vector<Part>& parts) {
    for (Part& part : parts) {
        // Two for each level, and one more for a group: at the root a fitter gets 2 and a group 3,
        // and a fitter on a child gets 4.
        part.place = part.group ? 1 : 0;
        for (const Object* from = part.component->object; from; from = from->RawParent()) part.place += 2;
    }
    const auto earlier = [](const Part& a, const Part& b) { return a.place < b.place; };
    // Places are counted anew each time, as objects may have moved to other parents; the order
    // seldom changes, so a check mostly spares the sort.
    if (!std::is_sorted(parts.begin(), parts.end(), earlier)) std::stable_sort(parts.begin(), parts.end(), earlier);
    // All widths come before the first height, because the height of a wrapped label or a grid
    // depends on its width.
    for (const int axis : {0, 1})
        for (const Part& part : parts) World::Guard(part.component, [&] { part.Apply(axis); });
}

}  // namespace

void Layout::Update() { ApplyAll(shownParts); }

// Does the work at once for one tree, hidden objects included, with a list of its own, so that the
// shared one stays as it is.
void Layout::Rebuild(Ref<Object> object) {
    std::vector<Part> parts;
    for (const Ref<LayoutGroup>& group : object->GetAllInChildren<LayoutGroup>(Hidden::Include))
        if (group->Enabled()) parts.push_back({.component = group.Get(), .group = group.Get()});
    for (const Ref<Fitter>& fitter : object->GetAllInChildren<Fitter>(Hidden::Include))
        if (fitter->Enabled()) parts.push_back({.component = fitter.Get(), .fitter = fitter.Get()});
    ApplyAll(parts);
}

float Layout::Preferred(const Object& object, int axis) {
    float length = 0;
    if (const Ref<LayoutElement> element = object.Get<LayoutElement>()) {
        // A negative preferred length means none is set. One that is set overrules the contents,
        // but not the minimum.
        if (element->preferred[axis] >= 0) return std::max(element->preferred[axis], element->minimum[axis]);
        length = element->minimum[axis];
    }
    for (const auto& component : object.RawComponents()) {
        if (!component->Enabled()) continue;
        // Must be asked before Graphic, which a Label is too: its height has to be taken at the
        // present width.
        if (const auto* label = As<Label>(component.get()))
            length = std::max(length, axis == 0 ? label->PreferredWidth() : label->HeightAt(object.rect->Width()));
        else if (const auto* graphic = As<Graphic>(component.get()))
            length = std::max(length, graphic->PreferredSize()[axis]);
        else if (const auto* group = As<LayoutGroup>(component.get()))
            length = std::max(length, group->Preferred(axis));
    }
    return length;
}

void LayoutGroup::OnEnable() {
    // Forgets the last placing, so that children are placed anew even if all measures are the same
    // as before.
    seen = {};
    shownParts.push_back({.component = this, .group = this});
}

void LayoutGroup::OnDisable() { Forget(*this); }

List<Ref<Rect>> LayoutGroup::Members() const {
    List<Ref<Rect>> members;
    for (const auto& child : object->RawChildren()) {
        if (!child->Active() || !child->rect) continue;
        if (const Ref<LayoutElement> element = child->Get<LayoutElement>(); element && element->ignore) continue;
        members.push_back(child->rect);
    }
    if (reversed) std::reverse(members.begin(), members.end());
    return members;
}

float LayoutGroup::Begin(int axis, float length) const {
    const float before = axis == 0 ? left : top;
    // What is left over; negative when the children are too long, which then hang out at the side
    // opposite to the alignment, or at both when centred. With a width of 100, 10 of padding on
    // each side and a length of 40, left begins at 10, centre at 30 and right at 50.
    const float room = object->rect->RealSize()[axis] - Padding(axis) - length;
    const auto says = [&](const char* word) { return align.find(word) != std::string::npos; };
    if (says(axis == 0 ? "right" : "bottom")) return before + room;
    if (says(axis == 0 ? "centre" : "middle")) return before + room / 2;
    return before;
}

bool LayoutGroup::Changed(int axis, const List<Ref<Rect>>& members, std::vector<float> measures) {
    // Whatever the placing reads must be among the measures, or a change of it goes unnoticed.
    // Begin with length 0 stands for the alignment and the padding in front.
    measures.insert(measures.end(), {object->rect->RealSize()[axis], Begin(axis, 0), Padding(axis), spacing});
    Seen& last = seen[axis];
    if (last.members == members && last.measures == measures) return false;
    last = {members, std::move(measures)};
    return true;
}

void LayoutGroup::Place(Rect& child, int axis, float from, float length) {
    // Hangs the child on the left or the upper edge. Lengths count downwards from the top but y
    // grows upwards, hence the minus: from 10 with length 40 and a pivot in the middle, at is 30
    // across and -30 down.
    child.anchorMin[axis] = child.anchorMax[axis] = axis == 0 ? 0 : 1;
    child.size[axis] = length;
    child.at[axis] = axis == 0 ? from + length * child.pivot.x : -from - length * (1 - child.pivot.y);
}

static bool Fits(const Object& object, int axis) {
    const Ref<Fitter> fitter = object.Get<Fitter>();
    return fitter && fitter->Enabled() && (axis == 0 ? fitter->width : fitter->height);
}

// The length of a child as it asks for it, before anything is stretched or shared.
static float LengthOf(const Rect& child, int axis) {
    const Object& object = *child.object;
    const Ref<LayoutElement> element = object.Get<LayoutElement>();
    if (element && element->preferred[axis] >= 0) return std::max(element->preferred[axis], element->minimum[axis]);
    // A fitter is asked for its wish, since the present size may be one that a row has cut down.
    const float length = Fits(object, axis) ? object.Get<Fitter>()->Wanted(axis) : child.size[axis];
    return element ? std::max(length, element->minimum[axis]) : length;
}

static float WeightOf(const Rect& child) {
    const Ref<LayoutElement> element = child.object->Get<LayoutElement>();
    return element ? element->weight : 1;
}

static float GapsBetween(const std::vector<float>& lengths, float spacing) {
    // Children without length take no gap: 10, 0 and 20 with a spacing of 5 need one gap, not two.
    const auto count = std::count_if(lengths.begin(), lengths.end(), [](float length) { return length > 0; });
    return spacing * static_cast<float>(std::max<std::ptrdiff_t>(count - 1, 0));
}

std::vector<float> LineLayout::Lengths(const List<Ref<Rect>>& members, int axis) const {
    const float room = object->rect->RealSize()[axis] - Padding(axis);
    std::vector<float> lengths;
    if (axis != along) {
        for (const Ref<Rect>& member : members) lengths.push_back(stretch ? room : LengthOf(*member, axis));
        return lengths;
    }
    // What gives way or grows, and by how much of the difference.
    std::vector<float> parts;
    float difference = room, whole = 0;
    for (const Ref<Rect>& member : members) {
        const float length = LengthOf(*member, axis), weight = WeightOf(*member);
        const bool grows = share && weight > 0;
        lengths.push_back(grows ? 0 : length);
        // With share, children with a weight start at 0 and divide what is left: in 100 with two
        // gaps of 10 and a fixed 30, weights 1 and 4 get 10 and 40. Without share, fitted children
        // give way by their length: in 100 without gaps, a fixed 40 beside 30 and 60 leaves them
        // 20 and 40.
        parts.push_back(grows ? weight : !share && Fits(*member->object, axis) ? length : 0);
        difference -= lengths.back();
        whole += parts.back();
    }
    // Growing children still have length 0 here, so with share all gaps are counted by members.
    // There must be at least one member, which Arrange sees to.
    difference -= share ? spacing * static_cast<float>(members.size() - 1) : GapsBetween(lengths, spacing);
    if (whole <= 0 || (!share && difference >= 0)) return lengths;
    for (size_t index = 0; index < lengths.size(); ++index)
        lengths[index] = std::max(lengths[index] + difference * parts[index] / whole, 0.0f);
    return lengths;
}

float LineLayout::Preferred(int axis) const {
    std::vector<float> lengths;
    for (const Ref<Rect>& member : Members()) {
        // The size of a stretched child is what this group gave it. Taken as its wish, it would
        // hold the group at its old length, so the contents are asked.
        const bool stretched = axis != along && stretch && !member->object->Get<LayoutElement>();
        lengths.push_back(stretched ? Layout::Preferred(*member->object, axis) : LengthOf(*member, axis));
    }
    if (lengths.empty()) return Padding(axis);
    if (axis != along) return *std::max_element(lengths.begin(), lengths.end()) + Padding(axis);
    return std::accumulate(lengths.begin(), lengths.end(), GapsBetween(lengths, spacing)) + Padding(axis);
}

void LineLayout::Arrange(int axis) {
    const List<Ref<Rect>> members = Members();
    if (members.empty()) return;
    const std::vector<float> lengths = Lengths(members, axis);
    // The lengths are worked out in every update, but rectangles are written just after a change.
    if (!Changed(axis, members, lengths)) return;
    float from = Begin(axis, std::accumulate(lengths.begin(), lengths.end(), GapsBetween(lengths, spacing)));
    for (size_t index = 0; index < lengths.size(); ++index) {
        const float length = lengths[index];
        Place(*members[index], axis, axis == along ? from : Begin(axis, length), length);
        // Skips the gap after an empty child, in step with GapsBetween; otherwise the sum given to
        // Begin would not match.
        if (length > 0) from += length + spacing;
    }
}

int GridLayout::Columns(int members) const {
    if (columns > 0) return columns;
    // The last column needs no gap, so one is added to the room: 320 with cells of 100 and gaps of
    // 10 gives 330 / 110, three columns. The small addition keeps a rounding error from costing a
    // column, and the result is at least 1 because others divide by it.
    const float room = object->rect->Width() - Padding(0) + gap.x;
    const int fitting = cell.x + gap.x > 0 ? FloorToInt(room / (cell.x + gap.x) + 0.001f) : members;
    return std::max(fitting, 1);
}

float GridLayout::Preferred(int axis) const {
    const int members = Members().Count(), across = Columns(members);
    // Rows are rounded up: 7 members in 3 columns take (7 + 2) / 3 = 3. Without members the count
    // is 0 and just the padding remains.
    const int count = axis == 0 ? std::min(across, members) : (members + across - 1) / across;
    return Padding(axis) + static_cast<float>(count) * (cell[axis] + gap[axis]) - (count > 0 ? gap[axis] : 0);
}

void GridLayout::Arrange(int axis) {
    const List<Ref<Rect>> members = Members();
    if (members.empty()) return;
    const int across = Columns(members.Count());
    if (!Changed(axis, members, {static_cast<float>(across), cell[axis], gap[axis]})) return;
    // The block is aligned as a whole, so a last row that is not full begins where the others do.
    const float begin = Begin(axis, Preferred(axis) - Padding(axis));
    for (int index = 0; index < members.Count(); ++index) {
        // Fills row by row: in 3 columns, index 4 stands in column 1 of row 1.
        const int place = axis == 0 ? index % across : index / across;
        Place(*members[static_cast<size_t>(index)], axis, begin + static_cast<float>(place) * (cell[axis] + gap[axis]),
              cell[axis]);
    }
}

void Fitter::OnEnable() { shownParts.push_back({.component = this, .fitter = this}); }

void Fitter::OnDisable() { Forget(*this); }

float Fitter::Wanted(int axis) const {
    const float length = Layout::Preferred(*object, axis) + extra[axis];
    // The limit also holds for the extra; 0 or less means no limit.
    return most[axis] > 0 ? std::min(length, most[axis]) : length;
}

void Fitter::Fit(int axis) {
    if (!(axis == 0 ? width : height)) return;
    // A row or column above has asked already, and may have given less.
    const Object* above = object->RawParent();
    if (above && above->Get<LineLayout>() && !(object->Get<LayoutElement>() && object->Get<LayoutElement>()->ignore))
        return;
    Rect& rect = *object->rect;
    // Adds the difference instead of setting the length, as size need not be the whole of
    // RealSize.
    rect.size[axis] += Wanted(axis) - rect.RealSize()[axis];
}
