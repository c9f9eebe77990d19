#pragma once
#include "platform/core/Value.h"

namespace qm {

class AmberCrestVO;

/// A line of a chat panel.
class ChatVO : public Object {
public:
    /// From a `ChatRe`, a `Chat`, or a record with their members and "tName". A kept line stays as it is.
    static Ref<ChatVO> of(const Value& said);

    int32_t status = 0; // chat type; 5 for a system line
    std::string content;

    // --- Who said it ---------------------------------------------------------------------------------------------
    std::string name, id;              // id: the account
    int32_t vipLevel = 0, quality = 0; // the game's membership
    Ref<AmberCrestVO> amberCrest;      // the messaging platform's
    bool isfb = false;                 // with the game-box client's chat on

    std::string tid, tName; // the other side of a private line
};

} // namespace qm
