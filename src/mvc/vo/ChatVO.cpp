/*
 * Turns what was said, in whichever form it arrives, into one ChatVO for the chat panel.
 * ChatVO::of tests for a finished line first, then for the two message types, and last reads
 * members by name.
 */
#include "mvc/vo/ChatVO.h"

#include "mvc/vo/AmberCrestVO.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

static void takeSpeaker(ChatVO& line, const ChatRe& said) {
    line.name = said.f;
    // Without an fid the account id stays empty.
    if (said.fid) line.id = said.fid->aid;
    line.vipLevel = said.vl;
    line.quality = said.quality;
    line.isfb = said.isfb;
    // amberCrest stays null for speakers with isvip 0.
    if (said.isvip != 0)
        line.amberCrest = make<AmberCrestVO>(said.isvip, said.viplevel, said.isyearvip, said.ishighvip);
}

Ref<ChatVO> ChatVO::of(const Value& said) {
    // The same object comes back, not a copy, so changes to it are shared.
    if (const Ref<ChatVO> kept = said.as<ChatVO>()) return kept;
    const auto line = make<ChatVO>();
    if (const auto received = said.as<ChatRe>()) {
        line->status = received->tp, line->content = received->ct;
        takeSpeaker(*line, *received);
    } else if (const auto order = said.as<Chat>()) {
        // Of a Chat only type and text are taken; the speaker's fields keep their defaults.
        line->status = order->tp, line->content = order->ct;
    } else {
        line->status = said["tp"].toInt32();
        line->content = said["ct"].toText();
        line->name = said["f"].toText();
        if (const auto id = said["fid"].as<UserID>()) line->id = id->aid;
        line->vipLevel = said["vl"].toInt32();
        line->quality = said["quality"].toInt32();
        line->isfb = said["isfb"].isTrue();
        line->tid = said["tid"].toText();
        line->tName = said["tName"].toText();
    }
    return line;
}

} // namespace qm
