#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class LoginEvent;

/// Leads from the login screen to the first lobby screen: handles the server's result, has a new player create his
/// first character, and starts his guide. The login screen may be absent.
class LoginMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "LoginMediator";
    LoginMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

    /// Goes on with the login, or tells the player why it failed.
    void checkResult(int32_t code);
    /// Opens the first lobby screen, and the guide where it was left.
    void goHall();

private:
    void onLogin(LoginEvent& event);
    void onRegisterClick();

    // Show a message on the login screen; return false if there is no such screen.
    bool showTip(std::string_view key);
    bool showText(const std::string& text);
    bool refuseLogin(const char* line, std::string_view key);
    void tellAccountFault(std::string_view key);

    void goCreateCharacter();
    void loadInitFile(const std::string& url);
    void onInitFile();
    void onInitFileError();
    void startCreation();
    void startGuide(int32_t step);
};

} // namespace qm
