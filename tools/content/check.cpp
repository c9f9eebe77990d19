#include "tools/content/commands.h"
#include "tools/content/makers.h"
#include "tools/content/SkinSources.h"
#include "tools/content/Tables.h"

#include <cmath>
#include <cstdio>

namespace {

/// Finds faults in the layout of one skin: texts that are cut off, and parts that overlap or reach outside.
class Check {
public:
    Check(SkinSources& sources, const std::string& name) : sources_(sources), name_(name) {}

    void inside(const SkinPart& whole, int line) {
        Rect room{0, 0, whole.place.width, whole.place.height};
        if (whole.turn != 0) std::swap(room.width, room.height); // rotated by 90 degrees
        for (size_t i = 0; i < whole.inner.size(); ++i) {
            const SkinPart& part = whole.inner[i];
            int at = part.line ? part.line : line;
            if (part.kind == SkinPart::Kind::text) text(part, at);
            if (!room.empty() && outside(lettersOf(part), room)) fault(at, called(part) + " reaches outside");
            for (size_t j = 0; j < i; ++j)
                if ((part.line || whole.inner[j].line) && collide(whole.inner[j], part))
                    fault(at, called(part) + " lies over " + called(whole.inner[j]));
            if (part.kind == SkinPart::Kind::clip) inside(part, at);
        }
    }

private:
    static std::string called(const SkinPart& part) {
        if (!part.name.empty()) return part.name;
        return part.text.empty() ? "something nameless" : "\"" + part.text + "\"";
    }
    /// The area that a text's letters cover, without the free space above and below them; for other parts their whole
    /// area.
    static Rect lettersOf(const SkinPart& part) {
        if (part.kind != SkinPart::Kind::text) return part.place;
        double free = part.format.size * 0.15;
        return {part.place.x, part.place.y + free, part.place.width,
                std::max(0.0, part.place.height - part.format.leading - 2 * free)};
    }
    static bool outside(const Rect& a, const Rect& room) {
        return a.x < room.x - 1 || a.y < room.y - 1 || a.right() > room.right() + 1 || a.bottom() > room.bottom() + 1;
    }
    /// Whether two texts overlap, or two named parts of which neither contains the other. A slider may lie over rows,
    /// because drop-down menus hide theirs unless there are more rows than fit.
    static bool collide(const SkinPart& a, const SkinPart& b) {
        if (a.name.starts_with("item") && b.name == "slider") return false;
        bool together = !a.hidden && !b.hidden && a.firstFrame <= b.lastFrame && b.firstFrame <= a.lastFrame;
        if (!together || !lettersOf(a).grown(-1).intersects(lettersOf(b).grown(-1))) return false;
        bool texts = a.kind == SkinPart::Kind::text && b.kind == SkinPart::Kind::text;
        return texts || (!a.name.empty() && !b.name.empty() && outside(a.place, b.place) && outside(b.place, a.place));
    }
    void text(const SkinPart& part, int line) {
        if (part.text.empty() || part.grows) return;
        double room = part.place.width - 2 * part.inset.x;
        Point size = textSize(part.format, part.text, part.wrap ? room : 0);
        if (size.x > room + 1)
            fault(line,
                  called(part) + " is cut off: " + std::to_string(std::lround(size.x - room)) + " pixels too long");
        if (part.wrap && size.y - part.format.leading > part.place.height + 1)
            fault(line, called(part) + " is cut off below");
    }
    void fault(int line, const std::string& what) { sources_.fault(name_, line, what); }

    SkinSources& sources_;
    const std::string& name_;
};

/// An error message for each of the goods that has the id of another one.
std::vector<std::string> repeatedIds(const Tables& tables) {
    std::map<std::string, std::string> names; // by id
    std::vector<std::string> faults;
    for (pugi::xml_node row : tables.root("props/props").children()) {
        const std::string id = row.attribute("id").value(), name = row.attribute("name").value();
        if (const auto [first, isNew] = names.try_emplace(id, name); !isNew && !id.empty())
            faults.push_back("tables/props/props: " + name + " has the id of " + first->second + ", " + id);
    }
    return faults;
}

} // namespace

int check(const Words& words) {
    std::filesystem::path content = words.empty() ? contentFolder() : std::filesystem::path(words[0]);
    SkinSources sources(content);
    for (auto& [name, skin] : sources.skins()) {
        if (skin->picture || skin->bundle == "pieces" || skin->bundle == "pictures") continue;
        Check(sources, name).inside(layOutSkin(sources, name), 1);
    }
    const Tables tables(content / "tables");
    for (const auto& found :
         {missingTexts(content), undescribedSounds(content), silentGoods(content, tables), repeatedIds(tables)})
        sources.faults.insert(sources.faults.end(), found.begin(), found.end());
    for (const std::string& fault : sources.faults) std::printf("%s\n", fault.c_str());
    return sources.faults.empty() ? 0 : 1;
}
