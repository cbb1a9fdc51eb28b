// The story with which the very first start of the game begins: a ship is shown, fights a battle that is too large for
// it, gets a call, and falls apart as it jumps away. It can be skipped, and is shown once on each device.
//
// Sources: OpeningManager.cpp (its course), OpeningManagerShow.cpp (sky, camera, fades and explosions).
#pragma once

#include "core/MonoSingleton.h"
#include "shared/Records.h"

class Button;
class DialogPopup;
class Image;
class ParticleSystem;
class PartsController;
class PhonePopup;
class SkyBoxMovement;

class OpeningManager : public MonoSingleton<OpeningManager> {
public:
    static constexpr const char* kSeenPreference = "PRE_IS_SEE_OPENING";
    inline static bool bDataLoadComplete = false;  // the battle has its tables

    Ref<Image> objBlackSprite;
    Ref<SkyBoxMovement> bgCamera;
    Ref<Object> objPopups;  // holds the two below, behind the skip button
    Ref<DialogPopup> dialogPopup;
    Ref<PhonePopup> phonePopup;
    Ref<ParticleSystem> particleWarp;
    Ref<Button> btnSkip;

    // Seconds
    float loadingAndNextBeforeFadeIn = 0.5f;
    float fadeTime = 0.5f;
    float cameraMoveTime = 2, cameraZoomTime = 1;
    float stanbyCallTime = 2;                                      // from the battle's end to the call
    float cameraMoveEndBattle = 1;                                 // onto the ship, after the call
    float parts4hideAfterStanByTime = 3;                           // from the jump to the last fade
    float beforMoveNextSceneTime = 2;                              // in the dark
    float dialogNextTime = 1;                                      // for which a line stands
    float cameraMoveSpeed = 0.1f;                                  // cells a fixed step, in a pan
    List<int> arrRndBgIdx{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};  // the skies behind the first words

    OpeningManager();
    void InitStart();
    void BattleEndAndNextStep();  // won or lost
    void SkipOpening();

    void OnStart() override;
    FIELDS(objBlackSprite, bgCamera, objPopups, particleWarp, btnSkip, loadingAndNextBeforeFadeIn, fadeTime,
           cameraMoveTime, cameraZoomTime, stanbyCallTime, cameraMoveEndBattle, parts4hideAfterStanByTime,
           beforMoveNextSceneTime, dialogNextTime, cameraMoveSpeed, arrRndBgIdx)

    // Nothing calls these at present.

    // For a start without the first screen, which has loaded the tables otherwise.
    void CheckServerVersion();

private:
    using Lines = List<Shared<LUTDialog>>;
    using PartList = List<Ref<PartsController>>;
    enum Pack { kPrologue = 1, kOnTheBridge, kCall };

    Lines listLutDialog1, listLutDialog2, listLutDialog3;
    bool bskip = false;

    void VersionAndLutCheckEnd(int count, int max);
    void CheckNextScene();
    void Narrate(Pack pack, const Lines& lines);
    void EndDialog(int id_event, int id_dialog_pack);
    Routine OpeningCor2();
    Routine OpeningCor3();
    Routine OpeningCor4();
    Routine SkipScene();
    void MoveLoginScene();

    void StartBgEffect();
    void StopBgEffect();
    Routine BgScrollAndChange();
    Routine OpeningBlackFadeIn(float sec);
    Routine OpeningBlackFadeOut(float sec);
    Routine StartOpeningShowCor();
    Routine OpeningCameraMove1(Vec2 firstpos, float sec);  // a pan, out of the dark and into it
    Routine OpeningCameraMove2(float sec);                 // until the whole ship is seen
    Routine OpeningCameraMove3(float sec);                 // until both are
    Routine OpeningCameraMove4(Vec2 centre, float sec);
    Routine OpeningShipMove(float sec);
    Routine OpeningPartsFadOut1();
    Routine OpeningPartsFadOut2(PartList parts);
    Routine OpeningPartsFadOut3(PartList parts);
};
