// The mover of a part: which of its pictures show, in which order they lie over those of other parts, and the cells
// that light up while it is carried about.
#pragma once

#include "engine/objects/Component.h"
#include "ship/PartsManager.h"

class PartsController;
class SectionShield;
class Sprite;
class SpriteRenderer;

class PartsMoveAndReOder : public Component {
public:
    using Pictures = List<Ref<SpriteRenderer>>;
    Ref<PartsController> partsController;

    // Pictures by layer: always there, while it is whole, once it is a wreck
    Pictures listTopSprite, listMainSprite, listBottomSprite;
    Pictures listTopSpriteLive, listMainSpriteLive, listBottomSpriteLive;
    Pictures listTopSpriteBroken, listMainSpriteBroken, listBottomSpriteBroken;
    Pictures listMainPainting, listSubPainting, listCoat;
    void SortPictures(const Pictures& sprites);
    void LiveObjectImage();
    void DestroyObjectImage();
    void ChangePainting(int id_lut_item, int influencer);
    void ChangePainting(int id_lut_item, int kind, int lv, int influencer);

    bool bSelect = false;
    void UpdateOrder();  // after each change of place or selection
    void OnSelectedParts(Vec3 pos);
    void OnUnSelectParts();

    // The cells below it
    Ref<Object> objGrid, objRedGrid;
    void ShowGrid();
    void ShowRedGrid();
    void HideGrid();
    void HideRedGrid();
    void ShowBatchState();  // whether it may stand where it is

    // Moving it
    EPartsBatchState eBatchState = EPartsBatchState::edge;
    Vec3 m_vdiffmousegaandmeobject{0}, m_vstartpartspos{0}, lastSnapPosition{0};
    Ref<SectionShield> sectionShield;
    void StartMove(Vec3 pos);
    void SetDiffMouserAndGameObject(Vec3 pos);
    void RewindPos();
    Vec3 GetTouchPostion(Vec3 pos);
    void MoveTheObject(Vec3 pos);
    bool CheckBachedGridOut(Vec3 pos);
    static float GetDragLimit();  // cells from the middle of the player's ship

    // The same in the workshop for ships of others
    void OnSelectedEtParts(Vec3 pos, bool isUp = false);
    void OnUnSelectedEtParts();
    void MoveTheEtObject(Vec3 pos);
    bool CheckBachedEtGridOut(Vec3 pos);

    void OnCreate() override;

    // Nothing calls these at present.
    void UpgradObjectImage() {}    // Work on a part is shown by its tools.
    void BuildingObjectImage() {}  // So is its construction.
    void SetCargoStartPos(Vec3 pos) { m_vstartpartspos = pos; }

private:
    bool bChangedSelectLayout = false;
};
