#include "config/AmberConfig.h"
#include "config/ChirpBindingConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "sample/Tickets.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Vip.h"

// The messaging platform: binding the account, gifts for its members, questions to the customer service.
namespace qm::sample {

namespace {

// --- The binding -------------------------------------------------------------------------------------------------

/// Moves the account's binding from the state `from` to the next one. False if it is in another state.
template <class Reply>
bool advance(const Request& request, int32_t from) {
    int32_t& bound = request.player->data->bindChirp;
    Ref<Reply> reply = make<Reply>();
    const bool done = bound == from;
    reply->state = done ? 0 : -1;
    bound += done;
    request.reply(reply);
    return done;
}
void bind(World&, const Request& request) { advance<ChirpbonRe>(request, 0); }
void bindingReward(World& world, const Request& request) {
    if (!advance<ChirpRwRe>(request, 1)) return;
    std::vector<Item> goods;
    for (const Ref<ChirpAwardVO>& row : ChirpBindingConfig::id()) goods.push_back({row->id, row->num});
    if (!give(world, request.player, goods)) sendByMail(world, request.player, goods);
}

// --- Gifts for members -------------------------------------------------------------------------------------------

std::vector<Ref<AmberAwardVO>> rowsOf(int32_t gainType) {
    switch (gainType) {
    case 0: return AmberConfig::getDailyAward();
    case 1: return AmberConfig::getLevelUpAward();
    case 2: return AmberConfig::getYearAward();
    case 3: return AmberConfig::getFresherAward();
    default: return {};
    }
}

/// Gives a member of the platform a gift. Gifts for newcomers and for a level-up are given once, all others once a day.
/// Money in a gift isn't sent, because clients add it by themselves.
void receiveGift(World& world, const Request& request) {
    constexpr int32_t received = 0, before = -1, refused = 1, levelUp = 1, fresher = 3;
    const int32_t type = request.as<VRev>()->gainType;
    const LoginRe& data = *request.player->data;
    const auto rows = rowsOf(type);
    const bool once = type == levelUp || type == fresher;
    const auto today = static_cast<int32_t>(world.time() / DateUtil::DAY);
    Storehouse& house = Storehouse::of(*request.player);
    const auto taken = house.platformGifts.find(type);
    Ref<VRevRe> reply = make<VRevRe>();
    reply->stat = !data.isvip || rows.empty() ? refused : received;
    if (taken != house.platformGifts.end() && (once || taken->second == today)) reply->stat = before;
    if (const auto fault = world.refusal(VRev::serverletName)) reply->stat = *fault;
    if (reply->stat == received) {
        const size_t row = type == 0 ? static_cast<size_t>(std::clamp(data.viplevel - 1, 0, 6)) : 0;
        std::vector<Item> items;
        for (const AwardItem& award : rows[std::min(row, rows.size() - 1)]->awards())
            items.push_back({toInt32(award.id), toInt32(award.num)});
        if (house.hasRoomFor(items)) {
            house.platformGifts[type] = today;
            for (const Item& item : items) credit(*request.player->data, item);
            Ref<InUp> goods = make<InUp>();
            house.deliver(items, world.time()).fill(*goods);
            world.push(request.player, goods);
        } else {
            reply->stat = refused;
        }
    }
    request.reply(reply);
}

// --- The customer service ----------------------------------------------------------------------------------------

void questions(World& world, const Request& request) {
    Ref<GchirpQ> reply = make<GchirpQ>();
    reply->ids = reply->types = reply->status = {};
    for (const Ticket& ticket : Tickets::of(world, *request.player)) {
        reply->ids.push(ticket.id);
        reply->times.push(ticket.lines.front().time / 1000);
        reply->types.push(ticket.type);
        reply->status.push(ticket.status());
    }
    request.reply(reply);
}

void dialogue(World& world, const Request& request) {
    Ref<ChirpDh> reply = make<ChirpDh>();
    const int32_t id = request.message["id"].toInt32(); // arrives as a plain record, because its class isn't registered
    for (const Ticket& ticket : Tickets::of(world, *request.player)) {
        if (ticket.id != id) continue;
        for (const Ticket::Line& line : ticket.lines) {
            reply->dids.push(reply->dids.size() + 1);
            reply->gids.push(line.byService);
            reply->contents.push(line.text);
            reply->create_times.push(line.time / 1000);
        }
    }
    request.reply(reply);
}

void deleteAll(World& world, const Request& request) { Tickets::of(world, *request.player).clear(); }
void noted(World&, const Request&) {}

} // namespace

void addPlatform(Answers& answers) {
    answers.add(servletOf<Chirpbon>(), bind);
    answers.add(servletOf<ChirpRw>(), bindingReward);
    answers.add(servletOf<VRev>(), receiveGift);
    answers.add(servletOf<GchirpQ>(), questions);
    answers.add(servletOf<DiaI>(), dialogue);
    answers.add(servletOf<QCSe>(), noted); // nothing to do: the question arrives as a web form (`Tickets`)
    answers.add(servletOf<QEaI>(), noted);
    answers.add("ChirpDelQuesServlet", deleteAll);
}

} // namespace qm::sample
