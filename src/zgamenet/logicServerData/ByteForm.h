#pragma once
#include "platform/data/Record.h"

#include <algorithm>

namespace qm {

/// Reads or writes the bytes of a battle message: one list of fields, the message's `layout`, serves both ways.
///
/// Writers keep the low bits of an integer, readers extend its sign; a real in an integer's place is cut towards zero.
/// The byte order is the buffer's. Counts of entries are read signed, so a list holds as many as the positive half of
/// its count allows: the writer leaves out what goes beyond.
class ByteForm {
public:
    enum class Way { read, write };
    ByteForm(ByteArray& bytes, Way way) : bytes_(bytes), reading_(way == Way::read) {}
    bool reading() const { return reading_; }

    ByteForm& flag(bool& field);
    ByteForm& i8(int32_t& field);
    ByteForm& u8(double& field);
    ByteForm& i16(int32_t& field);
    ByteForm& i16(double& field);
    ByteForm& i32(int32_t& field);
    ByteForm& u32(uint32_t& field);
    ByteForm& u24(int32_t& field);
    ByteForm& f32(double& field);
    ByteForm& f64(double& field);
    ByteForm& cnum(double& field); // two significant digits in two bytes
    ByteForm& utf(std::string& field);
    // Sums that outgrow their width: the writer holds them at the end of the range, where they would change sign.
    ByteForm& held8(int32_t& field);
    ByteForm& held16(int32_t& field);

    /// A nested record. An absent one is written as an empty one: a message must not fail for want of a name.
    template <class T>
    ByteForm& part(Ref<T>& record) {
        Ref<T> part = some(record);
        part->layout(*this);
        if (reading_) part->filled();
        return *this;
    }
    /// A flag, and the record only if there is one.
    template <class T>
    ByteForm& optional(Ref<T>& record) {
        bool present = static_cast<bool>(record);
        flag(present);
        return present ? part(record) : *this;
    }
    /// The record to code: a new one for the reader, an empty one in an absent one's place for the writer.
    template <class T>
    Ref<T> some(Ref<T>& record) {
        if (reading_) return record = make<T>();
        return record ? record : make<T>();
    }

    /// A count of one byte and so many entries: records, or ids of 16 bits.
    template <class T>
    ByteForm& list(int32_t& count, List<T>& entries) {
        int32_t coded = std::min(count, 127);
        i8(coded);
        if (reading_) count = coded;
        return all(coded, entries);
    }
    template <class T>
    ByteForm& list(List<T>& entries) {
        int32_t count = entries.size();
        return list(count, entries);
    }
    /// The same with a count of 16 bits.
    template <class T>
    ByteForm& wideList(int32_t& count, List<T>& entries) {
        int32_t coded = std::min(count, 32767);
        i16(coded);
        if (reading_) count = coded;
        return all(coded, entries);
    }

private:
    ByteForm& entry(int32_t& id) { return i16(id); }
    template <class T>
    ByteForm& entry(Ref<T>& record) {
        return part(record);
    }
    template <class T>
    ByteForm& all(int32_t count, List<T>& entries) {
        if (reading_) entries = List<T>::of();
        for (int32_t i = 0; i < count; ++i) {
            T coded = reading_ ? T{} : entries.at(i);
            entry(coded);
            if (reading_) entries.push(std::move(coded));
        }
        return *this;
    }

    ByteArray& bytes_;
    bool reading_;
};

/// A record inside a message: coded at the buffer's position.
template <class T>
struct BattlePart : Record {
    static Ref<T> decode(ByteArray& bytes) {
        ByteForm form(bytes, ByteForm::Way::read);
        Ref<T> part;
        form.part(part);
        return part;
    }
    void encode(ByteArray& bytes) {
        ByteForm form(bytes, ByteForm::Way::write);
        static_cast<T*>(this)->layout(form);
    }
};

/// A request whose body is bytes without an id: the servlet names it.
template <class T>
struct BattleRequest : Record {
    static Ref<T> decode(ByteArray& bytes) { return BattlePart<T>::decode(bytes); }
    Ref<ByteArray> encode() {
        auto bytes = make<ByteArray>();
        ByteForm form(*bytes, ByteForm::Way::write);
        static_cast<T*>(this)->layout(form);
        return bytes;
    }
};

enum class ReadFrom { start, position };

/// A message whose first byte names it. Readers begin behind that byte, wherever the buffer stands; a few go on from
/// the position, where the id was just read.
template <class T, int32_t Id, ReadFrom From = ReadFrom::start>
struct BattleMessage : Record {
    static constexpr int32_t protocol = Id;

    static Ref<T> decode(ByteArray& bytes) {
        if constexpr (From == ReadFrom::start) bytes.setPosition(1);
        return BattlePart<T>::decode(bytes);
    }
    Ref<ByteArray> encode() {
        auto bytes = make<ByteArray>();
        bytes->writeInt8(Id);
        ByteForm form(*bytes, ByteForm::Way::write);
        static_cast<T*>(this)->layout(form);
        return bytes;
    }
};

} // namespace qm
