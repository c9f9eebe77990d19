/*
 * Converts attribute text into a field, with the field's own type choosing the conversion.
 */
#include "mvc/vo/Attributes.h"

#include "platform/core/Text.h"

namespace qm::attributes {

void take(const std::string& text, int32_t& field) { field = toInt32(text); }
void take(const std::string& text, uint32_t& field) { field = toUint32(text); }
void take(const std::string& text, double& field) { field = toNumber(text); }
// Any nonzero number counts as true: "2" gives true, "0" false.
void take(const std::string& text, bool& field) { field = toInt32(text) != 0; }
void take(const std::string& text, std::string& field) { field = text; }
// Entries are separated by single spaces, so "a b" gives two and an entry can't contain a space.
void take(const std::string& text, List<std::string>& field) { field = List<std::string>::of(split(text, " ")); }
void take(const std::string& text, std::vector<std::string>& field) { field = split(text, " "); }

} // namespace qm::attributes
