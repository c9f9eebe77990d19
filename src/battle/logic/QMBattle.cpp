#include "battle/logic/QMBattle.h"

#include "battle/logic/QMBattleMessageDispatcher.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "config/ToolConfig.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

QMBattle::Statics& QMBattle::s() { return perWorker<Statics>(); }

const Ref<QMBattle>& QMBattle::getInstance() {
    if (!s()._instance) newInstance<QMBattle>();
    return s()._instance;
}
Ref<QMBattle> QMBattle::creatNewInstance() { return newInstance<QMBattle>(); }

QMBattle::QMBattle() : userConfig(make<ToolConfig>()), messageDispatcher(make<QMBattleMessageDispatcher>()) {}
QMBattle::~QMBattle() = default;

void QMBattle::makeParts() {}
void QMBattle::init(const Ref<RoomVO>&, const HashMap<Ref<PlayerBattleVO>>&, const Ref<ToolConfig>&) {}
void QMBattle::handleBattleBeginState(const Ref<BattleBeginState>&) {}
void QMBattle::handleBattleOver(const Ref<BattleOver>&) {}
void QMBattle::changeSideNextReborn() { needChangeSide = true; }
void QMBattle::changeSideImmediately() {}
void QMBattle::quit() {}
void QMBattle::onEnterFrame(double) {}
void QMBattle::handleMouseMove(int32_t, int32_t) {}
void QMBattle::handleInput(const std::string&, bool) {}
void QMBattle::handleStatusUnit(ByteArray&) {}
void QMBattle::handleRemoteCall(ByteArray&) {}
void QMBattle::handleMonsterStatusArray(ByteArray&) {}
void QMBattle::onResize(int32_t, double, double) {}
void QMBattle::setQuality(int32_t) {}
void QMBattle::setBrightness(int32_t) {}
void QMBattle::refreshAllResource() {}
void QMBattle::encodeDrawData(ByteArray&) {}

bool QMBattle::isRebornImmediately() const { return battleType() != BATTLE_BOMB && battleType() != BATTLE_EVIL; }
int32_t QMBattle::getModeIndex() const { return room->mode->modeIndex(); }

void QMBattle::encodeRenderData(ByteArray& ba, bool needRender) {
    s().EnterFrameStackInfo = "EncodeRenderData";
    if (needRender) encodeDrawData(ba);
    QMStatusDataCollector::instance().encode(ba);
    QMUIDataCollector::instance().encode(ba);
    QMNetDataCollector::instance().encode(ba);
}

} // namespace qm
