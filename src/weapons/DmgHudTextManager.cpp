/*
 * Shows damage as rising numbers, taken in turn from a fixed set of objects that is made once and
 * reused. A new hit is first offered to the numbers near its place, and a fresh one of the same
 * look takes it into its sum. Otherwise the hit moves down past fresh numbers, hides what still
 * lies there and starts the next object in the ring. Each number then writes its digits and rises
 * by its own routine until it hides itself.
 */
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
constexpr Vec2 kNumberRoom{4.2f, 2};   // cells between two numbers of the usual size
constexpr float kNumberFreshSeconds = 0.6f;
constexpr int kNumberRowsTried = 3;

// What hurts more is written larger: up to a thousand at the usual size, and nearly half as large again for each
// further digit.
float ScaleOfNumber(EDMGHudTextType kind, bool critical, int64_t damage) {
    constexpr float kForEachDigit = 0.45f, kLargest = 1.9f;
    // Damage below 1 counts as 1, since the logarithm of 0 or less is of no use here.
    const float digits = std::log10(static_cast<float>(std::max<int64_t>(damage, 1)));
    const float ofKind = kind == EDMGHudTextType::eAcidBomb ? kAcidNumberScale : critical ? kCriticalNumberScale : 1;
    // 1000 has the logarithm 3 and gives 1, 10000 gives 1.45, and from 100000 on it stays at 1.9.
    // A critical 10000 is written at 1.2 * 1.45 = 1.74.
    return ofKind * std::clamp(1 + (digits - 3) * kForEachDigit, 1.0f, kLargest);
}

// Gives the index of the picture for 0 in the set of digits; the others follow it, so a critical 7
// is picture 27. Acid keeps its own digits even when critical. For the other kinds the enum's
// value is itself that index.
int FirstDigitOf(EDMGHudTextType kind, bool critical) {
    return kind == EDMGHudTextType::eAcidBomb ? 0 : critical ? kFirstCriticalDigit : static_cast<int>(kind);
}

}  // namespace

void DmgHudTextManager::SetDmgHudTextManager(int) {
    // Calling this again does nothing while the first number still exists. If the objects have
    // been destroyed in the meantime, the list is built anew.
    if (!listHudText.empty() && listHudText[0]) return;
    listHudText.clear();
    for (int i = 0; i < kDamageNumbers; ++i)
        listHudText.emplace_back(Instantiate<UIDmgHudText>("Prefabs/Pop/DmgHudText", object))->object->SetActive(false);
}

void DmgHudTextManager::ShowDmgHudText(EDMGHudTextType kind_num, const std::string& richText, Vec2 v2Pos,
                                       bool bCritical) {
    if (listHudText.empty()) return;
    // Other hits are scattered by up to one unit each way. Acid stays on its exact spot, so that
    // repeated hits there meet the same number and add up.
    if (kind_num != EDMGHudTextType::eAcidBomb) {
        v2Pos.x += Random::Range(-1.0f, 1.0f);
        v2Pos.y += Random::Range(-1.0f, 1.0f);
    }
    const float scale = ScaleOfNumber(kind_num, bCritical, std::atoll(richText.c_str()));
    // Where a fresh number of another kind stands, the row below it is tried.
    for (int row = 1;; ++row) {
        // Holds the greatest height needed to clear the fresh numbers found in this row; 0 means
        // that the row is free. Older numbers don't count, because they are hidden below.
        float taken = 0;
        for (const Ref<UIDmgHudText>& number : listHudText) {
            if (!number->Covers(v2Pos, scale)) continue;
            if (number->Add(kind_num, richText, bCritical)) return;
            if (number->IsFresh()) taken = std::max(taken, number->RoomBeside(scale).y);
        }
        // Three rows are tried, so the place moves down at most twice, by 2 units each time at the
        // usual size. After the last row the number stays there, even if that hides a fresh one.
        if (taken == 0 || row == kNumberRowsTried) break;
        v2Pos.y -= taken;
    }
    for (const Ref<UIDmgHudText>& number : listHudText)
        if (number->Covers(v2Pos, scale)) number->Hide();
    // The ring takes the object after the one used last, whether or not it is still showing; index
    // 99 is followed by 0.
    listHudText[index]->ShowDmgHudText(kind_num, richText, v2Pos, bCritical);
    index = (index + 1) % listHudText.size();
}

void DmgHudTextManager::RemoveAllHudText() {
    for (const Ref<UIDmgHudText>& number : listHudText)
        if (number) number->object->Destroy();
    listHudText.clear();
    index = 0;
}

// The kind and the critical flag have to be set before Write, which takes the scale and the digits
// from them. Restarting the routine ends the rise of an earlier use of the same object.
void UIDmgHudText::ShowDmgHudText(EDMGHudTextType kind, const std::string& text, Vec2 position, bool bCritical) {
    object->SetActive(true);
    v2StartPos = position;
    object->SetPosition(Vec3(v2StartPos, 0));
    time = addY = 0;
    bStart = true;
    shownKind = kind;
    critical = bCritical;
    Write(std::atoll(text.c_str()), text);
    RestartRoutine(&UIDmgHudText::CoRise);
}

// Large numbers keep more room to themselves; small ones no less than the usual.
Vec2 UIDmgHudText::RoomBeside(float otherScale) const { return kNumberRoom * std::max((scale + otherScale) / 2, 1.0f); }

// The covered area grows upwards as the number rises, while its lower edge stays below the start.
// With a room of 2 and a rise of 1 it reaches from 2 below the start to 3 above it. A hidden
// number covers nothing.
bool UIDmgHudText::Covers(Vec2 position, float otherScale) const {
    const Vec2 way = position - v2StartPos, room = RoomBeside(otherScale);
    return bStart && std::abs(way.x) < room.x && way.y - addY < room.y && way.y > -room.y;
}

bool UIDmgHudText::IsFresh() const { return time < kNumberFreshSeconds; }

// Refuses a hit that would need another set of digits, or a sum with more digits than there are
// places. The time isn't reset, so adding neither prolongs the number nor restarts its rise.
bool UIDmgHudText::Add(EDMGHudTextType kind, const std::string& text, bool bCritical) {
    if (!IsFresh() || FirstDigitOf(kind, bCritical) != FirstDigitOf(shownKind, critical)) return false;
    const int64_t sum = value + std::atoll(text.c_str());
    const std::string digits = std::to_string(sum);
    if (digits.size() > arrSpNum.size()) return false;
    Write(sum, digits);
    return true;
}

void UIDmgHudText::Hide() {
    // At time 0 IsFresh would be true for a hidden number, so it has to be asked after Covers,
    // which checks bStart.
    time = 0;
    bStart = false;
    object->SetActive(false);
}

// A number that is too long shows its first digits.
void UIDmgHudText::Write(int64_t damage, const std::string& text) {
    value = damage;
    scale = ScaleOfNumber(shownKind, critical, damage);
    object->SetLocalScale(loscale * scale);
    const auto& pictures = ResManager::instance()->effNum;
    const int firstDigit = FirstDigitOf(shownKind, critical);
    const size_t length = std::min(text.size(), arrSpNum.size());
    for (size_t slot = 0; slot < arrSpNum.size(); ++slot) {
        SpriteRenderer& digit = *arrSpNum[slot];
        digit.SetEnabled(slot < length);
        if (slot >= length) continue;
        // Slot 0 is the rightmost digit: of 1234 it shows the 4. A character that isn't a digit is
        // clamped to 0 or 9, which keeps the index within the set.
        digit.sprite = pictures.at(static_cast<size_t>(firstDigit + std::clamp(text[length - 1 - slot] - '0', 0, 9)));
        const float advance = digit.sprite->size.x / Sprite::kPixelsPerUnit * kDigitAdvance;
        // Centres the number on its object: with four digits, slot 0 stands at 1.5 advances and
        // slot 3 at -1.5.
        digit.object->SetLocalPosition(
            {(static_cast<float>(length - 1) / 2 - static_cast<float>(slot)) * advance, 0, 0});
    }
}

// It rises ever faster.
Routine UIDmgHudText::CoRise() {
    while (time < kNumberSeconds) {
        time += FixedStep::kLength;
        // The gain is added once per step and grows with the time, from 0.025 at half a second to
        // about 0.05 at the end.
        addY += time * kNumberRiseGain;
        object->SetPosition({v2StartPos.x, v2StartPos.y + addY, 0});
        co_await FixedStep{};
    }
    Hide();
}
