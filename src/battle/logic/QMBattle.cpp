#include "battle/logic/QMBattle.h"

#include "battle/logic/QMBattleMessageDispatcher.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "config/ToolConfig.h"

namespace qm {

QMBattle::Statics& QMBattle::s() { return perWorker<Statics>(); }

QMBattle::QMBattle() : userConfig(make<ToolConfig>()), messageDispatcher(make<QMBattleMessageDispatcher>()) {}
QMBattle::~QMBattle() = default;

void QMBattle::encodeRenderData(ByteArray& ba, bool needRender) {
    s().EnterFrameStackInfo = "EncodeRenderData";
    if (needRender) encodeDrawData(ba);
    QMStatusDataCollector::instance().encode(ba);
    QMUIDataCollector::instance().encode(ba);
    QMNetDataCollector::instance().encode(ba);
}

} // namespace qm
