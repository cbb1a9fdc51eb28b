/*
 * Brings a record within bounds, in place: numbers are clamped, lists shortened, null records
 * dropped from them and the message cut. Apply walks the fields that the TypeInfo describes, and
 * LimitValue calls it again for records inside, down through the whole tree. Ranges are chosen by
 * matching field and record names against patterns, once for each type and thread.
 */
#include "shared/Limits.h"

#include <fnmatch.h>

#include "engine/basics/Numbers.h"

namespace {

struct NumberRange {
    int64_t least, most;
};
constexpr NumberRange UpTo(int64_t most) { return {-most, most}; }

// Starts at -INT64_MAX, so the very lowest int64_t is still raised by one.
constexpr NumberRange kUnlimited = UpTo(INT64_MAX);
constexpr NumberRange kAnyInt = UpTo(1'000'000'000);           // two of them can be added
constexpr NumberRange kAnyLong = UpTo(1'000'000'000'000'000);  // stocks
constexpr NumberRange kIntSeconds = UpTo(100'000'000);         // three years; the present Unix time can be added
constexpr NumberRange kLongSeconds = UpTo(4'000'000'000);      // some are Unix times themselves
constexpr NumberRange kLevels = UpTo(999);
constexpr NumberRange kCells = UpTo(100);  // from the middle of the largest grid
constexpr NumberRange kCounts = UpTo(10'000);
constexpr NumberRange kCodes = UpTo(1'000'000);  // of kinds; some are multiplied by ten
constexpr int kHighestTier = 21;                 // seven leagues of three levels

// The first rule whose patterns fit the names of a record and its field holds.
struct LimitRule {
    const char* field;
    NumberRange range;
    const char* record = "*";
};
// clang-format off
constexpr LimitRule kLimitRules[] = {
    {"id_lut_*", kAnyInt}, {"id", kUnlimited}, {"id[_s]*", kUnlimited}, {"*_id", kUnlimited}, {"server_time", kUnlimited},
    {"*level*", kLevels}, {"*_lv", kLevels},
    {"tier", {0, kHighestTier}}, {"tier_user_*", {0, kHighestTier}}, {"my_tier", {0, kHighestTier}}, {"you_tier", {0, kHighestTier}},
    {"durability", {0, 100}},
    {"[xy]", kCells, "*Parts*"}, {"[xy]", kCells, "ConstructOutput"}, {"[xy]", UpTo(100'000)}, {"first_[xy]", UpTo(100'000)},
    {"itct_num*", {0, kCounts.most}}, {"*population*", kCounts}, {"max_tron_itct", kCounts}, {"missile_num", kCounts},
    {"chain_count", kLevels}, {"kind*", kCodes}, {"*type", kCodes},
    {"max_index*", kLevels}, {"*slot_num", kLevels}, {"itct_pd_num", kLevels}, {"max_build_num", kLevels},
    {"max_repair_num", kLevels}, {"*inven*", kCounts}, {"*personnel", kCounts},
};
// clang-format on
constexpr const char* kTimeFields[] = {"dt", "dt_*", "*_dt_*", "*_time", "*_sec"};
// In Parts this list keeps its null entries, since dropping one would move all later ones to
// another slot.
constexpr const char* kListBySlot = "arr_my_item";

// A ship is drawn, steered and fought part by part.
constexpr size_t kMostParts = 1'000, kMostEntries = 10'000;

constexpr const char* kMessage = "msg";
constexpr size_t kLongestMessage = 2'000;  // bytes; setting the lines of a million letters takes seconds

// fnmatch gives 0 for a match, and the pattern has to fit the whole name: "*_id" does not fit
// "id".
bool NameFits(const char* pattern, const std::string& name) { return fnmatch(pattern, name.c_str(), 0) == 0; }

NumberRange RangeOf(const TypeInfo& record, const Field& field) {
    // Order decides: "id_lut_*" must stand before "id[_s]*", which fits the same names and sets no
    // limit. Likewise the narrow "[xy]" rules for certain records stand before the wide one for
    // all.
    for (const LimitRule& rule : kLimitRules)
        if (NameFits(rule.field, field.name) && NameFits(rule.record, record.name)) return rule.range;
    // A list is judged by what it holds, so a list of Long is wide too.
    const bool wide = (field.type->element ? field.type->element : field.type)->kind == FieldType::Kind::Long;
    // Asked after the rules, so server_time stays unlimited although "*_time" fits it as well.
    if (std::ranges::any_of(kTimeFields, [&](const char* pattern) { return NameFits(pattern, field.name); }))
        return wide ? kLongSeconds : kIntSeconds;
    return wide ? kAnyLong : kAnyInt;
}

// One for each field. The local server reads tables on a thread of its own.
const std::vector<NumberRange>& RangesOf(const TypeInfo& record) {
    // Apply holds on to the returned reference while records inside add their own types here. An
    // unordered_map leaves its values in place when it grows; a container that moves them would
    // break this.
    thread_local std::unordered_map<const TypeInfo*, std::vector<NumberRange>> known;
    const auto [found, added] = known.try_emplace(&record);
    // Pushed in the order of the fields, because Apply pairs the two lists by index.
    if (added)
        for (const Field& field : record.fields) found->second.push_back(RangeOf(record, field));
    return found->second;
}

// NaN compares false with every bound and could slip through a clamp, so it becomes 0, which lies
// in each range above.
template <class Number>
void LimitNumber(void* place, NumberRange range) {
    Number& number = *static_cast<Number*>(place);
    if constexpr (std::is_integral_v<Number>)
        number = static_cast<Number>(Clamp<int64_t>(number, range.least, range.most));
    else
        number =
            std::isnan(number) ? 0 : Clamp(number, static_cast<Number>(range.least), static_cast<Number>(range.most));
}

void ShortenMessage(Text& words) {
    // This is the first byte to go. If a letter of three bytes begins at 1999, byte 2000 is in its
    // middle, so the end steps back to 1999 and the whole letter goes.
    size_t end = kLongestMessage;
    if (words.size() <= end) return;
    while (end > 0 && (words[end] & 0xC0) == 0x80) --end;  // no half letter
    words.resize(end);
}

void Shorten(void* list, const FieldType& type) {
    const bool ofRecords = type.element->kind == FieldType::Kind::Record;
    const size_t most = ofRecords ? Limits::MostEntries(type.element->record()) : kMostEntries;
    // Takes entries off the end, so those that stay keep their places.
    for (size_t i = type.count(list); i > most; --i) type.removeAt(list, i - 1);
}

void DropEmptyEntries(void* list, const FieldType& type) {
    if (type.element->kind != FieldType::Kind::Record) return;
    // Backwards, because a removal shifts what follows: going forward, the second of two null
    // neighbours would be skipped.
    for (size_t i = type.count(list); i-- > 0;)
        if (!type.element->get(type.at(list, i))) type.removeAt(list, i);
}

// The range holds for a number, or for each number in a list. A record inside takes the ranges of
// its own type instead, and a null one is left alone.
void LimitValue(void* place, const FieldType& type, NumberRange range) {
    using enum FieldType::Kind;
    if (type.type == typeid(int)) LimitNumber<int>(place, range);
    if (type.type == typeid(int64_t)) LimitNumber<int64_t>(place, range);
    if (type.kind == Float) LimitNumber<float>(place, range);
    if (type.kind == Record && type.get(place)) Limits::Apply(type.get(place), type.record());
    if (type.kind == List)
        for (size_t i = 0; i < type.count(place); ++i) LimitValue(type.at(place, i), *type.element, range);
}

}  // namespace

size_t Limits::MostEntries(const TypeInfo& record) {
    return NameFits("*Parts", record.name) ? kMostParts : kMostEntries;
}

void Limits::Apply(void* record, const TypeInfo& type) {
    const std::vector<NumberRange>& ranges = RangesOf(type);
    for (size_t i = 0; i < type.fields.size(); ++i) {
        const Field& field = type.fields[i];
        // Shortened before null entries are dropped, so these count too: of 10,001 entries with a
        // null at the front, 9,999 remain where 10,000 are allowed.
        if (field.type->kind == FieldType::Kind::List) Shorten(field.In(record), *field.type);
        if (field.type->kind == FieldType::Kind::List && !(type.name == "Parts" && field.name == kListBySlot))
            DropEmptyEntries(field.In(record), *field.type);
        // Only a text field of this name is cut; other texts keep their length.
        if (field.type->kind == FieldType::Kind::Text && field.name == kMessage)
            ShortenMessage(*static_cast<Text*>(field.In(record)));
        LimitValue(field.In(record), *field.type, ranges[i]);
    }
}
