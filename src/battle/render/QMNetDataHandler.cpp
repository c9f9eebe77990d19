/*
 * Carries out the network requests that the logic worker puts into a frame. `decodeAndHandle()`
 * has the section decoded and passes each record to the table `actions`, which picks a function by
 * the record's type. Requests to the server go through `post()`, data for the other players goes
 * through the relay session, and collected statistics go to `RuntimeDataCollector`. Nothing is
 * kept between frames.
 */
#include "battle/render/QMNetDataHandler.h"

#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/render/FrameActions.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

// `Request` serves only to find the servlet's name and has to be given explicitly, since it can't
// be deduced from `body`. The body is sent as it comes: encoded bytes, a record or an empty
// record.
template <class Request>
void post(const Value& body) {
    ZNetManager::instance().notifyServer(servletOf<Request>(), body);
}
/// Forwards a request that the logic worker has encoded.
template <class Request, class Data>
constexpr auto passOn = [](const Data& data) { post<Request>(data.data); };

/// The link to the relays; may be null in a battle without relays.
const Ref<ZGameSession>& session() { return ZNetManager::instance().gameSession(); }

// The parameter type of each function decides which record it handles, so the order of the rows
// doesn't matter. Two rows for the same record would not add up: the later one replaces the
// earlier. A record that is not in `NetRecords` fails to compile. The functions must have no
// captures, because `FrameActions` creates them afresh for each call.
constexpr FrameActions<NetRecords> actions(
    // --- Requests as bytes ---------------------------------------------------------------------------------------
    passOn<Painting, PaintingData>, passOn<EvilPickUpBox, EvilPickUpBoxData>, passOn<DiscardWeapon, DiscardWpData>,
    passOn<PickUpWeapon, PickupWpData>, passOn<BattleDiscardBox, DiscardBloodData>, passOn<BulletHit, BulletHitData>,
    passOn<BattleChangeWeapon, BtlChgWpData>, passOn<BattleChangePackage, BtlChgPkgData>,
    passOn<PickUpBlood, PickUpBloodData>, passOn<EvilJet, EvilJetData>, passOn<FireInTheHole, FireInTheHoleData>,
    passOn<C4Request, C4RequestData>,
    // --- Requests made here --------------------------------------------------------------------------------------
    [](const TrainStartData&) { post<NewerTrainStart>(Value::record()); },
    [](const TrainEndData& data) {
        // The record object itself is the body here, unlike the requests further down that call
        // `encode()` first.
        auto end = make<NewerTrainEnd>();
        end->tp = data.tp;
        post<NewerTrainEnd>(end);
    },
    [](const ChlgBStaData&) { post<ChlgBSta>(make<ChlgBSta>()); },
    [](const ChlgEndData&) { post<ChlgEndRequest>(make<ChlgEndRequest>()); },
    [](const PvePickUpBoxData& data) {
        auto box = make<PvePickUpBox>();
        box->id = data.id;
        post<PvePickUpBox>(box);
    },
    [](const PveSupplyData& data) {
        auto supply = make<PveSupply>();
        supply->spTy = data.spTy;
        supply->abyTy = data.abyTy;
        post<PveSupply>(supply);
    },
    [](const HeadShotedData&) { post<HeadShoted>(Value::record()); },
    [](const UseSkillData& data) {
        // `encode()` turns this request into the body, so a plain local object is enough.
        BattleSkill skill;
        skill.id = data.id;
        post<BattleSkill>(skill.encode());
    },
    [](const PickUpBoxData& data) {
        BattlePickUpBox box;
        box.id = data.id;
        post<BattlePickUpBox>(box.encode());
    },
    [](const ChooseRoleData& data) {
        ChooseRole role;
        role.id = data.id;
        // The field is called `tp` in the logic worker's record and `type` in the request.
        role.type = data.tp;
        post<ChooseRole>(role.encode());
    },
    // --- To the other players ------------------------------------------------------------------------------------
    [](const JoinBcChnData&) {
        // Without a session there is nobody to send to, and the request is dropped. The same holds
        // for the two broadcasts below.
        if (session()) session()->sendJoinBroadcastChannel();
    },
    [](const BroadcastSUData& data) {
        if (session()) session()->broadcastSU(data.data);
    },
    [](const BroadcastRPCData& data) {
        if (session()) session()->broadcastRPC(data.data);
    },
    [](const RuntimeCollectData& data) { RuntimeDataCollector::realExec(data.data); });

} // namespace

QMNetDataHandler& QMNetDataHandler::instance() { return perWorker<QMNetDataHandler>(); }

// Records whose type has no row in the table are skipped without a message, so "EvilCrazy" has to
// be caught before the table is asked. The table has 256 places, and a type outside 0 to 255 makes
// `at()` throw.
void QMNetDataHandler::decodeAndHandle(ByteArray& frame) {
    QMNetDataCollector::decode(frame, [](const Ref<NetData>& data) {
        // "EvilCrazy" has no record class, unlike the requests in the table above, and is sent without data.
        if (data->type == NetData::TYPE_EVILCRAZY) ZNetManager::instance().notifyServer("EvilCrazy");
        else actions.apply(*data);
    });
}

} // namespace qm
