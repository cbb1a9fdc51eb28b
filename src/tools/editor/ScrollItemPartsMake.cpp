/*
 * Fills one cell of the editor's lists, either with a stored ship or colony or with a part of the
 * catalogue. For a design the cell composes a line of text and passes the caller's actions to
 * BindDesign, which sets up the buttons. For a part it keeps the catalogue row, so that
 * RefreshItem can repeat the check after the design has changed. That check covers the cell as
 * long as WhyNotBuilt gives a reason.
 */
#include "tools/editor/ScrollItemPartsMake.h"

#include "core/CellPool.h"
#include "engine/basics/Split.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "tools/editor/ShipMakerManager.h"

template struct Registered<ScrollItemPartsMake>;

namespace {

constexpr float kReviseAlone = -5, kReviseBesideDelete = -100;  // from the cell's right edge
constexpr int kChristmasEvent = 1;
// Of these a design may have any number: legends, the guild mark, monsters' parts, crews' modules and decorations.
constexpr KindRange kUnlimitedKinds[] = {
    kLegendParts, {GUILD_PARTS01, GUILD_PARTS01}, kMonsterHeads, kMonsterDecorations, kMonsterWeapons, {2001, 2063},
    {2101, 2161}};
constexpr int kUnlimitedCount = 1000;

// The word at a number, the first being that of `first`; empty for all other numbers.
std::string WordAt(int number, int first, std::initializer_list<const char*> words) {
    return number >= first && number < first + std::ssize(words) ? words.begin()[number - first] : "";
}

// Below 100 the tens name the hull and the units the grade: 42 gives 호위함/어드밴스드. From 100 on the
// hundreds name the hull and the tens the grade, and units above 0 add a last word: 121 gives
// 화물함/어드밴스드/네임드.
std::string ClassLabel(int code) {
    if (code < 100)
        return WordAt(code / 10, 3, {"정찰선", "호위함", "구축함", "순양함", "전함", "폭격함", "항공모함"}) + "/" +
               WordAt(code % 10, 1, {"기본", "어드밴스드", "엘리트", "해비", "네임드"});
    return WordAt(code / 100, 1, {"화물함", "공업함"}) + "/" +
           WordAt(code % 100 / 10, 1, {"기본", "어드밴스드", "엘리트", "해비"}) + (code % 10 > 0 ? "/네임드" : "");
}

// Why the rules of a player's ship forbid another part of this kind; empty when they allow it.
std::string WhyNotBuilt(const GeneralLUTParts& row) {
    const ShipMakerManager& mgr = *ShipMakerManager::instance();
    // Command centres pass unchecked; otherwise an empty design, whose centre level is 0, could
    // never get its first one. Below, the first rule that fails supplies the text, so the order
    // decides what is shown.
    if (mgr.bIgnoreCCparts || row.kind_parts <= LastComandcenter) return "";
    const int centre = mgr.GetCCLevel();
    if (centre == 0) return "커맨드센터\n건설필요.";
    if (centre < row.cc_level_limit) return "커맨드센터\n레벨업필요\n(필요레벨부족)";
    // Reaching maxpop exactly is allowed: with pop 48 and maxpop 50, a part of 2 fits and one of 3
    // doesn't.
    if (row.population_parts + mgr.pop > mgr.maxpop) return "커맨드센터\n레벨업필요\n(인구수)";
    const int limit = AnyHas(kUnlimitedKinds, row.kind_parts)
                          ? kUnlimitedCount
                          : WWWServer::instance()->GetLutPartsNumLimit(row.kind_parts, centre);
    const auto built =
        std::ranges::count(mgr.listEtParts, row.kind_parts, [](const auto& one) { return one->kind_parts; });
    // The new part isn't among those counted: with a limit of 3 the third is allowed and the
    // fourth refused.
    return built < limit ? "" : "파츠최대\n건설수초과";
}

}  // namespace

// Ships of three series carry their number behind the key of their name.
std::string ScrollItemPartsMake::NameOf(const EtObject& design) {
    for (const char* series : {"STRKEY#DESTROYER", "STRKEY#BLOODSHIP", "STRKEY#PAINSHIP"}) {
        // STRKEY#DESTROYER#12 becomes the text for STRKEY#DESTROYER followed by #12. The closing #
        // in the search leaves a name without a number to the plain lookup at the end.
        if (design.name.find(Concat(series, "#")) == Text::npos) continue;
        const std::vector<std::string> pieces = Split(design.name, '#');
        if (pieces.size() < 3) return "";
        return Label::Escape(Format("{0} #{1}", Localized(pieces[0] + "#" + pieces[1]), pieces[2]));
    }
    return Label::Escape(Localized(design.name));
}

Ref<ScrollItemPartsMake> ScrollItemPartsMake::CopyInto(Ref<Object> parent) {
    const Ref<ScrollItemPartsMake> cell = AddCell(Ref(this), parent);
    return cell;
}

// Needs btnReviseItem to be set; only btnDeleteItem may be missing. Without that button, or with
// an empty remove, the revise button moves to the edge into the free place.
void ScrollItemPartsMake::BindDesign(Action select, Action revise, Action remove) {
    const bool deletable = btnDeleteItem && remove;
    btnSelectItem->SetHandler(select);
    btnReviseItem->SetHandler(revise);
    btnReviseItem->object->rect->at.x = deletable ? kReviseBesideDelete : kReviseAlone;
    if (btnDeleteItem) btnDeleteItem->object->SetActive(deletable);
    if (deletable) btnDeleteItem->SetHandler(remove);
}

void ScrollItemPartsMake::SetItem(const EtObject& design, Action select, Action revise, Action remove) {
    const std::string crew = WordAt(
        design.npc_type, 0, {"세력없음", "제타", "달", "Pellwick", "헤이스트", "몬도글로소", "핸섬밥", "에일리언"});
    contents->text =
        Format("[Lv{0}] {1} - {2} - {3}", design.level, crew, NameOf(design), ClassLabel(design.npc_sub_type));
    if (kListedWantedIds.Has(design.id_wanted)) contents->text += Format("\n[id : {0}]", design.id_wanted);
    BindDesign(select, revise, remove);
}

void ScrollItemPartsMake::SetItemEvent(const EtObject& design, Action select, Action revise, Action remove) {
    contents->text = Format("[Lv{0} {1}] {2}]", design.level,
                            design.npc_type == kChristmasEvent ? "크리스마스 이벤트" : "", NameOf(design));
    BindDesign(select, revise, remove);
}

void ScrollItemPartsMake::SetItem(const EtColony& colony, Action select, Action revise) {
    contents->text = Format("[Lv{0}] {1} - {2}", colony.colony_level,
                            WordAt(colony.colony_type, 1, {"식량", "고철", "우라늄"}), Label::Escape(colony.name));
    // The empty action hides the delete button, as colonies can't be deleted from here.
    BindDesign(select, revise, {});
}

void ScrollItemPartsMake::SetItem(Shared<GeneralLUTParts> row, Action select) {
    generalLUTParts = row;
    contents->text = row->name;
    imgIcon->sprite = ResManager::instance()->GetPartsIcon(row->kind_parts, row->level);
    btnSelectItem->SetHandler(select);
    CheckConstructParts();
}

// Works on the row that SetItem stored, so it must not run on a cell that shows a design.
void ScrollItemPartsMake::CheckConstructParts() {
    txtMsg->text = WhyNotBuilt(*generalLUTParts);
    btnEnabledConstruct->object->SetActive(!txtMsg->text.empty());
}
