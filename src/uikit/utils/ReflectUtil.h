#pragma once
#include "platform/data/Aliases.h"

#include <map>

namespace qm {

/// What the RECORD of a class says of its members, for whoever has only their names. The game doesn't use it: `AutoBuild`
/// and the codecs read the `RecordTable` themselves.
struct ReflectUtil {
    using Types = std::map<std::string_view, const FieldType*>;

    static const RecordTable* getDefinitionByName(std::string_view alias) { return aliases().classOf(alias); }
    static const RecordTable* getClass(const Object& object) { return object.recordTable(); } // none without a RECORD
    static std::string_view getQName(const Object& object);

    static std::vector<std::string_view> getPropertyList(const RecordTable& type); // those of the bases first
    static Types getPropertyTypeList(const RecordTable& type);                     // all can be read and written
    static const FieldType* getTypeByProperty(const RecordTable& type, std::string_view name);

    /// What a path such as "room.mode.map" or "content.2.name" leads to: members by name, children and entries by number.
    /// None where it leads nowhere.
    static Value eval(const Value& from, std::string_view path);
};

} // namespace qm
