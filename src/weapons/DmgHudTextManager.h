// The numbers that rise from a hit or a repair. A hundred of them take turns.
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

    void ShowDmgHudText(EDMGHudTextType kind, const std::string& text, Vec2 position, bool bCritical);
    FIELDS(arrSpNum, loscale)

private:
    void WriteDigits(const std::string& text, int firstDigit);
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
