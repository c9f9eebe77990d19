/*
 * Sends a player's questions and follow-ups in two steps: a form goes to the provider and, only
 * once that has accepted it, a matching record goes to the game server. send and update build both
 * before calling post, which runs the second step as a callback and then closes the popup. The
 * other public methods talk to the game server alone.
 */
#include "mvc/models/chirpservicce/ChirpServiceProxy.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/chirpservicce/BeiqiaoUtil.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Chirp.h"

namespace qm {

namespace {

constexpr const char* SUCCESS = "恭喜成功";

/// What every form begins with.
HashMap<std::string> signedForm() {
    const std::string& name = QMGameEngine::s().chaPlayer->name;
    const std::string time = toText(Clock::wallMs() / 1000);
    HashMap<std::string> form;
    form.push("game_id", toText(BeiqiaoUtil::GAMEID));
    form.push("_unique", name);
    form.push("_time", time);
    // The signature covers the time and name sent beside it, so all three must use the same
    // strings; reading the clock again could give another second.
    form.push("_sign", BeiqiaoUtil::sign(time, name));
    return form;
}

} // namespace

// --- To the provider ---------------------------------------------------------------------------------------------

void ChirpServiceProxy::send(int32_t type, const std::string& title, const std::string& text,
                             const Ref<ByteArray>& image) {
    // Filled now but sent only from the callback below, which holds the reference until the
    // provider has answered.
    const Ref<QCSe> record = make<QCSe>();
    record->type = type;
    record->title = title;
    record->text = text;
    record->by = image;
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    HashMap<std::string> form = signedForm();
    form.push("source", "2");
    form.push("user_id", "0");
    form.push("user_account", player.account);
    form.push("user_nickname", player.name);
    form.push("server_marking", BeiqiaoUtil::SERVER_MARKING());
    form.push("title", title);
    form.push("content", text);
    form.push("question_type", toText(type));
    post("QuestionSave", form, image, [record] { tellServer(record); });
}

// The rating ev goes only into the game server's record. Beyond the signed fields, the provider's
// form carries just the id and the text.
void ChirpServiceProxy::update(int32_t id, const std::string& content, const Ref<ByteArray>& image, int32_t ev) {
    Ref<QEaI> record = make<QEaI>();
    record->id = id;
    record->content = content;
    record->image = image;
    record->ev = ev;
    HashMap<std::string> form = signedForm();
    form.push("id", toText(id));
    form.push("content", content);
    post("Reply", form, image, [record] { tellServer(record); });
}

void ChirpServiceProxy::post(std::string_view action, const HashMap<std::string>& form, const Ref<ByteArray>& image,
                             const Function<void()>& onTaken) {
    constexpr std::string_view failure = "s_fail";
    const std::string address = BeiqiaoUtil::address(action);
    // Without a provider nothing is posted and no record reaches the game server; the player sees
    // the same alert as after a failed post.
    if (address.empty()) return showAlert(failure);
    BeiqiaoUtil::beiqiaosend(form, address, image, guarded(this, [onTaken, failure](bool taken) {
                                 if (!taken) return showAlert(failure);
                                 onTaken();
                                 sendNotification(Names::CHIRP_SERVICE_CLOSE);
                                 sendNotification(Names::SHOW_TIP_VIEW, SUCCESS);
                             }));
}

// --- To the game server ------------------------------------------------------------------------------------------

void ChirpServiceProxy::getQuestInfo(const Function<void(const Ref<GchirpQ>&)>& callback) {
    // The request has no body, so there is no request type to name the servlet; the reply type
    // names it instead.
    askServer<GchirpQ>(servletOf<GchirpQ>(), {}, [callback](GchirpQ& reply) { callback(Ref(&reply)); });
}

void ChirpServiceProxy::getDialog(int32_t id, const Function<void(const Ref<ChirpDh>&)>& callback) {
    Ref<DiaI> request = make<DiaI>();
    request->id = id;
    askServer<ChirpDh>(request, [callback](ChirpDh& reply) { callback(Ref(&reply)); });
}

void ChirpServiceProxy::delAll() {
    // No answer is awaited: the tip follows as soon as the message is handed over.
    ZNetManager::instance().notifyServer("ChirpDelQuesServlet");
    sendNotification(Names::SHOW_TIP_VIEW, SUCCESS);
}

} // namespace qm
