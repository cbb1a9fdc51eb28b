// What the player owns, at the top of the screen. The numbers count towards their new values, and a tap leads to the
// shop that sells more. Over a panel it takes less room.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/Records.h"

class UIResouceInfoPanel : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> m_txt_uranium, m_txt_core, m_txt_iron, m_txt_food, m_txt_maxiron, m_txt_maxfood;
    OptionalRef<Label> m_txt_can, m_txt_cap, m_txt_card;  // what the Collector takes: items 602, 601 and 603
    Ref<Image> m_img_foodfill, m_img_ironfill;
    Ref<Button> btnUran, btnCore, btnFood, btnIron;
    bool docked = false;  // lies in the title strip of a panel
    Vec2 home{0}, dock{0};
    float dockScale = 1;

    int64_t lastfood = 0, lastiron = 0, lastcore = 0, lasturanium = 0, lastcan = 0, lastbottle = 0,
            lastcard = 0;  // where they count to
    int64_t nowfood = 0, nowiron = 0, nowcore = 0, nowuranium = 0, nowcan = 0, nowbottle = 0, nowcard = 0;  // as shown
    int64_t maxfood = 0, maxiron = 0;
    float lastfoodrate = 1, lastironrate = 1;
    bool bLoad = false;  // nothing counts before there is something to show
    Shared<MyItem> myItemCap, myItemCan, myItemCard;

    void Init();
    void ShowResInfo();  // the player's stocks
    void GetCollectorRes();
    void GetMyItem();
    void InitLocal();
    void OnResBtn(int button);  // 0 uranium, 1 core, 2 food, 3 iron

    void OnLateFrame() override;
    FIELDS(m_txt_uranium, m_txt_core, m_txt_iron, m_txt_food, m_txt_maxiron, m_txt_maxfood, m_txt_can, m_txt_cap,
           m_txt_card, m_img_foodfill, m_img_ironfill, btnUran, btnCore, btnFood, btnIron, docked, home, dock,
           dockScale)

    // Nothing calls these at present.
    void ShowResInfo(int64_t food, int64_t iron, int64_t core, int64_t uranium);
    void ShowResCollectionInfo() { GetCollectorRes(); }
    void SetMyCollectorInfo();

private:
    float time = 0;
    bool lies = false;  // as `docked` says
    void CountOn();
    void ShowMaxima(int64_t food, int64_t iron);
    void Dock();
};
