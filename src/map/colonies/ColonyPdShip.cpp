/*
 * Carries one delivery from its mail to the player's store. SetColonyPdShip gives the ship a mail,
 * a place and a bubble; a tap that hits it books the goods at once and sends the claim, while the
 * ship fades out. Two values steer all this: harvestTime tells whether the ship still waits, and
 * bClaiming whether an answer is due. Only when the answer is in and the ship is invisible does
 * CoLeave destroy it; a refusal takes the goods back and lets it wait again.
 */
#include "map/colonies/ColonyPdShip.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/UITouchPop.h"
#include "weapons/HudTextManager.h"

template struct Registered<ColonyPdShip>;

namespace {

// A negative amount takes it back.
void AddDelivery(int type, int64_t amount) {
    // The type picks which of the resources gets the amount, and the others get 0. An unknown type
    // adds nothing.
    GameManager::instance()->AddResUpdate(type == COLONY_food ? amount : 0, type == COLONY_iron ? amount : 0, 0,
                                          type == COLONY_uranium ? amount : 0);
}

// What finds room. Of a delivery that the player was not asked about, the rest comes by mail.
int64_t StoredOf(const ColonyMail& mail) {
    const EResType resource = mail.type == COLONY_food   ? EResType::food
                              : mail.type == COLONY_iron ? EResType::iron
                                                         : EResType::uranium;
    return Shopping::WhatFits(resource, mail.strg_num);
}

E_HUD_TEXT_TYPE HudTypeOfDelivery(int type) {
    switch (type) {
        case COLONY_food: return E_HUD_TEXT_TYPE::FOOD;
        case COLONY_iron: return E_HUD_TEXT_TYPE::IRON;
        case COLONY_uranium: return E_HUD_TEXT_TYPE::URANIUM;
        default: return E_HUD_TEXT_TYPE::NONE;
    }
}

// The dot on the logbook goes with the last mail that waits.
void NoteMailTaken() {
    GameManager& game = *GameManager::instance();
    // Held at 0, because the count may already be used up when a late answer arrives.
    if (game.homeNotice) game.homeNotice->is_mail_notice = std::max(0, game.homeNotice->is_mail_notice - 1);
    game.CheckNewMark();
}

}  // namespace

ColonyPdShip::ColonyPdShip() = default;

void ColonyPdShip::SetColonyPdShip(Shared<ColonyMail> mail, Vec3 place) {
    if (bClaiming && colonyMail && colonyMail->id_mail == mail->id_mail) return;  // The list is older than the tap.
    // The ship may still be fading from its last delivery. If that routine ran on, it would
    // destroy the ship with the new mail aboard.
    StopRoutine(&ColonyPdShip::CoLeave);
    colonyMail = std::move(mail);
    harvestTime = 0;
    SetColonyPos(place.x, place.y, place.z);
    if (!uiTouchPop) {
        // The bubble hangs under a common parent and not under the ship, so it neither hides nor
        // dies with it. OnDisable and OnDestroy see to that. It is made once and reused for later
        // deliveries.
        uiTouchPop = Instantiate<UITouchPop>("Prefabs/Pop/TouchPops", GameManager::instance()->uiTouchPops->object);
        PartsManager::instance()->listTouchPop.push_back(uiTouchPop);
    }
    uiTouchPop->SettingColonyPdShipTouchPop(this, colonyMail->type);
    if (colonyMail->type == COLONY_food) spriteRenderer->sprite = spFoodColony;
    if (colonyMail->type == COLONY_iron) spriteRenderer->sprite = spIronColony;
    if (colonyMail->type == COLONY_uranium) spriteRenderer->sprite = spUraniumColony;
    ShowShip();
}

void ColonyPdShip::SetColonyPos(float x, float y, float z) {
    centerPos = {x, y, z};
    object->SetPosition(centerPos);
    StopHovering();
}

// A ship that was collected goes on leaving, whatever the ships around it do.
void ColonyPdShip::ShowShip() {
    if (!Waits()) return;
    ShowAD();
    if (uiTouchPop) uiTouchPop->SetVisible(true);
}

void ColonyPdShip::HideShip() {
    // Once collected, the ship belongs to CoLeave, and hiding it here would interfere with that
    // fading.
    if (harvestTime == 0) HideAD(false);
}

void ColonyPdShip::GoneShip() {
    // Ends any other fading first, so that only CoLeave changes the alpha from here on.
    StopFading();
    RestartRoutine(&ColonyPdShip::CoLeave);
}

// Unseen, it waits for the server's answer: a refusal brings it back.
Routine ColonyPdShip::CoLeave() {
    // Runs on at an alpha of 0 while the claim is open. The refusal handler needs the living ship,
    // and it stops this routine before the loop can end.
    while (adAlpha > 0 || bClaiming) {
        co_await FixedStep{};
        adAlpha = std::max(0.0f, adAlpha - FixedStep::kLength);
        SetAlpha(adAlpha);
    }
    GameManager::instance()->listColonyPDShip.Remove(this);
    object->Destroy();
}

void ColonyPdShip::OnDisable() {
    if (uiTouchPop) uiTouchPop->SetVisible(false);
}

void ColonyPdShip::OnDestroy() {
    if (!uiTouchPop) return;
    // The manager may already be gone when everything closes, so it is asked for only if it
    // exists.
    if (PartsManager::IsCreate()) PartsManager::instance()->listTouchPop.Remove(uiTouchPop);
    uiTouchPop->object->Destroy();
}

bool ColonyPdShip::CheckAndPlayColonyPdShipHarvest(Vec3 position) {
    if (!colonyMail) return false;
    // Half the width and height of the area that takes the tap. Food has 1.5 by 2, hence a box of
    // 3 by 4 around the ship; iron has 4 by 4 and uranium 4 by 6.
    const Vec2 reach(colonyMail->type == COLONY_food ? 1.5f : 2, colonyMail->type == COLONY_uranium ? 3 : 2);
    if (!Area{Vec2(object->Position()) - reach, reach * 2.0f}.Contains(position)) return false;
    if (uiTouchPop) uiTouchPop->SetVisible(false);
    HarvestColonyPdShip();
    // True means that the tap landed on the ship, even if the player is still being asked about a
    // full store.
    return true;
}

void ColonyPdShip::HarvestColonyPdShip() {
    if (!Waits()) return;
    if (!GameManager::instance()->CheckResFull(colonyMail->type)) return HarvestColonyPdShipReal();
    PopupManager::instance()->OpenBaseSelectPopup(
        "STRKEY#RESPRODUCTIONFULL", IfAlive(this, [this] { HarvestColonyPdShipReal(); }), {}, EButtonTone::Destroys);
}

void ColonyPdShip::HarvestColonyPdShipReal() {
    // Checked again, since the question may be answered after the ship has been collected or given
    // up its mail.
    if (!Waits()) return;
    harvestTime = Clock::Ticks();
    bClaiming = true;
    // A copy, because the answer must be settled with the mail that was claimed, even if
    // colonyMail has changed by then.
    const ColonyMail mail = *colonyMail;
    const int64_t stored = StoredOf(mail);
    // Has to be worked out before the goods are added, as adding them may fill the store. A store
    // that was full from the start led to the question instead, so no mail is announced for it.
    const bool restIsSent = stored < mail.strg_num && !GameManager::instance()->CheckResFull(mail.type);
    AddDelivery(mail.type, stored);
    const E_HUD_TEXT_TYPE hud = HudTypeOfDelivery(mail.type);
    HudTextManager::instance()->SetHudText(hud, object->Position(),
                                           hud == E_HUD_TEXT_TYPE::NONE ? "" : Utills::GetComma1000(stored), 0, 0, 0);
    GoneShip();

    const auto received = [this, restIsSent](DoGetMailOutput& reply) {
        bClaiming = false;
        NoteMailTaken();
        if (restIsSent) Shopping::TellOfMail();
        GameManager::instance()->TakeStocks(reply);
    };
    // Takes back exactly what was added. harvestTime must be 0 before ShowShip, which ignores a
    // ship that no longer waits, and CoLeave must stop, or it would find the claim closed and
    // destroy the ship. Away from the main screen the ship just stays unseen.
    const auto refused = [this, mail, stored](const DefaultMsg&) {
        bClaiming = false;
        AddDelivery(mail.type, -stored);
        harvestTime = 0;
        StopRoutine(&ColonyPdShip::CoLeave);
        if (GameManager::instance()->IsMain()) ShowShip();
        else SetVisible(false);
    };
    WWWServer::instance()->DoGetMail(mail.id_mail, 0, 0, IfAlive(this, received), IfAlive(this, refused));
}
