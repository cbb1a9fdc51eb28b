// The guild's members. Anybody can visit their ships; who has a position can tick some of them, to appoint, dismiss or
// expel them, or to hand the guild over.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewGuildUser;
struct NxGuildUserInfo;

class SubUIGuildPerson : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<ScrollView> scrollrect;
    Ref<ScrollViewGuildUser> scrollView;  // the pattern of the rows
    Ref<Button> btnOption, btnCom;        // begin and end the editing
    Ref<Object> objBttomMenu, objLoading;
    Ref<Button> btnSetSubMaster, btnChangeMaster, btnKick;
    Ref<Label> txtSubMaster;
    Ref<Button> btnpos, btntier, btnlv, btnName, btnAccess;  // the heads of the columns; they do nothing
    List<Ref<ScrollViewGuildUser>> listScroll;               // the rows that are shown
    bool bEditMode = false;

    SubUIGuildPerson();
    void ResetPerson();
    void SetEditMode(bool edit);
    // Those with a position first, the highest on top. All ticks go.
    void CreateScrollView(List<Shared<NxGuildUserInfo>> members);
    // Names the sub-master's tool after what it would do now.
    void CheckBtn();
    bool CheckDisMissalSubMaster() const;  // nobody is ticked who is not a sub-master
    void ShowShip(const NxGuildUserInfo& captain);
    FIELDS(scrollrect, scrollView, btnOption, btnCom, objBttomMenu, objLoading, btnSetSubMaster, btnChangeMaster,
           btnKick, txtSubMaster, btnpos, btntier, btnlv, btnName, btnAccess)

private:
    void ShowTools();
    void EnableTools();  // while a member is ticked
    void ShowMembers();
    List<int> Ticked(const std::function<bool(const NxGuildUserInfo&)>& fits = {}) const;
    void ChangeSubMasters();
    void HandOver();
    void Expel();
};
