// The rows of the three lists of legend ships: the best of the league, the legends, and the monster slayers.
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"
#include "engine/templates/Templates.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/SocialReplies.h"

namespace {

constexpr float kUnitsPerCell = 32;
constexpr float kShipMargin = 80;
constexpr int kSectorsOfUnknownLegends = 6;  // A legend whose sector has no name is said to be in one of the first six.

struct RankTitle {
    std::string name, description;
    Colour colour;
};

RankTitle TitleOfLegend(int rank) {
    RankTitle title;
    PublicFunc::instance()->SetPvpColorAndName(rank, title.name, title.colour, title.description);
    return title;
}

// A sector that is not in the table gives an empty text, which also clears what a reused cell
// showed before.
std::string SectorNameOrNothing(int id_sector) {
    const std::string* key = PublicVar::dicSectorName().Find(id_sector);
    return key ? Localized(*key) : "";
}

}  // namespace

void ScrollViewItem::SetLegendItem(Ref<Object> obj, const Shared<LeaguePvp>& data, int rank, Action callback) {
    const RankTitle title = TitleOfLegend(rank);
    // An entry with user id 0 shows no name. The label is switched both ways because the cell may
    // be reused.
    txtName->object->SetActive(data->id_user != 0);
    txtCostValue3->text = SectorNameOrNothing(data->id_sector);
    Enter(obj, std::move(callback));
    ShowLegend(*data, rank, Format(Localized("STRKEY#BLACK#MIDDLETAP#LEAGUETOP100"), Utills::GetComma1000(rank)),
               title.colour, title.description);
}

void ScrollViewItem::SetLegendItem(Ref<Object> obj, const Shared<LegendaryDeath>& data, int rank, Action callback) {
    const RankTitle title = TitleOfLegend(rank);
    const bool known = PublicVar::dicSectorName().Contains(data->id_sector);
    txtName->object->SetActive(data->id_user != 0);
    // The upper bound is exclusive, hence the + 1 to include sector 6. The sector is drawn anew at
    // each fill, so the same legend may be placed elsewhere the next time.
    txtCostValue3->text = SectorNameOrNothing(known ? data->id_sector : Random::Range(1, kSectorsOfUnknownLegends + 1));
    Enter(obj, std::move(callback));
    ShowLegend(*data, rank, title.name, title.colour, title.description);
}

void ScrollViewItem::SetLegendItem(Ref<Object> obj, const Shared<LegendarySlayer>& data, int rank, Action callback) {
    RankTitle title;
    PublicFunc::instance()->SetSlayerColorAndName(rank, title.name, title.colour, title.description);
    txtName->object->SetActive(true);
    txtCostValue3->text = Concat(data->kill_point);
    Enter(obj, std::move(callback));
    ShowLegend(*data, rank, title.name, title.colour, title.description);
}

void ScrollViewItem::ShowLegend(const ShipOfOther& ship, int rank, const std::string& title, Colour colour,
                                const std::string& description) {
    txtCostValue1->text = Concat("#", rank);
    txtName->text = Label::Escape(ship.name);
    txtCostValue2->text = title;
    txtCostValue2->colour = colour;
    txtDescription->text = description;
    SetSprite(ship.national_flag);
    DrawShip(ship.arrParts);
}

// One icon for each part, enlarged to the cells that the part takes.
void ScrollViewItem::DrawShip(const List<Shared<Parts>>& parts) {
    const Ref<Object> holder = m_img_mask->object;
    // Removes the ship of an earlier fill; otherwise the new parts would be added on top of it.
    holder->DestroyChildrenNow();
    // A layout that names no pattern gets the common one, which is then kept for later fills.
    if (!imgPrefabs) imgPrefabs = Templates::Pattern("Prefabs/List/Image").Get<Image>();
    // The box around the ship starts at the origin and only grows, so it includes the origin even
    // if no part lies there. A ship without parts leaves it at size 0.
    Vec2 low(0), high(0);
    for (const Shared<Parts>& part : parts) {
        const PartFamily* family = FindPartFamily(part->kind_parts);
        const Sprite* icon = family ? ResManager::instance()->GetPartsIcon(part->kind_parts, part->level) : nullptr;
        // A part of unknown kind or without an icon is left out of the picture and of the box.
        if (!icon) continue;
        const Ref<Image> image = Instantiate<Image>(Ref<Image>(imgPrefabs), holder);
        const Vec2 cells(family->width, family->height);
        Rect& rect = *image->object->rect;
        image->sprite = icon;
        rect.size = cells * kUnitsPerCell;
        // A width of 3 gives floor(1.5) / 3 = 1/3, which is one cell to the left of the part's
        // position and two to the right. A width of 2 gives 1/2, and a width of 1 gives 0.
        rect.pivot = glm::floor(cells * 0.5f) / cells;  // A part of odd size reaches further to the right and up.
        rect.at = Vec2(part->x, part->y) * kUnitsPerCell;
        // Moves the part's own area to its place in the holder. A part 3 cells wide at x = 2 sits
        // at 64 and covers 64 - 32 = 32 to 64 + 64 = 128.
        low = glm::min(low, rect.at + rect.Own().low);
        high = glm::max(high, rect.at + rect.Own().High());
    }
    // The margin is in the ship's units before scaling, and also keeps the divisor above 0 for a
    // ship without parts. A ship 240 wide on a plate 160 wide gives 160 / 320 = 0.5.
    const Vec2 room = imgMaskBg->object->rect->RealSize() / (high - low + kShipMargin);
    // The smallest value wins, so the ship fits in both directions and a small one is not enlarged
    // beyond the common scale.
    const float scale = std::min({PublicFunc::instance()->fLegendShipScale, room.x, room.y});
    // Remembered once, before the first move. Measuring from the present place would add up the
    // shifts of successive fills.
    if (!shipHome) shipHome = m_img_mask->at;
    // Brings the middle of the box, not the ship's origin, to the home place. A box from 0 to 128
    // at scale 0.5 shifts the holder by 64 * 0.5 = 32 to the left.
    m_img_mask->at = *shipHome - (low + high) * 0.5f * scale;
    holder->SetLocalScale(scale);
}
