/*
 * Builds files byte by byte, reads them with Bundle::read and compares the texts found under each
 * name. The helper's calls can be chained, and their order is the order of the tags in the file.
 * The tests cover both forms of tag head, names without data, damaged files and the way back
 * through Bundle::write. Damage is expected to throw, never to give a partial result.
 */
#include "platform/display/skin/Bundle.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

/// Writes a file by hand, tag by tag.
struct File {
    explicit File(int frameBits = 0) {
        bytes->setEndian(Endian::little);
        for (char c : {'F', 'W', 'S', '\x0A'}) bytes->writeInt8(c);
        // The total length stays 0, so reading must not depend on it.
        bytes->writeInt32(0);
        // The top five bits tell how wide each of the four numbers after them is.
        bytes->writeInt8(frameBits << 3);
        // Rounds 5 + 4 * frameBits up to whole bytes, less the one already written. For 15 bits
        // that is 65 bits, or 9 bytes, so 8 follow.
        for (int i = 1; i < (5 + 4 * frameBits + 7) / 8; ++i) bytes->writeInt8(0xFF);
        bytes->writeInt32(0);
    }
    File& tag(int code, int length, bool isLong = false) {
        // The code takes the upper ten bits and the length the lower six. Code 87 with length 9
        // gives 5577. A length of 63 says that the real one follows in four bytes.
        bytes->writeInt16(code << 6 | (isLong ? 63 : length));
        if (isLong) bytes->writeInt32(length);
        return *this;
    }
    File& data(int id, std::string_view text, bool isLong = false) {
        // The 6 counts the two bytes of the id and the four after it that come before the text.
        tag(87, 6 + static_cast<int>(text.size()), isLong);
        bytes->writeInt16(id);
        bytes->writeInt32(-1);
        bytes->writeUTFBytes(text);
        return *this;
    }
    File& names(std::vector<std::pair<int, std::string>> entries) {
        tag(76, 1); // its length is not asked for
        bytes->writeInt16(static_cast<int>(entries.size()));
        for (auto& [id, name] : entries) {
            bytes->writeInt16(id);
            bytes->writeUTFBytes(name);
            bytes->writeInt8(0);
        }
        return *this;
    }
    std::map<std::string, std::string> read() const {
        std::map<std::string, std::string> texts;
        // Marks a name without data, so that it can be told from one whose data is empty.
        for (auto& [name, data] : Bundle::read(*bytes)) texts[name] = data ? data->toString() : "(none)";
        return texts;
    }
    Ref<ByteArray> bytes = make<ByteArray>();
};

} // namespace

TEST(Bundle, ReadsTags) {
    std::string big(70, 'x');
    EXPECT_THAT(File().data(1, "one").read(), IsEmpty()) << "no names";
    // The name for id 0 is left out of the result. The 70 letters make a tag of 76 bytes, more
    // than the short head can tell.
    EXPECT_THAT(
        File().data(1, "one").data(2, "").data(3, big, true).names({{0, "Main"}, {1, "a"}, {2, "b"}, {3, "c"}}).read(),
        ElementsAre(Pair("a", "one"), Pair("b", ""), Pair("c", big)));
    // A short tag may use the long head, an unknown tag is passed over, one id can have two names,
    // and id 7 has no data.
    EXPECT_THAT(File().data(1, "one", true).tag(9, 0).names({{1, "a"}, {1, "b"}, {7, "c"}}).read(),
                ElementsAre(Pair("a", "one"), Pair("b", "one"), Pair("c", "(none)")));
    // The later data of an id wins. The single byte E9 isn't valid UTF-8 and is read as Latin-1.
    EXPECT_THAT(File().data(1, "old").data(1, "new").names({{1, "caf\xE9"}}).read(),
                ElementsAre(Pair("caf\u00E9", "new")));
    // These widths make the frame 2, 9, 10 and 17 bytes long; a wrong rounding would start the
    // tags at the wrong byte.
    for (int bits : {1, 15, 17, 31}) EXPECT_EQ(File(bits).data(1, "one").names({{1, "a"}}).read().size(), 1u) << bits;
}

TEST(Bundle, StopsOnceEverySymbolHasItsData) {
    // What follows is no tag at all.
    File file;
    // The last head promises 60 bytes that aren't there, so reading on would throw.
    file.data(1, "one").names({{1, "a"}}).tag(87, 60);
    EXPECT_THAT(file.read(), ElementsAre(Pair("a", "one")));
}

TEST(Bundle, RefusesDamagedFiles) {
    auto broken = make<ByteArray>(std::vector<uint8_t>{1, 2, 3, 4, 0, 0, 0, 0});
    try {
        Bundle::read(*broken);
        FAIL();
    } catch (const Error& error) { EXPECT_STREQ(error.what(), "unknown format 0x4030201"); }
    // The three empty tags supply six bytes, so it is the stated length of 5 that fails, not the
    // end of the file.
    EXPECT_THROW(File().tag(87, 5).tag(0, 0).tag(0, 0).tag(0, 0).read(), Error) << "shorter than its head";
    EXPECT_THROW(File().tag(87, -1, true).read(), Error);
    EXPECT_THROW(File().tag(9, 1000, true).names({{1, "a"}}).read(), Error);

    auto whole = Bundle::write({{"a", make<ByteArray>(std::string_view("some bytes"))}});
    // Wherever the file is cut, even at length 0, reading has to throw.
    for (uint32_t length = 0; length < whole->length(); ++length) {
        auto cut = whole->clone();
        cut->setLength(length);
        EXPECT_THROW(Bundle::read(*cut), Error) << length;
    }
}

TEST(Bundle, WritesWhatItReads) {
    auto bytes = [](std::string text) { return make<ByteArray>(std::string_view(text)); };
    // With the 6 bytes before it, the text of 57 makes a tag of 63, the first length that needs
    // the long head.
    SymbolMap symbols{{"ui.a", bytes("same")},
                      {"ui.b", bytes("same")},
                      {"ui.none", nullptr},
                      {"caf\u00E9", bytes("")},
                      {"long", bytes(std::string(100000, 'x'))},
                      {"edge", bytes(std::string(57, 'y'))}};
    auto file = Bundle::write(symbols);
    // The long text alone has 100000 letters, so this holds only if the file is compressed.
    EXPECT_LT(file->length(), 1000u);
    SymbolMap read = Bundle::read(*file);
    ASSERT_EQ(read.size(), symbols.size());
    for (auto& [name, data] : symbols) {
        ASSERT_EQ(static_cast<bool>(read.at(name)), static_cast<bool>(data)) << name;
        EXPECT_TRUE(!data || read.at(name)->toString() == data->toString()) << name;
    }
    // The same symbols must give the same bytes each time.
    EXPECT_EQ(Bundle::write(symbols)->toString(), file->toString());
    // These characters lie outside Latin-1, so the name can't be written.
    EXPECT_THROW(Bundle::write({{"房间", bytes("")}}), ArgumentError);
    EXPECT_TRUE(Bundle::read(*Bundle::write({})).empty());
}
