#pragma once
#include "platform/core/Protected.h"
#include "platform/core/Secret.h"
#include "platform/core/Value.h"
#include "platform/data/ForEach.h"
#include "platform/data/Xml.h"

#include <cstddef>
#include <span>
#include <string>
#include <typeinfo>

// g++ warns of offsets in classes with bases, though it knows them.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

/// One description a class drives the object codec, the row tables, copies between workers, filling a view from its
/// skin, sorting by a property and log texts:
///
///     struct ServerTime : Record {
///         double time = 0;
///         RECORD(ServerTime, (Record), (time))
///     };
///     RECORD_TABLE(ServerTime)   // in one source file
///
/// A member is a flag, int32_t, uint32_t, double, one of the Protected holders, a text, an optional text, a Secret, a
/// Value, an Xml, a Ref of bytes or of a class, or a List of these. Names are exact; members of the bases come first.
#define RECORD(Class, BaseList, Members)                                                                   \
public:                                                                                                    \
    static const RecordTable& describe();                                                                  \
    const RecordTable* recordTable() const override { return &describe(); }                                \
    template <class Described>                                                                             \
    static consteval auto describedFields() {                                                              \
        return recordDetail::fields({PLATFORM_FOR_EACH(PLATFORM_RECORD_MEMBER, PLATFORM_UNPACK Members)}); \
    }                                                                                                      \
    using DescribedBases = recordDetail::Bases<PLATFORM_UNPACK BaseList>;

#define PLATFORM_RECORD_MEMBER(member)                                                               \
    {#member, &recordDetail::fieldType<decltype(Described::member)>, &recordDetail::self<Described>, \
     offsetof(Described, member)},

#define RECORD_TABLE(Class)                                                                                        \
    const RecordTable& Class::describe() {                                                                         \
        static constexpr auto fields = Class::describedFields<Class>();                                            \
        static constexpr auto bases = recordDetail::basesOf(Class::DescribedBases());                              \
        static constexpr RecordTable table{#Class, &typeid(Class), fields, bases, recordDetail::makerOf<Class>()}; \
        return table;                                                                                              \
    }

enum class FieldKind {
    flag,
    int32,
    uint32,
    real,
    protectedInt,
    protectedUint,
    protectedNumber,
    text,
    optionalText,
    secret,
    value,
    xml,
    bytes,
    object,
    list
};

/// How a member's C++ type reads and writes a `Value`.
struct FieldType {
    FieldKind kind;
    Value (*get)(const void* member);
    void (*set)(void* member, const Value& value);             // converts by the rules of Numbers.h
    const RecordTable& (*table)();                             // of the class behind a Ref, or none
    Ref<Object> (*make)();                                     // a new object of that class, or none
    const FieldType* element;                                  // of a list, or none
    Ref<Object> (*makeOn)(const Ref<Object>& inner) = nullptr; // a new one around another object, or none
};

struct Field {
    std::string_view name;
    const FieldType* type;
    void* (*self)(Object& owner); // the part of an object that is of the describing class
    size_t offset;

    void* at(Object& owner) const { return static_cast<char*>(self(owner)) + offset; }
    Value get(const Object& owner) const;
    void set(Object& owner, const Value& value) const;
};

struct RecordTable {
    std::string_view name;
    const std::type_info* type;
    std::span<const Field> own;
    std::span<const RecordTable& (*const)()> bases;
    Ref<Object> (*make)(); // none for a class that can't be made without arguments

    const Field* find(std::string_view member) const;
    /// All members, those of the bases first.
    template <class F>
    void each(F&& f) const {
        for (auto base : bases) base().each(f);
        for (const Field& field : own) f(field);
    }
};

/// Base of plain described classes.
struct Record : Object {
    static const RecordTable& describe();
    const RecordTable* recordTable() const override { return &describe(); }
    /// Runs once after a fill or a decode.
    virtual void filled() {}
};

/// Keeps members that its class does not declare.
struct OpenRecord : Record {
    Value undeclared;
    static const RecordTable& describe();
    const RecordTable* recordTable() const override { return &describe(); }
};

Value get(const Object& object, std::string_view member); // none for an unknown member
inline Value get(const Ref<Object>& object, std::string_view member) { return get(*object, member); }
bool set(Object& object, std::string_view member, const Value& value); // false for an unknown member
/// Takes over every member that both have, from a record or another object; unknown ones are skipped.
void fill(Object& object, const Value& from);
/// An untyped record with the same members.
Value toRecord(const Object& object);
/// A deep copy, of the same class.
Ref<Object> copyOf(const Object& object);
template <class T>
Ref<T> copyOf(const Ref<T>& object) {
    return object ? copyOf(static_cast<const Object&>(*object.object())).template as<T>() : Ref<T>();
}
/// The same for a whole graph; objects that have no description stay shared.
Value copyOf(const Value& value);
/// For developers' eyes; secrets print as "***".
std::string logText(const Value& value);

#include "platform/data/RecordDetail.h"
