// The numbers that rise from a hit or a repair. A hundred of them take turns. So that they can be read, hits of one
// kind in quick succession at one place add up to one number, and other numbers make way for it.
#pragma once

#include "core/MonoSingleton.h"

class SpriteRenderer;

// The values are also where each set of digits begins among ResManager's.
enum class EDMGHudTextType { eNormalDmg = 0, eAcidBomb = 1, eShieldDmg = 10, eRecovery = 30, eRecoverySP = 30 };

// One number, written with up to five digit pictures.
class UIDmgHudText : public Component {
public:
    List<Ref<SpriteRenderer>> arrSpNum;  // the first holds the last digit
    float loscale = 0.6f;
    Vec2 v2StartPos{0};
    bool bStart = false;
    float time = 0, addY = 0;

    // `position` is where it begins, after the manager has scattered it.
    void ShowDmgHudText(EDMGHudTextType kind, const std::string& text, Vec2 position, bool bCritical);
    Vec2 RoomBeside(float otherScale) const;             // between this number and one of that scale
    bool Covers(Vec2 position, float otherScale) const;  // one that began there would overlap this one
    bool IsFresh() const;
    // Adds to a fresh number with the same digits; false for any other.
    bool Add(EDMGHudTextType kind, const std::string& text, bool bCritical);
    void Hide();
    FIELDS(arrSpNum, loscale)

private:
    int64_t value = 0;
    EDMGHudTextType shownKind = EDMGHudTextType::eNormalDmg;
    bool critical = false;
    float scale = 1;
    void Write(int64_t damage, const std::string& text);
    Routine CoRise();
};

class DmgHudTextManager : public MonoSingleton<DmgHudTextManager> {
public:
    List<Ref<UIDmgHudText>> listHudText;
    size_t index = 0;

    // Fills the pool unless it is full already; its size does not depend on the parts.
    void SetDmgHudTextManager(int partsAllNum);
    // `richText` is a number without a sign, and `v2Pos` a place in the world.
    void ShowDmgHudText(EDMGHudTextType kind_num, const std::string& richText, Vec2 v2Pos, bool bCritical);
    void RemoveAllHudText();
};
