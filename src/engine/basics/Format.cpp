/*
 * Writes values as text, alone or in patterns. FormatAll walks a pattern and offers each single
 * brace to WritePlace, which parses index and style and calls FormatNumber. A finite number with a
 * style becomes a Decimal, a row of digits with the position of the point, which Write rounds and
 * lays out as a Places asks; WriteDrawn derives that Places from a drawn style. Without a style,
 * WriteGeneral or std::to_string does the work, and the marks from SetNumberMarks play no part.
 */
#include "engine/basics/Format.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

#include "engine/basics/NumberMarks.h"
#include "engine/basics/Numbers.h"

namespace {

// How many digits of a number mean something.
constexpr int kFloatDigits = 7;
constexpr int kDoubleDigits = 15;
// More places than this are a mistake in a pattern.
constexpr int kMostPlaces = 30;

std::string_view groupMark = ",", pointMark = ".";

// 0.DIGITS times ten to the power of `point`.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    explicit Decimal(std::string_view whole) {
        negative = whole.starts_with('-');
        digits = whole.substr(negative);
        point = static_cast<int>(digits.size());
    }
    // Takes scientific notation apart: 1234.5 with seven digits is written 1.234500e+03, so digits
    // become 1234500 and point 3 + 1 = 4. The value must be finite, or there is no exponent to
    // find.
    Decimal(double value, int meaningful) {
        std::array<char, 64> text;
        const auto end =
            std::to_chars(text.begin(), text.end(), value, std::chars_format::scientific, meaningful - 1).ptr;
        const std::string_view all(text.data(), end);
        const size_t power = all.find('e');
        std::from_chars(all.data() + power + 1 + (all[power + 1] == '+'), end, point);
        ++point;
        for (const char letter : all.substr(0, power)) {
            if (letter == '-') negative = true;
            else if (letter != '.') digits += letter;
        }
    }

    // Halves go up here, as players expect of what they read.
    void Round(int places) {
        // Index of the first digit to drop. 2.345 to two places has point 1, so keep is 3 and the
        // 5 there turns 234 into 235. A negative keep lies before all digits and leaves zero.
        const int keep = point + places;
        if (keep >= static_cast<int>(digits.size())) return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        if (!up) return;
        // The carry runs left over nines. When it leaves the front, a 1 is put there and point
        // moves: 9.99 to one place becomes digits 100 with point 2, so 10.0.
        int last = keep - 1;
        while (last >= 0 && digits[last] == '9') digits[last--] = '0';
        if (last >= 0) ++digits[last];
        else {
            digits.insert(digits.begin(), '1');
            ++point;
        }
    }
    // Places outside the stored digits read as zero, which lets Write pad on both sides.
    char At(int place) const { return place >= 0 && place < static_cast<int>(digits.size()) ? digits[place] : '0'; }
};

struct Places {
    int whole = 1;  // at least so many digits before the point
    int least = 0;  // and between so many
    int most = 0;   // and so many after it
    bool groups = false;
};

std::string Write(Decimal number, const Places& places) {
    number.Round(places.most);
    std::string text;
    // Decided after rounding, so that -0.4 without places is written 0 and not -0.
    if (number.negative && number.digits.find_first_not_of('0') != std::string::npos) text += '-';
    // Zeros at the front of the digits don't count as written ones.
    int first = 0;
    while (first < number.point && number.At(first) == '0') ++first;
    // Here left counts the whole digits still to come. 42 with at least four starts at place 2 - 4
    // = -2, where At gives zeros: 0042. A group mark follows when a multiple of three remains, as
    // after the 1 of 1234.
    for (int left = std::max(places.whole, number.point - first); left > 0; --left) {
        text += number.At(number.point - left);
        if (places.groups && left > 1 && left % 3 == 1) text += groupMark;
    }
    int after = places.most;
    while (after > places.least && number.At(number.point + after - 1) == '0') --after;
    if (after > 0) text += pointMark;
    for (int place = 0; place < after; ++place) text += number.At(number.point + place);
    return text;
}

std::string WriteGeneral(double value, int meaningful) {
    std::array<char, 64> text;
    const auto end = std::to_chars(text.begin(), text.end(), value, std::chars_format::general, meaningful).ptr;
    std::string written(text.data(), end);
    std::replace(written.begin(), written.end(), 'e', 'E');
    return written == "-0" ? "0" : written;
}

// A style drawn from places: "0.##", "#,##0", "0000", with other letters around them.
std::string WriteDrawn(Decimal number, std::string_view style) {
    constexpr std::string_view marks = "0#.,";
    const size_t begin = style.find_first_of("0#");
    const size_t end = std::min(style.find_first_not_of(marks, begin), style.size());
    const std::string_view drawn = style.substr(begin, end - begin);
    // Moving the point two places multiplies by 100 without a rounding error; the sign itself is
    // copied with the letters around the number.
    if (style.find('%') != std::string_view::npos) number.point += 2;

    const std::string_view whole = drawn.substr(0, drawn.find('.'));
    const std::string_view after = whole.size() < drawn.size() ? drawn.substr(whole.size() + 1) : std::string_view();
    Places places;
    places.groups = whole.find(',') != std::string_view::npos;
    const size_t firstZero = whole.find('0');
    // The first 0 and the marks after it, commas aside, must show: #,##0 gives 1, 0,000 gives 4,
    // and #.## gives 0, which writes 0.5 as .5.
    places.whole = firstZero == std::string_view::npos
                       ? 0
                       : static_cast<int>(std::count_if(whole.begin() + firstZero, whole.end(),
                                                        [](char mark) { return mark != ','; }));
    places.most = std::min<int>(after.size(), kMostPlaces);
    places.least = std::min<int>(after.rfind('0') + 1, places.most);
    return std::string(style.substr(0, begin)) + Write(std::move(number), places) + std::string(style.substr(end));
}

}  // namespace

void SetNumberMarks(std::string_view group, std::string_view point) {
    groupMark = group;
    pointMark = point;
}

std::string FormatNumber(FormatArgument value, std::string_view style) {
    using Kind = FormatArgument::Kind;
    if (value.kind == Kind::Text) return std::string(value.text);
    const bool real = value.kind == Kind::Float || value.kind == Kind::Double;
    // Has to come before Decimal, whose search for an exponent finds none in inf or nan.
    if (real && !std::isfinite(value.real))
        return std::isnan(value.real) ? "NaN" : value.real > 0 ? "Infinity" : "-Infinity";
    const int meaningful = value.kind == Kind::Float ? kFloatDigits : kDoubleDigits;

    const std::string integer = value.kind == Kind::Unsigned
                                    ? std::to_string(static_cast<unsigned long long>(value.integer))
                                    : std::to_string(value.integer);
    if (style.empty()) return real ? WriteGeneral(value.real, meaningful) : integer;

    // A whole number is written with all its digits, also where it came as a float.
    constexpr double exact = 1e18;
    // With seven digits a float of 16777216 would come out as 16777220. Below 1e18 the value fits
    // long long, so the cast is defined.
    Decimal number = !real ? Decimal(integer)
                     : value.real == std::trunc(value.real) && std::abs(value.real) < exact
                         ? Decimal(std::to_string(static_cast<long long>(value.real)))
                         : Decimal(value.real, meaningful);

    int places = 0;
    const char* end = style.data() + style.size();
    // A letter alone leaves nothing to parse, and from_chars then returns its start, which is end,
    // so N is plain just like N2.
    const bool plain = std::from_chars(style.data() + 1, end, places).ptr == end;
    const int count = std::clamp(places, 0, kMostPlaces);
    const char letter = static_cast<char>(std::toupper(static_cast<unsigned char>(style[0])));
    // The letters are tried before the drawn styles because N0 holds a 0 and would pass for one.
    if (plain && (letter == 'N' || letter == 'F')) {
        const int after = style.size() > 1 ? count : 2;
        return Write(std::move(number), {.least = after, .most = after, .groups = letter == 'N'});
    }
    if (plain && letter == 'D') return Write(std::move(number), {.whole = std::max(count, 1)});
    if (style.find_first_of("0#") != std::string_view::npos) return WriteDrawn(std::move(number), style);
    return real ? WriteGeneral(value.real, meaningful) : integer;
}

// Writes what a place such as "{0:N0}" at the front asks for. Returns the place's length, 0 when there is none.
static size_t WritePlace(std::string_view pattern, std::initializer_list<FormatArgument> arguments, std::string& text) {
    const size_t close = pattern.starts_with('{') ? pattern.find('}') : pattern.npos;
    if (close == pattern.npos) return 0;
    const char* end = pattern.data() + close;
    size_t index = 0;
    const auto [after, error] = std::from_chars(pattern.data() + 1, end, index);
    // Returning 0 makes FormatAll copy the brace as it stands, so {name} or an index without an
    // argument stays visible.
    if (error != std::errc() || index >= arguments.size() || (after != end && *after != ':')) return 0;
    text +=
        FormatNumber(arguments.begin()[index], after == end ? std::string_view() : std::string_view(after + 1, end));
    return close + 1;
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string text;
    text.reserve(pattern.size() + 16);
    while (!pattern.empty()) {
        const bool doubled = pattern.starts_with("{{") || pattern.starts_with("}}");
        size_t read = doubled ? 0 : WritePlace(pattern, arguments, text);
        if (read == 0) {
            // At least one letter is taken here, so the loop ends. Of a doubled brace one is
            // written and both are skipped.
            text += pattern[0];
            read = doubled ? 2 : 1;
        }
        pattern.remove_prefix(read);
    }
    return text;
}

std::string ConcatAll(std::initializer_list<FormatArgument> parts) {
    std::string text;
    for (const FormatArgument& part : parts) text += FormatNumber(part);
    return text;
}
