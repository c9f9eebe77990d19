/*
 * Checks Value, which holds nothing, a truth value, a number, a text, a list, a record or an
 * object. The tests cover its conversions, the order of record members, what copies share, and how
 * typed references turn into values and back. Lists and records are shared by copying, so a change
 * through one copy shows in the others until clone() parts them.
 */
#include "platform/core/Value.h"

#include <gmock/gmock.h>

#include <cmath>
#include <limits>

using testing::ElementsAre;

namespace {

struct Player : Object {};
struct Guest : Player {};

TEST(Value, Converts) {
    const double nan = std::numeric_limits<double>::quiet_NaN();
    // Nothing converts to NaN while an empty text converts to 0, yet both count as false. Lists,
    // records and objects count as true even when empty. 4294967295 keeps its size as a number and
    // wraps to -1 as an int32.
    struct {
        Value value;
        int32_t int32;
        double number;
        const char* text;
        bool isTrue;
    } cases[] = {
        {{}, 0, nan, "", false},
        {false, 0, 0, "false", false},
        {true, 1, 1, "true", true},
        {3, 3, 3, "3", true},
        {4294967295u, -1, 4294967295.0, "4294967295", true},
        {2.75, 2, 2.75, "2.75", true},
        {5.0, 5, 5, "5", true},
        {nan, 0, nan, "NaN", false},
        {"", 0, 0, "", false},
        {"2.5", 2, 2.5, "2.5", true},
        {"x", 0, nan, "x", true},
        {Value::list(), 0, nan, "", true},
        {Value::record(), 0, nan, "", true},
        {make<Player>(), 0, nan, "", true},
    };
    for (size_t i = 0; i < std::size(cases); ++i) {
        auto& c = cases[i];
        EXPECT_EQ(c.value.toInt32(), c.int32) << i;
        EXPECT_TRUE(c.value.toNumber() == c.number || (std::isnan(c.number) && std::isnan(c.value.toNumber()))) << i;
        EXPECT_EQ(c.value.toText(), c.text) << i;
        EXPECT_EQ(c.value.isTrue(), c.isTrue) << i;
    }
    // Numbers compare by amount whatever type they were made from, but a number does not equal its
    // text.
    EXPECT_EQ(Value(3), Value(3.0));
    EXPECT_FALSE(Value(3) == Value("3"));
}

TEST(Value, RecordKeepsOrderAndFindsManyMembers) {
    Value record;
    // Forty members are enough to test the search by name beyond a handful of entries.
    for (int i = 0; i < 40; ++i) record.set("m" + std::to_string(i), i);
    record.set("m3", "three");
    record.remove("m0");
    // Setting a present name, as with "m3", keeps its place. "m0" was removed, so it returns at
    // the end: "m1" is now first and "m0" has index 39.
    record.set("m0", 0);
    EXPECT_EQ(record.size(), 40);
    EXPECT_EQ(record["m3"], "three");
    EXPECT_EQ(record["m39"], 39);
    EXPECT_EQ(record.keys()[0], "m1");
    EXPECT_EQ(record.at(39), 0);
    EXPECT_TRUE(record["absent"].none() && !record.has("absent") && record.at(40).none());
    EXPECT_TRUE(Value("text")["absent"].none());
    // Reading a member of a text gives nothing, but writing one throws, since the change would
    // otherwise be lost unnoticed.
    EXPECT_THROW(Value("text").set("a", 1), TypeError);
}

TEST(Value, CopiesShareAndClonesDoNot) {
    Value list = Value::list({1, 2});
    // The same list stands under two names, so a change through "a" has to show under "b", and a
    // clone must not make two lists of it.
    Value record = Value::record({{"a", list}, {"b", list}, {"player", make<Player>()}, {"none", {}}});
    Value same = record, clone = record.clone();
    record["a"].items().push(3);
    record.set("c", 1);
    EXPECT_EQ(same["b"].size(), 3);
    EXPECT_TRUE(same.has("c") && same.has("none"));
    EXPECT_EQ(clone["a"].size(), 2);
    EXPECT_FALSE(clone.has("c"));
    EXPECT_EQ(clone["a"], clone["b"]); // one list in both places, as before
    // Cloning copies lists and records but keeps references to objects such as the player.
    EXPECT_EQ(clone["player"], record["player"]);
}

TEST(Value, HoldsObjects) {
    Value guest = make<Guest>(), bytes = make<ByteArray>(std::string_view("abc"));
    // is() asks for the exact class, whereas as() also accepts a base class.
    EXPECT_TRUE(guest.is<Guest>() && !guest.is<Player>());
    EXPECT_TRUE(guest.as<Player>() && !guest.as<ByteArray>());
    EXPECT_EQ(guest.typeName(), "Guest");
    EXPECT_EQ(bytes.kind(), Value::Kind::bytes);
    EXPECT_EQ(bytes.as<ByteArray>(), bytes.bytes());
    // A null reference or null list becomes the empty value, so none() need not tell several sorts
    // of null apart.
    EXPECT_TRUE(Value(Ref<Guest>()).none());
    EXPECT_TRUE(Value(List<Value>()).none());
    // The kind follows the object itself and not the type of the reference that brings it.
    EXPECT_EQ(Value(Ref<Object>(bytes.bytes())).kind(), Value::Kind::bytes);
}

} // namespace
