/*
 * Registers the lobby's models with the facade when the start-up command runs. A constant table
 * pairs each model's name with a function that makes it, and `execute` walks the table from top to
 * bottom. Models without a class of their own yet get a plain `BaseProxy` under their name, so
 * that the name is taken all the same.
 */
#include "mvc/manager/ProxyStartupCommand.h"

#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/achievement/CreateAchiProxy.h"
#include "mvc/manager/achievement/model/AchiProxy.h"
#include "mvc/manager/challenge/ChallengeProxy.h"
#include "mvc/manager/channel/ChannelProxy.h"
#include "mvc/manager/hall/HallProxy.h"
#include "mvc/manager/invite/InviteProxy.h"
#include "mvc/manager/ladder/model/LadderProxy.h"
#include "mvc/manager/login/LoginProxy.h"
#include "mvc/manager/newGuide/GuideProxy.h"
#include "mvc/manager/player/model/PlayerProxy.h"
#include "mvc/manager/produce/model/ProduceProxy.h"
#include "mvc/manager/race/model/RaceProxy.h"
#include "mvc/manager/regsiter/RegsiterProxy.h"
#include "mvc/manager/result/ResultProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/store/model/StoreProxy.h"
#include "mvc/manager/survivalbox/SurvivalProxy.h"
#include "mvc/manager/task/model/TaskProxy.h"
#include "mvc/manager/team/model/TeamProxy.h"
#include "mvc/manager/tool/ToolProxy.h"
#include "mvc/manager/vip/model/VipProxy.h"
#include "mvc/manager/warehouse/model/WarehouseProxy.h"

namespace qm {

namespace {

// Ignores the name, since the class passes its own to its base, as `AchiProxy` does with `NAME`.
// The parameter is there only to give the function the same signature as `notYet`. `P` needs a
// constructor without arguments.
template <class P>
Ref<Proxy> of(const char*) {
    return make<P>();
}
// Stands in by name alone: {"ChatProxy", notYet} registers a `BaseProxy` called "ChatProxy" that
// has none of a chat model's operations.
Ref<Proxy> notYet(const char* name) { return make<BaseProxy>(name); }

struct Row {
    const char* name;
    Ref<Proxy> (*make)(const char* name);
};

/// A model that stands takes its row: {"HallProxy", of<HallProxy>}.
constexpr Row models[] = {
    {"LoginProxy", of<LoginProxy>},
    {"RegsiterProxy", of<RegsiterProxy>},
    {"CreateAchiProxy", of<CreateAchiProxy>},
    {"StoreProxy", of<StoreProxy>},
    {"PlayerProxy", of<PlayerProxy>},
    {"WarehouseProxy", of<WarehouseProxy>},
    {"HallProxy", of<HallProxy>},
    {"RoomProxy", of<RoomProxy>},
    {"ResultProxy", of<ResultProxy>},
    {"TaskProxy", of<TaskProxy>},
    {"ActivityProxy", notYet},
    {"TimerActivityProxy", notYet},
    {"ToolProxy", of<ToolProxy>},
    {"ChannelProxy", of<ChannelProxy>},
    {"ChatProxy", notYet},
    {"InviteProxy", of<InviteProxy>},
    {"GuideProxy", of<GuideProxy>},
    {"AchiProxy", of<AchiProxy>},
    {"ProduceProxy", of<ProduceProxy>},
    {"TeamProxy", of<TeamProxy>},
    {"VipProxy", of<VipProxy>},
    {"SurvivalProxy", of<SurvivalProxy>},
    {"ChallengeProxy", of<ChallengeProxy>},
    {"LadderProxy", of<LadderProxy>},
    {"MailProxy", notYet},
    {"ChirpServiceProxy", notYet},
    {"RaceProxy", of<RaceProxy>},
};

} // namespace

// Each model is made just before it is registered, so a constructor that looks up another model
// can count only on the rows above its own.
void ProxyStartupCommand::execute(const Notification&) {
    for (const Row& row : models) ApplicationFacade::getInstance().registerProxy(row.make(row.name));
}

} // namespace qm
