#include "tools/content/SkinSources.h"
#include "tools/content/commands.h"

#include <fstream>

int build(const Words& words) {
    if (words.size() != 2) throw ArgumentError("from which sources, into which folder?");
    std::filesystem::path tree = words[1];
    std::filesystem::create_directories(tree / "skins");
    SkinSources sources(words[0]);
    for (const std::string& key : sources.bundles()) {
        auto bytes = Bundle::write(sources.pack(key))->toString();
        std::ofstream(tree / "skins" / (key + ".reel"), std::ios::binary) << bytes;
    }
    return 0;
}
