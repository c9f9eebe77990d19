/*
 * Pins down the byte layout of battle messages and requests against given hex, and checks that
 * reading gives the same message back. A row holds a message type, its fields as JSON and the
 * expected bytes; coded builds and encodes the message, and hex and fromHex bring both sides to
 * one notation. The message rows also serve for the way through CompressUtil and for cut-off
 * input. The later tests look at number formats, single hits, unset parts and counts out of range.
 */
#include "zgamenet/logicServerData/CompressUtil.h"

#include "platform/data/Json.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Root.h"

#include <gtest/gtest.h>

#include <set>

using namespace qm;

namespace {

std::string hex(const ByteArray& bytes) {
    std::string text;
    for (uint8_t byte : bytes.view()) {
        // High half first, in capitals and without blanks, so two texts are equal exactly when the
        // bytes are.
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}
Ref<ByteArray> fromHex(std::string_view text) {
    auto bytes = make<ByteArray>();
    // The index moves inside the loop, by one for a blank and by two for a byte, so blanks may
    // stand between bytes but not within one.
    for (size_t i = 0; i < text.size();) {
        if (text[i] == ' ') {
            ++i;
            continue;
        }
        bytes->writeInt8(std::stoi(std::string(text.substr(i, 2)), nullptr, 16));
        i += 2;
    }
    return bytes;
}

/// A message with these fields; what is left out keeps its initial value.
template <class T>
Ref<T> with(std::string_view fields) {
    auto message = make<T>();
    fill(*message, json::parse(fields));
    return message;
}

struct Coded {
    Value message;
    Ref<ByteArray> bytes;
};
template <class T>
Coded coded(const char* fields) {
    Ref<T> message = with<T>(fields);
    // Classes offer one of two forms. Where encode takes no argument, its result is used as it is;
    // otherwise it writes into an array that is handed over, and the id must be put in front
    // first, or nothing could tell which message follows.
    if constexpr (requires { message->encode(); }) {
        return {message, message->encode()};
    } else {
        auto bytes = make<ByteArray>();
        bytes->writeInt8(T::protocol);
        message->encode(*bytes);
        return {message, bytes};
    }
}

// code points to one instance of the coded template, which lets rows for different message types
// share one table.
struct Row {
    Coded (*code)(const char* fields);
    const char* fields;
    const char* bytes;
};

// The hex follows the order of the encoding, not that of the JSON. BulletHit reads as id 01, fID 7
// in four bytes, 00 for no hits and cnt 5 in three bytes. Negative values are two's complement, so
// z -3 becomes FFFD. Most texts have their length in two bytes in front: "ab-1" is 0004 61622D31.
// A dx of 0.6 is 3C02, which means 60 with two decimals. The second BattleBeginState row shows the
// zeros written for parts that are not set.
constexpr Row messages[] = {
    {coded<BulletHit>, R"({"fID":7,"hPR":[],"cnt":5})", "01 00000007 00 000005"},
    {coded<BattleChangeWeaponReB>, R"({"bid":7,"pk":2,"wp":901,"cnt":5})", "02 00000007 02 0385 000005"},
    {coded<DiscardWeaponRe>,
     R"({"bID":7,"id":3,"wId":901,"x":-1,"y":2,"z":3,"flag":1,"tarId":4,"tarWId":315,"curBlts":30,"clpBlts":90,"cnt":5})",
     "03 00000007 0003 0385 FFFF 0002 0003 01 0004 013B 001E 005A 0000 000005"},
    {coded<PickUpWeaponRe>, R"({"bID":7,"id":3,"wId":901,"curBlts":30,"clpBlts":90,"curgls":1,"cnt":5})",
     "04 00000007 0003 0385 001E 005A 0001 000005"},
    {coded<DiscardedWeaponsSync>, R"({"len":1,"ds":[{"id":3,"wId":901,"x":1,"y":2,"z":-3}],"cnt":5})",
     "05 01 0003 0385 0001 0002 FFFD 000005"},
    {coded<FireInTheHoleReB>, R"({"bid":7,"x":1,"y":2,"z":3,"dx":0.6,"dy":0.8,"dz":0,"v":200,"wp":801,"cnt":5})",
     "06 00000007 0001 0002 0003 3C02 5002 0000 C8 0321 000005"},
    {coded<C4Sync>, R"({"hlbID":7,"state":3,"x":1,"y":2,"z":3,"cnt":5})", "07 00000007 03 0001 0002 0003 000005"},
    {coded<PlayerReborn>,
     R"({"bid":7,"hp":100,"amr":50,"x":1,"y":2,"z":-3,"r":90,"sd":2,"pk":2,"wp":901,"lc":7,"cnt":5,"cd":1.5})",
     "08 00000007 0064 0032 0001 0002 FFFD 005A 0002 0007 0002 0385 000005 0F01"},
    {coded<PaintingRe>, R"({"bID":7,"id":3,"lId":4,"x":1,"y":2,"z":3,"w":0,"xx":5,"yy":6,"zz":7,"ww":9,"cnt":8})",
     "09 00000007 00000003 0004 0001 0002 0003 0000 0005 0006 0007 0009 0008"},
    {coded<RoundOver>, R"({"wwin":"2","cnt":5,"t1wn":1,"t2wn":2})", "0A 02 000005 0001 0002"},
    {coded<ChangeSide>, R"({"cnt":7})", "0B 000007"},
    {coded<DscardLkSync>, R"({"len":2,"ds":[3,-4],"cnt":5})", "0C 02 0003 FFFC 000005"},
    {coded<BattleSueBro>, R"({"ac":{"aid":"ab-1"},"r":"k","f":1})", "0D 0004 61622D31 0001 6B 01"},
    {coded<BattleSueRe>, R"({"ac":{"aid":"ab-1"},"res":1})", "0E 0004 61622D31 01"},
    {coded<BattleBeginState>,
     R"({"fm":{"bgnT":1,"t1kc":2,"t2kc":3,"t1wn":4,"t2wn":5},"bST":2,"len":1,
         "ps":[{"bid":7,"lrt":1.5,"hp":100,"x":1,"y":2,"z":-3,"ct":1,"bcId":2501,"kcnt":3,"dcnt":4,"wp":901,"lc":7}],
         "cta":5,"dsLen":1,"ds":[{"id":3,"wId":901,"x":1,"y":2,"z":-3}],"bcc":3,"dcc":9,"cST":4})",
     "0F 3FF0000000000000 0002 0003 04 05 4000000000000000"
     "01 00000007 3FC00000 0064 0001 0002 FFFD 01 09C5 0003 0004 0385 07"
     "000005 01 0003 0385 0001 0002 FFFD 03 09 4010000000000000"},
    {coded<BattleBeginState>, R"({"fm":{},"bST":0,"ps":[],"ds":[],"cST":0})",
     "0F 0000000000000000 0000 0000 00 00 0000000000000000 00 000000 00 00 00 0000000000000000"},
    {coded<BattleOver>,
     R"({"wwin":"1","lastk":{"n":"a"},"mvp":{"sid":2,"n":"b"},"ace":{},"cnt":5,"pbrs":[
         {"bid":7,"nm":{"n":"a"},"tm":2,"kcnt":3,"dcnt":4,"exp":100,"expA":5,"expAT":1,"top":1,"yxb":50,"yxsc":1.5,
          "zdls":6,"ds":1,"ls":2,"bt":3,"sc4":1,"rc4":2,"bc4":3,
          "lrt":{"preS":100,"gaiS":-5,"maxS":105,"rank":9,"ac":{"pf":3,"aid":"x"}},
          "vipQuality":1,"vipLevel":2,"teamname":"t","vipexp":3,"cardexp":4,"vipyxb":5,"totalExp":6}]})",
     "10 0001 31 0001 0001 61 0002 0001 62 0001 0000 01"
     "00000007 0001 0001 61 02 0003 0004 00000064 0005 01 01 0032 00 3FC00000 06 0001 0002 0003 01 02 03"
     "00 01 0064 FFFB 0069 00000009 03 0001 78 00"
     "00000001 00000002 0001 74 00000003 00000004 00000005 00000006 000005"},
    {coded<PveRoundStart>, R"({"rdNo":3,"cnt":5})", "15 03 000005"},
    {coded<PveRoundOver>, R"({"pbLen":1,"pb":[{"bId":7,"score":8,"gold":9}],"cnt":5})",
     "16 01 00000007 00000008 00000009 000005"},
    {coded<DamageReward>, R"({"bid":7,"gold":9,"cnt":5})", "17 00000007 00000009 000005"},
    {coded<MonsterReborn>, R"({"len":1,"ms":[{"id":1,"type":2,"x":3,"y":4,"z":5,"hp":6}],"cnt":5})",
     "18 01 0001 0002 0003 0004 0005 0006 000005"},
    {coded<MonsterHit>, R"({"fID":1,"len":1,"hPR":[{"bid":7,"hp":50}],"cnt":5})", "19 0001 01 00000007 0032 000005"},
    {coded<PveMonsterState>,
     R"({"type":1,"rdNo":2,"mfLen":1,"mf":[{"id":1,"type":2,"hp":3}],"pbLen":1,"pb":[{"bId":7,"score":8,"gold":9}],
         "cta":5})",
     "1A 01 02 01 0001 0002 0003 01 00000007 00000008 00000009 000005"},
    {coded<PveSupplyRe>, R"({"bid":7,"suc":1,"gold":9,"cnt":5})", "1B 00000007 01 00000009 000005"},
    {coded<PveBoxDrop>, R"({"id":3,"type":5,"x":1,"y":2,"z":3,"cnt":5})", "1C 0003 05 0001 0002 0003 000005"},
    {coded<PvePickUpBoxRe>, R"({"bid":7,"id":3,"type":5,"cnt":5})", "1D 00000007 0003 05 000005"},
    {coded<PveBoxSync>, R"({"len":1,"pr":[{"id":3,"type":5,"x":1,"y":2,"z":3}],"cnt":5})",
     "1E 01 0003 05 0001 0002 0003 000005"},
    {coded<AttributeSync>,
     R"({"attrF":1,"pL":1,"pHps":[{"bid":7,"hp":50}],"ammoF":2,"stF":1,"stSpdV":110,"akV":120,"rlV":130,"mvF":2,
         "mvSpdV":90,"drt":-1,"bid":7,"stLv":1,"akLv":2,"rlLv":3,"mvLv":4,"cnt":5})",
     "1F 01 01 00000007 0032 02 01 006E 0078 0082 02 005A FFFF 00000007 01 02 03 04 000005"},
    {coded<PveBuyItemRe>, R"({"bid":7,"rt":2,"type":1,"cnt":5})", "20 00000007 02 01 000005"},
    {coded<BattleBoxSync>, R"({"len":1,"boxes":[{"id":3,"type":4,"x":1,"y":2,"z":3}],"cnt":5})",
     "33 01 0003 0004 0001 0002 0003 000005"},
    {coded<BattlePickUpBoxRe>, R"({"id":3})", "34 00000003"},
    {coded<ChangeType>,
     R"({"fid":8,"bid":7,"type":2,"id":3001,"hp":100,"am":50,"cnt":5,"lensk":1,
         "sks":[{"r":3001,"ia":1,"ss":[12],"lens":1}]})",
     "35 00000008 00000007 02 0BB9 0064 0032 000005 0001 00000BB9 0001 0001 000C"},
    {coded<EvilHpSync>, R"({"len":1,"hps":[{"bid":7,"hp":100}],"cnt":5})", "36 01 00000007 0064 000005"},
    {coded<WeaponAmmoFull>, R"({"cnt":5})", "37 000005"},
    {coded<EvilRoundStart>, R"({"cnt":5})", "38 000005"},
    {coded<EvilRoundOver>, R"({"wwin":1,"hwn":2,"ewn":3,"cnt":5})", "39 01 02 03 000005"},
    {coded<BattleSkillRe>, R"({"bid":7,"sid":12,"cnt":5})", "3A 00000007 0000000C 000005"},
    {coded<EvilSkillReady>, R"({"bid":7,"cnt":5})", "3B 00000007 000005"},
    {coded<EvilCrazyB>, R"({"bid":7,"cnt":5})", "3C 00000007 000005"},
    {coded<DiscardBloodRe>, R"({"id":3,"x":1,"y":2,"z":3,"cnt":5})", "3D 0003 0001 0002 0003 000005"},
    {coded<PickUpBloodRe>, R"({"bId":7,"id":3,"hp":50,"cnt":5})", "3E 00000007 0003 0032 000005"},
    {coded<BloodSync>, R"({"len":1,"bloods":[{"id":3,"x":1,"y":2,"z":3}],"cnt":5})",
     "3F 01 0003 0001 0002 0003 000005"},
    {coded<ChlgEndR>, R"({"win":0,"ib":1,"tm":600,"exp":-1,"gold":50})", "40 00 01 0258 FFFF 0032"},
    {coded<InviteToBattleRe>, R"({"from":"a","to":""})", "41 0001 61 0000"},
    {coded<PlayerRank>, R"({"rk":3,"rm":10})", "42 0003 000A"},
    {coded<CompetitionEliminateBattle>,
     R"({"bid":7,"cnt":5,"crt":{"vd":1,"gm":2,"ms":3,"cr":4,"crm":5,"cc":6,"tn":7,"cID":8}})",
     "43 00000007 000005 00000001 00000002 00000003 00000004 00000005 00000006 00000007 00000008"},
    {coded<PlayerDie>, R"({"s1":3,"s2":4,"cnt":5})", "44 0003 0004 000005"},
    {coded<PNN>, R"({"newname":"b","invitename":"a","bid":7})", "45 00000007 0001 62 0001 61"},
    {coded<CNA>, R"({"bid":7})", "46 00000007"},
    {coded<MobileShake>, R"({"n":2})", "47 0002"},
    {coded<CharacterUpgrade>, R"({"bid":7,"lv":2,"hp":100,"mhp":200})", "48 00000007 02 0064 00C8"},
    {coded<WBoxRe>, R"({"id":3})", "49 00000003"},
    {coded<CharacterHP>, R"({"bid":7,"hp":100})", "4A 00000007 0064"},
    {coded<CharacterDamageUpgrade>, R"({"lv":3})", "51 0003"},
    {coded<ChooseRoleRe>, R"({"bid":7,"id":3001,"type":2,"hp":100})", "52 00000007 00000BB9 00000064 02"},
};

// Coordinates lose their fraction towards zero: x 1.9 is 0001 and y -1.9 is FFFF. v takes one
// byte, so 255.9 becomes FF. In Painting the id 99 appears nowhere, as the request does not send
// it; BattleDiscardBox writes 0000 for the z that was left out.
constexpr Row requests[] = {
    {coded<BattleChangeWeapon>, R"({"pk":2,"wp":901})", "02 0385"},
    {coded<BattleChangePackage>, R"({"pk":2,"wp":901})", "02 0385"},
    {coded<DiscardWeapon>,
     R"({"wId":901,"nWId":-1,"x":1.9,"y":-1.9,"z":3,"curBlts":4,"clpBlts":5,"curgls":6,"doPick":2,"id":7,"lc":8,"t":9})",
     "0385 FFFF 0001 FFFF 0003 0004 0005 0006 02 0007 0008 000009"},
    {coded<PickUpWeapon>, R"({"id":3})", "0003"},
    {coded<FireInTheHole>, R"({"x":1,"y":2,"z":3,"dx":-0.7071,"dy":1,"dz":0,"v":255.9,"wp":901})",
     "0001 0002 0003 C702 0A01 0000 FF 0385"},
    {coded<BattleSkill>, R"({"id":12})", "0000000C"},
    {coded<C4Request>, R"({"hlbID":7,"state":4,"x":1,"y":2,"z":3,"t":9})", "00000007 04 0001 0002 0003 000009"},
    {coded<BattlePickUpBox>, R"({"id":3})", "00000003"},
    {coded<Painting>, R"({"id":99,"lId":4,"x":1,"y":2,"z":3,"w":8,"xx":5,"yy":6,"zz":7,"ww":9})",
     "0004 0001 0002 0003 0008 0005 0006 0007 0009"},
    {coded<BattleDiscardBox>, R"({"x":1.5,"y":2.5})", "0001 0002 0000"},
    {coded<PickUpBlood>, R"({"id":3})", "0003"},
    {coded<ChooseRole>, R"({"id":3001,"type":2})", "00000BB9 02"},
    {coded<EvilJet>, R"({"x":1,"y":2,"z":3,"dx":0.6,"dy":0.8,"dz":0,"v":100})", "0001 0002 0003 3C02 5002 0000 64"},
    {coded<EvilPickUpBox>, R"({"id":3})", "0003"},
};

} // namespace

TEST(CompressUtil, EveryBattleMessageIsWrittenAndReadByteForByte) {
    // For these ids CompressUtil::encode returns bytes; the other messages in the table come back
    // equal to what went in. The numbers are decimal while the rows are hex: 64 here is the row
    // that starts with 40.
    const std::set<int> sentAsObjects = {10, 11, 12, 13, 14, 15, 16, 21, 22, 23, 24, 25, 26,
                                         27, 28, 29, 30, 31, 32, 64, 65, 66, 67, 69, 70, 71};
    std::set<int> ids;
    for (const Row& row : messages) {
        SCOPED_TRACE(row.bytes);
        auto [message, bytes] = row.code(row.fields);
        std::string expected = hex(*fromHex(row.bytes));
        EXPECT_EQ(hex(*bytes), expected);

        int id = bytes->at(0);
        ids.insert(id);
        Value again = CompressUtil::encode(message);
        if (sentAsObjects.contains(id)) EXPECT_EQ(hex(*again.bytes()), expected);
        else EXPECT_EQ(again, message);

        // With the array switched to little endian and its position not set back, decode has to
        // bring both to what it needs; otherwise 00000007 could be read as 117440512.
        bytes->setEndian(Endian::little);
        Value read = CompressUtil::decode(bytes);
        EXPECT_EQ(read.typeName(), message.typeName());
        EXPECT_EQ(json::write(read), json::write(message));
        EXPECT_EQ(bytes->bytesAvailable(), 0u);

        // One byte short must end in an error for each message, so even the last field is read
        // against the end of the array and no half-filled message is returned.
        bytes->setLength(bytes->length() - 1);
        EXPECT_THROW(CompressUtil::decode(bytes), RangeError);
    }
    // BattleBeginState has two rows under id 0F, so distinct ids are counted, not rows.
    EXPECT_EQ(ids.size(), 54u);
}

TEST(CompressUtil, RequestBodiesCarryNoId) {
    for (const Row& row : requests) {
        SCOPED_TRACE(row.bytes);
        EXPECT_EQ(hex(*row.code(row.fields).bytes), hex(*fromHex(row.bytes)));
    }
}

TEST(CompressUtil, WhatIsNoBattleMessageComesBackAsItIs) {
    // The first bytes 00, 11 and 64 belong to no battle message. Both directions then hand the
    // array back, whatever else it holds.
    for (const char* unknown : {"00", "11 01", "64 01 02"}) {
        Value bytes = fromHex(unknown);
        EXPECT_EQ(CompressUtil::decode(bytes), bytes);
        EXPECT_EQ(CompressUtil::encode(bytes), bytes);
    }
    Value other = make<ServerTime>();
    EXPECT_EQ(CompressUtil::decode(other), other);
    EXPECT_EQ(CompressUtil::encode(other), other);
    // Without a first byte there is no id to look at, so an empty array is an error and not an
    // unknown message.
    EXPECT_THROW(CompressUtil::decode(make<ByteArray>()), RangeError);
}

// The two-byte form keeps a sign bit and seven bits of digits in the first byte and the number of
// decimals in the second. So -0.7071 becomes C7 02: the sign, 71 and two decimals, read as -0.71.
// 0.0123 becomes 12 with three decimals, while 12.34 keeps just the 12. Only seven bits fit, so
// 200 comes back as 200 - 128 = 72.
TEST(CompressUtil, NumbersInTwoAndThreeBytes) {
    struct {
        double number;
        const char* bytes;
        double read;
    } const numbers[] = {
        {0, "0000", 0},
        {0.5, "3202", 0.5},
        {-0.7071, "C702", -0.71},
        {1, "0A01", 1},
        {-1, "8A01", -1},
        {0.998, "6402", 1},
        {0.0123, "0C03", 0.012},
        {12.34, "0C00", 12},
        {99.6, "6400", 100},
        {127.4, "7F00", 127},
        {200, "4800", 72},
        {0.35, "2302", 0.35},
        {std::nan(""), "0000", 0},
        {HUGE_VAL, "0000", 0},
        {1e-300, "0000", 0},
    };
    for (auto& row : numbers) {
        SCOPED_TRACE(row.number);
        ByteArray bytes;
        CompressUtil::compressNumber(bytes, row.number);
        EXPECT_EQ(hex(bytes), row.bytes);
        bytes.setPosition(0);
        EXPECT_DOUBLE_EQ(CompressUtil::decompressNumber(bytes), row.read);
    }

    // Three bytes hold 24 bits without a sign: 16777216 is 2 to the 24th and wraps to 0, and -1
    // returns as 16777215.
    struct {
        int32_t number;
        int32_t read;
    } const counters[] = {{5, 5}, {16777215, 16777215}, {16777216, 0}, {-1, 16777215}};
    for (auto& row : counters) {
        ByteArray bytes;
        bytes.setEndian(Endian::little);
        CompressUtil::compressInt3(bytes, row.number);
        EXPECT_EQ(bytes.length(), 3u);
        bytes.setPosition(0);
        EXPECT_EQ(CompressUtil::decompressInt3(bytes), row.read);
    }
}

TEST(HitOne, PacksPartAttackAndTargetIntoOneByte) {
    auto hit = with<HitOne>(
        R"({"id":7,"hiT":"mon","hiW":"leg","sj":0.35,"wID":"FallDead","dmgHp":30,"ls":2,"hp":70,"amr":50,
            "hiTf":4096,"hiTt":4095,"gjfs":1,"s":2})");
    hit->hiP = {1.9, -2.9, 300};
    hit->hiPln = {0, -0.6, 0.8};
    ByteArray bytes;
    hit->encode(bytes);
    // After the id come hiP as three whole numbers, hiPln in the two-byte number form, sj, wID,
    // dmgHp, hp, amr and ls. hiT, hiW and gjfs then share the byte 87, and hiTf and hiTt take
    // three bytes each: 4096 is 001000, 4095 is 000FFF.
    EXPECT_EQ(hex(bytes), hex(*fromHex("00000007 0001 FFFE 012C 0000 BC02 5002 2302 FFFE 001E 0046 0032 02 87"
                                       "001000 000FFF 0002")));
    bytes.setPosition(0);
    Ref<HitOne> read = HitOne::decode(bytes);
    EXPECT_EQ(json::write(read), json::write(hit));
    // hiP is compared by itself because whole numbers are sent: 1.9 arrives as 1 and -2.9 as -2.
    EXPECT_EQ(read->hiP, (Vector3{1, -2, 300}));
    EXPECT_EQ(read->hiPln, (Vector3{0, -0.6, 0.8}));

    // A weapon is a text in the object but two bytes in the encoding. Digits are sent as their
    // number, zisha and FallDead have codes of their own at the top of the range, and a word such
    // as knife is lost and reads as "0".
    struct {
        const char* weapon;
        const char* code;
        const char* read;
    } const weapons[] = {{"zisha", "FFFF", "zisha"}, {"123", "007B", "123"}, {"knife", "0000", "0"}};
    for (auto& row : weapons) {
        auto plain = make<HitOne>();
        plain->wID = row.weapon;
        ByteArray coded;
        plain->encode(coded);
        // The weapon starts at byte 18, after 4 for the id, 6 for hiP, 6 for hiPln and 2 for sj,
        // which is 36 hex digits in.
        EXPECT_EQ(hex(coded).substr(36, 4), row.code);
        coded.setPosition(0);
        Ref<HitOne> again = HitOne::decode(coded);
        EXPECT_EQ(again->wID, row.read);
        EXPECT_EQ(again->hiT, "cha");
        EXPECT_EQ(again->hiW, "");
    }
}

TEST(BattleMessages, MissingNamesAreWrittenEmpty) {
    auto over = make<BattleOver>();
    // Nothing but cnt is filled in. Reading still finds a lastk whose n is empty, and cnt, which
    // is written last, stays readable.
    over->cnt = 5;
    Value read = CompressUtil::decode(over->encode());
    EXPECT_EQ(read.as<BattleOver>()->lastk->n, "");
    EXPECT_EQ(read.as<BattleOver>()->pbrs.size(), 0);
    EXPECT_EQ(read.as<BattleOver>()->cnt, 5);

    auto complaint = make<BattleSueBro>();
    // ac is not filled in. r follows it in the bytes, so r is read rightly only if an empty text
    // is written in its place.
    complaint->r = "k";
    EXPECT_EQ(CompressUtil::decode(complaint->encode()).as<BattleSueBro>()->r, "k");
}

TEST(BattleMessages, CountsAreSigned) {
    // More entries than a count can tell: the rest is left out, and what follows stays readable.
    auto shot = make<BulletHit>();
    shot->cnt = 5;
    // The count is one signed byte, so 200 hits are cut to 127. cnt comes after the list and would
    // be read from the middle of a hit if more were written than counted.
    for (int i = 0; i < 200; ++i) shot->hPR.push(make<HitOne>());
    auto read = CompressUtil::decode(shot->encode()).as<BulletHit>();
    EXPECT_EQ(read->hPR.size(), 127);
    EXPECT_EQ(read->cnt, 5);

    // FF is read as -1 and leaves the list empty. In RoundOver the same kind of byte is turned
    // into the text "-1".
    EXPECT_EQ(CompressUtil::decode(fromHex("05 FF 000005")).as<DiscardedWeaponsSync>()->ds.size(), 0);
    EXPECT_EQ(CompressUtil::decode(fromHex("0A FF 000005 0000 0000")).as<RoundOver>()->wwin, "-1");

    auto sync = make<PveBoxSync>();
    // len claims one entry but the list is empty, so encoding ends in an error instead of writing
    // a count that the entries do not match.
    sync->len = 1;
    EXPECT_THROW(sync->encode(), RangeError);
}
