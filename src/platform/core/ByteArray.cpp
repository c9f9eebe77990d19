/*
 * Reads and writes numbers, text and raw bytes at one moving position in a growing buffer, and
 * packs or unpacks the whole of it. Reads at the position go through readSpan, which checks the
 * bounds before it moves on; writes go through room, which gets space from reserve and then
 * advances position and length. Storage may be shared with other views, so reserve resizes it in
 * place only while seen_ is false. deflate and inflate build their result aside and hand it to
 * take. length_ must stay within the storage's size, since index checks look at length_ alone.
 */
#include "platform/core/ByteArray.h"

#include "platform/core/Text.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <zlib.h>

// The storage's vector is the room there is; `length_` is how much of it is used.

namespace {

// In bytes, 1 MiB: clear keeps unshared storage up to this size for reuse and frees anything
// larger.
constexpr size_t keptWhenCleared = 1 << 20;

template <int count>
uint64_t load(const uint8_t* bytes, Endian endian) {
    uint64_t number = 0;
    // Both loops go from the highest byte to the lowest: 12 34 (hex) gives 0x1234 in big order and
    // 0x3412 in little.
    if (endian == Endian::big)
        for (int i = 0; i < count; ++i) number = number << 8 | bytes[i];
    else
        for (int i = count; i-- > 0;) number = number << 8 | bytes[i];
    return number;
}
template <int count>
void store(uint8_t* bytes, uint64_t number, Endian endian) {
    // Bytes are filled from the lowest up, so bits above `count` bytes fall away: 0x51234 stored
    // in two bytes, big order, becomes 12 34.
    if (endian == Endian::big)
        for (int i = count; i-- > 0; number >>= 8) bytes[i] = static_cast<uint8_t>(number);
    else
        for (int i = 0; i < count; ++i, number >>= 8) bytes[i] = static_cast<uint8_t>(number);
}

} // namespace

ByteArray::ByteArray() = default;
ByteArray::ByteArray(std::span<const uint8_t> bytes) : ByteArray(std::vector<uint8_t>(bytes.begin(), bytes.end())) {}
ByteArray::ByteArray(std::string_view bytes) : ByteArray(std::vector<uint8_t>(bytes.begin(), bytes.end())) {}
ByteArray::ByteArray(std::vector<uint8_t> bytes) { take(std::move(bytes)); }

void ByteArray::take(std::vector<uint8_t> bytes) {
    // Lengths and positions are 32-bit, so a longer vector is refused before any member changes.
    if (bytes.size() > std::numeric_limits<uint32_t>::max()) throw RangeError("byte array too long");
    length_ = static_cast<uint32_t>(bytes.size());
    position_ = 0;
    // New storage has no other holder yet, so it counts as seen only if this array may be shared.
    seen_ = shareable_;
    storage_ = std::make_shared<Storage>(Storage{std::move(bytes)});
}

void ByteArray::reserve(uint64_t length) {
    size_t room = storage_ ? storage_->bytes.size() : 0;
    // Enough room means no move, even for seen storage: such writes happen in place and other
    // views see them.
    if (length <= room) return;
    if (length > std::numeric_limits<uint32_t>::max()) throw RangeError("byte array too long");
    // Growing by half keeps repeated small writes cheap: from 32 bytes, a request for 33 gives 48.
    // The first allocation is at least 32.
    size_t wanted = std::max<size_t>({length, room + room / 2, 32});
    // Resizing a vector can move its bytes, which would break views that hold the same storage;
    // seen storage is therefore left untouched and copied below.
    if (storage_ && !seen_) {
        storage_->bytes.resize(wanted);
        return;
    }
    auto fresh = std::make_shared<Storage>();
    fresh->bytes.resize(wanted);
    if (length_) std::copy_n(data(), length_, fresh->bytes.data());
    storage_ = std::move(fresh);
    seen_ = shareable_;
}

void ByteArray::setLength(uint32_t length) {
    reserve(length);
    // The room behind length_ can still hold bytes from before a cut or a clear, so it has to be
    // zeroed here.
    if (length > length_) std::fill_n(storage_->bytes.data() + length_, length - length_, uint8_t{0});
    length_ = length;
    position_ = std::min(position_, length);
}

void ByteArray::clear() {
    // Seen storage is only let go of, never emptied, because other views may still read it.
    if (storage_ && (seen_ || storage_->bytes.size() > keptWhenCleared)) storage_.reset();
    length_ = position_ = 0;
    seen_ = shareable_;
}

const uint8_t* ByteArray::data() const { return storage_ ? storage_->bytes.data() : nullptr; }

uint8_t ByteArray::at(uint32_t index) const {
    if (index >= length_) throw RangeError("byte index out of range");
    return data()[index];
}
void ByteArray::setAt(uint32_t index, uint8_t byte) {
    if (index >= length_) throw RangeError("byte index out of range");
    storage_->bytes[index] = byte;
}
std::string ByteArray::toString() const { return {view().begin(), view().end()}; }
Ref<ByteArray> ByteArray::clone() const {
    // Only the used bytes are copied, not the spare room, and the copy starts out not shareable.
    auto copy = make<ByteArray>(view());
    copy->position_ = position_;
    copy->endian_ = endian_;
    return copy;
}

// --- Reading -----------------------------------------------------------------------------------------------------

std::span<const uint8_t> ByteArray::readSpan(uint32_t length) {
    if (length > bytesAvailable()) throw RangeError("end of data");
    // The span points into the storage without a copy, so it must be used before a write or a
    // length change moves the bytes.
    const uint8_t* first = data() + position_;
    position_ += length;
    return {first, length};
}
uint8_t ByteArray::readUint8() { return readSpan(1)[0]; }
int8_t ByteArray::readInt8() { return static_cast<int8_t>(readUint8()); }
uint16_t ByteArray::readUint16() { return static_cast<uint16_t>(load<2>(readSpan(2).data(), endian_)); }
// Going through the unsigned value keeps the bits and brings the sign back: 0xFFFE becomes -2.
int16_t ByteArray::readInt16() { return static_cast<int16_t>(readUint16()); }
uint32_t ByteArray::readUInt24() { return static_cast<uint32_t>(load<3>(readSpan(3).data(), Endian::big)); }
uint32_t ByteArray::readUint32() { return static_cast<uint32_t>(load<4>(readSpan(4).data(), endian_)); }
int32_t ByteArray::readInt32() { return static_cast<int32_t>(readUint32()); }
float ByteArray::readFloat() { return std::bit_cast<float>(readUint32()); }
double ByteArray::readDouble() { return std::bit_cast<double>(load<8>(readSpan(8).data(), endian_)); }

std::string ByteArray::readUTF() {
    uint32_t start = position_;
    uint16_t length = readUint16();
    if (length > bytesAvailable()) {
        // The count has already been read, so the position is put back in front of it; a caller
        // can try again once more bytes are there.
        position_ = start;
        throw RangeError("end of data");
    }
    return readUTFBytes(length);
}
std::string ByteArray::readUTFBytes(uint32_t length) {
    auto bytes = readSpan(length);
    return validUtf8({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}
Ref<ByteArray> ByteArray::readBytes(uint32_t length) { return make<ByteArray>(readSpan(length)); }

// --- Writing -----------------------------------------------------------------------------------------------------

uint8_t* ByteArray::room(uint32_t count) {
    // Summed in 64 bits, so that a position near the 32-bit end can't wrap; reserve then throws
    // before position or length change.
    uint64_t end = uint64_t{position_} + count;
    reserve(end);
    // The position may have been set past the end. With length 4 and position 10, writing 2 bytes
    // zeroes bytes 4 to 9 and makes the length 12.
    if (position_ > length_) std::fill_n(storage_->bytes.data() + length_, position_ - length_, uint8_t{0});
    uint8_t* place = storage_->bytes.data() + position_;
    position_ = static_cast<uint32_t>(end);
    length_ = std::max(length_, position_);
    return place;
}
void ByteArray::writeInt8(int32_t number) { *room(1) = static_cast<uint8_t>(number); }
void ByteArray::writeInt16(int32_t number) { store<2>(room(2), static_cast<uint32_t>(number), endian_); }
void ByteArray::writeUInt24(uint32_t number) { store<3>(room(3), number, Endian::big); }
void ByteArray::writeInt32(int32_t number) { store<4>(room(4), static_cast<uint32_t>(number), endian_); }
void ByteArray::writeFloat(double number) {
    store<4>(room(4), std::bit_cast<uint32_t>(static_cast<float>(number)), endian_);
}
void ByteArray::writeDouble(double number) { store<8>(room(8), std::bit_cast<uint64_t>(number), endian_); }

void ByteArray::writeUTF(std::string_view text) {
    // The count has 16 bits, so longer text is refused before anything is written.
    if (text.size() > 0xFFFF) throw RangeError("text too long");
    writeInt16(static_cast<int32_t>(text.size()));
    writeUTFBytes(text);
}
void ByteArray::writeUTFBytes(std::string_view text) {
    writeBytes({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}
void ByteArray::writeBytes(std::span<const uint8_t> bytes) {
    if (bytes.empty()) return;
    if (bytes.size() > std::numeric_limits<uint32_t>::max()) throw RangeError("byte array too long");
    // Its own bytes may move when it grows.
    std::vector<uint8_t> copy;
    const uint8_t* first = data();
    // std::less orders even pointers into unrelated arrays, where plain < promises no result.
    if (first && std::less_equal<>()(first, bytes.data()) && std::less<>()(bytes.data(), first + length_)) {
        copy.assign(bytes.begin(), bytes.end());
        bytes = copy;
    }
    std::copy(bytes.begin(), bytes.end(), room(static_cast<uint32_t>(bytes.size())));
}
void ByteArray::writeBytes(const ByteArray& bytes, uint32_t offset, uint32_t length) {
    // The offset is tested first so that the subtraction can't wrap. With 10 bytes and offset 4,
    // length 0 writes the last 6 and length 7 throws.
    if (offset > bytes.length_ || length > bytes.length_ - offset) throw RangeError("end of data");
    writeBytes(bytes.view().subspan(offset, length ? length : bytes.length_ - offset));
}

// --- Zlib --------------------------------------------------------------------------------------------------------

void ByteArray::deflate() {
    uLongf size = compressBound(length_);
    std::vector<uint8_t> packed(size);
    const uint8_t nothing = 0;
    // `size` goes in as the capacity and comes out as the packed size. An empty array may have no
    // storage, hence the stand-by byte as a valid pointer.
    if (compress2(packed.data(), &size, length_ ? data() : &nothing, length_, Z_BEST_COMPRESSION) != Z_OK)
        throw Error("bytes can't be packed");
    packed.resize(size);
    take(std::move(packed));
}

void ByteArray::inflate(uint32_t limit) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) throw Error("bytes can't be unpacked");
    // Frees zlib's state on every way out, including the throws below.
    struct End {
        z_stream& stream;
        ~End() { inflateEnd(&stream); }
    } end{stream};
    stream.next_in = const_cast<uint8_t*>(data());
    stream.avail_in = length_;

    std::vector<uint8_t> unpacked;
    for (int state = Z_OK; state != Z_STREAM_END;) {
        size_t done = unpacked.size();
        // One byte above the limit, so that a stream of exactly the limit still finds its end.
        size_t next = std::min<size_t>(size_t{limit} + 1, std::max<size_t>(done * 2, size_t{length_} * 4 + 64));
        // The buffer is full at limit + 1 bytes and the stream has not ended. With limit 100 and
        // 10 packed bytes, the first round offers min(101, 104) = 101, and a second finds no more
        // to offer.
        if (next <= done) throw FormatError("packed bytes above the limit");
        unpacked.resize(next);
        stream.next_out = unpacked.data() + done;
        stream.avail_out = static_cast<uInt>(next - done);
        state = ::inflate(&stream, Z_NO_FLUSH);
        unpacked.resize(next - stream.avail_out);
        // Output room is left but the input is used up without an end mark: the stream was cut
        // short, and another round could not get further.
        bool stuck = state == Z_OK && stream.avail_out > 0 && stream.avail_in == 0;
        if ((state != Z_OK && state != Z_STREAM_END) || stuck) throw FormatError("damaged packed bytes");
    }
    if (unpacked.size() > limit) throw FormatError("packed bytes above the limit");
    // The array changes only here, after the whole stream has been accepted.
    take(std::move(unpacked));
}

// --- Sharing -----------------------------------------------------------------------------------------------------

void ByteArray::setShareable(bool on) {
    shareable_ = on;
    // Switching sharing off does not clear seen_, since views handed out earlier may still hold
    // this storage.
    seen_ = seen_ || on;
}
Ref<ByteArray> ByteArray::viewOf(std::shared_ptr<Storage> storage, uint32_t length, uint32_t position) {
    auto view = make<ByteArray>();
    view->storage_ = std::move(storage);
    view->length_ =
        view->storage_ ? std::min<uint32_t>(length, static_cast<uint32_t>(view->storage_->bytes.size())) : 0;
    view->position_ = position;
    view->setShareable(true);
    return view;
}
