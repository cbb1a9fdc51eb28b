// The collection book: two tabs of records in two rows that scroll sideways, and the details of the one that is tapped.
// Its records are placeholders so far.
#pragma once

#include "core/widgets/TestCollection.h"
#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class CanvasGroup;
class ScrollViewItem;
class UIButton;

class UICollection : public UIBase {
public:
    // The values are the button positions in btnsRadioTap, since the index of the tapped button is
    // compared with them.
    enum ETap { eCollection, eResCollection };

    Ref<Button> btnBack;
    List<Ref<UIButton>> btnsRadioTap;
    Ref<Object> rectContents, rectDetail, rectScrollview;
    Ref<ScrollViewItem> itemList;
    Ref<Label> txtTitle, txtDescript;
    OptionalRef<Image> imgDetailIcon;
    Ref<CanvasGroup> canvasGroup;
    // Must stay above 0, since CoScaleHeight divides by half of it; a larger value makes both
    // folds slower.
    float detailModeAnimationTime = 0.3f;  // seconds

    List<TestCollection> listCollection, listResCollection;
    bool bDetailMode = false;  // the details are shown in full

    UICollection();
    void Init();
    void ResetCollection();
    void OnRadioButton(const List<Ref<UIButton>>& btns, int idx);
    void RefreshBlackMarketScrollview(int idx);
    void CreateCollectionScrollview(Ref<Object> content, Ref<ScrollViewItem> pattern, const List<TestCollection>& list);
    // Both tabs share the cells and the layout, so only the list differs.
    void CreateResCollectionScrollview(Ref<Object> content, Ref<ScrollViewItem> pattern,
                                       const List<TestCollection>& list) {
        CreateCollectionScrollview(content, pattern, list);
    }
    void OnSelectCollection(const TestCollection& record);
    // Stops a running routine and starts over, whereas HideDetailViewAnimation lets a hiding that
    // has begun finish.
    void ShowDetailViewAnimation();
    void HideDetailViewAnimation();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;

    void OnFrame() override;
    FIELDS(btnBack, btnsRadioTap, rectContents, rectDetail, rectScrollview, itemList, txtTitle, txtDescript,
           imgDetailIcon, canvasGroup, detailModeAnimationTime)

private:
    Routine ShowCollectionDetailView();
    Routine HideCollectionDetailView();
    // `view` is taken by value because the coroutine keeps its own copy across the waits; a
    // reference could outlive what it names.
    Routine CoScaleHeight(Ref<Object> view, float goal);
};
