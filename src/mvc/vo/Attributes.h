#pragma once
#include "platform/data/Xml.h"

namespace qm {

namespace attributes {
void take(const std::string& text, int32_t& field);
void take(const std::string& text, uint32_t& field);
void take(const std::string& text, double& field);
void take(const std::string& text, bool& field);
void take(const std::string& text, std::string& field);
void take(const std::string& text, List<std::string>& field);
void take(const std::string& text, std::vector<std::string>& field);
} // namespace attributes

/// Takes fields from the attributes of a table's row: `read(row, "id", id, "name", name)`. What is absent reads as 0 or
/// "". Lists are parted at each blank, so an absent one holds one empty text.
template <class Field, class... More>
void read(const Xml& row, std::string_view attribute, Field& field, More&&... more) {
    attributes::take(row.attr(attribute), field);
    if constexpr (sizeof...(More) > 0) read(row, std::forward<More>(more)...);
}

} // namespace qm
