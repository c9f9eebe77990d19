/*
 * Cuts one page into named pictures and finds them by name or by the beginning of a name. They are
 * kept sorted by name, which both the search and the order of its results rest on.
 */
#include "platform/layer2d/TextureAtlas.h"

#include "platform/core/Numbers.h"

TextureAtlas::TextureAtlas(const Ref<Texture>& page, const Xml& description) {
    for (const Xml& picture : description.children("picture")) {
        auto number = [&](std::string_view name) { return double(toInt32(picture.attr(name))); };
        Rect part{number("x"), number("y"), number("width"), number("height")};
        // When a name comes twice, the later picture replaces the earlier.
        textures_[picture.attr("name")] = make<Texture2D>(page, part);
    }
}

Ref<Texture2D> TextureAtlas::getTexture(const std::string& name) const {
    auto found = textures_.find(name);
    return found == textures_.end() ? Ref<Texture2D>() : found->second;
}

std::vector<Ref<Texture2D>> TextureAtlas::getTextures(std::string_view prefix) const {
    std::vector<Ref<Texture2D>> all;
    for (const std::string& name : getNames(prefix)) all.push_back(getTexture(name));
    return all;
}

std::vector<std::string> TextureAtlas::getNames(std::string_view prefix) const {
    std::vector<std::string> names;
    // Names with the same beginning are neighbours here, so the walk ends at the first that
    // differs. The order is that of text: "run1", "run10", "run2".
    for (auto i = textures_.lower_bound(prefix); i != textures_.end() && i->first.starts_with(prefix); ++i)
        names.push_back(i->first);
    return names;
}
