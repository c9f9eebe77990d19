/*
 * Asks before a buff is removed, and sends the removal only after a yes. The buff itself is
 * remembered, not its place in the list.
 */
#include "mvc/ui/info/askRemoveBuff.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Buff.h"

namespace qm {

void askRemoveBuff(const Ref<Question>& question, int32_t index) {
    const Ref<Buff> buff = QMGameEngine::s().chaPlayer->buffs.get(index);
    question->ask(text("remove_buff_tip"), guarded(question, [question = question.get(), buff] {
                      question->close();
                      // The index may have changed since the click, as other buffs run out.
                      const int32_t now = QMGameEngine::s().chaPlayer->buffs.indexOf(buff);
                      // If the buff was at 3 and the one at 1 ran out, `now` is 2. It is negative
                      // once the buff itself is gone.
                      if (now < 0) return;
                      model<PlayerProxy>()->removeBuff(now);
                  }));
}

} // namespace qm
