#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/List.h"
#include "platform/core/Numbers.h"

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <variant>

class ValueRecord;

/// Anything that a message, a table or a notification may carry: none, flag, integer, real, text, bytes, list, ordered
/// record or object. Copies share lists, records and objects; `clone()` copies deeply. A missing member is none, never
/// an error. Integers and equal reals compare and print alike.
class Value {
public:
    enum class Kind { none, flag, integer, real, text, bytes, list, record, object };

    Value() = default;
    Value(std::nullptr_t) {}
    template <std::same_as<bool> Flag> // a pointer would turn into a plain one unasked
    Value(Flag flag) : data_(flag) {}
    template <class I>
        requires((std::is_integral_v<I> || std::is_enum_v<I>) && !std::is_same_v<I, bool>)
    Value(I number) : data_(static_cast<int64_t>(number)) {}
    Value(double number) : data_(number) {}
    Value(const char* text) : data_(std::string(text)) {}
    Value(std::string_view text) : data_(std::string(text)) {}
    Value(std::string text) : data_(std::move(text)) {}
    Value(Ref<ByteArray> bytes);
    Value(List<Value> list);
    /// Any object; an empty reference is none.
    template <class T>
    Value(const Ref<T>& object) : Value(object.object(), 0) {}
    /// An ordered record: `Value::record({{"name", "a"}, {"id", 3}})`.
    static Value record(std::initializer_list<std::pair<std::string_view, Value>> members = {});
    static Value list(std::vector<Value> items = {});

    Kind kind() const { return static_cast<Kind>(data_.index()); }
    bool none() const { return kind() == Kind::none; }
    bool isNumber() const { return kind() == Kind::integer || kind() == Kind::real; }
    bool isText() const { return kind() == Kind::text; }
    bool isList() const { return kind() == Kind::list; }
    bool isRecord() const { return kind() == Kind::record; }

    // --- As something else, by the rules of Numbers.h; none is 0, false, not-a-number, "", an absent list --------
    int32_t toInt32() const;
    uint32_t toUint32() const;
    int64_t toInt64() const;
    double toNumber() const;
    std::string toText() const;
    bool isTrue() const;
    Ref<ByteArray> bytes() const;
    List<Value> items() const;
    Ref<Object> object() const; // the bytes too
    /// The object as T; empty for another class or no object.
    template <class T>
    Ref<T> as() const {
        return object().template as<T>();
    }
    /// Exactly this class: cheap, every server message is offered to every handler.
    template <class T>
    bool is() const {
        Ref<Object> held = object();
        const Object* o = held.get();
        return o && typeid(*o) == typeid(T);
    }
    /// The alias that a record was read under, or the class name of an object; "" for all others.
    std::string typeName() const;
    void setTypeName(std::string_view alias);

    // --- Lists and records ---------------------------------------------------------------------------------------
    int size() const;          // elements or members
    Value at(int index) const; // element, or member in order; none past the end
    Value operator[](int index) const { return at(index); }
    Value operator[](std::string_view key) const;
    bool has(std::string_view key) const;
    void set(std::string_view key, Value value); // none becomes a record; a TypeError on anything else
    void remove(std::string_view key);
    std::vector<std::string> keys() const;
    /// For walks: `for (auto& [key, member] : value.members())`. Empty unless it is a record.
    std::span<const std::pair<std::string, Value>> members() const&;
    std::span<const std::pair<std::string, Value>> members() && = delete;
    void push(Value value); // none becomes a list; a TypeError on anything else

    /// Lists, records and bytes are copied, objects stay shared.
    Value clone() const;
    bool operator==(const Value& other) const; // lists, records and objects by identity
    /// The address that all handles to one list, record, object or byte array share; none for plain values.
    const void* identity() const;

private:
    Value(Object* object, int);
    std::variant<std::monostate, bool, int64_t, double, std::string, Ref<ByteArray>, List<Value>, Ref<ValueRecord>,
                 Ref<Object>>
        data_;
};

/// The members of a record, in order; found by hash once there are many.
class ValueRecord : public Object {
public:
    const Value* find(std::string_view key) const;
    void set(std::string_view key, Value value);
    void remove(std::string_view key);
    const std::vector<std::pair<std::string, Value>>& members() const { return members_; }
    std::string typeName;

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    int indexOf(std::string_view key) const;
    std::vector<std::pair<std::string, Value>> members_;
    mutable std::unordered_map<std::string, int, Hash, std::equal_to<>> index_;
};

/// Copies a whole graph: what was one list, record or object in two places is one again in the copy.
class ValueCopier {
public:
    virtual ~ValueCopier() = default;
    Value copy(const Value& value);

protected:
    /// An object stays shared unless this makes another; it tells `remember` before it copies the members.
    virtual Ref<Object> copyObject(const Ref<Object>& object) { return object; }
    void remember(const Value& original, Value copy);

private:
    std::unordered_map<const void*, std::pair<Value, Value>> done_; // originals are kept, so that none is mistaken
};
