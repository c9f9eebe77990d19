#pragma once
#include "platform/core/Ref.h"

#include <string>
#include <string_view>

class TextField;

namespace qm {

struct TextFieldUtil {
    /// Cuts a line to its field's width and ends it with "..."; true when it was cut.
    static bool truncateToFit(const Ref<TextField>& field);
    /// The same for several lines and the field's height.
    static bool truncateToFit2(const Ref<TextField>& field);
    /// The start of a text whose length, wide characters counted twice, reaches `length`.
    static std::string getTextByLength(std::string_view text, int length);
};

} // namespace qm
