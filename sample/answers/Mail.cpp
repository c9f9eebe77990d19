/*
 * Lets a player list, read and delete his mails and collect what is attached to them. Requests
 * name a mail by its id, which `mailOf` looks up among the player's own mails. Attachments pass
 * through `deliver`, which credits money or fills the storehouse, and are then marked so that they
 * aren't handed out twice.
 */
#include "zgamenet/logicServerData/Mail.h"

#include "mvc/vo/commodity/CommodityVO.h"
#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

// The mailbox.
namespace qm::sample {

namespace {

/// Returns a mail that the client has listed. It may have expired since then.
Ref<Em> mailOf(World& world, const Request& request, int32_t id) {
    for (const Ref<Em>& mail : Social::of(world, *request.player).mails.items())
        if (mail->id == id) return mail;
    return {};
}

void mailBox(World& world, const Request& request) {
    Ref<RecEmRe> reply = make<RecEmRe>();
    reply->em = Social::mailbox(world, *request.player);
    request.reply(reply);
}

void readMail(World& world, const Request& request) {
    Ref<Em> mail = mailOf(world, request, request.as<ReE>()->eid);
    if (!mail) return;
    mail->isRead = 1;
    mail->rt = world.time();
}

void deleteMail(World& world, const Request& request) {
    Social::of(world, *request.player).mails.remove(mailOf(world, request, request.as<DelE>()->eid));
}

/// Delivers a mail's attachment. False if the storehouse is full. Goods and the new balance of the premium currency are
/// sent to the client, which adds other money by itself.
bool deliver(const World& world, const Ref<Player>& player, const Att& attachment) {
    LoginRe& data = *player->data;
    Storehouse& house = Storehouse::of(*player);
    // A duration of 7 is passed on as 7.0, while 0 or less becomes -1.
    const Item item{attachment.id, attachment.num, attachment.dur > 0 ? double(attachment.dur) : -1};
    // Money is credited at once and needs no room. Whatever `credit` doesn't accept is treated as
    // goods.
    if (credit(data, item)) {
        if (item.id != CommodityVO::VD_ID) return true;
        const auto balance = make<Mn>();
        balance->m = data.rmb;
        world.push(player, balance);
        return true;
    }
    // Checked before anything is handed over, so the attachment can still be collected once there
    // is room.
    if (!house.hasRoomFor({item})) return false;
    const auto goods = make<InUp>();
    house.deliver({item}, world.time()).fill(*goods);
    world.push(player, goods);
    return true;
}

void receiveAttachments(World& world, const Request& request) {
    constexpr int32_t all = -1;
    enum { full = -1, takenBefore = -5, untouched = 0, taken = 1 };
    const auto wanted = request.as<RecAtt>();
    Ref<RecAttRe> reply = make<RecAttRe>();
    if (Ref<Em> mail = mailOf(world, request, wanted->eid)) {
        reply->state = List<int32_t>::of();
        for (const Ref<Att>& attachment : mail->dj.items()) {
            // The list of states grows by one with each attachment, so its size is the index of
            // the current one: an `aindex` of 2 means the third. Each round must therefore push
            // exactly one state.
            const bool meant = wanted->aindex == all || wanted->aindex == reply->state.size();
            int32_t state = attachment->isRec ? takenBefore : untouched;
            if (meant && !attachment->isRec) {
                // Stays false if the storehouse is full, which lets the client try again later.
                attachment->isRec = deliver(world, request.player, *attachment);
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
