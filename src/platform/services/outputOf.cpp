/*
 * Starts a program without a shell, gathers its standard output through a pipe and then judges it
 * by its exit status.
 */
#include "platform/services/outputOf.h"

#include <array>
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

std::optional<std::string> outputOf(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    std::array<int, 2> ends{};
    if (pipe2(ends.data(), O_CLOEXEC) != 0) return {}; // programs started meanwhile must not hold it open
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    pid_t child = 0;
    const bool started = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    // The child holds its own copy of the write end. Were this one left open, the loop below would
    // wait forever for the end of the data.
    close(ends[1]);

    std::string output;
    std::array<char, 4096> part{};
    for (ssize_t got; started && (got = read(ends[0], part.data(), part.size())) > 0;)
        output.append(part.data(), static_cast<size_t>(got));
    close(ends[0]);
    if (!started) return {};
    int status = 0;
    // Comes after the reading, as a child blocked on a full pipe can't exit. Status 0 means a
    // normal exit with code 0; a signal gives another value.
    const bool succeeded = waitpid(child, &status, 0) == child && status == 0;
    return succeeded ? output : "";
}
