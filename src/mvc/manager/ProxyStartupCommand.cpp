#include "mvc/manager/ProxyStartupCommand.h"

#include "mvc/base/BaseProxy.h"
#include "mvc/facade/ApplicationFacade.h"

namespace qm {

namespace {

template <class P>
Ref<Proxy> of(const char*) {
    return make<P>();
}
Ref<Proxy> notYet(const char* name) { return make<BaseProxy>(name); }

struct Row {
    const char* name;
    Ref<Proxy> (*make)(const char* name);
};

/// A model that stands takes its row: {"HallProxy", of<HallProxy>}.
constexpr Row models[] = {
    {"LoginProxy", notYet},  {"RegsiterProxy", notYet},     {"CreateAchiProxy", notYet}, {"StoreProxy", notYet},
    {"PlayerProxy", notYet}, {"WarehouseProxy", notYet},    {"HallProxy", notYet},       {"RoomProxy", notYet},
    {"ResultProxy", notYet}, {"TaskProxy", notYet},         {"ActivityProxy", notYet},   {"TimerActivityProxy", notYet},
    {"ToolProxy", notYet},   {"ChannelProxy", notYet},      {"ChatProxy", notYet},       {"InviteProxy", notYet},
    {"GuideProxy", notYet},  {"AchiProxy", notYet},         {"ProduceProxy", notYet},    {"TeamProxy", notYet},
    {"VipProxy", notYet},    {"SurvivalProxy", notYet},     {"ChallengeProxy", notYet},  {"LadderProxy", notYet},
    {"MailProxy", notYet},   {"ChirpServiceProxy", notYet}, {"RaceProxy", notYet},
};

} // namespace

void ProxyStartupCommand::execute(const Notification&) {
    for (const Row& row : models) ApplicationFacade::getInstance().registerProxy(row.make(row.name));
}

} // namespace qm
