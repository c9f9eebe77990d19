/*
 * Runs one load at a time through the worker's `Web`, which writes progress and results back into
 * the loader's fields; `data_` stays empty until the end.
 */
#include "platform/services/UrlLoader.h"

#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/services/Web.h"

UrlLoader::UrlLoader() = default;
UrlLoader::~UrlLoader() = default;

void UrlLoader::load(const Ref<UrlRequest>& request) {
    close();
    data_ = make<ByteArray>();
    bytesLoaded_ = bytesTotal_ = 0;
    httpStatus_ = 0;
    transfer_ = perWorker<Web>().start(Ref(this), request);
}

void UrlLoader::close() {
    // Cleared before the stop, so a report under way sees that the load is over.
    if (uint64_t transfer = std::exchange(transfer_, 0)) perWorker<Web>().stop(transfer);
}

std::string UrlLoader::text() const {
    if (!data_) return "";
    std::string all = data_->toString();
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    return validUtf8(std::string_view(all).substr(all.starts_with(byteOrderMark) ? byteOrderMark.size() : 0));
}
