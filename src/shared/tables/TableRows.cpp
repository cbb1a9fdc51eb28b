/*
 * Turns the records of a table into rows and back, using a list of columns in the order in which
 * they stand in the text. Reading and writing walk that same list and handle one value at a time
 * by the type of its field. The list comes from the exceptions when the table is named there,
 * otherwise straight from the fields of its record. The log line doesn't use the list and goes
 * over the fields themselves.
 */
#include "shared/tables/TableRows.h"

#include <charconv>

#include "engine/basics/ReadNumber.h"

namespace {

// Most tables hold the fields of their record in order. These leave some out, order them otherwise, or may end early.
struct Exception {
    // Empty means all fields of the record, in their own order.
    std::vector<std::string> columns;
    // How many leading columns a record must have. The constructor lowers it to the number of
    // columns, so by default all are required.
    size_t required = SIZE_MAX;
    // Counted from zero, so 16 is the seventeenth column.
    size_t forgiving = SIZE_MAX;  // a column that may hold anything
};
const std::unordered_map<std::string, Exception> exceptions = {
    {"LUTMissile", {{}, 16, 16}},
    {"LUTEquip", {{}, 12}},
    {"LUTAttendMonthly", {{}, 8}},
    {"LUTParts", {{"id_lut_parts", "kind_parts", "name", "population_parts", "grade", "desc"}}},
    {"LUTResShop", {{"id_lut_res_shop", "res_type", "num", "price"}}},
    {"LUTEvent",
     {{"id_lut_event", "id_lut_quest", "condition_type", "cv_1", "cv_2", "cv_3", "event_type", "ev_1", "ev_2",
       "ev_3"}}},
    {"LUTBlackBox",
     {{"id_lut_black_box", "title", "comment", "rwd_food_num", "rwd_iron_num", "rwd_core_num", "rwd_uranium_num",
       "rwd_item_id", "rwd_item_num", "npc"}}},
    {"LUTDialog", {{"id_lut_dialog", "id_dialog_pack", "npc", "dialog_text", "location", "id_pic", "emotion"}}},
    {"LUTModal", {{"id_lut_modal", "msg", "move_location", "id_bg", "title"}}},
};

template <class Number>
bool ReadSigned(std::string_view text, void* value) {
    // "+5" is read as 5, but "+-5" keeps its plus, or it would pass as -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return ReadNumber(text, *static_cast<Number*>(value));
}

bool ReadField(std::string_view text, const FieldType& type, void* value) {
    switch (type.kind) {
        case FieldType::Kind::Int: return ReadSigned<int>(text, value);
        case FieldType::Kind::Long: return ReadSigned<int64_t>(text, value);
        case FieldType::Kind::Float: return ReadSigned<float>(text, value);
        case FieldType::Kind::String: static_cast<std::string*>(value)->assign(text); return true;
        default: return false;
    }
}

template <class Number>
void WriteNumber(const void* value, std::string& text) {
    // Fixed form writes no exponent. Even the smallest floats then need fewer than 64 characters,
    // which a double could exceed.
    std::array<char, 64> digits;
    const Number number = *static_cast<const Number*>(value);
    char* end = digits.data() + digits.size();
    if constexpr (std::is_floating_point_v<Number>)
        end = std::to_chars(digits.data(), end, number, std::chars_format::fixed).ptr;
    else end = std::to_chars(digits.data(), end, number).ptr;
    text.append(digits.data(), end);
}

void WriteField(const FieldType& type, const void* value, std::string& text) {
    switch (type.kind) {
        case FieldType::Kind::Int: WriteNumber<int>(value, text); break;
        case FieldType::Kind::Long: WriteNumber<int64_t>(value, text); break;
        case FieldType::Kind::Float: WriteNumber<float>(value, text); break;
        case FieldType::Kind::String: text += *static_cast<const std::string*>(value); break;
        default: break;
    }
}

}  // namespace

// The columns point at fields of `type`, which must outlive this object.
TableRows::TableRows(const TypeInfo& type) {
    const auto found = exceptions.find(type.name);
    const Exception layout = found == exceptions.end() ? Exception{} : found->second;
    for (const std::string& name : layout.columns) columns.push_back(type.FindField(name));
    if (columns.empty())
        for (const Field& field : type.fields) columns.push_back(&field);
    required = std::min(layout.required, columns.size());
    forgiving = layout.forgiving;
}

bool TableRows::Read(std::string_view record, void* row, size_t& count) const {
    // An empty record counts as one empty field, and "5_7_" as three.
    count = 1 + static_cast<size_t>(std::count(record.begin(), record.end(), '_'));
    if (count < required) return false;
    size_t start = 0;
    // Fields beyond the known columns are skipped and show only in `count`.
    for (size_t i = 0; i < std::min(count, columns.size()); ++i) {
        const size_t end = std::min(record.find('_', start), record.size());
        const bool read = ReadField(record.substr(start, end - start), *columns[i]->type, columns[i]->In(row));
        // A failure leaves the columns before it already written to the row.
        if (!read && i != forgiving) return false;
        // After the last field this lies past the end of the record, but by then the loop is over.
        start = end + 1;
    }
    return true;
}

void TableRows::Write(const void* row, std::string& text) const {
    for (const Field* column : columns) {
        // Asks for the column and not for an empty text, which may already hold earlier records.
        if (column != columns.front()) text += '_';
        WriteField(*column->type, column->In(row), text);
    }
}

std::string RowText(const TypeInfo& type, const void* row) {
    std::string text;
    for (const Field& field : type.fields) {
        if (!text.empty()) text += " / ";
        text += field.name;
        WriteField(*field.type, field.In(row), text);
    }
    return text;
}
