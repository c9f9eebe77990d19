#pragma once
#include "platform/core/ByteArray.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/WholeFile.h"

#include <httplib.h>

#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <sys/socket.h>
#include <thread>

/// A web server with a few files, or a whole tree of them. Each may be broken, missing or late.
class ResourceServer {
public:
    explicit ResourceServer(std::filesystem::path tree = {}) : tree_(std::move(tree)) {
        server_.Get("/.*", [this](const httplib::Request& request, httplib::Response& answer) {
            std::unique_lock lock(mutex_);
            ++asked_[request.path];
            most_ = std::max(most_, ++open_);
            std::optional<std::string> file = find(request.path);
            answer.status = file ? 200 : 404;
            if (file) answer.set_content(*file, "application/octet-stream");
            released_.wait(lock, [&] { return !held_.contains(request.path); });
            int delay = delay_;
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(delay));
            lock.lock();
            --open_;
        });
        server_.new_task_queue = [] { return new httplib::ThreadPool(16); };
        server_.set_keep_alive_max_count(1); // else its end waits for the idle connections
        int socket = -1;
        server_.set_socket_options([&socket](int made) { socket = made; });
        port_ = server_.bind_to_any_port("127.0.0.1");
        ::listen(socket, 64); // it lets five wait, and whoever comes then loses a second
        thread_ = std::thread([this] { server_.listen_after_bind(); });
        while (!server_.is_running()) std::this_thread::yield(); // else its end could come too soon to be heard
    }
    ~ResourceServer() {
        restore();
        while (!server_.is_running()) std::this_thread::yield(); // it can't be stopped before
        server_.stop();
        thread_.join();
    }

    /// Any name below "localhost" is this server.
    std::string at(const std::string& path, const std::string& host = "localhost") const {
        return "http://" + host + ":" + std::to_string(port_) + path;
    }
    void put(const std::string& path, const std::string& bytes) {
        std::lock_guard lock(mutex_);
        files_[path] = bytes;
    }
    void put(const std::string& path, const Ref<ByteArray>& bytes) { put(path, bytes->toString()); }
    void take(const std::string& path) {
        std::lock_guard lock(mutex_);
        files_[path] = {};
    }
    /// All files whose paths end so and that are not put by themselves.
    void putAll(const std::string& ending, const Ref<ByteArray>& bytes) {
        std::lock_guard lock(mutex_);
        endings_[ending] = bytes->toString();
    }
    void restore() {
        std::lock_guard lock(mutex_);
        files_.clear();
        held_.clear();
        asked_.clear();
        released_.notify_all();
    }
    void setDelay(int ms) {
        std::lock_guard lock(mutex_);
        delay_ = ms;
    }
    /// Gives no answer for it before `restore`.
    void hold(const std::string& path) {
        std::lock_guard lock(mutex_);
        held_.insert(path);
    }
    int asked(const std::string& path) {
        std::lock_guard lock(mutex_);
        return asked_[path];
    }
    /// Requests for paths that begin so.
    int askedBelow(const std::string& folder) {
        std::lock_guard lock(mutex_);
        int count = 0;
        for (const auto& [path, times] : asked_)
            if (path.starts_with(folder)) count += times;
        return count;
    }
    int askedInAll() { return askedBelow("/"); }
    std::vector<std::string> paths() {
        std::lock_guard lock(mutex_);
        std::vector<std::string> asked;
        for (const auto& [path, times] : asked_) asked.push_back(path);
        return asked;
    }
    int mostAtOnce() {
        std::lock_guard lock(mutex_);
        return most_;
    }

private:
    std::optional<std::string> find(const std::string& path) {
        if (auto file = files_.find(path); file != files_.end()) return file->second;
        for (const auto& [ending, bytes] : endings_)
            if (path.ends_with(ending)) return bytes;
        if (tree_.empty()) return {};
        auto bytes = WholeFile::read(tree_ / path.substr(1));
        return bytes ? std::optional<std::string>(std::in_place, bytes->begin(), bytes->end()) : std::nullopt;
    }

    const std::filesystem::path tree_;
    httplib::Server server_;
    std::thread thread_;
    int port_ = 0;
    std::mutex mutex_;
    std::map<std::string, std::optional<std::string>> files_; // none: missing
    std::map<std::string, std::string> endings_;
    std::map<std::string, int> asked_;
    std::set<std::string> held_;
    std::condition_variable released_;
    int delay_ = 0, open_ = 0, most_ = 0;
};

/// Turns this thread's loop until the condition holds; false after some seconds.
template <class Condition>
bool turnUntil(Condition condition) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        EventLoop::current().turn(20);
    }
    return true;
}
