/*
 * Draws ships as flat pictures through PartsManager::Create2DShipParts and checks where the pieces
 * land. Draw passes the records and whose ship it is, and the call fills icons and size, which the
 * tests read afterwards. A cell is 100 units wide, so two guns of five cells side by side give
 * 1000.
 */
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "tests/support/Home.h"

namespace {

class FlatShipTest : public HomeTest {
protected:
    static constexpr int kWideGun = 504;  // five cells by three

    void Draw(const List<Shared<Parts>>& records, bool mine) {
        PartsManager::instance()->Create2DShipParts(records, picture, icons, size.x, size.y, mine, 0, 0);
    }
    static Shared<Parts> Gun(int x, int flipped) {
        return Make<Parts>(Parts{.kind_parts = kWideGun, .level = 1, .x = x, .is_flip = flipped});
    }
    // 1 for what is seen as it was drawn, -1 for its mirror image.
    static int Facing(const Ref<Component>& piece) { return piece->object->WorldMatrix()[0].x > 0 ? 1 : -1; }

    Ref<Object> picture = Object::Make("picture", game->uiPanel)->Add<Rect>()->object;
    List<Ref<PartsController2DIcon>> icons;
    Vec2 size{0};
};

TEST_F(FlatShipTest, AMirroredPartKeepsItsCellsAndItsTextsStayReadable) {
    for (const bool mine : {true, false}) {
        Draw({Gun(0, 0), Gun(5, 1)}, mine);
        ASSERT_EQ(icons.size(), 2u);
        EXPECT_NEAR(size.x, 1000, 0.1);
        const int shipFacing = mine ? 1 : -1;
        for (const Ref<PartsController2DIcon>& icon : icons) {
            // The guns cover cells -2.5 to 2.5 and 2.5 to 7.5, so their middles lie 250 to either
            // side of the picture's. An enemy's ship is mirrored, which puts the flipped gun at
            // -250.
            const float middle = static_cast<float>(shipFacing) * (icon->bDecoFlip ? 250 : -250);
            const Ref<Image> body = icon->listMainImg.front();
            EXPECT_EQ(Facing(body), icon->bDecoFlip ? -shipFacing : shipFacing);
            for (const Ref<Component>& piece : List<Ref<Component>>{body, icon->txtLv, icon->objEquipBox})
                EXPECT_NEAR(piece->object->Position().x - picture->Position().x, middle, 0.1);
            EXPECT_EQ(Facing(icon->txtLv), 1);
            EXPECT_EQ(Facing(icon->objEquipBox), 1);
        }
    }
}

TEST_F(FlatShipTest, LayersOfAllPartsLieOverEachOtherAndTheHoldIsLeftOut) {
    const Shared<Parts> stowed = Gun(20, 0), wreck = Gun(5, 0);
    stowed->is_in_cargo = 1;
    wreck->damaged = 1;
    // At scale 0 distances in world space shrink to nothing, so the size expected below must not
    // depend on the picture's scale.
    picture->SetLocalScale(0);  // as in a panel that is about to unfold
    Draw({Gun(0, 0), stowed, wreck, Make<Parts>(Parts{.kind_parts = 9999})}, true);
    ASSERT_EQ(icons.size(), 2u);
    EXPECT_NEAR(size.x, 1000, 20);  // A hole of the wreck reaches a little beyond it.
    EXPECT_TRUE(icons[0]->object->name.ends_with("_broken"));
    const auto place = [](const Ref<Component>& piece) { return piece->object->SiblingIndex(); };
    // A lower sibling index is drawn earlier and lies underneath. Drawing icons[0] whole before
    // icons[1] would break these three.
    EXPECT_LT(place(icons[1]->listBottomImg.back()), place(icons[0]->listMainImg.front()));
    EXPECT_LT(place(icons[1]->listMainImg.back()), place(icons[0]->listTopImg.front()));
    EXPECT_LT(place(icons[1]->listTopImg.back()), place(icons[0]->txtLv));

    Draw({}, true);
    EXPECT_EQ(picture->ChildCount(), 0);
    EXPECT_EQ(size, Vec2(0));
}

}  // namespace
