/*
 * Tells clients the state of a player's storehouse lock and lets them set, change, remove or open
 * it. Both handlers work on the `Lock` within the player's `Storehouse` and report its number of
 * failures. Changes and removals pass through `counted`, which keeps that number.
 */
#include "sample/Answers.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

// The storehouse's lock: a second password. Neither it nor the answers to its questions are ever sent to clients.
namespace qm::sample {

namespace {

void requestLock(World&, const Request& request) {
    const Storehouse::Lock& lock = Storehouse::of(*request.player).lock;
    Ref<InvL> reply = make<InvL>();
    reply->s = lock.state;
    reply->t = lock.failures;
    reply->a.text = lock.questions;
    request.reply(reply);
}

/// Sets a new lock. `wanted.a` is "question#answer#question#answer".
bool set(Storehouse::Lock& lock, const CInvL& wanted) {
    const std::vector<std::string> texts = split(wanted.a.text, "#");
    // `STATUS_OPEN` means that a lock is set, so an existing one can't be replaced this way.
    if (lock.state == InvL::STATUS_OPEN || texts.size() != 4 || wanted.p.text.size() < 4) return false;
    // For "pet#Rex#town#Rome", the questions become "pet##town#", with gaps in place of the
    // answers, and "Rex#Rome" is kept as a `Password`.
    lock = {Password(wanted.p.text), Password(texts[1] + "#" + texts[3]), texts[0] + "##" + texts[2] + "#",
            InvL::STATUS_OPEN};
    return true;
}

// Notes the outcome of a try. Once the lock is out of reach, even the right password fails and the
// count stays as it is.
bool counted(Storehouse::Lock& lock, bool right) {
    if (lock.isOutOfReach()) return false;
    if (right) lock.opened();
    else ++lock.failures;
    return right;
}

void configureLock(World&, const Request& request) {
    Storehouse::Lock& lock = Storehouse::of(*request.player).lock;
    Ref<CInvL> wanted = request.as<CInvL>();
    const std::string &typed = wanted->p.text, &answers = wanted->a.text;
    const bool locked = lock.state == InvL::STATUS_OPEN;
    Ref<CInvLRe> reply = make<CInvLRe>();
    switch (wanted->t) {
    case CInvL::TYPE_SET_PASSWORD_AND_AWSWER: reply->f = set(lock, *wanted); break;
    case CInvL::TYPE_CHANGE_PASSWORD:
        // Here `a` carries the old password and `p` the new one. Without a lock, `counted` isn't
        // called.
        reply->f = locked && counted(lock, lock.password.fits(answers));
        if (reply->f) lock.password = Password(typed);
        break;
    case CInvL::TYPE_DELETE_PASSWORD:
        reply->f = locked && counted(lock, lock.password.fits(typed) || lock.answers.fits(answers));
        if (reply->f) lock = {};
        break;
    case CInvL::TYPE_UNLOCK:
        reply->f = locked && lock.password.fits(typed);
        if (reply->f) lock.opened();
        break;
    case CInvL::TYPE_INVALID_OP: counted(lock, false); break;
    default: break;
    }
    reply->t = lock.failures;
    request.reply(reply);
}

} // namespace

void addLock(Answers& answers) {
    answers.add(servletOf<RequestPassword>(), requestLock);
    answers.add(servletOf<CInvL>(), configureLock);
}

} // namespace qm::sample
