/*
 * Checks the binary form of values and typed objects, in both directions and against broken input.
 * Samples are given as hex text, so the expected bytes can be read and compared. Classes travel
 * under names from a registry of aliases, which has to be filled before an object is written or
 * read as its class. The later tests guard the reader: bad bytes must end in a FormatError with
 * the position put back, and neither memory nor nesting may grow beyond limits.
 */
#include "platform/data/ObjectCodec.h"
#include "platform/core/Text.h"
#include "platform/data/Aliases.h"

#include "Samples.h"

#include <gmock/gmock.h>

#include <random>
#include <sys/resource.h>

namespace {

// Expects hex bytes separated by single spaces, and an empty text gives no bytes. Writing moves
// the position, so it goes back to 0 for the reader.
Ref<ByteArray> unhex(std::string_view text) {
    auto bytes = make<ByteArray>();
    for (const std::string& byte : splitList(text, " ")) bytes->writeInt8(std::stoi(byte, nullptr, 16));
    bytes->setPosition(0);
    return bytes;
}
std::string hex(const Ref<ByteArray>& bytes) {
    std::string text;
    for (uint8_t byte : bytes->view()) {
        char buffer[4];
        std::snprintf(buffer, sizeof buffer, "%02X ", byte);
        text += buffer;
    }
    if (!text.empty()) text.pop_back();
    return text;
}

// This is the highest use so far, which does not fall when memory is freed, so a difference
// between two calls shows only growth beyond the earlier peak.
long mostMemoryKb() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss;
}

TEST(ObjectCodec, SamplesBothWays) {
    Value list = Value::list({1}), text128 = std::string(128, 'x');
    // Integers take seven bits a byte with the top bit set while more follow: 128 is 81 00. A
    // fourth byte gives all eight bits, which makes 29 in total, so 2^28 no longer fits and is
    // written as a double. Lengths are doubled plus one: "ab" starts with 05. An even number
    // refers back instead, and empty texts are not counted: after "ab" and "", 00 still means
    // "ab".
    struct {
        Value value;
        std::string bytes;
    } cases[] = {
        {{}, "01"},
        {false, "02"},
        {true, "03"},
        {0, "04 00"},
        {127, "04 7F"},
        {128, "04 81 00"},
        {16384, "04 81 80 00"},
        {2097151, "04 FF FF 7F"},
        {2097152, "04 80 C0 80 00"},
        {(1 << 28) - 1, "04 BF FF FF FF"},
        {1 << 28, "05 41 B0 00 00 00 00 00 00"},
        {-1, "04 FF FF FF FF"},
        {-(1 << 28), "04 C0 80 80 00"},
        {-(1 << 28) - 1, "05 C1 B0 00 00 01 00 00 00"},
        {0.5, "05 3F E0 00 00 00 00 00 00"},
        {"", "06 01"},
        {"中", "06 07 E4 B8 AD"},
        {Value::list({"ab", "ab", "", "ab"}), "09 09 01 06 05 61 62 06 00 06 01 06 00"},
        {Value::list({list, list}), "09 05 01 09 03 01 04 01 09 02"},
        {Value::record({{"a", 1}}), "0A 0B 01 03 61 04 01 01"},
        {Value::list({Value::record({{"a", 1}}), Value::record({{"a", "a"}})}),
         "09 05 01 0A 0B 01 03 61 04 01 01 0A 01 00 06 00 01"},
        {make<ByteArray>(std::string_view("abc")), "0C 07 61 62 63"},
        {Value::record({{"", 1}}), "0A 13 01 01 04 01"},
    };
    for (auto& c : cases) {
        EXPECT_EQ(hex(encodeObject(c.value)), c.bytes);
        // The extra byte must be left over, which shows that the reader takes exactly the bytes of
        // one value.
        auto bytes = unhex(c.bytes + " 01");
        bytes->setEndian(Endian::little); // the caller's order plays no part
        Value read = decodeObject(*bytes);
        EXPECT_EQ(bytes->bytesAvailable(), 1u) << c.bytes;
        // Lists compare by identity, so the contents are compared through their log texts.
        EXPECT_EQ(logText(read), logText(c.value)) << c.bytes;
        EXPECT_EQ(hex(encodeObject(read)), c.bytes);
    }
    EXPECT_TRUE(decodeObject(*unhex("00")).none());
}

TEST(ObjectCodec, ClassesAndAliases) {
    aliases().add<Weapon>("q.Old");
    // Both names lead to the class when reading; writing uses the one added last, as the bytes 71
    // 2E 57 for "q.W" show.
    aliases().add<Weapon>("q.W");
    aliases().add<Gift>("q.G");
    auto weapon = make<Weapon>();
    weapon->id = 5;
    const std::string bytes = "0A 23 07 71 2E 57 05 69 64 09 6E 61 6D 65 04 05 06 01";
    EXPECT_EQ(hex(encodeObject(weapon)), bytes);
    Ref<Weapon> read = decodeObject(*unhex(bytes)).as<Weapon>();
    EXPECT_EQ(read->id, 5);
    // The bytes carry just id and name, so this count comes from the reading itself.
    EXPECT_EQ(read->loaded, 1);
    // An older alias, another order of members, an unknown one.
    Value old = decodeObject(*unhex("0A 33 0B 71 2E 4F 6C 64 03 78 09 6E 61 6D 65 05 69 64 04 01 06 00 04 02"));
    EXPECT_EQ(old.as<Weapon>()->id, 2);
    // 06 00 refers to the first text of the message, and that is the class name, which was read
    // before the member names. The unknown member "x" is read and dropped.
    EXPECT_EQ(old.as<Weapon>()->name, "q.Old");

    auto gift = make<Gift>();
    gift->id = 1;
    set(*gift, "from", weapon);
    Ref<Gift> open = decodeObject(*encodeObject(gift)).as<Gift>();
    EXPECT_EQ(get(open, "from").as<Weapon>()->id, 5);

    // Without an alias: a record. Under an unknown one: a record that goes back as it came.
    EXPECT_EQ(decodeObject(*encodeObject(make<Sniper>())).keys().size(), 3u);
    // A list of two objects of class "q.X" with one member, id. The second object refers to the
    // layout of the first by 01 and brings just its value, 04 06.
    const std::string unknown = "09 05 01 0A 13 07 71 2E 58 05 69 64 04 05 0A 01 04 06";
    Value foreign = decodeObject(*unhex(unknown));
    // The record remembers its foreign class name, without which it could not be written back to
    // the same bytes.
    EXPECT_EQ(foreign[1].typeName(), "q.X");
    EXPECT_EQ(foreign[1]["id"], 6);
    EXPECT_EQ(hex(encodeObject(foreign)), unknown);
}

Ref<Bag> fullBag() {
    auto bag = make<Bag>();
    // One sniper goes into best, weapons and mixed, so a test can see whether shared objects stay
    // shared.
    auto sniper = make<Sniper>();
    sniper->zoom = 2.5;
    bag->open = true;
    // Above the range of the short integer form, as is INT32_MIN below, so both have to survive
    // the way through a double.
    bag->size = 4000000000u;
    bag->coins.value = -3;
    bag->weight.value = 0.25;
    bag->note = "";
    bag->pin.text = "1234";
    bag->extra = Value::record({{"list", Value::list({1, "two", 3.5})}, {"none", nullptr}});
    bag->config = Xml::parse("<a><b c=\"1\">t</b></a>");
    bag->bytes = make<ByteArray>(std::string_view("abc"));
    bag->best = sniper;
    bag->weapons = {make<Weapon>(), nullptr, sniper};
    bag->slots = {1, -2, INT32_MIN};
    // The second list is null and not empty, and the two must not be confused after reading.
    bag->tags = {{"a", "b"}, List<std::string>()};
    bag->mixed = {1, "x", sniper};
    return bag;
}
// Call this before encoding a bag; a class without an alias is written as a plain record and
// cannot be read back as its type.
void addAliases() {
    aliases().add<Bag>("q.Bag");
    aliases().add<Weapon>("q.W");
    aliases().add<Sniper>("q.S");
    aliases().add<Gift>("q.G");
}

TEST(ObjectCodec, EveryKindOfMember) {
    addAliases();
    Ref<Bag> bag = fullBag(), read = decodeObject(*encodeObject(bag)).as<Bag>();
    // Stops here if the bag came back as something else, since the lines below go through the
    // reference.
    ASSERT_TRUE(read);
    EXPECT_EQ(logText(read), logText(bag));
    EXPECT_EQ(read->pin.text, "1234");
    EXPECT_EQ(read->config.toText(), bag->config.toText());
    // The same object and not an equal one: it was written once and then referred to.
    EXPECT_EQ(read->best, read->weapons.at(2));
    EXPECT_EQ(read->mixed.at(2).as<Sniper>(), read->best);
}

TEST(ObjectCodec, RefusesWhatItCannotWrite) {
    struct Plain : Object {};
    EXPECT_THROW(encodeObject(Value::list({make<Plain>()})), TypeError);
    Value circle = Value::list();
    circle.push(circle);
    EXPECT_THROW(encodeObject(circle), ArgumentError);
    // The list holds itself, so its count would never reach zero; emptying it breaks the circle
    // and frees it.
    circle.items().clear();
    Value deep;
    for (int i = 0; i < 65; ++i) deep = Value::list({deep});
    EXPECT_THROW(encodeObject(deep), ArgumentError);
    // 65 nested lists are refused; the inner one has 64 and must pass both the writer and the
    // reader.
    EXPECT_NO_THROW(decodeObject(*encodeObject(deep[0])));
}

TEST(ObjectCodec, RefusesBrokenBytes) {
    // The row with a number in "best" needs this alias, because under an unknown name the object
    // would be read as a record, where any value fits.
    aliases().add<Bag>("q.Bag");
    std::string deep;
    for (int i = 0; i < 65; ++i) deep += "09 03 01 ";
    const std::string cases[] = {
        "",
        "04",
        "05 00",
        "06 07 61",
        "06 00",                                        // no such text
        "08 01 00 00 00 00 00 00 00 00",                // a kind that nobody sends
        "09 FF FF FF FF 01",                            // a count above the bytes left
        "09 03 03 61 04 01 01 04 01",                   // a list with names
        "09 03 01 09 00",                               // a list in itself
        "0A 01",                                        // no such layout
        "0A 07 03 61",                                  // an object in a form of its own
        "0A FF FF FF F3 01",                            // too many names
        "0A 13 0B 71 2E 42 61 67 09 62 65 73 74 04 01", // a number where an object belongs
        "0C FF FF FF FF 00",
        deep + "01",
    };
    for (const std::string& c : cases) {
        // A byte is put in front and reading starts at 1, so the check of the position below tells
        // "back where it began" from "back to 0".
        auto bytes = unhex(c.empty() ? "00" : "00 " + c);
        bytes->setPosition(1);
        EXPECT_THROW(decodeObject(*bytes), FormatError) << c;
        EXPECT_EQ(bytes->position(), 1u);
    }
}

TEST(ObjectCodec, RepeatedTextsEndAtALimit) {
    const int count = 2000;
    auto bytes = encodeObject(Value::list(std::vector<Value>(count, "x"))); // one text, then references to it
    std::string text(60000, 'x');
    auto with = [&](const std::string& body) {
        // The list of 2000 starts with four bytes, 09 9F 21 01, and its first item "x" takes the
        // next three. Exchanging these for another encoded text makes the 1999 references behind
        // them stand for that text.
        ByteArray changed(bytes->toString().replace(4, 3, encodeObject(body)->toString()));
        return decodeObject(changed).size();
    };
    EXPECT_EQ(with("short"), count);
    // 2000 times 60000 characters would be 120 million from about 64000 bytes.
    EXPECT_THROW(with(text), FormatError);
}

TEST(ObjectCodec, AFewBytesTakeLittleMemory) {
    // Lists inside lists, each of 200000 items by its own account.
    std::string nested;
    // The bytes 98 B5 01 stand for 24 * 16384 + 53 * 128 + 1 = 400001, which is 200000 doubled
    // plus one. Making room for that many items in each of the 63 lists would come to 12.6
    // million.
    for (int i = 0; i < 63; ++i) nested += "\x09\x98\xB5\x01\x01";
    // The filling keeps more than 200000 bytes behind the lists, so the counts look possible, and
    // its first byte is a kind that the reader refuses.
    nested.resize(1 << 18, '\x08');
    long before = mostMemoryKb();
    EXPECT_THROW(decodeObject(*make<ByteArray>(std::string_view(nested))), FormatError);
    EXPECT_LT(mostMemoryKb() - before, 100'000);

    // Each list holds the one before twice: whoever walks it would never end.
    Value doubled = Value::list();
    for (int i = 0; i < 60; ++i) doubled = Value::list({doubled, doubled});
    // The 61 levels are within the depth limit and references keep the bytes few, but a walk would
    // meet about 2^60 lists. The reader therefore has to judge the size of the unfolded value.
    EXPECT_THROW(decodeObject(*encodeObject(doubled)), FormatError);
}

TEST(ObjectCodec, ChangedBytesOnlyEverGiveAFormatError) {
    addAliases();
    auto gift = make<Gift>();
    set(*gift, "bag", fullBag());
    const std::string original = encodeObject(Value::list({gift, fullBag()}))->toString();
    // The fixed seed makes the same changes on each run, so a failure can be repeated.
    std::mt19937 random(1);
    int read = 0;
    for (int run = 0; run < 4000; ++run) {
        std::string changed = original;
        // Changes one to four bytes; about one message in eight is also cut short below.
        for (unsigned i = random() % 4 + 1; i > 0; --i)
            changed[random() % changed.size()] = static_cast<char>(random());
        if (random() % 8 == 0) changed.resize(random() % changed.size());
        ByteArray bytes{std::string_view(changed)};
        try {
            decodeObject(bytes);
            ++read;
        } catch (const FormatError&) { ASSERT_EQ(bytes.position(), 0u); }
    }
    // Makes sure that enough changed messages still get through the reader; otherwise the runs
    // might all end at the first bytes and show little.
    EXPECT_GT(read, 50);
}

} // namespace
