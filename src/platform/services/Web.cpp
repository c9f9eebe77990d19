/*
 * Runs the loads of one worker, http through libcurl's multi interface and files through a read
 * done aside. libcurl names the descriptors and the alarm it wants watched; `Source` bundles them
 * into one epoll descriptor for the loop and passes readiness back. The callbacks only fill the
 * transfer, and `report` afterwards turns what they noted into events. Transfers are known by ids
 * that aren't reused, and handlers may start or stop loads, so the code looks an id up again
 * instead of keeping pointers across events. `dispose` must come before destruction, as it
 * detaches the transfers from libcurl.
 */
#include "platform/services/Web.h"

#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/services/Settings.h"
#include "platform/services/WholeFile.h"

#include <sys/epoll.h>
#include <sys/timerfd.h>
#include <unistd.h>

namespace {

constexpr size_t LARGEST_ANSWER = 1u << 30;
constexpr long CONNECT_TIMEOUT_S = 30;
constexpr long STALL_TIMEOUT_S = 60;
constexpr long MOST_REDIRECTS = 10;

/// The file that a "file://" address names, if it lies below one of the folders that may be read.
std::optional<std::filesystem::path> localFile(std::string_view address) {
    std::string_view path = address.substr(std::string_view("file://").size());
    std::vector<std::string> roots = splitList(Settings::text("files.roots").value_or(""), ":");
    roots.push_back((Settings::folder() / "files").string());
    for (const std::string& root : roots) {
        if (root.empty() || !path.starts_with(root)) continue;
        std::string_view rest = path.substr(root.size());
        // A root without a final slash must be followed by one, or "/srv/data" would also admit
        // "/srv/database/x". There the rest is "base/x" and the root is passed over.
        if (root.back() != '/') {
            if (!rest.starts_with('/')) continue;
            rest.remove_prefix(1);
        }
        if (WholeFile::staysBelow(rest)) return std::filesystem::path(path);
    }
    return {};
}

bool isLoopback(CURLU* address) {
    char* host = nullptr;
    if (curl_url_get(address, CURLUPART_HOST, &host, 0) != CURLUE_OK) return false;
    // A view into libcurl's memory, so the comparison has to be done before `curl_free`. An IPv6
    // host comes with its brackets.
    std::string_view name = host;
    bool loopback = name == "localhost" || name.starts_with("127.") || name == "[::1]";
    curl_free(host);
    return loopback;
}

} // namespace

struct Web::Transfer {
    ~Transfer() {
        // The easy handle refers to the header list and the body without owning them, so it goes
        // first. For a file it is null, which libcurl accepts.
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    uint64_t id = 0;
    Ref<UrlLoader> loader; // a running load keeps its loader alive
    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    std::string body;
    std::vector<uint8_t> received;
    size_t told = 0;       // bytes that the listeners know of
    bool answered = false; // something came back
    bool opened = false;   // and the listeners know
    bool tooLarge = false;
};

/// libcurl's descriptors and its alarm behind one descriptor for the loop. The alarm keeps real time.
class Web::Source : public LoopSource {
public:
    explicit Source(Web& web) : web_(&web) { watch(EPOLL_CTL_ADD, alarm_, EPOLLIN); }
    ~Source() override {
        ::close(alarm_);
        ::close(epoll_);
    }

    int fileDescriptor() const override { return epoll_; }
    void ready() override {
        epoll_event events[16];
        int count = epoll_wait(epoll_, events, std::size(events), 0);
        // `web_` is checked because the loop may still hold this source when its `Web` is gone.
        for (int i = 0; i < count && web_; ++i) {
            if (events[i].data.fd == alarm_) ring();
            else web_->proceed(events[i].data.fd, toCurl(events[i].events));
        }
        if (web_) web_->report();
    }

    void watch(int operation, int descriptor, uint32_t events) {
        epoll_event event{};
        event.events = events;
        event.data.fd = descriptor;
        epoll_ctl(epoll_, operation, descriptor, &event);
    }
    void setAlarm(long ms) { // negative: none
        itimerspec time{};
        time.it_value.tv_sec = ms > 0 ? ms / 1000 : 0;
        // A timer set to zero is switched off, so "at once" becomes one nanosecond. 1500 ms gives
        // 1 s and 500,000,000 ns; a negative value gives zero in both and stops the alarm.
        time.it_value.tv_nsec = ms > 0 ? ms % 1000 * 1'000'000 : ms == 0 ? 1 : 0;
        timerfd_settime(alarm_, 0, &time, nullptr);
    }
    void leave() { web_ = nullptr; }

private:
    static int toCurl(uint32_t events) {
        return (events & EPOLLIN ? CURL_CSELECT_IN : 0) | (events & EPOLLOUT ? CURL_CSELECT_OUT : 0) |
               (events & (EPOLLERR | EPOLLHUP) ? CURL_CSELECT_ERR : 0);
    }
    void ring() {
        uint64_t count;
        // Reading clears the expiry, which would otherwise keep the descriptor readable. If an
        // earlier event of the same batch has set the alarm anew, nothing is there to read and
        // libcurl isn't called.
        if (::read(alarm_, &count, sizeof count) > 0) web_->proceed(CURL_SOCKET_TIMEOUT, 0);
    }

    Web* web_;
    int epoll_ = epoll_create1(EPOLL_CLOEXEC);
    int alarm_ = timerfd_create(CLOCK_MONOTONIC, TFD_NONBLOCK | TFD_CLOEXEC);
};

// --- Start and end -----------------------------------------------------------------------------------------------

Web::Web() {
    curl_global_init(CURL_GLOBAL_DEFAULT); // counted, and safe from any thread
    multi_ = curl_multi_init();
    // Has to exist before libcurl gets its callbacks, since both reach through `source_`.
    source_ = std::make_shared<Source>(*this);
    curl_multi_setopt(multi_, CURLMOPT_SOCKETFUNCTION, &Web::watch);
    curl_multi_setopt(multi_, CURLMOPT_SOCKETDATA, this);
    curl_multi_setopt(multi_, CURLMOPT_TIMERFUNCTION, &Web::setAlarm);
    curl_multi_setopt(multi_, CURLMOPT_TIMERDATA, this);
    EventLoop::current().addSource(source_);
}

void Web::dispose() {
    while (!transfers_.empty()) stop(transfers_.begin()->first);
    EventLoop::current().removeSource(source_.get());
}

Web::~Web() {
    // The cleanup may still call `watch` for connections kept open, so the source is released only
    // afterwards.
    curl_multi_cleanup(multi_);
    source_->leave();
}

uint64_t Web::start(const Ref<UrlLoader>& loader, const Ref<UrlRequest>& request) {
    uint64_t id = ++last_;
    // Held by pointer, so its address stays the same when the map grows; libcurl keeps that
    // address for its callbacks.
    Transfer& transfer = *transfers_.emplace(id, std::make_unique<Transfer>()).first->second;
    transfer.id = id;
    transfer.loader = loader;
    if (toLower(std::string_view(request->url).substr(0, 7)) == "file://") startFile(transfer, request->url);
    else startHttp(transfer, *request);
    return id;
}

void Web::stop(uint64_t id) {
    auto found = transfers_.find(id);
    if (found == transfers_.end()) return;
    // Taken out of the map before anything is destroyed, so the map is already consistent when the
    // loader's reference goes. The easy handle must leave the multi handle before the destructor
    // cleans it up.
    std::unique_ptr<Transfer> transfer = std::move(found->second);
    transfers_.erase(found);
    if (transfer->easy) curl_multi_remove_handle(multi_, transfer->easy);
}

void Web::startHttp(Transfer& transfer, const UrlRequest& request) {
    CURL* easy = transfer.easy = curl_easy_init();
    CURLU* address = curl_url();
    bool readable = curl_url_set(address, CURLUPART_URL, request.url.c_str(), CURLU_URLENCODE) == CURLUE_OK;
    char* scheme = nullptr;
    if (readable) curl_url_get(address, CURLUPART_SCHEME, &scheme, 0);
    bool web = scheme && (std::string_view(scheme) == "http" || std::string_view(scheme) == "https");
    curl_free(scheme);
    // An empty proxy also overrides one from the environment, so addresses of this machine are
    // reached directly.
    if (isLoopback(address)) curl_easy_setopt(easy, CURLOPT_PROXY, "");
    char* whole = nullptr;
    if (web) curl_url_get(address, CURLUPART_URL, &whole, 0);
    curl_easy_setopt(easy, CURLOPT_URL, whole);
    curl_free(whole);
    curl_url_cleanup(address);
    if (!web) return refuse(transfer, "only http and https addresses can be loaded");

    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, MOST_REDIRECTS);
    // Keeps libcurl from using signals for its timeouts, which doesn't go together with several
    // threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L); // a name that is still being looked up holds up nobody
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, CONNECT_TIMEOUT_S);
    // Together with the next line: less than one byte per second for 60 seconds ends the load,
    // while a slow but steady one may last as long as it needs.
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, STALL_TIMEOUT_S);
    curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Web::receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);

    auto addHeader = [&](const std::string& line) {
        transfer.headers = curl_slist_append(transfer.headers, line.c_str());
    };
    for (auto& [name, value] : request.headers) addHeader(name + ": " + value);
    if (request.method == "HEAD") curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    if (request.method != "GET" && request.method != "HEAD") {
        if (request.body) transfer.body = request.body->toString();
        // The size is given explicitly because a body may contain zero bytes. libcurl doesn't copy
        // POSTFIELDS, so the body lives in the transfer.
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.body.size()));
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, transfer.body.c_str());
        // POSTFIELDS has made this a POST; for methods such as PUT only the word in the request
        // line is replaced.
        if (request.method != "POST") curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
        addHeader("Content-Type: " + request.contentType);
        addHeader("Expect:"); // no waiting for leave to send
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
    // Makes libcurl ask for an alarm; the work begins when that rings in the loop, after `start`
    // has returned.
    curl_multi_add_handle(multi_, easy);
}

void Web::startFile(Transfer& transfer, const std::string& address) {
    std::optional<std::filesystem::path> path = localFile(address);
    if (!path) return refuse(transfer, "a file outside of the storage folder can't be loaded");
    // Shared by the two lambdas: the first fills it aside, the second takes the bytes over.
    auto bytes = std::make_shared<std::optional<std::vector<uint8_t>>>();
    runAside(
        [path = *path, bytes] {
            *bytes = WholeFile::read(path);
            // A query that keeps caches out is no part of the name.
            std::string name = path.string();
            // The full name is tried first, as a file name may contain "?". Only if that fails is
            // "a.xml?v=3" read as "a.xml".
            if (size_t query = name.rfind('?'); !*bytes && query != std::string::npos)
                *bytes = WholeFile::read(name.substr(0, query));
        },
        guarded(this, [this, id = transfer.id, bytes] {
            // The load may have been stopped during the read; then its bytes are dropped.
            auto found = transfers_.find(id);
            if (found == transfers_.end()) return;
            if (!*bytes) return finish(id, UrlLoader::IO_ERROR, "the file can't be read");
            found->second->received = std::move(**bytes);
            found->second->answered = true;
            reportNews(id);
            finish(id, UrlLoader::COMPLETE);
        }));
}

void Web::refuse(Transfer& transfer, const std::string& why) {
    // Posted, because `UrlLoader::load` stores the id only after `start` returns. An immediate
    // `finish` would clear `transfer_` too early, and the dead id would be written over it.
    EventLoop::current().post(
        guarded(this, [this, id = transfer.id, why] { finish(id, UrlLoader::SECURITY_ERROR, why); }));
}

// --- Libcurl's side ----------------------------------------------------------------------------------------------

int Web::watch(CURL*, curl_socket_t descriptor, int what, void* web, void*) {
    Source& source = *static_cast<Web*>(web)->source_;
    if (what == CURL_POLL_REMOVE) {
        source.watch(EPOLL_CTL_DEL, descriptor, 0);
        return 0;
    }
    uint32_t events = (what & CURL_POLL_IN ? EPOLLIN : 0u) | (what & CURL_POLL_OUT ? EPOLLOUT : 0u);
    // libcurl doesn't say whether a descriptor is new. ADD fails for a known one and MOD then
    // changes it; for a new one MOD merely repeats the same events.
    source.watch(EPOLL_CTL_ADD, descriptor, events); // one of the two does nothing
    source.watch(EPOLL_CTL_MOD, descriptor, events);
    return 0;
}

int Web::setAlarm(CURLM*, long ms, void* web) {
    static_cast<Web*>(web)->source_->setAlarm(ms);
    return 0;
}

size_t Web::receive(char* bytes, size_t, size_t count, void* data) {
    Transfer& transfer = *static_cast<Transfer*>(data);
    transfer.answered = true;
    // Exactly 1 GiB still passes, one byte more doesn't. A return value other than `count` makes
    // libcurl abort the transfer, and the flag lets `report` name the reason.
    transfer.tooLarge = transfer.received.size() + count > LARGEST_ANSWER;
    if (transfer.tooLarge) return 0;
    // An exception must not travel through libcurl's C code, so lack of memory also becomes an
    // abort.
    try {
        transfer.received.insert(transfer.received.end(), bytes, bytes + count);
    } catch (const std::bad_alloc&) { return 0; }
    return count;
}

void Web::proceed(int descriptor, int events) {
    int running;
    curl_multi_socket_action(multi_, descriptor, events, &running);
}

// --- The listeners' side -----------------------------------------------------------------------------------------

void Web::report() {
    // Collected before any event is raised, since a handler that starts or stops a load changes
    // `transfers_`. Files have no easy handle and report for themselves.
    std::vector<uint64_t> news;
    for (auto& [id, transfer] : transfers_)
        if (transfer->easy && transfer->received.size() > transfer->told) news.push_back(id);
    std::vector<std::pair<uint64_t, CURLcode>> ended;
    int left;
    while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        if (message->msg == CURLMSG_DONE) ended.emplace_back(transfer->id, message->data.result);
    }
    // The map has no order; ids rise, so listeners hear of the loads in the order in which they
    // were started.
    std::sort(news.begin(), news.end());

    for (uint64_t id : news) reportNews(id);
    for (auto [id, result] : ended) {
        auto found = transfers_.find(id);
        if (found == transfers_.end()) continue;
        Transfer& transfer = *found->second;
        long status = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
        if (result == CURLE_OK) {
            transfer.answered = true;
            reportNews(id); // an answer may have no bytes at all
        }
        if (result == CURLE_UNSUPPORTED_PROTOCOL)
            finish(id, UrlLoader::SECURITY_ERROR, "redirected to an address that can't be loaded");
        else if (transfer.tooLarge) finish(id, UrlLoader::IO_ERROR, "the answer is too large");
        else if (result != CURLE_OK) finish(id, UrlLoader::IO_ERROR, curl_easy_strerror(result));
        else if (status >= 400) finish(id, UrlLoader::IO_ERROR, "HTTP status " + std::to_string(status));
        else finish(id, UrlLoader::COMPLETE);
    }
}

/// "open" and "httpStatus" once, then "progress". A listener may end the load at any of them.
void Web::reportNews(uint64_t id) {
    auto found = transfers_.find(id);
    if (found == transfers_.end() || !found->second->answered) return;
    Transfer& transfer = *found->second;
    // For a file the size is known. Over http libcurl gives -1 when the length wasn't announced,
    // which becomes 0 further down.
    curl_off_t total = static_cast<curl_off_t>(transfer.received.size());
    long status = 0;
    if (transfer.easy) {
        curl_easy_getinfo(transfer.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
        curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
    }
    bool first = !std::exchange(transfer.opened, true);
    // True only if bytes came since the last report. An empty file thus gives "open" and
    // "complete" without "progress".
    bool grown = std::exchange(transfer.told, transfer.received.size()) < transfer.received.size();

    // A handler may stop the load and destroy the transfer, so from the first event on only this
    // reference and local values are used. `tell` falls silent once the loader has moved on to
    // another load.
    Ref<UrlLoader> loader = transfer.loader;
    loader->httpStatus_ = static_cast<int>(status);
    loader->bytesLoaded_ = static_cast<double>(transfer.told);
    loader->bytesTotal_ = static_cast<double>(std::max<curl_off_t>(total, 0));
    auto tell = [&](const Ref<Event>& event) {
        if (loader->transfer_ == id) loader->dispatchEvent(event);
    };
    if (first) tell(make<Event>(std::string(UrlLoader::OPEN)));
    if (first && status) tell(make<HttpStatusEvent>(static_cast<int>(status)));
    if (grown) tell(make<ProgressEvent>(loader->bytesLoaded_, loader->bytesTotal_));
}

void Web::finish(uint64_t id, std::string_view event, const std::string& error) {
    auto found = transfers_.find(id);
    if (found == transfers_.end()) return;
    Ref<UrlLoader> loader = found->second->loader;
    // The bytes are handed over whatever the event, so the body of a 404 answer can still be read.
    loader->data_ = make<ByteArray>(std::move(found->second->received));
    loader->bytesLoaded_ = loader->data_->length();
    if (event == UrlLoader::COMPLETE) loader->bytesTotal_ = loader->bytesLoaded_;
    loader->transfer_ = 0; // free for the next load, which may begin in the handler
    stop(id);
    // Comes last, because the handler may begin a new load that resets the fields set above. The
    // local reference keeps the loader alive, as `stop` has dropped the transfer's.
    if (event == UrlLoader::COMPLETE) loader->dispatchEvent(event);
    else loader->dispatchEvent(make<ErrorEvent>(event, error));
}
