/*
 * Reads and writes files that map names to data. After a head of 8 bytes comes a body, deflated or
 * plain, that is a run of tags; one kind holds data under a 16-bit id, another the names with the
 * ids they stand for. Reader collects both kinds separately, since either may come first, and
 * Bundle::read joins them by id. Bundle::write puts the data first, then the names, and deflates
 * the body.
 */
#include "platform/display/skin/Bundle.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <unordered_map>
#include <vector>

namespace {

// The first three bytes of a file, as a little-endian number.
constexpr uint32_t plainSignature = 0x535746;
constexpr uint32_t packedSignature = 0x535743;
constexpr uint32_t headerLength = 8;
constexpr uint32_t longLength = 63; // in a tag's head, this length means that a 32-bit length follows

enum Tag : uint16_t { end = 0, symbolNames = 76, rawData = 87 };

// A plain file is returned itself, with its position just after the head; a packed one gives a new
// array with the inflated body.
Ref<ByteArray> openBody(ByteArray& file) {
    file.setEndian(Endian::little);
    file.setPosition(0);
    uint32_t word = file.readUint32();
    uint32_t signature = word & 0xFFFFFF;
    if (signature != plainSignature && signature != packedSignature) {
        std::string hex;
        for (uint32_t rest = word; rest != 0 || hex.empty(); rest >>= 4)
            hex.insert(hex.begin(), "0123456789abcdef"[rest & 15]);
        throw FormatError("unknown format 0x" + hex);
    }
    file.readSpan(headerLength - 4);
    if (signature == plainSignature) return Ref<ByteArray>(&file);
    auto body = make<ByteArray>(file.readSpan(file.bytesAvailable()));
    body->inflate();
    body->setEndian(Endian::little);
    return body;
}

void skipFrameSize(ByteArray& body) {
    uint32_t width = body.readUint8() >> 3; // the first 5 bits: the size in bits of each of the 4 numbers after them
    // With 15 bits per number the field takes 5 + 60 = 65 bits, so 9 bytes, of which one has been
    // read and 8 are skipped. A width of 0 skips nothing.
    body.readSpan((5 + 4 * width + 7) / 8 - 1);
    body.readSpan(4);
}

/// Reads a zero-terminated Latin-1 name.
std::string readName(ByteArray& body) {
    std::u16string name;
    while (uint8_t byte = body.readUint8()) name += static_cast<char16_t>(byte);
    return fromUtf16(name);
}

struct Reader {
    ByteArray& body;
    std::map<uint16_t, std::vector<std::string>> names;
    std::unordered_map<uint16_t, Ref<ByteArray>> data;
    int symbolCount = -1; // -1: not read yet
    int dataCount = 0;

    // Stops early once there are as many data tags as names; as symbolCount starts at -1, that
    // can't happen before the names are read. If names share data, the counts stay apart and the
    // body is read to its end.
    void readTags() {
        while (body.bytesAvailable() > 0 && symbolCount != dataCount) readTag();
    }

    void readTag() {
        uint16_t head = body.readUint16();
        uint32_t length = head & 63;
        if (length == longLength) length = body.readUint32(); // unsigned, so that reading a negative length fails
        switch (head >> 6) {
        case symbolNames: return readNames();
        case rawData: return readData(length);
        default: body.readSpan(length);
        }
    }

    void readNames() {
        symbolCount = body.readUint16();
        for (int i = 0; i < symbolCount; ++i) {
            uint16_t id = body.readUint16();
            names[id].push_back(readName(body));
        }
    }

    void readData(uint32_t length) {
        // The id and the number after it take 6 bytes. A smaller length would wrap around in
        // length - 6, which is unsigned.
        if (length < 6) throw RangeError("a symbol's data is shorter than its head");
        uint16_t id = body.readUint16();
        body.readUint32();
        auto bytes = make<ByteArray>(body.readSpan(length - 6));
        bytes->setEndian(Endian::little);
        data[id] = std::move(bytes);
        ++dataCount;
    }
};

void writeTag(ByteArray& out, Tag tag, uint32_t length) {
    // A length of exactly 63 needs the long form as well, because 63 in the head is the mark for
    // it.
    uint32_t shortLength = length < longLength ? length : longLength;
    out.writeInt16(static_cast<int32_t>(tag << 6 | shortLength));
    if (shortLength == longLength) out.writeUint32(length);
}

void writeName(ByteArray& out, std::string_view name) {
    for (char16_t unit : toUtf16(name)) {
        if (unit == 0 || unit > 0xFF) throw ArgumentError("a symbol's name holds a character that bundles can't");
        out.writeInt8(unit);
    }
    out.writeInt8(0);
}

} // namespace

SymbolMap Bundle::read(ByteArray& file) {
    Ref<ByteArray> body = openBody(file);
    skipFrameSize(*body);
    Reader reader{*body, {}, {}};
    reader.readTags();

    SymbolMap symbols;
    for (auto& [id, names] : reader.names) {
        if (id == 0) continue; // the id of the main class, which is no symbol
        auto found = reader.data.find(id);
        for (const std::string& name : names)
            symbols[name] = found == reader.data.end() ? Ref<ByteArray>() : found->second;
    }
    return symbols;
}

Ref<ByteArray> Bundle::write(const SymbolMap& symbols) {
    // Ids run from 1 to at most the number of symbols, so this check keeps both the ids and the
    // count within 16 bits.
    if (symbols.size() > 0xFFFF) throw ArgumentError("too many symbols for one bundle");
    auto body = make<ByteArray>();
    body->setEndian(Endian::little);
    body->writeInt8(0);  // an empty frame size
    body->writeInt32(0); // frame rate and count

    auto names = make<ByteArray>();
    names->setEndian(Endian::little);
    names->writeInt16(static_cast<int32_t>(symbols.size()));
    // Equal data is stored once: for names a and b with the same bytes and c without data, the ids
    // are 1, 1 and 2. The keys point into the arrays of symbols, which outlive this map.
    std::unordered_map<std::string_view, int32_t> ids;
    int32_t lastId = 0;
    for (auto& [name, bytes] : symbols) {
        int32_t id = 0;
        if (bytes) {
            auto view = bytes->view();
            auto [known, isNew] =
                ids.try_emplace({reinterpret_cast<const char*>(view.data()), view.size()}, lastId + 1);
            id = known->second;
            if (isNew) {
                ++lastId;
                writeTag(*body, rawData, 6 + bytes->length());
                body->writeInt16(id);
                body->writeInt32(0);
                body->writeBytes(view);
            }
        } else {
            // An id without a data tag makes read return null for the name.
            id = ++lastId;
        }
        names->writeInt16(id);
        writeName(*names, name);
    }
    writeTag(*body, symbolNames, names->length());
    body->writeBytes(names->view());
    writeTag(*body, end, 0);

    // The length is that of the unpacked file, so it must be taken before deflate changes the
    // body.
    uint32_t length = headerLength + body->length();
    body->deflate();
    auto file = make<ByteArray>();
    file->setEndian(Endian::little);
    file->writeUint32(packedSignature);
    file->writeUint32(length);
    file->writeBytes(body->view());
    return file;
}
