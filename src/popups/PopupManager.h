// All small windows by kind: each is made of its template in assets/Prefabs/Pop when it is first needed, and filled
// anew each time. There is no pile of popups: one is open while its object is active, and two fixed orders say which of
// them counts as the one in front and which one the back key closes.
//
// They lie on the object tagged "PopupParent" (assets/Blocks/popups/PopupLayer.xml), which each screen brings along.
//
// Where a popup can't be shown, for want of its template or of such a layer, this is logged, and whoever opened it gets
// the answer that changes least, so that the game goes on.
#pragma once

#include "core/MonoSingleton.h"
#include "popups/PopupTypes.h"
#include "shared/Records.h"

class ADAbleRwdPopup;
class ADShowPopup;
class AttackedAlarmPopup;
class BasePopup;
class BasePopupSelect;
class BasePopupSelectRes;
class BattleEndCheckPopup;
class DialogPopup;
class EffectLoadingPopup;
class ItemCraftEffect;
class ItemRwdEffect;
class LevelupEffect;
class LoadingAnimation;
class LogbookNoticePopup;
class NoticePopup;
class PartsController;
class PartsSellPopup;
class PhonePopup;
class PickGamePopup;
class PopAccountConnect;
class PopAccountConnectSecond;
class PopBM;
class ResBuyPopup;
class ShowAdPopupSelect;
class SkillReloadPopup;
class Sprite;
class SubUICraftEquipAddRes;
class SubUICraftEquipSelectMat;
class SystemPopup;
class TierUpDownEffect;
class TypoPopup;
class UIInputPop;
class UIJoinPop;
class UIPopBluePrintPick;
class UIbubblePop;
class UrlImagePopup;
class VideoPlayerPopup;
enum class EResType;
struct LUTItem;
struct LUTItemMix;
struct PackageShopItem;
struct PvpResult;
struct ReqPickGameOutput;

class PopupManager : public MonoSingleton<PopupManager> {
public:
    // One of each kind; empty until it is first needed, and again once it has destroyed itself.
    Ref<LoadingAnimation> loadingPopup;
    Ref<DialogPopup> dialogPopup;
    Ref<PhonePopup> phonePopup;
    Ref<BasePopup> basePopup, baseLargePopup;
    Ref<BasePopupSelect> basePopupSelect;
    Ref<BasePopupSelectRes> basePopupSelectRes;
    Ref<PartsSellPopup> partsSellPopup;
    Ref<ADShowPopup> adShowPopup;
    Ref<BattleEndCheckPopup> battleEndCheckPopup;
    Ref<SkillReloadPopup> skillReloadPopup;
    Ref<EffectLoadingPopup> effectLoadingPopup;
    Ref<TypoPopup> typoPopup;
    Ref<UIJoinPop> uiJoinPopup;
    Ref<LogbookNoticePopup> logbookNoticePopup;
    Ref<PickGamePopup> pickGamePopup;
    Ref<VideoPlayerPopup> videoPlayerPopup;
    Ref<AttackedAlarmPopup> attakedAlarmPopup;
    Ref<ResBuyPopup> resBuyPopup;
    Ref<ADAbleRwdPopup> adAbleRwdPopup;
    Ref<LevelupEffect> levelupEffect;
    Ref<ItemCraftEffect> itemCraftEffect;
    Ref<TierUpDownEffect> tierUpDownEffect;
    Ref<ItemRwdEffect> itemRwdEffect;
    Ref<UrlImagePopup> urlImagePopup;
    Ref<UIbubblePop> uiBubblePop;
    Ref<SubUICraftEquipSelectMat> subUICraftEquipSelectMat;
    Ref<SubUICraftEquipAddRes> subUICraftEquipAddRes;
    Ref<UIInputPop> uiInputPop;
    Ref<NoticePopup> noticePopup;
    List<Ref<SystemPopup>> listSystemPopup;  // up to five, used in turn
    Ref<ShowAdPopupSelect> showAdPopupSelect;
    Ref<PopAccountConnect> popAcctounconnect;
    Ref<PopAccountConnectSecond> popAcctounconnectsecond, popDeleteGuild;  // two copies of one template
    Ref<UIPopBluePrintPick> uiPopBluePrintPick;
    Ref<PopBM> uiPopbm;

    int noticePopCount = 0;                    // the toast that was used last
    List<Shared<CPhonePopup>> listPhonePopup;  // calls that wait, and the one that is on
    bool bShowBlackmarket = false;             // the black market is arriving
    bool bShowingNotice = false;               // a notice of the queue is on the banner
    void SetShowBlackmarket(bool bshow) { bShowBlackmarket = bshow; }
    bool IsShowBlackMarket() const { return bShowBlackmarket; }

    // Which are open
    static bool IsOpenPop(const Ref<Component>& ui) { return ui && ui->object->Active(); }
    // The number of the first open kind, 0 when there is none. The others have numbers too, which nobody asks for.
    enum EKindPopup { POP_dialog = 2, POP_loading = 9, POP_video = 14, POP_levelup = 18, POP_craft, POP_tier };
    int IsShowPop();
    // Whether the game may show something by itself: nothing is open, and nothing that she has asked for is on its way.
    bool MayInterrupt() { return IsShowPop() == 0 && !HoldsScreen(); }
    // A dialogue or a celebration is in front: notices and the drawer wait.
    bool IsScreenTaken();
    void OnBackPopUp();
    bool IsShowJoinPop() const;
    // A change of screens that goes on covers whatever has opened since.
    void SetEffectLoadingPopupLastDepth();

    // Messages and questions; every answer may be missing. A message takes the place of the one before. The short form
    // of a question waits until the one on the screen is answered.
    void OpenBasePopup(const std::string& text, BasePopupDel ok = {});
    void OpenBasePopup(const std::string& title, const std::string& text, BasePopupDel ok);
    void OpenBaseLargePopup(const std::string& title, const std::string& text, BasePopupDel closed = {});
    void OpenBaseSelectPopup(const std::string& text, BasePopupDel ok, BasePopupDel no,
                             EUraniumBuyType type = EUraniumBuyType::None, int uranium = 0, QuestionCause cause = {});
    // For a question whose first answer spends or destroys something. One that names uranium is amber by itself.
    void OpenBaseSelectPopup(const std::string& text, BasePopupDel ok, BasePopupDel no, EButtonTone tone,
                             QuestionCause cause = {});
    void OpenBaseSelectPopup(const std::string& title, const std::string& text, const std::string& okText,
                             const std::string& noText, BasePopupDel ok, BasePopupDel no, BasePopupDel exit,
                             EUraniumBuyType type, int uranium, EButtonTone tone = EButtonTone::GoesOn);
    // Asks whether it is worth the price.
    void OpenFinishPopup(EUraniumBuyType type, int uranium, BasePopupDel finish, QuestionCause cause = {});
    void CloseBaseSelectPopup();  // without an answer
    void OpenBaseSelectResPopup(const std::string& title, const std::string& text, const std::string& okText,
                                const std::string& noText, int okValue, int noValue, EResType resTypeOk,
                                EResType resTypeNo, BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    // Below a picture from the net, if there is one.
    void OpenUrlSelectPopup(const std::string& url, const std::string& text, BasePopupDel ok, BasePopupDel no);
    void OpenShowAdSelectPopup(int id_lut_item, int count, BasePopupDel ok, BasePopupDel no);

    // A short notice, green or red, as a text or a text key. It waits for earlier ones, for battles and for what fills
    // the screen, unless it is forced. One that waits already is not added again.
    void OpenNoticePopup(const std::string& text, bool bGreen, BasePopupDel call = {}, bool bforced = false);
    void ForcedShowNoticPop(const NoticePopMsg& notice);
    bool CheckShowNoticePop();
    void ShowNoticPop();
    bool GetShowingNotice();
    // A message of the game's operators.
    void OpenSystemMsgPopup(const std::string& text);

    // While an answer is waited for, taps and keys rest, except for a message and its OK, and a sign shows after a
    // while. That lasts as long as anybody has such a hold.
    using ScreenHold = std::shared_ptr<void>;
    [[nodiscard]] ScreenHold HoldScreen(float secondsToSign = 1);  // Most answers are there before.
    static bool HoldsScreen();
    // The sign alone, for what may ask her something before it ends, such as a login. One closing ends any number of
    // openings, but not what others wait for.
    void OpenLoadingPopup(float firstDelay);
    void OpenLoadingPopupWhenLogin(float firstDelay);
    void CloseLoadingPopup();
    // The pictures that cover a change of screens: they close over the old screen (bEnter), stay closed, or open.
    void OpenEffectLoadingPopup(bool bEnter, bool bStartAnimation, float delaySec, EffectLoadingPopupDel end = {});
    bool IsShowEffectLoading();

    // The story. A dialogue takes the place of the one before; calls wait for each other and for all other popups.
    void OpenDialogPopup(int id_event, int id_dialog_pack, const List<Shared<LUTDialog>>& listDialog,
                         DialogPopupDel closed, bool bBlackBG);
    void OpenDialogPopup(const List<Shared<LUTDialog>>& listDialog, DialogPopupDel closed, bool bOpenAniSkip);
    void DialogPopupLastDepthSetting();
    void OpenPhonePopup(int id_event, int id_dialog_pack, const List<Shared<LUTDialog>>& listDialog,
                        PhonePopupDel closed);
    void OpenTypoPopup(int idx, int id_event, const std::string& text, TypoPopupDel closed);
    void OpenVideoPlayerPopup(VideoPlayerPopupDel closed);

    // Celebrations
    void OpenLevelUpPopup(Ref<PartsController> parts, BasePopupDel closed);
    void OpenItemRwdPopup(const List<Shared<MyItem>>& items, BasePopupDel closed);
    void OpenTierUpDownPopup(int tier, BasePopupDel closed);
    void OpenItemCraftPopup(Shared<LUTItemMix> mix, Shared<LUTItem> item, int count, BasePopupDel closed);
    void OpenEquipCraftPopup(Shared<MyItem> item, bool craft, BasePopupDel closed);
    void OpenCollectorBuyComPopup(Shared<MyItem> item, bool buy, int count, BasePopupDel closed);
    void OpenSpecialCoreBuyComPopup(int id_lut_item, bool buy, int count, BasePopupDel closed);

    // Names
    void OpenShipNameInputPopup(UIJoinPopDel named);
    void OpenInputPop(UIJoinPopDel entered);

    // Offers, and what to put into something
    void OpenResBuyPopup(const std::string& title, const std::string& question, int food, int iron, int needUraniumNum,
                         BasePopupDel ok);
    void OpenPartsSellPopup(const std::string& title, const std::string& question, int food, int iron, int core,
                            int uranium, BasePopupDel ok);
    void OpenAdShowPopup(const std::string& title, const std::string& question, const std::string& okText,
                         const std::string& noText, int food, int iron, int core, int uranium, int id_lut_item,
                         int itemCount, BasePopupDel ok, BasePopupDel no);
    void OpenAdAbleRwdPopup(const std::string& title, const std::string& question, const std::string& okText,
                            const std::string& noText, BasePopupDel ok, BasePopupDel no);
    void OpenBMPopup(Shared<PackageShopItem> package, BasePopupDel closed);
    void OpenPickGamePopup(const ReqPickGameOutput& output);
    void OpenSelectBluePrint(std::function<void(int blueprint)> ok);
    void OpenAddResPopup(bool food, std::function<void(int amount)> ok, BasePopupDel exit, int value);
    void OpenAddMatPopup(std::function<void(int id_lut_item)> ok, BasePopupDel exit, int id_lut_item);

    // Reports
    void OpenLogbookNoticePopup(int idx, const std::string& text, Vec2 v2Pos, LogbookNoticePopupDel closed);
    void OpenAttackedAlarmPopup(Shared<PvpResult> pvpResult, BasePopupDel closed);
    void OpenSkillReloadPopup(Shared<Parts> dataParts, BasePopupDel ok);
    // What an item is, beside it. Another tap closes it.
    void OpenBubblePop(const Sprite* sprite, Vec3 pos);
    void OpenBubblePop(const Sprite* sprite, Vec3 pos, const std::string& name, const std::string& description);
    bool IsOpenBubblePop() const;
    void CloseBubblePop();

    // Another game account is tied to the sign-in account already.
    void OpenAccountConnect(int level, const std::string& name, BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    void OpenAccountConnectSelect(int type, BasePopupDel ok, BasePopupDel no, BasePopupDel exit);
    void OpenDeleteGuild(const std::string& title, const std::string& text, BasePopupDel ok, BasePopupDel no,
                         BasePopupDel exit);

    void OnEnable() override;
    void OnDisable() override;

    // Nothing calls these at present.
    bool IsLoading();
    void OpenBattleEndCheckPopup(int remainSec, BasePopupDel closed);
    Ref<BasePopup> GetBasePopup() const { return basePopup; }
    bool IsShowBMPop() const;
    void CloseBMPopup();  // only while it is there

private:
    enum class Place { Keep, Reset };  // of the layer that carries them
    Ref<Object> MakePopup(const char* name, Place place);
    // False when there is no such popup and none can be made.
    template <class T>
    bool Obtain(Ref<T>& slot, const char* name, Place place = Place::Reset) {
        if (slot) return true;
        if (const Ref<Object> made = MakePopup(name, place)) slot = made->Get<T>();
        return static_cast<bool>(slot);
    }
    std::weak_ptr<void> hold;  // what all who wait share
    ScreenHold opened;         // by OpenLoadingPopup

    void PlayCall(Shared<CPhonePopup> call);
    void EndCall(const Shared<CPhonePopup>& call, int id_event, int id_dialog_pack);

    Routine CoSystemMsg();
    bool PlaceOfNewsIsFree() const;
    void LetNewsMakeRoom();
    List<std::string> waitingNews;  // of the game's operators
    Routine CoOpenBaseSelectPopup(std::string text, BasePopupDel ok, BasePopupDel no, EUraniumBuyType type, int uranium,
                                  EButtonTone tone, QuestionCause cause);
    Routine CoCheckPhonePopup();
};
