#pragma once
#include "platform/core/ByteArray.h"
#include "platform/loop/EventLoop.h"

#include <httplib.h>

#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <thread>

/// A web server with a few files, which may be broken, missing or late.
class ResourceServer {
public:
    ResourceServer() {
        server_.Get("/.*", [this](const httplib::Request& request, httplib::Response& answer) {
            std::unique_lock lock(mutex_);
            ++asked_[request.path];
            most_ = std::max(most_, ++open_);
            auto file = files_.find(request.path);
            answer.status = file == files_.end() ? 404 : 200;
            if (file != files_.end()) answer.set_content(file->second, "application/octet-stream");
            int delay = delay_;
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(delay));
            lock.lock();
            --open_;
        });
        server_.new_task_queue = [] { return new httplib::ThreadPool(16); };
        server_.set_keep_alive_max_count(1); // else its end waits for the idle connections
        port_ = server_.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { server_.listen_after_bind(); });
        while (!server_.is_running()) std::this_thread::yield(); // else its end could come too soon to be heard
    }
    ~ResourceServer() {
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
        files_.erase(path);
    }
    void setDelay(int ms) {
        std::lock_guard lock(mutex_);
        delay_ = ms;
    }
    int asked(const std::string& path) {
        std::lock_guard lock(mutex_);
        return asked_[path];
    }
    int askedInAll() {
        std::lock_guard lock(mutex_);
        int count = 0;
        for (const auto& [path, times] : asked_) count += times;
        return count;
    }
    int mostAtOnce() {
        std::lock_guard lock(mutex_);
        return most_;
    }

private:
    httplib::Server server_;
    std::thread thread_;
    int port_ = 0;
    std::mutex mutex_;
    std::map<std::string, std::string> files_;
    std::map<std::string, int> asked_;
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
