/*
 * Checks a map that keeps values by key and, apart from them, an order of keys. The two can
 * disagree: a value may have no place, and a place may hold no value. Size, indexes and keys
 * follow the order, while lookups follow the values. Some methods ask whether a value counts as
 * true and others whether one is held, and much of the table data exists to pin down which
 * question each method asks.
 */
#include "platform/data/HashMap.h"

#include "Samples.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Pushes in the given order; a repeated key keeps its first place and takes the last value.
HashMap<Value> mapOf(std::initializer_list<std::pair<const char*, Value>> entries) {
    HashMap<Value> map;
    for (auto& [key, value] : entries) map.push(key, value);
    return map;
}
// Walks the ordered keys, so a value without a place is left out and a place without a value shows
// as "k= ".
std::string shown(const HashMap<Value>& map) {
    std::string text;
    for (const std::string& key : map.keys()) text += key + "=" + map.getValue(key).toText() + " ";
    return text;
}

TEST(HashMap, KeepsOrder) {
    auto map = mapOf({{"a", 1}, {"b", 2}, {"a", 3}});
    EXPECT_EQ(shown(map), "a=3 b=2 ");
    map.insert(0, "x", 7);
    // An index beyond the end puts the key last.
    map.insert(9, "y", 8);
    // Here the insert changes neither value nor place.
    map.insert(0, "a", 9); // holds a true value
    EXPECT_EQ(shown(map), "x=7 a=3 b=2 y=8 ");
    map.remove("zz");
    map.remove("a");
    EXPECT_EQ(map.size(), 3);
    EXPECT_EQ(map.getIndex("b"), 1);
    EXPECT_EQ(map.getIndex("a"), -1);
    EXPECT_EQ(map.getKey(3), "");
    EXPECT_TRUE(map.getValueAtIndex(-1).none() && map.getValueAtIndex(3).none() && map.getValue("a").none());
    HashMap<Value> same = map;
    // Copies of a map share their content, so emptying one empties the other.
    same.removeAll();
    EXPECT_EQ(map.size(), 0);
}

TEST(HashMap, HoldingAValueIsNotCountingAsTrue) {
    auto map = mapOf({{"f", 0}, {"n", nullptr}, {"", ""}, {"r", Value::record()}});
    EXPECT_EQ(map.size(), 4);
    // containsKey tells whether the value counts as true, so 0, null and an empty text are denied
    // although each has a place.
    EXPECT_TRUE(!map.containsKey("f") && !map.containsKey("n") && !map.containsKey("") && map.containsKey("r"));
    EXPECT_EQ(map.getValue("f"), 0);
    map.push("n", nullptr); // in the order already
    map.remove("n");        // holds no value, so it stays
    EXPECT_EQ(map.size(), 4);
    map.insert(0, "f", 5); // replaces the value, keeps the place
    EXPECT_EQ(map.getIndex("f"), 0);
    EXPECT_EQ(map.getValue("f"), 5);
}

TEST(HashMap, ValuesOutsideTheOrder) {
    auto map = mapOf({{"a", 1}});
    // This sets the value and leaves the order alone, hence the index -1 and the unchanged size.
    map.setValueByKey("q", 2);
    EXPECT_TRUE(map.containsKey("q") && map.getValue("q") == 2 && map.getIndex("q") == -1 && map.size() == 1);
    map.push("q", 3); // it held a value: still no place
    EXPECT_EQ(shown(map), "a=1 ");
    // Renaming moves the value 3 to "p", which gets no place either because "q" had none.
    map.updateValueByKey("q", "p");
    EXPECT_TRUE(map.getValue("p") == 3 && !map.containsKey("q") && map.size() == 1);
    // The new values replace the old ones but not the order: "b" has a value and no place, while
    // "a" has lost its value and kept its place. The push then fills "a" where it stands.
    map.setValues({{"b", 4}});
    map.push("a", 5);
    map.push("c", 6);
    EXPECT_EQ(shown(map), "a=5 c=6 ") << "the key had kept its place";
}

TEST(HashMap, Renames) {
    Value none;
    // An empty value means that the old one moves along. In the row from "b" to "zero", 2 takes
    // the place of "b" and the former place of "zero" is removed, so that no key stands twice in
    // the order.
    struct {
        const char *from, *to;
        Value value;
        const char* result;
    } cases[] = {
        {"a", "c", none, "c=1 b=2 zero=0 "},    {"a", "c", 5, "c=5 b=2 zero=0 "},
        {"a", "b", 5, "a=1 b=2 zero=0 "},       // taken
        {"a", "a", 5, "a=1 b=2 zero=0 "},       // taken by itself
        {"x", "c", 5, "a=1 b=2 zero=0 "},       // holds nothing
        {"b", "zero", none, "a=1 zero=2 "},     // its former place goes
        {"zero", "zero", 5, "a=1 b=2 zero=5 "}, // counts as free
    };
    for (auto& c : cases) {
        auto map = mapOf({{"a", 1}, {"b", 2}, {"zero", 0}});
        map.updateValueByKey(c.from, c.to, c.value);
        EXPECT_EQ(shown(map), c.result) << c.from << " " << c.to;
        auto byIndex = mapOf({{"a", 1}, {"b", 2}, {"zero", 0}});
        // Both ways of renaming must agree. For the unknown "x" the index is -1, which has to
        // change nothing.
        byIndex.updateValueByIndex(byIndex.getIndex(c.from), c.to, c.value);
        EXPECT_EQ(shown(byIndex), c.result) << c.from << " " << c.to;
    }
    auto map = mapOf({{"k1", 1}, {"k0", nullptr}, {"x", 3}});
    // Each key becomes the prefix and its index. The new names clash with old ones, as "k1"
    // becomes "k0" while "k0" becomes "k1", so renaming one after the other in the same map would
    // overwrite values.
    map.updateAllKey("k");
    EXPECT_EQ(shown(map), "k0=1 k1= k2=3 ");
}

TEST(HashMap, ANewZeroIsAValue) {
    HashMap<int> map;
    map.push("a", 1);
    // In a map of int, a given 0 is a new value and replaces 1. The next call gives none, so the 0
    // moves along.
    map.updateValueByKey("a", "b", 0);
    map.updateValueByIndex(0, "c");
    EXPECT_THAT(map.keys(), ElementsAre("c"));
    EXPECT_EQ(map.getValue("c"), 0);
}

TEST(HashMap, SortsByAProperty) {
    auto entry = [](Value priority, Value id) { return Value::record({{"priority", priority}, {"id", id}}); };
    auto map = mapOf({{"a", entry(3, 7)}, {"b", entry(1, 9)}, {"c", entry(1, 2)}, {"d", entry(2, 1)}});
    map.sort("priority");
    // "b" and "c" share priority 1, and the lower id comes first: 2 before 9. That stays so when
    // the priorities run downwards.
    EXPECT_THAT(map.keys(), ElementsAre("c", "b", "d", "a"));
    map.sort("priority", HashMap<Value>::DESC);
    EXPECT_THAT(map.keys(), ElementsAre("a", "d", "c", "b"));
    try {
        map.sort("Priority");
        FAIL();
    } catch (const Error& error) { EXPECT_STREQ(error.what(), "没有名为Priority的属性,不能进行排序"); }
    // Without entries there is none that could lack the property, so any name is accepted.
    HashMap<Value>().sort("any");

    HashMap<Ref<Weapon>> weapons;
    // Pushed in reverse of the expected order, which puts capitals before small letters and é
    // after both, as by character codes and not as in a dictionary.
    for (const char* name : {"é", "b", "Z"}) {
        weapons.push(name, make<Weapon>());
        weapons.getValue(name)->name = name;
    }
    weapons.sort("name");
    EXPECT_THAT(weapons.keys(), ElementsAre("Z", "b", "é"));
}

TEST(HashMap, ChangesWhileWalked) {
    auto map = mapOf({{"a", 1}, {"b", 2}, {"c", 3}});
    // The walk goes over the keys as they were at its start, so removing them and adding "aa",
    // "bb" and "cc" neither skips a key nor visits a new one.
    for (const std::string& key : map.keys()) {
        map.remove(key);
        map.push(key + key, 0);
    }
    EXPECT_EQ(shown(map), "aa=0 bb=0 cc=0 ");
    // Unlike containsKey, remove takes 0 for a held value, so these entries do go.
    for (auto& [key, value] : map.values()) map.remove(key);
    EXPECT_EQ(map.size(), 0);
}

TEST(HashMap, Joins) {
    auto first = mapOf({{"a", 1}, {"b", 2}}), second = mapOf({{"b", 20}, {"c", 30}});
    // The second map wins for "b", which keeps its place from the first; neither source is
    // changed.
    EXPECT_EQ(shown(first.concat(second)), "a=1 b=20 c=30 ");
    EXPECT_EQ(shown(first), "a=1 b=2 ");
    HashMap<int> numbers;
    numbers.push("f", 0);
    // The two questions side by side: 0 does not count as true, but it is held.
    EXPECT_TRUE(!numbers.containsKey("f") && numbers.holdsValue("f"));
    EXPECT_THAT(numbers.getArray(), ElementsAre(0));
}

} // namespace
