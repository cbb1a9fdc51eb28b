// A captain in the guild's lists: a member, who can be visited or ticked, or an applicant, who can be accepted. Each of
// the two templates brings only the nodes of its role.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct NxGuildUserInfo;

class ScrollViewGuildUser : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgRank, imgRankGrade;  // her league, and her level in it
    Ref<Label> txtLv, txtName;
    OptionalRef<Image> imgFlag;
    Ref<Button> btn;  // visits her ship
    Ref<Label> txtShip;
    // Members
    OptionalRef<Image> imgPosition, imgCheckbox, imgCursor;
    OptionalRef<Label> txtLastAcces;
    OptionalRef<Button> btnBack;  // the whole row, while it can be ticked
    // Applicants
    OptionalRef<Label> txtJoin, txtok, txtno;
    OptionalRef<Button> btnOk, btnNo;

    Shared<NxGuildUserInfo> nxInfo;
    bool bSelect = false;

    void SetUserInfo(Shared<NxGuildUserInfo> info, Action visit);
    void SetUserInfoEditor(Shared<NxGuildUserInfo> info, Action ticked);
    void SetJudgeUserInfo(Shared<NxGuildUserInfo> info, Action callship, Action callok, Action callno);
    void CheckSelectState();
    bool IsSelected() const { return bSelect; }
    FIELDS(imgRank, imgRankGrade, txtLv, txtName, imgFlag, btn, txtShip, imgPosition, imgCheckbox, imgCursor,
           txtLastAcces, btnBack, txtJoin, txtok, txtno, btnOk, btnNo)

private:
    void ShowCaptain(Shared<NxGuildUserInfo> info);
    void ShowMember(Shared<NxGuildUserInfo> info, bool editing);
};
