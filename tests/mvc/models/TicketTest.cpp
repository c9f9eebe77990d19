/*
 * Sends tickets through ChirpServiceProxy to a real HTTP server on the loopback address and checks
 * the form that arrives, its signature and the notifications that follow. Provider answers on a
 * thread of its own and records the parts of the form. Tickets points the settings at it and
 * gathers notification names in told, which answered() waits for and empties, so the next check
 * starts from a fresh list. TicketsOfALobby adds the game server, which hears of a ticket once the
 * provider has taken it.
 */
#include "hub/QMGameEngine.h"
#include "Lobby.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/chirpservicce/BeiqiaoUtil.h"
#include "mvc/models/chirpservicce/ChirpServiceProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/services/Settings.h"
#include "platform/services/TurnUntil.h"
#include "zgamenet/logicServerData/Chirp.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <mutex>
#include <thread>

using testing::ElementsAre;

namespace qm {
namespace {

/// The provider's end: refuses forms without a title or an id.
struct Provider {
    Provider() {
        // One request per connection, so that no idle connection is left open when the server
        // stops.
        http.set_keep_alive_max_count(1);
        http.Post("/admin.php", [this](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard lock(mutex);
            fields = request.get_param_value("a");
            for (const auto& [name, part] : request.files) {
                fields += " " + name;
                values[name] = part.content;
            }
            // Reading with [] adds the key where the form had none: a form without a title leaves
            // an empty "title" in values, and "id" is looked up only then.
            response.status = values["title"].empty() && values["id"].empty() ? 403 : 200;
        });
        port = http.bind_to_any_port("127.0.0.1");
        // listen_after_bind blocks, hence the thread; the constructor returns only when the server
        // runs, so no test sends too early.
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~Provider() {
        http.stop();
        thread.join();
    }
    httplib::Server http;
    int port = 0;
    std::thread thread;
    std::mutex mutex;
    std::string fields;
    std::map<std::string, std::string> values;
};

struct Tickets : testing::Test {
    Tickets() {
        Settings::set("service.url", "http://localhost:" + toText(provider.port));
        Settings::set("service.key", "k");
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        QMGameEngine::s().chaPlayer->name = "Ada";
        QMGameEngine::s().chaPlayer->account = "ada-0";
        ApplicationFacade::getInstance().watcher = [this](const Notification& notification) {
            told.push_back(notification.name);
        };
    }
    // The facade outlives the fixture, and the watcher holds this.
    ~Tickets() override { ApplicationFacade::getInstance().watcher = nullptr; }
    std::vector<std::string> answered(size_t count) {
        turnUntil([&] { return told.size() >= count; });
        return std::exchange(told, {});
    }
    Provider provider;
    std::vector<std::string> told;
    Ref<ChirpServiceProxy> service = make<ChirpServiceProxy>();
};

TEST_F(Tickets, AreSignedAndSentWithTheirPicture) {
    service->send(1, "标题", "text", make<ByteArray>(std::string_view("\x89PNG")));
    EXPECT_TRUE(told.empty()) << "not before the answer";
    EXPECT_THAT(answered(2), ElementsAre("CHIRP_SERVICE_CLOSE", "SHOW_TIP_VIEW"));
    EXPECT_EQ(provider.values["title"], "标题");
    EXPECT_EQ(provider.values["user_account"], "ada-0");
    EXPECT_EQ(provider.values["image"], "\x89PNG");
    EXPECT_EQ(provider.values["_sign"], BeiqiaoUtil::sign(provider.values["_time"], "Ada"));
    EXPECT_EQ(provider.values.size(), 13U);
    provider.values.clear();
    service->update(4, "more", {}, 1);
    EXPECT_THAT(answered(2), ElementsAre("CHIRP_SERVICE_CLOSE", "SHOW_TIP_VIEW"));
    EXPECT_EQ(provider.values.size(), 7U) << "six fields, and the title that the provider looked for";
}

/// What the provider has taken, the game server hears of.
struct TicketsOfALobby : PlayedLobby {
    Provider provider;
};
TEST_F(TicketsOfALobby, AreAlsoToldToTheGameServer) {
    Settings::set("service.url", "http://localhost:" + toText(provider.port));
    const auto service = make<ChirpServiceProxy>();
    Lines servlets;
    // Each poll overwrites servlets, so the second wait cannot end on the first ticket's entry.
    const auto taken = [&] { return std::ranges::ssize(servlets = asked()) > 0; };
    service->send(1, "标题", "text", {});
    turnUntil(taken);
    EXPECT_THAT(servlets, ElementsAre("ChirpCustomServiceServlet"));
    EXPECT_EQ(requested<QCSe>().title, "标题");
    service->update(4, "more", {}, 2);
    turnUntil(taken);
    EXPECT_THAT(servlets, ElementsAre("ChirpEvaAndInqServlet"));
}

TEST_F(Tickets, ARefusedOneStaysOpen) {
    service->send(1, "", "text", {});
    EXPECT_THAT(answered(1), ElementsAre("SHOW_ALERT_VIEW"));
    // The title is filled in this time, so the provider would take the form; the alert comes from
    // the change of address.
    Settings::set("service.url", "");
    service->send(1, "title", "text", {});
    EXPECT_THAT(answered(1), ElementsAre("SHOW_ALERT_VIEW"));
}

TEST_F(Tickets, TheSignatureHashesLowBytes) {
    EXPECT_EQ(BeiqiaoUtil::sign("1400000000", "abc"), "9f6b9ecbb59adc183602618914197037");
    // U+0161 is cut to its low byte 0x61, the letter a, so both names give the same hash input.
    EXPECT_EQ(BeiqiaoUtil::sign("1400000000", "\u0161bc"), BeiqiaoUtil::sign("1400000000", "abc"));
}

} // namespace
} // namespace qm
