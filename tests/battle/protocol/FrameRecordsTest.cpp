/*
 * Pins the byte layout of the records that go into a frame's sections and checks that the
 * collectors read back what they wrote. Each table row pairs a record with its expected bytes in
 * hex; roundTrip encodes the record alone, then all rows as one section, decodes that and encodes
 * the results again. A section is framed by its letter with 's' and its letter with 'e', and each
 * record begins with a one-byte code. The last tests cover texts and lists that are too long, a
 * payload that cannot be written, missing sections, unknown codes and input that is cut off.
 */
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/BattleResultVo.h"
#include "zgamenet/logicServerData/Evil.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

namespace {

// Gives two lowercase digits per byte, the high half first, so 0x2c becomes "2c" and a length in
// digits is twice the length in bytes.
std::string hex(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t byte : bytes) {
        constexpr char digits[] = "0123456789abcdef";
        text += {digits[byte >> 4], digits[byte & 15]};
    }
    return text;
}
// Lets text such as the section marks go through the same conversion; it only views the characters
// as bytes and copies nothing.
std::string hex(std::string_view text) { return hex({reinterpret_cast<const uint8_t*>(text.data()), text.size()}); }

Ref<ByteArray> frame() {
    auto bytes = make<ByteArray>();
    // Has to be set before anything is written: the expected bytes below are little endian, so 258
    // stands there as 0201.
    bytes->setEndian(Endian::little);
    return bytes;
}
// The result starts with the record's code, which is why roundTrip puts the code before a row's
// bytes when it compares.
std::string encoded(FrameRecord& record) {
    auto bytes = frame();
    record.encode(*bytes);
    return hex(bytes->view());
}

struct Row {
    Ref<FrameRecord> record;
    std::string bytes; // behind the code; blanks for the reader's eyes
};

/// Writes all rows into one section and reads them back: each record must begin where the one before ends.
template <class Collector, class Base>
void roundTrip(char letter, const std::vector<Row>& rows, void (Collector::*add)(const Ref<Base>&)) {
    // The same collector is used for both encodes below, so that the second one shows whether the
    // first emptied it.
    Collector collector;
    // Grows row by row into the bytes of the whole section; the closing mark is added only in the
    // comparison.
    std::string expected = hex(std::string{letter, 's'});
    std::vector<std::string> parts;
    for (const Row& row : rows) {
        (collector.*add)(row.record.as<Base>());
        // The code takes one byte, so the type is narrowed to a char. It comes from the record
        // itself, which means the tables check what follows a code but not its value.
        std::string bytes = hex(std::string(1, static_cast<char>(row.record->type))) + row.bytes;
        std::erase(bytes, ' ');
        // Each record is checked alone before the section is, so a wrong layout is reported with
        // its code and not just as a difference somewhere in one long string.
        EXPECT_EQ(encoded(*row.record), bytes) << "code " << row.record->type;
        expected += bytes;
        parts.push_back(bytes);
    }
    auto ba = frame();
    collector.encode(*ba);
    EXPECT_EQ(hex(ba->view()), expected + hex(std::string{letter, 'e'}));

    // Encoding left the position at the end; decoding reads from the position, so it has to go
    // back to the start.
    ba->setPosition(0);
    size_t next = 0;
    Collector::decode(*ba, [&](const Ref<Base>& record) {
        // Guards rows[next] against a decoder that reports too many records. It leaves only this
        // lambda, so decoding itself goes on.
        ASSERT_LT(next, rows.size());
        const FrameRecord &got = *record, &sent = *rows[next].record;
        EXPECT_EQ(got.type, sent.type);
        // Both are references to a polymorphic base, so typeid gives the class of the object
        // behind them: a decoder that made a plain base record with the right code would fail
        // here.
        EXPECT_EQ(typeid(got), typeid(sent)) << "code " << sent.type;
        // Encoding the decoded record again compares all fields that are written, without the
        // classes needing a comparison of their own.
        EXPECT_EQ(encoded(*record), parts[next]) << "code " << record->type;
        ++next;
    });
    // Without this count a decoder that stopped early would pass, as the checks above run only for
    // records it reports.
    EXPECT_EQ(next, rows.size());
    // The closing mark must be consumed too, or whatever follows in the frame would be read from
    // the wrong place.
    EXPECT_EQ(ba->bytesAvailable(), 0);

    auto empty = frame();
    collector.encode(*empty); // all records are gone
    EXPECT_EQ(empty->toString(), (std::string{letter, 's', letter, 'e'}));
}

// Single-precision floats as they stand in the frame, lowest byte first: 1 is 0x3f800000 and so
// becomes 0000803f.
const std::string one = "0000803f", two = "00000040", half = "0000003f";

// Fills the counters by hand to match the lists: lens is 2 for the two entries of ss, lensk is 3
// for the three roles.
Ref<ChangeType> changeWithRoles() {
    auto change = make<ChangeType>();
    change->bid = 258;
    for (int32_t id : {1, 2, 3}) {
        auto role = make<CharacterRole>();
        role->r = id;
        role->ss = {7, 8};
        role->lens = 2;
        change->sks.push(role);
    }
    change->lensk = 3;
    return change;
}
/// A message part's own bytes, in the frame's order.
template <class T>
std::string partBytes(const Ref<T>& part) {
    // Parts carry no code, unlike records, so the result can be put into a row's expected bytes as
    // it is.
    auto bytes = frame();
    part->encode(*bytes);
    return hex(bytes->view());
}

} // namespace

TEST(FrameRecords, HudRecordsSurviveARoundTrip) {
    auto result = make<BattleResultVo>();
    result->bid = "70000";
    result->killCount = 300;
    result->modeName = "m";
    // Taken from the encoder itself, so the rows that use it check how often and where a result is
    // written, not the layout inside it.
    const std::string results = partBytes(result);
    // The factor 2 is for the two hex digits of a byte: the part must take 56 bytes. This is the
    // only check on its layout here, since the row for ChangeTypeData also takes its expected
    // bytes from the encoder.
    ASSERT_EQ(partBytes(changeWithRoles()).size(), 2 * 56);

    // To read a row: numbers are little endian in the width of their field, so -2 in two bytes is
    // feff and 70000 (0x11170) in four is 70110100. A text has its length in bytes, not
    // characters, in two bytes before it, so "甲" is 0300 e794b2 and an empty text 0000. A list
    // starts with a count of one byte. Records without fields consist of their code alone and have
    // an empty string here.
    roundTrip<QMUIDataCollector>(
        'u',
        {{make<UpdateHpData>(100, 50, 258, -2, true), "6400 3200 0201 feff 01"},
         {make<ShowAmmoWeaponData>(801, 802, 803, 802), "2103 2203 2303 2203"},
         {make<UpdateBulletsData>(30, 90), "1e00 5a00"},
         {make<ShowEndAnimData>(BattleResultVo::LOSE), "02"},
         {make<ShowSwapPkTipData>(1), "01"},
         {make<SetBattleUIVisibleData>(true), "01"},
         {make<DisposeStatisticsData>(), ""},
         {make<ShowCountDownData>(2, 0.5), "02" + half},
         {make<ChangeToData>(3), "03"},
         {make<ShowStatisticsData>("", "甲", 7), "0000 0300e794b2 0700"},
         {make<CollideWallData>(), ""},
         {make<JumpToWallData>(), ""},
         {make<AddEvilSkillData>("jet", 15), "03006a6574 0f"},
         {make<EvilSkillCoolDownData>(2), two},
         {make<AppendKillTextData>("a", 1, "b", 2, "c", "d", 5), "010061 01 010062 02 010063 010064 05"},
         {make<UpdateScoreBoardData>(1, 2, 70000), "0100 0200 70110100"},
         {make<AddBattleEndTipData>("t"), "010074"},
         {make<ShowScoreBoardData>(1, "50", "m"), "01 02003530 01006d"},
         {make<ShowAceData>(true, false), "01 00"},
         {make<ShowChallengeRecordData>(300, 299), "2c01 2b01"},
         {make<ShowEnemyData>(true), "01"},
         {make<UpdateSurvivalScoreData>(9), "09"},
         {make<ShowRebornTipData>(), ""},
         {make<DisposeRebornTipData>(), ""},
         {make<ShowLevelUpViewData>(1, 2, 3, 4, 5), "0102030405"},
         {make<DisposeLevelUpViewData>(), ""},
         {make<ShowKillIconData>(3, true), "03 01 01"},
         {make<UpdateMoneyData>(40000), "409c0000"},
         {make<UpdateLevelData>(4), "04"},
         {make<EvilCountDown2Data>(), ""},
         {make<UpdateChatViewData>("k"), "01006b 0000"},
         {make<UpdateEvilBoxData>(List<Ref<EvilBoxMark>>{make<EvilBoxMark>(-1, 300, 2)}), "01 ffff 2c01 02"},
         {make<EvilLastKillTimeData>(5), "05000000"},
         {make<SwapSideData>(), ""},
         {make<VanishTextTipShowData>("k"), "01006b 0000 b80b 00"},
         {make<VanishTextTipShowPicData>("p"), "010070"},
         {make<VanishTextTipShow2Data>(4), "04"},
         {make<ShowPlayersData>(), ""},
         {make<TopTextTipShowData>("k"), "01006b"},
         {make<TopTextTipCloseData>(), ""},
         {make<TacticsMapUpdateData>(1), one},
         {make<AttackSourceHideData>(), ""},
         {make<AttackSourceShowEvilData>(), ""},
         {make<AddBombWidgetData>(), ""},
         {make<UpdateBombWidgetData>(1, 3, true, false, true), one + "03 01 00 01"},
         {make<C4PlantStartData>(2, 0.5), "0200" + half},
         {make<C4PlantResetData>(), ""},
         {make<SniperSightShowData>(), ""},
         {make<SniperSightHideData>(), ""},
         {make<WeaponSightShowData>(), "ff"},
         {make<WeaponSightHideData>(), ""},
         {make<WeaponSightResetData>(0.1), "cdcccc3d"},
         {make<WeaponSightSizeData>(1), one},
         {make<WeaponSightSizeData>(2), two}, // not merged: the later one holds
         {make<WeaponSightHitColorData>(), ""},
         {make<TrainShowMainTipData>("a", "b"), "010061 010062"},
         {make<TrainShowCornerTipData>("a"), "010061"},
         {make<TrainUIData>(TrainUIData::CMD_DISPOSETABVIEW), "0a"},
         {make<TrainShowKeyData>(TrainShowKeyData::CMD_SHOWKEY, 32), "01 2000"},
         {make<TrainShowBonusData>("gb200"), "05006762323030"},
         {make<AttackSourceShowData>(2, 70000), "02 70110100"},
         {make<PveRankArrayData>(List<Ref<PveRankData>>{make<PveRankData>(1, 2, 3), make<PveRankData>(4, 70000)}),
          "02 01000000 02000000 0300 04000000 70110100 0000"},
         {make<ShowResultsData>(List<Ref<BattleResultVo>>{result, result}, 3, 4),
          "02" + results + results + "0300 0400"},
         {make<ShowResultsData>(), "00 0000 0000"},
         {make<ShowChallengeResultData>(1, 2, 3, 4, 5, 6), "01 02 03 0400 0500 0600"},
         {make<BattleUIData>(BattleUIData::CMD_CHATCLOSE), "03"},
         {make<PlayerRankViewData>(1, 2), "0100 0200"},
         {make<RaceEliminateData>(70000), "70110100"},
         {make<ShowFlashData>(0.5, 1, 2, 0xff8040u, "i"), half + one + two + "4080ff00 010069"},
         {make<WeaponPackageData>(3), "0300"},
         {make<RebornFreezeTimeData>(2), two},
         {make<UserDefineData>(UserDefineData::TYPE_MOBILE_SHAKE), "0100"},
         {make<FullScreenKillData>(6), "0600"},
         {make<DamagePercentageData>(0.5), half},
         {make<ChangeTypeData>(changeWithRoles()), partBytes(changeWithRoles()) + "00000041"},
         {make<HideChooseRoleData>(), ""},
         {make<ShowChangeTypeTip>(2), "02"},
         {make<ShowDamageData>(70000, 1, 2, 0.5), "70110100" + one + two + half},
         {make<ShowSkillEffectData>(2), two + "01"},
         {make<HideCountDownData>(), ""}},
        &QMUIDataCollector::addUIData);
}

TEST(FrameRecords, NetworkRecordsSurviveARoundTrip) {
    auto unit = [] { return make<ByteArray>("ne\x01"); }; // looks like the end of the section
    // Each unit() row expects 0300 before the three bytes. The reader goes by that length and does
    // not search for the closing mark, so an "ne" inside a payload cannot end the section early.
    // Integers keep their sign: -2 in four bytes is feffffff.
    roundTrip<QMNetDataCollector>('n',
                                  {{make<JoinBcChnData>(), ""},
                                   {make<TrainStartData>(), ""},
                                   {make<TrainEndData>(2), "02"},
                                   {make<ChlgBStaData>(), ""},
                                   {make<PaintingData>(unit()), "0300 6e6501"},
                                   {make<EvilPickUpBoxData>(unit()), "0300 6e6501"},
                                   {make<PvePickUpBoxData>(300), "2c01"},
                                   {make<DiscardWpData>(unit()), "0300 6e6501"},
                                   {make<PickupWpData>(unit()), "0300 6e6501"},
                                   {make<DiscardBloodData>(unit()), "0300 6e6501"},
                                   {make<PveSupplyData>(3, 4), "03 04"},
                                   {make<ChlgEndData>(), ""},
                                   {make<BulletHitData>(unit()), "0300 6e6501"},
                                   {make<BtlChgWpData>(unit()), "0300 6e6501"},
                                   {make<BtlChgPkgData>(unit()), "0300 6e6501"},
                                   {make<PickUpBloodData>(unit()), "0300 6e6501"},
                                   {make<EvilJetData>(unit()), "0300 6e6501"},
                                   {make<FireInTheHoleData>(unit()), "0300 6e6501"},
                                   {make<C4RequestData>(unit()), "0300 6e6501"},
                                   {make<BroadcastSUData>(), "0000"},
                                   {make<RuntimeCollectData>("{}"), "02007b7d"},
                                   {make<HeadShotedData>(), ""},
                                   {make<BroadcastRPCData>(unit()), "0300 6e6501"},
                                   {make<UseSkillData>(70000), "70110100"},
                                   {make<PickUpBoxData>(-2), "feffffff"},
                                   {make<ChooseRoleData>(1001, 2), "e9030000 02"}},
                                  &QMNetDataCollector::addNetData);
}

TEST(FrameRecords, StatusRecordsSurviveARoundTrip) {
    auto player = make<PlayerStatusData>();
    player->bid = 70000;
    player->hp = 100;
    player->x = 1, player->y = 2, player->z = 0.5;
    player->rotateX = 2, player->rotateZ = 1, player->modelRotationZ = 0.5;
    player->rttToServer = 300;
    player->characterType = 1;
    player->isFiring = player->foe = true;
    player->evilAbilityLevel = 2, player->sueBattleCnt = 3, player->sueDayCnt = 4;
    player->playerRecount = make<PlayerRecordData>();
    player->playerRecount->totalDeadCnt = 1;
    player->playerRecount->totalKillCnt = 2;
    player->playerRecount->score = 70000;
    player->playerRecount->gold = 3;
    auto hit = make<DamageOrKillData>();
    hit->hp = 40, hit->name = "x", hit->level = 5, hit->killed = true;
    player->playerRecount->damageOrKillRec = {hit};
    auto players = make<PlayerStatusArrayData>();
    // The second player keeps its defaults and has no playerRecount set, so the row also covers a
    // player without a record.
    players->players = {player, make<PlayerStatusData>()};
    // After the six floats come 300 as 2c01 and seven single bytes, then the record: deaths 0100,
    // kills 0200, score 70110100, gold 03000000. One hit follows its count 01: hp 2800, name
    // 010078, level 0500, killed 01. The last 01 belongs to the player again. Without the hit that
    // makes 4 + 2 + 24 + 2 + 7 + 12 + 1 + 1 = 53 bytes, which is the run of zeros expected for the
    // default player.
    const std::string first = "70110100 6400" + one + two + half + two + one + half +
                              "2c01 01 00 01 00 02 03 04 0100 0200 70110100 03000000 01 2800 010078 0500 01 01";
    auto monsters = make<MonsterStatusArrayData>();
    monsters->monsters.push(make<MonsterStatusData>(5, 1, 2, 0.5));
    // Only six of the transform's twelve values are given; the others are written as zeros, which
    // is what the long run of zero in the camera's row stands for.
    auto camera = make<CameraStatusData>(1, 1, 2, 0.5, 70000, FrameForm::Transform{1, 0, 0, 0, 0, 2}, 1280, 720, 1);
    // Eight digits are four bytes, the width of one float.
    const std::string zero(8, '0');

    // Ids that are texts in ModeStatusData are written as numbers of four bytes, so "70000"
    // becomes 70110100, and a default record still writes a zero id and a zero count. The same
    // size has two widths: 1280 is 00050000 in CameraStatusData but 0005 in CameraResChgData.
    roundTrip<QMStatusDataCollector>(
        's',
        {{make<AddOtherPlayerData>("x", 70000), "010078 70110100"},
         {make<RemoveOtherPlayerData>("x"), "010078"},
         {make<SessionConnectToData>("x"), "010078"},
         {make<SessionQuitData>(), ""},
         {players, "02" + first + std::string(2 * 53, '0')},
         {make<ModeStatusData>("70000", List<std::string>{"2", "3"}), "70110100 02 02000000 03000000"},
         {make<ModeStatusData>(), "00000000 00"},
         {make<LocalPveAbilityData>(1, 2, 3, 4, 5), "0102030405"},
         {camera, "01" + one + two + half + "70110100" + one + zero + zero + zero + zero + two + zero + zero + zero +
                      zero + zero + zero + "00050000 d0020000" + one},
         {make<BombStatusData>(3, 1, 2, 0.5, 9, 1, 2, 3, -1, -2, -3),
          "03" + one + two + half + "09000000 0100 0200 0300 ffff feff fdff"},
         {make<RobotBattleOverData>(), ""},
         {monsters, "01 05000000" + one + two + half},
         {make<UpdateRealMoneyData>(2), two},
         {make<CameraChgData>(2), "02"},
         {make<CameraResChgData>(1, 1280, 720), "01 0005 d002"},
         {make<DebugTextData>("x"), "010078"},
         {make<SetGuideData>(), ""},
         {make<TrainStepData>(12), "0c"},
         {make<BattleQuitData>(), ""},
         {make<SoundPlayData>(300, SoundPlayData::STATE_PLAY, 2147483647), "2c01 01 ffffff7f"},
         {make<SoundUpdateData>(300, 0.5, 1), "2c01" + half + one},
         {make<BattleQuitWithoutWinLooseData>(), ""}},
        &QMStatusDataCollector::addStatusData);
}

TEST(FrameRecords, WhatIsTooLongLeavesTheRestReadable) {
    QMStatusDataCollector collector;
    std::vector<std::string> ids;
    // Numbered in order, so that the ids that survive show which end of the list was cut: 300 -
    // 127 = 173 are dropped, and the first one left is 174.
    for (int id = 1; id <= 300; ++id) ids.push_back(std::to_string(id));
    collector.addStatusData(make<ModeStatusData>("1", List<std::string>::of(ids)));
    // The single "a" shifts the three-byte characters against the limit of 65535 bytes. 1 + 3 *
    // 21844 = 65533 still fits and the next character would end at 65536, so the cut must fall at
    // 65533 to leave no broken character.
    std::string line = "a";
    while (line.size() < 70000) line += "甲";
    collector.addStatusData(make<DebugTextData>(line));
    auto ba = frame();
    collector.encode(*ba);
    ba->setPosition(0);

    std::vector<Ref<StatusData>> read;
    // The text comes behind the shortened list, so reading it correctly shows that the list's
    // count matches the ids really written.
    QMStatusDataCollector::decode(*ba, [&](const Ref<StatusData>& record) { read.push_back(record); });
    ASSERT_EQ(read.size(), 2);
    auto aces = read[0].as<ModeStatusData>()->curGrayAceBIds;
    ASSERT_EQ(aces.size(), 127);
    EXPECT_EQ(aces.at(0), "174"); // the latest
    EXPECT_EQ(aces.at(126), "300");
    EXPECT_EQ(read[1].as<DebugTextData>()->txt, line.substr(0, 65533));
}

TEST(FrameRecords, WhatCannotBeWrittenSpoilsOneFrameOnly) {
    QMNetDataCollector collector;
    // One byte more than a length of two bytes can express. Unlike a text, which is cut, a payload
    // that does not fit makes encode throw.
    collector.addNetData(make<BulletHitData>(make<ByteArray>(std::string(65536, 'x'))));
    collector.addNetData(make<ChlgEndData>());
    EXPECT_THROW(collector.encode(*frame()), RangeError);
    auto next = frame();
    collector.encode(*next);
    // The record queued behind the broken one is not lost: it comes out in the next frame, while
    // the broken one is gone and cannot spoil that frame as well.
    EXPECT_EQ(next->toString(), std::string("ns") + static_cast<char>(NetData::TYPE_CHLGEND) + "ne");
}

TEST(FrameRecords, AbsentSectionsAndUnknownCodes) {
    std::vector<int> codes;
    auto note = [&](const Ref<NetData>& record) { codes.push_back(record->type); };
    // Holds a well-formed section, but with another letter.
    auto bytes = make<ByteArray>("usue");
    QMNetDataCollector::decode(*bytes, note);
    EXPECT_EQ(bytes->position(), 0); // another section's
    // Too short for an opening mark. This counts as an absent section and not as an error.
    QMNetDataCollector::decode(*make<ByteArray>("n"), note);
    EXPECT_THAT(codes, ElementsAre());

    // The codes are 15, 99 and 2. The unknown 99 is still reported, as a record without any bytes
    // of its own, so the 2 behind it is read as the next code.
    QMNetDataCollector::decode(*make<ByteArray>("ns\x0f\x63\x02ne"), note);
    EXPECT_THAT(codes, ElementsAre(NetData::TYPE_EVILCRAZY, 99, NetData::TYPE_JOINBCCHN));
    // The opening mark was there, so running out of bytes before the closing mark is an error,
    // unlike the absent sections above.
    EXPECT_THROW(QMNetDataCollector::decode(*make<ByteArray>("ns\x02"), note), RangeError); // cut off
}
