#pragma once
#include "platform/display/skin/Bundle.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// What a resource server holds, while it is put together. All bytes are kept by content beside the tree, so that a
/// build writes only what is new, and a drawing is made again only when its recipe has changed.
class ResourceTree {
public:
    /// `maker` stands for the code that draws: with another one, everything is drawn anew. What is drawn is also put into
    /// `shared`, where the builds of other work trees find it.
    explicit ResourceTree(std::filesystem::path folder, std::string_view maker = {}, std::filesystem::path shared = {});

    /// Bytes that are kept, named by their content.
    using Blob = std::string;
    Blob keep(std::string_view bytes);
    Blob keep(const std::string& recipe, const std::function<std::string()>& make);
    // Packing takes most of a build: what was packed before is taken from there.
    Blob keepPacked(std::string_view text); // XML and JSON files travel so
    Blob keepBundle(const SymbolMap& symbols);
    /// Several of one family at once: `make(i)` is called on all cores for those that aren't kept.
    std::vector<Blob> keepAll(const std::vector<std::string>& recipes, const std::function<std::string(size_t)>& make);
    std::string read(const Blob& blob) const;
    std::filesystem::path fileOf(const Blob& blob) const { return kept_ / blob; }

    // --- Files, under both roots ---------------------------------------------------------------------------------
    /// A configuration file such as "props/props": its version stands in its name on the main root.
    void addConfig(const std::string& path, const Blob& blob);
    /// One that is asked for by its plain name, with its extension.
    void addPlain(const std::string& name, const std::string& backupName, const Blob& blob);
    /// A file with its version behind its name: "assets/animation/walk" becomes "assets/animation/walk.7.reel". Gives
    /// back the version, its own unless one is given.
    std::string addFile(const std::string& path, const std::string& extension, const Blob& blob, std::string as = {});
    /// A folder that carries one version for all that is in it; `path` may end in what follows the version.
    using Files = std::map<std::string, Blob>;
    std::string addFolder(const std::string& path, const Files& files);
    /// What was added, by its address without the version: "assets/weapon/dao_junren/material.reel".
    const Blob& at(const std::string& path) const;
    /// One whose address carries no version.
    void place(const std::string& address, const Blob& blob);
    /// A file beside the two roots, for the client's own package.
    void addOwn(const std::string& name, const Blob& blob) { places_[name] = blob; }

    /// Versions by list ("version", "mapVersion" ...) and key; paths of bundles and folders by name.
    std::map<std::string, std::map<std::string, std::string>> versions;
    std::map<std::string, std::string> resources;

    /// Makes the lists, and brings the tree in line with all that was added.
    void finish();

private:
    void addList(const std::string& path, const std::map<std::string, std::string>& entries, const char* key,
                 const char* value);
    void writePlaces();
    void forgetUnused();

    std::filesystem::path folder_, kept_, shared_;
    std::string maker_;
    std::map<std::string, Blob> recipes_, usedRecipes_;
    bool isKept(const std::string& name) const;

    std::map<std::string, Blob> places_; // by path below the folder
    std::map<std::string, Blob> plain_;
    std::map<std::string, std::string> configVersions_;
};

std::string readFile(const std::filesystem::path& path);
