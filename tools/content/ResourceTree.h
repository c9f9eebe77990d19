#pragma once
#include "platform/display/skin/Bundle.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// Builds the file tree of a resource server. It has two root folders with the same contents: the main one, and a
/// backup for clients that can't load a file from the main one. All contents are cached by their hash beside the tree,
/// so that a build writes only new files. A drawing's recipe is a text that contains all data it depends on; a build
/// repeats a drawing only if its recipe or the drawing code has changed.
class ResourceTree {
public:
    /// `maker` is the source code that draws: when it changes, everything is drawn anew. `shared` is a second cache for
    /// drawings, which the builds of all work trees share.
    explicit ResourceTree(std::filesystem::path folder, std::string_view maker = {}, std::filesystem::path shared = {});

    /// The name of cached bytes: the hash of their content.
    using Blob = std::string;
    Blob keep(std::string_view bytes);
    Blob keep(const std::string& recipe, const std::function<std::string()>& make);
    // `keepPacked` and `keepBundle` cache the packed bytes, because packing is slow.
    Blob keepPacked(std::string_view text); // compressed, as clients expect XML and JSON files
    Blob keepBundle(const SymbolMap& symbols);
    /// Keeps several results at once. `make(i)` is called on all cores for those that aren't cached.
    std::vector<Blob> keepAll(const std::vector<std::string>& recipes, const std::function<std::string(size_t)>& make);
    std::string read(const Blob& blob) const;
    std::filesystem::path fileOf(const Blob& blob) const { return kept_ / blob; }

    // --- Files, under both roots ---------------------------------------------------------------------------------
    /// A configuration file such as "props/props". Its name contains its version under the main root, but not under the
    /// backup.
    void addConfig(const std::string& path, const Blob& blob);
    /// A configuration file that clients request by a fixed name: `name` under the main root, `backupName` under the
    /// backup. Both include the extension.
    void addPlain(const std::string& name, const std::string& backupName, const Blob& blob);
    /// A file with a version in its name: "assets/animation/walk" becomes "assets/animation/walk.7.reel". Returns the
    /// version, which is `as` or else made from the content.
    std::string addFile(const std::string& path, const std::string& extension, const Blob& blob, std::string as = {});
    /// A folder with one version for all its files. Returns the version.
    using Files = std::map<std::string, Blob>;
    std::string addFolder(const std::string& path, const Files& files);
    /// The content of an added file, by its address without the version: "assets/weapon/dao_junren/material.reel".
    const Blob& at(const std::string& path) const;
    /// Adds a file whose address has no version.
    void place(const std::string& address, const Blob& blob);
    /// Adds a file outside the two root folders, for what clients don't download: photos, and skins that come with the
    /// client.
    void addOwn(const std::string& name, const Blob& blob) { places_[name] = blob; }

    /// The versions of files and folders, by version list ("version", "mapVersion" ...) and key.
    std::map<std::string, std::map<std::string, std::string>> versions;
    std::map<std::string, std::string> resources; // paths of packages by their names

    /// Adds the version lists. Then updates the tree on disk: writes what is new, deletes what wasn't added this time.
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

    std::map<std::string, Blob> places_; // contents by path below the folder
    std::map<std::string, Blob> plain_;
    std::map<std::string, std::string> configVersions_;
};

std::string readFile(const std::filesystem::path& path);
