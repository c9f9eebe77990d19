#include "tools/content/Snapshot.h"
#include "tools/content/commands.h"

#include "platform/core/Text.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>

int gallery(const Words& words) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::filesystem::path folder = words.empty() ? "gallery" : words[0];
    std::filesystem::create_directories(folder);
    SkinSources sources(contentFolder());

    std::ofstream page(folder / "index.html");
    page << "<!doctype html><meta charset=utf-8><title>Skins</title>\n"
            "<style>body{background:#2a3138;color:#ccd;font:13px sans-serif}figure{display:inline-block;margin:8px}"
            "img{max-width:600px;display:block}</style>\n";
    std::string bundle;
    for (auto& [name, skin] : sources.skins()) {
        auto bitmap = snapshot(sources, name);
        if (!bitmap) continue;
        savePng(*bitmap, folder / (name + ".png"));
        page << "<figure><img loading=lazy src='" << escapeMarkup(name) << ".png'>" << escapeMarkup(name) << "</figure>\n";
    }
    std::printf("%s\n", (folder / "index.html").c_str());
    return 0;
}
