// How the rows of a table stand in its text: records end at "@", fields at "_", and nothing can be escaped.
#pragma once

#include "engine/basics/Fields.h"

// The columns of one table, taken from the fields of its record. The client reads with it, the local server writes.
class TableRows {
public:
    explicit TableRows(const TypeInfo& type);
    // The layout of a table by its record.
    template <class Row>
    static const TableRows& Of() {
        static const TableRows rows(TypeInfo::Of<Row>());
        return rows;
    }

    // Fills a row; false when a required column is missing or any doesn't read as its type. Optional ones that are
    // missing keep the row's value. `count` tells how many fields the record had.
    bool Read(std::string_view record, void* row, size_t& count) const;
    // Appends the record to a text, without the "@" between records.
    void Write(const void* row, std::string& text) const;

private:
    std::vector<const Field*> columns;
    size_t required, forgiving;
};

// "kind_parts501 / level3 / ...": all fields of a row in one line for the log.
std::string RowText(const TypeInfo& type, const void* row);

template <class Row>
std::string RowText(const Row& row) {
    return RowText(TypeInfo::Of<Row>(), &row);
}
