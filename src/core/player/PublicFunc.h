// The helpers that all screens share: moves between screens, settings, marks, the inventory, prices, offers, names,
// signing in, adverts and reminders. Its sources are named after these topics.
#pragma once

#include "core/Action.h"
#include "core/MonoSingleton.h"
#include "engine/services/Adverts.h"
#include "engine/services/SignIn.h"
#include "shared/Records.h"

class Component;
class JsonObject;
class PartsController;
class ScreenLoad;
struct BrokenParts;
struct CSkillParts;
struct FormationInfo;
struct GeneralLUTParts;
struct LUTBpSet;
struct LUTItemMix;
struct PackageShopItem;

enum class EBMPop { eCCLv2 = 1, eLessCClass, eLessPD, eLessCore, eLessUra, eLessJet };
enum class ELoginType {
    none = 0,
    google = 1,
    facebook = 2,
    gamecenter = 3,
    gpgs = 4,
    apple = 5,
    guest = 100,
    wayfar = 101
};

class PublicFunc : public MonoSingleton<PublicFunc> {
public:
    // Life cycle and small services
    bool bSendLoginMsg = false;
    float fLegendShipScale = 0.25f;
    int revenge_id = 0, revenge_user = 0;

    void OnStart() override;
    void OnEnable() override;
    std::string GetUUID();  // names this device
    // Asks with two buttons as soon as no other popup is open; to be started as a routine.
    Routine ShowBaseSelectPop(std::string msg, Action ok, Action no);
    bool LoginGameAndChatStart();  // true once in a run
    std::string GetUserDefaultName();
    bool CheckDefaultName(const std::string& name);
    void CheckLevelAchievement();
    void ShowAchievement();
    void AnalyticsCustomLog(const std::string& event, const std::string& value);
    void AnalyticsCustomLog(const std::string& event, const JsonObject& fields);
    void RTSetTop(Ref<Rect> rect, float top);
    void RTSetBottom(Ref<Rect> rect, float bottom);

    // Moves between screens, and the battle flag
    bool bBattleIng = false;  // a battle lies on top of the game screen
    Shared<ScreenLoad> MoveScene(const std::string& sceneName, bool bLoadingScene);  // none through the loading screen
    Shared<ScreenLoad> ReLoadScene();
    Shared<ScreenLoad> AddScene(const std::string& sceneName);
    void UnloadScene(const std::string& sceneName);
    bool IsBattleIng() const { return bBattleIng; }

    // Settings and the state of signing in
    bool bPlayAnimation = true;
    bool GetUseMusic();
    void SetUseMusic(bool on);
    bool GetUseEffectSound();
    void SetUseEffectSound(bool on);
    bool GetUsePush();
    void SetUsePush(bool on);
    bool GetAgreeTermsOfService();
    void SetAgreeTermsOfService(bool on);
    bool GetAgreePrivacyPolicy();
    void SetAgreePrivacyPolicy(bool on);
    void SetOpenModalPop(bool on);
    int GetLanguage() { return ChosenLanguage(); }
    // By its number in kLanguages (shared/Languages.h): the player's choice, or else her device's.
    static int ChosenLanguage();
    void SetLanguage(int language);
    std::string GetUserServer();  // "AS", "US", "QA", or nothing before the choice
    void SetUserServer(const std::string& server);
    void SetAbleQAMode(bool on);
    bool GetlangDisplay(int language);
    void SetLangDisplay(int language, bool on);
    int GetPreLoginType();
    void SetLoginType(int type);
    std::string GetPreLoginID();
    void SetLoginID(const std::string& id);
    bool GetLogOutState();
    void SetLogOutState(bool loggedOut);
    std::string GetFaceBookId();
    std::string GetFaceBookEmail();
    std::string GetAppleEmail();
    std::string GetAppleName();
    void SetUserAttendTime();
    void ResetUserAttendTime();

    // Red dots
    bool bbppicknewmark = true, brichnewmark = true;
    bool CheckPartsNewMark(int kind);  // 0: any kind
    void ShowPartsNewMark(int kind);
    void RemovePartsNewMark(int kind);
    bool CheckITCTNewMark(int kind);  // 0: any kind
    void ShowITCTNewMark(int kind);
    void RemoveITCTNewMark(int kind);
    bool CheckEquipCraftNewMark(const List<int>& ids);
    void SetEquipCraftNewMark(const List<int>& ids);
    bool CheckArrestNewMark(int id);
    void SetArrestNewMark(int id);
    bool CheckSpecialNewMark();
    void SetSpecialNewMark();
    bool CheckBPPickNewMark();
    void SetBPPickNewMark();
    bool CheckRichNewMark();
    void SetRichNewMark();
    void ReSetNewMarkWithCCUpgrade(const GeneralLUTParts& row);

    // Signing in with an outside account. A result without a value means that the account was signed in already or
    // that the provider could not be started.
    using FacebookDone = std::function<void(const std::optional<SignIn::Result>& result)>;
    bool bLoginedGoogle = false, bLoginedGPGS = false, bLoginedFaceBook = false;
    std::string googleUserID, googleUserGmail;
    void LoginGoogle(std::function<void(bool)> done);
    std::string GetGoogldMail();
    void LogOutGoogle();
    void LoginGPGS(std::function<void(bool)> done);
    void LoginGPGS2();
    std::string GetGPGSID();
    std::string GetGPGSEmail();
    void LogOutGPGS();
    void LoginFaceBook(FacebookDone done);
    void SetFaceBookID(const std::string& id, Action done = {});
    void LogOutFaceBook();
    void LogOutApple() {}  // does nothing
    // The player of the platform's own games service.
    std::string GetGameCenterEmail();
    std::string GetEmail();  // the label of the linked account

    // Rewarded adverts: the first network, and the second as its fallback
    using ADMobADCloseDel = std::function<void(bool bSuccess)>;
    using ShowResultDel = std::function<void(int result)>;  // 0 failed, 1 skipped, 2 finished
    ADMobADCloseDel adMobADCloseDel;
    bool IsAbleAdMobAd();
    void ShowADMobAd();
    bool IsAbleShowLutcAd();
    void ShowLutcAd(ShowResultDel done);

    // Reminders while the game is closed; times in seconds
    void SetNotificationPartsConstruct(int id, int64_t afterTime);
    void SetNotificationPartsUpgrade(int id, int64_t afterTime);
    void SetNotificationPartsRepair(int64_t afterTime);
    void SetNotificationItctConstruct(int64_t afterTime);
    void SetNotificationEquipCreate(int id_item, int64_t afterTime);
    void CancelNotificationPartsConstruct(int id);
    void CancelNotificationPartsUpgrade(int id);
    void CancelNotificationPartsRepair();
    void CancelNotificationItctConstruct();
    void CancelNotificationEquipCreate(int id_item);
    void DismissAllDisplayedNotifications();
    // Whoever logs in hears nothing of what another player of this device has under way.
    void ForgetNotificationsOfOthers();

    // Prices and values
    int GetUraniumFromRes(int64_t amount);
    int GetUraniumFromTime(int64_t seconds, bool free);
    void GetRepairValue(int ccLevel, const BrokenParts& part, int& food, int& iron, int& sec);
    void GetRepairValue(int ccLevel, const BrokenParts& part, int& food, int& iron);
    int GetHPGeneralParts(const GeneralLUTParts& row, int addHp, float addHpPer, float legendHp);
    int GetDPS(const GeneralLUTParts& row, float equipAddDamagePer, float equipDecMissileDelay);
    int GetDPS(const PartsController& part);
    int GetDPS(const PartsController& part, float& per, float& del);
    // The ship that a player's rank among all players gives her.
    enum class ELegendShip { None, Destroyer, BloodShip, PainShip };
    static ELegendShip GetLegendShip(int rank);
    // Its bonuses: 1.1 is 10 % more.
    void CheckLegendParts(int rank, float& addDam, float& addHp);
    void GetGradeAndGradeLv(int tier, int& grade, int& gradelv);

    // The inventory: one record for each owned piece of equipment, one stack for each other kind
    List<Shared<MyItem>> listMyItem;
    void SetMyItem(const List<Shared<MyItem>>& items);
    void AddMyItem(const List<NewMyItem>& items);
    void AddMyItem(Shared<MyItem> item, bool refresh);
    void AddMyItem(int type, int count, bool refresh);
    void AddMyItem(const NewMyItem& item);
    void AddMyItem(const List<Shared<MyItem>>& items);
    void AddMyItem(const LUTBpSet& set);
    void DelMyItem(int type, int count, bool refresh);
    void DelMyItem(const List<NewMyItem>& items);
    void DelMyItem(const LUTBpSet& set);
    void DelMyItem(const List<int>& types, const List<int>& counts);
    void DelMyEquipItem(int id_item);
    void DelAndAddMyItem(const LUTItemMix& mix, int count);
    void AllEquipTakeOff();
    void SetMyItemOffNewMark();
    void RefreshMyItem();
    void RefreshMyBluePrintItem();
    void RefreshFormationMyEquipItem();
    bool IsEquipParts(const MyItem& item);
    Shared<MyItem> GetHaveItem(int type);
    Shared<MyItem> GetMyItem(int type) { return GetHaveItem(type); }
    Shared<MyItem> GetMyItemWhithId(int id_item);
    Shared<MyItem> GetMyEquipItem(int id_parts, int equip_order);
    List<Shared<MyItem>> GetMyItemList(const std::function<bool(const MyItem&)>& wanted);
    int GetMyInvenItemCount();
    static bool CheckAblePartsEquipSlot(int kind);
    static bool IsAbleCargoIn(int kind);    // true: it can NOT be moved into the hold
    static bool IsAbleSellParts(int kind);  // true: it can NOT be sold

    // The result of a battle against a player, kept until the server has it
    void SaveBattleResult(int type, const JsonObject& fields);
    // The first action runs when nothing is kept, the second when it has been sent again or can't be.
    void LoadBaatleResult(Action action1, Action action2);
    void DeleteLastBattleResuilt();

    // What the device's store asks for a product, in the player's money. Without a store the list stays empty.
    struct StorePrice {
        std::string local_price, local_nodc_price;  // the latter before any discount
    };
    OrderedMap<std::string, StorePrice> listInapp;
    std::string getLocalPrice(const std::string& pid) const;  // empty when it is not known
    // Whether anything can be bought for money. As long as not, packages stay on their pages and nothing leads there.
    bool SellsForMoney() const { return !listInapp.Empty(); }

    // Offers when something is short
    using OfferDel = std::function<void(bool buyable, Shared<PackageShopItem> package)>;
    bool CheckBMPop(EBMPop state, int count, const OfferDel& call);
    bool CheckNeedMoreUranium(int ura);
    bool OfferUranium(int ura);  // a package, while the player has less; false when there is none to buy
    void AskToBuyUranium();      // in the shop; without one she reads what is short
    bool CheckCanUseSkill(const Parts& part, const CSkillParts& skill);
    static bool IsUpgradeModule(int id_lut_item);
    bool CheckADViewCount(int& count);
    void AddAdViewCount();

    // Names, colours and descriptions
    std::string GetPvpFlagColor(int rank);
    void SetPvpColorAndName(int rank, std::string& name, Colour& col, std::string& descript);
    void SetPvpColorAndName2(int rank, int size, std::string& name, Colour& col, std::string& descript);
    void SetSlayerColorAndName(int rank, std::string& name, Colour& col, std::string& descript);
    std::string GetDescriptEquip(MyItem& item);
    std::string GetLocalizingChat(const std::string& text);
    // Puts a widget over an object of the world, or beside another widget.
    void MovetAtherObjectWithUI(Ref<Object> worldObject, Ref<Rect> element, float pivotx, float pivoty, float marginx,
                                float marginy);
    void MovetAtherObjectWithUI(Ref<Rect> beside, Ref<Rect> element, float pivotx, float pivoty, float marginx,
                                float marginy);

    // Notices that wait for their turn
    List<NoticePopMsg> listNoti;
    void AddNoticPopMsg(NoticePopMsg notice);
    std::optional<NoticePopMsg> GetNoticPopMsg() const;
    void RemoveNoticPopMsg();
    int GetNoticeCnt() const { return listNoti.Count(); }

    // Nothing calls these at present.
    bool GetOpenModalPop();
    void SetPlayPartsAnimation(bool on);
    int GetUserAttendTime();
    bool CheckBattleLogNewMark(int id);
    void ShowBattleLogNewMark(int id);
    void RemoveBattleLogNewMark(int id);
    bool CheckBlackboxNewMark(int id);
    void ShowBlackboxNewMark(int id);
    void RemoveBlackboxNewMark(int id);
    bool CheckMailNewMark(int id);
    void ShowMailNewMark(int id);
    void RemoveMailNewMark(int id);
    std::string GetGoogldID();
    void DelMyItem(List<Shared<MyItem>> items);
    void SetDiplomacyColorAndName(int rank, std::string& name, Colour& col, std::string& descript);
    // Ship layouts as text
    std::string GetPartsFormationString();
    std::string GetPartsFormationString(const List<Shared<Parts>>& parts);
    List<Shared<Parts>> GetListPartsFormation(const std::string& formation);
    void SetListPartsFormation(const std::string& formation, List<Shared<Parts>>& inEditorParts);
    void SetListPartsFormation(const FormationInfo& formation, List<Shared<Parts>>& inEditorParts);
    void DelegateFromnativeiOS(const std::string& uuid);  // another name for this device, from the phone's own code
    void RequestToNativeUUID(const Action&) {}            // does nothing
    // After so many game seconds; at once when they are 0 or less.
    void DelayFunc(float ftime, Action call);
    template <class Data, class Call>
    void DelayFunc(float ftime, Data data, Call call) {
        DelayFunc(ftime, [data = std::move(data), call = std::move(call)] { call(data); });
    }
    // The rankings are the game server's, not the platform's.
    void ReportLeaderboard(int /*level*/) {}                                    // does nothing
    void ReportScore(int64_t /*score*/, const std::string& /*leaderboard*/) {}  // does nothing
    void ShowLeaderboard() {}                                                   // does nothing
    // How the phone frames the game: colours as of ToARGB, and a name; without one the game keeps its own.
    void SetupAndroidTheme(int primaryARGB, int darkARGB, const std::string& label = {});
    void RTSetLeft(Ref<Rect> rect, float left);
    void RTSetRight(Ref<Rect> rect, float right);
    void SetOnBattleState() {}   // does nothing
    void SetOffBattleState() {}  // does nothing
    bool GetAbleQAMode();
    bool GetPlayPartsAnimation();
    bool CheckUserAttendTime() const { return true; }                // the server decides whether a day counts
    void ResetPreLogin() {}                                          // does nothing
    void HandleResult(const std::optional<SignIn::Result>& result);  // for LoginFaceBook: only notes who signed in
    std::string GetFbId() const { return lastFacebookid; }
    // Apple and Game Center can't be signed in to, so nobody is called back.
    void LoginApple(const std::function<void(bool)>&) {}       // does nothing
    void LoginGameCenter(const std::function<void(bool)>&) {}  // does nothing
    void LogOutGameCenter() {}                                 // does nothing
    std::string GetAppleID() const { return ""; }
    std::string GetGameCenterID();
    void SetAdMobDelegate(ADMobADCloseDel closed) { adMobADCloseDel = std::move(closed); }
    std::string GetDiffTime(const std::string& dt);
    void DelMyItem(const NewMyItem& item);
    static bool GetEquipAbleAtk(int kind);
    void PrintDeictionary(const JsonObject& fields);  // into the developers' log
    List<Shared<Parts>> GetListPartsFormation(const FormationInfo& formation);
    static int ToARGB(Colour colour);  // a byte for each channel, alpha in the highest

private:
    Routine CoAddScene(Shared<ScreenLoad> load);
    Routine coDelayFunc(float ftime, Action call);
    std::string UUID;  // empty: the device's own

    void OnAuthenticationFinished(const SignIn::Result& result);
    Routine StartFBLogin();
    void OnInitComplete();
    void OnHideLutc(bool gameShown);
    void CallFacebookLogin();
    void GetFacebookInfo(const SignIn::Result& result);
    std::function<void(bool)> googleCallback;
    FacebookDone facebookLoginDel;
    Action actionUIOptionCallBack;  // once, when the profile has come
    std::string lastFacebookid;

    void OnAdvertEvent(const Adverts::Event& event);
    void AdMobInit();
    std::string GetGoogldAdMobId();
    std::string GetGoogldAdMobIdUnit();
    void RequestRewardBasedVideo();
    void HandleRewardBasedVideoLoaded();
    void HandleRewardBasedVideoFailedToLoad(const std::string& message);
    void HandleRewardBasedVideoOpened();
    void HandleRewardBasedVideoStarted();
    void HandleRewardBasedVideoRewarded(double amount, const std::string& type);
    void HandleRewardBasedVideoClosed();
    void HandleRewardBasedVideoLeftApplication();
    void InitializeLutcAd();
    // The second network has nothing to tell before a video's end.
    void OnLutcAdsReady() {}     // does nothing
    void OnLutcAdsDidError() {}  // does nothing
    void OnLutcAdsDidStart() {}  // does nothing
    void OnLutcAdsDidFinish(Adverts::Result result);
    bool bGetAdMobRwd = false;  // the video that plays has paid out
    ShowResultDel callbackLutcAd;
    void SetNotification(int id, int64_t delay, const char* bodyKey);
    void CancelNotification(int id);
};
