/*
 * Fills the fonts from generated strips in which the colour of a column encodes its x, then walks
 * the styles and reads the left edge of each glyph to learn where it was cut.
 */
#include "uikit/Font.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/Settings.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(Font, CutsDigitsAndSeparators) {
    EXPECT_TRUE(Font::s().tffffff_36.empty());
    // Each column of a strip has its own colour.
    auto strip = [](const std::string& symbol) {
        if (symbol == "ui.font.tf4d083_24") return Ref<Bitmap>();
        auto bitmap = make<Bitmap>(300, 30);
        for (int x = 0; x < 300; ++x) bitmap->fill({double(x), 0, 1, 30}, 0x80000000u + uint32_t(x));
        return bitmap;
    };
    for (int i = 0; i < 2; ++i) Font::fill(strip); // a second fill replaces the first
    for (const Font::Style& style : Font::styles()) {
        const Font::Glyphs& glyphs = Font::glyphs(style);
        EXPECT_EQ(Font::style(style.id), &style);
        if (style.name == "tf4d083_24") {
            EXPECT_TRUE(glyphs.empty());
            continue;
        }
        ASSERT_EQ(glyphs.size(), style.separatorWidth ? 11u : 10u) << style.name;
        // Glyph i has to begin at column i * width, and the column number is added to the base
        // colour: with a width of 20, glyph 3 begins with 0x80000000 + 60.
        for (size_t i = 0; i < glyphs.size(); ++i) EXPECT_EQ(glyphs[i]->pixel(0, 0), 0x80000000u + i * style.width);
        EXPECT_EQ(glyphs[9]->width(), style.width);
    }
    EXPECT_EQ(Font::s().tadb5b8_18.back()->width(), 8);
    EXPECT_EQ(Font::style(13), nullptr);
}
