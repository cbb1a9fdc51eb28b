// Makes a record from outside safe to use, once, where it is read: replies, the records packed into them, and the rows
// of tables. No screen needs a guard of its own against these:
//
//   - A list of records has no empty entries, unless its places mean something. No list is longer than a game can use.
//   - A number is no larger than any game can make it, so that sums and deadlines don't overflow and loops end. Its
//     limit follows from its name (Limits.cpp), and so new records have theirs from the start. Ids stay as they are.
//   - A message is no longer than a player would read.
#pragma once

#include "engine/basics/Fields.h"

namespace Limits {

void Apply(void* record, const TypeInfo& type);
size_t MostEntries(const TypeInfo& record);  // of a list of such records

template <class Record>
void Apply(Record& record) {
    if constexpr (fields::IsRecord<Record>) Apply(&record, TypeInfo::Of<Record>());
}

}  // namespace Limits
