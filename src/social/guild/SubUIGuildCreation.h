// Where a guild is founded, and where its master later changes all of it but the name.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/replies/GuildReplies.h"

class SubUIGuildEmblemSelect;

class SubUIGuildCreation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgGuildEmblem;
    Ref<Button> btnEdit;  // opens the choice of emblems
    Ref<InputField> inputGuildName, inputGuildRemark;
    Ref<Label> txtNeed;  // whether newcomers must apply
    Ref<Button> btnNeedL, btnNeedR;
    Ref<DropDown> dropLv;
    Ref<Button> btnCreate;
    OptionalRef<SubUIGuildEmblemSelect> subuiemblem;  // another page; the screen binds it
    Ref<Label> txtUranium, txtGuildName;
    Ref<Object> objUranium;
    Ref<Label> txtConfirm, txtRemarkLimit;
    int selectEmblem = 1, selectColor = 1;
    EGuildAcceptType selectNeed = EGuildAcceptType::eJudge;
    std::string tempGuildName;  // the last one that the server called free
    bool bOkGuildName = false;

    SubUIGuildCreation();
    void ResetCreation(bool edit);
    void SetNeedState();
    void OnOpenEdit(int emblem, int color);
    void TextUpdate(const std::string& remark);
    // Checks the name, here and then with the server.
    void TextMeshUpdated(const std::string& name);
    FIELDS(imgGuildEmblem, btnEdit, inputGuildName, inputGuildRemark, txtNeed, btnNeedL, btnNeedR, dropLv, btnCreate,
           subuiemblem, txtUranium, txtGuildName, objUranium, txtConfirm, txtRemarkLimit)

private:
    // A tap on the button also ends the typing, so it can come while the server still looks at the name.
    enum class NameCheck { None, Running, RunningThenFound, Lost, Taken };
    NameCheck nameCheck = NameCheck::None;

    void FillLevels();
    void SetEmblem(int emblem, int color);
    void AskToFound();
    void Send(const std::string& name, bool edit);
};
