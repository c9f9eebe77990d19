#pragma once
#include "platform/core/Value.h"

#include <string>
#include <string_view>
#include <unordered_map>

namespace qm {

/// Every text that the player sees, by key. The logic worker has a table of its own, without the activity texts.
class LanManager {
public:
    static LanManager& instance();

    /// The first "#" becomes the value; any other stays. A missing key shows itself.
    std::string getText(std::string_view key, std::string_view value = "") const;
    /// "{0}", "{1}" ... become the arguments, "\n" a line break. A missing key gives "".
    template <class... A>
    std::string getLang(std::string_view key, const A&... arguments) const {
        return fillSlots(key, {Value(arguments)...});
    }

    /// Whichever slots the text has: "#" takes the first value. A missing key shows itself.
    std::string fill(std::string_view key, const std::vector<Value>& values) const;

    // A record of texts by key, as the language files hold them.
    void setText(const Value& texts);    // instead of what there was
    void appendText(const Value& texts); // on top

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    const std::string* find(std::string_view key) const;
    std::string fillSlots(std::string_view key, const std::vector<Value>& arguments) const;
    std::unordered_map<std::string, std::string, Hash, std::equal_to<>> texts_;
};

/// `getText` and `getLang`, as most of the code calls them.
inline std::string text(std::string_view key, std::string_view value = "") {
    return LanManager::instance().getText(key, value);
}
template <class... A>
std::string lang(std::string_view key, const A&... arguments) {
    return LanManager::instance().getLang(key, arguments...);
}

} // namespace qm
