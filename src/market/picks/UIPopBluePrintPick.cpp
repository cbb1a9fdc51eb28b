/*
 * Builds the list of parts and their sheets afresh at each SetListLine. That method wraps the
 * caller's callback so that a choice also hides the popup, and passes it through SetLine to
 * SetItem, where each sheet's button gets it with its own id. Lines and sheets hide themselves
 * where the tables hold nothing for them.
 */
#include "market/picks/UIPopBluePrintPick.h"

#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"

template struct Registered<UISelectBpItem>;
template struct Registered<UISelectBpLine>;
template struct Registered<UIPopBluePrintPick>;

// The parts of legends and of guilds are earned, not built.
static bool IsEarnedPart(int kind) { return (kind >= LEGEND_RANK1 && kind <= LEGEND_RANK3) || kind == GUILD_PARTS01; }

// Digits are tried from 1 to 6, so the smallest one in the name counts, not the first. "Wing 3"
// gives a # and 3, a name without such a digit an empty text.
static std::string SheetNumberIn(const std::string& name) {
    for (const char digit : std::string_view("123456"))
        if (name.find(digit) != name.npos) return Concat("<size=25>#</size>", digit);
    return "";
}

void UISelectBpItem::SetItem(int id_lut_item, BlueprintChosen chosen) {
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id_lut_item);
    object->SetActive(row != nullptr);
    if (!row) return;
    imageIcon->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    txtItemname->text = Localized(row->name);
    txtItemnum->text = SheetNumberIn(txtItemname->text);
    Utills::AddButtonEvent(btnItem, [chosen, id_lut_item] { chosen(id_lut_item); });
}

void UISelectBpLine::SetLine(int kind_parts, const BlueprintChosen& chosen) {
    const Ref<WWWServer> tables = WWWServer::instance();
    const Shared<GeneralLUTParts> part = tables->GetGeneralParts(kind_parts, 1);
    const Shared<LUTBpSet> set = part ? tables->GetLUTBpSet(part->upgrade_bp_set) : Shared<LUTBpSet>();
    object->SetActive(set != nullptr);
    if (!set) return;
    txtPartsname->text = Localized(part->name);
    const auto sheets = set->Items();
    // The sheets set the bound, so arrSelectItem needs an entry for each of them.
    for (size_t i = 0; i < sheets.size(); ++i) arrSelectItem[i]->SetItem(sheets[i].id_lut_item, chosen);
}

void UIPopBluePrintPick::SetListLine(BlueprintChosen callback) {
    const BlueprintChosen choose = [this, callback](int id_lut_item) {
        // The caller hears of the choice before the popup hides; the exit button tells it nothing.
        if (callback) callback(id_lut_item);
        ClickExit();
    };
    txtTitle->text = Localized("STRKEY#SELECTBP");
    // Lines of an earlier call would otherwise stay beside the new ones.
    rectT->DestroyChildrenNow();
    for (const auto& [kind, part] : WWWServer::instance()->dicLUTParts)
        if (part->grade > 1 && !IsEarnedPart(kind)) Instantiate(objSelectBpLine, rectT)->SetLine(kind, choose);
    Utills::AddButtonEvent(btnExit, [this] { ClickExit(); });
}
