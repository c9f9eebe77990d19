/*
 * Fills the tiles with the player's buffs by index, and compares the number of buffs with the
 * number last shown on each advance to notice a change.
 */
#include "mvc/ui/info/BuffList.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/info/BuffItem.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Buff.h"

namespace qm {

static const List<Ref<Buff>>& buffs() { return QMGameEngine::s().chaPlayer->buffs; }

void BuffList::built() {
    BaseList::built();
    renderHandler = bind(this, &BuffList::onPlace);
    setRenderClass(RenderClass::of<BuffItem>());
    showBuff();
    setFramed(true);
}

void BuffList::showBuff() {
    shown_ = buffs().size();
    // The length is the number of tiles, not of buffs, so that surplus tiles are rendered too and
    // become empty.
    setLength(static_cast<int>(items.size()));
}

void BuffList::onPlace(const Ref<BuffItem>& place, int index) {
    place->index = index;
    const Ref<Buff> buff = buffs().get(index);
    place->setUserData(buff ? Value(buff) : Value());
}

void BuffList::advance() {
    if (buffs().size() != shown_) showBuff();
}

} // namespace qm
