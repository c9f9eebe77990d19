/*
 * Checks how described classes take values by name, give them back, are copied and are written to
 * a log. fill() converts each value to the type of the member with the same name, and set(), get()
 * and toRecord() go by the same names. The copy and log tests build values that lead back to
 * themselves and clear those links at the end, since the objects would otherwise hold each other.
 */
#include "Samples.h"

#include "platform/data/HashMap.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

RECORD_TABLE(Weapon)
RECORD_TABLE(Sniper)
RECORD_TABLE(Bag)
RECORD_TABLE(Gift)

namespace {

TEST(Record, FillConvertsAndSkips) {
    auto bag = make<Bag>();
    Value best = Value::record({{"id", "7"}, {"zoom", 2}, {"Name", "other member"}});
    fill(*bag, Value::record({{"open", 1},
                              {"size", -1},
                              {"coins", "2.9"},
                              {"gems", 4294967295.0},
                              {"weight", "heavy"},
                              {"note", ""},
                              {"pin", 1234},
                              {"unknown", 5},
                              {"config", "<a b='1'/>"},
                              {"best", best},
                              {"weapons", Value::list({best, nullptr, make<Sniper>()})},
                              {"slots", Value::list({"1", 2.5, nullptr})},
                              {"tags", Value::list({Value::list({1, "b"}), nullptr})},
                              {"mixed", "no list"}}));
    EXPECT_TRUE(bag->open);
    // -1 wraps round to the largest uint32_t, and the text 2.9 below loses its fraction.
    EXPECT_EQ(bag->size, 4294967295u);
    EXPECT_EQ(bag->coins.value, 2);
    EXPECT_EQ(bag->gems.value, 4294967295u);
    // Text that is no number gives NaN, the one value that differs from itself.
    EXPECT_NE(bag->weight.value, bag->weight.value);
    EXPECT_EQ(bag->note, "");
    EXPECT_EQ(bag->pin.text, "1234");
    EXPECT_EQ(bag->config.attr("b"), "1");
    // The nested record becomes a Weapon: the text 7 turns into a number, zoom has no member
    // there, and Name doesn't match name.
    EXPECT_EQ(bag->best->id, 7);
    EXPECT_EQ(bag->best->name, "");
    EXPECT_EQ(bag->best->loaded, 1);
    EXPECT_EQ(bag->weapons.size(), 3);
    EXPECT_FALSE(bag->weapons.at(1));
    // An object that is already a Weapon keeps its own class.
    EXPECT_TRUE(bag->weapons.at(2).as<Sniper>());
    EXPECT_THAT(bag->slots.items(), ElementsAre(1, 2, 0));
    EXPECT_THAT(bag->tags.at(0).items(), ElementsAre("1", "b"));
    EXPECT_TRUE(bag->tags.at(1).none() && bag->mixed.none() && !bag->bytes);

    // Null empties an optional, a Ref and a list.
    fill(*bag, Value::record({{"note", nullptr}, {"best", nullptr}, {"slots", nullptr}}));
    EXPECT_TRUE(!bag->note && !bag->best && bag->slots.none());
    // A Ref takes neither an object of an unrelated class nor plain text: both throw instead of
    // leaving it empty.
    EXPECT_THROW(set(*bag, "best", make<Gift>()), TypeError);
    EXPECT_THROW(set(*bag, "best", "text"), TypeError);
}

TEST(Record, MembersByName) {
    auto sniper = make<Sniper>();
    fill(*sniper, Value::record({{"zoom", 4}, {"id", 9}}));
    EXPECT_EQ(get(sniper, "id"), 9);
    EXPECT_TRUE(get(sniper, "ID").none());
    EXPECT_FALSE(set(*sniper, "ID", 1));
    EXPECT_THAT(toRecord(*sniper).keys(), ElementsAre("id", "name", "zoom")); // those of the base first
    auto weapon = make<Weapon>();
    fill(*weapon, sniper); // from another class: what both have
    EXPECT_EQ(weapon->id, 9);

    auto gift = make<Gift>();
    EXPECT_TRUE(set(*gift, "wrapped", true));
    set(*gift, "id", 3);
    // The described id comes first, although wrapped was set before it.
    EXPECT_THAT(toRecord(*gift).keys(), ElementsAre("id", "wrapped"));
    EXPECT_EQ(get(gift, "wrapped"), true);
}

TEST(Record, CopiesTheWholeGraph) {
    auto bag = make<Bag>();
    bag->best = make<Sniper>();
    bag->weapons = {bag->best, make<Weapon>()};
    bag->slots = {1, 2};
    bag->bytes = make<ByteArray>(std::string_view("abc"));
    bag->extra = Value::record({{"bag", bag}}); // a circle
    bag->pin.text = "1234";
    // best and the first weapon are one object, so the copy must have one too, and the circle
    // through extra must lead to the copy, not back to bag.
    Ref<Bag> copy = copyOf(bag);
    bag->slots.push(3);
    bag->best->id = 5;
    bag->bytes->setAt(0, 'x');
    EXPECT_EQ(copy->slots.size(), 2);
    EXPECT_EQ(copy->best->id, 0);
    EXPECT_TRUE(copy->best.as<Sniper>());
    EXPECT_EQ(copy->best, copy->weapons.at(0));
    EXPECT_EQ(copy->bytes->toString(), "abc");
    EXPECT_EQ(copy->extra["bag"].as<Bag>(), copy);
    EXPECT_EQ(copy->pin.text, "1234");
    bag->extra = copy->extra = nullptr;
}

TEST(Record, LogTextHidesSecrets) {
    auto bag = make<Bag>();
    bag->pin.text = "1234";
    bag->slots = {1, 2};
    bag->bytes = make<ByteArray>(std::string_view("abc"));
    std::string text = logText(Value::list({bag, "x", 1.5}));
    EXPECT_THAT(text, testing::StartsWith("[Bag{open: false, "));
    EXPECT_THAT(text, testing::HasSubstr("pin: ***, "));
    EXPECT_THAT(text, testing::HasSubstr("bytes: <3 bytes>, best: none, weapons: none, slots: [1, 2]"));
    EXPECT_THAT(text, testing::EndsWith("}, \"x\", 1.5]"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("1234")));
    Value circle = Value::list();
    // The list holds itself 100 times: written out in full the text would not end, so logText()
    // has to cut it short.
    for (int i = 0; i < 100; ++i) circle.push(circle);
    EXPECT_LT(logText(circle).size(), 20000u);
    circle.items().clear();
}

} // namespace
