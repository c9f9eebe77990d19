/*
 * Answers clients' web requests on the local machine. The constructor works out the replaced lists
 * and their version, sets up the routes, binds a port and only then starts the thread that
 * listens. A request first passes a filter that answers for the two lists; others go on to the
 * routes and the mounted tree. Both the web server's threads and the owner change the list of
 * posted forms, so a mutex guards it.
 */
#include "sample/Resources.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "platform/services/Random.h"
#include "platform/services/WholeFile.h"

#include <httplib.h>
#include <mutex>
#include <thread>

namespace qm::sample {

namespace {

// Keeps at most the last nine decimal digits of a hash: 12345678901 becomes "345678901". std::hash
// promises equal results only within one run, so don't compare these versions across runs.
std::string versionOf(const std::string& bytes) {
    return std::to_string(std::hash<std::string>()(bytes) % 1'000'000'000);
}

/// Returns the tree's list of file versions, with a new version for this run's server list: otherwise clients would
/// use the server list that they have cached.
std::string versionList(const std::filesystem::path& tree, const std::string& serverList) {
    auto file = WholeFile::read(tree / "mobile/tempResource1/config.version/versionversion.2.qmdt");
    // An empty result makes the request filter leave the version list to the mounted tree.
    if (!file) return "";
    ByteArray packed(std::move(*file));
    packed.inflate();
    std::string text = packed.toString();
    constexpr std::string_view entry = "key=\"zserver_zserver\" value=\"";
    if (size_t at = text.find(entry); at != std::string::npos) {
        at += entry.size();
        // Only the text between the quotes changes: value="41" becomes, for instance,
        // value="345678901".
        text.replace(at, text.find('"', at) - at, versionOf(serverList));
    }
    ByteArray list(text);
    list.deflate();
    return list.toString();
}

/// Returns the fields of a posted form; none if its signature is wrong.
std::map<std::string, std::string> formOf(const httplib::Request& request, const std::string& key) {
    std::map<std::string, std::string> form;
    for (const auto& [name, part] : request.files)
        if (name != "image") form[name] = part.content;
    std::vector<uint8_t> signedBytes;
    // Only the low byte of each UTF-16 unit is hashed, so é counts as the single byte E9 and not
    // as its two UTF-8 bytes.
    for (char16_t unit : toUtf16(form["_time"] + form["game_id"] + form["_unique"] + key))
        signedBytes.push_back(static_cast<uint8_t>(unit & 0xFF));
    // Looking up a missing field adds it as an empty one. So an accepted form is never empty, and
    // an empty result can only mean refusal.
    return form["_sign"] == md5Hex(signedBytes) ? form : std::map<std::string, std::string>();
}

} // namespace

struct Resources::Server {
    std::mutex mutex;
    std::vector<std::map<std::string, std::string>> forms;
    httplib::Server http;
    int port = 0;
    std::thread thread;
};

Resources::Resources(const std::filesystem::path& tree, std::string serverList)
    : server_(std::make_unique<Server>()),
      serviceKey_(Random::secureToken(31, "0123456789abcdefghijklmnopqrstuvwxyz")) {
    httplib::Server& http = server_->http;
    http.set_keep_alive_max_count(1); // an idle connection would hold one of the few threads
    if (!http.set_mount_point("/", tree.string())) throw IoError("there is no resource tree at " + tree.string());
    const std::string versions = versionList(tree, serverList);
    version_ = versionOf(versions);
    http.set_pre_routing_handler([serverList, versions](const httplib::Request& request, httplib::Response& response) {
        bool isServerList = request.path.find("/zserver/zserver.") != std::string::npos;
        bool isVersionList = request.path.find("/versionversion.") != std::string::npos && !versions.empty();
        if (!isServerList && !isVersionList) return httplib::Server::HandlerResponse::Unhandled;
        response.set_content(isServerList ? serverList : versions, "application/octet-stream");
        return httplib::Server::HandlerResponse::Handled;
    });
    http.Get("/Whois/geo", [](const httplib::Request&, httplib::Response& response) {
        response.set_content(R"({"ip":"127.0.0.1","isp":"","countryName":"","regionName":"","city":""})",
                             "application/json");
    });
    http.Post("/ZDBService/ZDBService", [](const httplib::Request&, httplib::Response&) {});

    // The plain pointer stays valid in the handler, because the destructor joins the listening
    // thread before the server is freed.
    http.Post("/admin.php", [server = server_.get(), key = serviceKey_](const httplib::Request& request,
                                                                        httplib::Response& response) {
        auto form = formOf(request, key);
        response.status = form.empty() ? 403 : 200;
        if (form.empty()) return;
        // Set after the signature check, and in place of any posted field of the same name.
        form["received"] = std::to_string(Clock::wallMs());
        const std::lock_guard lock(server->mutex);
        server->forms.push_back(std::move(form));
    });

    server_->port = http.bind_to_any_port("127.0.0.1");
    if (server_->port <= 0) throw IoError("no free port for the web server");
    // Starts last: an exception after it would destroy a std::thread that is still joinable, which
    // ends the program. The port is bound already, so clients can be given the address at once.
    server_->thread = std::thread([&http] { http.listen_after_bind(); });
}

Resources::~Resources() {
    while (!server_->http.is_running()) std::this_thread::yield(); // a server can't be stopped before it runs
    server_->http.stop();
    server_->thread.join();
}

std::vector<std::map<std::string, std::string>> Resources::takeForms() {
    const std::lock_guard lock(server_->mutex);
    return std::exchange(server_->forms, {});
}

std::string Resources::address() const { return "http://localhost:" + std::to_string(server_->port); }

} // namespace qm::sample
