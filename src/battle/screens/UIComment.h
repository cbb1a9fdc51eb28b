// A box under an entry of the battle log. It shows what one of the two players has said about the battle, or lets the
// player write her own comment.
#pragma once

#include "engine/widgets/Widgets.h"

struct BattleLog;

class UIComment : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgPic;
    Ref<Label> username, comment, txtDate;
    Ref<Object> objComment, objInput;  // one of the two is shown
    Ref<InputField> inputTxt;
    Ref<Button> btnSend;
    Shared<BattleLog> battleLog;

    void InitLocal();
    void SetVisibleComment(bool value, Shared<BattleLog> log);
    // Name and text come as the players wrote them.
    void SetBattleLog(const std::string& imgPath, const std::string& name, const std::string& txt);
    // The comment shows at once, and returns into the input field when the server refuses it.
    void OnSendMsg();

    void OnCreate() override { InitLocal(); }
    void OnEnable() override;
    FIELDS(imgPic, username, comment, txtDate, objComment, objInput, inputTxt, btnSend)
};
