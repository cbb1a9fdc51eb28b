/*
 * Turns XML into objects and checks the outcome: fields bound to parts, copies, rows filled from a
 * list, complaints about faulty files, and broken or generated ones. The components declared first
 * have the fields that the templates fill through FIELDS, and TemplateFiles writes the theme,
 * blocks and prefabs they are made from. A test asks Instantiate for a path and looks at the
 * objects or at what was logged. The last test leaves the fixture aside and reads the game's own
 * assets.
 */
#include "tests/engine/TestFiles.h"

#include "engine/drawing/Particles.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/XmlFile.h"
#include "engine/widgets/Canvas.h"

namespace {

class Writing : public Component {
public:
    std::string text;
    float font = 20;
    Colour colour;
    FIELDS(text, font, colour)
};

class Press : public Component {
public:
    Ref<Writing> label;
    // May stay empty, as it does here; a plain Ref that finds nothing makes the whole template
    // fail.
    OptionalRef<Object> mark;
    FIELDS(label, mark)
};

class Window : public Component {
public:
    Ref<Press> btnClose;
    Ref<Writing> title;
    // Gathers the parts called btnTab in the order of the file, while a single Ref takes one part
    // by its field's name.
    List<Ref<Press>> btnTab;
    OptionalRef<Object> row;
    List<int> numbers;
    // Set in OnCreate and not listed in FIELDS, so a 2 shows that the tabs were bound before
    // OnCreate ran.
    int created = 0;
    void OnCreate() override { created = btnTab.Count(); }
    FIELDS(btnClose, title, btnTab, row, numbers)
};

// Frame and Key are no components but the blocks that TemplateFiles writes. Their attributes
// replace the $ names in the block, and what is nested in a Frame lands in its object called
// "content".
const char* const windowXml = R"(<Window with="CanvasGroup" numbers="1, 2" row="Prefabs/Row" size="600 400">
    <Frame title="Options" colour="#FF0000">
        <Key name="btnTab" text="One"/>
        <Key name="btnTab" text="Two" style="large" font="30"/>
    </Frame>
    <Key name="btnClose" anchor="top right" at="-10 -20" text="Close" active="false"/>
</Window>)";

class TemplateFiles : public FilesTest {
protected:
    TemplateFiles() {
        Write("theme.xml", R"(<Theme><Style name="large" font="40" size="300 80"/></Theme>)");
        Write("Blocks/Key.xml", R"(<Press size="100 50"><Writing name="label" text="$text" font="$font"/></Press>)");
        Write("Blocks/Frame.xml", R"(<Object anchor="fill"><Writing name="title" text="- $title -" colour="$colour"/>
            <Object name="content" inset="10"/></Object>)");
        Write("Prefabs/Row.xml", "<Object at='1 2 3' turn='90' scale='2'/>");
        Write("Prefabs/Window.xml", windowXml);
    }
};

TEST_F(TemplateFiles, BecomeObjectsWhoseFieldsAreBound) {
    Ref<Object> canvas = Object::Make("Canvas");
    canvas->Add<Canvas>();
    Ref<Window> made = Instantiate<Window>("Prefabs/Window", canvas);
    ASSERT_TRUE(made) << (logged.empty() ? "" : logged[0]);
    EXPECT_EQ(made->created, 2);
    EXPECT_EQ(made->object->name, "Window");
    EXPECT_TRUE(made->object->Get<CanvasGroup>());
    EXPECT_EQ(made->numbers, (List<int>{1, 2}));
    EXPECT_EQ(made->title->text, "- Options -");
    EXPECT_EQ(made->title->colour, Colour(1, 0, 0, 1));
    EXPECT_EQ(made->btnTab[0]->label->text, "One");
    // The first Key gives no font, so $font has no value and the field keeps its default of 20.
    EXPECT_EQ(made->btnTab[0]->label->font, 20);
    // The element's own font beats the 40 of its style, while the size of the style beats the 100
    // by 50 of the block.
    EXPECT_EQ(made->btnTab[1]->label->font, 30);
    EXPECT_EQ(made->btnTab[1]->object->rect->size, Vec2(300, 80));
    EXPECT_EQ(made->btnTab[1]->object->Parent()->name, "content");
    // The frame fills the window's 600 by 400, and the inset takes 10 off each side: 580 by 380.
    EXPECT_EQ(made->btnTab[1]->object->Parent()->rect->RealSize(), Vec2(580, 380));
    // The window is centred on the canvas, so its top right corner is at (300, 200); "-10 -20"
    // leads from there to (290, 180).
    EXPECT_EQ(made->btnClose->object->Position(), Vec3(290, 180, 0));
    EXPECT_FALSE(made->btnClose->object->Active());
    // The row is the prefab itself, which isn't shown; only a copy of it appears.
    EXPECT_FALSE(made->row->Shown());
    EXPECT_EQ(Instantiate(made->row)->LocalPosition(), Vec3(1, 2, 3));
}

TEST_F(TemplateFiles, CopiesReferToTheirOwnParts) {
    Ref<Window> first = Instantiate<Window>("Prefabs/Window"), second = Instantiate(first);
    // Refs to parts inside the copied window lead to the copy's own parts. The row lies outside
    // the window, so both windows share it.
    EXPECT_EQ(second->btnClose->object->Parent(), second->object);
    EXPECT_NE(second->btnTab[1], first->btnTab[1]);
    EXPECT_EQ(second->row, first->row);
    first->title->text = "changed";
    // A copy takes the present state of its source, not that of the file, and the copy made
    // earlier keeps its text.
    EXPECT_EQ(Instantiate(first)->title->text, "changed");
    EXPECT_EQ(second->title->text, "- Options -");
}

TEST_F(TemplateFiles, RowsOfAListFollowItsEntries) {
    Write("Prefabs/List.xml",
          "<Object><Writing name='head'/><Writing name='row' text='pattern'/><Object name='foot'/></Object>");
    Ref<Object> list = Instantiate("Prefabs/List");
    const Ref<Writing> pattern = list->Find("row")->Get<Writing>();
    // Fills the rows anew and joins the texts that are found. The head has no text and gives the
    // leading dot; "pattern" is missing from the results, as the pattern itself isn't shown.
    const auto shown = [&](const List<std::string>& entries) {
        FillRows(pattern, entries, [](Writing& row, const std::string& entry) { row.text = entry; });
        std::string texts;
        for (const Ref<Writing>& row : list->GetAllInChildren<Writing>()) texts += row->text + ".";
        return texts;
    };
    EXPECT_EQ(shown({"a", "b", "c"}), ".a.b.c.");
    EXPECT_EQ(shown({"d"}), ".d.");
    EXPECT_EQ(shown({"e", "f"}), ".e.f.");
    // Head, pattern, three rows and foot: the most rows ever needed were three, and they are used
    // again rather than made anew. New ones go in front of the foot, which stays last.
    EXPECT_EQ(list->ChildCount(), 6);
    EXPECT_EQ(list->Child(5)->name, "foot");
}

TEST_F(TemplateFiles, NameFileAndLineOfWhatIsWrong) {
    // A template and a part of the complaint it must cause. The number after the path is the line
    // of the element at fault, so two line breaks before the Writing give 3.
    const std::pair<const char*, const char*> cases[] = {
        {"<Window>\n<Writing name='title'/></Window>",
         "Prefabs/Bad.xml:1: Window.btnClose: no Press below it is called btnClose"},
        {"<Object>\n<Buton/></Object>", "Prefabs/Bad.xml:2: no component or block Buton"},
        {"<Object>\n\n<Writing font='big'/></Object>", "Prefabs/Bad.xml:3: font can't be \"big\""},
        {"<Writing font='inf'/>", "Prefabs/Bad.xml:1: font can't be \"inf\""},
        {"<Object colour='red'/>", "Prefabs/Bad.xml:1: Object takes no colour"},
        {"<Object>\n<Key at='left'/></Object>", "Prefabs/Bad.xml:2: at can't be \"left\""},
        {"<Object>\n<Key font='big'/></Object>", "Prefabs/Bad.xml:2: font can't be \"big\""},
        {"<Object style='tiny'/>", "Prefabs/Bad.xml:1: no style tiny"},
        {"<Press label='nowhere'/>", "Prefabs/Bad.xml:1: Press.label"},
        {"<Press label='Prefabs/Bad'/>", "refers to itself"},
        {"<Object>\n<Press></Object>", "Prefabs/Bad.xml:2: "},
        {"", "Prefabs/Bad.xml:1: "},
    };
    for (const auto& [text, complaint] : cases) {
        // The path is the same in each round, so a failed template must not be remembered, or
        // later cases would repeat an earlier complaint.
        Write("Prefabs/Bad.xml", text);
        logged.clear();
        EXPECT_FALSE(Instantiate("Prefabs/Bad")) << text;
        ASSERT_EQ(logged.size(), 1u) << text;
        EXPECT_NE(logged[0].find(complaint), std::string::npos) << logged[0];
    }
    EXPECT_FALSE(Instantiate("Prefabs/Missing"));
    // Row exists, but a path with ".." in it is refused even when it leads back to the same
    // folder.
    EXPECT_FALSE(Instantiate("Prefabs/../Prefabs/Row"));
}

const char* const clipsXml = R"(<Clips><Clip name="a" length="0.1" loop="true">
    <Track target="label" property="colour" ease="out">0 now, 0.05 #FF0000, 0.1 1 0.5 0 1</Track>
    <Track property="active">0 true, 0.04 false</Track><Event time="0.04" call="OnOpen" with="end"/></Clip></Clips>)";

const char* const effectXml =
    R"(<Effect duration="0.5" loops="true"><Emitter rate="50" burst="3" lifetime="0.1 0.2" radius="1"
    alphas="0 0, 0.5 1, 1 0" colours="0 #FF0000, 1 #00FF00" speed="2 3" drag="1" maximum="20" layer="EFFECT"/></Effect>)";

TEST_F(TemplateFiles, NeverCrashWhenTheyAreBroken) {
    // Static, so that the generators can use it without a capture and it outlives this test's own
    // frame.
    static std::string broken;
    XmlFile::Generate("Broken", [](const std::string&) { return broken; });
    // The player and the particle system are given the bare name and look in folders of their own,
    // hence the two further prefixes.
    XmlFile::Generate("Clips/Broken", [](const std::string&) { return broken; });
    XmlFile::Generate("Effects/Broken", [](const std::string&) { return broken; });
    // A fixed start makes each run break the same places; the unsigned product may wrap.
    uint32_t chance = 1;
    int count = 0;
    const auto breakAll = [&](const std::string& whole,
                              const std::function<void(Ref<Object>, const std::string&)>& use) {
        for (size_t i = 0; i < whole.size(); ++i) {
            broken = whole;
            chance = chance * 1664525 + 1013904223;
            // Odd rounds cut the text off, even ones overwrite one letter with another from the
            // same text: round 3 keeps three letters, round 4 changes the fifth.
            if (i % 2) broken.resize(i);
            else broken[i] = whole[(chance >> 8) % whole.size()];
            const Ref<Object> object = Object::Make("user");
            // The count runs on through all three calls, so no name comes twice and nothing kept
            // under an earlier one is used in place of the new text.
            use(object, "Broken" + std::to_string(++count));
            // Lets whatever was made from the broken text run before it is destroyed.
            Frames(2);
            object->DestroyNow();
        }
    };
    breakAll(windowXml, [](Ref<Object> object, const std::string& name) { Instantiate(name, object); });
    breakAll(clipsXml, [](Ref<Object> object, const std::string& name) {
        const Ref<ClipPlayer> player = object->Add<ClipPlayer>();
        player->clips = name;
        player->Play("a");
    });
    breakAll(effectXml, [](Ref<Object> object, const std::string& name) {
        const Ref<ParticleSystem> system = object->Add<ParticleSystem>();
        system->effect = name;
        system->Play();
    });
    // Nested more deeply than any stack could follow.
    broken.clear();
    for (int i = 0; i < 100000; ++i) broken += "<Object>";
    for (int i = 0; i < 100000; ++i) broken += "</Object>";
    Write("Blocks/Deep.xml", broken);
    Write("Prefabs/Deep.xml", "<Deep/>");
    // The name starts with "Broken", so the generator hands out the deep text; the next line
    // reaches the same text through a block in a file.
    EXPECT_FALSE(Instantiate("BrokenDeep"));
    EXPECT_FALSE(Instantiate("Prefabs/Deep"));
}

TEST_F(TemplateFiles, MayBeGenerated) {
    // The prefix has 14 letters, so substr(14) leaves "Laser_2" of the whole path, which is also
    // the name the object gets.
    Templates::Generate("Prefabs/Parts/",
                        [](const std::string& path) { return "<Writing text='" + path.substr(14) + "'/>"; });
    EXPECT_EQ(Instantiate<Writing>("Prefabs/Parts/Laser_2")->text, "Laser_2");
    EXPECT_EQ(Instantiate("Prefabs/Parts/Laser_2")->name, "Laser_2");
}

// Every template, screen, block and clip that comes with the game.
TEST(Assets, Load) {
    App::Open({.headless = true});
    for (const auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder())) {
        std::string name = std::filesystem::relative(file.path(), Assets::Folder()).replace_extension();
        // The theme and the effects are no templates, so Pattern can't be asked for them.
        if (file.path().extension() != ".xml" || name == "theme" || name.starts_with("Effects/")) continue;
        // Clips are read by their name without the folder, and "Clips/" has 6 letters.
        if (name.starts_with("Clips/")) EXPECT_NO_THROW(ClipFiles::Read(name.substr(6))) << name;
        else EXPECT_NO_THROW(Templates::Pattern(name)) << name;
    }
    App::Close();
}

}  // namespace

// The XML above uses these types as elements, and nothing else here names their Registered.
template struct Registered<Writing>;
template struct Registered<Press>;
template struct Registered<Window>;
