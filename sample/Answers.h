#pragma once
#include "sample/World.h"

#include <unordered_map>

namespace qm::sample {

/// One request of a client, as the functions in `answers/` receive it.
struct Request {
    Ref<RelayLink> link;
    Ref<Player> player;
    Value message;
    template <class T>
    Ref<T> as() const { // the message; throws if it is of another class
        return castTo<T>(message.object());
    }
    void reply(const Value& answer) const;
};

/// Success in the replies of the ladder, clans and squads. Most others use `ProtocolConstants::SUCCESS`.
constexpr int32_t DONE = 0;

/// The functions that answer requests, by servlet (a request's name). Each file of `answers/` adds its own;
/// `families.h` lists the files.
class Answers {
public:
    using Answer = void (*)(World& world, const Request& request);

    Answers();
    void add(std::string_view servlet, Answer answer) { rows_.insert_or_assign(std::string(servlet), answer); }
    /// An unknown servlet is logged and not answered.
    void answer(World& world, const Ref<RelayLink>& link, const std::string& servlet, const Value& message) const;

private:
    std::unordered_map<std::string, Answer> rows_;
};

} // namespace qm::sample
