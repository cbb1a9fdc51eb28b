/*
 * Checks reading and writing of JSON through records declared with FIELDS, through the builder
 * JsonObject and through the free form JsonValue. Text goes into FromJson and the fields are
 * compared one by one; on the way out the exact bytes are compared. JsonReply gathers the kinds of
 * field a reply may have, so one text can try many conversions.
 */
#include "engine/storage/Json.h"

#include <gtest/gtest.h>

namespace {

enum class Kind { None, Gun = 501 };

struct Part {
    int id_parts = 0;
    float hp = 0;
    FIELDS(id_parts, hp)
};

struct JsonReply {
    int rst = 0;
    int64_t iron = 0;
    bool open = false;
    Kind kind = Kind::None;
    Text msg;
    Text other;
    List<Shared<Part>> arr_parts;
    List<int> ids;
    Shared<Part> first;
    OrderedMap<std::string, Part> by_name;
    FIELDS(rst, iron, open, kind, msg, other, arr_parts, ids, first, by_name)
};

TEST(Json, FillsRecordsFromWhatTheServerSends) {
    // The rst of 9 lies inside an unknown key and must not reach the record. 9007199254740993 is
    // 2^53 + 1, which a double cannot hold, so iron must not pass through one.
    JsonReply reply;
    ASSERT_TRUE(FromJson(R"({"unknown":{"a":[1,{"rst":9}]},"rst":"1","iron":"9007199254740993","open":1,"kind":501,
        "msg":12.50,"arr_parts":[{"id_parts":7,"hp":"0.5"},null,{"id_parts":8}],"ids":[],"first":null,
        "by_name":{"z":{"id_parts":1},"a":{"id_parts":2}}})",
                         reply));
    EXPECT_EQ(reply.rst, 1);
    EXPECT_EQ(reply.iron, 9007199254740993);
    EXPECT_TRUE(reply.open);
    EXPECT_EQ(reply.kind, Kind::Gun);
    // The digits are kept as sent; reading 12.50 as a number first would lose the zero.
    EXPECT_EQ(reply.msg, "12.50");
    EXPECT_TRUE(reply.other.Absent());
    ASSERT_EQ(reply.arr_parts.Count(), 3);
    EXPECT_EQ(reply.arr_parts[0]->hp, 0.5f);
    EXPECT_FALSE(reply.arr_parts[1]);
    // A list that was sent empty is not the same as one that was not sent.
    EXPECT_FALSE(reply.ids.Absent());
    EXPECT_FALSE(reply.first);
    EXPECT_EQ(reply.by_name.begin()->first, "z");
    EXPECT_EQ(reply.by_name.At("a").id_parts, 2);
}

TEST(Json, ForgivesOtherShapesAndNotesBrokenText) {
    JsonReply reply;
    // A single value becomes a list of one, and 1e30 is held at the largest int. Shapes that fit
    // nothing, such as an object for kind, do not make the reading fail.
    ASSERT_TRUE(FromJson(R"({"arr_parts":{"id_parts":3},"ids":4,"by_name":[],"first":5,"rst":1e30,"kind":{}})", reply));
    ASSERT_EQ(reply.arr_parts.Count(), 1);
    EXPECT_EQ(reply.arr_parts[0]->id_parts, 3);
    EXPECT_EQ(reply.ids, (List<int>{4}));
    EXPECT_EQ(reply.rst, INT32_MAX);
    for (const char* broken : {"", "{", "{\"rst\":}", "[1,2", "{\"rst\":1}}"})
        EXPECT_FALSE(FromJson(broken, reply)) << broken;
    EXPECT_FALSE(FromJson(std::string(1'000, '[') + std::string(1'000, ']'), reply)) << "no record is as deep";
    // Half a surrogate pair becomes U+FFFD and a whole pair one letter. In the last text the
    // backslash itself is escaped, so ud83d stays plain letters.
    const std::pair<const char*, const char*> letters[] = {
        {R"(Tam\ud83d)", "Tam\uFFFD"}, {R"(\uDE00\ud83d\uDE00\u0041)", "\uFFFD\U0001F600A"}, {R"(\\ud83d)", "\\ud83d"}};
    for (const auto& [sent, read] : letters) {
        const std::string json = Concat(R"({"msg":")", sent, "\"}");
        EXPECT_TRUE(FromJson(json, reply)) << sent;
        EXPECT_EQ(reply.msg, read);
        EXPECT_EQ(JsonValue::Parse(json)["msg"].AsText(), read);
    }
    List<Part> list;
    EXPECT_TRUE(FromJson(R"([{"id_parts":1},{"id_parts":2}])", list));
    EXPECT_EQ(list.Count(), 2);
}

TEST(Json, WritesTheExactBytesOfARequest) {
    // 2^60 is exact as a double and is written bare; 2^53 + 1 is not and goes out in quotes.
    JsonObject fields{{"name", "가<\t\"\\/\x7f😀"}, {"id", 5}, {"exact", int64_t{1} << 60}, {"large", 9007199254740993}};
    // The id of 6 is dropped, as the first value of a name stays.
    fields.Add("id", 6).Add("rate", 0.1f).Add("whole", 2.0).Add("none", nullptr).Add("on", true);
    EXPECT_EQ(fields.ToJson(),
              "{\"name\":\"\\uAC00\\u003C\\t\\\"\\\\/\\u007F\\uD83D\\uDE00\",\"id\":5,"
              "\"exact\":1152921504606846976,\"large\":\"9007199254740993\",\"rate\":0.1,\"whole\":2.0,"
              "\"none\":null,\"on\":true}");
}

TEST(Json, RecordsComeBackAsTheyWere) {
    JsonReply reply;
    reply.ids.MarkSent();
    reply.msg = "a";
    reply.arr_parts.push_back(Make<Part>());
    const std::string json = ToJson(reply);
    EXPECT_EQ(json, R"({"rst":0,"iron":0,"open":false,"kind":0,"msg":"a","other":null,)"
                    R"("arr_parts":[{"id_parts":0,"hp":0.0}],"ids":[],"first":null,"by_name":{}})");
    JsonReply read;
    EXPECT_TRUE(FromJson(json, read));
    EXPECT_EQ(ToJson(read), json);
    EXPECT_EQ(ToJson(List<Part>()), "[]");
}

TEST(Json, LooksIntoFreeForms) {
    const JsonValue json = JsonValue::Parse(R"({"data":[{"user_id":"17"}],"n":2.5})");
    EXPECT_EQ(json["data"][0]["user_id"].AsInt(), 17);
    EXPECT_EQ(json["data"][0]["user_id"].AsText(), "17");
    EXPECT_EQ(json["n"].AsNumber(), 2.5);
    // Looking past the end of a list gives an empty value that can be asked further.
    EXPECT_FALSE(json["data"][1]["missing"]);
    EXPECT_EQ(json["data"]["missing"].AsText(), "");
    EXPECT_FALSE(JsonValue::Parse("{"));
}

}  // namespace
