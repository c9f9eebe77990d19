/*
 * Builds a battle of twelve players with fixed names, scores and places, so that tables, map and
 * radar have the same content in each run. `enterRoom` fills the room, begins the battle and
 * builds the HUD anew; `gather` then replaces the other player of the base with those of the
 * table. `Fighter` writes one row into a render player, for the local player directly and for the
 * rest after they have joined.
 */
#pragma once
#include "battle/render/hud/BombView3D2.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/model/QMRenderBomb.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/SurvivalConfig.h"
#include "tests/battle/hud/HudStage.h"
#include "tools/content/makers.h"

namespace qm {

/// A player as the logic worker would tell of him.
struct Fighter {
    const char *name, *clan;
    int32_t team, level, kills, deaths, hp;
    double x, y;

    // Writes straight into the player's shared records, so `playerBattleVo` and its player must be
    // there already. Several values are derived to keep the table short: Ada's 14 kills give a
    // score of 840, and her level 22 gives 1340 ladder points and a delay of 132.
    void tell(QMRenderPlayer& player) const {
        PlayerVO& who = *player.playerBattleVo->player;
        who.name = name;
        who.teamName = clan;
        who.level = level;
        who.ladderPoint = 900 + level * 20;
        player.playerBattleVo->team = team;
        player.playerRecount->totalKillCnt = kills;
        player.playerRecount->totalDeadCnt = deaths;
        player.playerRecount->score = kills * 60;
        player.hp = hp;
        player.x = x, player.y = y;
        player.rotateZ = kills * 40.0;
        player.rttToServer = level * 6;
        player.characterType = 1;
        player.isHostPartner = team == 1;
    }
    Ref<QMRenderPlayer> join(int32_t bid) const {
        QMBattleInfoManager& info = PlayedBattle::info();
        // Only the id and the address are set before joining. The rest is told to the render
        // player that `addNetPlayer` has made, so it has to be looked up by its id first.
        auto player = make<PlayerVO>();
        player->bID = bid;
        player->address = "peer" + toText(bid);
        auto entry = make<PlayerBattleVO>();
        entry->player = player;
        info.addNetPlayer(entry);
        tell(*info.getNetPlayerByBid(bid));
        return info.getNetPlayerByBid(bid);
    }
};

/// Twelve players on a map, who have fought for a while.
struct Fight : HudStage {
    // The order matters: the first row is the local player, and for the others the index is the
    // battle id. Rows at the limits are meant to stay, such as no clan, a long name, no health
    // left and no kills.
    static constexpr Fighter fighters[] = {
        {"Ada", "晨星", 1, 22, 14, 6, 86, 200, 300},
        {"老刀", "晨星", 1, 31, 17, 9, 100, -600, 900},
        {"Grace", "", 1, 8, 5, 11, 0, 500, -400},
        {"北风之神", "铁壁", 1, 45, 9, 9, 40, -1500, -300},
        {"Linus", "", 1, 3, 2, 12, 73, 900, 1400},
        {"小鹿", "", 1, 17, 9, 7, 100, 3000, 2500},
        {"Edsger", "夜行者", 2, 27, 12, 10, 100, 1000, 600},
        {"破晓", "夜行者", 2, 52, 19, 5, 64, -300, -900},
        {"Barbara", "", 2, 12, 7, 8, 0, 0, 0},
        {"无名之辈甲乙丙丁戊", "", 2, 1, 0, 13, 100, 100, 1200},
        {"Donald", "", 2, 36, 8, 9, 12, -2000, 700},
        {"Niklaus", "", 2, 19, 8, 6, 55, 700, -1700},
    };

    // The base has started the HUD with its own texts by now. These replace them, and the HUD
    // built anew in `enterRoom` is made with them.
    Fight() {
        Value texts = Value::record();
        for (const auto& [key, text] : readTexts("content", tables)) texts.set(key, text);
        LanManager::instance().setText(texts);
        std::ostringstream rewards;
        tables.root("Survive/survive_reward").print(rewards);
        SurvivalConfig::fill(Xml::parse(rewards.str()));
    }

    void enterRoom(int32_t battleType, int32_t fightType = 0) {
        // The room's kind is set before `enter`, since it helps to choose the classes of the
        // items.
        room->id = 318;
        room->hID = 2;
        room->fightType = fightType;
        enter(battleType);
        room->mode->map = RoomConfig::instance().maps.getValue("gongdi");
        room->mode->roomName = "周末老朋友对战房间，欢迎新人";
        room->mode->winTarget = 20;
        // Battle type 6 gets a rule text of its own; the others share the one about kills.
        room->mode->winRule = qm::text(battleType == 6 ? "rule_PSNormal" : "rule_kill");
        hud().destory(); // once more, now that the room is complete
        hud().init();
        hud().resize();
    }

    /// The others come, and all have done what the table says.
    void gather(size_t count = std::size(fighters)) {
        // The base brings one other player who is not in the table, and would make a thirteenth.
        info().removeNetPlayer(OTHER);
        fighters[0].tell(*info().localPlayer);
        // Starts at 1, as row 0 is the local player. A smaller `count` takes the first rows, so up
        // to 6 gives one team only; it must not exceed the twelve of the table.
        for (size_t i = 1; i < count; ++i) fighters[i].join(static_cast<int32_t>(i));
    }
};

} // namespace qm
