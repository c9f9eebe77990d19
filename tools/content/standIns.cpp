/*
 * Makes a glTF file and a small texture in memory. The texture's colour is picked by a hash of the
 * name, so a name keeps its colour.
 */
#include "tools/content/standIns.h"

#include "tools/content/encodePng.h"

#include "platform/core/ByteArray.h"
#include "platform/gpu/Bitmap.h"

/// A binary glTF file without a mesh.
std::string standInModel() {
    std::string text = R"({"asset":{"version":"2.0"},"scene":0,"scenes":[{"name":"empty"}]})";
    // The format wants chunks in multiples of four bytes, with JSON padded by spaces: 65 bytes
    // become 68.
    text.resize((text.size() + 3) / 4 * 4, ' ');
    uint32_t length = static_cast<uint32_t>(text.size());
    ByteArray bytes;
    bytes.setEndian(Endian::little);
    bytes.writeUTFBytes("glTF");
    bytes.writeUint32(2);
    // The file header takes 12 bytes and the chunk header 8.
    bytes.writeUint32(20 + length);
    bytes.writeUint32(length);
    bytes.writeUTFBytes("JSON");
    bytes.writeUTFBytes(text);
    return bytes.toString();
}

/// A texture of one muted colour, which depends on the name.
std::string standInTexture(std::string_view name) {
    static constexpr uint32_t colours[] = {0xFF8C8478, 0xFF7C8A94, 0xFF9A8F7A, 0xFF6E7A70, 0xFF8A7C86, 0xFF75808C};
    uint32_t sum = 0;
    for (char c : name) sum = sum * 31 + static_cast<uint8_t>(c);
    return encodePng(Bitmap(4, 4, false, colours[sum % std::size(colours)]));
}
