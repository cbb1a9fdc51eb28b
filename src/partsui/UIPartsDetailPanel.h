// All about one part: its numbers against those of its highest level, what it is for, and its equipment.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class GageListChildObject;
class PartsController;
class ScrollViewItem;
class SkillPartsDetail;
struct GeneralLUTParts;
struct StrgItct;

class UIPartsDetailPanel : public UIBase {
public:
    Ref<Image> imgPartsIcon;
    Ref<Label> m_txt_detail_title, txtPartsName;
    List<Ref<GageListChildObject>> gageObjects;
    // The description stands in the first, beside the skill block in the second, and beside the hangar in the third.
    Ref<Label> txtDescription, txtDescription2, txtInterceptorHangarScript;
    Ref<SkillPartsDetail> skillPartsDetail;
    Ref<Object> objInterceptorHanger;
    Ref<Rect> m_rect_hangar_scrollview;
    Ref<ScrollViewItem> m_item_hangar_scrollitem;  // the pattern of the hangar's cells
    Ref<Label> txtHangarEmpty;
    List<Ref<ScrollViewItem>> listItctStrgItem;
    List<Ref<Image>> imgEquip;  // by slot
    Ref<Label> txtEquipDesc, txtNoEquip;
    Ref<Button> m_btn_detail_exit;

    Ref<PartsController> partsController;
    Shared<GeneralLUTParts> nowLevelInfo, lastLevelInfo;

    void Init();
    void SetDetailPanel(Ref<PartsController> parts);
    void SetEquipIcon(const PartsController& parts);
    void SetItctStrgList();  // Does nothing unless the hangar is shown.
    void CreateStrgScrollview(Ref<Rect> content, Ref<ScrollViewItem> pattern, const StrgItct& stored);

    // The sections, by the part's type
    void SetConmandcenter();
    void SetLegendParts();
    void SetPowerSystem();
    void SetProductionRes();
    void SetProductionInterceptor();
    void SetStudyInterceptor();
    void SetHangarInterceptor();
    void SetAttack();
    void SetDef();
    void SetSkill();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(imgPartsIcon, m_txt_detail_title, txtPartsName, gageObjects, txtDescription, txtDescription2,
           txtInterceptorHangarScript, skillPartsDetail, objInterceptorHanger, m_rect_hangar_scrollview,
           m_item_hangar_scrollitem, txtHangarEmpty, imgEquip, txtEquipDesc, txtNoEquip, m_btn_detail_exit)

private:
    enum class Block { None, Skill, Hangar };
    void ShowSection(std::initializer_list<size_t> rows, Block block);
    void ShowHitPoints(size_t row);
};
