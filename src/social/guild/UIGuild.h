// The guild's screen. A player without a guild finds the lobby, from where she joins or founds one; a member finds its
// pages under a row of tabs. The screen only switches between them: each page fills itself.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class SubUIGuildBattle;
class SubUIGuildCreation;
class SubUIGuildEmblemSelect;
class SubUIGuildInfo;
class SubUIGuildJoin;
class SubUIGuildLog;
class SubUIGuildPerson;
class UIButton;

enum class EGuildUIPage { none, join, create, info, battle, feed, person, judge };

class UIGuild : public UIBase {
public:
    Ref<Button> btnBack;
    Ref<SubUIGuildJoin> subuiJoin;
    Ref<SubUIGuildCreation> subuiCreation;
    Ref<SubUIGuildEmblemSelect> subuiEmblemSelect;
    Ref<SubUIGuildInfo> subuiInfo;
    Ref<SubUIGuildLog> subuiLog;
    Ref<SubUIGuildPerson> subuiPerson;
    Ref<SubUIGuildBattle> subuiGuildBattle;
    Ref<SubUIGuildPerson> subuiJudge;  // has no tab that could be seen, and nothing fills it
    Ref<Object> objDepth, objNoDepth;  // the lobby, and all pages
    Ref<Button> btnJoin, btnCreate;
    List<Ref<UIButton>> btnsRadioTap;  // of the pages from `info` on
    List<Ref<Label>> txtRadioTap;
    Ref<Label> txtTitle;
    Ref<Object> objFailed;  // stands on a page whose list did not arrive
    Ref<Button> btnRetry;
    EGuildUIPage nowPage = EGuildUIPage::info;

    UIGuild();
    // Runs again whenever the server tells of the player's membership.
    void Init();
    // The page, or the lobby for a player without a guild.
    void ResetUIGuild(EGuildUIPage page);
    void OnRadioButton(EGuildUIPage page);  // one of those that have a tab
    void SetPage(EGuildUIPage page);
    // For a page that could not be filled: its tab is chosen, and can't be pressed again.
    void OfferRetry(EGuildUIPage page);
    void OnOpenDepth();
    void OnCloseDepth();
    void SetVisibleTopRadio(bool shown);
    Ref<UIButton> TabOf(EGuildUIPage page) const;
    // True when the back key closed something on one of its pages.
    bool CheckOnBack();

    void ShowLegendShipAnimation(Action shown);
    void HideLegendShipAnimation(Action hidden);
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(btnBack, subuiJoin, subuiCreation, subuiEmblemSelect, subuiInfo, subuiLog, subuiPerson, subuiGuildBattle,
           subuiJudge, objDepth, objNoDepth, btnJoin, btnCreate, btnsRadioTap, txtRadioTap, txtTitle, objFailed,
           btnRetry)

private:
    float camerasize = 0;  // of the home screen; a look at another ship changes it

    bool IsInForm() const;
    void OpenFromLobby(EGuildUIPage page, const char* title);
    void BackToLobby();
};
