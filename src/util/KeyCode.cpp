/*
 * Keeps the table of keys that can be bound and moves single bindings to and from bytes. init
 * fills the table, one per worker, and binding looks codes up in it, so before init each lookup
 * gives the empty binding.
 */
#include "util/KeyCode.h"

#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"

namespace qm {

namespace {
constexpr std::pair<std::string_view, std::string_view> NAMED_KEYS[] = {
    {"9", "Tab"},    {"32", "Space"}, {"20", "Caps Lock"},  {"16", "Shift"},       {"27", "Esc"},
    {"13", "Enter"}, {"220", "\\"},   {"8", "BackSpace"},   {"189", "-"},          {"187", "="},
    {"37", "←"},     {"39", "→"},     {"38", "↑"},          {"40", "↓"},           {"192", "~"},
    {"219", "["},    {"221", "]"},    {"186", ";"},         {"222", "'"},          {"188", ","},
    {"190", "."},    {"191", "/"},    {"ml", "Mouse Left"}, {"mr", "Mouse Right"},
};
}

void KeyCode::encode(ByteArray& bytes) const {
    bytes.writeUTF(code);
    bytes.writeUTF(value);
}

Ref<KeyCode> KeyCode::decode(ByteArray& bytes) {
    // Read into a local first: the order in which two arguments are evaluated is not fixed, and
    // the code must be read before the name, as encode wrote them.
    std::string code = bytes.readUTF();
    return make<KeyCode>(code, bytes.readUTF());
}

KeyCodeUtil::Statics& KeyCodeUtil::s() { return perWorker<Statics>(); }

void KeyCodeUtil::init() {
    HashMap<Ref<KeyCode>> keys;
    auto add = [&keys](std::string_view code, std::string_view name) {
        // Both views are copied into strings here, which matters for the loops below: their names
        // point at the loop variable.
        keys.push(std::string(code), make<KeyCode>(std::string(code), std::string(name)));
    };
    // Digits and capital letters have their character's number as key code.
    for (char c = '0'; c <= '9'; ++c) add(toText(int32_t(c)), {&c, 1});
    // 'A' is 65, so this adds code "65" with the name "A".
    for (char c = 'A'; c <= 'Z'; ++c) add(toText(int32_t(c)), {&c, 1});
    for (auto [code, name] : NAMED_KEYS) add(code, name);
    // Browsers keep Ctrl to themselves; the portal's own client does not.
    if (PreLoader::s().PLATFORM == PlatformConstants::P_morvane && PreLoader::s().EntryID == "0") add("17", "Ctrl");
    // The finished table replaces the old one, so a repeated init leaves no stale keys.
    s().keys = keys;
}

Ref<KeyCode> KeyCodeUtil::binding(const std::string& code) {
    Ref<KeyCode> known = s().keys.getValue(code);
    // A known key comes back as the table's own object, so changing it changes the table; an
    // unknown code gets a new empty binding.
    return known ? known : make<KeyCode>();
}

} // namespace qm
