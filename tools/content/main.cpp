// The program "content COMMAND ...", which packs, checks and shows the sources in content/.
#include "tools/content/commands.h"

#include "platform/core/Errors.h"
#include "platform/loop/EventLoop.h"

#include <cstdio>
#include <string_view>

namespace {
struct Command {
    std::string_view name;
    int (*run)(const Words&);
    const char* usage;
};
// A new command needs an entry here and a declaration in commands.h. The usage lines are printed
// in this order.
constexpr Command commands[] = {
    {"build", &build, "build SOURCES TREE      packs the resource tree"},
    {"check", &check, "check [SOURCES]         what is wrong in the skins and missing in the texts"},
    {"gallery", &gallery, "gallery [FOLDER [NAMES]]   pages with all skins, or those whose names begin so"},
    {"show", &show, "show NAME [PICTURE] [--names] [--frame=N]   a picture of a skin"},
};
} // namespace

int main(int count, char** arguments) {
    std::string_view name = count > 1 ? arguments[1] : "";
    // Lives until main returns, so it exists throughout the command's run.
    EventLoop loop;
    for (const Command& command : commands) {
        if (command.name != name) continue;
        try {
            // No entry has an empty name, so a match means that arguments[1] exists and the range
            // after it is valid, though perhaps empty.
            return command.run(Words(arguments + 2, arguments + count));
        } catch (const Error& error) {
            std::fprintf(stderr, "content %s: %s\n", arguments[1], error.what());
            return 1;
        }
    }
    // Reached when the command is absent or unknown; exit code 2 tells that apart from the 1 of an
    // Error.
    for (const Command& command : commands) std::fprintf(stderr, "content %s\n", command.usage);
    return 2;
}
