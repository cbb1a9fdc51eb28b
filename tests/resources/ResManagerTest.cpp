// What the registry answers to keys, ids and names.
#include <set>

#include "tests/support/Peer.h"

#include "core/player/PublicFunc.h"
#include "engine/drawing/Sprite.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Files.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Label.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "resources/UILocalizingText.h"
#include "server/tables/Tables.h"
#include "shared/Settings.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/GeneralLUTParts.h"

namespace {

// Puts a short English file in place of the full one and has the registry read it, so that the
// tests know each text they ask for. The registry and the server are shared instances: what a test
// sets on them is not undone by this class, which removes only its document.
class Resources : public WorldTest {
protected:
    Resources() {
        // The first line has no separator and is passed over. STRKEY#A stands there twice, and the
        // tests expect Hello, so the later entry wins.
        Documents::Write(
            "EN",
            "a heading\nSTRKEY#A @ old@\nSTRKEY#A @ Hello@\nSTRKEY#TWO#LINES @ a\\nb@\n"
            "STRKEY#DESTROY#OBJECT @ Destroy {0}@\nSTRKEY#ME @ I am [user]@\nSTRKEY#CROWN @ [legendparts]!@\n");
        res->InitLocal();
    }
    ~Resources() override { Documents::Delete("EN"); }
    std::string Say(const std::string& key) { return res->GetLocalizingStringWithKey(key); }

    // Members are set before the constructor's body runs, so res is ready for InitLocal() although
    // it is declared last.
    Ref<ResManager> res = ResManager::instance();
};

}  // namespace

TEST_F(Resources, KeysGiveWords) {
    WWWServer::instance()->user_name = "<b>Ann";
    // Underscores and spaces in a key are evened out, so "STRKEY_ A" finds STRKEY#A, and an
    // unknown key comes back in its evened form. Text that does not begin like a key is returned
    // untouched. [KILL] puts the found words into STRKEY#DESTROY#OBJECT, which makes "Destroy {0}"
    // into "Destroy Hello", but an unknown key is not wrapped. The user's name is escaped, so its
    // <b> shows as letters.
    const std::vector<std::pair<std::string, std::string>> cases = {
        {"", ""},
        {"STRKEY#A", "Hello"},
        {"STRKEY_ A", "Hello"},
        {"STRKEY#TWO#LINES", "a\nb"},
        {"STRKEY_NO_SUCH", "STRKEY#NO#SUCH"},
        {"no_key at all", "no_key at all"},
        {"[KILL]STRKEY#A", "Destroy Hello"},
        {"[KILL]STRKEY#NO#SUCH", "STRKEY#NO#SUCH"},
        {"STRKEY#ME", "I am <color=yellow>" + Label::Escape("<b>Ann") + "</color>"},
        {"STRKEY#CROWN", "[legendparts]!"},
        {"STRKEY#GUILD", "Guild"},  // newer than the file
    };
    for (const auto& [key, text] : cases) EXPECT_EQ(Say(key), text) << key;
    // Several rankings can lead to one part, as 14 and 47 do. The expected name is looked up with
    // Say() as well, so the check does not depend on its wording. Spelling out the first pair lets
    // the type of the whole list be deduced.
    for (const auto& [ranking, parts] : {std::pair{13, "REAPER"}, {14, "SWORD"}, {47, "SWORD"}, {102, "MARK"}}) {
        res->preRanking = ranking;
        EXPECT_EQ(Say("STRKEY#CROWN"), "<color=#FBC809FF>" + Say(Concat("STRKEY#PARTS#", parts)) + "</color>!");
    }
    Parts gun;
    gun.parts_name = Text("<b>Ann");
    // A part's own name is escaped like the user's, so that tags in it are not obeyed.
    EXPECT_EQ(res->GetPartsName(gun, {}), Label::Escape("<b>Ann"));
}

TEST_F(Resources, ABrokenFileIsReplaced) {
    Documents::Write("VERSION", "1162@1@\n");
    // STRKEY#B has nothing between its separators, which is enough to condemn the whole file.
    // InitLocal() then empties VERSION and puts the packaged text in the place of EN.
    Documents::Write("EN", "STRKEY#A @ Hello@\nSTRKEY#B @@\n");
    res->InitLocal();
    EXPECT_EQ(Documents::Read("VERSION"), "");
    EXPECT_EQ(Documents::Read("EN"), res->GetStringFromFile("Txt/EN"));
    // The replacement is not in use at once: Hello is still the answer here. Some frames later the
    // packaged file has been taken up, and as it does not have this key, the key itself comes
    // back.
    EXPECT_EQ(Say("STRKEY#A"), "Hello");
    Frames(40);
    EXPECT_EQ(Say("STRKEY#A"), "STRKEY#A");
}

TEST_F(Resources, LabelsFollowTheLanguage) {
    // The label holds the key, yet counts the letters of the words it shows: 5 for Hello, then 2
    // for Hi, without its text being set again.
    const auto label = Object::Make("Canvas")->Add<Canvas>()->object->Add<Label>();
    label->text = "STRKEY#A";
    EXPECT_EQ(label->LetterCount(), 5);
    // This has to be written before SetLanguage(), which is the call that makes the texts be read
    // anew.
    Documents::Write("EN", "STRKEY#A @ Hi@\n");
    PublicFunc::instance()->SetLanguage(10);
    EXPECT_EQ(label->LetterCount(), 2);
}

TEST_F(Resources, BannedWordsAreMaskedInChatAndRefusedInNames) {
    std::string text = "What the SHIT Shit, this is shit";
    // The text is masked in place and the result tells whether anything was found. Chat masks the
    // word in all capitals and in all small letters, but leaves the mixed spelling alone.
    EXPECT_TRUE(res->GetCheckFuckChat(text));
    EXPECT_EQ(text, "What the **** Shit, this is ****");
    text = "Сука!";
    EXPECT_FALSE(res->GetCheckFuckChat(text));
    text = "xХУЙx";
    // Names are searched inside words too, hence the x on either side. The three Cyrillic letters
    // take six bytes in UTF-8 and give three stars, so letters are counted, not bytes.
    EXPECT_TRUE(res->GetCheckFuckCharactor(text));
    EXPECT_EQ(text, "x***x");
    text = "Fulbright";
    EXPECT_FALSE(res->GetCheckFuckCharactor(text));
}

TEST_F(Resources, PartsChangeTheirLooksWithTheirLevel) {
    struct Case {
        int kind, level, look;
        const char *icon, *path;
    };
    // The look, the icon and the path do not always go together. Kind 201 has look 5 at level 10
    // and look 10 at level 15, yet its icon stays at 05 and its path becomes empty. Level 0 still
    // gives look 1 for kind 507. Look 0 goes with names that have no level in them, such as those
    // of kind 514.
    const std::vector<Case> cases = {
        {1, 2, 1, "icon_part_core_01", "parts_comandcenter_lv1"},
        {1, 19, 10, "icon_part_core_10", "parts_comandcenter_lv10"},
        {201, 10, 5, "icon_part_production_05", "parts_ic_production_lv5"},
        {201, 15, 10, "icon_part_production_05", ""},
        {401, 8, 9, "icon_part_natter_lab_05", ""},
        {507, 0, 1, "icon_part_canon_01", "parts_atk_cannon_lv1"},
        {510, 20, 10, "", ""},
        {514, 3, 0, "icon_part_physical_flare", "parts_def_physical_flare"},
        {518, 15, 10, "", ""},
        {520, 12, 1, "icon_part_tron_01", "parts_atk_tron_lv1"},
        {522, 3, 3, "", "parts_atk_cerberus_lv3"},
        {901, 20, 10, "", ""},
        {2001, 7, 0, "part_etc_cargo_alien_01", "parts_cargo_alien_01"},
        {4007, 1, 0, "meteor_01", ""},
    };
    for (const Case& each : cases) {
        const std::string part = Concat(each.kind, " at level ", each.level);
        EXPECT_EQ(ResManager::GetPartsCostumeLv(each.kind, each.level), each.look) << part;
        const Sprite* icon = res->GetPartsIcon(each.kind, each.level);
        // No icon at all is compared as an empty name, which is what "" in the table stands for.
        EXPECT_EQ(icon ? icon->name : "", each.icon) << part;
        EXPECT_EQ(res->GetPartsPath(each.kind, each.level), each.path) << part;
    }
    Colour main, sub;
    res->GetPaintColor(0, 501, 12, main, sub);
    EXPECT_EQ(main, Colour::Parse("#60844d"));
    EXPECT_EQ(sub, Colour::Parse("#407a6f"));
    // Kind 201 at level 15 has no colour of its own and gives white. The same kind and level with
    // 705 in front take the main colour of that paint.
    res->GetPaintColor(0, 201, 15, main, sub);
    EXPECT_EQ(main, Colour::White);
    res->GetPaintColor(705, 201, 15, main, sub);
    EXPECT_EQ(main, Colour::Parse(res->GetPaintMainColor(705)));
}

TEST_F(Resources, TheTalksAboutTheBurgerShowIt) {
    constexpr int kShownInTalks = 14, kBurger = 35;
    // The pages are compared, not the sprites, as the two lists may hold different objects for the
    // same picture.
    EXPECT_EQ(res->GetDialogItemIcon(kShownInTalks)->page, res->GetItemIcon(kBurger)->page);
}

TEST_F(Resources, ATuningSheetIsTakenWholeOrNotAtAll) {
    const Ref<WWWServer> server = WWWServer::instance();
    // An ASSERT, because the lines below read rows of this table and cannot go on without it.
    ASSERT_TRUE(server->GetLutData(TableText(StaticTables::e_lut_missile), StaticTables::e_lut_missile));
    const int before = server->GetLUTMissile(1007, 1)->min_dmg;
    // Cells are parted by @ and values by commas. After three cells that are passed over, each row
    // has its values for levels 1 to 5 in every second place from the third: 100 to 140 in the
    // first row, which is min_dmg, so level 5 gets 140. The third row gives time_md, 1.5 at level
    // 1.
    const std::string rows = "a@b@c@x,x,100,x,110,x,120,x,130,x,140@x,x,1,x,2,x,3,x,4,x,5@x,x,1.5,x,2,x,3,x,4,x,5@";
    // The unreadable value is the very last one. That min_dmg stays as it was shows that nothing
    // is stored before the whole sheet has been read.
    EXPECT_FALSE(res->TuneMissile(rows + "x,x,1,x,2,x,3,x,4,x,?@"));
    EXPECT_EQ(server->GetLUTMissile(1007, 1)->min_dmg, before);
    EXPECT_TRUE(res->TuneMissile(rows + "x,x,1,x,2,x,3,x,4,x,5@"));
    EXPECT_EQ(server->GetLUTMissile(1007, 5)->min_dmg, 140);
    EXPECT_FLOAT_EQ(server->GetLUTMissile(1007, 1)->time_md, 1.5f);
}

using Downloads = PeerTest;

TEST_F(Downloads, WhatIsFarTooLongIsLeftAlone) {
    ASSERT_TRUE(www->GetLutData(TableText(StaticTables::e_lut_missile), StaticTables::e_lut_missile));
    const Ref<ResManager> res = ResManager::instance();
    const std::string picture = Assets::Read("pictures/npc-02.png").value(), level = "@x,x,1,x,2,x,3,x,4,x,5";
    Settings::Get().tuning_sheet = peer.Address() + "sheet";
    // The long round must come first: once a picture has been taken, GetEndPopImg() would no
    // longer be null. Both rounds send the same sheet and picture, with 10 << 20, or 10,485,760,
    // blanks behind them or none, so only the length can make the difference.
    for (const size_t excess : {10u << 20, 0u}) {
        peer.SaysRaw("sheet", "a@b@c" + level + level + level + level + "@" + std::string(excess, ' '));
        peer.SaysRaw("picture", picture + std::string(excess, ' '));
        bool tuned = false;
        // The callback writes to tuned, which lives for one round only, so the answers have to
        // come in through Arrive() before the round ends.
        res->GetGoogleSheetCrescendo([&](bool done) { tuned = done; });
        res->DownLoadEndPop(peer.Address() + "picture");
        Arrive();
        EXPECT_EQ(tuned, excess == 0);
        EXPECT_EQ(res->GetEndPopImg() != nullptr, excess == 0);
    }
    // The settings outlive this test, and the address in them is of use only while its peer
    // answers.
    Settings::Get().tuning_sheet.clear();
}

TEST_F(Resources, DevelopersTablesFillRowsOfTheirKind) {
    const Ref<WWWServer> server = WWWServer::instance();
    ASSERT_TRUE(server->GetLutData(TableText(StaticTables::e_lut_missile), StaticTables::e_lut_missile));
    const std::string rest = "\t1\t2\t3\t4\t5\t6\t7\t8\t0.5\t10\t11\t";
    // The heading is passed over, and 1,200 is read as 1200 despite its comma. The second row has
    // an empty kind, so it is not taken as level 2 of kind 1.
    res->ReceivedGoogleData("미사일",
                            "kind\tname\tlevel\n1\tgun\t1\t2.5\t1,200" + rest + "-\n\t\t2\t9\t9" + rest + "9\n");
    EXPECT_EQ(server->GetLUTMissile(1, 1)->atk_dmg, 1200);
    EXPECT_FLOAT_EQ(server->GetLUTMissile(1, 1)->speed, 2.5f);
    EXPECT_EQ(server->GetLUTMissile(1, 1)->min_dmg, 0);
    EXPECT_NE(server->GetLUTMissile(1, 2)->atk_dmg, 9) << "an empty cell ends a kind";
    // The first row is sound and the second has a ? for its speed. As the damage stays 1200
    // instead of becoming 7, the good row was held back too.
    res->ReceivedGoogleData("미사일", "1\tgun\t1\t7\t7" + rest + "7\n1\tgun\t2\t?\t7" + rest + "7\n");
    EXPECT_EQ(server->GetLUTMissile(1, 1)->atk_dmg, 1200) << "a tab is read whole or not at all";
}

TEST_F(Resources, HolidaysSayHowLongTheyLast) {
    const Ref<Object> object = Object::Make("labels");
    const Ref<UILocalizingText> labels = object->Add<UILocalizingText>();
    const Ref<Label> period = Object::Make("period")->Add<Label>();
    labels->txt_event_xmas_period = period;
    // Asked before this test gives the server a start date, the label shows a fixed period with
    // its months and days unpadded.
    labels->IntLocalizing();
    EXPECT_EQ(std::string(period->text), "2020-12-17 to 2021-1-2");
    WWWServer::instance()->nx_basic = Make<NxBasic>();
    // Once there is a start date, only its day is shown: the time behind it is cut off and no end
    // is named.
    WWWServer::instance()->nx_basic->event_start_date = "2024-12-20 00:00:00";
    labels->IntLocalizing();
    EXPECT_EQ(std::string(period->text), "From 2024-12-20");
}

// Names in quotation marks behind a word such as `GetSprite(`.
static std::set<std::string> NamesBehind(const std::string& word, const std::string& text) {
    std::set<std::string> names;
    // In x.GetSprite("hull") the word is found at 2 and is 10 long, so the name starts at 13, just
    // behind the quotation mark, and runs to the next one. A call with a variable has no quotation
    // mark there and is not matched.
    for (size_t at = text.find(word + '"'); at != text.npos; at = text.find(word + '"', at + 1)) {
        const size_t start = at + word.size() + 1;
        const std::string name = text.substr(start, text.find('"', start) - start);
        // Empty names and names with a $ in them are left out, so these are never reported as
        // missing.
        if (!name.empty() && name.find('$') == name.npos) names.insert(name);
    }
    return names;
}

TEST_F(Resources, EveryPictureThatIsLookedUpIsDrawn) {
    StaticTables& tables = *WWWServer::instance();
    // The loops below walk these tables, and one left empty would let its loop pass with nothing
    // looked at.
    for (int i = 0; i < StaticTables::kTableCount; ++i) tables.GetLutData(TableText(i), i);
    std::set<std::string> missing;
    // Notes a miss and goes on, so one run finds them all. The set drops repeats: three absent
    // layers of one command centre make one entry.
    const auto need = [&](const Sprite* picture, const auto&... what) {
        if (!picture) missing.insert(Concat(what...));
    };
    const auto needAll = [&](const ResManager::Pictures& pictures, const char* what) {
        for (size_t i = 0; i < pictures.size(); ++i) need(pictures[i], what, " ", i);
    };
    for (const auto& [id, item] : tables.dicLUTItem) need(res->GetItemIcon(id), "item ", id);
    // A part that is not open ends its loop before the first level. For the others the levels run
    // until there is no row.
    for (const auto& [kind, part] : tables.dicLUTParts)
        for (int level = 1; part->is_open && tables.GetGeneralParts(kind, level); ++level)
            need(res->GetPartsIcon(kind, level), "part ", kind, " at level ", level);
    for (const auto& [key, craft] : tables.dicLUTItct) {
        if (craft->kind_itct == 5) continue;  // drones are never listed
        need(res->GetItctIcon(craft->kind_itct, craft->level), "icon of craft ", craft->kind_itct, " ", craft->level);
        need(res->GetItctSpriteRenderer(craft->kind_itct, craft->level), "craft ", craft->kind_itct, " ", craft->level);
    }
    for (int i = 1; i <= 8; ++i) need(res->GetRaidBuffIcon(i), "strength of a raid ", i);
    for (int i = 1; i <= 7; ++i) need(res->GetCrewTypeIcon(i), "crew ", i);
    for (int i = 0; i <= 4; ++i) need(res->GetSkillIcon(i), "skill ", i);
    // The comma puts both calls under the one loop. Small skills are numbered from 601 to 604,
    // ranks from 1 to 4.
    for (int i = 1; i <= 4; ++i)
        need(res->GetSmallSkillIcon(600 + i), "small skill ", i), need(res->GetEquipRank(i), "rank ", i);
    for (int i = 1; i <= 3; ++i) need(res->GetEquipKind(i), "kind of equipment ", i);
    for (int i = 1; i <= 15; ++i) need(res->GetDialogItemIcon(i), "item of a dialogue ", i);
    for (int look = 1; look <= 10; ++look) {
        // These start without a value, so the check relies on GetCCParts() writing all three for
        // each look.
        const Sprite *first, *second, *third;
        res->GetCCParts(look, first, second, third);
        for (const Sprite* layer : {first, second, third}) need(layer, "command centre on the map ", look);
    }
    needAll(res->GetFlags(), "flag");
    needAll(res->spriteResIcon, "resource"), needAll(res->spriteResShopIcon, "goods"),
        needAll(res->spriteNpcBig, "person");
    needAll(res->spriteNpcFace, "face"), needAll(res->spriteNpcProfile, "profile"), needAll(res->spriteRumor, "rumour");
    needAll(res->effNum, "digit"), needAll(res->spriteEmblem, "league"),
        needAll(res->spriteEmblemBadge, "level of a league");
    needAll(res->spriteTxtEmblem, "name of a league"), needAll(res->spriteGuildEmblem, "guild"),
        needAll(res->spriteGuildPosition, "position");

    // Reads the sources and assets themselves, so the test needs both folders side by side where
    // it runs.
    for (const char* folder : {"src", "assets"})
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(Assets::Folder().parent_path() / folder)) {
            if (!std::set<std::string>{".cpp", ".h", ".xml"}.contains(file.path().extension())) continue;
            // A file that cannot be read counts as empty and adds no names.
            const std::string text = Files::Read(file.path()).value_or("");
            // The first two words find calls in code, the others attributes in markup. The space
            // in front keeps a longer attribute that merely ends in sprite or head from matching.
            for (const char* word : {"GetSprite(", "Sprites::Find(", " sprite=", " head="})
                for (const std::string& name : NamesBehind(word, text))
                    if (!Sprites::Exists(name)) missing.insert(name + " in " + file.path().filename().string());
        }
    for (const std::string& what : missing) ADD_FAILURE() << "not drawn: " << what;
}
