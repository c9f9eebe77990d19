#include "mvc/manager/ProxyStartupCommand.h"

#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/achievement/AchiProxy.h"
#include "mvc/manager/achievement/CreateAchiProxy.h"
#include "mvc/manager/activity/ActivityProxy.h"
#include "mvc/manager/activity/TimerActivityProxy.h"
#include "mvc/manager/challenge/ChallengeProxy.h"
#include "mvc/manager/channel/ChannelProxy.h"
#include "mvc/manager/chat/ChatProxy.h"
#include "mvc/manager/chirpservicce/ChirpServiceProxy.h"
#include "mvc/manager/hall/HallProxy.h"
#include "mvc/manager/invite/InviteProxy.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/login/LoginProxy.h"
#include "mvc/manager/mail/MailProxy.h"
#include "mvc/manager/newGuide/GuideProxy.h"
#include "mvc/manager/player/PlayerProxy.h"
#include "mvc/manager/produce/ProduceProxy.h"
#include "mvc/manager/race/RaceProxy.h"
#include "mvc/manager/regsiter/RegsiterProxy.h"
#include "mvc/manager/result/ResultProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/store/StoreProxy.h"
#include "mvc/manager/survivalbox/SurvivalProxy.h"
#include "mvc/manager/task/TaskProxy.h"
#include "mvc/manager/team/TeamProxy.h"
#include "mvc/manager/tool/ToolProxy.h"
#include "mvc/manager/vip/VipProxy.h"
#include "mvc/manager/warehouse/WarehouseProxy.h"

namespace qm {

namespace {

template <class P>
Ref<Proxy> of() {
    return make<P>();
}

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
