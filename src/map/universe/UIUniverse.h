// The map of all sectors. Tags tell what lies in each; a tap zooms onto a sector and offers the flight there.
#pragma once

#include "core/widgets/ResTextList.h"
#include "core/widgets/UIBase.h"

class Button;
class Image;
class Label;
class ScrollView;
class UIUniverseMiniMapIcon;
class UIUniverseSectorIcon;
class UniverseTag;
enum class EUniverseTag;
struct LUTDialog;
struct ReqUniverseOutput;
struct SectorMoveOutput;

class UIUniverse : public UIBase {
public:
    // The map (UIUniverse.cpp)
    Ref<Rect> rectContents, rectMap;
    Ref<ScrollView> scrollRect;
    List<Ref<UIUniverseSectorIcon>> sector;  // Sector n is at index n - 1.
    List<Ref<Image>> imglines, imgDecos;
    List<Ref<Rect>> rectBg;  // Three layers that grow less than the map.
    List<Ref<UniverseTag>> listTag;
    Ref<Button> btnPreSector, btnTitleBack;
    float currentScale = 4, maxScale = 3, minScale = 1.5f;
    float zoomSpeed = 0.005f;      // For each pixel by which two fingers part.
    float showSectorNameZoom = 2;  // Names are shown above this zoom.
    float animationTime = 1;       // Seconds.
    bool zoomed = false;           // A pinch goes on.
    int showSectorId = -1;         // The sector to select once the screen has opened.

    void Init();  // Before every opening.
    void SetUniverseInfo(ReqUniverseOutput& output);
    void InitLocalSectorName();
    void StartMoveToSector();  // Swoops down on the player's sector.
    void Zoom(float increment);
    void OverZoom2(float scale);
    Vec2 GetPosionWOnScroll(Vec2 pixels) const;
    void SetObejctScale();
    void OnPreSector();

    // One sector, and the flight there (UIUniverseFlight.cpp)
    Ref<Rect> rectDetailView, rectCostIcon;
    Ref<Button> btnBack, btnEntrance;
    Ref<Label> txtSelectedName, txtDescription, txtCostValue, txtOccupancyReady;
    Ref<Image> imgCostIcon;
    List<Ref<UIUniverseMiniMapIcon>> uiMiniIcons;
    ResTextList resTextList;
    int selectSector = 0;
    bool bDetailMode = false;

    void SelectSector(int id);
    void OnDetailModeOff();
    void ChangeButtonForDetail(bool bshow);
    static void SetChildImgeCrossAlpha(Object& parent, float alpha, float seconds);
    void OnEntrance();
    void RealEntrance(bool uraniumMove, bool isFreeMove);

    // The first flight is guided to the second sector, and free.
    bool bUniverseEventEnter = false;
    Vec2 v2EventPos{0};
    float toEventZoom = 1;
    List<Shared<LUTDialog>> lutUniverseEventDialog;
    std::array<Vec2, 4> arrV2LogbookNotice{};  // Where its notices stand; (0, 0) is the middle.

    void SetUniverseEventEnter();
    void ShowNoticeText(int shownIndex);
    void UniverseEvent1();
    void UniverseEvent2();
    void UniverseEvent3();

    UIUniverse();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void RefreshPanel() override { resTextList.Refresh(); }
    void OnFrame() override;
    void OnLateFrame() override;
    FIELDS(rectContents, rectMap, scrollRect, sector, imglines, imgDecos, rectBg, btnPreSector, btnTitleBack, minScale,
           showSectorNameZoom, animationTime, rectDetailView, rectCostIcon, btnBack, btnEntrance, txtSelectedName,
           txtDescription, txtCostValue, txtOccupancyReady, imgCostIcon, uiMiniIcons)

    // Nothing calls these at present.
    void OverZoom(float increment) { OverZoom2(currentScale + increment); }
    float GetCurrentScale() const { return currentScale; }
    int GetShowSectorId() const { return showSectorId; }
    void SetShowSectorId(int id) { showSectorId = id; }

private:
    struct TagPlace {
        Vec2 sector, offset;
    };
    List<TagPlace> tagPlaces;  // Of the tags in use, which are the first of the pool.
    void PlaceTagsOf(UIUniverseSectorIcon& icon, ReqUniverseOutput& output);
    void AddTag(EUniverseTag eTag, const std::string& strTag, UIUniverseSectorIcon& icon);
    void ShowTags(bool show);
    Routine EndOpenAnimation();
    Routine StartUniversAndMoveMySector(int index);

    int levelOfPrices = -1;  // the command centre's when they came, since they rise with it; -1 after a flight
    bool PricesAreKnown() const;
    void AskForPrices();
    void ShowCost(const UIUniverseSectorIcon& icon);
    void FadeAllButSector(int keptId, float alpha);
    Routine MoveAndZoom(int index);
    void ArriveIn(int id_sector, const SectorMoveOutput& stocks);
    void Leave();
};
