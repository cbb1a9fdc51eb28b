// Buttons that try one feature without playing up to it. The screen TestButtons lays them over the game.
#pragma once

#include "engine/widgets/Widgets.h"

// Opens the achievements of the platform.
class TestAchiveShow : public Component {
public:
    void Call();
    void OnStart() override;

private:
    Ref<Button> btn;
};

// Shows the popup with which crafted equipment is handed over.
class TestEquipPop : public Component {
public:
    Ref<Button> btn;
    int id = 901;  // has no effect: the popup always shows the same piece

    void OnPopItem();
    void OnCreate() override;
    FIELDS(btn, id)
};

// Crafts equipment and finishes it with uranium, again and again until the stocks run out or the server refuses.
class TestEquipmake : public Component {
public:
    int nfood = 10'000, niron = 10'000;  // for one piece

    void OnClick(const Pointer&) override { CraftNext(); }
    FIELDS(nfood, niron)

private:
    void CraftNext();
};

// Reports won battles to the missions, without fighting them.
class testQuestBattle : public Component {
public:
    OptionalRef<Button> btnObject;
    int sector = 0, objectNPC = 0, objectSub = 0;  // of a beaten NPC: where, its crew and its ship
    int lv = 0;                                    // of a beaten monster or player
    int count = 0;                                 // of repetitions; 0 means one
    float ftime = 0.2f;                            // seconds before each repetition
    bool withOut = false;                          // counts for the goal of beating every crew but one
    bool bmon = false, buser = false;              // a monster is beaten as well; a player instead of an NPC

    void Call();
    void OnCreate() override;
    void OnFrame() override;
    FIELDS(btnObject, sector, objectNPC, objectSub, lv, count, ftime, withOut, bmon, buser)

private:
    Routine CoCall();
};
