#pragma once
#include "platform/core/Ref.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class Endian { big, little };

/// Bytes with a read and write position. Big-endian at first. Reading past the end throws `RangeError` and leaves the
/// position; no count from outside reserves memory before the bytes are there. Held by `Ref`; absent = empty `Ref`.
class ByteArray : public Object {
public:
    /// The bytes themselves, counted atomically: a shareable array hands them to another worker without a copy.
    struct Storage {
        std::vector<uint8_t> bytes;
    };

    ByteArray();
    explicit ByteArray(std::span<const uint8_t> bytes);
    explicit ByteArray(std::string_view bytes);
    explicit ByteArray(std::vector<uint8_t> bytes);
    ByteArray(const ByteArray&) = delete; // see clone()
    ByteArray& operator=(const ByteArray&) = delete;

    // --- Place and size ------------------------------------------------------------------------------------------
    uint32_t position() const { return position_; }
    void setPosition(uint32_t position) { position_ = position; }
    uint32_t length() const { return length_; }
    /// Cuts or extends with zeros; the position follows a cut.
    void setLength(uint32_t length);
    uint32_t bytesAvailable() const { return position_ < length_ ? length_ - position_ : 0; }
    Endian endian() const { return endian_; }
    void setEndian(Endian endian) { endian_ = endian; }
    /// Empty again, position 0; shared storage is let go of.
    void clear();

    // --- The bytes -----------------------------------------------------------------------------------------------
    std::span<const uint8_t> view() const { return {data(), length_}; }
    const uint8_t* data() const;
    uint8_t at(uint32_t index) const;         // RangeError past the end
    void setAt(uint32_t index, uint8_t byte); // the same
    std::string toString() const;             // all bytes as they are
    Ref<ByteArray> clone() const;             // own storage, same position and order

    // --- Reading -------------------------------------------------------------------------------------------------
    bool readBoolean() { return readUint8() != 0; }
    int8_t readInt8();
    uint8_t readUint8();
    int16_t readInt16();
    uint16_t readUint16();
    uint32_t readUInt24(); // high byte first in either order
    int32_t readInt32();
    uint32_t readUint32();
    float readFloat();
    double readDouble();
    std::string readUTF(); // 16-bit byte count, then the text
    std::string readUTFBytes(uint32_t length);
    Ref<ByteArray> readBytes(uint32_t length); // 0 reads nothing
    std::span<const uint8_t> readSpan(uint32_t length);

    // --- Writing: low bits are kept, the array grows -------------------------------------------------------------
    void writeBoolean(bool flag) { writeInt8(flag ? 1 : 0); }
    void writeInt8(int32_t number);
    void writeInt16(int32_t number);
    void writeUInt24(uint32_t number);
    void writeInt32(int32_t number);
    void writeUint32(uint32_t number) { writeInt32(static_cast<int32_t>(number)); }
    void writeFloat(double number);
    void writeDouble(double number);
    void writeUTF(std::string_view text); // RangeError above 65,535 bytes
    void writeUTFBytes(std::string_view text);
    void writeBytes(std::span<const uint8_t> bytes);
    void writeBytes(const ByteArray& bytes, uint32_t offset = 0, uint32_t length = 0 /* 0: all that follows */);

    // --- Zlib, both in place, position 0 afterwards --------------------------------------------------------------
    void deflate();
    /// Throws `FormatError` on damage and above the limit, and leaves the array as it was.
    void inflate(uint32_t limit = 256u << 20);

    // --- Sharing with another worker -----------------------------------------------------------------------------
    /// A channel then passes a second view (same bytes, own position and order, length fixed at the send) instead of a
    /// copy. A writer that outgrows the storage moves to new storage; views keep the old one.
    bool shareable() const { return shareable_; }
    void setShareable(bool on);
    const std::shared_ptr<Storage>& storage() const { return storage_; }
    static Ref<ByteArray> viewOf(std::shared_ptr<Storage> storage, uint32_t length, uint32_t position);

private:
    void take(std::vector<uint8_t> bytes); // instead of what there was
    void reserve(uint64_t length);
    uint8_t* room(uint32_t count); // place for so many bytes at the position, which moves behind them

    std::shared_ptr<Storage> storage_;
    uint32_t length_ = 0;
    uint32_t position_ = 0;
    Endian endian_ = Endian::big;
    bool shareable_ = false;
    bool seen_ = false; // others may look at the storage: it is replaced instead of grown
};
