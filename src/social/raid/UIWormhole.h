// Where the player faces the boss of a raid before she attacks it: its picture, which she can zoom, its totals and
// strengths, her tickets, and one button that attacks or, while another member is fighting, looks again.
//
// Sources: UIWormhole.cpp (what is shown), UIWormholeTotals.cpp, UIWormholeAttack.cpp.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class PartsController2DIcon;
class SubUISectorSideInfoRight;
struct NxRaidInfo;
struct NxRaidTicket;
struct Parts;
struct ReqRaidMonsterOutput;

class UIWormhole : public UIBase {
public:
    Ref<Image> imgLoading, imgBlockSectorTouch;
    Ref<Button> btnBack;
    Ref<SubUISectorSideInfoRight> subUIRight;
    Ref<Rect> rectShipContents, rectDetail;  // the boss's picture, and the room that it is fitted into
    Ref<Label> txtTicket;
    Ref<Button> btnInfo, btnAttack;
    Ref<Label> txtAttack, txtInfo, txtRef;
    Ref<Object> objDoAttack, objDoRef;          // the two faces of the button
    float mmmmmxscale = 1, mmmmmnscale = 0.1f;  // the limits of the zoom
    List<Ref<PartsController2DIcon>> listPartsController;
    // What the boss has left, and has when it is whole: hit points, shield points, damage a second.
    int nhp = 0, nsp = 0, ndp = 0, nhpmax = 0, nspmax = 0, ndpmax = 0;

    UIWormhole();
    void Init();
    // Also hands the boss's strengths to the coming battle.
    void SetRaidInfo(Shared<NxRaidInfo> info, Shared<ReqRaidMonsterOutput> op, Shared<NxRaidTicket> ticket,
                     int id_wave);
    // Works out the six totals, and writes into each record what its part has left.
    void CalStat(const List<Shared<Parts>>& parts);
    void ShowEquipItem();
    void HideEquipItem();
    void Zoom(float increment);
    void StartMyShipBattleEnterAnimation();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void OnFrame() override;
    void OnWheel(const Pointer& pointer) override;
    FIELDS(imgLoading, imgBlockSectorTouch, btnBack, subUIRight, rectShipContents, rectDetail, txtTicket, btnInfo,
           btnAttack, txtAttack, txtInfo, txtRef, objDoAttack, objDoRef, mmmmmxscale, mmmmmnscale)

private:
    Shared<NxRaidInfo> raidInfo;
    Shared<ReqRaidMonsterOutput> raidOutput;
    Shared<NxRaidTicket> my_ticket;
    int select_id_wave = 0;

    void CheckEnable();
    bool CanZoom() const;
    Routine CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts);
    Routine CoRotateLoading();
    Routine CoUnblock();

    void ChangeBtn(int is_battle);
    void CheckBoss(bool attack);
    void FetchBoss();
    void OnAttack();
    void CheckBrokenParts();
    void RealAttack();
    void ReduceRes();
    Routine CoEnterBattle();
};
