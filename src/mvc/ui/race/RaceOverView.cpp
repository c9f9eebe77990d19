/*
 * Chooses which result panel and which banner to show for a result. `built` hides all of them;
 * `setUserData` stores the result, decides by state, round and place, and leaves the switching to
 * `show`, which then hands the result to the chosen panel.
 */
#include "mvc/ui/race/RaceOverView.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/race/RaceOverStateResult.h"
#include "mvc/ui/race/RaceOverStateSelect.h"
#include "mvc/ui/race/RaceOverStateTopThree.h"
#include "mvc/ui/race/RaceOverStateWait.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/RaceStateContants.h"

namespace qm {

RECORD_TABLE(RaceOverStateWait)
RECORD_TABLE(RaceOverView)

void RaceOverView::built() {
    BaseObject::built();
    for (const Ref<Sprite>& part : {Ref<Sprite>(topState), Ref<Sprite>(resultState), Ref<Sprite>(selectState),
                                    Ref<Sprite>(waitState), race1, race2, race3, race4})
        part->setVisible(false);
}

void RaceOverView::show(BaseObject& panel, const Ref<Sprite>& banner) {
    for (const Ref<BaseObject>& one : {Ref<BaseObject>(topState), Ref<BaseObject>(resultState),
                                       Ref<BaseObject>(selectState), Ref<BaseObject>(waitState)})
        one->setVisible(one.get() == &panel);
    // Without a banner the four banners stay as they are.
    if (banner)
        for (const Ref<Sprite>& one : {race1, race2, race3, race4}) one->setVisible(one == banner);
    // This fills the panel and starts its clock, so only the chosen panel gets the data. `cmprt`
    // must be set by then.
    panel.setUserData(cmprt);
}

void RaceOverView::setUserData(const Value& result) {
    constexpr int32_t podium = 3;
    cmprt = result.as<CmpRt>();
    const int32_t state = cmprt->state(), place = cmprt->cr;
    debugLine("competition: state " + toText(state) + ", round " + toText(cmprt->cc));
    if (state == static_cast<int32_t>(RaceStateContants::RACE_STATE_SELECT)) return show(*selectState, race4);
    // The podium needs both the last round and a place up to 3: second place in an earlier round
    // still gets the result panel with `race4`.
    if (!cmprt->isFinal() || place > podium) return show(*resultState, race4);
    show(*topState, place == 1 ? race1 : place == 2 ? race2 : place == podium ? race3 : Ref<Sprite>());
}

} // namespace qm
