#pragma once
#include "platform/core/Value.h"
#include "platform/data/Xml.h"

#include <variant>
#include <vector>

struct RecordTable;

/// A whole graph of values on its way to another worker: copied out of the sender's objects, and free of any `Ref`.
/// What was one list, record or object in two places is one again at the other end.
class Parcel {
public:
    Parcel() = default;
    /// Throws `ArgumentError` when something can't cross.
    explicit Parcel(const Value& value);
    /// The same graph, made of this thread's own objects. Once: the contents move out.
    Value open();

private:
    struct SharedBytes {
        std::shared_ptr<ByteArray::Storage> storage;
        uint32_t length;
        uint32_t position;
    };
    struct CopiedBytes {
        std::vector<uint8_t> bytes;
        uint32_t position;
    };
    struct Again {
        size_t index; // of all shared things, in order of their start
    };
    // After such a start come the elements, or the values of the members in order.
    struct ListStart {
        int size;
    };
    struct RecordStart {
        std::string typeName;
        std::vector<std::string> names;
    };
    struct ObjectStart {
        const RecordTable* table;
        std::string alias;
    };
    /// A `Value` in here is none, a flag, a number or a text: those hold no reference.
    using Item = std::variant<Value, SharedBytes, CopiedBytes, Xml, Again, ListStart, RecordStart, ObjectStart>;
    class Packer;
    class Opener;
    std::vector<Item> items_;
};
