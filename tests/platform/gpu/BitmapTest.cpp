/*
 * Checks the pixels of a Bitmap after construction, replacing, copying, merging and decoding.
 * Pictures are built row by row from AARRGGBB numbers and compared as text, one line for each row.
 * Decoding reports failure through a width of 0 instead of an exception, while the constructor
 * throws for sides it cannot take.
 */
#include "Pictures.h"

#include <gmock/gmock.h>

TEST(Bitmap, RefusesSidesThatNoGpuTakes) {
    for (auto [width, height] : {std::pair{0, 5}, {5, 0}, {-1, 5}, {Bitmap::MAX_SIDE + 1, 1}})
        EXPECT_THROW(Bitmap(width, height), ArgumentError) << width << " " << height;
    EXPECT_TRUE(Bitmap().empty());
}

TEST(Bitmap, ReplacesExactlyOneColour) {
    // The neighbours differ from the wanted colour by one step, in alpha or in blue, so a
    // comparison that ignores alpha or allows for near colours would fail.
    Bitmap bitmap = bitmapOf(4, {0xFF000000, 0xFE000000, 0xFF000001, 0});
    uint32_t version = bitmap.version();
    bitmap.replace(0xFF000000, 0);
    EXPECT_EQ(rows(bitmap), "00000000 fe000000 ff000001 00000000\n");
    EXPECT_NE(bitmap.version(), version);
}

TEST(Bitmap, CopiesWhatLiesInsideBoth) {
    Bitmap source = bitmapOf(3, {1, 2, 3, 4, 5, 6, 7, 8, 9});
    struct Case {
        Rect from;
        Point to;
        std::string result;
    };
    // Cutting off the start of the source also moves the place in the target: from {-1, -1} the
    // first real pixel, 1, lands at (1, 1). The other way round, a target of {-1, 1} drops the
    // first column and puts 2 and 3 into the lower row.
    for (const Case& c : std::vector<Case>{
             {{0, 0, 3, 3}, {0, 0}, "00000001 00000002\n00000004 00000005\n"},
             {{1, 1, 9, 9}, {0, 0}, "00000005 00000006\n00000008 00000009\n"},
             {{0, 0, 3, 3}, {-1, 1}, "00000000 00000000\n00000002 00000003\n"},
             {{-1, -1, 3, 3}, {0, 0}, "00000000 00000000\n00000000 00000001\n"},
             {{0, 0, 3, 3}, {5, 0}, "00000000 00000000\n00000000 00000000\n"},
             {{0, 0, 1e300, 1e300}, {1, 1}, "00000000 00000000\n00000000 00000001\n"},
         }) {
        Bitmap target(2, 2);
        target.copy(source, c.from, c.to);
        EXPECT_EQ(rows(target), c.result);
    }
    // Source and target overlap by a row. Copied from the top down without care, the first row
    // would overwrite the second before that is read, and all three rows would be equal.
    source.copy(source, {0, 0, 3, 2}, {0, 1});
    EXPECT_EQ(rows(source), "00000001 00000002 00000003\n00000001 00000002 00000003\n00000004 00000005 00000006\n");
}

TEST(Bitmap, MergesByAlpha) {
    Bitmap below = bitmapOf(4, {0xFF0000FF, 0xFF0000FF, 0, 0x800000FF});
    // The last pixel is half red over half blue: the alpha is 128 + 128 * 127 / 255, about 192 or
    // c0. Red has 128 of these 192 parts, which gives aa, and blue the other 64, which gives 55.
    // Colours are thus stored without their alpha multiplied in.
    below.copy(bitmapOf(4, {0xFFFF0000, 0x80FF0000, 0x80FF0000, 0x80FF0000}), {0, 0, 4, 1}, {}, true);
    EXPECT_EQ(rows(below), "ffff0000 ff80007f 80ff0000 c0aa0055\n");
}

TEST(Bitmap, WithoutTransparencyStaysSolid) {
    Bitmap bitmap(2, 1, false, 0x102030);
    bitmap.setPixel(1, 0, 0);
    EXPECT_EQ(rows(bitmap), "ff102030 ff000000\n");
}

TEST(Bitmap, IsReadFromPictures) {
    Bitmap original = bitmapOf(2, {0xFF102030, 0x80FF0000, 0x01FFFFFF, 0});
    Ref<ByteArray> png = pngOf(original);
    EXPECT_EQ(rows(Bitmap(decodePixels(png->view()))), rows(original));
    for (uint32_t length : {0u, 4u, 20u, png->length() / 2})
        EXPECT_EQ(decodePixels(png->view().first(length)).width, 0) << length;

    // What a JPEG lacks is filled up: a few bytes that claim to be 8192 by 8192 pixels.
    std::vector<uint8_t> jpeg;
    const uint8_t grey[64] = {};
    stbi_write_jpg_to_func(appendTo, &jpeg, 8, 8, 1, grey, 90);
    EXPECT_EQ(decodePixels(jpeg).width, 8);
    const uint8_t frame[] = {0xFF, 0xC0};
    // Behind the two bytes of the marker come two of length and one of precision, so 5 further on
    // the height starts, then the width, each with its high byte first: 0x2000 is 8192.
    auto size = std::search(jpeg.begin(), jpeg.end(), frame, frame + 2) + 5;
    size[0] = size[2] = 0x20, size[1] = size[3] = 0;
    EXPECT_EQ(decodePixels(jpeg).width, 0);
}

TEST(Bitmap, OfAPngNoMoreIsUnpackedThanPicturesNeed) {
    auto pngWith = [](uint32_t unpacked) {
        ByteArray pixels, png(std::string_view("\x89PNG\r\n\x1A\n"));
        pixels.setLength(unpacked);
        pixels.deflate();
        png.setPosition(png.length());
        auto add = [&](const std::string& chunk) {
            png.writeUint32(static_cast<uint32_t>(chunk.size() - 4));
            png.writeUTFBytes(chunk);
            png.writeInt32(0); // a check sum that nobody reads
        };
        // The length has to be given because the header contains zero bytes. It describes one
        // pixel of four 8 bit channels, which with the filter byte of its row needs exactly 5
        // unpacked bytes.
        add(std::string("IHDR\0\0\0\1\0\0\0\1\x8\6\0\0\0", 17));
        add("IDAT" + pixels.toString());
        add("IEND");
        return png.clone();
    };
    EXPECT_EQ(decodePixels(pngWith(5)->view()).width, 1);
    EXPECT_EQ(decodePixels(pngWith(160 << 20)->view()).width, 0);
}
