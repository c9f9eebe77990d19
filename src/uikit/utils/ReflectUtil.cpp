/*
 * Reads names and types of members from a class's `RecordTable`, and follows paths through
 * objects, children and lists.
 */
#include "uikit/utils/ReflectUtil.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

// A registered alias goes before the class's own name. The result is empty for an object without a
// table.
std::string_view ReflectUtil::getQName(const Object& object) {
    const RecordTable* type = getClass(object);
    if (!type) return "";
    const std::string_view alias = aliases().aliasOf(*type);
    return alias.empty() ? type->name : alias;
}

std::vector<std::string_view> ReflectUtil::getPropertyList(const RecordTable& type) {
    std::vector<std::string_view> names;
    type.each([&](const Field& field) { names.push_back(field.name); });
    return names;
}

ReflectUtil::Types ReflectUtil::getPropertyTypeList(const RecordTable& type) {
    Types types;
    type.each([&](const Field& field) { types[field.name] = field.type; });
    return types;
}

const FieldType* ReflectUtil::getTypeByProperty(const RecordTable& type, std::string_view name) {
    const Field* field = type.find(name);
    return field ? field->type : nullptr;
}

Value ReflectUtil::eval(const Value& from, std::string_view path) {
    Value at = from;
    for (const std::string& step : split(path, ".")) {
        const bool isNumber = !step.empty() && step.find_first_not_of("0123456789") == std::string::npos;
        // Sprites come first because they are objects too, and a number means a child there. For
        // "content.2.name", the loop gets the member `content`, then its child at 2, then that
        // child's `name`. A step such as "2a" counts as a name.
        if (const auto box = at.as<Sprite>(); box && isNumber) at = box->at(toInt32(step));
        else if (at.object()) at = get(*at.object(), step);
        else at = isNumber ? at.items().get(toInt32(step)) : at[step];
    }
    return at;
}

} // namespace qm
