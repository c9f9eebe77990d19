/*
 * Checks the table of bindable keys, which stays empty until init fills it and depends on the
 * platform, and the byte form of one key.
 */
#include "util/KeyCode.h"

#include "hub/PreLoader.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(KeyCode, KnowsTheKeysThatCanBeBound) {
    EXPECT_EQ(KeyCodeUtil::s().keys.size(), 0);
    KeyCodeUtil::init();
    HashMap<Ref<KeyCode>> keys = KeyCodeUtil::s().keys;
    EXPECT_EQ(keys.size(), 60);
    for (auto [code, name] : {std::pair{"87", "W"}, {"48", "0"}, {"90", "Z"}, {"220", "\\"}, {"ml", "Mouse Left"}}) {
        ASSERT_TRUE(keys.getValue(code)) << code;
        EXPECT_EQ(keys.getValue(code)->value, name);
    }
    EXPECT_FALSE(keys.getValue("17"));
    // An unknown code yields an entry with an empty code, not null.
    EXPECT_EQ(KeyCodeUtil::binding("17")->code, "");

    PreLoader::s().PLATFORM = 6;
    KeyCodeUtil::init();
    EXPECT_EQ(KeyCodeUtil::binding("17")->value, "Ctrl");
}

TEST(KeyCode, ReadsTheBytesItWrote) {
    ByteArray bytes;
    bytes.setEndian(Endian::little);
    KeyCode("37", "←").encode(bytes);
    // Each text follows its 16-bit length: 2 + 2 + 2 + 3 = 9 bytes. The literal is split so that
    // \0 does not swallow the digits 37.
    EXPECT_EQ(bytes.toString(), std::string("\2\0"
                                            "37\3\0←",
                                            9));
    bytes.setPosition(0);
    EXPECT_EQ(KeyCode::decode(bytes)->value, "←");
}
