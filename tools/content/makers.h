#pragma once
#include "tools/content/SkinSources.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

class ResourceTree;
class Tables;

/// Builds the whole tree of a resource server in `folder`.
void buildTree(const std::filesystem::path& sources, const std::filesystem::path& folder);

// The steps of `content build`, one file each: they read sources and add files to the tree.
std::string makeTable(const std::filesystem::path& sources, const Tables& tables, std::string_view path);
void makeTables(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
void makeRows(const std::filesystem::path& sources, ResourceTree& tree);
/// All texts of the main language file by key.
std::map<std::string, std::string> readTexts(const std::filesystem::path& sources, const Tables& tables);
void makeLanguage(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
/// `pictures` go into the main bundle.
void makeSkins(const std::filesystem::path& sources, const Photos& photos, const SymbolMap& pictures,
               ResourceTree& tree);
void makePackages(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
/// Maps, skies and effects.
void makeScenery(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
/// Photos of weapons, people and scenes, rendered from the models in packages, which must be in the tree already.
Photos makePhotos(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
/// The display of battles: signs, weapon pictures, radar maps.
void makeHud(const std::filesystem::path& sources, const Tables& tables, const Photos& photos, ResourceTree& tree);
void makeSounds(const std::filesystem::path& sources, ResourceTree& tree);
/// An error message for each sound that is only a plain tone because content/sounds/tones.txt doesn't describe it.
std::vector<std::string> undescribedSounds(const std::filesystem::path& sources);
/// An error message for each weapon or character whose folder of sounds isn't there.
std::vector<std::string> silentGoods(const std::filesystem::path& sources, const Tables& tables);
/// Draws all pictures that rows of the tables refer to. Returns those that clients also need as symbols of the main
/// bundle: `makeSkins` adds them to it.
SymbolMap makePictures(const std::filesystem::path& sources, const Tables& tables, const Photos& photos,
                       ResourceTree& tree);

/// An error message for each place in the source code that uses a language key without a text.
std::vector<std::string> missingTexts(const std::filesystem::path& sources);
