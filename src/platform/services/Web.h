#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/services/UrlLoader.h"

#include <curl/curl.h>
#include <unordered_map>

/// This worker's loads, all on one libcurl handle that joins the loop. Nothing is sent to a listener from inside
/// libcurl: its callbacks only note what came.
class Web : public Object {
public:
    Web();
    ~Web() override;
    void dispose();

    uint64_t start(const Ref<UrlLoader>& loader, const Ref<UrlRequest>& request);
    void stop(uint64_t transfer);

private:
    struct Transfer;
    class Source;

    void startHttp(Transfer& transfer, const UrlRequest& request);
    void startFile(Transfer& transfer, const std::string& address);
    void refuse(Transfer& transfer, const std::string& why);

    void proceed(int descriptor, int events); // libcurl works on one connection
    void report();                            // what it noted goes to the listeners
    void reportNews(uint64_t id);
    void finish(uint64_t id, std::string_view event, const std::string& error = "");

    static int watch(CURL*, curl_socket_t descriptor, int what, void* web, void*);
    static int setAlarm(CURLM*, long ms, void* web);
    static size_t receive(char* bytes, size_t, size_t count, void* transfer);

    std::unordered_map<uint64_t, std::unique_ptr<Transfer>> transfers_;
    uint64_t last_ = 0;
    CURLM* multi_ = nullptr;
    std::shared_ptr<Source> source_;
};
