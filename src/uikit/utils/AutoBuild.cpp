/*
 * Connects the named objects of a skin with the fields of a component and logs what doesn't match.
 * `buildAll` collects the interactive objects, and `fill` stores each in its field and prepares
 * text fields. Object fields that got no child are reported at the end.
 */
#include "uikit/utils/AutoBuild.h"

#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseObject.h"
#include "uikit/manager/FontsManager.h"
#include "uikit/utils/SearchUtil.h"

#include <set>

namespace qm {

namespace {

/// The child itself, or a component around it.
Ref<Object> memberOn(const Ref<DisplayObject>& child, const FieldType& type) {
    return type.makeOn ? type.makeOn(child) : child;
}

void fill(BaseObject& target, const Field& field, const Ref<DisplayObject>& child) {
    const Ref<Object> member = memberOn(child, *field.type);
    field.set(target, member);
    if (auto component = member.as<BaseObject>()) component->parentObject = Ref(&target);
    if (auto text = member.as<TextField>()) {
        FontsManager::setStrictSized(text);
        // Has to follow `setStrictSized`, which turns the mouse off for every field.
        text->pointer = text->editable(); // only input fields react to the mouse
        text->setText("");
    }
}

} // namespace

void AutoBuild::buildAll(BaseObject& target, int buildChildren) {
    const RecordTable* table = target.recordTable();
    if (!table || !target.content) return;
    // With `buildChildren` at 1, only the content and its direct children are looked at.
    const auto children = SearchUtil::findChildrenByClass(
        target.content, [](const DisplayObject& o) { return o.isInteractive(); }, buildChildren);

    std::set<std::string_view> filled;
    for (auto& child : children) {
        const Field* field = child->name.empty() ? nullptr : table->find(child->name);
        if (!field || field->type->kind != FieldKind::object) continue;
        // Noted before `fill`, so that a child of the wrong kind isn't also reported as absent.
        filled.insert(field->name);
        // A child of the wrong kind costs only its own field, and the loop goes on with the
        // others.
        try {
            fill(target, *field, child);
        } catch (const TypeError&) {
            Log::warning(std::string(table->name) + ": the skin's child " + child->name + " is of another kind");
        }
    }

    // `mayLack` holds field names separated by spaces, for which no warning is wanted.
    const auto optional = split(target.mayLack, " ");
    table->each([&](const Field& field) {
        const bool wanted = field.type->kind == FieldKind::object && !filled.contains(field.name);
        if (wanted && std::find(optional.begin(), optional.end(), field.name) == optional.end())
            Log::warning(std::string(table->name) + ": the skin has no child " + std::string(field.name));
    });
}

} // namespace qm
