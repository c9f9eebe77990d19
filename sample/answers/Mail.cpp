#include "zgamenet/logicServerData/Mail.h"

#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"

// The mailbox, the binding to the messaging platform, and the questions to the customer service.
namespace qm::sample {

namespace {

template <class T>
Ref<T> bodyOf(const Request& request) {
    return castTo<T>(request.message.object());
}

Ref<Em> mailOf(World& world, const Request& request, int32_t id) {
    for (const Ref<Em>& mail : Social::of(world, *request.player).mails.items())
        if (mail->id == id) return mail;
    return {};
}

void mailBox(World& world, const Request& request) {
    Ref<RecEmRe> reply = make<RecEmRe>();
    reply->em = Social::of(world, *request.player).mails;
    request.reply(reply);
}

void readMail(World& world, const Request& request) {
    Ref<Em> mail = mailOf(world, request, bodyOf<ReE>(request)->eid);
    if (!mail) return;
    mail->isRead = 1;
    mail->rt = world.time();
}

void deleteMail(World& world, const Request& request) {
    Social::of(world, *request.player).mails.remove(mailOf(world, request, bodyOf<DelE>(request)->eid));
}

void receiveAttachments(World& world, const Request& request) {
    constexpr int32_t all = -1;
    enum { full = -1, takenBefore = -5, untouched = 0, taken = 1 };
    const auto wanted = bodyOf<RecAtt>(request);
    Ref<RecAttRe> reply = make<RecAttRe>();
    if (Ref<Em> mail = mailOf(world, request, wanted->eid)) {
        reply->state = List<int32_t>::of();
        for (const Ref<Att>& attachment : mail->dj.items()) {
            const bool meant = wanted->aindex == all || wanted->aindex == reply->state.size();
            int32_t state = attachment->isRec ? takenBefore : untouched;
            if (meant && !attachment->isRec) {
                attachment->isRec = give(world, request.player, {{attachment->id, attachment->num}});
                state = attachment->isRec ? taken : full;
            }
            reply->state.push(state);
        }
    }
    request.reply(reply);
}

// --- The messaging platform --------------------------------------------------------------------------------------

/// From one state of the binding to the next.
template <class Reply>
bool advance(const Request& request, int32_t from) {
    int32_t& bound = request.player->data->bindChirp;
    Ref<Reply> reply = make<Reply>();
    const bool done = bound == from;
    reply->state = done ? 0 : -1;
    bound += done;
    request.reply(reply);
    return done;
}
void bind(World&, const Request& request) { advance<ChirpbonRe>(request, 0); }
void bindingReward(World& world, const Request& request) {
    if (advance<ChirpRwRe>(request, 1)) give(world, request.player, {{2201, 5}});
}

void questions(World& world, const Request& request) {
    Ref<GchirpQ> reply = make<GchirpQ>();
    reply->ids = {1, 2};
    reply->times = {world.time() / 1000 - 86400, world.time() / 1000 - 9 * 86400};
    reply->types = {2, 0};
    reply->status = {2, 1};
    request.reply(reply);
}

void dialogue(World& world, const Request& request) {
    Ref<ChirpDh> reply = make<ChirpDh>();
    reply->dids = {1, 2};
    reply->gids = {0, 1};
    reply->contents = {"希望增加夜战地图。", "感谢您的建议，已转交策划。"};
    reply->create_times = {world.time() / 1000 - 86400, world.time() / 1000 - 3600};
    request.reply(reply);
}

void noted(World&, const Request&) {}

} // namespace

void addMail(Answers& answers) {
    answers.add(servletOf<RecEm>(), mailBox);
    answers.add(servletOf<ReE>(), readMail);
    answers.add(servletOf<DelE>(), deleteMail);
    answers.add(servletOf<RecAtt>(), receiveAttachments);
    answers.add(servletOf<Chirpbon>(), bind);
    answers.add(servletOf<ChirpRw>(), bindingReward);
    answers.add(servletOf<GchirpQ>(), questions);
    answers.add(servletOf<DiaI>(), dialogue);
    answers.add(servletOf<QEaI>(), noted);
    answers.add("ChirpDelQuesServlet", noted);
}

} // namespace qm::sample
