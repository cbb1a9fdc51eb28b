#include "weapons/DmgHudTextManager.h"

#include "engine/basics/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/Templates.h"
#include "resources/ResManager.h"

template struct Registered<DmgHudTextManager>;
template struct Registered<UIDmgHudText>;

namespace {

constexpr int kDamageNumbers = 100;
constexpr int kFirstCriticalDigit = 20;
constexpr float kAcidNumberScale = 0.8f, kCriticalNumberScale = 1.2f;
constexpr float kNumberSeconds = 1, kNumberRiseGain = 0.05f;
constexpr float kDigitAdvance = 0.9f;  // from one digit to the next, as a share of its picture's width

}  // namespace

void DmgHudTextManager::SetDmgHudTextManager(int) {
    if (!listHudText.empty() && listHudText[0]) return;
    listHudText.clear();
    for (int i = 0; i < kDamageNumbers; ++i)
        listHudText.emplace_back(Instantiate<UIDmgHudText>("Prefabs/Pop/DmgHudText", object))->object->SetActive(false);
}

void DmgHudTextManager::ShowDmgHudText(EDMGHudTextType kind_num, const std::string& richText, Vec2 v2Pos,
                                       bool bCritical) {
    if (listHudText.empty()) return;
    listHudText[index]->ShowDmgHudText(kind_num, richText, v2Pos, bCritical);
    index = (index + 1) % listHudText.size();
}

void DmgHudTextManager::RemoveAllHudText() {
    for (const Ref<UIDmgHudText>& number : listHudText)
        if (number) number->object->Destroy();
    listHudText.clear();
    index = 0;
}

void UIDmgHudText::ShowDmgHudText(EDMGHudTextType kind, const std::string& text, Vec2 position, bool bCritical) {
    const bool acid = kind == EDMGHudTextType::eAcidBomb;
    object->SetActive(true);
    object->SetLocalScale(loscale * (acid ? kAcidNumberScale : bCritical ? kCriticalNumberScale : 1));
    v2StartPos = position;
    if (!acid) {
        v2StartPos.x += Random::Range(-1.0f, 1.0f);
        v2StartPos.y += Random::Range(-1.0f, 1.0f);
    }
    object->SetPosition(Vec3(v2StartPos, 0));
    time = addY = 0;
    bStart = true;
    WriteDigits(text, acid ? 0 : bCritical ? kFirstCriticalDigit : static_cast<int>(kind));
    StopRoutine(&UIDmgHudText::CoRise);
    StartRoutine(&UIDmgHudText::CoRise);
}

// A number that is too long shows its first digits.
void UIDmgHudText::WriteDigits(const std::string& text, int firstDigit) {
    const auto& pictures = ResManager::instance()->effNum;
    const size_t length = std::min(text.size(), arrSpNum.size());
    for (size_t slot = 0; slot < arrSpNum.size(); ++slot) {
        SpriteRenderer& digit = *arrSpNum[slot];
        digit.SetEnabled(slot < length);
        if (slot >= length) continue;
        digit.sprite = pictures.at(static_cast<size_t>(firstDigit + std::clamp(text[length - 1 - slot] - '0', 0, 9)));
        const float advance = digit.sprite->size.x / Sprite::kPixelsPerUnit * kDigitAdvance;
        digit.object->SetLocalPosition(
            {(static_cast<float>(length - 1) / 2 - static_cast<float>(slot)) * advance, 0, 0});
    }
}

// It rises ever faster.
Routine UIDmgHudText::CoRise() {
    while (time < kNumberSeconds) {
        time += FixedStep::kLength;
        addY += time * kNumberRiseGain;
        object->SetPosition({v2StartPos.x, v2StartPos.y + addY, 0});
        co_await FixedStep{};
    }
    time = 0;
    bStart = false;
    object->SetActive(false);
}
