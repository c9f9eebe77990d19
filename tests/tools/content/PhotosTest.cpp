/*
 * Compares the photos of goods in pairs and fails where two of equal width look nearly the same.
 * The test picks rows of the props table by type, decodes the photo filed under each name, and
 * lets apart put a number on each pair.
 */
#include "platform/gpu/Bitmap.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/SkinSources.h"
#include "tools/content/Tables.h"

#include <gtest/gtest.h>

namespace {

Pixels open(const std::filesystem::path& file) {
    const std::string bytes = readFile(file);
    return decodePixels({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

/// How far the colours of two pictures are apart, on average where either shows something; 0 to 255.
double apart(const Pixels& one, const Pixels& other) {
    double sum = 0, count = 0;
    // Walks by the first picture's size, so the second needs at least as many pixels.
    for (size_t i = 0; i < one.argb.size(); ++i) {
        const uint32_t a = one.argb[i], b = other.argb[i];
        if (a >> 24 == 0 && b >> 24 == 0) continue;
        // Colours are weighted by their opacity first: a red of 200 at alpha 128 counts as 100,
        // and differs by 100 from a clear pixel.
        for (const int shift : {16, 8, 0})
            sum += std::abs(static_cast<int>((a >> shift & 0xFF) * (a >> 24) / 255) -
                            static_cast<int>((b >> shift & 0xFF) * (b >> 24) / 255));
        count += 3;
    }
    // Two wholly clear pictures give 0 instead of a division by zero.
    return sum / std::max(count, 1.0);
}

TEST(Photos, showNoTwoWeaponsOrFiguresAlike) {
    const Photos photos = lastPhotos();
    const Tables tables("content/tables");
    std::map<std::string, Pixels> goods;
    for (pugi::xml_node row : tables.root("props/props").children()) {
        const int type = row.attribute("type").as_int();
        if (!((type >= 1 && type <= 11) || type == 16 || type == 18 || type == 19)) continue;
        const std::string name = row.attribute("name").value();
        ASSERT_TRUE(photos.contains(name)) << name << " has no photo";
        goods[name] = open(photos.at(name));
    }
    // Without this, a table that yields no rows would pass.
    EXPECT_GT(goods.size(), 70U);
    for (auto one = goods.begin(); one != goods.end(); ++one)
        for (auto other = std::next(one); other != goods.end(); ++other)
            if (one->second.width == other->second.width)
                EXPECT_GT(apart(one->second, other->second), 8) << one->first << " looks like " << other->first;
}

} // namespace
