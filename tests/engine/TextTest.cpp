/*
 * Checks how tagged text is read, broken into lines, measured, fitted into a box and searched for
 * links and carets. Describe and LinesOf turn the results into plain strings, so that a case is
 * just an input and what it should become. TaggedText does the reading of tags; TextLayout takes
 * the raw text, has to be arranged in a box before its lines and carets are asked for, and can be
 * measured without that. The last test feeds it random pieces and only wants it to survive them.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/text/Fonts.h"
#include "engine/text/TextTags.h"

namespace {

// Each piece with its marks: "b" bold, "i" italic, "c" coloured, a size, "L" and the link.
std::string Describe(const std::string& text) {
    const TaggedText read = TaggedText::Read(text);
    std::string all;
    // Runs once more than there are pieces: round 0 is the text before the first piece, which has
    // no marks. A piece ends where the next one begins, the last at the end of the plain text.
    // With "abc" and pieces at 1 and 2 this gives "a", "b" and "c".
    for (size_t i = 0; i <= read.pieces.size(); ++i) {
        const size_t begin = i ? read.pieces[i - 1].begin : 0;
        const size_t end = i < read.pieces.size() ? read.pieces[i].begin : read.plain.size();
        // Pieces without text, as between two tags in a row, are left out.
        if (begin == end) continue;
        const TaggedText::Piece piece = i ? read.pieces[i - 1] : TaggedText::Piece();
        all += "[" + read.plain.substr(begin, end - begin);
        if (piece.bold) all += "|b";
        if (piece.italic) all += "|i";
        if (piece.colour) all += "|c";
        if (piece.size > 0) all += "|" + std::to_string(static_cast<int>(piece.size));
        if (piece.link >= 0) all += "|L" + read.links[piece.link];
        all += "]";
    }
    return all;
}

TEST(Text, TagsNestAndBrokenOnesShow) {
    // A closing tag ends the newest open one of its own kind, even when they cross, so </size>
    // leaves the colour on. An unclosed tag holds to the end. One that can't be read, or that
    // closes nothing, stays in the text as it was typed.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "[plain]"},
        {"a<color=yellow>b</color>c", "[a][b|c][c]"},
        {"<size=20><color=#f7365c>x</color>y</size>z", "[x|c|20][y|20][z]"},
        {"<size=20><color=red>x</size>y</color>z", "[x|c|20][y|c][z]"},
        {"<size=20>a<size=30>b</size>c", "[a|20][b|30][c|20]"},
        {"<b>a<i>b</b>c</i>d", "[a|b][b|b|i][c|i][d]"},
        {"to the end <color=#3fffad>5 %", "[to the end ][5 %|c]"},
        {"<link=\"id_2\">[mail]</link>", "[[mail]|Lid_2]"},
        {"</color>x</b>", "[</color>x</b>]"},
        {"<color=#12>a", "[<color=#12>a]"},
        {"<size=big>a<size=0>b<size=nan>c<size=-3>", "[<size=big>a<size=0>b<size=nan>c<size=-3>]"},
        {"1 < 2 > 0 <", "[1 < 2 > 0 <]"},
        {"<<b>x</b>>", "[<][x|b][>]"},
        {"<icon=no such icon>", "[<icon=no such icon>]"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Describe(text), expected) << text;

    // Looks like tags throughout; escaped, it must come back letter for letter.
    const std::string name = "<b><lt></b><size=90>Eve & <3";
    EXPECT_EQ(TaggedText::Read("<b>" + TaggedText::Escape(name)).plain, name);
    // The icon counts as one letter, next to the space and the 5.
    EXPECT_EQ(TextLayout("<icon=settings> 5", true).LetterCount(), 3);
}

// Gives the lines as the layout broke them, by watching the height of the caret before each
// letter.
std::vector<std::string> LinesOf(const std::string& text, float width, TextStyle style = {}) {
    TextLayout layout(text, false);
    layout.Arrange(style, {width, 500});
    std::vector<std::string> lines;
    // Higher than any caret, so the first letter opens the first line.
    float last = 1e9f;
    const char* at = text.c_str();
    for (int i = 0; i < layout.LetterCount(); ++i) {
        const float y = layout.CaretBefore(i).low.y;
        // Heights grow upwards, so a drop of more than 1 means a new line; smaller differences are
        // taken as the same one.
        if (y < last - 1) lines.emplace_back();
        last = y;
        // The lead byte tells how many bytes the letter has in UTF-8. This takes one letter of the
        // layout to be one code point, so icons or tags in the text would put the two out of step.
        const int bytes = (*at & 0xf8) == 0xf0 ? 4 : (*at & 0xf0) == 0xe0 ? 3 : (*at & 0xe0) == 0xc0 ? 2 : 1;
        lines.back().append(at, bytes);
        at += bytes;
    }
    return lines;
}

TEST(Text, BreaksLinesAsEachLanguageDoes) {
    using Lines = std::vector<std::string>;
    // The space or line break at which a line ends still belongs to that line.
    EXPECT_EQ(LinesOf("Shields are\nholding, Commander", 130), (Lines{"Shields are\n", "holding, ", "Commander"}));
    // A word too long for the width is cut between letters, as the default style isn't allowed to
    // shrink it here.
    EXPECT_EQ(LinesOf("Raumschiffe", 60), (Lines{"Rau", "msch", "iffe"}));
    Fonts::SetLanguage("ko");
    EXPECT_EQ(LinesOf("함선을 강화했습니다", 140), (Lines{"함선을 ", "강화했습니다"}));
    Fonts::SetLanguage("ja");
    // Six letters of size 22 would fit, but the full stop may not begin a line, so the letter
    // before it moves down as well.
    EXPECT_EQ(LinesOf("司令官、完了。", 22 * 6.2f), (Lines{"司令官、完", "了。"}));
    Fonts::SetLanguage("th");
    // There are no spaces between these Thai words, so the break has to be found from the words
    // themselves.
    EXPECT_EQ(LinesOf("ยินดีต้อนรับผู้บัญชาการ", 120), (Lines{"ยินดีต้อนรับผู้", "บัญชาการ"}));
    EXPECT_EQ(LinesOf("สู้กับยาน (1/3)", 125), (Lines{"สู้กับยาน ", "(1/3)"}));
    EXPECT_EQ(LinesOf("สู้กับยาน Lv.12", 125), (Lines{"สู้กับยาน ", "Lv.12"}));
    // The language is global and would change the lines of later tests.
    Fonts::SetLanguage("en");
}

TEST(Text, TheNumberSignIsTakenFromAFontThatHasItWhole) {
    const auto faceOf = [](const char* text) { return TextLayout(text, true).Glyphs().front().face; };
    EXPECT_NE(faceOf("№ 3"), faceOf("N 3"));
}

TEST(Text, MeasuresAndFits) {
    TextLayout layout("Upgrade all turrets", true);
    const TextStyle style;
    const Vec2 line = layout.Measure(style);
    EXPECT_NEAR(line.y, 22 * 1.36f, 0.1f);
    // The measured width must be enough for the text itself: at line.x it stays on one line, and
    // one unit less makes two.
    EXPECT_EQ(layout.Measure(style, line.x).y, line.y);
    EXPECT_NEAR(layout.Measure(style, line.x - 1).y, 2 * line.y, 0.1f);
    EXPECT_NEAR(layout.Measure({.condensed = true}).x, line.x * 0.86f, 0.1f);
    EXPECT_EQ(TextLayout("", true).Measure(style), Vec2(0));

    layout.Arrange({.smallest = 10, .wrap = false}, {line.x * 0.6f, 30});
    // 0.6 of the width asks for 22 * 0.6 = 13.2, and sizes go down in whole steps, so 13 is the
    // first that fits.
    EXPECT_FLOAT_EQ(layout.Glyphs()[0].size, 13);
    layout.Arrange({.smallest = 18, .wrap = false}, {line.x * 0.6f, 30});
    // 13 would be needed again, but the smallest size allowed is 18, so it stops there although
    // the line is wider than the box.
    EXPECT_FLOAT_EQ(layout.Glyphs()[0].size, 18);
    // A word is rather shrunk than cut.
    TextLayout word("Raumschiffe", true);
    word.Arrange({.smallest = 10}, {word.Measure(style).x * 0.9f, 300});
    // 22 * 0.9 = 19.8, so 19 is the largest whole size at which the word stays in one piece.
    EXPECT_FLOAT_EQ(word.Glyphs()[0].size, 19);
}

TEST(Text, FindsLinksAndCarets) {
    TextLayout layout("See <link=id_1>our terms</link> or\n<link=http://a.b>this</link>", true);
    layout.Arrange({.align = {0, 1}}, {400, 100});
    // Halfway between two carets is inside the letter. "See " takes letters 0 to 3, so 4 is the
    // first of the link; the line break is letter 16 and the second link begins at 17.
    const auto middleOf = [&](int letter) {
        const Area caret = layout.CaretBefore(letter);
        return Vec2((caret.low.x + layout.CaretBefore(letter + 1).low.x) / 2, caret.Centre().y);
    };
    EXPECT_EQ(layout.LinkAt(middleOf(3)), "");
    EXPECT_EQ(layout.LinkAt(middleOf(4)), "id_1");
    EXPECT_EQ(layout.LinkAt(middleOf(17)), "http://a.b");
    EXPECT_EQ(layout.LinkAt({390, 90}), "");
    // Goes up to LetterCount itself, as there is a caret after the last letter too.
    for (int letter = 0; letter <= layout.LetterCount(); ++letter) {
        const Area caret = layout.CaretBefore(letter);
        EXPECT_EQ(layout.CaretAt(caret.Centre()), letter);
    }
}

TEST(Text, TakesAnyBytes) {
    // Tags in fragments, bytes that aren't UTF-8, joiners, marks without a letter and writing from
    // right to left. The zero byte needs a string of its own, since a literal would end there.
    const std::string parts[] = {"<",
                                 ">",
                                 "</",
                                 "<color=",
                                 "red",
                                 "#",
                                 "<size=",
                                 "40>",
                                 "<b>",
                                 "</b>",
                                 "<link=",
                                 "=",
                                 "\"",
                                 "\n",
                                 "\r",
                                 " ",
                                 "\xff",
                                 "\xe1\x84",
                                 "\u200d",
                                 "א",
                                 "ب",
                                 "مرحبا",
                                 "한",
                                 "漢",
                                 "ก็",
                                 "\u0301",
                                 "👩‍🚀",
                                 "W",
                                 "12",
                                 "<icon=settings>",
                                 std::string(1, '\0'),
                                 "\u2028",
                                 "\t",
                                 "\u00ad"};
    // The standard fixes what this generator yields, so a round that fails does so again in the
    // next run.
    std::mt19937 random(7);
    for (int round = 0; round < 500; ++round) {
        std::string text;
        // Up to 23 parts; with none the text is empty.
        for (int n = random() % 24; n > 0; --n) text += parts[random() % std::size(parts)];
        TextLayout layout(text, random() % 2);
        layout.Arrange({.smallest = random() % 2 ? 8.f : 0.f, .wrap = random() % 3 != 0},
                       Vec2(random() % 200, random() % 90));
        // Starts below the first letter and goes one beyond the last caret, as numbers out of
        // range must be endured too. Nothing is compared: the test passes if the calls return.
        for (int i = -1; i <= layout.LetterCount() + 1; ++i) layout.CaretAt(layout.CaretBefore(i).low);
        layout.LinkAt({20, 20});
    }
}

}  // namespace
