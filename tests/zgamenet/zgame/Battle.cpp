// What a battle would bring.
#include "battle/protocol/QMThreadProxy.h"

void qm::QMThreadProxy::terminateLogicThread() {}
