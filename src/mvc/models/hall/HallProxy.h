#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/loop/Timer.h"

namespace qm {

class RoomVO;
struct RegCmpRe;

/// The rooms of the hall that the player is in.
class HallProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "HallProxy";
    static constexpr uint32_t MATCH_TIME = 10000;
    HallProxy();

    // --- The room list: requested every `MATCH_TIME` ms, passed on by "UPDATE_HALL_LIST" -------------------------
    void matchRoom(); // requests the list now, and from then on regularly
    void matchFrame();
    void stopMatch();
    List<Ref<RoomVO>> _matchRooms; // the last list received, sorted; null before the first

    /// Looks for a room by its id. The callback gets null if there is none.
    void joinRoomSearch(int32_t roomId, const Function<void(const Ref<RoomVO>&)>& callback);
    /// Leaves the hall, and shows the free-mode screen.
    void exitHall();
    /// Leaves the hall, if the player is in one. The caller changes the screens.
    void abandonHall();
    /// Makes a room for a battle against the computer, puts the player into it, and shows it in the hall.
    void buildAIRoomData();

    // --- Competitions --------------------------------------------------------------------------------------------
    void participateCompetition(int32_t id, int32_t r);
    void registCompetition(int32_t id, const Function<void(RegCmpRe&)>& callback);

private:
    void onRooms(const Value& message);
    void onLeft();

    Ref<Timer> _timer;
};

} // namespace qm
