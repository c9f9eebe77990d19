/*
 * Offers the player a desktop shortcut through features that the host unlocks with a token. The
 * constructor starts loading them, onLoaded then creates the installer, and save sets it to work.
 * The outcome arrives as an event that runs one of the two handlers given to init, so init belongs
 * before save. Exceptions from these steps end as debug lines.
 */
#include "util/ShortcutManager.h"

#include "config/TokenConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/services/ServiceEvents.h"

namespace qm {

// --- A host without the facility ---------------------------------------------------------------------------------

void AuthorisedFeatures::load(const Ref<ByteArray>&) {
    // Posted instead of sent at once, so load returns first and a listener added right after the
    // call still hears the error.
    EventLoop::current().post(guarded(
        this, [this] { dispatchEvent(make<ErrorEvent>(ErrorEvent::IO_ERROR, "this host offers no such features")); }));
}
Ref<ApplicationInstaller> AuthorisedFeatures::createInstaller(const Xml&, const Ref<ByteArray>&) { return {}; }
std::string AuthorisedFeatures::digest(const Xml&) const { return ""; }
std::string AuthorisedFeatures::digest(const Ref<ByteArray>&) const { return ""; }

// --- ShortcutManager ---------------------------------------------------------------------------------------------

bool ShortcutManager::hasAPI(std::string_view runtimeVersion) {
    debugLine(std::string(runtimeVersion));
    std::vector<std::string> words = split(runtimeVersion, " ");
    // Makes words[1] exist even for a text without a space; the resize of numbers below does the
    // same for the minor version.
    words.resize(2); // the system, then the numbers
    std::vector<std::string> numbers = split(words[1], ",");
    numbers.resize(2);
    int32_t major = toInt32(numbers[0]), minor = toInt32(numbers[1]);
    // The minor number counts only for major 11: "WIN 11,7,700" and "WIN 12,0,0" pass, "WIN
    // 11,6,602" does not.
    return major > 11 || (major == 11 && minor >= 7);
}

ShortcutManager& ShortcutManager::instance() { return perWorker<ShortcutManager>(); }

ShortcutManager::ShortcutManager(const Ref<AuthorisedFeatures>& features) : features_(features) {
    const TokenConfig& config = TokenConfig::instance();
    debugLine("shortcut------------------init");
    debugLine(config.token ? "token file : " + toText(config.token->length()) : "token文件为空");
    debugLine("domainID 哈希值:" + features_->domainId());
    debugLine("strings.xml哈希值:" + features_->digest(config.strings));
    debugLine("icon文件哈希值：" + features_->digest(config.icon));
    // Both listeners are in place before load is called, so neither outcome can be missed.
    features_->addEventListener("complete", bind(this, &ShortcutManager::onLoaded));
    features_->addEventListener(ErrorEvent::IO_ERROR, bind(this, &ShortcutManager::onFailed));
    try {
        // Caught here because an exception leaving the constructor would leave no manager at all;
        // this way the object exists and only the installer is absent.
        features_->load(config.token);
    } catch (const std::exception& e) { debugLine(e.what()); }
}

void ShortcutManager::init(Function<void()> okHandler, Function<void()> cancelHandler) {
    // Replaces both handlers together; onInstalled and onCancelled use whichever pair was given
    // last.
    okHandler_ = std::move(okHandler);
    cancelHandler_ = std::move(cancelHandler);
}

void ShortcutManager::onLoaded() {
    debugLine("call completed event");
    const TokenConfig& config = TokenConfig::instance();
    try {
        Ref<ApplicationInstaller> installer = features_->createInstaller(config.strings, config.icon);
        installer->addEventListener("complete", bind(this, &ShortcutManager::onInstalled));
        installer->addEventListener("cancel", bind(this, &ShortcutManager::onCancelled));
        // Stored last, so save only gets an installer whose two events are already connected. If a
        // step above throws, installer_ keeps its former value.
        installer_ = installer;
    } catch (const std::exception& e) { debugLine(e.what()); }
}

void ShortcutManager::onFailed(ErrorEvent& event) { debugLine("noLoad Error:" + event.text); }

void ShortcutManager::save() {
    try {
        // Returning from this call does not mean success: that is told by the installer's
        // "complete" event.
        installer_->install("install_with_shortcuts");
    } catch (const std::exception& e) { debugLine(std::string("install Error: ") + e.what()); }
}

} // namespace qm
