/*
 * Checks what FIELDS and OPERATIONS make known through TypeInfo: the names of fields, with those
 * of a base first, and operations that can be called by name.
 */
#include "engine/basics/Fields.h"

#include <gtest/gtest.h>

namespace {

struct Item {
    int id_item = 0;
    FIELDS(id_item)
};

struct Reply {
    int rst = 0;
    FIELDS(rst)
};

struct HomeReply : Reply {
    Item first;
    List<Shared<Item>> arr_items;
    Text name;
    int opened = 0;
    void OnOpen() { opened = 1; }
    void OnCount(int by) { opened += by; }
    FIELDS(first, arr_items, name)
    OPERATIONS(OnOpen, OnCount)
};

TEST(Fields, ListsTheFieldsOfBasesFirstAndThoseOfMembersNot) {
    std::vector<std::string> names;
    for (const Field& field : TypeInfo::Of<HomeReply>().fields) names.push_back(field.name);
    EXPECT_EQ(names, (std::vector<std::string>{"rst", "first", "arr_items", "name"}));
    EXPECT_EQ(TypeInfo::Of<HomeReply>().name, "HomeReply");
}

TEST(Fields, CallsOperationsByName) {
    HomeReply reply;
    TypeInfo::Of<HomeReply>().FindOperation("OnOpen")->call(&reply, "");
    // The argument comes as text and is read as the int that OnCount takes, so 1 + 4 makes 5.
    TypeInfo::Of<HomeReply>().FindOperation("OnCount")->call(&reply, "4");
    EXPECT_EQ(reply.opened, 5);
}

}  // namespace
