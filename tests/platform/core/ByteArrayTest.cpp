/*
 * Checks a byte buffer that has one position for reading and writing, a selectable byte order,
 * storage that views can share, and packing in place. Failed operations are expected to leave the
 * buffer as it was, and several tests look at position or content after an error. The data carries
 * no type marks, so values must be read in the order in which they were written.
 */
#include "platform/core/ByteArray.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

// The buffer of three holds two digits and the final zero.
std::string hex(const ByteArray& bytes) {
    std::string text;
    for (uint8_t byte : bytes.view()) {
        char two[3];
        std::snprintf(two, sizeof two, "%02x", byte);
        text += two;
    }
    return text;
}

void writeAll(ByteArray& bytes) {
    // Only the low byte is kept: 0x1FE is stored as fe and read back as -2.
    bytes.writeInt8(0x1FE);
    bytes.writeInt16(-2);
    bytes.writeUInt24(0x010203);
    bytes.writeInt32(0x01020304);
    bytes.writeFloat(1.5);
    bytes.writeDouble(-2);
    bytes.writeBoolean(true);
    bytes.writeUTF("中");
}

TEST(ByteArray, WritesAndReadsInBothOrders) {
    // The byte order affects the numbers and the two-byte length before the text, but not the text
    // itself. The 24-bit number is an exception: it is 010203 in both rows, so its reader must
    // ignore the order as well.
    struct {
        Endian endian;
        const char* bytes;
    } cases[] = {{Endian::big, "fefffe010203010203043fc00000c000000000000000010003e4b8ad"},
                 {Endian::little, "fefeff010203040302010000c03f00000000000000c0010300e4b8ad"}};
    for (auto& c : cases) {
        ByteArray bytes;
        bytes.setEndian(c.endian);
        writeAll(bytes);
        EXPECT_EQ(hex(bytes), c.bytes);
        bytes.setPosition(0);
        EXPECT_EQ(bytes.readInt8(), -2);
        EXPECT_EQ(bytes.readInt16(), -2);
        EXPECT_EQ(bytes.readUInt24(), 0x010203u);
        EXPECT_EQ(bytes.readUint32(), 0x01020304u);
        EXPECT_EQ(bytes.readFloat(), 1.5f);
        EXPECT_EQ(bytes.readDouble(), -2);
        EXPECT_TRUE(bytes.readBoolean());
        EXPECT_EQ(bytes.readUTF(), "中");
        EXPECT_EQ(bytes.bytesAvailable(), 0u);
    }
}

TEST(ByteArray, ReadPastTheEndLeavesThePosition) {
    // The length is passed because the text starts with a zero byte, which would otherwise end it
    // at once. The prefix announces 5 bytes but only 3 follow, so the read fails after the prefix
    // and must put the position back to 0.
    ByteArray bytes(std::string_view("\0\5abc", 5));
    EXPECT_THROW(bytes.readUTF(), RangeError);
    EXPECT_THROW(bytes.readDouble(), RangeError);
    EXPECT_THROW(bytes.readBytes(0xFFFFFFFF), RangeError);
    EXPECT_EQ(bytes.position(), 0u);
    // Zero means no bytes, not the whole rest.
    EXPECT_EQ(bytes.readBytes(0)->length(), 0u);
    // The position may lie past the end. The bytes available are then 0 and not 5 - 9, which would
    // wrap round in an unsigned number.
    bytes.setPosition(9);
    EXPECT_EQ(bytes.bytesAvailable(), 0u);
    EXPECT_THROW(bytes.readInt8(), RangeError);
    EXPECT_THROW(bytes.at(5), RangeError);
    // The length prefix has 16 bits, so 65535 bytes are the most it can announce.
    EXPECT_THROW(bytes.writeUTF(std::string(65536, 'x')), RangeError);
}

TEST(ByteArray, LengthCutsAndExtendsWithZeros) {
    ByteArray bytes(std::string_view("abcdef"));
    bytes.setPosition(5);
    // Cutting pulls a position beyond the new end back to it, here from 5 to 2.
    bytes.setLength(2);
    EXPECT_EQ(bytes.position(), 2u);
    bytes.setLength(4);
    EXPECT_THAT(bytes.view(), ElementsAre('a', 'b', 0, 0));
    bytes.clear();
    // Writing past the end fills the gap with zeros.
    bytes.setPosition(2);
    bytes.writeInt8('x');
    EXPECT_THAT(bytes.view(), ElementsAre(0, 0, 'x'));
    bytes.writeBytes(bytes.view()); // its own bytes, while they move
    // Takes one byte from offset 2, the x. Offset 6 with length 2 would need 8 bytes where there
    // are only 7, hence the error below.
    bytes.writeBytes(bytes, 2, 1);
    EXPECT_THAT(bytes.view(), ElementsAre(0, 0, 'x', 0, 0, 'x', 'x'));
    EXPECT_THROW(bytes.writeBytes(bytes, 6, 2), RangeError);
}

TEST(ByteArray, ViewsKeepTheirBytes) {
    auto bytes = make<ByteArray>(std::string_view("frame 1"));
    // Sharing is switched on before the storage is handed to the view. The view starts at position
    // 6, which is why its first read returns the last character.
    bytes->setShareable(true);
    auto view = ByteArray::viewOf(bytes->storage(), bytes->length(), 6);
    bytes->setAt(6, '2');
    EXPECT_EQ(view->readUTFBytes(1), "2"); // the same bytes
    bytes->setPosition(0);
    // 100 bytes do not fit the old storage, so the buffer moves to a new one. The view keeps the
    // old bytes alive, and from then on neither sees what the other writes.
    bytes->writeBytes(std::vector<uint8_t>(100, 'x')); // outgrows them
    EXPECT_EQ(view->toString(), "frame 2");
    view->clear();
    view->writeUTFBytes("y");
    EXPECT_EQ(bytes->at(0), 'x');
}

TEST(ByteArray, PacksAndUnpacks) {
    std::vector<uint8_t> plain(100000);
    for (size_t i = 0; i < plain.size(); ++i) plain[i] = static_cast<uint8_t>(i * i >> 7);
    ByteArray bytes(plain);
    bytes.deflate();
    // Packing works in place, so the packed bytes are copied before inflate replaces them.
    ByteArray packed(bytes.view());
    EXPECT_LT(packed.length(), 100000u);
    // The limit is the largest size allowed after unpacking and is itself allowed: 100000 passes
    // here, 99999 is refused below.
    bytes.inflate(100000);
    EXPECT_THAT(bytes.view(), ElementsAreArray(plain));

    auto expectRefused = [](ByteArray& bytes, uint32_t limit) {
        std::string before = bytes.toString();
        EXPECT_THROW(bytes.inflate(limit), FormatError);
        EXPECT_EQ(bytes.toString(), before);
    };
    expectRefused(packed, 99999);
    // Half a stream must fail as damaged even though the limit is generous.
    packed.setLength(packed.length() / 2);
    expectRefused(packed, 1 << 20);
    ByteArray empty, text(std::string_view("no packed bytes"));
    expectRefused(empty, 100);
    expectRefused(text, 100);
    // Packing nothing still produces a stream that can be unpacked, unlike the truly empty buffer
    // refused above.
    empty.deflate();
    empty.inflate();
    EXPECT_EQ(empty.length(), 0u);
}

} // namespace
