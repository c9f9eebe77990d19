#pragma once
#include "battle/protocol/frame/FrameForm.h"

namespace qm {

/// What the battle has sent, by the only side that has a network: a record of a frame's network section.
struct NetData : FrameRecord {
    static constexpr int32_t TYPE_JOINBCCHN = 2, TYPE_TRAINSTART = 3, TYPE_TRAINEND = 4, TYPE_CHLGBSTA = 5,
                             TYPE_PAINTING = 6, TYPE_EVILPICKUPBOX = 7, TYPE_PVEPICKUPBOX = 8, TYPE_DISCARDWP = 9,
                             TYPE_PICKUPWP = 10, TYPE_DISCARDBLOOD = 11, TYPE_PVESUPPLY = 13, TYPE_CHLGEND = 14,
                             TYPE_EVILCRAZY = 15, TYPE_BULLETHIT = 16, TYPE_BTLCHGWP = 17, TYPE_BTLCHGPKG = 18,
                             TYPE_PICKUPBLOOD = 19, TYPE_EVILJET = 20, TYPE_FIREINTHEHOLE = 21, TYPE_C4REQUEST = 22,
                             TYPE_BROADCASTSU = 23, TYPE_CHGWPPACKRESULT = 24, TYPE_RUNTIMECOLLECT = 25,
                             TYPE_HEADSHOTED = 26, TYPE_BROADCASTRPC = 27, TYPE_USE_SKILL = 28, TYPE_PICKUP_BOX = 29,
                             TYPE_CHOOSE_ROLE = 30;
};

/// A request in its own byte form, or what goes to the other players.
struct ByteArrayNetData : NetData {
    Ref<ByteArray> data;
    void layout(FrameForm& form) override { form.bytes(data); }
};
template <int32_t Code>
struct BytesRecord : ByteArrayNetData {
    static constexpr int32_t code = Code;
    explicit BytesRecord(Ref<ByteArray> bytes = {}) {
        type = code;
        data = std::move(bytes);
    }
};

// --- Requests as bytes -------------------------------------------------------------------------------------------
struct PaintingData : BytesRecord<NetData::TYPE_PAINTING> { // Painting
    using BytesRecord::BytesRecord;
};
struct EvilPickUpBoxData : BytesRecord<NetData::TYPE_EVILPICKUPBOX> { // EvilPickUpBox
    using BytesRecord::BytesRecord;
};
struct DiscardWpData : BytesRecord<NetData::TYPE_DISCARDWP> { // DiscardWeapon
    using BytesRecord::BytesRecord;
};
struct PickupWpData : BytesRecord<NetData::TYPE_PICKUPWP> { // PickUpWeapon
    using BytesRecord::BytesRecord;
};
struct DiscardBloodData : BytesRecord<NetData::TYPE_DISCARDBLOOD> { // BattleDiscardBox
    using BytesRecord::BytesRecord;
};
struct BulletHitData : BytesRecord<NetData::TYPE_BULLETHIT> { // BulletHit
    using BytesRecord::BytesRecord;
};
struct BtlChgWpData : BytesRecord<NetData::TYPE_BTLCHGWP> { // BattleChangeWeapon
    using BytesRecord::BytesRecord;
};
struct BtlChgPkgData : BytesRecord<NetData::TYPE_BTLCHGPKG> { // BattleChangePackage
    using BytesRecord::BytesRecord;
};
struct PickUpBloodData : BytesRecord<NetData::TYPE_PICKUPBLOOD> { // PickUpBlood
    using BytesRecord::BytesRecord;
};
struct EvilJetData : BytesRecord<NetData::TYPE_EVILJET> { // EvilJet
    using BytesRecord::BytesRecord;
};
struct FireInTheHoleData : BytesRecord<NetData::TYPE_FIREINTHEHOLE> { // FireInTheHole
    using BytesRecord::BytesRecord;
};
struct C4RequestData : BytesRecord<NetData::TYPE_C4REQUEST> { // C4Request
    using BytesRecord::BytesRecord;
};

// --- To the other players ----------------------------------------------------------------------------------------
struct BroadcastSUData : BytesRecord<NetData::TYPE_BROADCASTSU> { // a status unit, in its send form
    using BytesRecord::BytesRecord;
};
struct BroadcastRPCData : BytesRecord<NetData::TYPE_BROADCASTRPC> { // a remote call, the same
    using BytesRecord::BytesRecord;
};
struct JoinBcChnData : NetData {
    FRAME_RECORD(JoinBcChnData, TYPE_JOINBCCHN)
};

// --- Requests that the render side makes up ----------------------------------------------------------------------
struct TrainStartData : NetData {
    FRAME_RECORD(TrainStartData, TYPE_TRAINSTART)
};
struct TrainEndData : NetData {
    FRAME_RECORD(TrainEndData, TYPE_TRAINEND, (i8, tp)) // 1 completed, 2 left before
};
struct ChlgBStaData : NetData {
    FRAME_RECORD(ChlgBStaData, TYPE_CHLGBSTA)
};
struct ChlgEndData : NetData {
    FRAME_RECORD(ChlgEndData, TYPE_CHLGEND)
};
struct PvePickUpBoxData : NetData {
    FRAME_RECORD(PvePickUpBoxData, TYPE_PVEPICKUPBOX, (i16, id))
};
/// 1 ammunition, 2 health, 3 an upgrade: 1 fire rate, 2 attack, 3 reload, 4 move speed.
struct PveSupplyData : NetData {
    FRAME_RECORD(PveSupplyData, TYPE_PVESUPPLY, (i8, spTy), (i8, abyTy))
};
struct HeadShotedData : NetData {
    FRAME_RECORD(HeadShotedData, TYPE_HEADSHOTED)
};
struct UseSkillData : NetData {
    FRAME_RECORD(UseSkillData, TYPE_USE_SKILL, (i32, id))
};
struct PickUpBoxData : NetData {
    FRAME_RECORD(PickUpBoxData, TYPE_PICKUP_BOX, (i32, id))
};
struct ChooseRoleData : NetData {
    FRAME_RECORD(ChooseRoleData, TYPE_CHOOSE_ROLE, (i32, id), (i8, tp)) // role, character type
};

/// An update document for the statistics service.
struct RuntimeCollectData : NetData {
    FRAME_RECORD(RuntimeCollectData, TYPE_RUNTIMECOLLECT, (utf, data))
};

/// All of them. A new one is named here, too.
using NetRecords =
    FrameRecords<NetData, PaintingData, EvilPickUpBoxData, DiscardWpData, PickupWpData, DiscardBloodData, BulletHitData,
                 BtlChgWpData, BtlChgPkgData, PickUpBloodData, EvilJetData, FireInTheHoleData, C4RequestData,
                 BroadcastSUData, BroadcastRPCData, JoinBcChnData, TrainStartData, TrainEndData, ChlgBStaData,
                 ChlgEndData, PvePickUpBoxData, PveSupplyData, HeadShotedData, UseSkillData, PickUpBoxData,
                 ChooseRoleData, RuntimeCollectData>;

} // namespace qm
