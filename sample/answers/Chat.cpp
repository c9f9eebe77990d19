#include "zgamenet/logicServerData/Chat.h"

#include "constants/ChatConstants.h"
#include "sample/Answers.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

// Lines go to everyone whom they concern but their speaker. Neighbours answer what is said to them alone.
namespace qm::sample {

namespace {

Ref<ChatRe> lineOf(const Player& speaker, const Chat& said) {
    Ref<ChatRe> line = make<ChatRe>();
    line->f = speaker.data->n;
    const Ref<PlayerBroadcastInfo> info = infoOf(speaker);
    line->fid = info->aid;
    line->tp = said.tp;
    line->ct = said.ct;
    line->p = said.p;
    line->quality = info->quality;
    line->vl = info->vl;
    return line;
}

bool concerns(const Chat& said, const Player& speaker, const Player& listener) {
    switch (said.tp) {
    case ChatConstants::WORLD: return true;
    case ChatConstants::CURRENT: return listener.hall == speaker.hall && listener.channel == speaker.channel;
    case ChatConstants::F_TEAM: return !speaker.data->zd.empty() && listener.data->zd == speaker.data->zd;
    case ChatConstants::SILIAO: return said.tid && said.tid->aid == listener.account;
    default: return false;
    }
}

void chatBroadcast(World& world, const Request& request) {
    const Ref<Player>& speaker = request.player;
    Ref<Chat> said = request.as<Chat>();
    if (said->tp == ChatConstants::WORLD) Missions::did(world, speaker, Deed::SHOUTED);
    for (const Ref<Player>& listener : people(world)) {
        if (listener == speaker || !concerns(*said, *speaker, *listener)) continue;
        world.push(listener, lineOf(*speaker, *said));
        if (said->tp != ChatConstants::SILIAO || !listener->residentId) continue;
        Ref<ChatRe> answer = lineOf(*listener, *said);
        answer->ct = "收到，稍后战场见！";
        world.push(speaker, answer);
    }
}

} // namespace

void addChat(Answers& answers) { answers.add(servletOf<Chat>(), chatBroadcast); }

} // namespace qm::sample
