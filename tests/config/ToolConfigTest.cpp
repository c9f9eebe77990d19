/*
 * Checks how key bindings and numeric settings pass through three routes: a byte record, copies of
 * the object, and an XML file of defaults. The bindings() and numbers() tables of member pointers
 * let one helper fill the fields they list, and comparing whole records then covers them together.
 * xAxis stands outside the record and the copies; the XML file does set it.
 */
#include "config/ToolConfig.h"

#include "platform/data/Xml.h"

#include <gtest/gtest.h>

using namespace qm;

namespace {

// The expected strings below have the low byte of each length first, so the order is set before
// anything is written.
Ref<ByteArray> littleEndian() {
    auto bytes = make<ByteArray>();
    bytes->setEndian(Endian::little);
    return bytes;
}

/// Every field with a value of its own.
Ref<ToolConfig> sample() {
    auto config = make<ToolConfig>();
    // The slot number becomes the code and the element name the value, so a swapped pair of fields
    // changes the bytes.
    for (const auto& binding : ToolConfig::bindings())
        (*config).*binding.field = make<KeyCode>(toText(binding.slot), std::string(binding.element));
    for (const auto& number : ToolConfig::numbers()) (*config).*number.field = -number.slot;
    config->xAxis = 40;
    return config;
}

} // namespace

TEST(ToolConfig, ReadsTheBytesItWrote) {
    auto bytes = littleEndian();
    make<ToolConfig>()->encode(*bytes);
    EXPECT_EQ(bytes->length(), 132u);

    bytes = littleEndian();
    sample()->encode(*bytes);
    // The first binding, the last one before the numbers with the first number, and what ends the record.
    std::string written = bytes->toString();
    // Each text follows a two-byte length. An octal escape takes at most three digits, so \0000 is
    // a zero byte and the character 0. The explicit size keeps the zero bytes in the string.
    EXPECT_TRUE(written.starts_with(std::string("\1\0000\7\0qianjin", 12)));
    EXPECT_NE(written.find(std::string("\2\00021\13\0checkTongji\3\000-22", 22)), std::string::npos);
    EXPECT_TRUE(written.ends_with(std::string("\3\000-33\2\00036\5\0paint", 16)));

    bytes->setPosition(0);
    Ref<ToolConfig> read = ToolConfig::decode(*bytes);
    EXPECT_EQ(bytes->bytesAvailable(), 0u);
    EXPECT_EQ(read->xAxis, 0);
    auto again = littleEndian();
    read->encode(*again);
    EXPECT_EQ(again->toString(), written);
}

TEST(ToolConfig, VolumesCanBeWrittenAlone) {
    auto config = make<ToolConfig>();
    config->bgMusicVol = 80;
    config->efMusicVol = 60;
    auto bytes = littleEndian();
    config->encodePart(*bytes);
    // Two 32-bit integers without length prefixes: octal 120 is 80, octal 074 is 60.
    EXPECT_EQ(bytes->toString(), std::string("\120\0\0\0\074\0\0\0", 8));
    bytes->setPosition(0);
    auto other = make<ToolConfig>();
    other->decodePart(*bytes);
    EXPECT_EQ(other->efMusicVol, 60);
}

TEST(ToolConfig, CopiesHaveBindingsOfTheirOwn) {
    Ref<ToolConfig> config = sample(), copy = config->clone();
    config->forward->code = "changed";
    EXPECT_EQ(copy->forward->code, "0");
    EXPECT_EQ(copy->quality, -33);
    EXPECT_EQ(copy->xAxis, 0);
    copy->xAxis = 7;
    config->cloneTo(*copy);
    EXPECT_EQ(copy->forward->code, "changed");
    // The source holds 40, yet the target keeps its own 7.
    EXPECT_EQ(copy->xAxis, 7);
}

TEST(ToolConfig, ReadsTheDefaultsFile) {
    // Codes are turned into key names through this table, so it is set up before the file is read.
    // Line breaks around 87 are ignored, and the unknown code 999 leaves the binding null.
    KeyCodeUtil::init();
    Ref<ToolConfig> config = ToolConfig::fromXml(Xml::parse(
        "<t><qianjin>\n87\n</qianjin><shot>ml</shot><talk>999</talk><xaxis>30</xaxis><liangdu>55</liangdu></t>"));
    EXPECT_EQ(config->forward->value, "W");
    EXPECT_EQ(config->shot->value, "Mouse Left");
    EXPECT_FALSE(config->talk);
    EXPECT_EQ(config->xAxis, 30);
    EXPECT_EQ(config->brightness, 55);
}
