/*
 * Looks parameters up as prefixed settings, so "sc" is read from "loader.sc"; broken escapes and
 * foreign addresses give a fallback instead of an exception.
 */
#include "startup/LoaderParameters.h"

#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/services/Settings.h"

namespace qm {

Value LoaderParameters::get(std::string_view name) {
    auto given = Settings::text("loader." + std::string(name));
    return given ? Value(*given) : Value();
}

std::string LoaderParameters::unescaped(const std::string& text) {
    try {
        return percentDecode(text);
    } catch (const FormatError&) { return text; }
}

std::string LoaderParameters::webAddress(std::string_view name, const std::string& given) {
    if (given.empty() || given.starts_with("http://") || given.starts_with("https://")) return given;
    Log::warning("the loader parameter \"" + std::string(name) + "\" is no web address");
    return "";
}

} // namespace qm
