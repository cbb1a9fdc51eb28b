// The testers' panel on the game screen: it switches quests, plays scenes of the story, attacks any player, calls the
// guild's requests and sets the raid buffs of both ships. Nothing of it shows without the setting `super_user`.
#pragma once

#include "engine/widgets/Widgets.h"

class CheatSliderInput;
struct GetSupportOutput;

class SuperUserManager : public Component {
public:
    Ref<Button> btnCheat, btnShowQuest;
    Ref<Object> objbox;

    Ref<DropDown> dropdown;  // an option for each quest: its id, a colon and its name
    Ref<InputField> inputfield;
    Ref<Label> nowQuest, nowQuestMaxCount;
    Ref<Button> btnChangeQuest, btnChangeProgress;

    Ref<InputField> inputUserId, inputGuildName;
    Ref<Button> btnForcedBattle, btnLogOut;
    Ref<Button> btnFunc1, btnFunc2, btnFunc3, btnFunc4, btnFunc5;
    Ref<Button> btnFunc8, btnFunc9, btnFunc10, btnFunc11, btnFunc12, btnFunc13, btnFunc14;

    Ref<Object> objBuffMe, objBuffEm;
    List<Ref<CheatSliderInput>> mebuff, embuff;

    void SetQuestinfo(GetSupportOutput& reply);
    void OnValueChanged(int index);
    int GetValue() const { return dropdown->chosen; }

    void OnStart() override;
    FIELDS(btnCheat, btnShowQuest, objbox, dropdown, inputfield, nowQuest, nowQuestMaxCount, btnChangeQuest,
           btnChangeProgress, inputUserId, inputGuildName, btnForcedBattle, btnLogOut, btnFunc1, btnFunc2, btnFunc3,
           btnFunc4, btnFunc5, btnFunc8, btnFunc9, btnFunc10, btnFunc11, btnFunc12, btnFunc13, btnFunc14, objBuffMe,
           objBuffEm, mebuff, embuff)

private:
    static constexpr int kNoQuest = -1;
    Ref<Label> txtinputfieldplacehold;
    std::map<int, std::string> questNames;
    int nowQuestid = kNoQuest;
    int id_guild = 0;

    void BindButtons();
    void ToggleEntryButtons();
    void RequestQuests();
    int QuestOfOption(int index) const;
    void ChangeProgress();
    void ChangeQuest();
    void SendQuest(int quest, int progress);
    void ForceBattle();
};
