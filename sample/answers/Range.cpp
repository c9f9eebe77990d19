#include "config/PropConfig.h"
#include "config/ShootingConfig.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "sample/Answers.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/ShootingRange.h"

// The shooting range: the wheel goes round in its order. What is won arrives by pushes of its own.
namespace qm::sample {

namespace {

void rangeInfo(World&, const Request& request) {
    const Storehouse& house = Storehouse::of(*request.player);
    Ref<RIRe> reply = make<RIRe>();
    reply->tnb = house.bullets;
    reply->tgb = house.countOf(CommodityVO::GOLD_BULLET_ID);
    reply->dgbu = 50;
    reply->wb = house.parts;
    reply->wcds = List<double>::of();
    for (int i = 0; i < ShootingConfig::instance().changeItems.size(); ++i) reply->wcds.push(0);
    request.reply(reply);
}

void deliver(const World& world, const Request& request, const Item& item) {
    Ref<InUp> goods = make<InUp>();
    Storehouse::of(*request.player).deliver({item}, world.time()).fill(*goods);
    world.push(request.player, goods);
}

/// False when the storehouse has no room.
bool award(const World& world, const Request& request, const ShootAwardVO& won) {
    Storehouse& house = Storehouse::of(*request.player);
    const Item item{won.id, won.sl, won.cxts == 0 ? -1. : won.cxts};
    if (won.id == CommodityVO::BULLET_ID) house.bullets += won.sl;
    else if (won.id == CommodityVO::PART_ID) house.parts += won.sl;
    else if (credit(*request.player->data, item)) {
        Ref<StUp> gain = make<StUp>();
        (won.id == CommodityVO::GB_ID ? gain->g : gain->e) = won.sl;
        world.push(request.player, gain);
    } else if (house.hasRoomFor({item})) deliver(world, request, item);
    else return false;
    return true;
}

void useBullet(World& world, const Request& request) {
    constexpr int32_t fired = 0, refused = 1;
    Storehouse& house = Storehouse::of(*request.player);
    const auto& wheel = ShootingConfig::instance().awards;
    const bool all = castTo<UsB>(request.message.object())->isAll;
    Ref<UsBRe> reply = make<UsBRe>();
    reply->os = List<int32_t>::of();
    reply->ds = List<int32_t>::of();
    reply->sts = house.bullets > 0 && wheel.size() > 0 ? fired : refused;
    if (reply->sts == fired)
        for (int32_t shots = all ? house.bullets : 1; shots > 0; --shots) {
            --house.bullets;
            Ref<ShootAwardVO> won = wheel.getValueAtIndex(house.shots++ % wheel.size());
            (award(world, request, *won) ? reply->os : reply->ds).push(won->sn);
        }
    request.reply(reply);
}

void useParts(World& world, const Request& request) {
    constexpr int32_t exchanged = 0, refused = 1, full = 4;
    Storehouse& house = Storehouse::of(*request.player);
    const int32_t serial = castTo<UsWp>(request.message.object())->id;
    Ref<UsWpRe> reply = make<UsWpRe>();
    reply->sts = refused;
    Ref<ShootChangeItemVO> item = ShootingConfig::instance().changeItems.getValueAtIndex(serial - 1);
    if (item && house.parts >= item->ljs) {
        house.parts -= item->ljs;
        const Item won{item->id, 1, double(item->cxts)};
        reply->sts = house.hasRoomFor({won}) ? exchanged : full;
        if (reply->sts == exchanged) deliver(world, request, won);
    }
    request.reply(reply);
}

void buyBullets(World& world, const Request& request) {
    constexpr int32_t bought = 0, refused = 1;
    Ref<BuyB> wanted = castTo<BuyB>(request.message.object());
    Ref<PropsVO> goods = PropConfig::instance().getCommodity(wanted->id).as<PropsVO>();
    Ref<BuyBRe> reply = make<BuyBRe>();
    reply->sts = goods && pay(*request.player->data, *goods, wanted->n, false) ? bought : refused;
    if (reply->sts == bought) {
        const int32_t count = toInt32(goods->buyNumArr.get(wanted->n));
        deliver(world, request, {wanted->id, count});
    }
    request.reply(reply);
}

void announcements(World&, const Request& request) {
    Ref<LtRe> reply = make<LtRe>();
    reply->l = List<Ref<LtI>>::of();
    for (const char* name : {"Mira", "Otto"}) {
        Ref<LtI> entry = make<LtI>();
        entry->t = 1;
        entry->n = name;
        entry->sn = reply->l.size() + 9;
        entry->ac = make<UserID>();
        entry->ac->aid = name;
        reply->l.push(entry);
    }
    request.reply(reply);
}

void freeBullets(World&, const Request& request) {
    Ref<BuRe> reply = make<BuRe>();
    reply->bn = Storehouse::of(*request.player).bullets;
    request.reply(reply);
}

} // namespace

void addRange(Answers& answers) {
    answers.add(servletOf<RIRe>(), rangeInfo);
    answers.add(servletOf<UsB>(), useBullet);
    answers.add(servletOf<UsWp>(), useParts);
    answers.add(servletOf<BuyB>(), buyBullets);
    answers.add(servletOf<LtRe>(), announcements);
    answers.add(servletOf<BuRe>(), freeBullets);
}

} // namespace qm::sample
