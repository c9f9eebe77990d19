#include "platform/display/input/FileChooser.h"

#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/services/WholeFile.h"

#include <array>
#include <optional>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
/// What a program writes until it ends; none when it can't be started.
std::optional<std::string> outputOf(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    std::array<int, 2> ends{};
    if (pipe(ends.data()) != 0) return {};
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclose(&actions, ends[0]);
    posix_spawn_file_actions_addclose(&actions, ends[1]);
    pid_t child = 0;
    const bool started = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);

    std::string output;
    std::array<char, 4096> part{};
    for (ssize_t got; started && (got = read(ends[0], part.data(), part.size())) > 0;)
        output.append(part.data(), static_cast<size_t>(got));
    close(ends[0]);
    if (!started) {
        Log::warning("no file chooser: " + words[0] + " can't be started");
        return {};
    }
    waitpid(child, nullptr, 0);
    return output;
}
} // namespace

ChosenFile chooseFileNow(const std::string& description, const std::string& patterns) {
    const std::string filter = description + " | " + replaceAll(patterns, ";", " ");
    const auto answer = outputOf({"zenity", "--file-selection", "--file-filter=" + filter});
    if (!answer) return {};
    const std::filesystem::path path = trim(*answer);
    auto bytes = path.empty() ? std::nullopt : WholeFile::read(path);
    return bytes ? ChosenFile{true, path.filename(), std::move(*bytes)} : ChosenFile{true};
}
