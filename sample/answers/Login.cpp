#include "zgamenet/logicServerData/Login.h"

#include "constants/CommodityConstants.h"
#include "constants/ProtocolConstants.h"
#include "sample/Answers.h"
#include "sample/answers/Halls.h"
#include "sample/Career.h"
#include "sample/Ladder.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "sample/Tickets.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

// Login and registration. Registered players begin without a character. Accounts that nobody has registered are
// accepted, too: the first login sets the password, and the player begins at a higher level, with invented statistics.
namespace qm::sample {

namespace {

constexpr int32_t FREE_CHANNEL = 2, CHECK_CODE = 4711;
constexpr int32_t GUIDE_DONE = 17;
// Premium currency that players get at the start, and at the first login of each later day. None is for sale here.
constexpr int32_t POINTS = 800, DAILY_POINTS = 100;
constexpr std::string_view PLATFORM_MEMBER = "amber"; // account with a paid membership of the messaging platform

Ref<LoginRe> character(const World& world, const std::string& name) {
    Ref<LoginRe> data = make<LoginRe>();
    data->rlt = ProtocolConstants::SUCCESS;
    data->n = name;
    data->amid = PropIDConstants::QM_ROLE;
    data->lv = 1;
    data->yxb = 5000;
    data->rmb = POINTS;
    data->vid = data->tvid = 0; // has never had a VIP membership
    data->rst = world.time();
    return data;
}

void furnish(const World& world, Player& player) {
    Storehouse::of(player).deliver(Item::listed(world.furtherGoods), world.time());
    if (world.lockState) Storehouse::of(player).lock.state = *world.lockState;
}

Ref<LoginRe> playerOfOld(const World& world, const std::string& name) {
    Ref<LoginRe> data = character(world, name);
    setLevel(*data, 12);
    data->yxb = 52000;
    data->jf = 1200;
    data->md = 60;
    data->bindChirp = 1; // account bound to the messaging platform, reward not yet collected
    if (name == PLATFORM_MEMBER) data->isvip = 1, data->viplevel = 3;
    data->bc = 320, data->wc = 170, data->lc = 140, data->fc = 10;
    data->kc = 2900, data->dc = 2500, data->hc = 610, data->nc = 120, data->gc = 90;
    data->pm = 86;
    data->pc = 2000;
    data->g = {GUIDE_DONE, GUIDE_DONE};
    data->rst = world.time() - 200 * DateUtil::DAY;
    return data;
}

/// Called at a player's first login of a day. `before`: the last day on which he logged in; 0: none.
void beginDay(World& world, const Ref<Player>& player, double before) {
    if (before != 0) {
        player->data->rmb += DAILY_POINTS;
        Ladder::of(world).crown(*player, before);
    }
    player->goldStages.clear();
    player->complaints = 0;
    // Answers the player's questions to the customer service. After too many wrong passwords for his storehouse, the
    // answer sets the date on which it loses its lock. So this comes before `Storehouse::beginDay`, which resets the
    // number of wrong passwords and checks that date.
    Tickets::of(world, *player);
    Storehouse::of(*player).beginDay(*player->data, world.time());
}

void answerLogin(World& world, const Request& request, const Ref<Player>& player) {
    if (const double day = midnight(world), before = std::exchange(player->day, day); before != day)
        beginDay(world, player, before);
    Social::signIn(world, *player); // gives new players their titles
    Ref<LoginRe> data = player->data;
    for (const Ref<Buff>& buff : data->bff.items())
        if (hasEnded(buff->et, world.time())) data->bff.remove(buff);
    data->his = hallsOf(world, FREE_CHANNEL);
    data->slt = firstOfMonth(world); // the client opens its activity screen at the first login after this time
    data->ifrev = player->giftWeek != monday(world);
    data->ls = Standing::of(*player).points;
    data->lr = Ladder::of(world).rankOf(*player);
    Career::of(*player).count(world, player);
    if (data->plt != data->plt) data->plt = data->slt - DateUtil::DAY;
    request.reply(data);
    data->plt = world.time();
    Missions::refresh(*player);
}

void refuseLogin(const Request& request, int32_t code) {
    Ref<LoginRe> reply = make<LoginRe>();
    reply->rlt = code;
    request.reply(reply);
}

std::string nameFrom(const std::string& account) { return account.substr(0, account.rfind('-')); }

void playerLogin(World& world, const Request& request) {
    auto login = request.as<PlayerLogin>();
    const std::string& account = login->pID->aid;
    if (auto code = world.refusal(PlayerLogin::serverletName)) return refuseLogin(request, *code);

    Ref<Player> player = world.byAccount(account);
    const bool isOthers = player != request.player && !request.player->account.empty(); // a link serves one account
    if (isOthers) return refuseLogin(request, ProtocolConstants::LOGIN_REPEAT);
    if (!player) {
        player = request.player;
        player->account = account;
        player->password = Password(login->pwd.text);
        player->data = playerOfOld(world, nameFrom(account));
        player->isOfOld = true;
        furnish(world, *player);
    } else if (!player->password.fits(login->pwd.text)) {
        return refuseLogin(request, ProtocolConstants::LOGIN_EOR);
    } else if (player != request.player) {
        if (!player->links.empty()) return refuseLogin(request, ProtocolConstants::LOGIN_REPEAT);
        world.addLink(player, request.link);
    }
    if (player->data) return answerLogin(world, request, player);
    Ref<GoCreAchiRe> reply = make<GoCreAchiRe>();
    reply->abc = CHECK_CODE;
    request.reply(reply);
}

void playerRegister(World& world, const Request& request) {
    auto wanted = request.as<RegsiterInfo>();
    Ref<RegsiterInfoRe> reply = make<RegsiterInfoRe>();
    reply->rlt =
        world.refusal(RegsiterInfo::servletName)
            .value_or(world.byAccount(wanted->ac->aid) ? ProtocolConstants::REG_REPEAT : ProtocolConstants::SUCCESS);
    if (reply->rlt == ProtocolConstants::SUCCESS) {
        Ref<Player> player = world.players.emplace_back(make<Player>());
        player->account = wanted->ac->aid;
        player->password = Password(wanted->pwd.text);
    }
    request.reply(reply);
}

void createPlayer(World& world, const Request& request) {
    auto wanted = request.as<CreateAchi>();
    std::optional<int32_t> refusal = world.refusal(CreateAchi::serverletName);
    if (world.isNamed(wanted->name)) refusal = ProtocolConstants::NICKNAME_REPEAT;
    if (wanted->abc != CHECK_CODE || request.player->account.empty() || request.player->data) refusal = 0;
    if (refusal) {
        Ref<CreateAchiF> reply = make<CreateAchiF>();
        reply->rlt = *refusal;
        return request.reply(reply);
    }
    request.player->data = character(world, wanted->name);
    furnish(world, *request.player);
    answerLogin(world, request, request.player);
}

/// Stores which step of the guide a new player has reached. The last step is stored twice, because clients take
/// several entries to mean that the guide is finished.
void playerGuided(World&, const Request& request) {
    const int32_t step = request.as<PlayerGuide>()->g.get(0);
    if (!request.player->data) return;
    if (step == GUIDE_DONE) request.player->data->g = {step, step};
    else request.player->data->g = {step};
}

void noted(World&, const Request&) {}

} // namespace

void addLogin(Answers& answers) {
    answers.add(servletOf<PlayerLogin>(), playerLogin);
    answers.add(servletOf<RegsiterInfo>(), playerRegister);
    answers.add(servletOf<CreateAchi>(), createPlayer);
    answers.add(servletOf<PlayerGuide>(), playerGuided);
    answers.add(servletOf<NewerGuideStart>(), noted);
    answers.add(servletOf<ILR>(), noted);
}

} // namespace qm::sample
