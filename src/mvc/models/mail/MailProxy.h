#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct Em;

/// The mailbox, and the binding of the account to the messaging platform.
class MailProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "MailProxy";
    MailProxy() : BaseProxy(NAME) {}

    bool hasNews = false; // there is unread mail: the menu shows a mark
    void getAllMail(const Function<void(const List<Ref<Em>>&)>& callback);
    void readMail(int32_t id);
    void deleteMail(int32_t id);
    /// Takes the attachment at `index` of a mail, or all for -1. The callback gets a result code for each attachment of
    /// the mail.
    void receiveAttach(int32_t id, int32_t index, const Function<void(const List<int32_t>&)>& callback);

    // --- Binding the account to the platform; `PlayerVO::isBindChirp` holds the step -----------------------------
    void bonding(); // asks the web page around the game for the player's id on the platform
    void RequestAS(const std::string& id);
    void receive(); // collects the reward for binding
};

} // namespace qm
