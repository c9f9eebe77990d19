/*
 * Lists the challenge stages, starts them, times them and pays for victories. `start` notes the
 * stage in the player, `begun` starts the clock, and `end` closes the run, called by `allDead`
 * after a victory or by the timer after a defeat. The player's `challenge` and `challengeBegan`
 * carry the run from one request to the next.
 */
#include "config/ChallengeConfig.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/core/Text.h"
#include "platform/loop/EventLoop.h"
#include "sample/Answers.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"

// Challenge stages. Each opens when the one before is won, and closes for the day when it is won with a gold medal.
namespace qm::sample {

namespace {

constexpr int32_t WON = 0, LOST = 1;

// Null if there is no such stage; callers use that to detect unknown ids and the end of a run.
Ref<ChallengeLevel> stage(int32_t id) { return ChallengeConfig::s().challenges.getValue(toText(id)); }
int32_t limit(const ChallengeLevel& stage, size_t medal) { return toInt32(stage.times.at(medal)); }

// Best time in seconds, or 0 if he has never won the stage. `allDead` counts at least one second,
// so 0 can't be a real time.
int32_t recordOf(const Player& player, int32_t id) {
    auto found = player.challengeRecords.find(id);
    return found == player.challengeRecords.end() ? 0 : found->second;
}
// Stage 5 opens when stage 4 has a record. A stage whose id follows no other stage, such as the
// first, is open from the beginning.
bool isOpen(const Player& player, int32_t id) { return !stage(id - 1) || recordOf(player, id - 1) > 0; }

void getStates(World&, const Request& request) {
    Ref<ChlgStaR> reply = make<ChlgStaR>();
    reply->pss = List<Ref<Pss>>::of();
    for (const Ref<ChallengeLevel>& entry : ChallengeConfig::s().challenges.getArray()) {
        Ref<Pss> state = make<Pss>();
        state->id = entry->id;
        state->op = isOpen(*request.player, entry->id) ? 1 : 0;
        state->cp = request.player->goldStages.contains(entry->id);
        state->rd = recordOf(*request.player, entry->id);
        reply->pss.push(state);
    }
    request.reply(reply);
}

void start(World& world, const Request& request) {
    constexpr int32_t starts = 0, notOpen = 1, finished = 2;
    const int32_t id = request.as<ChlgStr>()->id;
    Player& player = *request.player;
    Ref<ChlgStrR> reply = make<ChlgStrR>();
    // A refusal set for tests replaces the result of the checks.
    reply->rlt = world.refusal(ChlgStr::serlvetName)
                     .value_or(!stage(id) || !isOpen(player, id) ? notOpen
                               : player.goldStages.contains(id)  ? finished
                                                                 : starts);
    // With 0 here `allDead` does nothing until `begun` has run, and the timer of an earlier run no
    // longer matches.
    if (reply->rlt == starts) player.challenge = id, player.challengeBegan = 0;
    request.reply(reply);
}

void end(const Ref<Player>& player, const Ref<RelayLink>& link, int32_t outcome, int32_t seconds) {
    // Clearing the stage first lets a run end only once: a late timer or a repeated report finds 0
    // and stops at the check below, as long as no stage has the id 0.
    const int32_t id = std::exchange(player->challenge, 0);
    const Ref<ChallengeLevel> played = stage(id);
    if (!played) return;
    Ref<ChlgEndR> result = make<ChlgEndR>();
    result->win = outcome;
    result->ib = outcome == WON ? 0 : 1; // 0: clients show the time beside the old record, which a defeat can't beat
    result->tm = seconds;
    if (outcome == WON) {
        // With limits of 60, 90 and 120 seconds, a time of 75 gives medal 1. The last medal has no
        // upper limit here, so 130 gives 2.
        size_t medal = 0;
        while (medal < 2 && seconds > limit(*played, medal)) ++medal;
        if (medal == 0) player->goldStages.insert(id);
        result->exp = toInt32(played->exp.at(medal));
        result->gold = toInt32(played->gold.at(medal));
        int32_t& record = player->challengeRecords[id];
        // A first victory finds the 0 that `[]` has just inserted, and replaces it.
        if (record == 0 || seconds < record) record = seconds;
        credit(*player->data, {CommodityVO::EX_ID, result->exp});
        credit(*player->data, {CommodityVO::GB_ID, result->gold});
    }
    link->notify(result);
}

/// Starts the clock of a stage. A player who takes too long has lost.
void begun(World& world, const Request& request) {
    const Ref<Player>& player = request.player;
    const Ref<ChallengeLevel> played = stage(player->challenge);
    if (!played) return;
    player->challengeBegan = world.time();
    const int32_t longest = limit(*played, 2);
    // The timer is not cancelled. It compares the starting time that it captured, so it can't end
    // a run that was begun later.
    EventLoop::current().after(longest * 1000, [player, link = request.link, longest, began = player->challengeBegan] {
        if (player->challengeBegan == began) end(player, link, LOST, longest);
    });
}

/// Ends a stage that has begun with a victory; clients report it when every enemy is dead.
void allDead(World& world, const Request& request) {
    if (request.player->challengeBegan == 0) return;
    const double seconds = (world.time() - request.player->challengeBegan) / 1000;
    end(request.player, request.link, WON, std::max(1, toInt32(seconds)));
}

} // namespace

void addChallenges(Answers& answers) {
    answers.add("GetChallengeState", getStates);
    answers.add(servletOf<ChlgStr>(), start);
    answers.add(servletOf<ChlgBSta>(), begun);
    answers.add(servletOf<ChlgEndRequest>(), allDead);
}

} // namespace qm::sample
