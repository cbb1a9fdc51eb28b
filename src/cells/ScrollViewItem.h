// The one cell behind the lists of a dozen panels. A panel copies it from its own layout and fills it with the setter
// for its kind of row. A layout names only the slots that its setters use; assets/README.md lists the ready-made ones.
//
// A cell sends no request: taps go back through the callback that it was given. Where a table has no row for what it
// should show, it stays blank. Its sources are named after the topics below.
#pragma once

#include "core/Action.h"
#include "core/widgets/ResTextList.h"
#include "shared/Records.h"

class InterceptorController;
class PartsController;
class PopDiscount;
class ScrollViewPackage;
class TextGrid;
struct BattleLog;
struct BpShopItem;
struct BrokenParts;
struct ItctYou;
struct LUTItct;
struct LUTResShop;
struct LeaguePvp;
struct LegendaryDeath;
struct LegendarySlayer;
struct Mail;
struct PackageShopItem;
struct Rumor;
struct ShipOfOther;
struct TestCollection;
struct UraniumShopItem;

// The plates of `spriteMaskBgs`.
enum class EMaskbg { eDefault, eYellow, eGray, eWhite, eBlueprint, eUranium, eUpgradeItem = eYellow };

class ScrollViewItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    ScrollViewItem();

    // Slots of the layout
    OptionalRef<Button> btnItem, btn2;
    const Sprite *selectSprite = nullptr, *unselectSprite = nullptr;  // of btnItem
    OptionalRef<Label> txtName, txtDescription, txtSub, txtPercentage;
    OptionalRef<Label> txtCostValue1, txtCostValue2, txtCostValue3;  // prices, or further lines of text
    OptionalRef<Image> stIcon, ndIcon, rdIcon;                       // their icons, or further pictures
    OptionalRef<Image> imgIcon, imgIcon2;                            // a part, and a mark on it
    OptionalRef<Image> imgSlider;                                    // a bar, or the main picture of what is no part
    OptionalRef<Rect> m_img_mask;                                    // the field behind a part; holds a legend's ship
    OptionalRef<Image> imgMaskBg;                                    // a plate in the background
    List<const Sprite*> spriteMaskBgs;
    OptionalRef<Object> obj1, obj2;  // groups that only some rows show
    OptionalRef<Object> objNewMark;
    List<OptionalRef<Image>> arrImgBpSet;  // the six blueprints of a set
    List<OptionalRef<Label>> arrTxtBpCount, arrTxtBpNumber;
    OptionalRef<Image> imgPrefabs;  // the pattern of one part of a legend's ship
    OptionalRef<Image> imgNoGray;   // these two keep their colour in a grey cell
    OptionalRef<Label> txtNoGray;
    OptionalRef<Object> objPackPrice, objPackDisPrice;
    OptionalRef<Label> txtRichOriginal, txtRichDis;
    OptionalRef<PopDiscount> popDiscount;
    OptionalRef<Object> objContents;  // all that is drawn; in a long list it is hidden while the row is out of sight

    // Gathered from the layout
    Ref<Rect> m_rect;
    List<Ref<Image>> listimgs;
    List<Ref<Label>> txts;
    List<Ref<TextGrid>> textGrids;
    List<Ref<ScrollViewPackage>> arrPackage;  // one for each kind of package

    // What it shows
    Shared<GeneralLUTParts> generalLut, cargoParts;
    Shared<LUTItct> m_data_Interceptor;
    Shared<BrokenParts> brokenParts;
    Shared<Parts> partsData;
    List<Shared<Parts>> duplicateParts;  // the equal parts that a row of the hold stands for, oldest first
    Ref<PartsController> equipPartsController;
    ResTextList resTextList;
    int count = 0;
    bool bNewMark = false;
    Action btnAction;  // the notice that a craft's row gives in place of an order, if any

    // What all rows share (ScrollViewItem.cpp)
    void UnSelectItem();
    void SetItem(Shared<GeneralLUTParts> lut, Action callback);
    void SetItem(const Shared<Parts>& data, Action callback);
    void SetItemItct(Shared<LUTItct> lut, Action callback);
    void SetGrayScale(Action func, bool grayTxt);  // a tap then calls `func`, or nothing
    void UnSetGrayScale(bool grayTxt);
    void SetAlpha(float val);
    void SetSprite(const std::string& flag);
    Ref<Rect> GetRect();
    void SetTextGrid();
    static void StudyPartNeedNotice();
    static void ItctPopuplationMaxNotice();

    // Parts to build, repair, stow and equip (ScrollViewItemParts.cpp)
    void SetConstructItem(Shared<GeneralLUTParts> lut, Action callback);
    void SetGrayScaleConstruct(Action func = {});
    void UnSetGrayScaleConstruct();
    void SetRepairQueueItem(const Shared<BrokenParts>& parts, Action callback);
    void SetBrokenItem(Shared<BrokenParts> parts, Action callback);
    void SetUpgradeItem(Shared<GeneralLUTParts> lut, Action callback);
    void SetCargo(int kind, int level, Shared<Parts> data, Action callback);
    void AddDuplicateparts(Shared<Parts> p);
    Shared<Parts> GetDuplicateParts();  // takes the oldest off the stack; the count on the row stays
    void SetEquipParts(Ref<PartsController> parts, const List<Shared<MyItem>>& myItem, Action callback);
    void SelectPartsOnEquipManagement();
    void UnSelectPartsOnEquipManagement();

    // Interceptors (ScrollViewItemCraft.cpp)
    void SetItctQueue(const Shared<PdItct>& lut, Action callback);
    void SetItctQueueCount(int number);
    // Holding the row repeats the callback every `delayTime` seconds.
    void SetItct(Shared<LUTItct> lut, const Shared<GeneralLUTParts>& gp, Action callback, float delayTime);
    void CheckProductItct();
    void SetItctStrg(int kind_itct, Action callback);
    void SetSectorBatched(const Shared<ItctYou>& item);
    void SetColonyBatched(int type, int level, Action callback);
    void SetColonyBatch(int type, int level, Action callback) { SetColonyBatched(type, level, std::move(callback)); }

    // The logbook (ScrollViewItemLogbook.cpp). Here and below a row that is given a list moves itself there.
    void SetBlackBox(Ref<Object> obj, const Shared<BlackBox>& data, Action callback);
    void SetBattleLog(Ref<Object> obj, const Shared<BattleLog>& data, Action callback);  // translates its names
    void SetMailBox(Ref<Object> obj, const Shared<Mail>& mail, Action callback);         // settles its time of deletion
    void SetLogBookRewardBtn(bool complete, bool getreward);
    void SetExpired();

    // What a battle cost and brought (ScrollViewItemResults.cpp)
    void SetLogbookBrokenParts(int kind_parts, int level, int durability);
    void SetLogbookBrokenItct(int kind_itct, int level, int number);
    void SetlogbookBrokenItct2(int kind, int lv, int cnt);
    // The part's record has taken the wear of the battle already.
    void SetResultBroken(Ref<PartsController> parts, Action callback);
    void SetResultBroken(Ref<Object> rect, Ref<InterceptorController> itct, Action callback, int number);
    void SetResultBroken(Ref<Object> rect, int kind_itct, int level, Action callback, int number);
    bool SetResultReward(Ref<Object> rect, const Shared<MyItem>& item, Action callback);  // false: an unknown item
    void SetResultReward(Ref<Object> rect, int itct_kind, int level, Action callback, int number);

    // The black market (ScrollViewItemShop.cpp)
    void SetPickItem(std::function<void(Ref<Button> button, int count)> callback, int number);
    void SetBpItem(Ref<Object> obj, const Shared<BpShopItem>& item, Action callback);
    void SetResItem(Ref<Object> obj, const Shared<LUTResShop>& item, Action callback);
    void SetUraItem(Ref<Object> obj, const Shared<UraniumShopItem>& item, Action callback);
    void SetPackageItem(Shared<PackageShopItem> item, Action callback, bool solodOut, bool bmpop);
    void SetRumorItem(Ref<Object> obj, Shared<Rumor> rumor, Action callback);
    void SetMyBluePrint(Ref<Object> rect, const Shared<MyItem>& item, Action callback);
    void SetMyBluePrintCount(int number);
    void SetCollection(Ref<Object>, const TestCollection&, Action) {}  // The collection book fills its cells itself.

    // Legend ships, by their rank from 1 (ScrollViewItemLegends.cpp)
    void SetLegendItem(Ref<Object> obj, const Shared<LeaguePvp>& data, int rank, Action callback);
    void SetLegendItem(Ref<Object> obj, const Shared<LegendaryDeath>& data, int rank, Action callback);
    void SetLegendItem(Ref<Object> obj, const Shared<LegendarySlayer>& data, int rank, Action callback);

    void OnCreate() override;
    void OnLateFrame() override;
    FIELDS(btnItem, btn2, selectSprite, unselectSprite, txtName, txtDescription, txtSub, txtPercentage, txtCostValue1,
           txtCostValue2, txtCostValue3, stIcon, ndIcon, rdIcon, imgIcon, imgIcon2, imgSlider, m_img_mask, imgMaskBg,
           spriteMaskBgs, obj1, obj2, objNewMark, arrImgBpSet, arrTxtBpCount, arrTxtBpNumber, imgPrefabs, imgNoGray,
           txtNoGray, objPackPrice, objPackDisPrice, txtRichOriginal, txtRichDis, popDiscount, objContents)

    // Nothing calls these at present.
    static void BluePrintLackNotice();
    static void CCLevelLackNotice();
    static void PartsPowerLackNotice();
    static void PartsLimitBuildNumNotice();
    static void MaxRobotNotice();
    bool IsGrayScaleConstruct() const { return imgIcon->grey; }
    void SetBattleLog(const std::string& path, const std::string& title, const std::string& contents,
                      const std::string& progress, const std::string& time);
    void SelectItem();
    void SetLanguage(int lan, const std::string& str, Action callback);
    int GetCount() const { return count; }
    void SetConstructItemUnAble(const std::string& str);
    Shared<GeneralLUTParts> GetCargoParts() const { return cargoParts; }
    void SetBlackBox(const std::string& path, const std::string& title, const std::string& contents,
                     const std::string& progress, const std::string& time);
    void SetMailBox(const std::string& path, const std::string& title, const std::string& contents,
                    const std::string& progress, const std::string& time);

private:
    Action orderCraft;  // what a craft's row does while the craft can be made
    float orderDelay = 0;
    std::optional<Vec2> shipHome;  // where the layout put a legend's ship
    List<std::pair<Ref<Label>, Colour>> coloursBeforeGrey;
    bool gathered = false, laidOut = false, blank = false;

    static const Sprite* PictureAt(const ResManager::Pictures& pictures, int index);  // none beyond the list
    void Gather();
    void BeginFill(Action callback);
    void Enter(const Ref<Object>& list, Action callback);
    void ShowBlank();
    void ShowPartName(const GeneralLUTParts& row, const std::string& name);
    void ShowCosts(std::initializer_list<Cost> costs, int slots);  // those above 0, as far as there are slots
    void ShowNewMark(bool shown);
    void ShowPlate(EMaskbg plate);
    bool IsNearView() const;

    bool ShowBlueprints(const GeneralLUTParts& row);
    bool ShowRequirements(const GeneralLUTParts& row);
    bool ShowRoom(const GeneralLUTParts& row, const GeneralLUTParts& centre);
    void ShowCraftOfStudy(int kind_itct, Action callback);
    void ShowLogbookLines(bool battle);
    void ShowFace(int number);
    void ShowLeague(int tier);
    void ShowMailTime(Mail& mail);
    void ColourLogbookRow(Colour reward, Colour lines);
    void ShowDurability(int durability);
    void ShowReward(const Sprite* picture, const std::string& name, const std::string& amount, bool blueprint);
    void ShowProduct(EResType type, int picture, EMaskbg plate, EFontMat outline);
    void ShowPackagePrices(const PackageShopItem& item, int discount);  // 0: at its plain price
    void ShowPackageState(bool buyable, const Ref<ScrollViewPackage>& layout, Action callback);
    void ShowDiscountEvent(bool running, const std::string& end);
    void EnableButton(bool enabled);
    void ShowLegend(const ShipOfOther& ship, int rank, const std::string& title, Colour colour,
                    const std::string& description);
    void DrawShip(const List<Shared<Parts>>& parts);
};
