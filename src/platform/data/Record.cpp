/*
 * Reads, sets, copies and logs the members of objects through the tables that describe their
 * classes. Conversion, filling and copying share one walk: the fields of the table, then the
 * undeclared members of an `OpenRecord`. The log writer has a walk of its own, as it must hide
 * secrets and stop at its limits. Filling and copying end by calling `filled` on records, after
 * the last member is set.
 */
#include "platform/data/Record.h"

// Without a maker in its table, an object of exactly this class stays shared when a graph is
// copied.
const RecordTable& Record::describe() {
    static constexpr RecordTable table{"Record", &typeid(Record), {}, {}, nullptr};
    return table;
}
// `undeclared` is not listed as a field; the functions below reach it by a cast.
const RecordTable& OpenRecord::describe() {
    static constexpr RecordTable table{"OpenRecord", &typeid(OpenRecord), {}, {}, nullptr};
    return table;
}

const Field* RecordTable::find(std::string_view member) const {
    // Own members are searched first, though `each` visits the bases first, so a member hides one
    // of the same name in a base.
    for (const Field& field : own)
        if (field.name == member) return &field;
    for (auto base : bases)
        if (const Field* field = base().find(member)) return field;
    return nullptr;
}

// The cast is there for `at`, which `set` uses too; the member itself is passed on as const.
Value Field::get(const Object& owner) const { return type->get(at(const_cast<Object&>(owner))); }
void Field::set(Object& owner, const Value& value) const { type->set(at(owner), value); }

namespace {

const Field* fieldOf(const Object& object, std::string_view member) {
    const RecordTable* table = object.recordTable();
    return table ? table->find(member) : nullptr;
}

void tellFilled(Object& object) {
    if (auto* record = dynamic_cast<Record*>(&object)) record->filled();
}

/// Calls f(name, value) for all members, the undeclared ones last.
template <class F>
void eachMember(const Object& object, F f) {
    if (const RecordTable* table = object.recordTable())
        table->each([&](const Field& field) { f(field.name, field.get(object)); });
    if (auto* open = dynamic_cast<const OpenRecord*>(&object))
        for (auto& [name, value] : open->undeclared.members()) f(name, value);
}

bool copyable(const Object& object) {
    const RecordTable* table = object.recordTable();
    // A subclass without its own description inherits its base's table, whose maker would give an
    // object of the base. Comparing the types keeps such an object from being copied as less than
    // it is.
    return table && table->make && *table->type == typeid(object);
}

class RecordCopier : public ValueCopier {
    Ref<Object> copyObject(const Ref<Object>& original) override {
        if (!copyable(*original)) return original;
        Ref<Object> made = original->recordTable()->make();
        // Must come before the members are copied, so that one leading back to the original can
        // get this copy instead of starting another.
        remember(original, made);
        eachMember(*original, [&](std::string_view name, const Value& value) { ::set(*made, name, copy(value)); });
        tellFilled(*made);
        return made;
    }
};

/// Writes values for developers, with an end to everything: depth, length, circles.
class LogWriter {
public:
    std::string text;

    void write(const Value& value, int depth = 0) {
        // The limits are checked between values, so one long text is still written whole. An
        // object whose one member is itself appears nine times, at depths 0 to 8, and then as
        // dots.
        if (depth > 8 || text.size() > 8000) {
            text += "...";
        } else if (value.isText()) {
            text += '"' + value.toText() + '"';
        } else if (value.none()) {
            text += "none";
        } else if (value.kind() == Value::Kind::bytes) {
            text += "<" + toText(value.bytes()->length()) + " bytes>";
        } else if (value.isList()) {
            text += "[";
            for (int i = 0; i < value.size() && open(i); ++i) write(value.at(i), depth + 1);
            text += "]";
        } else if (value.isRecord()) {
            text += value.typeName() + "{";
            int count = 0;
            for (auto& [name, member] : value.members())
                if (open(count++, name)) write(member, depth + 1);
            text += "}";
        } else if (Ref<Object> object = value.object()) {
            writeObject(*object, value.typeName(), depth);
        } else {
            text += value.toText();
        }
    }

private:
    void writeObject(const Object& object, const std::string& name, int depth) {
        text += name + "{";
        int count = 0;
        if (const RecordTable* table = object.recordTable())
            table->each([&](const Field& field) {
                if (!open(count++, field.name)) return;
                // Decided by the type alone, before the member is read.
                if (secret(*field.type)) text += "***";
                else write(field.get(object), depth + 1);
            });
        if (auto* record = dynamic_cast<const OpenRecord*>(&object))
            for (auto& [member, value] : record->undeclared.members())
                if (open(count++, member)) write(value, depth + 1);
        text += "}";
    }
    static bool secret(const FieldType& type) {
        // Looks through lists, so a list of secrets is hidden as a whole, its length included.
        return type.kind == FieldKind::secret || (type.element && secret(*type.element));
    }
    bool open(int index, std::string_view name = {}) {
        if (text.size() > 8000) return false;
        if (index) text += ", ";
        if (!name.empty()) (text += name) += ": ";
        return true;
    }
};

} // namespace

Value get(const Object& object, std::string_view member) {
    if (const Field* field = fieldOf(object, member)) return field->get(object);
    auto* open = dynamic_cast<const OpenRecord*>(&object);
    return open ? open->undeclared[member] : Value();
}

bool set(Object& object, std::string_view member, const Value& value) {
    // A described member wins, so its name can't land among the undeclared ones here.
    if (const Field* field = fieldOf(object, member)) {
        field->set(object, value);
        return true;
    }
    auto* open = dynamic_cast<OpenRecord*>(&object);
    if (open) open->undeclared.set(member, value);
    return open;
}

void fill(Object& object, const Value& from) {
    // An open record keeps unknown names as undeclared members. If a member refuses its value, the
    // exception leaves the earlier ones set and `filled` not called.
    for (auto& [name, value] : from.members()) set(object, name, value);
    if (Ref<Object> other = from.object())
        eachMember(*other, [&](std::string_view name, const Value& value) { set(object, name, value); });
    tellFilled(object);
}

Value toRecord(const Object& object) {
    // Just this level becomes a record; members that are objects stay objects.
    Value record = Value::record();
    eachMember(object, [&](std::string_view name, const Value& value) { record.set(name, value); });
    return record;
}

Ref<Object> copyOf(const Object& object) {
    // The caller wants a separate object, so one that would merely be shared is refused. Objects
    // of that sort further inside stay shared.
    if (!copyable(object))
        throw TypeError("a " + Value(Ref(const_cast<Object*>(&object))).typeName() + " can't be copied");
    return RecordCopier().copy(Ref(const_cast<Object*>(&object))).object();
}
Value copyOf(const Value& value) { return RecordCopier().copy(value); }

std::string logText(const Value& value) {
    LogWriter writer;
    writer.write(value);
    return writer.text;
}

Ref<Object> recordDetail::objectFrom(const Value& value, Ref<Object> (*make)()) {
    if (value.none()) return {};
    // An existing object is shared, not copied. A record is filled into a new object instead,
    // which needs a maker.
    if (Ref<Object> object = value.object()) return object;
    if (!value.isRecord() || !make) throw TypeError("a value of another kind than its member");
    Ref<Object> made = make();
    fill(*made, value);
    return made;
}
