/*
 * Turns a graph of values into a flat list of items and back. `Packer` walks depth first in the
 * sender: a container puts down a start item, then its contents follow. `Opener` reads the items
 * in the same order and makes new objects from them. Both number each thing with an identity when
 * they first meet it, before its contents, so a second meeting needs only the number, and cycles
 * come to an end. A change to the order on one side must be made on the other too.
 */
#include "platform/loop/Parcel.h"

#include "platform/data/Aliases.h"
#include "platform/data/Record.h"

#include <unordered_map>

// --- In the sender -----------------------------------------------------------------------------------------------

class Parcel::Packer {
public:
    explicit Packer(std::vector<Item>& items) : items_(items) {}

    void add(const Value& value) {
        const void* identity = value.identity();
        if (!identity) return put(value);
        // The number is how many were met before. A list holding one empty list twice becomes
        // ListStart 2, ListStart 0, Again 1.
        auto [known, isNew] = met_.emplace(identity, met_.size());
        if (!isNew) return put(Again{known->second});
        kept_.push_back(value);
        if (auto bytes = value.bytes()) return addBytes(*bytes);
        if (value.isList()) return addList(value);
        if (value.isRecord()) return addRecord(value);
        addObject(value);
    }

private:
    template <class T>
    void put(T item) {
        items_.emplace_back(std::move(item));
    }

    void addBytes(const ByteArray& bytes) {
        if (bytes.shareable()) return put(SharedBytes{bytes.storage(), bytes.length(), bytes.position()});
        put(CopiedBytes{{bytes.view().begin(), bytes.view().end()}, bytes.position()});
    }
    void addList(const Value& list) {
        put(ListStart{list.size()});
        for (int i = 0; i < list.size(); ++i) add(list.at(i));
    }
    void addRecord(const Value& record) {
        put(RecordStart{record.typeName(), record.keys()});
        for (int i = 0; i < record.size(); ++i) add(record.at(i));
    }
    void addObject(const Value& value) {
        Object& object = *value.object();
        const RecordTable* table = object.recordTable();
        if (!table) {
            Xml xml = Xml::fromValue(value);
            if (!xml.exists()) throw ArgumentError("a " + value.typeName() + " can't be sent to another worker");
            return put(std::move(xml));
        }
        put(ObjectStart{table, std::string(aliases().aliasOf(*table))});
        table->each([&](const Field& field) { add(field.type->get(field.at(object))); });
        // One item follows the fields in either case, since the opener reads one there without
        // asking.
        if (auto* open = dynamic_cast<OpenRecord*>(&object)) add(open->undeclared);
        else put(Value());
    }

    std::vector<Item>& items_;
    std::unordered_map<const void*, size_t> met_;
    std::vector<Value> kept_; // so that no address is met twice for two things
};

Parcel::Parcel(const Value& value) { Packer(items_).add(value); }

// --- In the receiver ---------------------------------------------------------------------------------------------

class Parcel::Opener {
public:
    explicit Opener(std::vector<Item>& items) : items_(items) {}

    Value next() {
        // The place moves on before the item is opened, as opening a container calls `next` for
        // its contents.
        return std::visit([this](auto& item) { return open(item); }, items_[place_++]);
    }

private:
    Value open(Value& plain) { return std::move(plain); }
    Value open(Again& again) { return made_[again.index]; }
    Value open(Xml& xml) { return made_.emplace_back(xml.toValue()); }
    Value open(SharedBytes& item) {
        return made_.emplace_back(ByteArray::viewOf(std::move(item.storage), item.length, item.position));
    }
    Value open(CopiedBytes& item) {
        auto bytes = make<ByteArray>(std::move(item.bytes));
        bytes->setPosition(item.position);
        return made_.emplace_back(bytes);
    }
    Value open(ListStart& start) {
        auto list = List<Value>::of();
        // Entered before its elements are read, so that an element can refer back to the list
        // itself.
        made_.emplace_back(list);
        for (int i = 0; i < start.size; ++i) list.push(next());
        return list;
    }
    Value open(RecordStart& start) {
        Value record = startRecord(start.typeName);
        for (const std::string& name : start.names) record.set(name, next());
        return record;
    }

    Value open(ObjectStart& start) {
        const RecordTable* table = start.alias.empty() ? nullptr : aliases().classOf(start.alias);
        // An object without a known alias, or of a class that can't be made, still arrives, as a
        // plain record.
        if (!table || !table->make) return openAsRecord(start);
        Ref<Object> object = table->make();
        made_.emplace_back(object);
        // The sender's table gives the order, as the items were written by it; a different class
        // here gets its values by name.
        start.table->each([&](const Field& field) {
            if (table == start.table) field.type->set(field.at(*object), next());
            else set(*object, field.name, next());
        });
        // Taken even if the object has no place for it, or the next item would be read as
        // something else.
        Value undeclared = next();
        if (auto open = object.as<OpenRecord>()) open->undeclared = undeclared;
        if (auto record = object.as<Record>()) record->filled();
        return object;
    }
    Value openAsRecord(ObjectStart& start) {
        Value record = startRecord(start.alias);
        start.table->each([&](const Field& field) { record.set(field.name, next()); });
        const Value undeclared = next();
        for (const std::string& name : undeclared.keys()) record.set(name, undeclared[name]);
        return record;
    }
    Value startRecord(const std::string& typeName) {
        Value record = Value::record();
        if (!typeName.empty()) record.setTypeName(typeName);
        return made_.emplace_back(record);
    }

    std::vector<Item>& items_;
    size_t place_ = 0;
    // Each kind with an identity adds exactly one entry, or the numbers in `Again` would point to
    // the wrong thing.
    std::vector<Value> made_;
};

Value Parcel::open() { return items_.empty() ? Value() : Opener(items_).next(); }
