#pragma once
#include "platform/data/Aliases.h"

#include <map>

namespace qm {

/// Finds members and their types by name, from the RECORD of their class. The game doesn't use it: `AutoBuild` and the
/// codecs read the `RecordTable` themselves.
struct ReflectUtil {
    using Types = std::map<std::string_view, const FieldType*>;

    static const RecordTable* getDefinitionByName(std::string_view alias) { return aliases().classOf(alias); }
    static const RecordTable* getClass(const Object& object) { return object.recordTable(); } // null without a RECORD
    static std::string_view getQName(const Object& object);

    static std::vector<std::string_view> getPropertyList(const RecordTable& type); // those of the bases first
    static Types getPropertyTypeList(const RecordTable& type);                     // types by member name
    static const FieldType* getTypeByProperty(const RecordTable& type, std::string_view name);

    /// The value at a path such as "room.mode.map" or "content.2.name", with members by name, and children and list
    /// entries by number. Null if there is none.
    static Value eval(const Value& from, std::string_view path);
};

} // namespace qm
