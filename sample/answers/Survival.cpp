/*
 * Answers the requests that belong to survival battles. Boxes and card exchanges are settled here
 * against the player's data and Storehouse, with prizes and costs from SurvivalConfig. A request
 * for something the player isn't entitled to gets no reply at all, while one that only lacks room
 * or means gets a code. Actions within a battle are passed on to the SurvivalBattle by small
 * adapters that addBattleRequest() registers.
 */
#include "zgamenet/logicServerData/Survival.h"

#include "config/SurvivalConfig.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/core/Text.h"
#include "platform/services/Random.h"
#include "sample/answers/battleRequest.h"
#include "sample/battle/SurvivalBattle.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Pve.h"

// Survival battles: what players buy in them, and their rewards, boxes and cards to exchange for goods.
namespace qm::sample {

namespace {

// Copies the first weapon or prop of a delivery into a reply with a single slot. Both callers
// deliver one item, so the two lines don't compete for that slot.
template <class Reply>
void fill(Reply& reply, const Delivery& delivery) {
    if (delivery.w.size() > 0) reply.wp = delivery.w.at(0), reply.slot = delivery.ws.at(0);
    if (delivery.d.size() > 0) reply.dj = delivery.d.at(0), reply.slot = delivery.ds.at(0);
}

// Ids and counts are parallel lists, so one index serves both. With 4 prizes, a random number of
// 0.6 gives 2.4 and thus index 2. The list mustn't be empty, which openBox() checks.
Item drawn(const BoxReward& box) {
    const auto index = static_cast<size_t>(Random::random() * static_cast<double>(box.propIds.size()));
    return {toInt32(box.propIds[index]), toInt32(box.propNums[index])};
}

/// Opens a reward box. Each battle brings one normal and one special box.
void openBox(World& world, const Request& request) {
    constexpr int32_t boxes = 5, full = 1, tooPoor = 2, price = 5000;
    auto wanted = request.as<OpenPveBox>();
    Player& player = *request.player;
    const bool special = wanted->flag == 1;
    const auto& kinds = SurvivalConfig::s().rewards;
    Ref<BoxReward> kind = kinds.getValue(toText(wanted->type));
    // A kind without a successor in the table keeps its own rewards.
    if (kind && special) // a special box has the rewards of the next better normal box
        if (const Ref<BoxReward> better = kinds.getValue(toText(kind->id + 1))) kind = better;
    // Refers to the player's own mark, so clearing it below uses the box up. A refusal for lack of
    // gold or room leaves it set, and the player can try again.
    bool& earned = special ? player.specialBox : player.normalBox;
    if (!kind || kind->propIds.empty() || !earned || wanted->idx < 0 || wanted->idx >= boxes) return;

    Ref<OpenPveBoxRe> reply = make<OpenPveBoxRe>();
    reply->idx = wanted->idx;
    std::vector<Item> inside;
    // The boxes are filled by independent draws, so a prize can appear twice. Only the chosen one
    // is delivered; the others are just listed in the reply.
    for (int32_t i = 0; i < boxes; ++i) inside.push_back(drawn(*kind));
    const Item& won = inside[static_cast<size_t>(wanted->idx)];
    if (special && player.data->yxb < price) reply->sts = tooPoor;
    else if (!Storehouse::of(player).hasRoomFor({won})) reply->sts = full;
    else reply->sts = DONE;
    if (reply->sts == DONE) {
        earned = false;
        if (special) player.data->yxb -= price;
        reply->rwds = List<Ref<Rwd>>::of();
        for (const Item& item : inside) {
            Ref<Rwd> reward = make<Rwd>();
            reward->id = item.id;
            reward->num = item.count;
            reply->rwds.push(reward);
        }
        reply->len = boxes;
        fill(*reply, Storehouse::of(player).deliver({won}, world.time()));
    }
    request.reply(reply);
}

void exchange(World& world, const Request& request) {
    constexpr int32_t tooFew = 1, full = 2;
    const int32_t id = request.as<PveCrdExg>()->id;
    Player& player = *request.player;
    const Ref<ConvertReward> wanted = SurvivalConfig::s().converts.getValue(toText(id));
    // Each id can be exchanged once per player, so a repeated request ends here without a reply.
    if (!wanted || player.exchangedCards.contains(id)) return;
    const std::vector<Item> goods = {{wanted->propId, wanted->propNum}};
    Ref<PveCrdExgR> reply = make<PveCrdExgR>();
    // Too few cards are reported before a lack of room. Cards are taken only when both checks
    // pass.
    reply->rt = player.data->pc < wanted->cost ? tooFew : !Storehouse::of(player).hasRoomFor(goods) ? full : DONE;
    if (reply->rt == DONE) {
        player.data->pc -= wanted->cost;
        player.exchangedCards.insert(id);
        fill(*reply, Storehouse::of(player).deliver(goods, world.time()));
    }
    request.reply(reply);
}

// This and the next two functions unpack a request for the battle. They share one signature so
// that addBattleRequest() can take them as template arguments.
void supply(SurvivalBattle& battle, const Ref<Player>& player, PveSupply& wanted) {
    battle.supply(player, wanted.spTy, wanted.abyTy);
}
void takeDrop(SurvivalBattle& battle, const Ref<Player>& player, PvePickUpBox& wanted) {
    battle.takeDrop(player, wanted.id);
}
void buyLife(SurvivalBattle& battle, const Ref<Player>& player, PveBuyItem& wanted) {
    // Other types are passed over without effect.
    if (wanted.type == PveBuyItem::LIFE) battle.buyLife(player);
}

void getCards(World&, const Request& request) {
    constexpr int32_t exchanged = 1, possible = 2;
    Ref<PveCrt> reply = make<PveCrt>();
    reply->num = request.player->data->pc;
    reply->rwdF = List<int32_t>::of();
    // A row not exchanged yet is reported as possible even if the player has too few cards; the
    // cost is checked in exchange().
    for (const Ref<ConvertReward>& row : SurvivalConfig::s().converts.getArray())
        reply->rwdF.push(request.player->exchangedCards.contains(row->id) ? exchanged : possible);
    request.reply(reply);
}

} // namespace

void addSurvival(Answers& answers) {
    answers.add(servletOf<OpenPveBox>(), openBox);
    answers.add(servletOf<PveCrdExg>(), exchange);
    // Registered under a literal name, since the handler uses no request class and needs only the
    // player.
    answers.add("GetPveCarnet", getCards);
    addBattleRequest<PveSupply, supply>(answers);
    addBattleRequest<PvePickUpBox, takeDrop>(answers);
    addBattleRequest<PveBuyItem, buyLife>(answers);
}

} // namespace qm::sample
