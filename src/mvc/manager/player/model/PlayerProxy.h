#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class PlayerVO;
struct UserID;

/// Player data and friends.
class PlayerProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "PlayerProxy";
    PlayerProxy() : BaseProxy(NAME) {}

    using Accounts = List<Ref<UserID>>;
    void register_() {} // listens to friend requests
    void startBuffChecker() {}
    void startAvoidAddictionTimer() {}

    void queryInfo(const Function<void()>& /*callback*/) {} // refreshes the player's own record
    void queryOtherPlayer(const Ref<UserID>&, const Function<void(const Ref<PlayerVO>&)>& /*callback*/) {}
    void getAllPlayers(int32_t /*type*/, bool /*isAll*/, const Accounts& /*people*/,
                       const Function<void()>& /*callback*/ = {}) {}

    void addFriend(const std::string& /*aid*/, const std::string& /*name*/) {}
    void removeFriend(const std::string& /*aid*/, const std::string& /*name*/) {}
    void addBlack(const std::string& /*aid*/, const std::string& /*name*/) {}
    void removeBlack(const std::string& /*aid*/, const std::string& /*name*/) {}
};

} // namespace qm
