#include "sample/Answers.h"

#include "platform/core/Log.h"

namespace qm::sample {

#define FAMILY(name) void add##name(Answers& answers);
#include "sample/answers/families.h"
#undef FAMILY

Answers::Answers() {
#define FAMILY(name) add##name(*this);
#include "sample/answers/families.h"
#undef FAMILY
}

void Answers::answer(World& world, const Ref<RelayLink>& link, const std::string& servlet, const Value& message) const {
    auto row = rows_.find(servlet);
    if (row == rows_.end()) return Log::info("no answer to " + servlet);
    row->second(world, {link, world.playerOf(link), message});
}

} // namespace qm::sample
