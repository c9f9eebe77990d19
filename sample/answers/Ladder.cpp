/*
 * Answers the clients' requests about ranked play: standings and statistics, the search for a
 * match, the team and the weapons. A typical handler fetches the player's state, lets a helper
 * such as `whyNoSearch` or `whyNoJoin` turn the rules into a result code, and sends a reply that
 * carries it. The state itself outlives the request: `Standing` holds a player's own figures,
 * while `Ladder` keeps the teams, the seasons and the search. `addLadder` ties the handlers to the
 * names under which requests arrive.
 */
#include "sample/Ladder.h"

#include "config/LadderConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "constants/BannerConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/Squads.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

// The ranked ladder: standing, search, team and weapons.
namespace qm::sample {

namespace {

// Returns a reference to the stored standing, so what `recentBattles` and `prepare` write through
// it lasts beyond the request.
Standing& standingOf(const Request& request) { return Standing::of(*request.player); }

// --- Standing ----------------------------------------------------------------------------------------------------

void enterZone(World& world, const Request& request) {
    Ladder& ladder = Ladder::of(world);
    // He enters before the players are counted and his rank is taken, so that the reply describes
    // the zone after his arrival.
    ladder.enter(request.player);
    Ref<GlCInfRe> reply = make<GlCInfRe>();
    // Registered players without a character have no data yet and are passed over before their
    // standing is asked for.
    reply->n = static_cast<int32_t>(
        std::ranges::count_if(world.players, [](auto& one) { return one->data && Standing::of(*one).inZone; }));
    reply->p = standingOf(request).points;
    reply->pt = ladder.rankOf(*request.player);
    reply->sid = ladder.currentSeason();
    request.reply(reply);
}

/// Lists a player's latest battles. Clients ask for the list when they show the search page, so the player is no longer
/// away in a battle or on its result screen.
void recentBattles(World& world, const Request& request) {
    Standing& standing = standingOf(request);
    standing.isAway = false;
    Ref<GlMInfRe> reply = make<GlMInfRe>();
    reply->lr = List<Ref<GIMInf>>::of();
    // Walks the battles backwards, so that the one added last heads the list.
    for (auto battle = standing.recent.rbegin(); battle != standing.recent.rend(); ++battle) {
        Ref<GIMInf> row = make<GIMInf>();
        row->id = battle->mode;
        row->p = battle->change;
        reply->lr.push(row);
    }
    reply->n = request.player->data->n;
    reply->p = standing.points;
    reply->pt = Ladder::of(world).rankOf(*request.player);
    request.reply(reply);
}

// Returns a fraction, not a percentage: 3 of 4 gives 0.75. An empty whole gives 0 instead of a
// division by zero, which is what new players need. The cast has to come before the division,
// since dividing two integers would drop the fraction.
double share(int32_t part, int32_t whole) { return whole > 0 ? static_cast<double>(part) / whole : 0; }

void statistics(World& world, const Request& request) {
    const Standing& standing = standingOf(request);
    // A mode in which the player has never fought has no entry. An empty tally stands in for it,
    // and the standing stays unchanged.
    const auto tally = [&](int32_t mode) {
        auto found = standing.modes.find(mode);
        return found == standing.modes.end() ? Standing::Tally() : found->second;
    };
    // Writes straight into two fields of the reply through the references. With 20 battles fought
    // and 5 won, `count` becomes 20 and `rate` 0.25.
    const auto fill = [&](int32_t mode, int32_t& count, double& rate) {
        count = tally(mode).fought;
        rate = share(tally(mode).won, count);
    };
    Ref<GlInfRe> reply = make<GlInfRe>();
    reply->p = standing.points;
    reply->mp = standing.best;
    reply->fn = standing.all().fought;
    // Divides by the number of battles that the line above has just stored in the reply, so the
    // two lines must keep their order.
    reply->rr = share(standing.flights, reply->fn);
    reply->k = standing.kills;
    reply->d = standing.deaths;
    reply->hsr = share(standing.headshots, standing.kills);
    fill(RoomMode::BOMB, reply->hsn, reply->hdr);
    fill(RoomMode::TEAM, reply->cn, reply->cr);
    fill(RoomMode::SNIPER, reply->sn, reply->sr);
    reply->pt = Ladder::of(world).rankOf(*request.player);
    reply->topR = Ladder::of(world).shareBehind(*request.player);
    request.reply(reply);
}

// Sends the points noted with each recent battle in the order in which they are stored, which is
// the reverse of the order in `recentBattles`.
void curve(World&, const Request& request) {
    Ref<VDInfRe> reply = make<VDInfRe>();
    reply->lss = List<int32_t>::of();
    for (const Standing::Result& battle : standingOf(request).recent) reply->lss.push(battle.points);
    request.reply(reply);
}

void ranking(World& world, const Request& request) {
    Ref<GldTRe> reply = make<GldTRe>();
    // The client chooses the number of rows. A negative number is raised to 0 before the cast,
    // because -1 would become a huge count as `size_t`.
    reply->ps = Ladder::of(world).best(static_cast<size_t>(std::max(0, request.as<GlTs>()->n)));
    reply->t = Ladder::of(world).rankOf(*request.player);
    request.reply(reply);
}

void seasonRanking(World& world, const Request& request) {
    Ref<GSnRkR> reply = make<GSnRkR>();
    reply->rs = Ladder::of(world).season(request.as<GSnRk>()->sn);
    request.reply(reply);
}

// --- The search --------------------------------------------------------------------------------------------------

int32_t whyNoSearch(World& world, const Ref<Player>& player) {
    constexpr int32_t failed = 1, notReady = 3, penalty = 4, closed = 5;
    // The first check that fails decides the code, so the order matters: a refusal set for the
    // whole world hides a closed ladder, and a closed ladder hides the player's own obstacles.
    if (const auto code = world.refusal(BgMt::serlvetName)) return *code;
    if (!Ladder::of(world).isOpen()) return closed;
    if (player->battle || player->room) return failed;
    const Ladder::Team* team = Ladder::of(world).teamOf(player);
    static_assert(penalty == 4); // avoids an "unused" warning: only tests and demos set this result
    // Whoever has no team searches alone and needs nobody's consent.
    if (!team) return DONE;
    // The first member leads the team, and only he can start the search. Another member gets
    // `failed` even if everybody is ready; the leader gets `notReady` until the whole team is.
    return team->members.front() != player ? failed : team->isReady() ? DONE : notReady;
}

/// Replies before the search begins, because clients only expect a match after the reply.
void beginSearch(World& world, const Request& request) {
    constexpr int32_t penalty = 90; // seconds
    const auto wanted = request.as<BgMt>();
    Ref<BgMtRe> reply = make<BgMtRe>();
    reply->r = whyNoSearch(world, request.player);
    reply->pT = Ladder::USUAL_WAIT;
    reply->rT = penalty;
    request.reply(reply);
    if (reply->r != DONE) return;
    Ladder& ladder = Ladder::of(world);
    // The teammates have sent no request and so get no reply. This news tells them the usual wait
    // instead.
    if (const Ladder::Team* team = ladder.teamOf(request.player)) {
        Ref<BgMtBc> news = make<BgMtBc>();
        news->pT = Ladder::USUAL_WAIT;
        ladder.tellTeam(*team, news, request.player);
    }
    ladder.search(request.player, wanted->mo, wanted->ma);
}

void cancelSearch(World& world, const Request& request) {
    Ref<ClMtRe> reply = make<ClMtRe>();
    const auto refusal = world.refusal(ClMt::serlvetName);
    // A refusal wins, and then `cancel` isn't called at all, so a running search goes on.
    // Otherwise its result chooses between `DONE` and 1.
    reply->r = refusal ? *refusal : Ladder::of(world).cancel(request.player) ? DONE : 1;
    request.reply(reply);
}

/// Tells a player whether he can go back to an interrupted battle, or takes him out of it if he doesn't want to. Either
/// way he leaves his ladder team, of which his restarted client knows nothing.
void lastBattle(World& world, const Request& request) {
    Ladder::of(world).leaveTeam(request.player);
    const Ref<Battle> battle = battleOf(world, request.player);
    const Ref<Squad> squad = Squads::of(world).squadOf(*request.player);
    // The same message type serves both directions: in the request, `f` is the player's wish to go
    // back, in the reply it says whether he can. If he gives up, he is taken out of battle and
    // squad and gets no reply.
    if (!request.as<ReconnectLadderBattleResponse>()->f) {
        leaveBattle(world, request.player);
        return Squads::of(world).leave(request.player);
    }
    if (squad) request.reply(Squads::of(world).describe(*squad)); // the client shows the squad's room after the battle
    Ref<ReconnectLadderBattleResponse> reply = make<ReconnectLadderBattleResponse>();
    // A battle alone isn't enough: it must also have a fighter for this player.
    reply->f = battle && battle->fighterOf(request.player);
    request.reply(reply);
}

// --- The team ----------------------------------------------------------------------------------------------------

void createTeam(World& world, const Request& request) {
    Ref<CreTmRe> reply = make<CreTmRe>();
    reply->st = world.refusal("CreateTeam").value_or(DONE);
    if (reply->st == DONE) Ladder::of(world).found(request.player);
    request.reply(reply);
}

/// Returns why the player can't join the team, or `DONE`. He may have been called to a battle since he was invited.
int32_t whyNoJoin(const Ladder& ladder, const Ladder::Team* team, const Player& player) {
    constexpr int32_t full = 1, fights = 2, dismissed = 3;
    if (player.battle) return fights;
    // A team that is gone and one that hasn't invited this account look the same to the client.
    // The test for null has to come first, since both this line and the next dereference the team.
    if (!team || !team->invited.contains(player.account)) return dismissed;
    // Being busy is tested before being full, so a full team in a battle is reported as `fights`.
    // A team with exactly `PLACES` members is full; with one fewer, there is room.
    return ladder.isBusy(*team) ? fights : team->members.size() >= Ladder::PLACES ? full : DONE;
}

void joinTeam(World& world, const Request& request) {
    Ladder& ladder = Ladder::of(world);
    Ladder::Team* team = ladder.byId(request.as<AplInvt>()->tid);
    Ref<ETmBRe> reply = make<ETmBRe>();
    reply->brs = List<Ref<LdBcIf>>::of();
    // `value_or` evaluates its argument even if there is a refusal, so `whyNoJoin` runs in either
    // case. It must therefore go on changing nothing and accepting a null team.
    reply->st = world.refusal("ApplyTeamInvite").value_or(whyNoJoin(ladder, team, *request.player));
    if (team && reply->st == DONE) {
        // A player who is in this team already isn't added a second time, but still gets the
        // description of it.
        if (ladder.teamOf(request.player) != team) ladder.join(*team, request.player);
        // The list holds the others only, so the player who joins doesn't find himself among his
        // teammates.
        for (const Ref<Player>& member : team->members)
            if (member != request.player) reply->brs.push(ladder.describe(*team, *member));
        reply->map = team->map;
        reply->mode = team->mode;
    }
    request.reply(reply);
}

/// Returns a friend's state. Only friends who are idle in the ladder's zone are `free` for an invitation: elsewhere,
/// the team's screen would cover the room in which they are.
int32_t stateOf(World& world, const Ref<Player>& player) {
    constexpr int32_t free = 0, fights = 1, offline = 2, busy = 3;
    // Without a link there is no client that could show an invitation. Such players are never
    // `free`, and `inviteFriends` passes over them.
    if (player->links.empty()) return infoOf(*player)->st ? busy : offline; // residents, who have no client
    if (player->battle) return fights;
    const Standing& standing = Standing::of(*player);
    // All conditions must hold together. Somebody who is still looking at the result of his last
    // battle, for example, is in the zone but away, and so counts as busy.
    return standing.inZone && !standing.isAway && !standing.team && !player->room && !Races::of(world).isAwaited(player)
               ? free
               : busy;
}

void friendsInfo(World& world, const Request& request) {
    Social::of(world, *request.player); // creates a new player's list of friends
    Ref<InvTmtRe> reply = make<InvTmtRe>();
    reply->tmts = List<Ref<Tmt>>::of();
    for (const Ref<UserID>& id : request.player->data->fr.items()) {
        const Ref<Player> one = person(world, id->aid);
        // A friend may be unknown or still without a character. The row is filled from his data,
        // so he is left out of the list.
        if (!one || !one->data) continue;
        Ref<Tmt> row = make<Tmt>();
        row->a = id;
        row->ls = Standing::of(*one).points;
        row->r = Ladder::of(world).rankOf(*one);
        row->zd = one->data->zd;
        row->nk = one->data->n;
        row->s = stateOf(world, one);
        fillCrest(*row, *one->data);
        reply->tmts.push(row);
    }
    request.reply(reply);
}

// Any member may invite, not just the first. There is no reply, and players who aren't free are
// skipped silently. Their state is worked out anew, because it may have changed since
// `friendsInfo` listed them. The comparison with 0 relies on the value of `free` in `stateOf`.
void inviteFriends(World& world, const Request& request) {
    Ladder::Team* team = Ladder::of(world).teamOf(request.player);
    if (!team) return;
    for (const Ref<UserID>& id : request.as<InvTmtI>()->fids.items())
        if (const Ref<Player> invited = world.byAccount(id->aid); invited && stateOf(world, invited) == 0)
            Ladder::of(world).invite(invited, *team, request.player->data->n);
}

void kick(World& world, const Request& request) {
    constexpr int32_t gone = 1, noRight = 2;
    Ladder& ladder = Ladder::of(world);
    Ladder::Team* team = ladder.teamOf(request.player);
    const Ref<Player> kicked = world.byAccount(request.as<LdKick>()->a->aid);
    Ref<LdKickRe> reply = make<LdKickRe>();
    // If neither branch applies, `st` keeps its initial value, and the kick goes ahead only if
    // that equals `DONE`. The same holds in `configTeam`.
    if (!team || team->members.front() != request.player) reply->st = noRight;
    else if (!kicked || !std::ranges::count(team->members, kicked)) reply->st = gone;
    request.reply(reply);
    if (reply->st != DONE) return;
    Ref<LdKickBc> news = make<LdKickBc>();
    news->a = make<UserID>();
    news->a->aid = kicked->account;
    // The news goes out while the kicked player is still a member. If he were erased first, the
    // team passed on here would no longer contain him.
    ladder.tellTeam(*team, news, request.player);
    // Membership is noted in several places that must agree: the list of members, the invitation,
    // without which `whyNoJoin` turns him away, and the team number in his standing, where 0 means
    // none. A number left behind would keep him from being `free`.
    std::erase(team->members, kicked);
    team->invited.erase(kicked->account);
    Standing::of(*kicked).team = 0;
}

void leaveTeam(World& world, const Request& request) {
    Ref<LvTmRe> reply = make<LvTmRe>();
    reply->st = world.refusal("LeaveTeam").value_or(DONE);
    // The client has its answer before the team changes. After a refusal, the player simply stays
    // in the team.
    request.reply(reply);
    if (reply->st == DONE) Ladder::of(world).leaveTeam(request.player);
}

void prepare(World& world, const Request& request) {
    Ladder& ladder = Ladder::of(world);
    const Ladder::Team* team = ladder.teamOf(request.player);
    Ref<LPrpRe> reply = make<LPrpRe>();
    // A player without a team gets 1. In the block below, `DONE` thus also means that `team` isn't
    // null.
    reply->rlt = team ? world.refusal("PlayerTeamPrepare").value_or(DONE) : 1;
    if (reply->rlt == DONE) {
        Standing& standing = standingOf(request);
        // The request is a toggle and names no state: a second one takes the consent back.
        // Standing, reply and news all get the same new value.
        reply->pp = standing.ready = !standing.ready;
        Ref<LPrpBc> news = make<LPrpBc>();
        news->a = make<UserID>();
        news->a->aid = request.player->account;
        news->pp = reply->pp;
        ladder.tellTeam(*team, news, request.player);
    }
    request.reply(reply);
}

/// Whether the mode can be played on the map. Negative values leave the choice open: -1 stands for any mode or map,
/// lower values for a kind of battle.
bool hasMap(int32_t mode, int32_t map) {
    // One open value is enough: mode -1 with map 7 passes without a look at the configuration.
    if (mode < 0 || map < 0) return true;
    // The first row with the mode's id decides. A mode without a row ends in false, and empty
    // entries among the maps are skipped.
    for (const Ref<ModeConfig>& row : RoomConfig::instance().modes.getArray())
        if (row->id == mode)
            return std::ranges::any_of(row->maps.getArray(), [&](auto& one) { return one && one->id == map; });
    return false;
}

void configTeam(World& world, const Request& request) {
    constexpr int32_t refused = 1, noRight = 2;
    const auto wanted = request.as<LCgTm>();
    Ladder::Team* team = Ladder::of(world).teamOf(request.player);
    Ref<LCgTmRe> reply = make<LCgTmRe>();
    // Only the first member may choose. Testing this first also keeps a null team away from the
    // block that changes mode and map.
    if (!team || team->members.front() != request.player) reply->st = noRight;
    else if (!hasMap(wanted->mode, wanted->map)) reply->st = refused;
    if (reply->st == DONE) {
        team->mode = wanted->mode;
        team->map = wanted->map;
        Ref<LCgTmBc> news = make<LCgTmBc>();
        news->mode = wanted->mode;
        news->map = wanted->map;
        Ladder::of(world).tellTeam(*team, news, request.player);
    }
    // Filled in after a possible change, and after a refusal too, so a client whose choice was
    // turned down learns what still applies. Without a team, both are -1.
    reply->mode = team ? team->mode : -1;
    reply->map = team ? team->map : -1;
    request.reply(reply);
}

// --- Weapons -----------------------------------------------------------------------------------------------------

/// Whether king weapons (for the best players of a season) are on sale: they are sold for a while after each season.
bool isKingsTime(const World& world, int32_t season) {
    // The season before the given one decides: in season 5, the dates come from the row of season
    // 4. If that row is missing, as for a first season, the season's own row is used.
    const Ref<LadderSeasonVO> before = LadderSeasonConfig::getVO(season - 1);
    const Ref<LadderSeasonVO> row = before ? before : LadderSeasonConfig::getVO(season);
    // The start belongs to the sale, the end doesn't. Without any row there is no sale.
    return row && row->exstarttimestamp() <= world.time() && world.time() < row->exendtimestamp();
}

// Returns why the weapon can't be upgraded, or `DONE`, in which case the price has been paid.
// `payUpgrade` must therefore stay the last check: a rule tested after it could refuse a player
// who has already paid.
int32_t whyNoUpgrade(World& world, Player& player, const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& next) {
    constexpr int32_t noMoney = 1, badData = 2, highest = 3, needsLevel = 4, notKing = 5, tooLate = 6;
    // `upgradeWeapon` passes null for an empty slot or an unknown weapon, and a null `next` for a
    // weapon without a successor.
    if (!weapon) return badData;
    if (!next) return highest;
    const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(weapon->ldLevel));
    // The limit belongs to the weapon he has, not to the next one, and reaching it is enough: with
    // a limit of 1500, 1499 points are refused and 1500 pass. A level without a row sets no limit.
    if (level && Standing::of(player).points < level->upgradWeaponLock) return needsLevel;
    // A series marks a king weapon. The player must be entitled to it, and the sale must still be
    // running.
    if (!next->series.empty()) {
        if (!mayOwn(player, *next)) return notKing;
        if (!isKingsTime(world, Ladder::of(world).currentSeason())) return tooLate;
    }
    return payUpgrade(*player.data, *weapon) ? DONE : noMoney;
}

void upgradeWeapon(World& world, const Request& request) {
    const RequestInventoryRe& goods = *Storehouse::of(*request.player).goods;
    const int32_t slot = request.as<GlUpW>()->slot;
    // `goods` is const, but this handle leads to the stored weapon itself, so the assignments
    // below change the storehouse.
    const Ref<WeaponInfo> owned = goods.wps.get(slot);
    const Ref<WeaponVO> weapon = owned ? PropConfig::instance().getWeapon(owned->id) : Ref<WeaponVO>();
    const Ref<WeaponVO> next = weapon ? PropConfig::instance().weapons.getValue(weapon->nl) : Ref<WeaponVO>();
    Ref<GlUpWRe> reply = make<GlUpWRe>();
    reply->slot = slot;
    reply->pi = -1;
    const auto refusal = world.refusal(GlUpW::serlvetName);
    reply->rlt = refusal ? *refusal : whyNoUpgrade(world, *request.player, weapon, next);
    if (reply->rlt == DONE) {
        // Must come before the next line, which overwrites the old weapon's id that is announced
        // here.
        announce(world, *request.player, BannerConstants::WEAPON_LEVEL_UP, owned->id);
        owned->id = next->id;
        owned->njd = toInt32(next->durability);
        owned->st = reply->st = world.time();
        owned->et = -1;
        // Tells the client which package holds the slot. -1 remains if none does, and the last one
        // counts if several do.
        for (int32_t package = 0; package < goods.ps.size(); ++package)
            if (goods.ps.at(package).contains(slot)) reply->pi = package;
    }
    request.reply(reply);
}

void enterKingShop(World&, const Request& request) {
    const Standing& standing = standingOf(request);
    Ref<IsSnKngR> reply = make<IsSnKngR>();
    reply->isk = !standing.kingOf.empty();
    reply->ksns = List<int32_t>::of();
    reply->k_xls = List<int32_t>::of();
    for (int32_t season : standing.kingOf) {
        reply->ksns.push(season);
        // A season without a row is still listed among the player's seasons, but adds no weapons.
        // Ids that name no known weapon are skipped.
        if (const Ref<SeasonKingWpVO> row = SeasonKingWpConfig::getVO(season))
            for (const std::string& id : row->wpArray().items())
                if (const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(id))
                    reply->k_xls.push(toInt32(weapon->series));
    }
    request.reply(reply);
}

// Only tells whether the player may buy the weapon; nothing is paid or delivered here.
void mayBuyKingWeapon(World& world, const Request& request) {
    constexpr int32_t wrongSeason = 1, noKingWeapon = 2;
    const Ref<WeaponVO> weapon = PropConfig::instance().getWeapon(request.as<IsKgWpByQ>()->wid);
    Ref<IsKgWpByQR> reply = make<IsKgWpByQR>();
    if (!weapon || weapon->series.empty()) reply->st = noKingWeapon;
    else if (!mayOwn(*request.player, *weapon)) reply->st = wrongSeason;
    // Comes last so that a refusal by the world overrides the result of the checks above.
    if (const auto refusal = world.refusal(IsKgWpByQ::serlvetName)) reply->st = *refusal;
    request.reply(reply);
}

} // namespace

// Some names are written out here and again where the handler asks for a refusal, such as
// "CreateTeam" in `createTeam`. Both places must be changed together.
void addLadder(Answers& answers) {
    answers.add("EnterLadderGameZone", enterZone);
    answers.add("GetLadderRctBattlesInfo", recentBattles);
    answers.add("GetLadderInfo", statistics);
    answers.add("GetLadderScoreInfo", curve);
    answers.add(servletOf<GlTs>(), ranking);
    answers.add(servletOf<GSnRk>(), seasonRanking);
    answers.add(servletOf<BgMt>(), beginSearch);
    answers.add(servletOf<ClMt>(), cancelSearch);
    answers.add(servletOf<ReconnectLadderBattleResponse>(), lastBattle);
    answers.add("CreateTeam", createTeam);
    answers.add("ApplyTeamInvite", joinTeam);
    answers.add("GetFriendsInfo", friendsInfo);
    answers.add("InviteTeammate", inviteFriends);
    answers.add("KickLadderPlayer", kick);
    answers.add("LeaveTeam", leaveTeam);
    answers.add("PlayerTeamPrepare", prepare);
    answers.add("ConfigTeam", configTeam);
    answers.add(servletOf<GlUpW>(), upgradeWeapon);
    answers.add(servletOf<IsSnKngR>(), enterKingShop);
    answers.add(servletOf<IsKgWpByQ>(), mayBuyKingWeapon);
}

} // namespace qm::sample
