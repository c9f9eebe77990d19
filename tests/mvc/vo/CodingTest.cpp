/*
 * Pins down the byte forms of players, packages, rooms and battle results. Each test fills a
 * record and hands it to expect(), which encodes it, compares the hex text, decodes those bytes
 * and encodes the result again. Weapons and maps travel as an id or a name and are looked up on
 * reading, so the fixture fills the catalogues first. Numbers are little-endian: 305, which is
 * 0x0131, appears as 3101.
 */
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Root.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

// Writes two lower-case digits for each byte, the high half first: 77 gives 4 and 13, thus "4d".
std::string hex(const ByteArray& bytes) {
    std::string text;
    for (uint8_t byte : bytes.view())
        for (int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
    return text;
}
// The reverse of hex(). The text needs an even number of digits, as it is read in pairs.
Ref<ByteArray> unhex(std::string_view text) {
    auto bytes = make<ByteArray>();
    // The byte order must match the one in coded(), or numbers of several bytes would be read back
    // to front.
    bytes->setEndian(Endian::little);
    for (size_t i = 0; i < text.size(); i += 2) bytes->writeInt8(toInt32("0x" + std::string(text.substr(i, 2))));
    // Writing leaves the position at the end; the decoder has to start at the first byte.
    bytes->setPosition(0);
    return bytes;
}
template <class T>
std::string coded(const Ref<T>& record) {
    auto bytes = make<ByteArray>();
    bytes->setEndian(Endian::little);
    record->encode(*bytes);
    return hex(*bytes);
}

/// The workers' byte forms, both ways.
class Coding : public testing::Test {
protected:
    Coding() {
        // These are the ids that package() uses. An id missing here would be read as an empty
        // slot, and the second encoding would differ from the first.
        for (int32_t id : {305, 1, 801, 803}) PropConfig::instance().weapons.push(toText(id), weapon(id));
        RoomConfig::instance().maps.push("dock", make<MapConfig>("dock"));
    }
    // Only the id is set, as that is all a package writes of its weapons.
    static Ref<WeaponVO> weapon(int32_t id) {
        auto weapon = make<WeaponVO>();
        weapon->id = id;
        return weapon;
    }

    // Checks three things: the encoded bytes, that decoding uses up all of them, and that the
    // record read gives the same bytes again. The last finds a field that is written but lost on
    // reading. The record is returned for checks that bytes cannot make, such as whether a weapon
    // is the catalogue's own.
    template <class T>
    Ref<T> expect(const Ref<T>& record, std::string_view bytes) {
        EXPECT_EQ(coded(record), bytes);
        auto source = unhex(bytes);
        Ref<T> read = T::decode(*source);
        EXPECT_EQ(source->bytesAvailable(), 0u);
        EXPECT_EQ(coded(read), bytes);
        return read;
    }

    // Four of the seven weapon slots are filled; the others are written as the id 0. The end time
    // -1 goes out as a 32-bit float, 000080bf.
    Ref<PackageVO> package() {
        auto package = make<PackageVO>();
        package->packageIndex = 2;
        package->primaryWeapon = weapon(305);
        package->secondaryWeapon = weapon(1);
        package->grenade = weapon(801);
        package->somkeBomb = weapon(803);
        package->isOpen = true;
        package->endTime = -1;
        return package;
    }
    Ref<LadderBattleVO> ladder() {
        auto ladder = make<LadderBattleVO>();
        ladder->fleeTimes = 2;
        ladder->matchType = 1;
        // Written as a 32-bit float, 40fba253. Near 1.4e12 such floats lie 131072 apart, so the
        // time read back is rounded; its bytes still agree on the second encoding.
        ladder->startTime = 1.4e12;
        ladder->killCnt = 7;
        ladder->deadCnt = 4;
        return ladder;
    }
    Ref<RoomSetVO> settings() {
        auto set = make<RoomSetVO>();
        set->modeId = 8;
        set->setModeName("Team");
        set->modeType = RoomSetVO::SURVIVE_TYPE; // as coded, whatever the name says
        set->birthTime = 5;
        set->playerNum = 16;
        set->invincibleTime = 3;
        set->winRule = "Kills";
        // Above 2147483647, the largest signed 32-bit number, so it must be written unsigned:
        // 00286bee.
        set->winTarget = 4000000000;
        set->totalTime = 600;
        // Taken from the catalogue, which the fixture's constructor has filled by then; the bytes
        // carry just the name.
        set->map = RoomConfig::instance().maps.getValue("dock");
        set->roomName = "fun";
        set->pwd = "pw";
        set->roomState = 2;
        set->ownerName = "Ann";
        set->isAdd = true;
        set->currentPlayerNum = 9;
        set->isBalanceOpen = 1;
        return set;
    }
};

} // namespace

TEST_F(Coding, Player) {
    auto player = make<PlayerVO>();
    player->address = "addr";
    player->account = "acc";
    player->platform = 3;
    player->bID = 77;
    player->name = "Ann";
    player->level = 12;
    player->realMoney = 2.5;
    player->rid = 2501;
    player->bcrid = 3001;
    // Held at 32767, the largest signed 16-bit number, and written as ff7f. Plain truncation would
    // give 70000 - 65536 = 4464.
    player->setVipIntegral(70000); // more than fits
    player->setVipAdvance(2);
    player->setVipTimeout(1.4e12);
    player->ladderPoint = 1500;
    player->ladderTop = 40;
    player->registerTime = 1.3e12;
    auto buff = make<Buff>();
    buff->dj = 2203;
    // A buff's time is a 64-bit double, 00008079efd37542, unlike the player's own times, which are
    // 32-bit floats.
    buff->et = 1.5e12;
    player->buffs = {buff};
    player->vip = make<VipVO>();
    player->vip->level = 3;
    player->vip->advance = 2;
    player->vip->hp = 10;
    player->vip->ac = 5;
    player->vip->danxia = 1;
    player->vip->paint = 4;
    expect(player, "0400616464720300616363034d0000000300416e6e0000"
                   "0c000000000000000440c509b90bff7f0200"
                   "dc052800000040fba253"
                   "019b0800008079efd37542"
                   "0103000000020000000a000000050000000100000004000000"
                   "05579753");
}

TEST_F(Coding, Package) {
    expect(package(), "023101010000002103000000002303"
                      "01000080bf");
    // Ids that the reader's catalogue lacks, and negative ones, leave the slot empty.
    auto read = PackageVO::decode(*unhex("01fbff"
                                         "e703"
                                         "0000000000000000000000000080bf"));
    EXPECT_FALSE(read->primaryWeapon);
    EXPECT_FALSE(read->secondaryWeapon);
}

TEST_F(Coding, Participant) {
    auto participant = make<PlayerBattleVO>();
    participant->status = PlayerBattleVO::INBATTLE;
    participant->team = PlayerBattleVO::CONQUEROR;
    participant->curRole = 4;
    participant->x = 1;
    participant->y = 2;
    participant->z = -3;
    participant->paintId = 2405;
    participant->invincibleTime = 3;
    participant->hujia = 35;
    participant->player = make<PlayerVO>();
    participant->player->bID = 5;
    // The two times are set to zero so that their places in the bytes below are known.
    participant->player->setVipTimeout(0);
    participant->player->registerTime = 0;
    // The key is text here but a single byte, 03, in front of the package; reading turns it back
    // into "3".
    participant->packages.push("3", package());
    participant->ladder = ladder();
    auto hat = make<BattleAdornment>();
    hat->id = 2601;
    hat->team = 2;
    participant->adornments.push("4", hat);
    participant->c4Tool = true;
    auto read = expect(participant, "0201040000803f00000040000040c065090000404000000c42"
                                    "00000000000500000000000000"
                                    "010000000000000000000000000000000000"
                                    "00000000000000000000"
                                    "000000000000"
                                    "010302310101000000210300000000230301000080bf"
                                    "0102000140fba25307000400"
                                    "0104290a0200"
                                    "01");
    // The slot must refer to the catalogue's weapon, not to a new one with the same id. Equal
    // bytes would not show the difference.
    EXPECT_EQ(read->packages.getValue("3")->primaryWeapon, PropConfig::instance().weapons.getValue("305"));
}

TEST_F(Coding, Room) {
    auto room = make<RoomVO>();
    room->id = 300;
    room->hID = 1;
    room->isHost = true;
    room->name = "fun";
    room->mode = settings();
    room->hasPwd = 1;
    room->fightType = RoomVO::LADDER;
    room->vip = 3;
    room->matchType = 1;
    auto read = expect(room, "2c010101030066756e"
                             "0504005465616d100305004b696c6c7300286bee58020000"
                             "0400646f636b030066756e02007077020300416e6e0109010108"
                             "0102030100");
    // Found again by the name "dock", the map is the one in the catalogue.
    EXPECT_EQ(read->mode->map, room->mode->map);
}

TEST_F(Coding, Result) {
    auto name = [](int32_t server, const char* text) {
        auto name = make<PlayerName>();
        name->sid = server;
        name->n = text;
        return name;
    };
    auto result = make<BattleResultVo>();
    // Text in the record, but written as a number: 123 is 7b000000.
    result->bid = "123";
    result->selfName = name(2, "Ann");
    result->team = result->chaichuC4 = result->expAddType = result->top = result->levelUp = 1;
    result->resultFlag = BattleResultVo::WIN;
    result->yinbaoC4 = 2;
    result->anfangC4 = 3;
    result->daosha = 4;
    result->zhadan = 5;
    result->baotou = 6;
    result->killCount = 20;
    result->deathCount = 7;
    // Has four bytes, a0860100, and so keeps its full value, unlike the gains below.
    result->exp = 100000;
    // This and the gold stop at 32767. The 300 below has a single signed byte and stops at 127,
    // written as 7f.
    result->expAdd = 40000; // these three are more than fits
    result->gold = 99999;
    result->zuidaliansha = 300;
    result->jifen = 8;
    // A 32-bit float that holds 12.5 exactly, 00004841.
    result->youxiaoshuchu = 12.5;
    result->score = 9;
    result->boxType = 2;
    result->modeName = "Team";
    result->modeId = 8;
    result->ladderResult = make<LadderResultVO>();
    result->ladderResult->preLadderScore = 1500;
    // A loss of points keeps its sign in 16 bits: 65536 - 20 = 65516, written as ecff.
    result->ladderResult->deltaLadderScore = -20;
    result->ladderResult->maxLadderScore = 1600;
    result->ladderResult->rank = 3;
    result->ladderResult->userId = make<UserID>();
    result->ladderResult->userId->pf = 3;
    result->ladderResult->userId->aid = "acc";
    result->raceResult = make<CmpRt>();
    // The eight numbers differ, so two fields that changed places would change the bytes.
    fill(*result->raceResult,
         Value::record({{"vd", 1}, {"gm", 2}, {"ms", 3}, {"cr", 4}, {"crm", 5}, {"cc", 6}, {"tn", 7}, {"cID", 8}}));
    result->vipQuality = 2;
    result->vipLevel = 3;
    result->teamname = "Clan";
    result->vipexp = 10;
    result->cardexp = 11;
    result->vipyxb = 12;
    result->totalExp = 13;
    expect(result, "007b00000002000300416e6e010100000001000000"
                   "01020301000000"
                   "04000500060014000700"
                   "a0860100ff7f010101ff7f000008000000"
                   "01000048417f090000000204005465616d"
                   "01dc05ecff400603000000030300616363"
                   "010100000002000000030000000400000005000000060000000700000008000000"
                   "0802000000030000000400436c616e0a0000000b0000000c0000000d000000");
}
