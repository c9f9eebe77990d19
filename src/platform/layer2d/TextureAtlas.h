#pragma once
#include "platform/data/Xml.h"
#include "platform/layer2d/Texture2D.h"

#include <map>
#include <string>
#include <vector>

/// Named pictures on one texture, told by `<atlas><picture name="" x="" y="" width="" height=""/></atlas>`.
class TextureAtlas : public Object {
public:
    TextureAtlas(const Ref<Texture>& page, const Xml& description);

    Ref<Texture2D> getTexture(const std::string& name) const; // empty when unknown
    // Those whose names begin so, in the order of their names.
    std::vector<Ref<Texture2D>> getTextures(std::string_view prefix = "") const;
    std::vector<std::string> getNames(std::string_view prefix = "") const;

private:
    std::map<std::string, Ref<Texture2D>, std::less<>> textures_;
};
