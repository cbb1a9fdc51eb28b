// The home screen's own buttons: the way out to the sector, the menu that unfolds beside it, and above them the gauges
// of the ship. The server decides which entries the menu has.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class ShipData;

class UIMainPanel : public UIBase {
public:
    using ShowAnimationButtonDel = std::function<void(int id_event)>;

    Ref<Object> m_panel_bottom;
    Ref<Button> m_btn_adventure, m_btn_menu, m_btn_cargo, m_btn_itct, m_btn_construction, m_btn_blackmarket,
        m_btn_inventory, m_btn_equip, m_btn_guild;
    Ref<Rect> m_rect_buttonsbox, m_rect_buttons;  // the first one unfolds to the width of the second
    Ref<Rect> imgEndMenu;                         // follows its right edge
    Ref<Image> m_img_hp, m_img_sp, m_img_ap;
    Ref<Label> m_txt_hp, m_txt_sp, m_txt_dps;
    Ref<Label> mTxtName;
    Ref<Object> objPlayer;  // below her name, as long as it stands there: flag and level
    Ref<Image> imgFlag, imgLevel;
    Ref<Label> txtLevel;
    Ref<Button> btnShip, btnLegendShipBack;
    Ref<Label> txtAllPower;  // how much of the ship's population its parts take
    Ref<Object> objAllPower;
    OptionalRef<Label> txtAllPowerCargo;  // the same in the hold
    OptionalRef<Object> objAllPowerCargo;

    // The numbers beside the gauges as they are shown, and those to which they count up or down
    int totalhp = 0, totalsp = 0, totaldp = 0, maxhp = 0, maxsp = 0, maxdp = 0;
    int lasttotalhp = 0, lasttotalsp = 0, lasttotaldp = 0, lastmaxhp = 0, lastmaxsp = 0, lastmaxdp = 0;
    bool bshowBlackmarket = false, bshowConstruction = false, bshowInterceptor = false, bshowCargo = false,
         bshowInventory = false, bshowEquip = false, bshowGuild = false;
    bool changeMenu = true;  // the entries are laid out before the menu opens again

    void Init();
    void RefreshStatus();

    // The menu and its entries
    void ResizeMenu();
    void SetMenu(bool black, bool construntion, bool interceptor, bool cargo, bool inventory, bool equip, bool guild);
    void ShowMenu();
    void HideMenu();

    void OnAdventure();
    void OnCargo(bool);
    void OnInterceptor();
    void OnConstruction();
    void OnBlackMarket();
    void OnInventory();
    void OnEquip();
    void OnGuild();

    void ShowGageInfo(Shared<ShipData> ship);
    void ShowGageInfoAnotherShip(Shared<ShipData> ship);
    // The owner of the ship that is shown; without a name the player herself.
    void SetProfileName(const std::string& name);
    void InitLocal();  // after a change of the language

    // A new entry introduces itself: 1 black market, 2 construction, 3 interceptors, 4 hold, 5 inventory, 6 equipment.
    // The screen can't be touched meanwhile.
    void SetShowAnimationButton(int id_event, int idxBtn, ShowAnimationButtonDel del);
    void EndShowAnimationButton();
    void EndShowAnimationButton2();  // without telling
    // The blocker over the screen was hidden: whoever waited for the introduction goes on.
    void CheckCantTouchImage();

    void SetVisibleLegendShip(bool show);
    void SetVisivleBottom(bool show);
    void CloseMain(Action end);
    void ShowMain(Action end);

    // A button appears out of nothing, blinking. Also for the buttons at the sides.
    static Routine Blink(Ref<CanvasGroup> button);

    void OnLateFrame() override;
    void OnDisable() override;
    FIELDS(m_panel_bottom, m_btn_adventure, m_btn_menu, m_btn_cargo, m_btn_itct, m_btn_construction, m_btn_blackmarket,
           m_btn_inventory, m_btn_equip, m_btn_guild, m_rect_buttonsbox, m_rect_buttons, imgEndMenu, m_img_hp, m_img_sp,
           m_img_ap, m_txt_hp, m_txt_sp, m_txt_dps, mTxtName, objPlayer, imgFlag, imgLevel, txtLevel, btnShip,
           btnLegendShipBack, txtAllPower, txtAllPowerCargo, objAllPower, objAllPowerCargo)

    // Nothing calls these at present.
    void ShowBlackBoxMenu(bool show) { Change(bshowBlackmarket, show); }
    void ShowconstructionMenu(bool show) { Change(bshowConstruction, show); }
    void ShowInterceptorMenu(bool show) { Change(bshowInterceptor, show); }
    void ShowCargoMenu(bool show) { Change(bshowCargo, show); }
    void ShowInventoryMenu(bool show) { Change(bshowInventory, show); }
    void ShowEquipMenu(bool show) { Change(bshowEquip, show); }
    void ShowGuildMenu(bool show) { Change(bshowGuild, show); }
    void OnCollection();

private:
    ShowAnimationButtonDel showAnimationButtonDel;
    int showAnimationButtonIdx = 0, idEventButtonShowAnimation = 0;
    bool menuOpen = false;  // or opening
    float time = 0;         // since the counting numbers last paused

    void Change(bool& entry, bool show) {
        entry = show;
        changeMenu = true;
    }
    void ReadEntries();
    void BindMenuButton(bool open);
    void WidenMenu(float width);
    void CountTo(ShipData& ship);
    void CountOn();
    void ShowPlayer();
    void ShowPopulation(int now, int max, bool shown);
    Routine MainSliderOpen();
    Routine MainSliderClose();
    Routine CoSlide(float width);
};
