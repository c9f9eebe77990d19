#include "sample/Tickets.h"

#include "platform/loop/Clock.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Login.h"

#include <algorithm>

namespace qm::sample {

namespace {

void take(World& world, const Form& form) {
    const auto field = [&](const char* name) {
        const auto found = form.find(name);
        return found == form.end() ? std::string() : found->second;
    };
    const auto writer = std::ranges::find_if(
        world.players, [&](const Ref<Player>& player) { return player->data && player->data->n == field("_unique"); });
    if (writer == world.players.end()) return;
    std::vector<Ticket>& tickets = (*writer)->tickets;
    const double received = world.time() - (static_cast<double>(Clock::wallMs()) - toNumber(field("received")));
    if (field("id").empty()) {
        tickets.push_back({world.newId(), toInt32(field("question_type")), {{received, field("content")}}});
        return;
    }
    const auto meant = std::ranges::find(tickets, toInt32(field("id")), &Ticket::id);
    if (meant != tickets.end()) meant->lines.push_back({received, field("content")});
}

} // namespace

int32_t Ticket::status() const {
    constexpr int32_t accepted = 1, handled = 2;
    return std::ranges::any_of(lines, &Line::byService) ? handled : accepted;
}

std::vector<Ticket>& Tickets::of(World& world, Player& player) {
    for (const Form& form : world.newForms()) take(world, form);
    for (Ticket& ticket : player.tickets) {
        const double due = ticket.lines.back().time + ANSWERS_AFTER;
        if (ticket.lines.back().byService || world.time() < due) continue;
        const char* answer = "感谢您的反馈，我们已经记录并会尽快处理。";
        // If the player has tried too many wrong passwords, the lock of his storehouse is removed after three days,
        // unless he opens it before. Without this, players who have forgotten their password and security answers could
        // never buy anything again.
        if (Storehouse::Lock& lock = Storehouse::of(player).lock; lock.isOutOfReach()) {
            lock.taken = due + 3 * DateUtil::DAY;
            answer = "您的仓库锁将在三天后解除。如果期间成功解锁，则锁保持不变。";
        }
        ticket.lines.push_back({due, answer, true});
    }
    return player.tickets;
}

} // namespace qm::sample
