/*
 * Rebuilds a `Value` from AMF 3 bytes by recursive descent: a marker byte picks the kind, and a
 * number of variable length then gives a size, a count or a reference. Texts, composite values and
 * class layouts have a table each, filled in the order of the bytes, so entries must be added in
 * the same order as the encoder numbers them. The entry function sets the byte order for the
 * reading and puts it back afterwards, on failure together with the position.
 */
#include "platform/core/Text.h"
#include "platform/data/Aliases.h"
#include "platform/data/ObjectCodec.h"
#include "platform/data/ObjectMarkers.h"

using namespace objectCodec;

namespace {

/// References make a few bytes stand for much, and whoever walks or copies the value meets each anew: with all of them
/// written out, it may have this many bytes more.
constexpr size_t mostRepeated = 64 << 20;
/// Each list inside another may claim all the bytes that are left.
constexpr uint32_t roomAtOnce = 4096;

class Decoder {
public:
    explicit Decoder(ByteArray& in) : in_(in) {}

    Value whole() {
        Value result = value();
        // Runs last, when the whole graph is complete. Inner records entered `made_` before those
        // around them, so they are told first.
        for (const Ref<Record>& record : made_) record->filled();
        return result;
    }

private:
    [[noreturn]] static void refuse(const char* why) { throw FormatError(std::string("object bytes: ") + why); }

    // Up to three bytes give seven bits each, their top bit telling that more follow; a fourth
    // gives all eight, which makes 29. The bytes 0x82 0x2C give 2 << 7 | 44 = 300.
    uint32_t u29() {
        uint32_t number = 0;
        for (int i = 0; i < 3; ++i) {
            uint8_t byte = in_.readUint8();
            number = number << 7 | (byte & 0x7F);
            if (byte < 0x80) return number;
        }
        return number << 8 | in_.readUint8();
    }
    /// Each of the counted things takes a byte at least.
    uint32_t counted(uint32_t count) {
        if (count > in_.bytesAvailable()) refuse("a count above the bytes left");
        return count;
    }

    Value value() {
        switch (in_.readUint8()) {
        case undefined:
        case null: return {};
        case no: return false;
        case yes: return true;
        // Moves the sign from bit 28 to bit 31 and shifts it back down: 0x1FFFFFFF becomes
        // 0xFFFFFFF8, which is -8, and then -1.
        case integer: return static_cast<int32_t>(u29() << 3) >> 3;
        case real: return in_.readDouble();
        case text: return textBody();
        case list: return composite([&](uint32_t count) { return listBody(count); });
        case object: return composite([&](uint32_t header) { return objectBody(header); });
        case bytes: return composite([&](uint32_t length) { return in_.readBytes(length); });
        default: refuse("an unknown kind of value");
        }
    }

    std::string textBody() {
        uint32_t header = u29();
        // Empty text gets no place in the table; one would shift the indexes of all later texts.
        if (header == 1) return {};
        if (header & 1) {
            texts_.push_back(in_.readUTFBytes(header >> 1));
            return texts_.back();
        }
        if (header >> 1 >= texts_.size()) refuse("a reference to no text");
        return repeated(texts_[header >> 1]);
    }
    const std::string& repeated(const std::string& text) {
        repeat(text.size());
        return text;
    }
    void repeat(size_t bytes) {
        repeated_ += bytes;
        if (repeated_ > mostRepeated) refuse("too much is repeated");
    }
    /// All that was read so far, with the references written out.
    size_t writtenOut() const { return in_.position() + repeated_; }

    template <class Body>
    Value composite(Body body) {
        uint32_t header = u29();
        // An even header is a reference. Size 0 marks a value still being read, so nothing can
        // contain itself.
        if (!(header & 1)) {
            if (header >> 1 >= met_.size() || !met_[header >> 1].size) refuse("a reference to no finished value");
            repeat(met_[header >> 1].size);
            return met_[header >> 1].value;
        }
        if (++depth_ > deepest) refuse("too deep");
        // The place is taken before the body is read, so an outer value has a lower index than
        // those inside it, as in the encoder. Inner values may make the vector move, so the entry
        // is found again by its index. The added 1 keeps an empty body from getting size 0, the
        // mark of an unfinished value.
        size_t place = met_.size(), before = writtenOut();
        met_.emplace_back();
        Value result = body(header >> 1);
        met_[place] = {result, writtenOut() - before + 1};
        --depth_;
        return result;
    }

    Value listBody(uint32_t count) {
        // The named part must be nothing but its closing empty name, which is the number 1.
        if (u29() != 1) refuse("a list with names");
        std::vector<Value> items;
        items.reserve(std::min(counted(count), roomAtOnce));
        for (; count > 0; --count) items.push_back(value());
        return Value::list(std::move(items));
    }

    // --- Records and objects -------------------------------------------------------------------------------------

    struct Layout {
        std::string alias;
        const RecordTable* table = nullptr;
        std::vector<std::string> names;
        std::vector<const Field*> fields; // of a known class; none where it has no such member
        size_t textSize = 0;
        bool open = false;
    };

    /// `header` lacks its lowest bit, which told that this is no reference to an object.
    size_t layoutBy(uint32_t header) {
        // The bits from the lowest up: layout given here, form of its own, open, then the count of
        // names. A new open layout with two names arrives as 21: bits 1, 0, 1, and 21 >> 3 = 2.
        if (!(header & 1)) {
            if (header >> 1 >= layouts_.size()) refuse("a reference to no layout");
            return header >> 1;
        }
        if (header & 2) refuse("an object in a form of its own");
        Layout layout;
        layout.open = header & 4;
        layout.alias = textBody();
        if (!layout.alias.empty()) layout.table = aliases().classOf(layout.alias);
        for (uint32_t i = counted(header >> 3); i > 0; --i) {
            layout.names.push_back(textBody());
            layout.fields.push_back(layout.table ? layout.table->find(layout.names.back()) : nullptr);
            layout.textSize += layout.names.back().size();
        }
        // Held by pointer because `objectBody` keeps a reference to its layout while nested values
        // add more of them.
        layouts_.push_back(std::make_unique<Layout>(std::move(layout)));
        return layouts_.size() - 1;
    }

    Value objectBody(uint32_t header) {
        const Layout& layout = *layouts_[layoutBy(header)];
        if (layout.table) return classObject(layout);
        Value record = Value::record();
        record.setTypeName(repeated(layout.alias));
        repeated_ += layout.textSize;
        for (const std::string& name : layout.names) record.set(repeated(name), value());
        pairs(layout, [&](const std::string& name, const Value& member) { record.set(name, member); });
        return record;
    }
    Value classObject(const Layout& layout) {
        if (!layout.table->make) refuse("an object of a class that can't be made");
        Ref<Object> made = layout.table->make();
        for (size_t i = 0; i < layout.names.size(); ++i) {
            // Read even if no field takes it, since the next member starts where this one ends.
            // `set` then keeps it in an open record and drops it elsewhere.
            Value member = value();
            if (layout.fields[i]) layout.fields[i]->set(*made, member);
            else set(*made, layout.names[i], member);
        }
        pairs(layout, [&](const std::string& name, const Value& member) { set(*made, name, member); });
        if (Ref<Record> record = made.as<Record>()) made_.push_back(record);
        return made;
    }
    template <class Take>
    void pairs(const Layout& layout, Take take) {
        if (!layout.open) return;
        for (std::string name; !(name = textBody()).empty();) take(name, value());
    }

    ByteArray& in_;
    int depth_ = 0;
    size_t repeated_ = 0;
    std::vector<std::string> texts_;
    struct Met {
        Value value;
        size_t size = 0; // written out; 0 while it is being read
    };
    std::vector<Met> met_;
    std::vector<std::unique_ptr<Layout>> layouts_;
    std::vector<Ref<Record>> made_;
};

} // namespace

Value decodeObject(ByteArray& bytes) {
    uint32_t start = bytes.position();
    Endian endian = bytes.endian();
    auto restore = [&](uint32_t position) {
        bytes.setPosition(position);
        bytes.setEndian(endian);
    };
    try {
        // Doubles are big-endian in this format, whatever order the caller had chosen.
        bytes.setEndian(Endian::big);
        Value result = Decoder(bytes).whole();
        restore(bytes.position());
        return result;
    } catch (const FormatError&) {
        restore(start);
        throw;
    } catch (const std::exception& error) {
        // Other errors, such as a member refusing its value, leave as `FormatError` too, so
        // callers have one type to catch.
        restore(start);
        throw FormatError(std::string("object bytes: ") + error.what());
    }
}
