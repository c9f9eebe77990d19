#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// What lies, hangs or ticks in a battle: bomb, boxes, paints, blood packs; and the ladder's own records (packages
// `battle/bomb`, `battle/box`, `battle/paint`, `battle/personal`, `battle/ladder`). The server's counter cnt is
// carried, never read.
namespace qm {

struct UserID;

/// Push: the bomb's new state.
struct C4Sync : BattleMessage<C4Sync, 7> {
    static constexpr int32_t PROTOCOL_C4SYNC = protocol;

    int32_t hlbID = 0; // who holds or handles it, 0 nobody
    int32_t state = 0; // 0 none, 1 held, 2 on the ground, 3 planted, 4 being defused, 5 defused, 6 exploding
    double x = NAN, y = NAN, z = NAN; // all 0: where it is
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(C4Sync, (Record), (hlbID, state, x, y, z, cnt))
};

/// Request: defusing.
struct C4Request : BattleRequest<C4Request> {
    static constexpr const char* servletName = "C4StateRqst";

    int32_t hlbID = 0; // with state 4 the player, else 0
    int32_t state = 0; // 4 starts, 3 stops, 5 is done
    double x = NAN, y = NAN, z = NAN;
    int32_t t = 0; // battle time

    void layout(ByteForm& form);
    RECORD(C4Request, (Record), (hlbID, state, x, y, z, t))
};

/// A box on the ground.
struct BattleBox : BattlePart<BattleBox> {
    int32_t id = 0;
    int32_t type = 0; // key of the box table
    int32_t x = 0, y = 0, z = 0;

    void layout(ByteForm& form);
    RECORD(BattleBox, (Record), (id, type, x, y, z))
};

/// Push: every box now lying.
struct BattleBoxSync : BattleMessage<BattleBoxSync, 51> {
    static constexpr int32_t PROTOCOL_BATTLEBOXSYNC = protocol;

    List<Ref<BattleBox>> boxes;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BattleBoxSync, (Record), (boxes, len, cnt))
};

/// Request: takes a box.
struct BattlePickUpBox : BattleRequest<BattlePickUpBox> {
    static constexpr const char* servletName = "PickUpBox";

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(BattlePickUpBox, (Record), (id))
};

/// Push: a box was taken.
struct BattlePickUpBoxRe : BattleMessage<BattlePickUpBoxRe, 52> {
    static constexpr int32_t PROTOCOL_BATTLEPICKUPBOXRE = protocol;

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(BattlePickUpBoxRe, (Record), (id))
};

/// Push: hands the player a weapon on the ground.
struct WBoxRe : BattleMessage<WBoxRe, 73> {
    static constexpr int32_t PROTOCOL_BATTLEBOXSYNC = protocol;

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(WBoxRe, (Record), (id))
};

/// Request: sprays a paint.
struct Painting : BattleRequest<Painting> {
    static constexpr const char* servletName = "DiscardLacker";

    int32_t id = 0;                         // not sent: the server gives the ids
    int32_t lId = 0;                        // spray type
    int32_t x = 0, y = 0, z = 0, w = 0;     // ray origin
    int32_t xx = 0, yy = 0, zz = 0, ww = 0; // ray direction

    void layout(ByteForm& form);
    RECORD(Painting, (Record), (id, lId, x, y, z, w, xx, yy, zz, ww))
};

/// Push: a paint was placed. Read from the current position.
struct PaintingRe : BattleMessage<PaintingRe, 9, ReadFrom::position> {
    static constexpr int32_t PROTOCOL_PAINTINGRE = protocol;

    int32_t bID = 0; // who painted
    int32_t id = 0;
    int32_t lId = 0;                        // spray type
    int32_t x = 0, y = 0, z = 0, w = 0;     // ray origin
    int32_t xx = 0, yy = 0, zz = 0, ww = 0; // ray direction
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PaintingRe, (Record), (bID, id, lId, x, y, z, w, xx, yy, zz, ww, cnt))
};

/// Push: paints to remove.
struct DscardLkSync : BattleMessage<DscardLkSync, 12> {
    static constexpr int32_t PROTOCOL_DSCARDLKSYNC = protocol;

    int32_t len = 0;
    List<int32_t> ds; // their ids
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(DscardLkSync, (Record), (len, ds, cnt))
};

/// Known to the server; nothing here acts on it.
struct ApearLkSync : Record {
    int32_t len = 0;
    List<Value> ds;
    int32_t cnt = 0;
    RECORD(ApearLkSync, (Record), (len, ds, cnt))
};

/// Request: drops a blood pack where the player died.
struct BattleDiscardBox : BattleRequest<BattleDiscardBox> {
    static constexpr const char* servletName = "PlayerDiscardBox";

    double x = NAN, y = NAN, z = NAN;

    void layout(ByteForm& form);
    RECORD(BattleDiscardBox, (Record), (x, y, z))
};

/// Push: a blood pack was dropped.
struct DiscardBloodRe : BattleMessage<DiscardBloodRe, 61> {
    static constexpr int32_t PROTOCOL_DISCARDBLOODRE = protocol;

    int32_t id = 0;
    double x = NAN, y = NAN, z = NAN;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(DiscardBloodRe, (Record), (id, x, y, z, cnt))
};

/// Request: takes a blood pack.
struct PickUpBlood : BattleRequest<PickUpBlood> {
    static constexpr const char* servletName = "PickUpBlood";

    int32_t id = 0;

    void layout(ByteForm& form);
    RECORD(PickUpBlood, (Record), (id))
};

/// Push: a blood pack was taken.
struct PickUpBloodRe : BattleMessage<PickUpBloodRe, 62> {
    static constexpr int32_t PROTOCOL_PICKUPBLOODRE = protocol;

    int32_t bId = 0; // by whom
    int32_t id = 0;
    int32_t hp = 0; // that player's hit points afterwards
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PickUpBloodRe, (Record), (bId, id, hp, cnt))
};

/// A blood pack on the ground.
struct Blood : BattlePart<Blood> {
    int32_t id = 0;
    int32_t x = 0, y = 0, z = 0;

    void layout(ByteForm& form);
    RECORD(Blood, (Record), (id, x, y, z))
};

/// Push: every blood pack now lying.
struct BloodSync : BattleMessage<BloodSync, 63> {
    static constexpr int32_t PROTOCOL_BLOODSYNC = protocol;

    List<Ref<Blood>> bloods;
    int32_t len = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BloodSync, (Record), (bloods, len, cnt))
};

/// Push: both sides of a ladder battle swap.
struct ChangeSide : BattleMessage<ChangeSide, 11> {
    static constexpr int32_t PROTOCOL_CHANGESIDE = protocol;

    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(ChangeSide, (Record), (cnt))
};

/// A player's result in a ladder battle.
struct LadderResult : BattlePart<LadderResult> {
    int32_t preS = 0; // ladder points before
    int32_t gaiS = 0; // their change
    int32_t maxS = 0; // highest ladder points
    int32_t rank = 0;
    Ref<UserID> ac;

    void layout(ByteForm& form);
    RECORD(LadderResult, (Record), (preS, gaiS, maxS, rank, ac))
};

} // namespace qm
