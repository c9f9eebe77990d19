/*
 * Runs zenity as a separate program, takes the path from its output and reads that file whole.
 */
#include "platform/display/input/FileChooser.h"

#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/services/outputOf.h"
#include "platform/services/WholeFile.h"

ChosenFile chooseFileNow(const std::string& description, const std::string& patterns) {
    // "Images" with "*.jpg;*.png" becomes "Images | *.jpg *.png".
    const std::string filter = description + " | " + replaceAll(patterns, ";", " ");
    const auto answer = outputOf({"zenity", "--file-selection", "--file-filter=" + filter});
    if (!answer) {
        Log::warning("no file chooser: zenity can't be started");
        return {};
    }
    const std::filesystem::path path = trim(*answer);
    // Cancelling leaves the path empty; like an unreadable file, it gives an answer without a
    // name.
    auto bytes = path.empty() ? std::nullopt : WholeFile::read(path);
    return bytes ? ChosenFile{true, path.filename(), std::move(*bytes)} : ChosenFile{true};
}
