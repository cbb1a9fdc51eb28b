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
constexpr Vec2 kNumberRoom{4.2f, 2};   // cells that a number keeps to itself while it rises
constexpr float kNumberFreshSeconds = 0.6f;
constexpr int kNumberRowsTried = 3;

// What hurts more is written larger: a thousand as it is, and nearly half as large again for each further digit.
float SizeOfBlow(int64_t damage) {
    constexpr float kOfThousand = 1, kForEachDigit = 0.45f, kSmallest = 0.85f, kLargest = 1.9f;
    const float digits = std::log10(static_cast<float>(std::max<int64_t>(damage, 1)));
    return std::clamp(kOfThousand + (digits - 3) * kForEachDigit, kSmallest, kLargest);
}

int FirstDigitOf(EDMGHudTextType kind, bool critical) {
    return kind == EDMGHudTextType::eAcidBomb ? 0 : critical ? kFirstCriticalDigit : static_cast<int>(kind);
}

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
    if (kind_num != EDMGHudTextType::eAcidBomb) {
        v2Pos.x += Random::Range(-1.0f, 1.0f);
        v2Pos.y += Random::Range(-1.0f, 1.0f);
    }
    // Where a fresh number of another kind stands, the row below is tried.
    for (int row = 1;; ++row, v2Pos.y -= kNumberRoom.y) {
        bool taken = false;
        for (const Ref<UIDmgHudText>& number : listHudText) {
            if (!number->Covers(v2Pos)) continue;
            if (number->Add(kind_num, richText, bCritical)) return;
            taken |= number->IsFresh();
        }
        if (!taken || row == kNumberRowsTried) break;
    }
    for (const Ref<UIDmgHudText>& number : listHudText)
        if (number->Covers(v2Pos)) number->Hide();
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
    object->SetActive(true);
    size = kind == EDMGHudTextType::eAcidBomb ? kAcidNumberScale : bCritical ? kCriticalNumberScale : 1;
    v2StartPos = position;
    object->SetPosition(Vec3(v2StartPos, 0));
    time = addY = 0;
    bStart = true;
    firstDigit = FirstDigitOf(kind, bCritical);
    Write(std::atoll(text.c_str()), text);
    StopRoutine(&UIDmgHudText::CoRise);
    StartRoutine(&UIDmgHudText::CoRise);
}

bool UIDmgHudText::Covers(Vec2 position) const {
    const Vec2 way = position - v2StartPos;
    return bStart && std::abs(way.x) < kNumberRoom.x && way.y - addY < kNumberRoom.y && way.y > -kNumberRoom.y;
}

bool UIDmgHudText::IsFresh() const { return time < kNumberFreshSeconds; }

bool UIDmgHudText::Add(EDMGHudTextType kind, const std::string& text, bool bCritical) {
    if (!IsFresh() || FirstDigitOf(kind, bCritical) != firstDigit) return false;
    const int64_t sum = value + std::atoll(text.c_str());
    const std::string digits = std::to_string(sum);
    if (digits.size() > arrSpNum.size()) return false;
    Write(sum, digits);
    return true;
}

void UIDmgHudText::Hide() {
    time = 0;
    bStart = false;
    object->SetActive(false);
}

// A number that is too long shows its first digits.
void UIDmgHudText::Write(int64_t damage, const std::string& text) {
    value = damage;
    object->SetLocalScale(loscale * size * SizeOfBlow(damage));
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
    Hide();
}
