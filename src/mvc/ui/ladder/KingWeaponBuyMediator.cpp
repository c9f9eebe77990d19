/*
 * Takes a purchase from the king weapon view to the shop: the ladder proxy checks it first, and
 * then `BUY_SOMETHING` goes out with a callback into the view.
 */
#include "mvc/ui/ladder/KingWeaponBuyMediator.h"

#include "mvc/events/KingWeaponEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/ui/ladder/KingWeaponBuyView.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

KingWeaponBuyMediator::KingWeaponBuyMediator(const Ref<KingWeaponBuyView>& view) : BaseMediator(NAME), _view(view) {}

void KingWeaponBuyMediator::onRegister() {
    _view->addEventListener(KingWeaponEvent::BUY, bind(this, &KingWeaponBuyMediator::onBuy));
}
void KingWeaponBuyMediator::onRemove() {
    // Names the same object and method as in `onRegister`, so that the listener can be matched.
    _view->removeEventListener(KingWeaponEvent::BUY, bind(this, &KingWeaponBuyMediator::onBuy));
}

void KingWeaponBuyMediator::onBuy(KingWeaponEvent& event) {
    // The weapon's id is copied now, as the check may answer after the event is gone.
    ladderProxy()->canKingWeaponBuy(
        event.weapon, guarded(this, [this, id = event.weapon->id] {
            const FunctionObject bought = bind(_view, &KingWeaponBuyView::buyWeaponCallback);
            sendNotification(Names::BUY_SOMETHING, Value::record({{"id", id}, {"callback", bought}}));
        }));
}

} // namespace qm
