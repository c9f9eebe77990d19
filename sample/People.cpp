/*
 * Supplies the people of the world, both players and the server's own, and changes what a player
 * owns. `people` fills the world's neighbours on first use and puts them behind the players, an
 * order that `Social::of` relies on. `Social::of` creates a player's social data once, and
 * `signIn`, `mailbox` and `sendByMail` reach it that way. `infoOf`, `give` and the creation of
 * social data use `player.data` without a test, so it must be set.
 */
#include "sample/People.h"

#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/services/Calendar.h"
#include "sample/Clans.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Root.h"

#include <bit>

namespace qm::sample {

namespace {

constexpr const char* names[] = {"林海", "秋水", "阿哲", "暮雪", "小满", "长弓", "青柠", "老猫", "江南", "飞鸟"};

// `number` indexes `names` and must stay below its size. All statistics fall or rise with it, so
// neighbour 0 is the strongest: `exp` goes from 90,000 down to 9,000 for number 9. The formulas
// allow 13 names at most, because `wc` is 60 for number 12 but -10 for number 13.
Ref<Player> neighbour(const World& world, int32_t number) {
    Ref<Player> player = make<Player>();
    player->account = "neighbour" + toText(number) + "-1";
    player->residentId = -Player::NEIGHBOURS - number;
    Ref<LoginRe> data = player->data = make<LoginRe>();
    data->n = names[number];
    data->amid = PropIDConstants::QM_ROLE;
    data->exp = 90'000 / (number + 1);
    data->lv = LevelInfo::getLevelFromExp(data->exp);
    data->wc = 900 - 70 * number, data->lc = 300 + 20 * number, data->fc = number;
    data->bc = data->wc + data->lc + data->fc;
    data->kc = 8000 - 613 * number, data->dc = 5000 - 210 * number;
    data->hc = data->kc / 5, data->nc = data->kc / 20, data->gc = data->kc / 30;
    data->yxb = 400'000 / (number + 2), data->jf = 7000 - 500 * number, data->rmb = 3000 / (number + 1);
    data->ap = 400 - 30 * number;
    // Numbers 0, 3, 6 and 9 are members, with qualities 1 to 4 and `vip` from 0 to 8100. The
    // others get -1 and quality 0.
    data->vip = number % 3 ? -1 : 900 * number;
    data->vipquality = number % 3 ? 0 : number / 3 + 1;
    data->zd = number % 2 ? "" : "远山";
    data->plt = world.time() - number * DateUtil::DAY / 3;
    return player;
}

Ref<Em> mail(const World& world, int32_t id, const char* subject, const char* text, const std::vector<Item>& items) {
    Ref<Em> mail = make<Em>();
    mail->id = id;
    mail->sender = "系统";
    mail->subject = subject;
    mail->text = text;
    // The id also sets the age: mail 3 looks three days old. Callers that need another time
    // overwrite `st` afterwards.
    mail->st = world.time() - id * DateUtil::DAY;
    // Set even without items, so that such mail has an empty list.
    mail->dj = List<Ref<Att>>::of();
    for (const Item& item : items) {
        Ref<Att> attachment = make<Att>();
        attachment->id = item.id;
        attachment->num = item.count;
        attachment->dur = std::max(toInt32(item.days), 0);
        mail->dj.push(attachment);
    }
    return mail;
}

// How long mail is kept, in ms: unread mail after it was sent, read mail after it was read
constexpr double UNREAD_STAYS = 30 * DateUtil::DAY, READ_STAYS = 3 * DateUtil::DAY;

/// Sample mail for a new player. The last one expires after three hours unless he reads it.
List<Ref<Em>> firstMails(const World& world) {
    constexpr double left = DateUtil::DAY / 8;
    const Ref<Em> ending = mail(world, 4, "新兵试用装备", "这把步枪借你用七天，请尽快领取。", {{305, 1, 7}, {9996, 5}});
    // Dates the mail 29 days and 21 hours back, which leaves three of the 30 days' last hours
    // before `mailbox` drops it.
    ending->st = world.time() - UNREAD_STAYS + left;
    return {mail(world, 1, "欢迎来到战场", "指挥官，这份补给请收下。", {{PropIDConstants::LA_BA, 5}, {9991, 1000}}),
            mail(world, 2, "服务器维护公告", "每周二凌晨例行维护，感谢您的耐心等待。", {}),
            mail(world, 3, "周末活动奖励", "感谢参与周末活动。", {{2101, 1}}), ending};
}

// Needs `player.social`. A player without a link gets no notice, but the mail still waits in his
// list.
void arrive(Player& player, const Ref<Em>& mail) {
    player.social->mails.push(mail);
    if (!player.links.empty()) player.links.back()->notify(make<NewE>());
}

/// Sends one more sample mail 45 s after the first login, so that one arrives while the player is online.
void sendMailSoon(const World& world, Player& player) {
    constexpr int soon = 45'000;
    const Ref<Em> news =
        mail(world, 6, "前线快报", "新的补给已经送到，祝你旗开得胜。", {{9991, 500}, {PropIDConstants::LA_BA, 1}});
    // The mail is finished now, with its future arrival time, because the callback holds only the
    // player and the mail, not the world.
    news->st = world.time() + soon;
    EventLoop::current().after(soon, guarded(&player, [&player, news] { arrive(player, news); }));
}

} // namespace

// --- People ------------------------------------------------------------------------------------------------------

std::vector<Ref<Player>> people(World& world) {
    // Creates the neighbours once; later calls return the same objects, so changes to them last
    // while the world does.
    if (world.neighbours.empty())
        for (int32_t i = 0; i < std::ssize(names); ++i) world.neighbours.push_back(neighbour(world, i));
    std::vector<Ref<Player>> all;
    for (const Ref<Player>& player : world.players)
        if (player->data) all.push_back(player);
    all.insert(all.end(), world.neighbours.begin(), world.neighbours.end());
    return all;
}

// The first match wins: players and neighbours, then those in rooms, then whoever `Clans` finds.
Ref<Player> person(World& world, const std::string& account) {
    std::vector<Ref<Player>> all = people(world);
    for (const auto& [id, room] : world.rooms) all.insert(all.end(), room.players.begin(), room.players.end());
    auto found = std::find_if(all.begin(), all.end(), [&](auto& player) { return player->account == account; });
    return found == all.end() ? Clans::of(world).person(account) : *found;
}

Ref<PlayerBroadcastInfo> infoOf(const Player& player) {
    const LoginRe& data = *player.data;
    Ref<PlayerBroadcastInfo> info = make<PlayerBroadcastInfo>();
    info->aid = make<UserID>();
    info->aid->aid = player.account;
    info->n = data.n;
    info->l = data.lv;
    info->iv = data.vip;
    info->quality = data.vipquality;
    // `vip` can be -1, which is raised to 0 before the level is looked up.
    if (data.vipquality > 0) info->vl = VipVO::reachedLevel(std::max(data.vip, 0));
    // Residents count as online if their id is even. The test for a nonzero id comes first,
    // because players have 0, which is even too, and would otherwise never appear offline.
    info->st = !player.links.empty() || (player.residentId && player.residentId % 2 == 0);
    info->amid = data.amid;
    info->zd = data.zd;
    info->lastlogouttime = data.plt;
    fillCrest(*info, data);
    return info;
}

// --- A player's mail, goods and membership -----------------------------------------------------------------------

Social& Social::of(World& world, Player& player) {
    if (player.social) return *player.social;
    Social& social = *(player.social = make<Social>());
    const std::vector<Ref<Player>> all = people(world);
    // Index of the first neighbour. It must be computed after `people`, which may only now have
    // created them. With 3 players and 10 neighbours it is 3, so entries 3 to 6 become friends and
    // entry 12 sends the request.
    const size_t known = all.size() - world.neighbours.size();
    LoginRe& data = *player.data;
    // Lists that already exist, such as restored ones, are kept.
    if (data.fr.none())
        for (size_t i = known; i < known + 4; ++i) data.fr.push(infoOf(*all[i])->aid);
    if (data.bl.none()) data.bl = List<Ref<UserID>>::of();
    if (data.ts.none()) data.ts = {"a_101", "a_201"};
    social.requests = {all.back()->account};
    social.mails = firstMails(world);
    sendMailSoon(world, player);
    return social;
}

Social& Social::signIn(World& world, Player& player) {
    Social& social = of(world, player);
    const Calendar now = Calendar::local(world.time());
    // Counting months as 12 * year + month puts January directly after December, so the test for a
    // skipped month below also works across years.
    const int32_t month = 12 * now.year + now.month, before = std::exchange(social.month, month);
    if (before != month) {
        const int32_t signedIn = std::popcount(static_cast<uint32_t>(social.days));
        // Day 0 of this month is the last day of the previous one, so this is the previous month's
        // length.
        const int32_t length = Calendar::local(Calendar::fromLocal(now.year, now.month, 0)).day;
        int32_t run = 0;
        while (run < length && social.days & bitOf(length - run)) ++run;
        // Carries over the run that reached the end of last month. In a month of 30 days, sign-ins
        // on days 28 to 30 give 3. If all 30 are set, the run began earlier and the old `run_` is
        // added. A skipped month gives 0. This has to happen before `days` is cleared.
        social.run_ = before + 1 < month ? 0 : run < length ? run : run + social.run_;
        social.earlier_ += signedIn;
        social.days = 0;
        if (before == 0 && player.isOfOld) // sample data: sign-ins on three out of four earlier days of this month
            for (int32_t day = 1; day < now.day; ++day)
                if (day % 4 != 0) social.days |= bitOf(day);
        social.freeMakeUps = 2;
        social.taken.clear();
    }
    // Setting a bit twice changes nothing, so repeated logins on one day count once.
    social.days |= bitOf(now.day);
    return social;
}

int32_t Social::daysOfAll() const { return earlier_ + std::popcount(static_cast<uint32_t>(days)); }

// Starts from the run carried over from last month: with `run_` 3 and days 1 and 2 set, the run is
// 5. Days that a shorter month lacks have no bit and merely end the run.
int32_t Social::longestRun() const {
    constexpr int32_t longestMonth = 31;
    int32_t longest = run_, run = run_;
    for (int32_t day = 1; day <= longestMonth; ++day) {
        run = days & bitOf(day) ? run + 1 : 0;
        longest = std::max(longest, run);
    }
    return longest;
}

List<Ref<Em>>& Social::mailbox(World& world, Player& player) {
    List<Ref<Em>>& mails = of(world, player).mails;
    // Reading restarts the term: mail read on its 29th day stays three more days, and mail read at
    // once goes after three instead of 30.
    for (const Ref<Em>& mail : mails.items())
        if (world.time() >= (mail->isRead ? mail->rt + READ_STAYS : mail->st + UNREAD_STAYS)) mails.remove(mail);
    return mails;
}

// All or nothing: room is checked before anything changes, so after false the caller can still
// send the same items by mail.
bool give(World& world, const Ref<Player>& player, const std::vector<Item>& items) {
    Storehouse& house = Storehouse::of(*player);
    if (!house.hasRoomFor(items)) return false;
    LoginRe& data = *player->data;
    // A copy, from which the gains are computed once all items are credited. `StUp` carries
    // differences, but `Mn` the new total: 40 `rmb` plus 10 is sent as 50.
    const LoginRe before = data;
    for (const Item& item : items) credit(data, item);
    Ref<StUp> gains = make<StUp>();
    gains->g = data.yxb - before.yxb;
    gains->e = data.exp - before.exp;
    gains->s = data.jf - before.jf;
    gains->m = data.md - before.md;
    if (gains->g || gains->e || gains->s || gains->m) world.push(player, gains);
    if (data.rmb != before.rmb) {
        Ref<Mn> balance = make<Mn>();
        balance->m = data.rmb;
        world.push(player, balance);
    }
    const Delivery delivery = house.deliver(items, world.time());
    Ref<InUp> goods = make<InUp>();
    delivery.fill(*goods);
    if (!delivery.empty()) world.push(player, goods);
    return true;
}

void sendByMail(World& world, const Ref<Player>& player, const std::vector<Item>& items) {
    // Mail 6 may still be waiting for its timer and be absent from the list, so counting from the
    // list alone could issue its id again.
    int32_t id = 10; // above the ids of the first mails
    for (const Ref<Em>& one : Social::of(world, *player).mails.items()) id = std::max(id, one->id + 1);
    const Ref<Em> parcel = mail(world, id, "仓库已满", "仓库放不下的物品在这里，整理好仓库后请领取。", items);
    // Replaces the date from `mail`, which would make parcel 10 ten days old.
    parcel->st = world.time();
    arrive(*player, parcel);
}

void announce(const World& world, const Player& about, int32_t kind, int32_t value) {
    const Ref<BannerI> line = make<BannerI>();
    line->t = kind;
    line->n = about.data->n;
    line->v = value;
    const Ref<Banner> news = make<Banner>();
    news->b.push(line);
    for (const Ref<Player>& listener : world.players)
        if (listener->data) world.push(listener, news);
}

void endMemberships(const World& world) {
    const double now = world.time();
    for (const Ref<Player>& player : world.players) {
        if (!player->data) continue;
        LoginRe& data = *player->data;
        const int32_t before = data.vipquality;
        // While `tvid` runs, `paidTier` holds the quality to return to. It becomes 0 here, so
        // later calls skip this line and don't overwrite the restored quality.
        if (player->paidTier && hasEnded(data.tvid, now)) data.vipquality = std::exchange(player->paidTier, 0);
        // Comes second so that it prevails when both have ended: quality 3 with `paidTier` 1 first
        // drops to 1, then to 0.
        if (hasEnded(data.vid, now)) data.vipquality = player->paidTier = 0;
        if (data.vipquality != before) tellMembership(world, player);
    }
}

void tellMembership(const World& world, const Ref<Player>& player) {
    const LoginRe& data = *player->data;
    Ref<VN> push = make<VN>();
    push->vip = data.vip;
    push->vid = data.vid;
    push->quality = data.vipquality;
    push->tvid = data.tvid;
    world.push(player, push);
}

void setLevel(LoginRe& data, int32_t level) {
    data.lv = level;
    // Takes the middle between the two thresholds, so that `exp` agrees with the level and lies at
    // neither edge.
    data.exp = (LevelConfig::upExp(level - 1) + LevelConfig::upExp(level)) / 2;
}

Ref<LoginRe> resident(const std::string& name, int32_t level) {
    const auto& characters = PropConfig::instance().characters;
    const Ref<LoginRe> data = make<LoginRe>();
    data->n = name;
    setLevel(*data, level);
    data->amid = PropIDConstants::QM_ROLE;
    // An empty table keeps the default character and avoids a remainder by 0. With 5 characters,
    // level 9 gets index 2, and level 23 wraps around to index 0. The level mustn't be negative.
    if (characters.size() > 0) // better characters come later in the table
        data->amid = characters.getValueAtIndex(level / 4 % characters.size())->id;
    data->vip = -1;
    data->wc = 9 * level, data->lc = 8 * level;
    data->bc = data->wc + data->lc;
    data->kc = 130 * level, data->dc = 120 * level;
    data->hc = 21 * level, data->nc = 6 * level, data->gc = 4 * level;
    return data;
}

double firstOfMonth(const World& world) {
    const Calendar now = Calendar::local(world.time());
    return Calendar::fromLocal(now.year, now.month, 1);
}
double monday(const World& world) {
    const Calendar now = Calendar::local(world.time());
    // `weekday` counts from Sunday as 0, so Monday goes back 0 days and Sunday 6. On Wednesday the
    // 2nd the day becomes 0, the last day of the previous month, which `fromLocal` must accept as
    // it does in `signIn`.
    return Calendar::fromLocal(now.year, now.month, now.day - (now.weekday + 6) % 7);
}
double midnight(const World& world) {
    const Calendar now = Calendar::local(world.time());
    return Calendar::fromLocal(now.year, now.month, now.day);
}

} // namespace qm::sample
