/*
 * Writes a part's record as seven values joined by "=" and reads such a text back.
 */
#include "social/raid/CRaidSummaryPartsData.h"

#include "engine/basics/Format.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Split.h"
#include "requests/Packed.h"

std::string CRaidSummaryPartsData::GetData() const {
    return Format("{0}={1}={2}={3}={4}={5}={6}", id, ki, lv, de, dd, df, rc);
}

bool CRaidSummaryPartsData::SetData(std::string text) {
    // Quotation marks are dropped wherever they stand.
    std::erase(text, '"');
    std::array<float, 7> values{};
    const std::vector<std::string_view> fields = Split<std::string_view>(text, '=');
    // Fields beyond the seventh are ignored. All values are read before the record is assigned, so
    // a bad last field leaves the old record whole.
    if (fields.size() < values.size()) return false;
    for (size_t i = 0; i < values.size(); ++i)
        if (!Packed::Read(fields[i], values[i])) return false;
    *this = {.id = RoundToInt(values[0]),
             .ki = RoundToInt(values[1]),
             .lv = RoundToInt(values[2]),
             .de = Round(values[3]),
             .dd = Round(values[4]),
             .df = Round(values[5]),
             .rc = Round(values[6])};
    return true;
}
