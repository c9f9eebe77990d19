/*
 * Writes a `Value` as AMF 3 bytes in one recursive walk. A value is a marker and mostly a body,
 * while the names inside objects are bare texts without a marker. Three tables number texts,
 * composite values and layouts when they are first met, and later uses write the number instead.
 * These numbers follow from the order of writing alone, so a change to that order must be matched
 * in the decoder.
 */
#include "platform/data/Aliases.h"
#include "platform/data/ObjectCodec.h"
#include "platform/data/ObjectMarkers.h"

using namespace objectCodec;

namespace {

class Encoder {
public:
    explicit Encoder(ByteArray& out) : out_(out) {}

    void value(const Value& value) {
        switch (value.kind()) {
        case Value::Kind::none: return mark(null);
        case Value::Kind::flag: return mark(value.isTrue() ? yes : no);
        case Value::Kind::integer: return integerOrReal(value);
        case Value::Kind::real: return realNumber(value.toNumber());
        case Value::Kind::text: mark(text); return textBody(value.toText());
        case Value::Kind::bytes: return byteArray(value);
        case Value::Kind::list: return listOf(value);
        case Value::Kind::record: return composite(value, [&] { recordBody(value); });
        case Value::Kind::object: return objectOf(value);
        }
    }

private:
    void mark(Marker marker) { out_.writeInt8(marker); }

    // The reverse of the decoder's `u29`: 300 is written as 300 >> 7 | 0x80 = 0x82 and then 44 =
    // 0x2C. From 1 << 21 on, the last of four bytes holds eight bits, so the shifts differ.
    void u29(uint32_t number) {
        if (number > highestU29) throw ArgumentError("a value too long to be written");
        if (number >= 1 << 21) {
            out_.writeInt8(static_cast<int32_t>(number >> 22 | 0x80));
            out_.writeInt8(static_cast<int32_t>(number >> 15 | 0x80));
            out_.writeInt8(static_cast<int32_t>(number >> 8 | 0x80));
            out_.writeInt8(static_cast<int32_t>(number));
            return;
        }
        if (number >= 1 << 14) out_.writeInt8(static_cast<int32_t>(number >> 14 | 0x80));
        if (number >= 1 << 7) out_.writeInt8(static_cast<int32_t>(number >> 7 | 0x80));
        out_.writeInt8(static_cast<int32_t>(number & 0x7F));
    }
    void count(size_t number) {
        // The low bit says that this is no reference, which leaves half the range. The size is
        // compared before the cast can cut it; one too long becomes a number that `u29` refuses.
        u29(number > highestU29 / 2 ? highestU29 + 1 : static_cast<uint32_t>(number) << 1 | 1);
    }

    void integerOrReal(const Value& value) {
        int64_t number = value.toInt64();
        // Twenty-nine bits with a sign hold -268435456 to 268435455; other integers go as doubles.
        // The mask below turns -1 into 0x1FFFFFFF.
        if (number < -(1 << 28) || number >= 1 << 28) return realNumber(value.toNumber());
        mark(integer);
        u29(static_cast<uint32_t>(number) & highestU29);
    }
    void realNumber(double number) {
        mark(real);
        out_.writeDouble(number);
    }
    void textBody(std::string_view text) {
        // Stays out of `texts_`, because the decoder gives empty text no index.
        if (text.empty()) return count(0);
        auto [known, fresh] = texts_.emplace(text, static_cast<uint32_t>(texts_.size()));
        if (!fresh) return u29(known->second << 1);
        count(text.size());
        out_.writeUTFBytes(text);
    }

    /// Writes a reference to what was met before, else the body.
    template <class Body>
    void composite(const Value& value, Body body, Marker marker = object) {
        mark(marker);
        // Numbered before the body is written, so an outermost list is 0 and the first list inside
        // it 1. An entry still open belongs to a value around this one, and the decoder refuses
        // references to those.
        auto [known, fresh] = met_.try_emplace(value.identity(), Met{value, static_cast<uint32_t>(met_.size())});
        if (!fresh) {
            if (known->second.open) throw ArgumentError("a value that contains itself can't be written");
            return u29(known->second.index << 1);
        }
        if (++depth_ > deepest) throw ArgumentError("a value too deep to be written");
        Met& met = known->second; // stays at its place while others are added
        body();
        met.open = false;
        --depth_;
    }

    void listOf(const Value& value) {
        composite(
            value,
            [&] {
                List<Value> items = value.items();
                count(static_cast<size_t>(items.size()));
                // The closing empty name of the named part, which the decoder demands.
                count(0);
                for (int i = 0; i < items.size(); ++i) this->value(items.at(i));
            },
            list);
    }

    void byteArray(const Value& value) {
        Ref<ByteArray> array = value.bytes();
        composite(
            value,
            [&] {
                count(array->length());
                out_.writeBytes(array->view());
            },
            bytes);
    }

    // --- Records and objects: a class layout, its fixed values, then pairs when it is open -----------------------

    /// Whether the layout is new, so that its names follow.
    bool layout(const std::string& key, size_t names, bool open) {
        // The low bits 3 say that neither the object nor its layout is a reference, and 8 that
        // pairs follow the fixed values. Two names and open give 2 << 4 | 8 | 3 = 43; a later use
        // of layout 1 gives 1 << 2 | 1 = 5.
        auto [known, fresh] = layouts_.emplace(key, static_cast<uint32_t>(layouts_.size()));
        if (fresh) u29(static_cast<uint32_t>(names) << 4 | (open ? 8 : 0) | 3);
        else u29(known->second << 2 | 1);
        return fresh;
    }
    void openRecord() {
        // Untyped records share this one layout without names, so its empty alias is written just
        // once.
        if (layout("", 0, true)) textBody("");
    }
    void pair(std::string_view name, const Value& member) {
        textBody(name);
        value(member);
    }

    void recordBody(const Value& record) {
        // An empty name would end the pairs, so such a record is written with fixed names, as typed ones are.
        if (record.typeName().empty() && !record.has("")) {
            openRecord();
            for (auto& [name, member] : record.members()) pair(name, member);
            return textBody("");
        }
        // The values go out without names, so the key must hold the names in their order. Type P
        // with members x and y gives P, x and y, each followed by a zero byte. The last of these
        // keeps a record without members apart from a class object whose alias is the same.
        std::string key = record.typeName();
        for (auto& [name, member] : record.members()) (key += '\0') += name;
        if (layout(key + '\0', record.members().size(), false)) {
            textBody(record.typeName());
            for (auto& [name, member] : record.members()) textBody(name);
        }
        for (auto& [name, member] : record.members()) value(member);
    }

    void objectOf(const Value& value) {
        Ref<Object> object = value.object();
        if (const RecordTable* table = object->recordTable())
            return composite(value, [&] { objectBody(*object, *table); });
        // Of the objects without a description, XML alone can be written, as a plain text that is
        // also read back as text.
        Xml xml = Xml::fromValue(value);
        if (!xml.exists()) throw TypeError("a " + value.typeName() + " can't be written");
        this->value(xml.toText());
    }
    void objectBody(const Object& object, const RecordTable& table) {
        std::string_view alias = aliases().aliasOf(table);
        auto* open = dynamic_cast<const OpenRecord*>(&object);
        // A class without an alias goes out as pairs and comes back as an untyped record.
        if (alias.empty()) {
            openRecord();
            table.each([&](const Field& field) { pair(field.name, field.get(object)); });
        } else {
            size_t names = 0;
            table.each([&](const Field&) { ++names; });
            if (layout(std::string(alias), names, open)) {
                textBody(alias);
                table.each([&](const Field& field) { textBody(field.name); });
            }
            table.each([&](const Field& field) { value(field.get(object)); });
        }
        // An empty name would end the pairs early, so such a member is left out.
        if (open)
            for (auto& [name, member] : open->undeclared.members())
                if (!name.empty()) pair(name, member);
        // Needed wherever the layout was marked open, or the decoder would take the next bytes for
        // another name.
        if (open || alias.empty()) textBody("");
    }

    struct Met {
        Value kept; // so that no later value takes its address
        uint32_t index;
        bool open = true;
    };
    ByteArray& out_;
    int depth_ = 0;
    std::unordered_map<std::string, uint32_t> texts_, layouts_;
    std::unordered_map<const void*, Met> met_;
};

} // namespace

Ref<ByteArray> encodeObject(const Value& value) {
    auto out = make<ByteArray>();
    Encoder(*out).value(value);
    out->setPosition(0);
    return out;
}
