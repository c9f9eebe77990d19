/*
 * Routes a client's request to the function registered under its servlet name. The constructor
 * fills the table once. After that, each known request ends expired memberships, opens the ranking
 * periods, runs its function and compares levels, in that order, so that level news reflects what
 * the request changed.
 */
#include "sample/Answers.h"

#include "platform/core/Log.h"
#include "platform/data/Aliases.h"
#include "sample/Career.h"
#include "sample/People.h"

namespace qm::sample {

#define FAMILY(name) void add##name(Answers& answers);
#include "sample/answers/families.h"
#undef FAMILY

Answers::Answers() {
// The same list is expanded twice: above into declarations, here into calls.
#define FAMILY(name) add##name(*this);
#include "sample/answers/families.h"
#undef FAMILY
}

void Request::reply(const Value& answer) const {
    const Ref<Object> object = answer.object();
    const RecordTable* type = object ? object->recordTable() : nullptr;
    if (type && aliases().aliasOf(*type).empty())
        Log::warning("no client knows the reply " + std::string(type->name) + ": it has no alias");
    link->notify(answer);
}

void Answers::answer(World& world, const Ref<RelayLink>& link, const std::string& servlet, const Value& message) const {
    auto row = rows_.find(servlet);
    if (row == rows_.end()) return Log::info("no answer to " + servlet);
    const Ref<Player> player = world.playerOf(link);
    endMemberships(world); // those that expired since the last request
    if (player->data) Career::of(*player).periods.begin(world, [&] { return Career::figures(*player->data); });
    row->second(world, {link, player, message});
    // Tested again because the function just run may have given the player his data.
    if (player->data) Career::of(*player).tellLevels(world, *player);
}

} // namespace qm::sample
