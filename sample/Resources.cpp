#include "sample/Resources.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"

#include <httplib.h>
#include <thread>

namespace qm::sample {

struct Resources::Server {
    httplib::Server http;
    int port = 0;
    std::thread thread;
};

Resources::Resources(const std::filesystem::path& tree, std::string serverList)
    : server_(std::make_unique<Server>()), tree_(tree) {
    httplib::Server& http = server_->http;
    http.set_keep_alive_max_count(1); // an idle connection would hold one of the few threads
    if (!http.set_mount_point("/", tree.string())) throw IoError("there is no resource tree at " + tree.string());
    http.set_pre_routing_handler([serverList](const httplib::Request& request, httplib::Response& response) {
        if (request.path.find("/zserver/zserver.") == std::string::npos)
            return httplib::Server::HandlerResponse::Unhandled;
        response.set_content(serverList, "application/octet-stream");
        return httplib::Server::HandlerResponse::Handled;
    });
    http.Get("/Whois/geo", [](const httplib::Request&, httplib::Response& response) {
        response.set_content(R"({"ip":"127.0.0.1","isp":"","countryName":"","regionName":"","city":""})",
                             "application/json");
    });
    http.Post("/ZDBService/ZDBService", [](const httplib::Request&, httplib::Response&) {});

    server_->port = http.bind_to_any_port("127.0.0.1");
    if (server_->port <= 0) throw IoError("no free port for the web server");
    server_->thread = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield(); // else its end could come too soon to be heard
}

Resources::~Resources() {
    while (!server_->http.is_running()) std::this_thread::yield(); // it can't be stopped before
    server_->http.stop();
    server_->thread.join();
}

std::string Resources::address() const { return "http://localhost:" + std::to_string(server_->port); }

std::string Resources::version() const {
    constexpr std::string_view usual = "2"; // the same list, for clients that are not told
    const std::filesystem::path lists = tree_ / "mobile/tempResource1/config.version";
    if (std::filesystem::is_directory(lists))
        for (const auto& file : std::filesystem::directory_iterator(lists)) {
            const std::vector<std::string> parts = split(file.path().filename().string(), ".");
            if (parts.size() == 3 && parts[0] == "versionversion" && parts[1] != usual) return parts[1];
        }
    return std::string(usual);
}

} // namespace qm::sample
