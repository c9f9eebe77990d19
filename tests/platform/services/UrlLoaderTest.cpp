/*
 * Runs UrlLoader against a local HTTP server and against files, checking the events, text and byte
 * counts it ends with. The fixture starts the server in its own thread, and load() attaches
 * listeners, starts a request and turns the loop until it has completed or failed. One loader is
 * reused within a test, so leftovers of an earlier answer would show up in a later one. The last
 * two tests attach their own listeners to restart, close or abandon a load midway.
 */
#include "platform/services/UrlLoader.h"

#include "platform/core/Text.h"
#include "platform/services/Files.h"
#include "platform/services/Settings.h"
#include "TurnUntil.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <fstream>
#include <thread>

using testing::ElementsAre;

namespace {

struct Loading : testing::Test {
    Loading() {
        // A byte order mark precedes the text: data() keeps all 3 + 5 = 8 bytes, while text()
        // leaves the mark out.
        server.Get("/hello", [](auto&, auto& answer) { answer.set_content("\xEF\xBB\xBFhello", "text/plain"); });
        server.Get("/missing", [](auto&, auto& answer) {
            answer.status = 404;
            answer.set_content("nothing here", "text/plain");
        });
        server.Get("/large",
                   [](auto&, auto& answer) { answer.set_content(std::string(3'000'000, 'x'), "text/plain"); });
        server.Get("/to-hello", [](auto&, auto& answer) { answer.set_redirect("/hello"); });
        // A web address must not lead on to a local file, even by way of a redirect.
        server.Get("/to-file", [](auto&, auto& answer) { answer.set_redirect("file:///etc/passwd"); });
        server.Get("/empty", [](auto&, auto&) {});
        server.Post("/echo", [](auto& request, auto& answer) {
            answer.set_content(request.get_header_value("Content-Type") + "|" + request.get_header_value("X-Key") +
                                   "|" + request.body,
                               "text/plain");
        });
        server.set_keep_alive_max_count(1); // else its end waits for the idle connections
        // Binding comes before the thread starts, so the port is known to the tests and
        // connections can queue.
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield(); // else its end could come too soon to be heard
    }
    ~Loading() override {
        // stop() makes the listening call return; joining first would wait forever.
        server.stop();
        thread.join();
    }
    std::string at(const std::string& path) const { return "http://localhost:" + std::to_string(port) + path; }

    /// Loads it and gives the events in order, repeated progress once.
    std::vector<std::string> load(const Ref<UrlRequest>& request) {
        std::vector<std::string> events;
        bool ended = false;
        for (std::string_view type : {UrlLoader::OPEN, UrlLoader::HTTP_STATUS, UrlLoader::PROGRESS, UrlLoader::COMPLETE,
                                      UrlLoader::IO_ERROR, UrlLoader::SECURITY_ERROR})
            loader->addEventListener(type, [&](Event& event) {
                // Consecutive repeats are merged because the number of progress events depends on
                // how the body arrives.
                if (events.empty() || events.back() != event.type) events.push_back(event.type);
                // Ends on "complete" or on either kind of error, whichever comes first.
                ended = ended || event.type == "complete" || event.type.ends_with("Error");
            });
        loader->load(request);
        EXPECT_TRUE(events.empty()) << "called back inside the asking call";
        EXPECT_TRUE(turnUntil([&] { return ended; }));
        // The listeners refer to local variables of this call, so they must go before it returns.
        // They would also pile up with the next load.
        loader->removeAllListeners();
        return events;
    }
    std::vector<std::string> load(const std::string& address) { return load(make<UrlRequest>(address)); }

    httplib::Server server;
    int port = 0;
    std::thread thread;
    Ref<UrlLoader> loader = make<UrlLoader>();
};

TEST_F(Loading, ReportsEventsAndDataOfEachAnswer) {
    // The redirect itself is not reported: open and status appear once, for the final answer.
    EXPECT_THAT(load(at("/to-hello")), ElementsAre("open", "httpStatus", "progress", "complete"));
    EXPECT_EQ(loader->text(), "hello");
    EXPECT_EQ(loader->data()->length(), 8u);

    // A 404 ends as an error, yet its status and body stay readable.
    EXPECT_THAT(load(at("/missing")), ElementsAre("open", "httpStatus", "progress", "ioError"));
    EXPECT_EQ(loader->httpStatus(), 404);
    EXPECT_EQ(loader->text(), "nothing here");

    // Without a body there is no progress event.
    EXPECT_THAT(load(at("/empty")), ElementsAre("open", "httpStatus", "complete"));
    EXPECT_EQ(loader->bytesTotal(), 0);
    load(at("/large"));
    EXPECT_EQ(loader->bytesTotal(), 3'000'000);
    EXPECT_EQ(loader->bytesLoaded(), 3'000'000);
}

TEST_F(Loading, SendsMethodHeadersAndBody) {
    Ref<UrlRequest> request = make<UrlRequest>(at("/echo"));
    request->method = "POST";
    request->contentType = "a/b";
    request->headers = {{"X-Key", "k"}};
    // The length is given because the text contains a zero byte, at which a plain literal would
    // end. The expected answer below is counted the same way: 3 + 1 + 1 + 1 + 3 = 9 bytes.
    request->body = make<ByteArray>(std::string_view("x\0y", 3));
    load(request);
    EXPECT_EQ(loader->data()->toString(), std::string("a/b|k|x\0y", 9));
}

TEST_F(Loading, RefusesWhatLeavesWebAndStorage) {
    // Three places are prepared: the app's own storage, a shared folder named in "files.roots",
    // and a settings file that lies outside both and must stay unreadable.
    Files::write("vd/a.txt", *make<ByteArray>(std::string_view("cached")));
    std::filesystem::path shared = Settings::folder() / "shared";
    std::filesystem::create_directory(shared);
    std::ofstream(shared / "b.txt") << "given";
    std::ofstream(Settings::folder() / "settings") << "key=secret";
    Settings::set("files.roots", shared.string());
    std::string files = Files::address("vd");

    // The address to load, the last event it must end with and the text left in the loader.
    struct Case {
        std::string address, last, text;
    };
    // Addresses outside the web and the permitted folders are security errors; permitted ones that
    // cannot be read are I/O errors. The path with "x" after the shared folder's name begins with
    // the same characters but lies beside it, so comparing prefixes is not enough. A query after a
    // file name is ignored.
    for (const Case& c : std::vector<Case>{
             {at("/to-file"), "securityError", ""},
             {"ftp://localhost/a", "securityError", ""},
             {"no address", "securityError", ""},
             {"", "securityError", ""},
             {"file:///etc/passwd", "securityError", ""},
             {files + "/../../settings", "securityError", ""},
             {"file://" + Settings::folder().string() + "/settings", "securityError", ""},
             {"file://" + shared.string() + "x/b.txt", "securityError", ""},
             {files, "ioError", ""},
             {files + "/none", "ioError", ""},
             {files + "/a.txt", "complete", "cached"},
             {files + "/a.txt?NoCache=1", "complete", "cached"},
             {"file://" + shared.string() + "/b.txt", "complete", "given"},
             {"http://127.0.0.1:1/refused", "ioError", ""},
             {"http://no.such.host.invalid/", "ioError", ""},
         }) {
        EXPECT_EQ(load(c.address).back(), c.last) << c.address;
        // The text must be empty after a failure, even right after a row that loaded "given".
        EXPECT_EQ(loader->text(), c.text) << c.address;
    }
}

TEST_F(Loading, LoadsAgainInsideTheErrorHandler) {
    int errors = 0;
    std::string text;
    // Called from within the error event. Failures 1 and 2 ask for the absent page again and the
    // third asks for "/hello", so three errors come before the text.
    auto again = [&] {
        loader->close();
        loader->load(++errors < 3 ? at("/missing") : at("/hello"));
    };
    loader->addEventListener(UrlLoader::IO_ERROR, again);
    loader->addEventListener(UrlLoader::COMPLETE, [&] { text = loader->text(); });
    loader->load(at("/missing"));
    ASSERT_TRUE(turnUntil([&] { return !text.empty(); }));
    EXPECT_EQ(errors, 3);
}

TEST_F(Loading, AClosedLoadIsSilentAndAForgottenOneGoesOn) {
    bool closed = true, ended = false;
    // Closing inside the first event must suppress the rest, or one of the listeners below clears
    // the flag.
    loader->addEventListener(UrlLoader::OPEN, [&] { loader->close(); });
    for (std::string_view type : {UrlLoader::HTTP_STATUS, UrlLoader::PROGRESS, UrlLoader::COMPLETE})
        loader->addEventListener(type, [&] { closed = false; });
    loader->load(at("/large"));

    Ref<UrlLoader> forgotten = make<UrlLoader>();
    forgotten->addEventListener(UrlLoader::COMPLETE, [&] { ended = true; });
    forgotten->load(at("/large"));
    // No reference is left here, so the running load itself must keep the loader alive until it
    // completes. Waiting for it also gives the closed load time to show a stray event.
    forgotten = nullptr;
    EXPECT_TRUE(turnUntil([&] { return ended; }));
    EXPECT_TRUE(closed);
}

} // namespace
