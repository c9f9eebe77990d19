#include "battle/logic/assets/QMAssetsManager.h"

#include "platform/core/PerWorker.h"

namespace qm {

QMAssetsManager& QMAssetsManager::instance() { return perWorker<QMAssetsManager>(); }

// --- A bit at a time ---------------------------------------------------------------------------------------------

void QMAssetsManager::parseOneMesh3DModel() {
    if (!_unParsedMesh3Ds.empty() && parse(_unParsedMesh3Ds.front())) _unParsedMesh3Ds.pop_front();
}

bool QMAssetsManager::parse(Pending& entry) {
    switch (entry.kind) {
    case Pending::MODEL: return entry.asset->parserModel(entry.name, entry.bytes, entry.cacheName, true, true);
    case Pending::ANIMATION:
        return entry.asset->parseAnimation(entry.name, entry.bytes, switcherOf(*entry.asset), {}, true);
    case Pending::WHOLE: entry.table.push(entry.name, entry.asset);
    }
    return true;
}

} // namespace qm
