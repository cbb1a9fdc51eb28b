/*
 * Takes one card from face down to face up. SetListBpPick lays it down and fills in picture and
 * name; a tap, or the owning SubUIBPPick, calls OnFlipCard, which starts the clip, the sound and a
 * routine. That routine turns the card through ShowTurn and then runs the callback.
 */
#include "market/picks/ListBPPick.h"

#include "boot/sound/SoundManager.h"
#include "core/Utills.h"
#include "engine/templates/ClipPlayer.h"
#include "market/Goods.h"
#include "market/picks/SubUIBPPick.h"

template struct Registered<ListBPPick>;

static constexpr float kCardTurnSeconds = 0.3f;
static constexpr float kHoverSecondsBetweenCards = 0.2f;
static constexpr float kCardSoundVolume = 5;
// How the languages write "number" in the name of a blueprint.
static constexpr std::string_view kNumberSigns[] = {"N.º", "nº", "Nr.", "№", "#"};

void ListBPPick::SetListBpPick(int id_lut_item, Action call) {
    callback = std::move(call);
    btnOpen->interactable = true;
    Utills::AddButtonEvent(btnOpen, [this] { OnFlipCard(); });
    ShowTurn(0);
    imgItem->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    ShowName(Goods::NameOf(id_lut_item));
}

// Cards hover out of step, so that a wave runs through them.
void ListBPPick::OnEnable() {
    const Ref<ClipPlayer> player = object->Get<ClipPlayer>();
    player->Play("card_wait");
    player->SetTime("card_wait", kHoverSecondsBetweenCards * static_cast<float>(object->SiblingIndex()));
}

void ListBPPick::ShowName(const std::string& name) {
    txtTitle->text = name;
    txtNumber->text.clear();
    // The first sign in the list's order that occurs wins. "Wing Nr.3" gives the title "Wing " and
    // the number 3 behind its sign; a name without a sign stays whole in the title.
    for (const std::string_view sign : kNumberSigns) {
        const size_t at = name.find(sign);
        if (at == name.npos) continue;
        txtTitle->text = name.substr(0, at);
        txtNumber->text = Format("<size=35>{0}</size>{1}", sign, name.substr(at + sign.size()));
        return;
    }
}

void ListBPPick::OnFlipCard() {
    if (!btnOpen->interactable || !object->GetInParents<SubUIBPPick>()->GetEndGacha11OpenAnimation()) return;
    // Locks the card at once: a second tap ends at the check above, and CoSkip passes the card
    // over.
    btnOpen->interactable = false;
    object->Get<ClipPlayer>()->Play("card_turn");
    StartRoutine(&ListBPPick::CoFlipCard);
    SoundManager::instance()->PlayEffSound("Event_Gacha", kCardSoundVolume, false);
}

void ListBPPick::ShowTurn(float part) {
    // The sides change places at half the turn, at 90 degrees, when the card stands edge-on.
    imgFront->SetActive(part >= 0.5f);
    imgBack->SetActive(part < 0.5f);
    trans2D->SetLocalAngles({0, 180 * part, 0});
}

Routine ListBPPick::CoFlipCard() {
    for (float elapsed = 0; elapsed <= kCardTurnSeconds; elapsed += FixedStep::kLength) {
        ShowTurn(elapsed / kCardTurnSeconds);
        co_await FixedStep{};
    }
    // The steps needn't land on the full time exactly, so the end position is set outright.
    ShowTurn(1);
    if (callback) callback();
}
