/*
 * Renders one skin of the content folder to a PNG file and prints the file's name. Faults of the
 * sources go to stderr before the check for a missing picture, so they also show when that check
 * fails.
 */
#include "tools/content/commands.h"
#include "tools/content/Snapshot.h"

#include "platform/core/Numbers.h"

#include <cstdio>
#include <cstdlib>

int show(const Words& words) {
    SnapshotOptions options;
    Words plain;
    for (const std::string& word : words) {
        if (word == "--names") options.names = true;
        else if (word.starts_with("--frame=")) options.frame = toInt32(word.substr(8));
        else plain.push_back(word);
    }
    if (plain.empty()) throw ArgumentError("which skin?");

    // Zero as the last argument keeps a driver that the user has set.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    SkinSources sources(contentFolder());
    auto bitmap = snapshot(sources, plain[0], options);
    for (const std::string& fault : sources.faults) std::fprintf(stderr, "%s\n", fault.c_str());
    if (!bitmap) throw ArgumentError("no skin with a size is named " + plain[0]);
    std::string file = plain.size() > 1 ? plain[1] : plain[0] + ".png";
    savePng(*bitmap, file);
    std::printf("%s\n", file.c_str());
    return 0;
}
