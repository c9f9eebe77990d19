#include "zgamenet/logicServerData/Chat.h"

#include "constants/ChatConstants.h"
#include "constants/CommodityConstants.h"
#include "sample/Answers.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

// Chat. Messages go to everyone concerned except the sender. Some of the server's own players (`World::neighbours`)
// answer private messages.
namespace qm::sample {

namespace {

constexpr int32_t LONGEST_LINE = 64; // characters, as in the client's input field

Ref<ChatRe> lineOf(const Player& speaker, const Chat& said) {
    Ref<ChatRe> line = make<ChatRe>();
    line->f = speaker.data->n;
    const Ref<PlayerBroadcastInfo> info = infoOf(speaker);
    line->fid = info->aid;
    line->tp = said.tp;
    line->ct = utf16Cut(said.ct, 0, LONGEST_LINE);
    std::ranges::replace_if(line->ct, [](char c) { return c == '\n' || c == '\r'; }, ' ');
    line->p = said.p;
    line->quality = info->quality;
    line->vl = info->vl;
    fillCrest(*line, *speaker.data);
    return line;
}

bool concerns(const Chat& said, const Player& speaker, const Player& listener) {
    switch (said.tp) {
    case ChatConstants::WORLD: return true;
    case ChatConstants::CURRENT: // players in the same hall of a channel, or all players outside of halls
        return listener.hall == speaker.hall && (!speaker.hall || listener.channel == speaker.channel);
    case ChatConstants::F_TEAM: return !speaker.data->zd.empty() && listener.data->zd == speaker.data->zd;
    case ChatConstants::SILIAO: return said.tid && said.tid->aid == listener.account;
    default: return false;
    }
}

/// Uses up a horn, the item that each message to the whole world costs. Takes it from the player's smallest stack, as
/// clients do. Returns false if he has none.
bool useHorn(Player& player) {
    List<Ref<PropsInfo>>& stacks = Storehouse::of(player).stacksOf(PropIDConstants::LA_BA);
    int32_t smallest = -1;
    for (int32_t slot = 0; slot < stacks.size(); ++slot)
        if (const Ref<PropsInfo> stack = stacks.at(slot); stack && stack->id == PropIDConstants::LA_BA)
            if (smallest < 0 || stack->num < stacks.at(smallest)->num) smallest = slot;
    if (smallest < 0) return false;
    if (--stacks.at(smallest)->num == 0) stacks.set(smallest, {});
    return true;
}

void chatBroadcast(World& world, const Request& request) {
    const Ref<Player>& speaker = request.player;
    Ref<Chat> said = request.as<Chat>();
    if (said->tp == ChatConstants::WORLD) {
        if (!useHorn(*speaker)) return;
        Missions::did(world, speaker, Deed::SHOUTED);
    }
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
