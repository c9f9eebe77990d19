#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

class RoomSetVO;

/// A room. Its settings must be there before it is asked for its mode or coded.
class RoomVO : public BattlePart<RoomVO> {
public:
    // Kinds of fight.
    static constexpr int32_t SINGLE = 0, TEAM = 1, LADDER = 2, RACE = 3, TEAM_BATTLE = 4, CHALLENGE = 5;

    int32_t id = 0;
    int32_t hID = 0; // the hall that it is in
    bool isHost = false;
    std::string name;
    Ref<RoomSetVO> mode;
    int32_t hasPwd = 0;
    int32_t fightType = SINGLE;
    int32_t vip = 0, vipQuality = 0; // the owner's membership tier and quality
    int32_t matchType = 0;           // of a ladder match: 0 single, 1 team
    int32_t cCmp = 0, cRound = 0;    // competition and its round, from 0

    int32_t modeType() const;
    bool inEvilChannel() const;
    bool isEvil() const;

    void layout(ByteForm& form);
};

} // namespace qm
