// One part in a flat picture of a ship. On demand it shows its level, its equipment and what is left of it.
#pragma once

#include "engine/widgets/Label.h"
#include "shared/Records.h"

struct GeneralLUTParts;
enum class EPartsType;
enum class EShieldType;

class PartsController2DIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    static constexpr float kCell = 100;  // units of the picture to a cell of the ship

    int idObject = 0;
    Shared<Parts> dataParts;
    Shared<GeneralLUTParts> generalLutParts;
    int partsSizeX = 1, partsSizeY = 1;  // cells
    EPartsType parts_type{};
    EShieldType shield_type{};
    List<OptionalRef<Object>> listShine;
    int kind_parts = 0, level = 0;
    bool bDecoFlip = false;
    float decoRotate = 0;  // quarter turns, clockwise

    // The layers of its pictures. The finished picture of a ship has them beside the part, each layer over the one
    // before.
    List<OptionalRef<Image>> listBottomImg, listMainImg, listTopImg;
    List<Ref<Image>> listMain, listSub;  // painted in the main and in the secondary colour
    List<Ref<Image>> listCoat;
    Ref<Rect> rect;

    // What it tells about the part; a template may leave out any of these.
    OptionalRef<Label> txtLv, txtHp;
    OptionalRef<Image> imgGrid, imgHp;  // the parent of imgHp is the frame of the bar
    Ref<Rect> objEquipBox, objEquipSlot1, objEquipSlot2, objEquipSlot3;
    Ref<Image> imgSlot1, imgSlot2, imgSlot3, imgRank1, imgRank2, imgRank3;
    Ref<Image> imgGuildEmblem;
    bool bShowEquip = false;

    void GetComponents();  // finds what the template marks with tags
    Shared<GeneralLUTParts> InitPart(Shared<Parts> parts, bool enemy);
    void ShowEquipSlot(bool raid);  // in a raid with the bar of its hit points
    void HideEquipSlot() { ShowFacts(false, false); }
    void SetHpText(const std::string& str, int hp, int hpmax);
    void ChangePainting(int id_lut_item, int is_influencer);
    // Turns its texts and its equipment back after the part itself was mirrored or turned.
    void KeepFactsUpright();

    void OnCreate() override;
    FIELDS(partsSizeX, partsSizeY, listShine, listBottomImg, listMainImg, listTopImg, txtLv, txtHp, imgGrid, imgHp)

    // Nothing calls these at present.
    Shared<GeneralLUTParts> InitPart(int kind, int partLevel, int tempid, bool enemy);
    Ref<Rect> GetRect() const { return object->rect; }

private:
    void ShowAsEnemy();
    void ShowEquipment();
    void ShowGuildEmblem(bool mine);
    void ShowFacts(bool shown, bool withHp);
    void EnlargeLevel();
};
