// Managers are there once, wherever they come from.
#include "tests/engine/World.h"

#include "battle/BattleManager.h"

namespace {

class TestManager : public MonoSingleton<TestManager> {};

using Managers = WorldTest;

TEST_F(Managers, AreFoundOrMadeWhenTheyAreAskedFor) {
    EXPECT_FALSE(TestManager::IsCreate());
    const Ref<TestManager> made = TestManager::instance();
    EXPECT_EQ(made->object->name, "Temp Instance of TestManager");

    const Ref<TestManager> copy = Object::Make("copy")->Add<TestManager>();
    EXPECT_EQ(TestManager::instance(), made);
    copy->object->DestroyNow();
    EXPECT_EQ(TestManager::instance(), made);  // found again
    made->object->DestroyNow();
    EXPECT_FALSE(TestManager::IsCreate());

    EXPECT_FALSE(BattleManager::instance());  // outside a battle there is none
}

}  // namespace

template struct Registered<TestManager>;
