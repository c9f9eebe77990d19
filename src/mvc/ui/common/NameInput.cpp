#include "mvc/ui/common/NameInput.h"

#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"

#include <algorithm>

namespace qm {

void NameInput::open(TextField& field, int length) {
    field.setEditable(true);
    field.setSelectable(true);
    field.pointer = true;
    field.setMaxChars(length);
}

bool NameInput::isPlain(const std::string& name) {
    return std::ranges::all_of(toUtf16(name), [](char16_t c) {
        return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z') || (c >= u'0' && c <= u'9') || c == u'_' ||
               (c >= 0x4E00 && c <= 0x9FA5);
    });
}

} // namespace qm
