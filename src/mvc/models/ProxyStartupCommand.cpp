/*
 * Builds the lobby's models from a table of factory functions and hands them to the facade.
 * `execute` walks the table from front to back and registers each model before it makes the next.
 * A new model needs its include and an entry in the table, whose place decides when the
 * constructor runs.
 */
#include "mvc/models/ProxyStartupCommand.h"

#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/models/achievement/CreateAchiProxy.h"
#include "mvc/models/activity/ActivityProxy.h"
#include "mvc/models/activity/TimerActivityProxy.h"
#include "mvc/models/challenge/ChallengeProxy.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/chat/ChatProxy.h"
#include "mvc/models/chirpservicce/ChirpServiceProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/invite/InviteProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/newGuide/GuideProxy.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/produce/ProduceProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/regsiter/RegsiterProxy.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/survivalbox/SurvivalProxy.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/models/vip/VipProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"

namespace qm {

namespace {

// Returns the base reference, so that every instantiation has the same function type and fits into
// one array.
template <class P>
Ref<Proxy> of() {
    return make<P>();
}

// The order counts: `TimerActivityProxy`, for one, registers for server messages in its
// constructor. The table holds only function pointers, so no model is made from it until `execute`
// runs.
constexpr Ref<Proxy> (*models[])() = {
    of<LoginProxy>,        of<RegsiterProxy>,      of<CreateAchiProxy>, of<StoreProxy>,   of<PlayerProxy>,
    of<WarehouseProxy>,    of<HallProxy>,          of<RoomProxy>,       of<ResultProxy>,  of<TaskProxy>,
    of<ActivityProxy>,     of<TimerActivityProxy>, of<ToolProxy>,       of<ChannelProxy>, of<ChatProxy>,
    of<InviteProxy>,       of<GuideProxy>,         of<AchiProxy>,       of<ProduceProxy>, of<TeamProxy>,
    of<VipProxy>,          of<SurvivalProxy>,      of<ChallengeProxy>,  of<LadderProxy>,  of<MailProxy>,
    of<ChirpServiceProxy>, of<RaceProxy>,
};

} // namespace

void ProxyStartupCommand::execute(const Notification&) {
    for (auto makeModel : models) ApplicationFacade::getInstance().registerProxy(makeModel());
}

} // namespace qm
