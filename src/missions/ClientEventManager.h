// Scenes of the story that the game plays by itself.
#pragma once

#include <functional>

#include "core/MonoSingleton.h"

class TutorialTouchEffectPopup;

enum class E_ANCHOR { LEFT_TOP, TOP, RIGHT_TOP, LEFT, CENTER, RIGHT, LEFT_BOTTOM, BOTTOM, RIGHT_BOTTOM };

class ClientEventManager : public MonoSingleton<ClientEventManager> {
public:
    using ClientEventEndDel = std::function<void(int id_event)>;

    // None plays while the tutorial runs.
    static bool AreSkipped();
    // A scene that is skipped or can't play now never calls `ended`.
    void StartClientEvent(int id_event, int id_client_event, ClientEventEndDel ended);
    // A battle against a ship of the story, which costs nothing.
    void PowerBattleStart(int idNamed);
    void LazalgulEvent();

    // Puts the home view straight while the black market's arrival is due.
    bool GetCheckBlackMarketMove();
    // The three moments of the arrival's clip.
    void CBEndMoveBlackMarket();
    void CBEndMoveBlackMarket2();
    void CBEndMoveBlackMarket3();

    // The guide that points at a place of the screen and calls back when it is tapped.
    void OpenTutorialTouchEffectPopup(E_ANCHOR anchor, Vec2 offset, std::function<void()> tapped);
    void HideTutorialTouchEffectPopup();
    void GoneTutorialTouchEffectPopup();
    bool IsGuiding() const;  // The guide is there, and takes all touches.

private:
    ClientEventEndDel del;
    int id_blackmarket_event = 0;
    Ref<TutorialTouchEffectPopup> tutorialTouchEffectPopup;

    void End(int id_event);
    void OpenDialog(int id_event, int id_dialog_pack);
    void EndDialog(int id_event, int id_dialog_pack);
    void AnnounceBlackMarket(int id_event);
    void EndBlackMarketArrival(int id_event);
    void PointAtUniverse();
    static void BlackMarketResetFirstPos();
    Routine CoBlackMarketArrives(int id_event);
    Routine CoResetView();
    Routine CoClearArrivalFlag();
};
