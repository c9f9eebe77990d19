/*
 * Runs a player's crafting jobs, from starting one to collecting its product, and spends crafting
 * skill points. A job is kept under its slot number in two places of the storehouse: `jobs` holds
 * what is being made, `jobEnds` the world time in milliseconds at which it ends. `begin` fills
 * both, `accelerate` moves the end closer, and `collect` removes the job once `secondsLeft` gives
 * zero. These handlers check their conditions before they change anything, and reply on failure
 * too, so a refused request costs the player nothing.
 */
#include "config/ProduceConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "sample/Answers.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm::sample {

namespace {

// Slots are numbered from 0, so the valid ones are 0 to 3.
constexpr int32_t CRAFTING_SLOTS = 4;

Ref<ProduceInfo> recipeOf(int32_t id) { return ProduceConfig::s().produces.getValue(toText(id)); }
// Needs an entry in `jobEnds` for the slot, so callers first make sure that the job exists. A
// finished job gives exactly 0 and never a negative number, which is why the callers can compare
// with 0.
double secondsLeft(const World& world, const Storehouse& house, int32_t slot) {
    return std::max(0., (house.jobEnds.at(slot) - world.time()) / 1000);
}

void jobs(World& world, const Request& request) {
    const Storehouse& house = Storehouse::of(*request.player);
    Ref<GetMakingProduceRe> reply = make<GetMakingProduceRe>();
    reply->i = List<Ref<MakingProduceData>>::of();
    for (const auto& [slot, job] : house.jobs) {
        // The remaining time isn't kept up to date between requests; it is worked out here, just
        // before the job goes into the reply.
        job->ti = toInt32(secondsLeft(world, house, slot));
        reply->i.push(job);
    }
    request.reply(reply);
}

std::vector<Item> needs(const ProduceInfo& recipe) {
    std::vector<Item> items;
    for (const ProduceMaterialInfo& need : recipe.materials)
        if (need.material) items.push_back({need.material->id, need.num});
    // The design paper is used up like a material, one for each job.
    if (recipe.desginPaper) items.push_back({recipe.desginPaper->id, 1});
    return items;
}

/// Takes the materials stack by stack, and lists each in the reply.
void takeMaterials(Storehouse& house, const std::vector<Item>& items, BeginMakeProduceRe& reply) {
    List<Ref<PropsInfo>>& stacks = house.goods->mts;
    for (const Item& item : items) {
        int32_t rest = item.count;
        // One need may be spread over several stacks: for 5 pieces with stacks of 3 and 4, the
        // first gives 3 and is emptied, the second gives 2 and keeps 2. The caller has checked the
        // amounts beforehand, since a shortage isn't reported here.
        for (int32_t slot = 0; slot < stacks.size() && rest > 0; ++slot) {
            Ref<PropsInfo> stack = stacks.at(slot);
            if (!stack || stack->id != item.id) continue;
            Ref<PropsInfo> taken = make<PropsInfo>();
            taken->id = item.id;
            taken->num = std::min(rest, stack->num);
            rest -= taken->num;
            stack->num -= taken->num;
            // An empty stack is replaced by an empty place instead of being removed, so the other
            // stacks keep the slot numbers that the reply refers to.
            if (stack->num == 0) stacks.set(slot, {});
            // `iv` and `m` run in parallel: the same index gives the slot and what was taken from
            // it.
            reply.iv.push(slot);
            reply.m.push(taken);
        }
    }
}

void begin(World& world, const Request& request) {
    Storehouse& house = Storehouse::of(*request.player);
    LoginRe& data = *request.player->data;
    const int32_t id = request.as<BeginMakeProduce>()->f;
    Ref<ProduceInfo> recipe = recipeOf(id);
    Ref<BeginMakeProduceRe> reply = make<BeginMakeProduceRe>();
    // Finds the lowest free slot. With slots 0 to 3 in use it stops at 4, which the check against
    // `CRAFTING_SLOTS` then refuses.
    int32_t slot = 0;
    while (house.jobs.contains(slot)) ++slot;
    const int32_t cost = recipe ? toInt32(recipe->cost) : 0;
    // The test for the recipe comes first, because an unknown id gives none and the material check
    // below dereferences it.
    bool possible = recipe && slot < CRAFTING_SLOTS && data.yxb >= cost;
    if (possible)
        for (const Item& item : needs(*recipe)) possible = possible && house.countOf(item.id) >= item.count;
    reply->r = possible ? ProtocolConstants::SUCCESS : ProtocolConstants::FAIL;
    if (possible) {
        data.yxb -= cost;
        takeMaterials(house, needs(*recipe), *reply);
        reply->i = slot;
        house.jobs[slot] = make<MakingProduceData>();
        house.jobs[slot]->i = slot;
        house.jobs[slot]->f = id;
        // The recipe's time is in seconds and the world's in milliseconds: a time of 60 ends the
        // job 60000 later. This also overwrites the end that an earlier job left behind in the
        // slot.
        house.jobEnds[slot] = world.time() + recipe->time * 1000.;
    }
    request.reply(reply);
}

/// Shortens a job. Each period of ten minutes, even an incomplete one, costs one point of the currency that is bought
/// with real money.
void accelerate(World& world, const Request& request) {
    using Codes = AccelerateProduce;
    Storehouse& house = Storehouse::of(*request.player);
    LoginRe& data = *request.player->data;
    Ref<AccelerateProduce> wanted = request.as<AccelerateProduce>();
    Ref<AccelerateProduceRe> reply = make<AccelerateProduceRe>();
    // Rounds up to whole periods: 600 seconds cost 1, and 601 cost 1 + 1 = 2.
    const int32_t cost = wanted->t / 600 + (wanted->t % 600 > 0);
    // The slot is tested before `secondsLeft` is called, which needs an existing job. Lengths of
    // zero or less are refused before the price is compared, as a negative one would lengthen the
    // job.
    if (!house.jobs.contains(wanted->i)) reply->r = Codes::CRAFT_EMPTY_SLOT;
    else if (secondsLeft(world, house, wanted->i) == 0) reply->r = Codes::CRAFT_ALREADY_FINISHED;
    else if (wanted->t <= 0) reply->r = Codes::CRAFT_INVALID_TIME_LENGTH;
    else if (data.rmb < cost) reply->r = Codes::CRAFT_NO_MONEY;
    else {
        // The price follows the requested time, not the time left: 1200 seconds cost 2 even if the
        // job needed just 100 more, and the reply then says 0.
        data.rmb -= cost;
        house.jobEnds[wanted->i] -= wanted->t * 1000.;
        reply->r = ProtocolConstants::SUCCESS;
        reply->ti = toInt32(secondsLeft(world, house, wanted->i));
    }
    request.reply(reply);
}

void collect(World& world, const Request& request) {
    Storehouse& house = Storehouse::of(*request.player);
    const int32_t slot = request.as<GetProduce>()->i;
    Ref<GetProduceRe> reply = make<GetProduceRe>();
    reply->r = ProtocolConstants::FAIL;
    if (house.jobs.contains(slot) && secondsLeft(world, house, slot) == 0) {
        Ref<ProduceInfo> recipe = recipeOf(house.jobs[slot]->f);
        // Without room for the product the job stays in its slot, and the player can collect it
        // later.
        if (recipe && recipe->item && house.hasRoomFor({{recipe->item->id}})) {
            Delivery made = house.deliver({{recipe->item->id}}, world.time());
            reply->r = ProtocolConstants::SUCCESS;
            reply->dSlt = slot;
            reply->w = made.w.get(0);
            reply->d = made.d.get(0);
            // The slot comes from the list that belongs to the kind of goods delivered: `ws` goes
            // with `w`, and `ds` with `d`.
            reply->iv = made.w.empty() ? made.ds.get(0) : made.ws.get(0);
            // Frees the slot for `begin`. The old entry in `jobEnds` remains, but isn't read while
            // the slot has no job.
            house.jobs.erase(slot);
        }
    }
    request.reply(reply);
}

void skillUp(World&, const Request& request) {
    LoginRe& data = *request.player->data;
    Ref<CraftSkillUp> wanted = request.as<CraftSkillUp>();
    // Added in 64 bits, so that three large numbers can't overflow and pass as a small sum.
    const int64_t points = int64_t(wanted->w) + wanted->p + wanted->m;
    Ref<CraftSkillUpRe> reply = make<CraftSkillUpRe>();
    // Each share must be at least 0, or a negative one could pay for another. With 5 points in
    // `cs`, shares of 3, 2 and 0 are accepted and leave 0; shares of 3, 3 and 0 are refused.
    const bool possible = std::min({wanted->w, wanted->p, wanted->m}) >= 0 && points > 0 && points <= data.cs;
    reply->r = possible ? ProtocolConstants::SUCCESS : ProtocolConstants::FAIL;
    if (possible) {
        data.csw += wanted->w;
        data.csp += wanted->p;
        data.csm += wanted->m;
        data.cs -= toInt32(points);
    }
    request.reply(reply);
}

} // namespace

void addCrafting(Answers& answers) {
    answers.add(servletOf<GetMakingProduce>(), jobs);
    answers.add(servletOf<BeginMakeProduce>(), begin);
    answers.add(servletOf<AccelerateProduce>(), accelerate);
    answers.add(servletOf<GetProduce>(), collect);
    answers.add(servletOf<CraftSkillUp>(), skillUp);
}

} // namespace qm::sample
