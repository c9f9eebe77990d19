#pragma once
#include "platform/core/ByteArray.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/Device.h"

class ErrorEvent;
class Xml;

namespace qm {

/// Installs an application for the user. Sends "complete" or, when the user declines, "cancel".
class ApplicationInstaller : public EventDispatcher {
public:
    virtual void install(std::string_view option) = 0;
};

/// What a host lets an application do that shows it a token. This one lets it do nothing: loading fails.
class AuthorisedFeatures : public EventDispatcher {
public:
    /// Sends "complete" or "ioError", on a later turn.
    virtual void load(const Ref<ByteArray>& token);
    virtual Ref<ApplicationInstaller> createInstaller(const Xml& strings, const Ref<ByteArray>& icon);

    // For developers: what the token must have been made for.
    virtual std::string domainId() const { return ""; }
    virtual std::string digest(const Xml& strings) const;
    virtual std::string digest(const Ref<ByteArray>& icon) const;
};

/// Puts a shortcut to the game on the desktop, for which the activity centre gives a reward. What fails is noted as a
/// debug line only; a later `save` may work.
class ShortcutManager : public Object {
public:
    static bool hasAPI(std::string_view runtimeVersion = Device::runtimeVersion); // from version 11.7 on
    static ShortcutManager& instance();

    ShortcutManager() : ShortcutManager(make<AuthorisedFeatures>()) {}
    explicit ShortcutManager(const Ref<AuthorisedFeatures>& features);

    void init(Function<void()> okHandler, Function<void()> cancelHandler);
    void save();

private:
    void onLoaded();
    void onFailed(ErrorEvent& event);
    void onInstalled() { okHandler_(); }
    void onCancelled() { cancelHandler_(); }

    Ref<AuthorisedFeatures> features_;
    Ref<ApplicationInstaller> installer_; // once the features are there
    Function<void()> okHandler_, cancelHandler_;
};

} // namespace qm
