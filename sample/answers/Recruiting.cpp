/*
 * Brings players and clans together from both sides: players apply and withdraw, members with the
 * right to do so answer them, and clans publish or call off a notice. The handlers share the
 * `applicants` and the `notice` of a clan, and changes to membership and applications go through
 * `Clans`. A running notice affects applying, since it can turn players away or admit them at
 * once. Handlers that change something hand `answerClan` a function that returns a result code;
 * those that only read build their reply themselves.
 */
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamRecruitCostConfig.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "sample/answers/clanRequest.h"
#include "sample/People.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Team.h"

#include <algorithm>

// Players who look for a clan, and clans that look for members.
namespace qm::sample {

namespace {

constexpr double LAPSES = 3 * DateUtil::DAY; // ms until an application lapses

// --- Applying ----------------------------------------------------------------------------------------------------

int32_t apply(Clans& clans, const Ref<Player>& player, int32_t id) {
    // The order of the checks decides which code a player sees when several apply.
    enum { member = 1, appliedAlready = 2, tooMany = 3, clanHasTooMany = 4, admitted = 5, full = 6, notMet = 7 };
    // Limits on open applications: 5 per player and 30 per clan.
    constexpr size_t mostOwn = 5, mostOfClan = 30;
    if (clans.clanOf(*player)) return member;
    const Ref<Clan> clan = clans.byId(id);
    // A clan that doesn't exist is reported as `full` too.
    if (!clan || std::ssize(clan->members) >= clan->volume) return full;
    const std::vector<Ref<Clan>> applications = clans.applications(*player);
    // Checked before the limits, so someone who applies to the same clan again gets
    // `appliedAlready` even with five open applications.
    if (std::ranges::count(applications, clan) > 0) return appliedAlready;
    const bool runs = clans.isRunning(clan->notice);
    // The requirements hold only while the notice runs. Without one, a player may still apply and
    // waits for an answer.
    if (runs && !clans.wants(*clan->notice, *player)) return notMet;
    if (applications.size() >= mostOwn) return tooMany;
    if (clan->applicants.size() >= mostOfClan) return clanHasTooMany;
    // With `ia` set, the player joins at once and never becomes an applicant. The limits above
    // still come first, so someone with five open applications isn't admitted this way. He is
    // passed as the one who admits, because no member took part.
    if (runs && clan->notice->ia) {
        clans.admit(*clan, player, player.get());
        return admitted;
    }
    // Reached only by a player without a clan, for a clan that has a free place and doesn't admit
    // at once.
    clans.apply(clan, player);
    return DONE;
}

void applyJoinTeam(World& world, const Request& request) {
    answerClan<ApyJTR>(world, request, ApyJT::serverletName,
                       [&] { return apply(Clans::of(world), request.player, request.as<ApyJT>()->tid); });
}

void cancelApply(World& world, const Request& request) {
    answerClan<ClApyR>(world, request, ClApy::serverletName, [&] {
        // Raises ids below 1 to 1, so `withdraw` isn't called with 0 or a negative id. The answer
        // is `DONE` whether or not there was such an application.
        Clans::of(world).withdraw(*request.player, std::max(1, request.as<ClApy>()->tid));
        return DONE;
    });
}

void getSelfApplies(World& world, const Request& request) {
    const Ref<ApysR> reply = make<ApysR>();
    reply->aps = List<Ref<ApyIf>>::of();
    for (const Ref<Clan>& clan : Clans::of(world).applications(*request.player)) {
        // Used without a check for the end, which relies on `applications` returning only clans
        // that have the player among their applicants.
        const auto own = std::ranges::find(clan->applicants, request.player, &Clan::Applicant::player);
        const Ref<ApyIf> row = make<ApyIf>();
        row->tid = clan->id;
        row->na = clan->name;
        row->cna = clan->leader().data->n;
        // The client gets the time at which the application lapses, not when it was made: one from
        // day 10 shows day 13.
        row->t = own->since + LAPSES;
        reply->aps.push(row);
    }
    request.reply(reply);
}

// --- Answering applicants ----------------------------------------------------------------------------------------

/// Returns the player's clan if he may answer its applicants, else null.
Ref<Clan> clanToFill(World& world, const Request& request) {
    // Null covers a missing right, and the callers turn it into an empty list or a refusal.
    const Clans& clans = Clans::of(world);
    return clans.may(*request.player, TeamDutyConfig::RIGHT_APPLY) ? clans.clanOf(*request.player) : Ref<Clan>();
}

void getTeamApply(World& world, const Request& request) {
    const Ref<GtAplysR> reply = make<GtAplysR>();
    reply->pifs = List<Ref<PIf>>::of();
    // Without the right the list stays empty; the reply has no error code for it.
    if (const Ref<Clan> clan = clanToFill(world, request))
        for (const Clan::Applicant& applicant : clan->applicants) {
            const Ref<PlayerBroadcastInfo> player = infoOf(*applicant.player);
            const Ref<PIf> row = make<PIf>();
            row->uid = player->aid;
            row->n = player->n;
            row->l = applicant.player->data->lv;
            // -1 replaces the time of the last logout while `st` is set.
            row->t = player->st ? -1 : player->lastlogouttime;
            reply->pifs.push(row);
        }
    request.reply(reply);
}

// Any other value of `agr` rejects, both for one applicant and for all.
constexpr int32_t ADMIT = 0;

void agreeTeamApply(World& world, const Request& request) {
    answerClan<AgrTAR>(world, request, AgrTA::serverletName, [&] {
        constexpr int32_t full = 1, unlawful = 2;
        const auto wanted = request.as<AgrTA>();
        const Ref<Clan> clan = clanToFill(world, request);
        if (!clan) return unlawful;
        // Goes through a copy, because `admit` and `withdraw` can change `applicants` while an
        // entry of it is in use.
        for (const Clan::Applicant& applicant : std::vector(clan->applicants)) {
            if (applicant.player->account != wanted->tg->aid) continue;
            // Only admitting needs a free place. A full clan can still reject.
            if (wanted->agr == ADMIT && std::ssize(clan->members) >= clan->volume) return full;
            if (wanted->agr == ADMIT) Clans::of(world).admit(*clan, applicant.player, request.player.get());
            else Clans::of(world).withdraw(*applicant.player, clan->id);
            return DONE;
        }
        // Nobody with this account is among the applicants, for example because he has withdrawn
        // meanwhile.
        return unlawful;
    });
}

/// Admits or rejects all applicants at once. Those for whom the clan has no place remain applicants.
void agreeTeamApplyAll(World& world, const Request& request) {
    answerClan<AgrTAAR>(world, request, AgrTAA::serverletName, [&] {
        constexpr int32_t noRight = 1;
        const bool admits = request.as<AgrTAA>()->agr == ADMIT;
        const Ref<Clan> clan = clanToFill(world, request);
        if (!clan) return noRight;
        // A copy here too, since the list can shrink with each answer.
        for (const Clan::Applicant& applicant : std::vector(clan->applicants)) {
            // The size is read anew for each applicant. A clan of 28 with a volume of 30 and five
            // applicants admits the first two, and the other three stay. The answer is `DONE` all
            // the same.
            if (!admits) Clans::of(world).withdraw(*applicant.player, clan->id);
            else if (std::ssize(clan->members) < clan->volume)
                Clans::of(world).admit(*clan, applicant.player, request.player.get());
        }
        return DONE;
    });
}

// --- Notices -----------------------------------------------------------------------------------------------------

/// Returns the clan's recruiting notice for a player, with a mark if he has already applied.
Ref<RcutIf> describe(const Clan& clan, const Player& player) {
    // Copies the notice, because the fields below depend on the clan's present state and on who
    // asks. Writing them into the clan's own notice would mix up the viewers. The clan must have a
    // notice, which the callers ensure with `isRunning`.
    const Ref<RcutIf> notice = make<RcutIf>(*clan.notice);
    notice->tid = clan.id;
    notice->na = clan.name;
    notice->cna = clan.leader().data->n;
    notice->mnum = toInt32(clan.members.size());
    notice->vol = clan.volume;
    // Compares the player objects themselves, not their accounts.
    notice->iapy = std::ranges::any_of(clan.applicants, [&](auto& one) { return one.player.get() == &player; });
    return notice;
}

void getRecruitsInfo(World& world, const Request& request) {
    const Clans& clans = Clans::of(world);
    const Ref<RcutsR> reply = make<RcutsR>();
    reply->rs = List<Ref<RcutIf>>::of();
    // Clans without a free place are listed as well, as long as their notice runs.
    for (const Ref<Clan>& clan : clans.all())
        if (clans.isRunning(clan->notice)) reply->rs.push(describe(*clan, *request.player));
    request.reply(reply);
}

void getRecruitInfo(World& world, const Request& request) {
    const Clans& clans = Clans::of(world);
    const Ref<RcutR> reply = make<RcutR>();
    // `r` keeps its default if the player has no clan or its notice isn't running.
    if (const Ref<Clan> clan = clans.clanOf(*request.player); clan && clans.isRunning(clan->notice))
        reply->r = describe(*clan, *request.player);
    request.reply(reply);
}

void publishRecruit(World& world, const Request& request) {
    answerClan<PbRcutR>(world, request, PbRcut::serverletName, [&] {
        constexpr int32_t poor = 1, refused = 2, longest = 140;
        constexpr double hour = 3'600'000;
        const auto wanted = request.as<PbRcut>();
        Clans& clans = Clans::of(world);
        const std::vector<int32_t> hours = TeamRecruitCostConfig::getHours();
        // A missing right, an unknown duration and a text that is too long share one code. The
        // length counts UTF-16 units, so a character outside the basic plane counts as two. The
        // index must be checked before it is used for `hours` below.
        if (!clans.may(*request.player, TeamDutyConfig::RIGHT_RECRUIT) || wanted->idx < 0 ||
            wanted->idx >= std::ssize(hours) || utf16Length(wanted->a) > longest)
            return refused;
        const int32_t duration = hours[static_cast<size_t>(wanted->idx)];
        // A reference, so that the deduction below reaches the player's data. The publisher pays
        // himself, not the clan.
        int32_t& money = request.player->data->yxb;
        if (money < TeamRecruitCostConfig::getCost(duration)) return poor;
        money -= TeamRecruitCostConfig::getCost(duration);
        const Ref<Clan> clan = clans.clanOf(*request.player);
        // Has to be read before the new notice replaces the old one, because both the end time and
        // the last step depend on it.
        const bool runs = clans.isRunning(clan->notice);
        // If the old notice has 5 hours left and 24 are bought, the new one ends in 29 hours.
        const double from = runs ? clan->notice->et : world.time(); // a notice that still runs is extended
        const Ref<RcutIf> notice = make<RcutIf>();
        notice->lv = wanted->lv, notice->llv = wanted->llv, notice->vlv = wanted->vlv, notice->vq = wanted->vq;
        notice->a = wanted->a;
        notice->ia = wanted->iaa;
        // Starts now even when a notice is extended; only the end builds on the old one.
        notice->st = world.time();
        notice->et = from + duration * hour;
        clan->notice = notice;
        // Comes after the new notice is in place and is left out for an extension, so extending
        // doesn't bring in applicants again.
        if (!runs) clans.sendApplicants(clan);
        return DONE;
    });
}

void callOffRecruit(World& world, const Request& request) {
    answerClan<CfRcutR>(world, request, CfRcutR::serverletName, [&] {
        constexpr int32_t noRight = 1;
        const Clans& clans = Clans::of(world);
        if (!clans.may(*request.player, TeamDutyConfig::RIGHT_RECRUIT)) return noRight;
        // Drops the notice without giving money back, and leaves the present applicants as they
        // are. Afterwards `apply` no longer checks requirements or admits at once.
        clans.clanOf(*request.player)->notice = nullptr;
        return DONE;
    });
}

} // namespace

// Handlers that read no fields of the message are registered under the class of their reply, the
// others under that of the request.
void addRecruiting(Answers& answers) {
    answers.add(servletOf<ApyJT>(), applyJoinTeam);
    answers.add(servletOf<ClApy>(), cancelApply);
    answers.add(servletOf<ApysR>(), getSelfApplies);
    answers.add(servletOf<GtAplysR>(), getTeamApply);
    answers.add(servletOf<AgrTA>(), agreeTeamApply);
    answers.add(servletOf<AgrTAA>(), agreeTeamApplyAll);
    answers.add(servletOf<RcutsR>(), getRecruitsInfo);
    answers.add(servletOf<RcutR>(), getRecruitInfo);
    answers.add(servletOf<PbRcut>(), publishRecruit);
    answers.add(servletOf<CfRcutR>(), callOffRecruit);
}

} // namespace qm::sample
