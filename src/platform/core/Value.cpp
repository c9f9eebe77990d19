/*
 * Turns a held value into numbers, text, truth or handles, and reads or changes the list or record
 * behind it. The constructors settle the kind, and the conversions then branch on it, with a
 * default for kinds that have no rule. Lists and records sit behind shared handles, so a change
 * through one copy shows in the others. A record keeps its members in a vector and adds a hash
 * index on demand. Deep copies walk the graph by identity, which keeps shared parts shared and
 * lets cycles end.
 */
#include "platform/core/Value.h"

#include "platform/core/Text.h"

#include <cmath>
#include <cstdlib>
#include <cxxabi.h>
#include <limits>

namespace {
constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();
constexpr size_t searchedOneByOne = 12; // above, a record's members are found by hash
} // namespace

Value::Value(Ref<ByteArray> bytes) {
    if (bytes) data_ = std::move(bytes);
}
Value::Value(List<Value> list) {
    // An absent list leaves the value none, so a later push starts a new list.
    if (!list.none()) data_ = std::move(list);
}
// Sorts a handle by its exact class, so a record or byte array passed as a plain object still gets
// its own kind. A subclass of either stays an object. The int only tells this overload apart.
Value::Value(Object* object, int) {
    if (!object) return;
    if (typeid(*object) == typeid(ValueRecord)) data_ = Ref<ValueRecord>(static_cast<ValueRecord*>(object));
    else if (typeid(*object) == typeid(ByteArray)) data_ = Ref<ByteArray>(static_cast<ByteArray*>(object));
    else data_ = Ref<Object>(object);
}
Value Value::record(std::initializer_list<std::pair<std::string_view, Value>> members) {
    auto record = make<ValueRecord>();
    for (auto& [key, value] : members) record->set(key, value);
    return record;
}
Value Value::list(std::vector<Value> items) { return List<Value>::of(std::move(items)); }

// --- As something else -------------------------------------------------------------------------------------------

int32_t Value::toInt32() const {
    // Integers skip the detour through double, which is exact only up to 2^53. The cast keeps the
    // low 32 bits: 4294967297 gives 1.
    if (auto* number = std::get_if<int64_t>(&data_)) return static_cast<int32_t>(*number);
    return ::toInt32(toNumber());
}
uint32_t Value::toUint32() const { return static_cast<uint32_t>(toInt32()); }
int64_t Value::toInt64() const {
    auto* number = std::get_if<int64_t>(&data_);
    return number ? *number : ::toInt64(toNumber());
}

double Value::toNumber() const {
    switch (kind()) {
    case Kind::flag: return std::get<bool>(data_);
    case Kind::integer: return static_cast<double>(std::get<int64_t>(data_));
    case Kind::real: return std::get<double>(data_);
    case Kind::text: return ::toNumber(std::get<std::string>(data_));
    default: return notANumber;
    }
}

std::string Value::toText() const {
    switch (kind()) {
    case Kind::flag: return ::toText(std::get<bool>(data_));
    case Kind::integer: return ::toText(std::get<int64_t>(data_));
    case Kind::real: return ::toText(std::get<double>(data_));
    case Kind::text: return std::get<std::string>(data_);
    // Bytes may come from outside, so they are made valid UTF-8 before they count as text.
    case Kind::bytes: return validUtf8(bytes()->toString());
    default: return {};
    }
}

bool Value::isTrue() const {
    switch (kind()) {
    case Kind::none: return false;
    case Kind::flag: return std::get<bool>(data_);
    case Kind::integer: return std::get<int64_t>(data_) != 0;
    case Kind::real: return ::isTrue(std::get<double>(data_));
    case Kind::text: return !std::get<std::string>(data_).empty();
    // Bytes, lists, records and objects are true even when empty.
    default: return true;
    }
}

Ref<ByteArray> Value::bytes() const {
    auto* bytes = std::get_if<Ref<ByteArray>>(&data_);
    return bytes ? *bytes : nullptr;
}
List<Value> Value::items() const {
    auto* list = std::get_if<List<Value>>(&data_);
    return list ? *list : List<Value>();
}
// Lists and records give an empty reference here, although a record is an Object by class.
Ref<Object> Value::object() const {
    auto* object = std::get_if<Ref<Object>>(&data_);
    return object ? *object : Ref<Object>(bytes());
}

std::string Value::typeName() const {
    if (isRecord()) return std::get<Ref<ValueRecord>>(data_)->typeName;
    Ref<Object> held = object();
    if (!held) return {};
    const Object& exact = *held;
    // The demangled name is allocated with malloc, hence the free below. It is null on failure,
    // and the raw name serves instead.
    char* readable = abi::__cxa_demangle(typeid(exact).name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : typeid(exact).name();
    std::free(readable);
    // Cuts the namespace, so a::b::Item gives Item. A template name stays whole, because its last
    // :: may lie inside the arguments.
    size_t scope = name.find('<') == name.npos ? name.rfind("::") : name.npos;
    return scope == name.npos ? name : name.substr(scope + 2);
}
void Value::setTypeName(std::string_view alias) {
    if (none()) data_ = make<ValueRecord>();
    if (!isRecord()) throw TypeError("not a record");
    std::get<Ref<ValueRecord>>(data_)->typeName = alias;
}

// --- Lists and records -------------------------------------------------------------------------------------------

int Value::size() const {
    if (auto* list = std::get_if<List<Value>>(&data_)) return list->size();
    if (auto* record = std::get_if<Ref<ValueRecord>>(&data_)) return static_cast<int>((*record)->members().size());
    return 0;
}
Value Value::at(int index) const {
    // The size is 0 for plain values, so past this check the value is a list or a record and the
    // last line can't meet another kind.
    if (index < 0 || index >= size()) return {};
    if (auto* list = std::get_if<List<Value>>(&data_)) return list->at(index);
    return std::get<Ref<ValueRecord>>(data_)->members()[static_cast<size_t>(index)].second;
}
Value Value::operator[](std::string_view key) const {
    auto* record = std::get_if<Ref<ValueRecord>>(&data_);
    const Value* found = record ? (*record)->find(key) : nullptr;
    return found ? *found : Value();
}
bool Value::has(std::string_view key) const {
    auto* record = std::get_if<Ref<ValueRecord>>(&data_);
    return record && (*record)->find(key);
}
void Value::set(std::string_view key, Value value) {
    // Only this handle becomes a record: copies taken while it was none stay none, later copies
    // share it.
    if (none()) data_ = make<ValueRecord>();
    if (!isRecord()) throw TypeError("not a record");
    std::get<Ref<ValueRecord>>(data_)->set(key, std::move(value));
}
void Value::remove(std::string_view key) {
    if (auto* record = std::get_if<Ref<ValueRecord>>(&data_)) (*record)->remove(key);
}
std::vector<std::string> Value::keys() const {
    std::vector<std::string> keys;
    for (auto& [key, value] : members()) keys.push_back(key);
    return keys;
}
// The span points into the record's own vector, so adding or removing a member during a walk
// invalidates it.
std::span<const std::pair<std::string, Value>> Value::members() const& {
    auto* record = std::get_if<Ref<ValueRecord>>(&data_);
    if (!record) return {};
    return (*record)->members();
}
void Value::push(Value value) {
    if (none()) data_ = List<Value>::of();
    if (!isList()) throw TypeError("not a list");
    std::get<List<Value>>(data_).push(std::move(value));
}

Value Value::clone() const { return ValueCopier().copy(*this); }

bool Value::operator==(const Value& other) const {
    // Two integers compare exactly here. Only an integer and a real meet as doubles below, so 3
    // equals 3.0.
    if (kind() == other.kind()) return data_ == other.data_;
    return isNumber() && other.isNumber() && toNumber() == other.toNumber();
}

const void* Value::identity() const {
    if (auto* list = std::get_if<List<Value>>(&data_)) return list->identity();
    if (auto* record = std::get_if<Ref<ValueRecord>>(&data_)) return record->object();
    return object().object();
}

// --- The members of a record -------------------------------------------------------------------------------------

int ValueRecord::indexOf(std::string_view key) const {
    if (members_.size() <= searchedOneByOne) {
        for (size_t i = 0; i < members_.size(); ++i)
            if (members_[i].first == key) return static_cast<int>(i);
        return -1;
    }
    if (index_.empty())
        for (size_t i = 0; i < members_.size(); ++i) index_.emplace(members_[i].first, static_cast<int>(i));
    auto found = index_.find(key);
    return found == index_.end() ? -1 : found->second;
}
const Value* ValueRecord::find(std::string_view key) const {
    int index = indexOf(key);
    return index < 0 ? nullptr : &members_[static_cast<size_t>(index)].second;
}
void ValueRecord::set(std::string_view key, Value value) {
    int index = indexOf(key);
    if (index >= 0) {
        members_[static_cast<size_t>(index)].second = std::move(value);
        return;
    }
    // Must come before the member is appended, while the size is still its position. An index not
    // yet built stays empty, since a single entry would pass for a complete one.
    if (!index_.empty()) index_.emplace(key, static_cast<int>(members_.size()));
    members_.emplace_back(key, std::move(value));
}
void ValueRecord::remove(std::string_view key) {
    int index = indexOf(key);
    if (index < 0) return;
    members_.erase(members_.begin() + index);
    // Members behind the gap move down by one, so their stored positions are wrong; the next
    // search in a large record builds the index anew.
    index_.clear();
}

// --- Copies ------------------------------------------------------------------------------------------------------

void ValueCopier::remember(const Value& original, Value copy) {
    done_.emplace(original.identity(), std::pair(original, std::move(copy)));
}

// Plain values have no identity and are returned as they are. One copier serves one graph; a
// second `clone()` starts without memory of the first.
Value ValueCopier::copy(const Value& value) {
    const void* identity = value.identity();
    if (!identity) return value;
    if (auto found = done_.find(identity); found != done_.end()) return found->second.second;
    Value result;
    if (value.isList()) {
        List<Value> items = List<Value>::of();
        // Remembered while still empty, so a list that contains itself finds this copy instead of
        // recursing forever. `items` and `result` share one list, which the loop then fills.
        remember(value, result = items);
        for (const Value& item : value.items().items()) items.push(copy(item));
    } else if (value.isRecord()) {
        // Also turns the none into a record, so a record without alias or members still comes out
        // as one.
        result.setTypeName(value.typeName());
        remember(value, result);
        for (auto& [key, member] : value.members()) result.set(key, copy(member));
    } else {
        result = value.bytes() ? Value(value.bytes()->clone()) : Value(copyObject(value.object()));
        // Does nothing if `copyObject` has already remembered this object, as the first entry
        // stays.
        remember(value, result);
    }
    return result;
}
