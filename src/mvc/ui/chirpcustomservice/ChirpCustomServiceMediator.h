#pragma once
#include "mvc/base/BaseMediator.h"

#include <optional>

namespace qm {

/// Checks the player's messages to the customer service before they are sent, and fetches his earlier questions.
class ChirpCustomServiceMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChirpCustomServiceMediator";
    ChirpCustomServiceMediator() : BaseMediator(NAME) {}

    struct Statics {
        /// When the player last tried to send a question or a further message, in ms since the program started.
        std::optional<int64_t> lastTry;
    };
    static Statics& s();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void ask(const Value& question);
    void add(const Value& word);
    bool mayGo(const std::string& text, const Value& image); // checks a message; if refused, shows the reason
    bool refuse(const char* reason);

    void showPage(int32_t page);
    void showQuestions();
    void openDialogue(const Value& question);
};

} // namespace qm
