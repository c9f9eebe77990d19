/*
 * Answers requests about clans: their information, founding and changing them, members' posts, and
 * gifts. The clans live in `Clans::of(world)`; handlers look up the player's clan there, check his
 * right and the limits, and only then change anything, so a refused request leaves clan, purse and
 * goods alone. Most handlers that change something hand `answerClan` a function that returns
 * `DONE` or the reason for a refusal, while `changeTeamName` builds its own reply. A gift first
 * belongs to the clan or to a member, and reaches a storehouse through `give`.
 */
#include "sample/Clans.h"

#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamSeasonConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "sample/answers/clanRequest.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

// Clans, their members and gifts. Rights and prices come from the same tables as in clients.
namespace qm::sample {

namespace {

using Duty = TeamDutyConfig;
// For requests that make no sense under the rules, such as managing oneself or assigning a post
// that isn't in the table.
constexpr int32_t UNLAWFUL = -2;
constexpr int32_t LONGEST_NAME = 12, LONGEST_ANNOUNCEMENT = 70;

// The length is counted in UTF-16 units, so a character outside the basic plane counts as two.
// Spaces and asterisks are refused anywhere in the name.
bool isName(const std::string& name) {
    return !name.empty() && utf16Length(name) <= LONGEST_NAME && name.find_first_of(" *") == name.npos;
}

// --- Information -------------------------------------------------------------------------------------------------

void getTeamPlayerInfo(World& world, const Request& request) {
    const Ref<TpIfR> reply = make<TpIfR>();
    // Stays -1 for a player without a clan, and the other fields keep their defaults.
    reply->tid = -1;
    if (const Ref<Clan> clan = Clans::of(world).clanOf(*request.player)) {
        // Dereferenced without a check: a clan found by `clanOf` must have the player in its list
        // of members.
        const ClanMember& member = *clan->memberOf(request.player->account);
        reply->tid = clan->id;
        reply->tmN = clan->name;
        reply->lv = member.post;
        reply->fwc = clan->records[0].wins;
        reply->wc = clan->records[1].wins;
        reply->tas = member.active;
        reply->das = member.today;
    }
    request.reply(reply);
}

Ref<MIf> describe(const World& world, const ClanMember& member) {
    const Ref<PlayerBroadcastInfo> player = infoOf(*member.player);
    const Ref<MIf> info = make<MIf>();
    info->uid = player->aid;
    info->n = player->n;
    info->lv = member.post;
    info->l = member.player->data->lv;
    // -1 marks a player who is online, and `getTeamInfo` counts these. Others get the full days
    // since their last logout, so 2.5 days give 2. The lower bound of 0 keeps a logout time ahead
    // of the server's clock from looking like the -1.
    info->dn = player->st ? -1 : std::max(0, toInt32((world.time() - player->lastlogouttime) / DateUtil::DAY));
    info->idt = identityOf(member);
    info->das = member.today;
    info->tas = member.active;
    return info;
}

void getTeamInfo(World& world, const Request& request) {
    const Clans& clans = Clans::of(world);
    const Ref<TIfR> reply = make<TIfR>();
    if (const Ref<Clan> clan = clans.clanOf(*request.player)) {
        reply->tid = clan->id;
        reply->na = clan->name;
        reply->amt = clan->announcement;
        reply->vol = clan->volume;
        reply->pIfs = List<Ref<MIf>>::of();
        for (const Ref<ClanMember>& member : clan->members) {
            reply->pIfs.push(describe(world, *member));
            // `mnum` is the index of the row just pushed and, after the loop, the number of
            // members. That works only while every pass pushes exactly one row.
            reply->oln += reply->pIfs.at(reply->mnum++)->dn < 0;
        }
        reply->tas = clan->active, reply->das = clan->activeToday;
        reply->hnr = clan->honour, reply->dhnr = clan->honourToday;
        reply->wc = clan->records[1].wins, reply->lc = clan->records[1].run;
        // Between seasons there is none, and the three fields keep their defaults.
        if (const Ref<TeamSeasonVO> season = clans.season()) {
            reply->sid = season->id;
            reply->st = DateUtil::str2Time(season->starttime);
            reply->et = DateUtil::str2Time(season->endtime);
        }
    }
    request.reply(reply);
}

// Sends one page of the ranking, at most 20 clans whose names contain the pattern. `pidx` is the
// number of matches to skip, not a page number: with 45 matches and `pidx` 20, the matches 20 to
// 39 are sent and `mn` becomes 45.
void getTeamsInfo(World& world, const Request& request) {
    constexpr int32_t most = 20;
    const auto wanted = request.as<TIfs>();
    const Ref<TIfsR> reply = make<TIfsR>();
    reply->sn = std::max(0, wanted->pidx);
    reply->tIfs = List<Ref<TIf>>::of();
    int32_t rank = 0;
    for (const Ref<Clan>& clan : Clans::of(world).ranked(wanted->type)) {
        // Counted before the filter, so a clan found by its name shows its rank among all clans,
        // not among the matches.
        ++rank;
        // An empty pattern is found in every name, so it lists all clans.
        if (clan->name.find(wanted->ptrn) == std::string::npos) continue;
        // Counts matches outside the page too, because `mn` is their total. Leaving the loop when
        // the page is full would make it too small.
        const int32_t place = reply->mn++;
        if (place < reply->sn || reply->tIfs.size() >= most) continue;
        const Ref<TIf> row = make<TIf>();
        row->id = clan->id;
        row->na = clan->name;
        row->cna = clan->leader().data->n;
        row->mn = toInt32(clan->members.size());
        row->mv = clan->volume;
        row->pk = row->ck = rank;
        row->lv = clan->level();
        row->fwc = clan->records[0].wins;
        row->wc = clan->records[1].wins;
        reply->tIfs.push(row);
    }
    request.reply(reply);
}

void getTeamBattlesInfo(World& world, const Request& request) {
    const Ref<TBtls> reply = make<TBtls>();
    reply->tbs = List<Ref<TBtlIf>>::of();
    if (const Ref<Clan> clan = Clans::of(world).clanOf(*request.player)) {
        reply->tbs = clan->battles;
        // Here `fwc` and `wc` are the current runs, whereas the fields of the same names in
        // `getTeamPlayerInfo` and `getTeamsInfo` are numbers of wins.
        reply->fwc = clan->records[0].run, reply->mFWc = clan->records[0].best;
        reply->wc = clan->records[1].run, reply->mWc = clan->records[1].best;
    }
    request.reply(reply);
}

// --- Founding, changing, ending ----------------------------------------------------------------------------------

void createTeam(World& world, const Request& request) {
    answerClan<CrtTmR>(world, request, CrtTm::serverletName, [&](CrtTmR& reply) {
        enum { taken = 1, poor = 2, lowLevel = 3, member = 4, tooMany = 5 };
        constexpr size_t most = 500;
        Clans& clans = Clans::of(world);
        LoginRe& data = *request.player->data;
        const std::string& name = request.as<CrtTm>()->n;
        // A price above 0 in `createGsCost` decides the currency. If it is 10, founding costs 10
        // of `rmb` and the other price is ignored; if it is 0, `createGbCost` is taken from `yxb`.
        // `purse` is a reference, so the subtraction below reaches the chosen balance.
        const bool paid = TeamConfig::createGsCost() > 0;
        int32_t& purse = paid ? data.rmb : data.yxb;
        const int32_t price = paid ? TeamConfig::createGsCost() : TeamConfig::createGbCost();
        // The enumerators are converted because all returns of the lambda must have one type, that
        // of `DONE`. The first condition that fails decides the answer.
        if (clans.clanOf(*request.player)) return int32_t(member);
        // An unsuitable name gets the same answer as a low level, since there is no code of its
        // own for it here.
        if (data.lv < TeamConfig::createLv() || !isName(name)) return int32_t(lowLevel);
        if (clans.byName(name)) return int32_t(taken);
        if (purse < price) return int32_t(poor);
        if (clans.all().size() >= most) return int32_t(tooMany);
        purse -= price;
        reply.tid = clans.found(name, request.player)->id;
        return DONE;
    });
}

void expandTeamVolume(World& world, const Request& request) {
    answerClan<ExpdVR>(world, request, ExpdVR::serverletName, [&](ExpdVR& reply) {
        enum { noRight = 1, largest = 2, tooFar = 3, poor = 4 };
        Clans& clans = Clans::of(world);
        const int32_t more = request.as<ExpdV>()->n;
        // `may` has to be false for a player without a clan, because the result of `clanOf` is
        // dereferenced right after it. The other handlers that ask for a right rely on this too.
        if (!clans.may(*request.player, Duty::RIGHT_EXTEND)) return int32_t(noRight);
        Clan& clan = *clans.clanOf(*request.player);
        // Set before the remaining checks, so that those refusals also tell the client the present
        // size.
        reply.n = clan.volume;
        if (clan.volume >= TeamConfig::maxVolume()) return int32_t(largest);
        // With a maximum of 100 and a size of 90, 10 more places are accepted and 11 refused. Zero
        // and negative numbers must be stopped here, or a request could shrink the clan and reckon
        // with a negative number of places.
        if (more <= 0 || more > TeamConfig::maxVolume() - clan.volume) return int32_t(tooFar);
        int32_t& money = request.player->data->rmb;
        if (money < TeamConfig::expandCost(more)) return int32_t(poor);
        money -= TeamConfig::expandCost(more);
        reply.n = clan.volume += more;
        return DONE;
    });
}

// A missing right and a text that is too long get the same answer. An empty text is accepted and
// clears the announcement.
void updateAnnounce(World& world, const Request& request) {
    answerClan<UpdtTmAR>(world, request, UpdtTmA::serverletName, [&] {
        constexpr int32_t refused = 1;
        Clans& clans = Clans::of(world);
        const std::string& text = request.as<UpdtTmA>()->a;
        if (!clans.may(*request.player, Duty::RIGHT_ANNOUNCE) || utf16Length(text) > LONGEST_ANNOUNCEMENT)
            return refused;
        clans.clanOf(*request.player)->announcement = text;
        return DONE;
    });
}

void quitTeam(World& world, const Request& request) {
    answerClan<QtTR>(world, request, QtTR::serverletName, [&] {
        constexpr int32_t leads = 1, noMember = 2;
        Clans& clans = Clans::of(world);
        const Ref<Clan> clan = clans.clanOf(*request.player);
        if (!clan) return noMember;
        // The holder of the highest post can't leave, or the clan would have no leader. He has to
        // hand the post over first, see `manage`, or dissolve the clan when he is alone in it.
        if (clan->memberOf(request.player->account)->post == Duty::maxPost()) return leads;
        clans.remove(*clan, *request.player, request.player.get());
        return DONE;
    });
}

void dismiss(World& world, const Request& request) {
    answerClan<TDmsR>(world, request, TDmsR::serverletName, [&] {
        constexpr int32_t noRight = 1, hasMembers = 2;
        Clans& clans = Clans::of(world);
        if (!clans.may(*request.player, Duty::RIGHT_DISMISS)) return noRight;
        const Ref<Clan> clan = clans.clanOf(*request.player);
        // Only the last member can dissolve a clan, so nobody loses his clan through another's
        // request.
        if (clan->members.size() > 1) return hasMembers;
        clans.dissolve(clan, request.player.get());
        return DONE;
    });
}

// Renames a clan at the cost of a card from the leader's storehouse. The reply carries the name
// that is valid afterwards, whether or not the request succeeds.
void changeTeamName(World& world, const Request& request) {
    enum { done = 0, taken = 1, notLeader = 2, badName = 3, noCard = 4, noClan = 5, changed = 6 };
    const auto wanted = request.as<ChBTNa>();
    Clans& clans = Clans::of(world);
    const Ref<Clan> clan = clans.clanOf(*request.player);
    List<Ref<PropsInfo>>& goods = Storehouse::of(*request.player).goods->djs;
    // The slot comes from the client, so it may be empty or hold something else; the chain of
    // checks below tests both.
    const Ref<PropsInfo> card = goods.get(wanted->slot);
    const Ref<ChBTNaRe> reply = make<ChBTNaRe>();
    reply->name = clan ? clan->name : "";
    // The first failed condition decides, and later ones aren't evaluated, so `clan` and `card`
    // are dereferenced only after their null checks. `on` is the name that the client believes to
    // be current: if the clan has been renamed meanwhile, the answer is `changed`. Asking for the
    // present name again gives `taken`.
    reply->state = !clan                                                                      ? noClan
                   : clan->memberOf(request.player->account)->post != Duty::maxPost()         ? notLeader
                   : clan->name != wanted->on                                                 ? changed
                   : !isName(wanted->name)                                                    ? badName
                   : clans.byName(wanted->name)                                               ? taken
                   : !card || card->id != CommodityVO::CHANGE_TEAM_NAME_CARD || card->num < 1 ? noCard
                                                                                              : done;
    // Replaces the result of the checks, even `done`, and comes before the card is used, so a
    // forced refusal costs nothing.
    if (const auto refusal = world.refusal(ChBTNa::serverletName)) reply->state = *refusal;
    if (reply->state == done) {
        // An empty slot takes the place of the used-up stack, so that no stack of 0 pieces
        // remains.
        if (--card->num == 0) goods.set(wanted->slot, {});
        clans.rename(*clan, wanted->name);
        clans.tellChanged(*clan, request.player.get());
        reply->name = clan->name;
    }
    request.reply(reply);
}

// --- Members -----------------------------------------------------------------------------------------------------

int32_t manage(Clans& clans, const Ref<Player>& player, const MbMg& wanted) {
    enum { noRight = 1, full = 2, notBelow = 3, noMember = -3 };
    if (!clans.may(*player, Duty::RIGHT_MEMBER)) return noRight;
    const Ref<Clan> clan = clans.clanOf(*player);
    const Ref<ClanMember> own = clan->memberOf(player->account), target = clan->memberOf(wanted.tg->aid);
    if (!target) return noMember;
    if (target == own) return UNLAWFUL;
    if (!Duty::isHighRank(own->post, target->post)) return notBelow;
    if (wanted.mtp == MbMg::FIRE) {
        clans.remove(*clan, *target->player, player.get());
        return DONE;
    }
    const std::vector<int32_t> posts = Duty::getAllPosts();
    // `mtp` serves both as a command and as a post. Anything that is neither `FIRE` nor in the
    // table of posts ends here, before the limits of a post are looked up.
    if (std::ranges::count(posts, wanted.mtp) == 0) return UNLAWFUL;
    if (wanted.mtp == Duty::maxPost()) {
        if (own->post != Duty::maxPost()) return noRight;
        // The old leader drops to the lowest post as the target rises, so the highest post changes
        // hands and isn't doubled. That is why its limit isn't checked in this branch.
        own->post = Duty::minPost();
    } else if (!Duty::isHighRank(own->post, wanted.mtp)) {
        return noRight;
    } else if (clan->holders(wanted.mtp) >= Duty::getLimitNum(wanted.mtp)) {
        return full;
    }
    target->post = wanted.mtp;
    clans.tellChanged(*clan, player.get());
    return DONE;
}

void memberManage(World& world, const Request& request) {
    answerClan<MbMgR>(world, request, MbMg::serverletName,
                      [&] { return manage(Clans::of(world), request.player, *request.as<MbMg>()); });
}

// --- Gifts -------------------------------------------------------------------------------------------------------

Ref<ClanMember> memberOf(World& world, const Request& request) {
    // Null for a player without a clan.
    const Ref<Clan> clan = Clans::of(world).clanOf(*request.player);
    return clan ? clan->memberOf(request.player->account) : Ref<ClanMember>();
}

void getGiftsSimpleInfo(World& world, const Request& request) {
    const Ref<GfSpIfR> reply = make<GfSpIfR>();
    if (const Ref<ClanMember> member = memberOf(world, request)) {
        const Clans& clans = Clans::of(world);
        // A gift waits while it is unassigned and hasn't expired. The hint is given only to
        // players who may assign it.
        const auto waits = [&](const Ref<TGfIf>& gift) { return !gift->ia && gift->et > world.time(); };
        reply->it = clans.may(*request.player, Duty::RIGHT_ASSIGN) &&
                    std::ranges::any_of(clans.clanOf(*request.player)->gifts.items(), waits);
        reply->im = !member->gifts.empty();
        // The highest level of this season's gifts that he has taken; `getMemberGift` raises it.
        reply->lv = member->taken;
    }
    request.reply(reply);
}

void getMemberGiftsInfo(World& world, const Request& request) {
    const Ref<MGfsR> reply = make<MGfsR>();
    reply->mgs = List<Ref<MGfIf>>::of();
    if (const Ref<ClanMember> member = memberOf(world, request)) reply->mgs = member->gifts;
    request.reply(reply);
}

void getMemberGift(World& world, const Request& request) {
    answerClan<GtMGfR>(world, request, GtMGf::serverletName, [&] {
        constexpr int32_t noGift = 1, noRoom = 2;
        const auto wanted = request.as<GtMGf>();
        const Ref<ClanMember> member = memberOf(world, request);
        if (!member) return noGift;
        for (const Ref<MGfIf>& gift : member->gifts.items()) {
            // Both ids must match the same gift; otherwise the answer is `noGift`.
            if (gift->id != wanted->id || gift->gid != wanted->gid) continue;
            // Given before it is removed from the list, so that without room in the storehouse the
            // gift remains and can be fetched later.
            if (!give(world, request.player, {{gift->gid, gift->num, double(gift->d)}})) return noRoom;
            if (Clans::of(world).clanOf(*request.player)->isOfSeason(*gift))
                member->taken = std::max(member->taken, gift->lv);
            // Changes the list that the loop runs over, so the function has to return at once.
            member->gifts.remove(gift);
            return DONE;
        }
        return noGift;
    });
}

void getTeamGiftsInfo(World& world, const Request& request) {
    const Ref<TGfsR> reply = make<TGfsR>();
    reply->tgs = List<Ref<TGfIf>>::of();
    if (const Ref<Clan> clan = Clans::of(world).clanOf(*request.player)) reply->tgs = clan->gifts;
    request.reply(reply);
}

// Gives one of the clan's gifts to a member. It goes straight into his storehouse, not into the
// list of his gifts that `getMemberGift` serves, so without room there the assignment is refused.
void assignTeamGift(World& world, const Request& request) {
    answerClan<AsTGfR>(world, request, AsTGf::serverletName, [&] {
        constexpr int32_t noMember = 1, refused = 2;
        const auto wanted = request.as<AsTGf>();
        Clans& clans = Clans::of(world);
        if (!clans.may(*request.player, Duty::RIGHT_ASSIGN)) return refused;
        const Ref<Clan> clan = clans.clanOf(*request.player);
        const Ref<ClanMember> member = clan->memberOf(wanted->ac->aid);
        if (!member) return noMember;
        for (const Ref<TGfIf>& gift : clan->gifts.items()) {
            // Skips assigned and expired gifts instead of refusing, so if several have the same
            // id, the first that can still be given is used.
            if (gift->id != wanted->id || gift->ia || gift->et < world.time()) continue;
            if (!give(world, member->player, {{gift->gid, 1}})) return refused;
            // The gift stays in the clan's list with the receiver's name, and this mark keeps it
            // from being given twice. It is set only after `give` has succeeded.
            gift->ia = 1;
            gift->n = member->player->data->n;
            // The receiver didn't ask for anything, so he needs a message of his own. A player who
            // assigns a gift to himself already gets the reply.
            if (member->player != request.player) world.push(member->player, make<NtfyR>());
            return DONE;
        }
        return refused;
    });
}

} // namespace

// Some servlets are named by the class of their reply: `ExpdVR` is registered here, though its
// handler reads the request as `ExpdV`.
void addClans(Answers& answers) {
    answers.add(servletOf<TpIfR>(), getTeamPlayerInfo);
    answers.add(servletOf<TIfR>(), getTeamInfo);
    answers.add(servletOf<TIfs>(), getTeamsInfo);
    answers.add(servletOf<TBtls>(), getTeamBattlesInfo);
    answers.add(servletOf<CrtTm>(), createTeam);
    answers.add(servletOf<ExpdVR>(), expandTeamVolume);
    answers.add(servletOf<UpdtTmA>(), updateAnnounce);
    answers.add(servletOf<QtTR>(), quitTeam);
    answers.add(servletOf<TDmsR>(), dismiss);
    answers.add(servletOf<ChBTNa>(), changeTeamName);
    answers.add(servletOf<MbMg>(), memberManage);
    answers.add(servletOf<GfSpIfR>(), getGiftsSimpleInfo);
    answers.add(servletOf<MGfsR>(), getMemberGiftsInfo);
    answers.add(servletOf<GtMGf>(), getMemberGift);
    answers.add(servletOf<TGfsR>(), getTeamGiftsInfo);
    answers.add(servletOf<AsTGf>(), assignTeamGift);
}

} // namespace qm::sample
