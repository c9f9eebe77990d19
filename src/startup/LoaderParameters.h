#pragma once
#include "platform/core/Value.h"

#include <string>
#include <string_view>

namespace qm {

/// What the portal's page hands to the client: the settings that begin with "loader.".
struct LoaderParameters {
    static Value get(std::string_view name); // none when absent, else a text
    static std::string text(std::string_view name) { return get(name).toText(); }
    static int32_t integer(std::string_view name) { return get(name).toInt32(); }
    static bool empty(std::string_view name) { return text(name).empty(); } // absent, too

    /// For addresses: "" for anything but http and https.
    static std::string address(std::string_view name) { return webAddress(name, text(name)); }
    static std::string unescapedAddress(std::string_view name) { return webAddress(name, unescaped(text(name))); }
    /// Without URL escapes; a text with a broken one stays as it is.
    static std::string unescaped(const std::string& text);

private:
    static std::string webAddress(std::string_view name, const std::string& given);
};

} // namespace qm
