#pragma once

namespace qm {

/// What the network layer asks of the room model, `RoomProxy`.
class RoomModel {
public:
    virtual ~RoomModel() = default;
    virtual void enterBattle() = 0; // the player list becomes the battle's
    virtual void exitBattle() = 0;  // and the room's again
};

} // namespace qm
