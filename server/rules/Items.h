// What the player owns besides parts: stacks of a kind, and pieces of equipment, each with values of its own.
#pragma once

#include "server/Captain.h"
#include "server/Script.h"
#include "server/rules/Numbers.h"
#include "shared/ItemKinds.h"

// Numbers as one text: Join({12, 3}, '_') gives "12_3".
std::string Join(std::initializer_list<int64_t> numbers, char between);
// Replies pack lists into one text as well.
void AddEntry(std::string& list, const std::string& entry, char between = '@');

// In a reward, food, iron, core and uranium are the four items after this number.
constexpr int kResourceItemBase = 100'000;

bool IsEquipment(int kind);
int CountOf(const Captain& captain, int kind);
// Some paints are everybody's. The others are items, and stay when the ship gets another.
bool HasPaint(const Captain& captain, int paint);
void AddItem(Captain& captain, int kind, int count);
// Refuses when there are too few.
void TakeItem(Captain& captain, int kind, int count);
void TakeSet(Captain& captain, int set, int pairs);             // the first pairs of a set of building materials
List<NewMyItem> GiveSet(Captain& captain, int set, int pairs);  // and tells what that was

// A new piece of equipment, its values rolled within the grade from 1 to 4. It is not yet the player's.
MyItem MakeEquipment(Captain& captain, int kind, int grade);
MyItem& EquipmentOf(Captain& captain, int id);  // refuses when there is none
int GradeOf(const MyItem& item);
// The pieces on a part in the present layout, by slot.
List<Shared<MyItem>> Fitted(const Captain& captain, int id_parts);
const std::vector<int>& Blueprints();  // all kinds
int RandomBlueprint();

// A change of items as replies carry it. They are named by their kind, which the game looks for in `id_item`.
NewMyItem ItemChange(int kind, int count);
