#pragma once
#include "platform/data/HashMap.h"

#include <string>

class ByteArray;

namespace qm {

/// A key bound to an action of the game, with the name shown for it. The empty binding stands for no key.
class KeyCode : public Object {
public:
    KeyCode() = default;
    KeyCode(std::string keyCode, std::string name) : code(std::move(keyCode)), value(std::move(name)) {}

    std::string code;  // the keyboard's number of the key ("87"), "ml" or "mr" for a mouse button
    std::string value; // "W"

    /// Two texts in the buffer's byte order.
    void encode(ByteArray& bytes) const;
    static Ref<KeyCode> decode(ByteArray& bytes);
};

/// The keys that can be bound.
struct KeyCodeUtil {
    // The sliders of the mobile settings: their ids and storage slots.
    static constexpr int32_t XAXIS_ID = 101, YAXIS_ID = 102, MUSICVOL = 103, SOUNDVOL = 104;

    struct Statics {
        HashMap<Ref<KeyCode>> keys; // by code; empty until `init`, and always in the logic worker
    };
    static Statics& s();
    static void init();
    /// The key's binding, or the empty one for a code that is not in the table.
    static Ref<KeyCode> binding(const std::string& code);
};

} // namespace qm
