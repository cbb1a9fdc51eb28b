// What a skill part or an interceptor lab gives: at its present level, at the next one where an upgrade is offered,
// and against its highest level.
#pragma once

#include "engine/widgets/Widgets.h"

class GageListChildObject;
enum class EGageListType;
struct GeneralLUTParts;

class SkillPartsDetail : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Level = Shared<GeneralLUTParts>;
    Ref<Image> imgIcon;
    Ref<Label> txtName;
    OptionalRef<Label> txtDesc;
    List<Ref<GageListChildObject>> gageObjects;
    Ref<ScrollView> scrollRect;

    void SetSkillPartsDetail(const Level& now, const Level& last) { SetSkillPartsDetail(now, now, last, true); }
    // With `bInfo` no change is shown.
    void SetSkillPartsDetail(const Level& now, const Level& next, const Level& last, bool bInfo);
    void SetItctStudyDetail(const Level& now, const Level& last) { SetItctStudyDetail(now, now, last); }
    void SetItctStudyDetail(const Level& now, const Level& next, const Level& last);

    // The lines that name what a weapon or a craft can attack, and what it attacks first.
    static EGageListType TargetLine(int atk_target);
    static EGageListType FavouriteLine(int atk_first_target);
    FIELDS(imgIcon, txtName, txtDesc, gageObjects, scrollRect)

private:
    void ShowRows(size_t count);
    void ShowIcon(const Sprite* sprite, float magnification);
    void ShowNuclear(const GeneralLUTParts& now, const GeneralLUTParts& next, const GeneralLUTParts& last, bool bInfo);
};
