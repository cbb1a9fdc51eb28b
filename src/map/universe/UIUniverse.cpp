// The universe as a map: its opening, pan and pinch, and the tags over the sectors.
#include "map/universe/UIUniverse.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/ObjectNames.h"
#include "map/universe/UIUniverseMiniMapIcon.h"
#include "map/universe/UIUniverseSectorIcon.h"
#include "map/universe/UniverseTag.h"
#include "missions/ClientEventManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"

template struct Registered<UIUniverse>;

namespace {

constexpr Vec2 kUniverseSize{1440, 750};
constexpr float kSwoopZoom = 5, kSwoopSeconds = 0.5f;
constexpr int kGuidedFlightDialoguePack = 57;

// Tags at the largest zoom. Like the icons, they keep that size on the screen when the map is zoomed out.
constexpr Vec2 kFirstTagOffset{10, 18};
constexpr float kTagGap = 10, kTagScale = 0.5f;

// Some servers name colonies in Korean instead of by a text key.
constexpr std::pair<const char*, EKindColony> kKoreanColonyWords[] = {
    {"고철", COLONY_iron}, {"우라늄", COLONY_uranium}, {"식량", COLONY_food}};

std::string ColonyTagName(const std::string& name) {
    // The word may stand anywhere in the name, and the whole name is then replaced by the
    // localized name of that kind. Other names go through ShownName.
    for (const auto& [word, kind] : kKoreanColonyWords)
        if (name.find(word) != name.npos) return Localized(ColonyKindOf(kind).name);
    return ShownName(name);
}

}  // namespace

UIUniverse::UIUniverse() = default;

// Leaves the screen in map mode with the detail view hidden, then asks for prices. In the guided
// flight it also starts the notices, so SetUniverseEventEnter has to be called before it.
void UIUniverse::Init() {
    txtOccupancyReady->text = Localized("STRKEY#COMINGSOON");
    rectContents->size = kUniverseSize;
    scrollRect->SetEnabled(true);
    for (const Ref<UIUniverseSectorIcon>& icon : sector) icon->SetButtonAction([this](int id) { SelectSector(id); });
    SetObejctScale();
    Utills::AddButtonEvent(btnPreSector, [this] { OnPreSector(); });
    Utills::AddButtonEvent(btnTitleBack, [this] { OnPreSector(); });
    Utills::AddButtonEvent(btnBack, [this] { OnDetailModeOff(); });
    Utills::AddButtonEvent(btnEntrance, [this] { OnEntrance(); });
    ChangeButtonForDetail(false);
    rectDetailView->object->SetActive(false);
    AskForPrices();

    if (!bUniverseEventEnter) return;
    ClientEventManager::instance()->GoneTutorialTouchEffectPopup();
    lutUniverseEventDialog = DialogLines(kGuidedFlightDialoguePack);
    // The argument is the index of the notice already shown, so -1 begins with notice 0.
    ShowNoticeText(-1);
}

void UIUniverse::OpenPopAnimation(Action action) {
    UIBase::OpenPopAnimation(std::move(action));
    PlayOpening({EUiAnimation::universe_show}, [this] { StartRoutine(&UIUniverse::EndOpenAnimation); });
}

Routine UIUniverse::EndOpenAnimation() {
    co_await Seconds{kSwoopSeconds};
    // The wish is cleared as it is read, so the next opening doesn't select the same sector again.
    // Both 0 and -1 select nothing.
    if (const int wanted = std::exchange(showSectorId, -1); wanted > 0) SelectSector(wanted);
}

void UIUniverse::ClosePopAnimation(Action action) {
    UIBase::ClosePopAnimation(std::move(action));
    PlayClosing({EUiAnimation::universe_hide});
}

void UIUniverse::OnPreSector() { GM()->OnBack(); }

void UIUniverse::InitLocalSectorName() {
    for (const Ref<UIUniverseSectorIcon>& icon : sector) icon->ChangeSectorName();
}

// Turns the sector id into a list index and keeps it in range: with 10 sectors, id 3 gives index
// 2, id 0 gives index 0 and id 12 gives index 9.
void UIUniverse::StartMoveToSector() {
    RestartRoutine(&UIUniverse::StartUniversAndMoveMySector, Clamp(WWWS()->nx_basic->id_sector, 1, sector.Count()) - 1);
}

// Starts 5 above the current zoom and comes down in half a second, for example from 9 to 3 with a
// current zoom of 4 and a maxScale of 3. It leaves scrolling off; OnFrame turns it on again once
// the routine has ended, or OnDetailModeOff does after a selection.
Routine UIUniverse::StartUniversAndMoveMySector(int index) {
    scrollRect->SetEnabled(false);
    // The negated offset of the contents divided by the zoom is the map point in the middle of the
    // view. The path runs between two such points, not between offsets, because an offset means
    // another point at each zoom.
    const Vec2 from = -rectContents->at / currentScale;
    const Vec2 to = bUniverseEventEnter ? v2EventPos : sector[index]->object->rect->at;
    const float firstZoom = currentScale + kSwoopZoom, lastZoom = bUniverseEventEnter ? toEventZoom : maxScale;
    for (float seconds = 0;; seconds += FixedStep::kLength) {
        // Zoom would clamp the first steps to maxScale, hence OverZoom2. It must come before the
        // next line, which needs the new currentScale.
        OverZoom2(Lerp(firstZoom, lastZoom, seconds / kSwoopSeconds));
        rectContents->at = -Lerp(from, to, seconds / kSwoopSeconds) * currentScale;
        if (seconds >= kSwoopSeconds) co_return;
        co_await FixedStep{};
    }
}

void UIUniverse::OnFrame() {
    // During the guided flight the only touches are those on its notices.
    if (bDetailMode || bUniverseEventEnter || GM()->bChangeUIAnimation) return;
    // A touch ends the swoop where it is, so that the routine and the finger don't both move the
    // map.
    if (Input::TouchCount() > 0) StopRoutine(&UIUniverse::StartUniversAndMoveMySector);
    // A pinch begins with two fingers and lasts until the last one is lifted. Otherwise the finger
    // that stays down would start to scroll the map.
    zoomed = Input::TouchCount() >= 2 || (zoomed && Input::TouchCount() > 0);
    scrollRect->SetEnabled(!zoomed && !RoutineRuns(&UIUniverse::StartUniversAndMoveMySector));
    if (Input::TouchCount() < 2) return;
    // The map point under the pointer is noted before the zoom, and the map is then shifted to
    // bring it back there. With the contents at 0 and a zoom of 2, a pointer at 200 is over point
    // 100. At zoom 2.5 it would be over point 80, so the map moves by (80 - 100) * 2.5 = -50, and
    // (200 + 50) / 2.5 is 100 again.
    const Vec2 before = GetPosionWOnScroll(Input::PointerPosition());
    Zoom(PinchedPixels() * zoomSpeed);
    rectContents->at += (GetPosionWOnScroll(Input::PointerPosition()) - before) * currentScale;
}

void UIUniverse::OnLateFrame() {
    const float zoom = currentScale - 1;
    // At a zoom of 3 the three layers have the scales 1.6, 2.4 and 1.2.
    rectBg[0]->object->SetLocalScale(1 + zoom * 0.3f);
    rectBg[1]->object->SetLocalScale(2 + zoom * 0.2f);
    rectBg[2]->object->SetLocalScale(1 + zoom * 0.1f);
    rectBg[1]->at = rectContents->at;
}

Vec2 UIUniverse::GetPosionWOnScroll(Vec2 pixels) const {
    return (scrollRect->object->rect->FromScreen(pixels) - rectContents->at) / currentScale;
}

void UIUniverse::Zoom(float increment) {
    // The swoop can be stopped while above maxScale. The first pinch that changes anything then
    // brings the zoom back into range.
    if (increment != 0) OverZoom2(Clamp(currentScale + increment, minScale, maxScale));
}

void UIUniverse::OverZoom2(float scale) {
    currentScale = scale;
    SetObejctScale();
}

// Applies currentScale to the map and the inverse to what lies on it. It also decides which names
// are shown, from bDetailMode and selectSector, so it has to run after a change of these as well
// as after a change of zoom.
void UIUniverse::SetObejctScale() {
    const float inverse = 1 / currentScale;
    rectContents->object->SetLocalScale({currentScale, currentScale, 1});
    for (const Ref<UIUniverseSectorIcon>& icon : sector) {
        icon->object->SetLocalScale({inverse, inverse, 1});
        icon->imgNameBg->object->SetActive(currentScale > showSectorNameZoom &&
                                           (!bDetailMode || icon->sectorId == selectSector));
    }
    // Only the thickness is corrected. The length has to grow with the map so that the lines still
    // reach their sectors.
    for (const Ref<Image>& line : imglines) line->object->SetLocalScale({1, inverse, 1});
    for (const Ref<Image>& decoration : imgDecos) decoration->object->SetLocalScale({inverse, inverse, 1});
    for (size_t i = 0; i < tagPlaces.size(); ++i) {
        // With a maxScale of 3, a tag has the scale 0.5 at zoom 3 and 1 at zoom 1.5, which is the
        // same size on the screen. Its offset from the sector doubles likewise, from (10, 18) to
        // (20, 36).
        listTag[i]->SetScale(kTagScale * maxScale * inverse);
        listTag[i]->object->rect->at = tagPlaces[i].sector + tagPlaces[i].offset * maxScale * inverse;
    }
}

void UIUniverse::AskForPrices() { WWWS()->ReqUniverse(IfAlive(GM().Get(), &GameManager::ReceivedReqUniverse)); }

void UIUniverse::SetUniverseInfo(ReqUniverseOutput& output) {
    levelOfPrices = GM()->GetCCLevel();
    // The old tags are switched off before their places are forgotten; the tag objects stay in
    // listTag to be used again.
    ShowTags(false);
    tagPlaces.clear();
    for (const Ref<UIUniverseSectorIcon>& icon : sector) {
        for (const Shared<SectorMoveRes>& cost : output.arr_move_need_res)
            if (cost && cost->to_sector == icon->sectorId) icon->sectorMoveRes = cost;
        PlaceTagsOf(*icon, output);
    }
    ShowTags(!bDetailMode);
    // AddTag places tags as for the largest zoom, so they must be fitted to the current one.
    SetObejctScale();
    if (bDetailMode) ShowCost(*sector[selectSector - 1]);  // The player was quicker than the reply.
}

// The order of the calls is the order in which a sector's tags are stacked. The counter on the
// icon starts anew here, since AddTag raises it with each tag.
void UIUniverse::PlaceTagsOf(UIUniverseSectorIcon& icon, ReqUniverseOutput& output) {
    const int id = icon.sectorId;
    icon.sectorTagIdx = 0;
    if (output.id_cur_sector == id) AddTag(EUniverseTag::LOCAL, Localized("STRKEY#UNIVERSEMYPOS"), icon);
    if (GM()->collector_sector == id) AddTag(EUniverseTag::EVENT, Localized("STRKEY#COLLECTOREXCHANGE"), icon);
    for (int rank = 1; rank <= output.legend_ship_sector.Count(); ++rank)
        if (output.legend_ship_sector[rank - 1] == id)
            AddTag(EUniverseTag::LEGEND_SHIP, Concat(Localized(Concat("STRKEY#PVP#RANK", rank)), " #", rank), icon);
    for (int rank = 1; rank <= output.monster_slayer_sector.Count(); ++rank)
        if (output.monster_slayer_sector[rank - 1] == id)
            AddTag(EUniverseTag::LEGEND_SHIP, Localized(Concat("STRKEY#SLAYER#RANK", rank)), icon);
    for (const Shared<UniverseColony>& colony : output.arr_colony_sector)
        if (colony && colony->id_sector == id)
            AddTag(EUniverseTag::COLONY,
                   Concat("Lv.", Label::Escape(colony->level), " ", ColonyTagName(colony->str_name)), icon);
    for (const Shared<UniverseQuestShip>& ship : output.arr_quest_ship)
        if (ship && ship->id_sector == id) AddTag(EUniverseTag::QUEST, ShownName(ship->str_name), icon);
    if (output.arr_wq_in_sector && output.arr_wq_in_sector->id_sector == id)
        AddTag(EUniverseTag::QUEST, ShownName(output.arr_wq_in_sector->wq_name), icon);
}

void UIUniverse::AddTag(EUniverseTag eTag, const std::string& strTag, UIUniverseSectorIcon& icon) {
    // The number of places is also the index of the next free tag, so a new one is made only when
    // the whole pool is in use.
    if (tagPlaces.size() == listTag.size())
        listTag.push_back(Instantiate<UniverseTag>("Prefabs/UniverseTag", rectMap->object));
    const int below = icon.sectorTagIdx++;
    // A sector's first tag has the offset (10, 18), its second (10, 28) and its third (10, 38).
    const TagPlace place{icon.object->rect->at, kFirstTagOffset + Vec2(0, kTagGap * static_cast<float>(below))};
    listTag[tagPlaces.size()]->SetTag(eTag, strTag, place.sector + place.offset, below == 0);
    // Comes last, because the line above still takes the size as the index of this tag.
    tagPlaces.push_back(place);
}

void UIUniverse::ShowTags(bool show) {
    for (size_t i = 0; i < listTag.size(); ++i) {
        // Tags past the last place are left over from an earlier, longer reply and stay off even
        // when tags are shown.
        if (show && i < tagPlaces.size()) listTag[i]->object->SetActive(true);
        else listTag[i]->SetDisable();
    }
}
