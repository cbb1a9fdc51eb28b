// Lists that replies carry as one text: records joined by "@", the fields of each by "_".
//
//     reply.arrQuestModal = Packed::Records<QuestModal>(reply.ret_quest_modal, &QuestModal::id_modal,
//     &QuestModal::id_lut_modal);
//
// Each field goes into a member, or to a function that takes the record and the field's text and tells whether it could
// be read; Packed::Skip stands for one that nobody needs. A record with a field too few, or with a word where a number
// belongs, is left out and logged. An empty text gives no list at all.
#pragma once

#include <string_view>
#include <vector>

#include "engine/basics/List.h"
#include "engine/basics/Log.h"
#include "engine/basics/ReadNumber.h"
#include "engine/basics/Ref.h"
#include "engine/basics/Split.h"
#include "shared/Limits.h"

class Packed {
public:
    struct Skip {};

    template <class T, char Between = '@', char Within = '_', class... Members>
    static List<Shared<T>> Records(std::string_view text, const Members&... members) {
        List<Shared<T>> records;
        if (text.empty()) return records;
        records.MarkSent();
        for (const std::string_view piece : Split<std::string_view>(text, Between)) {
            if (records.size() == Limits::MostEntries(TypeInfo::Of<T>())) break;
            auto record = Make<T>();
            if (Fill<Within>(*record, piece, members...)) records.push_back(std::move(record));
            else Log::Error("A packed ", TypeName<T>(), " can't be read.");
        }
        return records;
    }

    template <char Within = '_', class T, class... Members>
    static bool Fill(T& record, std::string_view text, const Members&... members) {
        const std::vector<std::string_view> fields = Split<std::string_view>(text, Within);
        size_t next = 0;
        const bool read = fields.size() >= sizeof...(members) && (Put(record, fields[next++], members) && ...);
        Limits::Apply(record);
        return read;
    }

    // False, and the value stays, when the text is no such number.
    template <class Value>
    static bool Read(std::string_view text, Value& value) {
        if constexpr (std::is_arithmetic_v<Value>) {
            if (text.starts_with('+')) text.remove_prefix(1);
            return ReadNumber(text, value);
        } else {
            value = std::string(text);
            return true;
        }
    }

private:
    template <class T, class Member>
    static bool Put(T& record, std::string_view field, const Member& member) {
        if constexpr (std::is_same_v<Member, Skip>) return true;
        else if constexpr (std::is_member_object_pointer_v<Member>) return Read(field, record.*member);
        else return member(record, field);
    }
};
