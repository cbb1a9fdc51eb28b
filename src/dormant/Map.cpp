// What src/map offers by name, though nothing calls it at present.
#include "map/UINpcIcon.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"

namespace {

constexpr int kPreviewMonsterFood = 100;

}  // namespace

void UISectorIcon::OutPortarEnd() {
    imgIcon->SetEnabled(true);
    if (uiNpcIcon) uiNpcIcon->Show();
}

// Shows a monster put together here, without asking the server. Fields not set below keep the
// defaults of the reply type.
void UISector::OnSelctObjectTutorial() {
    bSelectShip = true;
    ShowRaider(true);
    lastScale = currentScale;
    ReqMonsterOutput monster;
    monster.sub_type = 1;
    monster.object_name = Localized("STRKEY#MONSTERNAME");
    monster.need_food = kPreviewMonsterFood;
    ShowMonster(monster);
}

void UISector::OnHelp() { PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#COMINGSOON"), true); }

void UINpcIcon::SetLevel(int level) {
    // Only the opacity changes; the images stay in place. If CargoCount gives 2 and there are
    // three images, their alphas become 1, 1 and 0.
    for (int i = 0; i < imgCargo.Count(); ++i) imgCargo[i]->colour.a = i < CargoCount(level) ? 1 : 0;
}
