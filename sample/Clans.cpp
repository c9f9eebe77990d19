/*
 * Runs the clans of a world: members, applications, activity by day and season, gifts, and the
 * residents' clans that exist from the start. Clans::of is the way in; it furnishes the clans on
 * first use and brings day and season up to date on every call, so daily counters should be read
 * through it. A fight raises the activity of members and clan, and newly reached levels lay gifts
 * for both. lasting selects what to store, and takeBack merges a stored clan with the furnished
 * ones.
 */
#include "sample/Clans.h"

#include "config/ShieldConfig.h"
#include "config/team/TeamActiveAddConfig.h"
#include "config/team/TeamActiveGiftConfig.h"
#include "config/team/TeamActiveLevelConfig.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamGiftConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "config/team/TeamSeasonConfig.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Squads.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

#include <algorithm>
#include <random>

namespace qm::sample {

static constexpr double SOON = 10; // seconds until residents apply to a clan, or admit an applicant

// --- One clan ----------------------------------------------------------------------------------------------------

void Clan::takeProgress(const Clan& from) {
    // Copies what a clan has earned, but not its id, name, members, applicants or notice. Both
    // lasting and takeBack rely on this split, so a new field for progress has to be added here to
    // survive storage of a residents' clan.
    day = from.day, season = from.season;
    active = from.active, activeToday = from.activeToday;
    honour = from.honour, honourToday = from.honourToday;
    std::ranges::copy(from.records, records);
    periods = from.periods;
    battles = from.battles;
    gifts = from.gifts;
    firstGift = from.firstGift, leavers = from.leavers;
}

// Gift ids and firstGift come from the same newId counter, so a gift laid after the season began
// has the higher id.
bool Clan::isOfSeason(const MGfIf& gift) const { return gift.id >= firstGift; }

int32_t Clan::level() const { return TeamLevelConfig::getLvByHonor(honour); }

Ref<ClanMember> Clan::memberOf(const std::string& account) const {
    // Members are matched by account, so another Player object of the same account is found as
    // well.
    auto found = std::ranges::find(members, account, [](auto& member) { return member->player->account; });
    return found == members.end() ? Ref<ClanMember>() : *found;
}
// The leader is whoever holds the highest post, and the first of them if several do. The clan must
// have a member, as the result is dereferenced unchecked.
const Player& Clan::leader() const { return *(*std::ranges::max_element(members, {}, &ClanMember::post))->player; }
int32_t Clan::holders(int32_t post) const {
    return static_cast<int32_t>(std::ranges::count(members, post, &ClanMember::post));
}

int32_t identityOf(const ClanMember& member) {
    int32_t identity = 1;
    // The last row whose threshold is met wins, so the rows must rise by activity. With thresholds
    // of 0, 100 and 500 for identities 1, 2 and 3, a member with 120 gets 2.
    for (const Ref<TeamMemberIdentityVO>& row : TeamMemberIdentityConfig::getAll())
        if (row->active <= member.active) identity = row->identity;
    return identity;
}

// --- All clans ---------------------------------------------------------------------------------------------------

Clans& Clans::of(World& world) {
    if (!world.clans) {
        // Stored in the world before furnish runs, so that a call of Clans::of from within finds
        // this object instead of making another.
        world.clans = make<Clans>(world);
        world.clans->furnish();
    }
    // No timer marks the change of day; it is noticed here, on the first access afterwards.
    world.clans->beginDay();
    return *world.clans;
}
Clans::Clans(World& world) : world_(world) {}

// Whole days in the world's time. The number is compared for equality to tell whether a stored day
// is still the current one.
int32_t Clans::today() const { return toInt32(world_.time() / DateUtil::DAY); }

void Clans::beginDay() {
    const Ref<TeamSeasonVO> current = season();
    for (const Ref<Clan>& clan : clans_) {
        // Checked ahead of the day, because a season may begin when the day's counters were
        // already reset. Between seasons nothing is reset.
        if (current && clan->season != current->id) beginSeason(*clan, current->id);
        if (std::exchange(clan->day, today()) == today()) continue;
        clan->activeToday = clan->honourToday = 0;
        for (const Ref<ClanMember>& member : clan->members) member->today = 0;
    }
}

/// Resets the clan's activity, so that members get the gifts of each activity level again. Gifts that still wait stay.
void Clans::beginSeason(Clan& clan, int32_t season) {
    if (std::exchange(clan.season, season) == 0) return; // the clan is new, or was stored by an older version
    clan.active = 0;
    // Gifts laid so far have lower ids and stop counting as gifts of this season, although they
    // stay in the members' lists.
    clan.firstGift = world_.newId();
    clan.leavers.clear();
    // With taken at 0 and the old gifts ignored, layGifts starts from level 1 again.
    for (const Ref<ClanMember>& member : clan.members) member->taken = 0;
}

std::vector<Ref<Clan>> Clans::ranked(int32_t size) const {
    // Records come in two kinds, as in fought: index 0 for fights of size 1, index 1 for larger
    // ones.
    const size_t record = size == 1 ? 0 : 1;
    std::vector<Ref<Clan>> all = clans_;
    // Sorts a copy, most wins first. The stable sort leaves clans with equal wins in the order of
    // clans_, so their ranks don't jump between calls.
    std::ranges::stable_sort(all, std::greater(), [&](auto& clan) { return clan->records[record].wins; });
    return all;
}

static Ref<Clan> firstOf(const std::vector<Ref<Clan>>& clans, const Function<bool(const Clan&)>& test) {
    for (const Ref<Clan>& clan : clans)
        if (test(*clan)) return clan;
    return {};
}
Ref<Clan> Clans::byId(int32_t id) const {
    return firstOf(clans_, [id](const Clan& clan) { return clan.id == id; });
}
Ref<Clan> Clans::byName(const std::string& name) const {
    return firstOf(clans_, [name](const Clan& clan) { return clan.name == name; });
}
Ref<Clan> Clans::clanOf(const Player& player) const {
    return firstOf(clans_, [&](const Clan& clan) { return static_cast<bool>(clan.memberOf(player.account)); });
}
Ref<Player> Clans::person(const std::string& account) const {
    for (const Ref<Clan>& clan : clans_)
        if (const Ref<ClanMember> member = clan->memberOf(account)) return member->player;
    return {};
}

// Rights hang on the post held in the player's own clan; somebody without a clan has none.
bool Clans::may(const Player& player, int32_t right) const {
    const Ref<Clan> clan = clanOf(player);
    if (!clan) return false;
    const List<int32_t> rights = TeamDutyConfig::getRightsByPost(clan->memberOf(player.account)->post);
    return std::ranges::count(rights.items(), right) > 0;
}

Ref<TeamSeasonVO> Clans::season() const {
    // The start belongs to the season and the end doesn't, so seasons that touch never overlap.
    // The result is null between seasons.
    for (const Ref<TeamSeasonVO>& season : TeamSeasonConfig::rows())
        if (DateUtil::str2Time(season->starttime) <= world_.time() &&
            world_.time() < DateUtil::str2Time(season->endtime))
            return season;
    return {};
}

// --- Members -----------------------------------------------------------------------------------------------------

Ref<Clan> Clans::add(const std::string& name, const std::string& announcement, int32_t volume) {
    // The new clan has no members yet, and its caller must join a leader before leader() may be
    // used. Its season is left alone, so the next beginDay just notes the current one.
    const Ref<Clan> clan = clans_.emplace_back(make<Clan>());
    clan->id = world_.newId();
    clan->name = name;
    clan->announcement = announcement;
    clan->volume = volume;
    clan->day = today();
    return clan;
}

void Clans::join(Clan& clan, const Ref<Player>& player, int32_t post, int32_t active) {
    const Ref<ClanMember> member = clan.members.emplace_back(make<ClanMember>());
    member->player = player;
    member->post = post;
    member->active = active;
    // A returning member continues at the gift level he had when he left, so leaving and joining
    // again doesn't bring the same gifts twice. extract also deletes the note.
    if (const auto former = clan.leavers.extract(player->account)) member->taken = former.mapped();
    player->data->zd = clan.name;
    // Comes last because the gifts depend on taken and, through the identity, on active.
    layGifts(clan, *member);
}

void Clans::tellChanged(const Clan& clan, const Player* by) const {
    // Whoever made the change is left out, as he gets his own reply; with null everybody is told.
    for (const Ref<ClanMember>& member : clan.members)
        if (member->player.get() != by) world_.push(member->player, make<NtfyR>());
}

/// Creates a clan, with one gift for its leader to hand out.
Ref<Clan> Clans::found(const std::string& name, const Ref<Player>& leader) {
    // A clan id of 0 withdraws his applications everywhere, so no other clan can still admit him.
    withdraw(*leader, 0);
    const Ref<Clan> clan = add(name, "", TeamConfig::initVolume());
    join(*clan, leader, TeamDutyConfig::maxPost(), 0);
    // Level 1 may lay several pieces; the loop below keeps the first.
    layTeamGifts(*clan, 1);
    while (clan->gifts.size() > 1) clan->gifts.remove(clan->gifts.at(1));
    return clan;
}

void Clans::admit(Clan& clan, const Ref<Player>& player, const Player* by) {
    withdraw(*player, 0);
    join(clan, player, TeamDutyConfig::minPost(), 0);
    tellChanged(clan, by);
}

void Clans::remove(Clan& clan, const Player& player, const Player* by) {
    // The Ref keeps the member alive after he is erased from the list. dissolve passes a player
    // reached through that very entry, and he is still needed below.
    const Ref<ClanMember> member = clan.memberOf(player.account);
    if (!member) return;
    std::erase(clan.members, member);
    // Kept for join, in case he comes back this season. A level of 0 needs no note, as it is the
    // default.
    if (member->taken > 0) clan.leavers[player.account] = member->taken;
    // A member put out by somebody else is dismissed from his squad and notified; one who goes by
    // himself simply leaves it.
    if (&player != by) Squads::of(world_).dismiss(member->player);
    else Squads::of(world_).leave(member->player);
    member->player->data->zd.clear();
    if (&player != by) world_.push(member->player, make<NtfyR>());
    tellChanged(clan, by);
}

void Clans::dissolve(const Ref<Clan>& clan, const Player* by) {
    while (!clan->members.empty()) remove(*clan, *clan->members.back()->player, by);
    std::erase(clans_, clan);
}

void Clans::rename(Clan& clan, const std::string& name) {
    clan.name = name;
    // Each member's data holds a copy of the clan's name, which has to follow.
    for (const Ref<ClanMember>& member : clan.members) member->player->data->zd = name;
}

// --- Applications ------------------------------------------------------------------------------------------------

bool Clans::isRunning(const Ref<RcutIf>& notice) const { return notice && notice->et > world_.time(); }

bool Clans::wants(const RcutIf& notice, Player& player) const {
    const LoginRe& data = *player.data;
    // All limits are minimums. A ladder limit of 0 or less asks for nothing and saves the lookup.
    return data.lv >= notice.lv && data.vipquality >= notice.vq &&
           (notice.llv <= 0 || Ladder::of(world_).levelOf(player) >= notice.llv);
}

void Clans::apply(const Ref<Clan>& clan, const Ref<Player>& player) {
    clan->applicants.push_back({player, world_.time()});
    // Only members whose post lets them handle applications are told.
    for (const Ref<ClanMember>& member : clan->members)
        if (may(*member->player, TeamDutyConfig::RIGHT_APPLY)) world_.push(member->player, make<NtfyR>());
    if (!clan->answersSoon) return;
    EventLoop::current().after(toInt64(SOON * 1000), guarded(this, [this, clan, player] {
                                   // Ten seconds have passed, and the application may be gone by
                                   // then, for instance because another clan admitted the player.
                                   // It is looked up again before he is admitted.
                                   const auto waits = [&](auto& one) { return one.player == player; };
                                   if (std::ranges::any_of(clan->applicants, waits)) admit(*clan, player);
                               }));
}

void Clans::withdraw(const Player& player, int32_t clanId) {
    for (const Ref<Clan>& clan : clans_)
        if (clanId == 0 || clan->id == clanId)
            std::erase_if(clan->applicants, [&](auto& one) { return one.player.get() == &player; });
}

std::vector<Ref<Clan>> Clans::applications(const Player& player) const {
    std::vector<Ref<Clan>> found;
    for (const Ref<Clan>& clan : clans_)
        if (std::ranges::any_of(clan->applicants, [&](auto& one) { return one.player.get() == &player; }))
            found.push_back(clan);
    return found;
}

void Clans::sendApplicants(const Ref<Clan>& clan) {
    EventLoop::current().after(toInt64(SOON * 1000), guarded(this, [this, clan] {
                                   constexpr int32_t count = 3;
                                   // The notice may have run out, or the clan may have been
                                   // dissolved, during the wait.
                                   if (!isRunning(clan->notice) || !byId(clan->id)) return;
                                   for (int32_t i = 0; i < count; ++i) {
                                       // The three candidates have levels 20, 29 and 38. A notice
                                       // that asks for level 25 turns the first away, and he is
                                       // simply forgotten.
                                       const Ref<Player> player = resident(RandomNameConfig::getName(), 20 + 9 * i);
                                       if (!wants(*clan->notice, *player)) continue;
                                       // With ia set, applicants get in without approval as long
                                       // as there is room. Otherwise they apply like players and
                                       // wait.
                                       if (!clan->notice->ia) apply(clan, player);
                                       else if (std::ssize(clan->members) < clan->volume) admit(*clan, player);
                                   }
                               }));
}

// --- Rewards of battles ------------------------------------------------------------------------------------------

namespace {

/// One entry of a list like "2402:1,2101:1:2": id, count and days. If the days are missing or -1, it lasts for ever.
struct Award {
    int32_t id, count, days;
};
std::vector<Award> awards(const std::string& text) {
    std::vector<Award> all;
    // "2402:1,2101:1:2" gives {2402, 1, -1} and {2101, 1, 2}. An entry without a count is skipped,
    // which also covers an empty text.
    for (const std::string& entry : split(text, ",")) {
        const std::vector<std::string> parts = split(entry, ":");
        if (parts.size() >= 2)
            all.push_back({toInt32(parts[0]), toInt32(parts[1]), parts.size() > 2 ? toInt32(parts[2]) : -1});
    }
    return all;
}

/// Returns the part of a gain that the daily limit still allows, and adds it to `today`.
int32_t withinLimit(int32_t gain, int32_t& today, int32_t limit) {
    // With a limit of 100 and 90 already gained, a gain of 25 becomes 10. The inner max keeps the
    // upper bound from going below 0 if today already exceeds the limit, since clamp needs ordered
    // bounds.
    gain = std::clamp(gain, 0, std::max(0, limit - today));
    today += gain;
    return gain;
}

} // namespace

/// Adds the gifts for each activity level that the clan has reached since the member last got some.
void Clans::layGifts(const Clan& clan, ClanMember& member) const {
    const int32_t reached = TeamActiveLevelConfig::getLvByActive(clan.active);
    // The highest level already served is the greater of taken and the levels of this season's
    // waiting gifts. With taken 2, a waiting gift of level 3 and level 5 reached, the loop lays
    // levels 4 and 5.
    int32_t laid = member.taken;
    for (const Ref<MGfIf>& gift : member.gifts.items())
        if (clan.isOfSeason(*gift)) laid = std::max(laid, gift->lv);
    for (int32_t level = laid + 1; level <= reached; ++level)
        for (const Ref<TeamActiveGiftVO>& row : TeamActiveGiftConfig::getNormalAwardByLv(level)) {
            // A level may have different gifts for different identities, and the member gets those
            // for his identity at this moment.
            if (row->idt != identityOf(member)) continue;
            for (const Award& award : awards(row->gift)) {
                const Ref<MGfIf> gift = make<MGfIf>();
                gift->id = world_.newId();
                gift->gid = award.id;
                gift->num = award.count;
                gift->d = award.days;
                gift->lv = level;
                gift->et = world_.time() + 30 * DateUtil::DAY;
                member.gifts.push(gift);
            }
        }
}

void Clans::layTeamGifts(Clan& clan, int32_t level) const {
    const Ref<TeamGiftVO> row = TeamGiftConfig::getSpecialAwardByLv(level);
    if (!row) return;
    for (const Award& award : awards(row->gift))
        for (int32_t i = 0; i < award.count; ++i) { // each piece is a gift of its own, for one member
            const Ref<TGfIf> gift = make<TGfIf>();
            gift->id = toText(world_.newId());
            gift->gid = award.id;
            gift->et = world_.time() + 7 * DateUtil::DAY;
            clan.gifts.push(gift);
        }
}

void Clans::fought(Clan& clan, const Fight& fight) {
    constexpr int32_t shown = 20;
    // Opened before the record changes, while wins() doesn't include this fight yet.
    clan.periods.begin(world_, [&] { return clan.wins(); });
    Clan::Record& record = clan.records[fight.size == 1 ? 0 : 1];
    // A loss ends the run, while best keeps the longest one. From run 3 and best 9, a win gives 4
    // and 9.
    record.run = fight.won ? record.run + 1 : 0;
    record.wins += fight.won;
    record.best = std::max(record.best, record.run);

    const Ref<TBtlIf> entry = make<TBtlIf>();
    entry->rt = fight.won;
    entry->lc = record.run;
    entry->vname = fight.opponent;
    entry->ldrn = fight.captain;
    entry->vldrn = fight.otherCaptain;
    entry->t = world_.time();
    entry->tp = fight.size;
    // Newest first, so the surplus entry at index 20 is the oldest.
    clan.battles.insert(0, entry);
    while (clan.battles.size() > shown) clan.battles.remove(clan.battles.at(shown));

    // Members of larger squads gain more.
    double factor = 1;
    // The last row that the squad is large enough for wins, so rows must rise by num. With rows
    // for 3 and 5, a squad of four takes the one for 3. Squad mates from outside the clan count
    // towards the size.
    for (const Ref<TeamActiveAddVO>& row : TeamActiveAddConfig::rows())
        if (row->num <= std::ssize(fight.squad)) factor = row->pnt;
    // Noted before any gain, so that the loop below can tell which levels this fight has crossed.
    const int32_t before = TeamActiveLevelConfig::getLvByActive(clan.active);
    for (const Ref<Player>& player : fight.squad) {
        const Ref<ClanMember> member = clan.memberOf(player->account);
        if (!member) continue;
        const int32_t gain = withinLimit(toInt32(TeamConfig::battleBaseActive() * factor), member->today,
                                         TeamConfig::memberDailyActiveLimit());
        member->active += gain;
        // The clan gains what the member was allowed, cut again by its own limit. If he earns 20
        // and the clan has 5 left today, he keeps 20 and the clan gets 5.
        clan.active += withinLimit(gain, clan.activeToday, TeamConfig::teamDailyActiveLimit());
    }
    clan.honour += withinLimit(fight.won ? TeamConfig::battleWinBaseHonor() : TeamConfig::battleLoseBaseHonor(),
                               clan.honourToday, TeamConfig::teamDailyHonorLimit());
    // A jump from level 2 to 4 lays the team gifts of 3 and 4, once, because the next fight starts
    // from 4.
    for (int32_t level = before + 1; level <= TeamActiveLevelConfig::getLvByActive(clan.active); ++level)
        layTeamGifts(clan, level);
    // The clan's level counts for everybody, so members who didn't fight get their gifts as well.
    for (const Ref<ClanMember>& member : clan.members) layGifts(clan, *member);
    tellChanged(clan, nullptr);
}

// --- Stored clans ------------------------------------------------------------------------------------------------

std::vector<Ref<Clan>> Clans::lasting() const {
    std::vector<Ref<Clan>> all;
    for (const Ref<Clan>& clan : clans_) {
        if (!clan->ofResidents) {
            all.push_back(clan);
            continue;
        }
        // furnish builds residents' clans anew, so a reduced copy is enough: the progress and the
        // real players. The name matters most, because takeBack finds the furnished clan by it.
        const Ref<Clan> players = make<Clan>();
        players->id = clan->id;
        players->ofResidents = true;
        players->name = clan->name;
        players->takeProgress(*clan);
        std::ranges::copy_if(clan->members, std::back_inserter(players->members),
                             [](const Ref<ClanMember>& member) { return !member->player->residentId; });
        // Without a player in it, a residents' clan isn't stored and starts over with its
        // furnished figures.
        if (!players->members.empty()) all.push_back(players);
    }
    return all;
}

bool Clans::takeBack(const Ref<Clan>& known) {
    const Ref<Clan> clan = known->ofResidents ? byName(known->name) : known;
    std::vector<Ref<ClanMember>> members;
    // The stored list is emptied first, since for a players' clan known and clan are the same
    // object and the members are added again below.
    for (const Ref<ClanMember>& member : std::exchange(known->members, {})) {
        // Players are replaced by the world's own objects, so that the clan and the rest of the
        // server share one. Those without an account or data drop out below; residents stay as
        // stored.
        if (!member->player->residentId) member->player = world_.byAccount(member->player->account);
        if (member->player && member->player->data) members.push_back(member);
    }
    // all_of is true for an empty list too, so a clan without any real player left is not
    // restored.
    if (!clan || std::ranges::all_of(members, [](auto& member) { return member->player->residentId != 0; }))
        return false;
    for (const Ref<ClanMember>& member : members) {
        // Gains of an earlier day mustn't count against today's limit.
        if (known->day != today()) member->today = 0;
        member->player->data->zd = clan->name;
        clan->members.push_back(member);
    }
    // The players have been merged into a furnished clan, which already has its leader and its
    // place in clans_.
    if (clan != known) {
        if (known->honour) clan->takeProgress(*known); // honour 0: stored by an older version, without progress
        return true;
    }
    clans_.push_back(clan);
    (*std::ranges::max_element(clan->members, {}, &ClanMember::post))->post =
        TeamDutyConfig::maxPost(); // if the leader is gone, the highest-ranking member succeeds him
    return true;
}

// --- Residents' clans --------------------------------------------------------------------------------------------

namespace {
// A member count or volume of 0 leaves the choice to furnish.
struct Seed {
    const char *name, *slogan; // slogan "": the clan isn't recruiting
    int32_t members, volume;
    int32_t level = 0; // minimum level of applicants
    bool answersSoon = false;
};
// A clan's place in this list determines its figures and, through mateName, the names of its
// members, so new entries belong at the end. furnishNeighbours uses entries up to index 16 as
// opponents.
constexpr Seed seeds[] = {
    {"长风", "欢迎所有喜欢团战的朋友，申请后稍等片刻即可加入。", 12, 30, 0, true},
    {"破晓", "只收顶尖高手。", 24, 40, 100},
    {"铁壁", "固定队训练，人满为止。", 30, 30},
    {"星河长风破浪前行者联盟军", "名字最长的战队，等你来。每晚八点开战，周末有内部赛，欢迎新人提问。", 9, 30},
    {"雪狼", "休闲为主，有点经验就行。", 7, 30, 5},
    {"夜鹰", "夜猫子集合。", 15, 35},
    {"赤焰", ""},
    {"苍穹", ""},
    {"惊雷", ""},
    {"磐石", ""},
    {"飞羽", ""},
    {"北辰", ""},
    {"龙骧", ""},
    {"虎贲", ""},
    {"青锋", ""},
    {"玄甲", ""},
    {"孤城", ""},
    {"沧海", ""},
    {"烈风", ""},
    {"朝歌", ""},
    {"云中", ""},
    {"天狼", ""},
    {"白夜", ""},
    {"归途", ""},
};

/// Name of a resident (one of the server's own players) in a clan. It is the same whenever the server starts, because
/// players know him as their clan mate.
std::string mateName(int32_t clan, int32_t place) {
    const RandomNameConfig::Statics& names = RandomNameConfig::s();
    const std::vector<std::string>* const given[] = {&names.femaleName1, &names.femaleName2, &names.maleName1,
                                                     &names.maleName2};
    // Clan 2, place 5 gives the seed 205; seeds stay distinct while places are below 100. The
    // standard fixes the numbers of mt19937, and taking the remainder avoids distributions, whose
    // results differ between libraries.
    std::mt19937 draws(static_cast<uint32_t>(100 * clan + place));
    const auto drawn = [&](const auto& list) { return list.empty() ? std::string() : list[draws() % list.size()]; };
    // Drawn in a statement of its own, because the order in which the operands of + are evaluated
    // isn't fixed, and another order would change the names.
    const std::string family = drawn(names.families);
    return family + drawn(*given[draws() % std::size(given)]);
}
} // namespace

Ref<Player> Clans::resident(const std::string& name, int32_t level) {
    const Ref<Player> player = make<Player>();
    const int32_t number = world_.newId(); // unique across restarts: residents in stored clans keep their numbers
    player->account = "clansman" + toText(number) + "-1";
    // Any id but 0 marks a resident. Counting down from -CLANSMEN gives each clansman a different
    // one.
    player->residentId = -Player::CLANSMEN - number;
    player->data = sample::resident(name, level);
    // Spreads the times over four days in steps of half a day: number 10 gives half a day ago.
    player->data->plt = world_.time() - number % 9 * DateUtil::DAY / 2;
    return player;
}

void Clans::furnish() {
    furnishNeighbours(*add("远山", "每晚八点集合，一起打战队战。新人先看职位说明，有问题找副队长。", 30));
    for (int32_t number = 1; const Seed& seed : seeds) {
        // Without a given count a clan gets 3 to 19 members: clan 7 has 3 + 35 % 17 = 4.
        const int32_t count = seed.members ? seed.members : 3 + 5 * number % 17;
        const Ref<Clan> clan = add(seed.name, "", seed.volume ? seed.volume : 30);
        clan->honour = 9000 / number;
        // Set before the members join, because join lays gifts for the activity level that the
        // clan has by then.
        clan->active = 40 * number;
        clan->records[0] = {400 - 13 * number, number % 4, 6 + number % 5};
        // 11 and 24 have no common factor, so number * 11 % 24 takes each value from 0 to 23 once.
        // The 24 clans get different first figures from 90 to 251, in an order unlike that of
        // records[0], which falls steadily from 387 to 88.
        clan->records[1] = {90 + 7 * (number * 11 % 24), number % 3, 4 + number % 7};
        clan->answersSoon = seed.answersSoon;
        // The first member leads, the next two hold post 2 and the others post 1. Levels lie
        // between 10 and 59: member 2 of clan 1 has 10 + 17 = 27.
        for (int32_t i = 0; i < count; ++i)
            join(*clan, resident(mateName(number, i), 10 + (number * 7 + i * 5) % 50),
                 i == 0  ? TeamDutyConfig::maxPost()
                 : i < 3 ? 2
                         : 1,
                 30 * i);
        if (*seed.slogan) {
            const Ref<RcutIf> notice = clan->notice = make<RcutIf>();
            notice->a = seed.slogan;
            notice->lv = seed.level;
            // The notice of clan 3 began three hours ago and runs for three more days.
            notice->st = world_.time() - 3'600'000.0 * number;
            notice->et = world_.time() + DateUtil::DAY * number;
        }
        ++number;
    }
    // Set at the end for whatever furnish has made. Clans that players found later keep the flag
    // unset, so lasting stores them whole.
    for (const Ref<Clan>& clan : clans_) clan->ofResidents = true;
}

/// Fills the clan of the neighbours (residents whom players meet in every lobby) with members, past battles, gifts and
/// activity. Players who apply to it are admitted at once.
void Clans::furnishNeighbours(Clan& clan) {
    clan.honour = 2100;
    clan.active = 620, clan.activeToday = 60;
    clan.honourToday = 40;
    clan.records[0] = {212, 3, 9};
    clan.records[1] = {96, 1, 5};
    // Called for its effect on world_.neighbours, which the loop reads next.
    people(world_);
    // Neighbours whose data already names this clan join in list order: the first leads with
    // activity 1600, the next two get post 2 with 1300 and 1000.
    for (const Ref<Player>& player : world_.neighbours)
        if (player->data->zd == clan.name)
            join(clan, player,
                 clan.members.empty()      ? TeamDutyConfig::maxPost()
                 : clan.members.size() < 3 ? 2
                                           : 1,
                 1600 - 300 * static_cast<int32_t>(clan.members.size()));
    // Clan number 0 is free for these names, as the seeds count from 1. The nine additions also
    // ensure that the first three members used below exist.
    for (int32_t i = 0; i < 9; ++i) join(clan, resident(mateName(0, i), 12 + 4 * i), 1, 70 * i);
    // Shares the clan's 60 among three members, 20 each, so that the daily figures add up.
    for (size_t i = 0; i < 3; ++i) clan.members[i]->today = clan.activeToday / 3;
    // Lays what fights would have laid on the way up to the present level.
    for (int32_t level = 1; level <= TeamActiveLevelConfig::getLvByActive(clan.active); ++level)
        layTeamGifts(clan, level);
    for (int32_t i = 0; i < 9; ++i) {
        const Ref<TBtlIf> battle = make<TBtlIf>();
        battle->rt = i % 4 != 3;
        // Newest first, the run counts down 3, 2, 1 to the loss at i = 3, then starts over; the
        // battles lie eight hours apart.
        battle->lc = battle->rt ? 3 - i % 4 : 0;
        battle->vname = seeds[static_cast<size_t>(i) * 2].name;
        battle->ldrn = clan.members[static_cast<size_t>(i) % 3]->player->data->n;
        // The opponent at index 2 * i is clan number 2 * i + 1, and place 0 is its leader, so this
        // matches the name that furnish gives him.
        battle->vldrn = mateName(2 * i + 1, 0);
        battle->t = world_.time() - (i + 1) * DateUtil::DAY / 3;
        battle->tp = 1 + i % 2;
        clan.battles.push(battle);
    }
    const Ref<RcutIf> notice = clan.notice = make<RcutIf>();
    notice->a = "开放招募，申请即可加入。";
    notice->ia = true;
    notice->st = world_.time() - 600'000;
    notice->et = world_.time() + 2 * DateUtil::DAY;
}

} // namespace qm::sample
