/*
 * Works out what is shown or sent about a player from its plain fields: rank from the level,
 * membership tier and discount from points, quality and end time, and values changed by buffs.
 * Each membership setter stores one number and then calls boxVip(), which rebuilds `vip` from all
 * three. vipLevel() is computed afresh on each call, whereas `vip` stays as last built until a
 * setter, boxVip() or layout() runs.
 */
#include "mvc/vo/player/PlayerVO.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/VipVO.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// --- Money and progress ------------------------------------------------------------------------------------------

double PlayerVO::getMoney(std::string_view type) const {
    if (type == "1") return gold;
    if (type == "2") return realMoney;
    return type == "3" ? integral : 0;
}
void PlayerVO::execLevelUp() { level = LevelInfo::getLevelFromExp(toInt32(exp)); }

// Starts at 1 and gains one for each threshold reached, so level 9 gives 1, level 28 gives 3 and
// level 100 gives 6.
int32_t PlayerVO::rank() const {
    constexpr int32_t starts[] = {10, 28, 52, 82, 100};
    int32_t rank = 1;
    for (int32_t start : starts) rank += level >= start;
    return rank;
}
std::string PlayerVO::rankName() const { return LevelInfo::getRankName(level); }
std::string PlayerVO::rankClass() const { return "ui.level." + LevelInfo::getRank(level); }
std::string PlayerVO::bigRankClass() const { return "ui.level.big." + LevelInfo::getRank(level); }

// The first two notices match a single minute only, while the third holds from 180 on: 61 gives
// -1, 200 gives ONLINE_TIME_3.
int32_t PlayerVO::onlineTimeType() const {
    if (onlineTime == 60) return ONLINE_TIME_1;
    if (onlineTime == 120) return ONLINE_TIME_2;
    return onlineTime >= 180 ? ONLINE_TIME_3 : -1;
}

// --- Membership --------------------------------------------------------------------------------------------------

void PlayerVO::setVipIntegral(int32_t points) {
    vipIntegral_ = points;
    boxVip();
}
void PlayerVO::setVipAdvance(int32_t advance) {
    vipAdvance_ = advance;
    boxVip();
}
void PlayerVO::setVipTimeout(double time) {
    vipTimeout_ = time;
    boxVip();
}

// An end that is still not-a-number compares false, so an unknown end counts as not yet reached.
bool PlayerVO::vipIsTimeout() const { return vipTimeout_ <= QMGameEngine::getServerTime(); }
/// Only of the current player is the end known; others are marked by their points.
bool PlayerVO::withoutMembership() const {
    // Compares accounts rather than objects, so another object for the current player's account is
    // also judged by its end time.
    const Ref<PlayerVO>& current = QMGameEngine::s().chaPlayer;
    const bool own = current && current->account == account;
    return own ? vipIsTimeout() : vipIntegral_ < 0;
}

int32_t PlayerVO::vipLevel() const {
    return withoutMembership() || vipAdvance_ <= 0 ? 0 : VipVO::reachedLevel(vipIntegral_);
}
double PlayerVO::vipDiscount() const {
    const int32_t level = vipLevel();
    Ref<VipLevelVO> row = level > 0 ? VipLevelConfig::getVO(toText(level)) : nullptr;
    return row ? row->dazhe : 1;
}
void PlayerVO::boxVip() {
    // Own and other players can't be told apart before there is a current one, so `vip` is left as
    // it is; values set until then show in it only after a later call.
    if (!QMGameEngine::s().chaPlayer) return;
    const int32_t level = vipLevel();
    vip = level > 0 ? VipVO::BoxVO(VipAdvanceConfig::getVO(toText(vipAdvance_)), VipLevelConfig::getVO(toText(level)))
                    : Ref<VipVO>();
}

// --- Buffs -------------------------------------------------------------------------------------------------------

double PlayerVO::getBuffEffectByType(int32_t effectType, double base) const {
    // Each matching card works on the result of the one before, so the order of the buffs can
    // matter. Buffs without a known card are skipped, and with no match the base comes back
    // unchanged.
    for (const Ref<Buff>& buff : buffs.items()) {
        Ref<PropsVO> card = PropConfig::instance().props.getValue(toText(buff->dj));
        if (card && card->effectType == effectType) base = card->applyTo(base);
    }
    return base;
}

// --- Friends -----------------------------------------------------------------------------------------------------

namespace {
int indexOf(const List<Ref<UserID>>& users, std::string_view aid) {
    for (int i = 0; i < users.size(); ++i)
        if (users.at(i)->aid == aid) return i;
    return -1;
}
// Takes out the first match only. As adding doesn't look for duplicates, an account added twice is
// still listed once afterwards.
void removeFrom(List<Ref<UserID>>& users, std::string_view aid) {
    if (const int index = indexOf(users, aid); index >= 0) users.removeAt(index);
}
} // namespace

bool PlayerVO::inFriends(std::string_view aid) const { return indexOf(friends, aid) >= 0; }
bool PlayerVO::inBlacks(std::string_view aid) const { return indexOf(black, aid) >= 0; }
void PlayerVO::addFriend(const Ref<UserID>& userId) { friends.push(userId); }
void PlayerVO::addBlack(const Ref<UserID>& userId) { black.push(userId); }
void PlayerVO::removeFriend(std::string_view aid) { removeFrom(friends, aid); }
void PlayerVO::removeBlack(std::string_view aid) { removeFrom(black, aid); }
// The adding methods don't check this limit themselves: 49 friends leave room, 50 don't.
bool PlayerVO::isAdd() const { return friends.size() < friendLimit; }

// --- Looks -------------------------------------------------------------------------------------------------------

std::vector<int32_t> PlayerVO::adornments() const {
    // A slot holding -1 is empty and is dropped, so positions in the result don't tell the slot.
    std::vector<int32_t> worn{backpack, head, face, shoulder, waist, leg};
    std::erase(worn, -1);
    return worn;
}

std::string PlayerVO::headUrl() const {
    Ref<CharacterVO> character = PropConfig::instance().characters.getValue(toText(rid));
    if (!character) return "";
    return AssetFolder::of("assets/props/jiaose", "propsJiaosePic").url("head/" + character->name + ".png");
}

// --- For the logic worker ----------------------------------------------------------------------------------------

void PlayerVO::layout(ByteForm& form) {
    form.utf(address).utf(account).i8(platform).i32(bID).utf(name).utf(teamName).i16(level).f64(realMoney);
    form.i16(rid).i16(bcrid).held16(vipIntegral_).i16(vipAdvance_).i16(ladderPoint).i32(ladderTop).f32(vipTimeout_);
    form.list(buffs);
    // Reading fills the private fields without their setters, so `vip` has to be derived here,
    // after points, quality and end are in.
    if (form.reading()) boxVip(); // what was coded takes its place, if anything was
    form.optional(vip).f32(registerTime);
}

} // namespace qm
