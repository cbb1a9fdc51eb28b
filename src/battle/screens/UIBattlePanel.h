// The HUD of a battle: hit points, shields and fire power of both ships, the time that is left, a launch button for
// each kind of craft, and the button that pauses and offers to give up.
#pragma once

#include <array>

#include "engine/templates/ClipPlayer.h"
#include "engine/widgets/Widgets.h"

class ShipData;

class UIBattlePanel : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgMyhp, imgMysp, imgMydps, imgEnemyhp, imgEnemysp, imgEnemydps;
    Ref<Label> txtMyhp, txtMysp, txtMyap, txtEnemyhp, txtEnemysp, txtEnemyap;
    Ref<Label> m_txt_timter;
    List<Ref<Button>> btnInterceptor;  // by kind of craft; the parent of each is its group
    List<Ref<Image>> imgItctBtnline;   // between the groups; the parent of the first holds them all
    List<Ref<Label>> txtInterceptor;
    List<Ref<Image>> imgItctIcon;
    Ref<Button> btnPause;
    Ref<ClipPlayer> myGauges;  // They shake when a part of the player's is lost.

    bool bInit = false;         // the maxima are fixed
    bool bCallItctAble = true;  // false for a moment after each press of a launch button
    int lastMyHp = 0, lastEmHp = 0, lastMyMaxHP = 0, lastEmMaxHP = 0;
    std::array<int, 3> typecount{}, typemaxcount{}, destroyItctCount{};  // craft in the hangar, at the start, and lost

    void Init();
    void RefreshTotalHpSpDps(ShipData& sd);
    void SetTimer(int remindtime);
    using Component::OnPause;
    void OnPause();        // stops the time and asks whether to give up
    void CloseQuestion();  // the battle has ended without an answer
    void CallItct(int idxItctUI);
    void SetItctBtnGrayScale();  // the hangar is destroyed or without power
    void DestroyMyInterceptor(int kind);

    void OnEnable() override;
    FIELDS(imgMyhp, imgMysp, imgMydps, imgEnemyhp, imgEnemysp, imgEnemydps, txtMyhp, txtMysp, txtMyap, txtEnemyhp,
           txtEnemysp, txtEnemyap, m_txt_timter, btnInterceptor, imgItctBtnline, txtInterceptor, imgItctIcon, btnPause,
           myGauges)

    // Nothing calls these at present.

    // Eases a bar one step towards a value.
    static void FillAmountImage(Image& image, float value);
    // Sums by the tables alone, whatever has happened to the parts.
    static int GetPartsHp(const ShipData& ship) { return GetPartsMaxHp(ship); }
    static int GetPartsMaxHp(const ShipData& ship);
    static int GetPartsDps(const ShipData& ship);  // without wrecks
    static int GetPartsMaxDps(const ShipData& ship);
    static int GetPartsSp() { return 0; }  // shields are counted by the ship
    static int GetPartsMaxSp() { return 0; }

private:
    bool bAsking = false;  // the question whether to give up is open, or waits for its turn
    void SettingItctBtns();
    void UpdateInterceptorNum(int idxItctUI);
    Routine CoFixedUpdate();
    Routine CallItctTimerCor();
};
