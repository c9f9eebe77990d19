/*
 * Tries the services a client relies on: stored text, the native extension, file loads and the
 * server's clock. Apart from `storage`, the checks work alike: listeners write into a local
 * variable, a request goes out, and `await` turns the event loop until that variable changes.
 * Failure leaves as an exception, from `expect` or from a wait that runs out. `resources` chooses
 * the server configuration, and `serverTime` then takes its address from `ServerConfig::s()`.
 */
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/NativeExtension.h"
#include "platform/services/Random.h"
#include "platform/services/UrlLoader.h"
#include "sample/check/Steps.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

using namespace qm;

namespace check {

void storage() {
    // A new random text per run, so a value left by an earlier run can't pass the check.
    const std::string token = Random::secureToken(12);
    Ref<StorageRecord> record = LocalStorage::open(STORED);
    record->set("token", token);
    // Must come before the worker starts, because the worker opens the record by itself and
    // doesn't share this object.
    record->flush();
    expect(storedTextSeenByWorker() == token, "the stored value did not come back");
}

void extension() {
    std::string last;
    Ref<NativeExtension> mobile = NativeExtension::create("com.vd.mobile");
    // Added before the call, so that an early answer isn't missed. Another code only replaces
    // `last`, and the wait goes on.
    mobile->addEventListener(NativeExtension::STATUS, [&](StatusEvent& event) { last = event.code; });
    mobile->call("checkUpdate");
    await("\"noUpdate\"", [&] { return last == "noUpdate"; });
}

/// Loads a file, and returns the event that ended the load.
static std::string outcome(const std::string& address) {
    std::string end;
    Ref<UrlLoader> loader = make<UrlLoader>();
    for (std::string_view type : {UrlLoader::COMPLETE, UrlLoader::IO_ERROR, UrlLoader::SECURITY_ERROR})
        loader->addEventListener(type, [&](Event& event) { end = event.type; });
    loader->load(address);
    await(address, [&] { return !end.empty(); });
    return end;
}

void resources() {
    ServerConfig::choose(ServerConfig::builtIn(), "test", "test1");
    ServerConfig::s().res_url_backup = ServerConfig::backupRoot();
    const std::string main = ResourceUrl::version_version_xml(QMGameEngine::s().configVersion);
    for (const std::string& address : {main, ResourceUrl::version_version_xml_backup()})
        expect(outcome(address) == UrlLoader::COMPLETE, "not there: " + address);
    // Only `IO_ERROR` passes here: a load that completes or ends with a security error fails the
    // step.
    expect(outcome(ServerConfig::s().res_url + "missing") == UrlLoader::IO_ERROR, "a missing file was not reported");
}

void serverTime() {
    ZNetManager& server = ZNetManager::instance();
    std::string state;
    server.initStateServerChannelZNet(
        ServerConfig::s().channel_server_urls.at(0), [&] { state = "up"; }, [&] { state = "failed"; });
    // Both callbacks fill `state`, so a refused link fails at once instead of after the 20 seconds
    // of `await`.
    await("the link to channel 0", [&] { return !state.empty(); });
    expect(state == "up", "the relay refused the link");

    double time = 0;
    // Kept in a variable because the same handler is needed again for its removal. It refers to
    // the local `time`, so it must not stay registered after the return. Messages of other kinds
    // are ignored.
    const ZNetManager::ServerNotifyHandler take = [&](const Value& message) {
        if (auto answer = message.as<ServerTime>()) time = answer->time;
    };
    server.registerServerNotifyHandler(take);
    server.notifyServer(ServerTime::serverletName);
    await("the server's time", [&] { return time > 0; });
    server.removeServerNotifyHandler(take);
}

} // namespace check
