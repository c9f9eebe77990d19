/*
 * Plays the loading of a program that is already running, by events over two turns of the event
 * loop. The constructor posts `load`, which reports progress and posts `finish`.
 */
#include "platform/services/AppPackage.h"

#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"

#include <filesystem>

AppPackage& AppPackage::instance() { return perWorker<AppPackage>(); }

// Posted, so that whoever creates the object can add listeners before the first event.
AppPackage::AppPackage() { EventLoop::current().post(bind(this, &AppPackage::load)); }

void AppPackage::load() {
    if (Settings::text("package.fault") == "ioError") {
        // `finish` isn't posted then, so "complete" never follows.
        dispatchEvent(::make<ErrorEvent>(IO_ERROR, "the package can't be read"));
        return;
    }
    std::error_code unknown;
    auto size = std::filesystem::file_size("/proc/self/exe", unknown);
    // An unknown size becomes 1, so that loaded / total is still 1 and not 0 / 0.
    bytesLoaded_ = bytesTotal_ = unknown ? 1 : static_cast<double>(size);
    dispatchEvent(::make<ProgressEvent>(bytesLoaded_, bytesTotal_));
    EventLoop::current().post(bind(this, &AppPackage::finish));
}

void AppPackage::finish() {
    // With "missingFrame" the count stays at 1 of 2, though "complete" is still sent.
    if (Settings::text("package.fault") != "missingFrame") framesLoaded_ = totalFrames();
    dispatchEvent(COMPLETE);
}

Ref<ByteArray> AppPackage::bytes() const { return ::make<ByteArray>(std::string_view("this program")); }

Ref<Object> AppPackage::make(std::string_view className, const Arguments& arguments) const {
    return classes.make(className, arguments);
}
