/*
 * Runs the statistics collector against a local HTTP server and checks the documents that arrive
 * there. The fixture points the settings at that server before a test counts anything; the server
 * stores each posted document as one text, and the tests wait with turnUntil for what they expect.
 * Random numbers are scripted, since a draw decides whether ordinary counts are sent at all.
 */
#include "zgamenet/statistics/RuntimeDataCollector.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/data/Json.h"
#include "platform/services/Random.h"
#include "platform/services/Settings.h"
#include "platform/services/TurnUntil.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/ZNetManager.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <mutex>
#include <thread>

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace qm {
namespace {

/// The service's end: keeps what it is told.
struct Service {
    Service() {
        http.set_keep_alive_max_count(1);
        http.Post("/ZDBService/ZDBService", [this](const httplib::Request& request, httplib::Response&) {
            // Requests are handled on the server's threads while the test reads the list, so both
            // take the lock.
            std::lock_guard lock(mutex);
            documents.push_back(request.get_param_value("op") + " " + request.get_header_value("Content-Type") + " " +
                                request.body);
        });
        http.Get("/geo", [](const httplib::Request&, httplib::Response& response) {
            response.set_content(
                R"({"ip":"1.2.3.4","isp":"","countryName":"China","regionName":"Beijing","city":"Beijing"})",
                "application/json");
        });
        // Binding first makes the port known before the thread starts. The wait below keeps a
        // quick test from stopping a server that is not yet running.
        port = http.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }
    ~Service() {
        // Stopping ends the listening call; without it the join would not return.
        http.stop();
        thread.join();
    }
    std::vector<std::string> received() {
        std::lock_guard lock(mutex);
        return documents;
    }
    httplib::Server http;
    int port = 0;
    std::thread thread;
    std::mutex mutex;
    std::vector<std::string> documents;
};

struct Statistics : testing::Test {
    Statistics() {
        const std::string host = "http://localhost:" + toText(service.port);
        Settings::set("statistics.url", host + "/ZDBService/ZDBService");
        Settings::set("whois.url", host + "/geo");
        PreLoader::s().PLATFORM = 1;
    }
    /// The values of the documents with this event id.
    std::vector<std::string> counted(std::string_view id) {
        std::vector<std::string> values;
        for (const std::string& document : service.received()) {
            // A stored text starts with the operation and the content type, so the JSON begins at
            // the first brace.
            const Value sent = json::parse(document.substr(document.find('{')));
            if (sent["condition"]["_id"].toText() == id) values.push_back(json::write(sent["operation"]["$inc"]));
        }
        return values;
    }
    Service service;
};

TEST_F(Statistics, ADocumentSaysWhatToRaiseAndWhere) {
    Random::script({0.81});
    RuntimeDataCollector::count(Code::START_BATTLE, "3.14", 2);
    ASSERT_TRUE(turnUntil([&] { return !service.received().empty(); }));
    EXPECT_EQ(
        service.received()[0],
        "update application/zpersistence "
        R"({"db":"datamine","collection":"pshoujiv0224","condition":{"_id":"3031"},"operation":{"$inc":{"3.14":2}},"upsert":1})");
}

TEST_F(Statistics, AWorkerThatDecidedToSkipSendsOnlyWhatItMust) {
    // Only the first draw decides: 0.8 means skipping, while 0.81 in the test above means sending.
    // The 0.9s behind it would let START_BATTLE out if the choice were made again.
    Random::script({0.8, 0.9, 0.9, 0.9});
    RuntimeDataCollector::missId(77); // decides, and goes out all the same
    RuntimeDataCollector::count(Code::START_BATTLE, "3.14");
    RuntimeDataCollector::missId(78);
    ASSERT_TRUE(turnUntil([&] { return service.received().size() == 2; }));
    EXPECT_THAT(counted("700077"), ElementsAre("{\"0." + QMGameEngine::getDay() + "\":1}"));
    EXPECT_TRUE(counted("3031").empty());
}

TEST_F(Statistics, WhereThePlayerIsBecomesKnownAndIsCounted) {
    Random::script({0.9});
    // Asking for the manager is the only step here; the look-up of the place follows from it.
    ZNetManager::instance();
    ASSERT_TRUE(turnUntil([&] { return !service.received().empty(); }));
    EXPECT_EQ(ZNetManager::s()._selfIp, "1.2.3.4");
    EXPECT_THAT(counted(Code::USER_AREA), ElementsAre("{\"0.ChinaBeijingBeijing\":1}"));
    EXPECT_TRUE(counted(Code::USER_ISP).empty());
}

TEST(StatisticsCodes, AValueAtABoundTakesTheNextBucket) {
    // Three bounds make four codes: 2499 stays at 2002, 2500 moves to 2003, and 90,000, above the
    // last bound, gives 2002 + 3 = 2005.
    constexpr std::array<double, 3> bounds{2500, 5000, 10'000};
    EXPECT_STREQ(Code::inBucket(Code::PRELOAD_COMPLETE_COST, bounds, 2499), "2002");
    EXPECT_STREQ(Code::inBucket(Code::PRELOAD_COMPLETE_COST, bounds, 2500), "2003");
    EXPECT_STREQ(Code::inBucket(Code::PRELOAD_COMPLETE_COST, bounds, 90'000), "2005");
}

} // namespace
} // namespace qm
