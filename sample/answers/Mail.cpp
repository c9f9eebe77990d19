#include "zgamenet/logicServerData/Mail.h"

#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"

// The mailbox.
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

} // namespace

void addMail(Answers& answers) {
    answers.add(servletOf<RecEm>(), mailBox);
    answers.add(servletOf<ReE>(), readMail);
    answers.add(servletOf<DelE>(), deleteMail);
    answers.add(servletOf<RecAtt>(), receiveAttachments);
}

} // namespace qm::sample
