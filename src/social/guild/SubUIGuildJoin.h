// Where a player without a guild looks through those that the server recommends, searches by name, and joins or
// applies.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewGuildList;
struct NxGuildInfo;

class SubUIGuildJoin : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgGuildEmblem;
    Ref<Label> txtGuildName, txtGuildMasterName, txtGuildReMark;
    Ref<Button> btnJoin, btnInput;
    Ref<InputField> inputsarch;
    Ref<ScrollView> scrollrect;
    Ref<ScrollViewGuildList> scrollView;  // the pattern of the cells
    Ref<Object> objRight, objRight2;      // the details of a guild, and what stands there until one is chosen
    Ref<Label> txtNoexist;
    Ref<Image> loadingImg;

    SubUIGuildJoin();
    void ResetJoin();
    void CreateScrollView(const List<Shared<NxGuildInfo>>& guilds);
    void OnSelectItem(ScrollViewGuildList& cell);
    FIELDS(imgGuildEmblem, txtGuildName, txtGuildMasterName, txtGuildReMark, btnJoin, btnInput, inputsarch, scrollrect,
           scrollView, objRight, objRight2, txtNoexist, loadingImg)

private:
    Shared<NxGuildInfo> shownGuild;       // in the details; it stays there through a search that does not list it
    Ref<ScrollViewGuildList> selectItem;  // its cell, while it has one
    int searches = 0;                     // only the answer to the last one is shown

    void Search();
    void Join();
};
