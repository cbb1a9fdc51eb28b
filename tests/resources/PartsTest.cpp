/*
 * Holds the parts table against the sprites, templates, missiles and animation clips that its
 * entries name, so that an entry with no counterpart fails here. The plain tests walk the tables,
 * build names from each row and look them up. The fixture at the end needs a running game: its
 * test calls Play() first, then takes each kind level by level. There the two Check helpers add a
 * word to a shared list for whatever is absent, and that list must end up empty.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/media/Audio.h"
#include "engine/templates/Clips.h"
#include "engine/templates/Templates.h"
#include "map/UINpcIcon.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "shared/Rules.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"
#include "shared/sectors/SectorSky.h"
#include "shared/tables/GeneralLUTParts.h"
#include "tests/support/Game.h"
#include "weapons/Missile.h"

// Pictures that no template names at first: the game swaps them in, or shows them in lists.
static std::vector<std::string> PicturesOf(const PartFamily& family) {
    // The template name of a look is the stem for its other pictures: parts_atk_cannon_lv3 leads
    // to parts_atk_cannon_lv3-head and parts_atk_cannon_lv3-foe. A suffix changed here must change
    // in the picture names too.
    std::vector<std::string> names;
    for (int look = 1; look <= family.Looks(); ++look) {
        const std::string name = family.Template(look);
        names.push_back(name);
        if (!family.heads.empty()) names.push_back(name + "-head");
        if (family.Alive()) names.insert(names.end(), {name + "-2", name + "-3"});
        names.push_back(name + "-foe");
    }
    // Icons have a count of their own, apart from Looks(). A family with an empty icon stem adds
    // no icon names, so it is not reported.
    if (!family.icon.empty())
        for (int look = 1; look <= family.Icons(); ++look) names.push_back(family.Icon(look));
    return names;
}

TEST(Parts, EveryPictureThatTheTableNamesIsDrawn) {
    Sprites::Load();
    // Misses are gathered in one string, so a single failure lists them all.
    std::string missing;
    for (const PartFamily& family : PartFamilies())
        for (const std::string& name : PicturesOf(family))
            if (!Sprites::Exists(name)) missing += name + " ";
    EXPECT_EQ(missing, "");
}

TEST(Skies, EveryBodyOfEverySectorIsDrawn) {
    Sprites::Load();
    // The loop stops at the first sector without a sky, which leaves sector one past the last. The
    // backdrop is therefore sector - 1, and the zero is dropped only above 10: after 9 skies
    // sector is 10 and the name is sky-09, after 10 it is 11 and the name is sky-10.
    int sector = 1;
    for (; const SectorSky* sky = FindSectorSky(sector); ++sector)
        for (const SkyBody& body : sky->bodies) EXPECT_TRUE(Sprites::Exists(body.picture)) << body.picture;
    EXPECT_TRUE(Sprites::Exists(Concat("sky-", sector > 10 ? "" : "0", sector - 1)));
}

TEST(Parts, AllTemplatesLoadAndShowPictures) {
    Sprites::Load();
    for (const PartFamily& family : PartFamilies())
        for (int look = 1; look <= family.Looks(); ++look) {
            const std::string name = family.Template(look);
            const Object& part = Templates::Pattern("Prefabs/Parts/" + name);
            // Two objects may go without a sprite, spGuildMark and Muzzle. A renderer on any other
            // object, hidden ones included, needs one.
            for (const auto& renderer : part.GetAllInChildren<SpriteRenderer>(Hidden::Include))
                EXPECT_TRUE(renderer->sprite || renderer->object->name == "spGuildMark" ||
                            renderer->object->name == "Muzzle")
                    << name << " " << renderer->object->name;
            EXPECT_TRUE(part.FindByTag("PARTIMG"));
            // The tag must be there exactly when the family has heads, so a superfluous one fails
            // as well as a missing one.
            EXPECT_EQ(static_cast<bool>(part.FindByTag("WEAPONE")), !family.heads.empty());
            Templates::Pattern("Prefabs/Parts2D/parts2d_" + name);
            Templates::Pattern("Prefabs/Parts2D/parts2d_" + name + "_broken");
        }
    Templates::Clear();
}

TEST(Parts, RandomIconsShowLaterLooksTooAndEveryCrewHasACargoBadge) {
    const Ref<ResManager> pictures = ResManager::instance();
    std::set<const Sprite*> drawn;
    // The draws are random, so many are needed for a later look to turn up. The set keeps each
    // sprite once, and a null draw stays in it for the next check to find.
    for (int i = 0; i < 200; ++i) drawn.insert(pictures->GetRandomPartsIcon());
    EXPECT_FALSE(drawn.contains(nullptr));
    // The lambda tests icon itself because the expectation above reports a null without stopping
    // the test.
    EXPECT_TRUE(std::ranges::any_of(drawn, [](const Sprite* icon) { return icon && icon->name.ends_with("_07"); }));

    for (int crew = 1; crew <= 7; ++crew) EXPECT_EQ(pictures->GetNpcCargeIcon(crew)->npcType, crew);
    EXPECT_EQ(pictures->GetNpcCargeIcon(1)->imgCargo[2]->sprite, pictures->GetPartsIcon(2063, 1));
    EXPECT_FALSE(pictures->GetNpcCargeIcon(8));
}

TEST(Parts, AnEnemysPartShowsItsColours) {
    Sprites::Load();
    // The change is made on a copy of the template. The suffix goes behind the whole present name,
    // so a gun that shows a -head picture ends in -head-foe.
    const Ref<Object> part = Instantiate("Prefabs/Parts/parts_atk_cannon_lv3");
    ShowEnemyPictures(*part);
    EXPECT_EQ(part->FindByName("Body")->Get<SpriteRenderer>()->sprite->name, "parts_atk_cannon_lv3-foe");
    EXPECT_EQ(part->FindByName("Gun1")->Get<SpriteRenderer>()->sprite->name, "parts_atk_cannon_lv3-head-foe");
    // No fixture cleans up after this test, so it removes its own copy.
    part->DestroyNow();
}

// Its number is how a gun finds it in the pool.
TEST(Parts, EveryMissileHasItsTemplate) {
    // The name finds the template and the number inside must match the row. A template copied for
    // a new missile with the old number left in fails here.
    for (const MissileKind& missile : MissileKinds())
        EXPECT_EQ(Templates::Pattern(Concat("Prefabs/Missile/", missile.name)).Get<Missile>()->missile_kind,
                  missile.kind)
            << missile.name;
}

// A weapon without these events never fires, or never again.
TEST(Parts, AttackClipsFireAndEnd) {
    // Joins the event calls of a level 1 clip in their stored order, with a space after each. A
    // clip that is not found gives the same empty text as one without events.
    const auto calls = [](const PartFamily& family, const std::string& clip) {
        std::string all;
        const Clip* found = ClipFiles::Find("Parts/" + family.name, family.kindName + "_" + clip + "_lv1");
        if (found)
            for (const Clip::Event& event : found->events) all += event.call + " ";
        return all;
    };
    // The first text is how Attack must end, so other events may come before it. The second is the
    // whole of AttackEnd.
    const std::map<PartFire, std::pair<std::string, std::string>> expected = {
        {PartFire::Shots, {"CBFireMissile CBEndAttackAnimation ", ""}},
        {PartFire::Beam, {"CBFireMissile CBEndAttackAnimation ", "CBEndAttackEndAnimation "}},
        {PartFire::Launch, {"CBSkillNuclear CBSkillAnimationEnd ", ""}},
    };
    for (const PartFamily& family : PartFamilies()) {
        const auto found = expected.find(family.weapon.fire);
        if (found == expected.end()) continue;
        EXPECT_TRUE(calls(family, "Attack").ends_with(found->second.first)) << family.name;
        EXPECT_EQ(calls(family, "AttackEnd"), found->second.second) << family.name;
    }
    EXPECT_TRUE(ClipFiles::Find("Parts/parts_atk_cerberus", "ATK_ninetail_Attack_lv1"));
}

class WholeParts : public GameTest {
protected:
    using Lacks = std::vector<std::string>;

    // A launch that nobody thought of sounds like any missile's end.
    static bool HasLaunchSound(int kind) {
        // Effects of the kind asked before are stopped and a frame is run, so that what plays
        // afterwards comes from this call.
        SoundManager::instance()->StopAllEffSound();
        App::Frame(0.25);
        SoundManager::instance()->PlaySoundLauch(kind);
        for (int i = 0; i < Audio::kEffectCount; ++i)
            if (Audio::Effect(i).Playing()) return Audio::Effect(i).Clip() != Audio::Clip("Missile_Boom");
        return false;
    }
    static bool HasFinish(int kind, int level) {
        Colour main, sub;
        ResManager::instance()->GetPaintColor(0, kind, level, main, sub, 0);
        // White counts as no finish, so a finish that really is white would be reported too.
        return main != Colour::White;
    }
    static void CheckLooks(const PartFamily& family, const GeneralLUTParts& row, Lacks& lacks) {
        const bool seen = family.kind != IC_stydy_viper;  // Its lab is not for sale yet.
        ResManager& pictures = *ResManager::instance();
        const std::string path = pictures.GetPartsPath(family.kind, row.level);
        if (!Templates::Exists("Prefabs/Parts/" + path)) lacks.push_back("template");
        if (seen && !pictures.GetPartsIcon(family.kind, row.level)) lacks.push_back("icon");
    }
    static void CheckWeapon(const PartFamily& family, const GeneralLUTParts& row, Lacks& lacks) {
        if (PublicFunc::instance()->GetDPS(row, 0, 0) <= 0) lacks.push_back("firepower");
        if (!family.Alive() && !HasFinish(family.kind, row.level)) lacks.push_back("finish");
        // Firepower and finish depend on the level. What follows depends on the kind alone, so
        // asking at level 1 is enough and keeps a lack from being repeated for each level.
        if (row.level > 1) return;
        if (PartsController::TypeOfKind(family.kind) != EPartsType::attack) lacks.push_back("role");
        if (!HasLaunchSound(family.kind)) lacks.push_back("sound");
        if (!family.Alive() && family.main.w == 0) lacks.push_back("paint");
        if (!Rules::TakesWeaponEquipment(family.kind)) lacks.push_back("room for equipment");
    }
};

// What is forgotten of a new gun shows nowhere else: it flies, and shoots in silence, in white or without harm.
TEST_F(WholeParts, NoKindLacksAnythingAtAnyLevel) {
    Play();
    // Levels run from 1 until the server has no row for the next one, so new levels are covered
    // without a change here.
    for (const PartFamily& family : PartFamilies())
        for (int level = 1; const Shared<GeneralLUTParts> row = www->GetGeneralParts(family.kind, level); ++level) {
            Lacks lacks;
            CheckLooks(family, *row, lacks);
            // Families that fire in another way, or not at all, need only their looks.
            if (family.weapon.fire == PartFire::Shots || family.weapon.fire == PartFire::Beam)
                CheckWeapon(family, *row, lacks);
            EXPECT_THAT(lacks, testing::IsEmpty()) << family.kindName << " at level " << level;
        }
}
