// One row of a battle's statistics: a part or a kind of part, with bars for the damage that it dealt, the damage that
// it took and what it repaired. For a shield the first bar shows what it held off.
#pragma once

#include "engine/widgets/Widgets.h"

class PartsController;

class ScrollViewBattleInfo : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> iconParts;
    Ref<Button> btnParts;
    Ref<Label> txtDamage, txtDamaged, txtRecovery;
    Ref<Image> imgDamage, imgDamaged, imgRecovery;
    Colour colDam, colDef;  // of the first bar: for weapons, and for shields
    // Only the player's parts show their durability. The bar of before the battle lies behind that of now.
    Ref<Label> txtdura;
    Ref<Image> imgDura1, imgDura2;
    Ref<Object> objBroken, objPercent;
    Ref<PartsController> partsController;

    void SetInfo(PartsController& parts);
    // The durabilities are sums over the kind's parts, and `duraper` is their sum when all are whole.
    void SetInfo(int kind, int lv, float damage, float damaged, float recovery, float durapre, float duranow,
                 float duraper, bool enemy);
    // For the summary of a raid, which knows its own maxima.
    void SetInfo(int kind, int lv, float damage, float damaged, float defence, float recovery, float max_damage,
                 float max_damaged, float max_recovery, bool enemy);
    FIELDS(iconParts, btnParts, txtDamage, txtDamaged, txtRecovery, imgDamage, imgDamaged, imgRecovery, colDam, colDef,
           txtdura, imgDura1, imgDura2, objBroken, objPercent)

private:
    struct Columns {
        float damage = 0, damaged = 0, recovery = 0;
    };
    void ShowPart(int kind, int lv, const std::string& name, bool enemy);
    void ShowKind(int kind, int lv, bool enemy);
    void ShowColumns(const Columns& values, const Columns& maxima, bool shield);
    void ShowDurability(float before, float after);
};
