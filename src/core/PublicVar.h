// Settings and state that the whole client shares.
#pragma once

#include <array>

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"
#include "shared/Version.h"

struct PackageShopItem;

class PublicVar : public Component {
public:
    static constexpr int APP_VERSION = kAppVersion, APP_OS = kAppSystem;
    static constexpr float mapSizeW = 3840, mapSizeH = 3840, mapHalfSizeW = 1920, mapHalfSizeH = 1920;
    static constexpr float originMapW = 1280, originMapH = 720;
    static constexpr float addMapSizeToShipSizeX = 120, addMapSizeToShipSizeY = 60;
    static constexpr float fPowerSuplyRange = 10;  // cells
    static constexpr int nMaxItemSlotNum = 3;      // equipment slots of a part
    static constexpr int acidIgnoreLaserTick = 3;  // laser hits for one more stack of acid

    inline static bool bQAMode = false, bAbleQA = false, bSuperUser = false;
    // The code that unlocks the QA server; a setting. Without one nothing unlocks it.
    static const std::string& QA_PASSWARD();

    inline static int SERVER_VERSION = 0;
    inline static std::string NEXT_SCENE;  // where the loading screen goes on to
    inline static float marginUIX = 0, marginUIY = 0;
    inline static Vec3 v3MainCameraPos{0};
    inline static float mainCameraSize = 0;               // 0: nothing saved
    inline static int gridWidth = 200, gridHeight = 200;  // cells; 68 by 68 in play
    inline static int nBattleObjectid = 0;
    inline static bool bDontMoveBattleCameara = false, bDontZoomBattleCameara = false, bContinueMissile = true;
    inline static int tutoIdx = -1;  // the tutorial's present step
    inline static int lastAdRwdFoodNum = 0, lastAdRwdIronNum = 0, lastAdRwdCoreNum = 0, lastAdRwdUraniumNum = 0,
                      lastAdRwdItemCNum = 0;
    inline static float broken_per = 0.1f;
    inline static int myPvpFlag = 0, is_medal_pvp_able_me = 0;
    inline static bool bShowWorldQuest = true;
    inline static std::string lastTips;
    inline static int lastLoaingImage = 0;

    static constexpr Colour colorPerfectShiled{1, 1, 1, 0.5f}, colorShield{0.20784314f, 0.88235295f, 0.88235295f, 1};
    static constexpr Colour colorPerfectShiledBomb = colorShield, colorShieldBomb{1, 1, 1, 1};
    // Labels show the loud ones in softer shades: Colour::AsInk.
    static constexpr Colour colorDefaultWhite{1, 0.9843137f, 0.9372549f, 1},
        colorRed{0.96862745f, 0.21176471f, 0.36078432f, 1};
    static constexpr Colour colorMyship{1, 0.92156863f, 0.015686275f, 1}, colorLegend{1, 0, 0, 1};
    static constexpr Colour colorQuestShip{0.7176471f, 0.4627451f, 0.87058824f, 1}, colorWantedShip = colorQuestShip,
                                                                                    colorGoldGobrin = colorQuestShip;
    static constexpr Colour colorFoodText{1, 0.5f, 0, 1}, colorIronText{0.73333335f, 0.73333335f, 0.73333335f, 1};
    static constexpr Colour colorCoreText{1, 1, 1, 1}, colorUraniumText{0, 1, 0, 1};
    static constexpr Colour colorEquipRankC{1, 0.98f, 0.93f, 1}, colorEquipRankB{0.34f, 0.34f, 0.63f, 1};
    static constexpr Colour colorEquipRankA{0.98f, 0.95f, 0.24f, 1}, colorEquipRankS{0.94f, 0.46f, 0.17f, 1};
    static constexpr Colour colorCritical{1, 0.5f, 0.5f, 1};

    // Text keys by id, and the counts of decorative objects on the map of each sector.
    static const OrderedMap<int, std::string>& dicSkillName();
    static const OrderedMap<int, std::string>& dicSkillDesc();
    static const OrderedMap<int, std::string>& dicSectorName();
    static const OrderedMap<int, std::string>& dicSectorDescription();
    static const OrderedMap<int, std::string>& dicNpcTypeName();
    static const OrderedMap<int, std::array<int, 6>>& dicSectorDummy();
    static const std::array<std::string, 14>& arrTips();
    static const std::array<std::string, 7>& arrTierName();
    // What the package shop shows, by product; filled when the object that carries this is created.
    inline static OrderedMap<std::string, Shared<PackageShopItem>> dicPackageItem;

    void OnCreate() override;
};
