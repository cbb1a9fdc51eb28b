// Leads new players through the game in chapters 0 to 6, and later through a lesson on equipment.
//
// The server remembers the chapter; within it, each step shows something and names the step that follows a tap, a pause
// or a reply. The player never presses the control under the hand: the step does what the control would have done.
// Other screens learn from PublicVar::tutoIdx which step waits, and call the public steps. A chapter that was left in
// the middle begins again from its start, and passes over what is done already.
#pragma once

#include "core/MonoSingleton.h"
#include "missions/tutorial/TutorialTouchEffectPopup.h"
#include "popups/PopupTypes.h"
#include "shared/Records.h"

class GameManager;
class PartsController;
enum class EPLACE;
struct DoEquipTutoOutput;
struct DoTutorialStepOutput;

class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    using Dialogue = List<Shared<LUTDialog>>;
    // The kind of part that the player has to move now, while she can do nothing else; 0 at all other times.
    static int KindToMove();
    static void PartReleased(const PartsController& part);                  // wherever that is
    static void PartDropped(const PartsController& part, bool allPowered);  // where it may stand

    // The steps that other screens wait for. PublicVar::tutoIdx has the present one.
    static constexpr int kOpensRepairs = 5, kLeavesRepairs = 13, kShowsLogbook = 23, kOpensMap = 53,
                         kChoosesMonster = 56, kFights = 58, kAfterFight = 59, kUpgrades = 69, kBuysPart = 412,
                         kFinishesPart = 415;
    int tutorialStep = -1;                                   // the chapter
    Ref<TutorialTouchEffectPopup> tutorialTouchEffectPopup;  // none while the player's touches are her own

    void SetTutorialManager(int chapter);
    // After a failure: tells the player, and logs in again. The server then says with which chapter it goes on.
    void BeginChapterAgain();

    // Where other screens report back
    void Tutorial241();                             // the logbook has introduced itself
    void Tutorial413(Ref<PartsController> tempPc);  // the first part is being built
    void Tutorial416();                             // it stands
    void Tutorial54();                              // the map shows the monster
    void Tutorial57();                              // and its details
    void Tutoria59();                               // the battle's result is shown
    void Tutorial610();                             // the first upgrade is done
    void TutorialTwoBattle();                       // After the second battle the hand shows the way home once more.
    void EquipTutorial1(int id_event);              // the menu has revealed its equipment button

    void Init() override;
    void OnFrame() override;

private:
    using Step = void (TutorialManager::*)();

    // What all chapters share (TutorialManager.cpp)
    Dialogue listLutDialog1, listLutDialog3, listLutDialog4, listLutDialog5, listLutDialog6, listLutDialog8,
        listLutDialog10;
    float stalledSeconds = 0;  // since the player last had something to do, or to wait for
    bool bBeginningAgain = false;

    static GameManager& GM();
    static Shared<LUTDialog> SetTutorialDialogData(int id_dialog_pack, int npc, EPLACE place, std::string dialog_text);
    void CheckStep();
    Routine TutorialFirstEnter();
    Routine TutorialFadeOut();
    void Enter(int subStep);  // sets PublicVar::tutoIdx, and blocks the game screen
    void SetBlocker(bool on);
    // Also waits for panels that are on their way, which would ignore what the step asks of them.
    void After(float seconds, Step next);
    Routine CoAfter(float seconds, Step next);
    void EndChapter(std::function<void(DoTutorialStepOutput&)> accepted, const std::string& userName = {});
    bool IsStalled();
    Routine CoBeginChapterAgain();

    TutorialTouchEffectPopup& OpenTutorialTouchEffectPopup();
    Action HidingHand(Step next);
    void PointAt(Ref<Component> control, Step next);
    void PointInWorld(Ref<Object> object, Vec2 margin, Step next);
    void PointAtPartsMenu(Step next);
    void ClickBlock();  // No touch reaches anything until the hand points again.
    void DestroyEffectPopup();
    void SetTutorialEffectPopupLastDepth();
    void OpenDialogPopup(int id_dialog_pack, const Dialogue& listDialog);
    void EndDialog(int id_event, int id_dialog_pack);

    // Chapters 0 and 1: repairs and the logbook (TutorialManagerRepairs.cpp)
    void StartIntroduction();
    Routine CoOpenTypoPopup();
    void Tutorial01(int idx);
    Routine Tutorial01Cor();
    void Tutorial04(), Tutorial05(), Tutorial06(), Tutorial07(), Tutorial08(), Tutorial09(), Tutorial0(), Tutorial11(),
        Tutorial112(), Tutorial12(), Tutorial13(), Tutorial14(), Tutorial15(), Tutorial16(int idx);
    void Tutorial21(), Tutorial22(), Tutorial23(), Tutorial24(), Tutorial242(), Tutorial243(), Tutorial244(),
        Tutorial245(), Tutorial25(), Tutorial26();

    // Chapters 2 and 3: power and building (TutorialManagerBuilding.cpp)
    Ref<PartsController> pcVulcan, pcIron;
    Ref<Object> objTutorialGreenParts, objTutorialGreenParts2;  // show where to drag them
    int buyPcID = 0;

    Routine CoLookAt(Vec2 place);
    static Routine CoKeepInSight(Ref<Object> target);
    void PointAtDriftingPart(Ref<PartsController> part, Step next);
    void LetPlayerDrag(Ref<PartsController> part);
    void Tutorial31(), Tutorial32(), Tutorial33(), Tutorial34(), Tutorial35(), Tutorial38(), Tutorial39();
    void Tutorial41(), Tutorial42(), Tutorial42Half(), Tutorial43(), Tutorial44(), Tutorial45(), Tutorial46(),
        Tutorial47(), Tutorial48(), Tutorial49(), Tutorial410(), Tutorial411(), Tutorial412(), Tutorial414(),
        Tutorial415(), Tutorial417();

    // Chapters 4 to 6: the first battle, the command centre and the farewell (TutorialManagerBattle.cpp)
    Ref<PartsController> tempCCParts;

    void Tutorial51(), Tutorial52(), Tutorial53(), Tutorial55(), Tutorial56(), Tutorial58();
    Routine CoLetGoInBattle();
    void Tutorial61(), Tutorial511(), Tutorial511Half(), Tutorial512(), Tutorial62(), Tutorial63(), Tutorial64(),
        Tutorial65(), Tutorial66(), Tutorial67(), Tutorial68(), Tutorial69(), Tutorial6101();
    Routine ShowEffect();
    void Tutorial611(DoTutorialStepOutput& reply);
    Routine CoCheckStep612(List<Shared<NxEvent>> events);
    Routine InvokeTwoBattle();
    void LeaveMapAfterTwoBattles();

    // The lesson on equipment (TutorialManagerEquipment.cpp)
    Shared<MyItem> equipTutoItem;
    bool bEquipLesson = false;

    void Explain(int id_dialog_pack, Step next);
    void TakeEquipTutoItem(DoEquipTutoOutput& reply);
    void AbandonEquipLesson();
    void EquipTutorial2(), EquipTutorial3(), EquipTutorial4(), EquipTutorial5(), EquipTutorial5Half(), EquipTutorial6(),
        EquipTutorial6Half(), EquipTutorial7(), EquipTutorial7Half(), EquipTutorial8Half(), EquipTutorial9(),
        EquipTutorial10(), EquipTutorial10Half(), EquipTutorial11(), EquipTutorial12(), EquipTutorial13(),
        EquipTutorial14(), EquipTutorial15(), EquipTutorial15Half(), EquipTutorial16(), EquipTutorial17(),
        EquipTutorial18(), EquipTutorial19(), EquipTutorial20(), EquipTutorial21(), EquipTutorial22(),
        EquipTutorial23(), EquipTutorial24(), EquipTutorial25(), EquipTutorial26(), EquipTutorial27(),
        EquipTutorial28(), EquipTutorial29(), EquipTutorial30(), EquipTutorial31(), EquipTutorial32(),
        EquipTutorial33(), EquipTutorial34(), EquipTutorial35();
};
