/*
 * Answers requests about the monthly sign-in and about a gift code. What a player has done is kept
 * in his `Social`: days as bits, rewards taken, free make-ups and whether the code is used.
 * `recordOf` works out the state of the month's rewards from it, and `takeReward` asks the same
 * function before it gives anything, so what a client sees and what it may claim agree.
 * `addActivities` registers the handlers.
 */
#include "config/daily/DailyConfig.h"
#include "constants/CommodityConstants.h"
#include "platform/services/Calendar.h"
#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

// Daily sign-in, and gift codes.
namespace qm::sample {

namespace {

Calendar today(const World& world) { return Calendar::local(world.time()); }

Ref<Atn> recordOf(World& world, const Request& request) {
    // These numbers go to clients as the reward's state, and `isReady` compares with 1, so the
    // order must stay.
    enum { locked, ready, taken };
    const Social& social = Social::signIn(world, *request.player);
    Ref<Atn> record = make<Atn>();
    record->fc = social.freeMakeUps;
    record->pc = Storehouse::of(*request.player).countOf(PropIDConstants::PAT_CARD);
    record->dt = social.days;
    record->res = List<Ref<AtnGs>>::of();
    for (const Ref<DailyVO>& row : DailyConfig::ofMonth(today(world).month)) {
        Ref<AtnGs> reward = make<AtnGs>();
        reward->t = row->at;
        reward->d = row->ad;
        // Rows of type TOTAL are measured by `ljNum`, others by `lxNum`. Both are asked of the
        // record, so its fields are filled before this loop.
        const int32_t reached = row->at == DailyVO::TOTAL ? record->ljNum() : record->lxNum();
        reward->s = social.taken.count({row->at, row->ad}) ? taken : reached >= row->ad ? ready : locked;
        record->res.push(reward);
    }
    return record;
}

void status(World& world, const Request& request) { request.reply(recordOf(world, request)); }

// False also for a type and number of days that the month's table doesn't have.
bool isReady(const Atn& record, int32_t type, int32_t days) {
    for (const Ref<AtnGs>& reward : record.res.items())
        if (reward->t == type && reward->d == days) return reward->s == 1;
    return false;
}

void takeReward(World& world, const Request& request) {
    enum { done, refused, full };
    const auto wanted = request.as<AtnGft>();
    Ref<AtnGftRe> reply = make<AtnGftRe>();
    reply->res = refused;
    if (isReady(*recordOf(world, request), wanted->tp, wanted->d))
        for (const Ref<DailyVO>& row : DailyConfig::ofMonth(today(world).month)) {
            if (row->at != wanted->tp || row->ad != wanted->d) continue;
            std::vector<Item> items;
            for (const AwardItem& item : row->agArray())
                items.push_back({toInt32(item.id), toInt32(item.num), toNumber(item.time)});
            reply->res = give(world, request.player, items) ? done : full;
        }
    // Marked only after the goods have been given. With a full storehouse the reward stays ready
    // and can be claimed again.
    if (reply->res == done) Social::signIn(world, *request.player).taken.insert({wanted->tp, wanted->d});
    request.reply(reply);
}

void makeUp(World& world, const Request& request) {
    constexpr int32_t refused = 1;
    Social& social = Social::signIn(world, *request.player);
    Storehouse& house = Storehouse::of(*request.player);
    const int32_t day = request.as<AtnPat>()->pd;
    // On the 10th, days 1 to 9 can be made up if their bit is unset, but not the 10th itself. The
    // range is tested first, so `bitOf` gets no day outside it.
    const bool missed = day >= 1 && day < today(world).day && !(social.days & Social::bitOf(day));
    Ref<AtnPatRe> reply = make<AtnPatRe>();
    reply->res = missed && (social.freeMakeUps > 0 || house.countOf(PropIDConstants::PAT_CARD) > 0) ? 0 : refused;
    if (reply->res == 0) {
        // Free make-ups are used before cards. The check above ensures that there is one or the
        // other.
        if (social.freeMakeUps > 0) --social.freeMakeUps;
        else house.take(PropIDConstants::PAT_CARD, 1);
        social.days |= Social::bitOf(day);
    }
    request.reply(reply);
}

/// Accepts the code "WELCOME", once per player; it brings five horns (items for chat lines to everybody).
void giftCode(World& world, const Request& request) {
    enum { done = 0, wrong = -2, usedBefore = -4, full = -6 };
    Social& social = Social::of(world, *request.player);
    Ref<ExGtRe> reply = make<ExGtRe>();
    reply->id = PropIDConstants::LA_BA;
    if (request.as<ExGt>()->c != "WELCOME") reply->rlt = wrong;
    else if (social.usedCode) reply->rlt = usedBefore;
    else reply->rlt = give(world, request.player, {{PropIDConstants::LA_BA, 5}}) ? done : full;
    // A success sets the flag and a refusal leaves it as it was, so after `full` the code can be
    // tried again.
    social.usedCode |= reply->rlt == done;
    request.reply(reply);
}

void collected(World&, const Request& request) { request.player->data->isCollect = 1; }
void noted(World&, const Request&) {}

} // namespace

void addActivities(Answers& answers) {
    answers.add("AtnStatus", status);
    answers.add(servletOf<AtnGft>(), takeReward);
    answers.add(servletOf<AtnPat>(), makeUp);
    answers.add(servletOf<ExGt>(), giftCode);
    answers.add("Collect", collected);
    answers.add("MorvaneTimeServlet", noted);
}

} // namespace qm::sample
