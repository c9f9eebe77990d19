/*
 * Passes questions about the mode on to the room's settings, and codes the room with those
 * settings nested in it.
 */
#include "mvc/vo/room/RoomVO.h"

#include "mvc/vo/room/RoomSetVO.h"

namespace qm {

int32_t RoomVO::modeType() const { return mode->modeType; }
bool RoomVO::inEvilChannel() const { return mode->inEvilChannel(); }
bool RoomVO::isEvil() const { return mode->isEvil(); }

void RoomVO::layout(ByteForm& form) {
    form.i16(id).i8(hID).flag(isHost).utf(name).part(mode);
    // Fills the last byte's place; what is read into it is dropped.
    int32_t unused = 0;
    form.i8(hasPwd).i8(fightType).i8(vip).i8(matchType).i8(unused);
}

} // namespace qm
