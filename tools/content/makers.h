#pragma once
#include "tools/content/SkinSources.h"

#include <filesystem>
#include <map>
#include <string>
#include <vector>

class ResourceTree;
class Tables;

/// The whole tree.
void buildTree(const std::filesystem::path& sources, const std::filesystem::path& folder);

/// What `content build` makes, one file a family: sources in, files of the tree out.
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
/// Photos of what the packages hold, which come first.
Photos makePhotos(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree);
/// The display of battles.
void makeHud(const std::filesystem::path& sources, const Tables& tables, const Photos& photos, ResourceTree& tree);
void makeSounds(const std::filesystem::path& sources, ResourceTree& tree);
/// "file: what" for the sounds that nothing describes, and which are therefore a mere tone.
std::vector<std::string> undescribedSounds(const std::filesystem::path& sources);
/// Every picture that the rows of the tables lead to. Gives back those that are shown as skins.
SymbolMap makePictures(const std::filesystem::path& sources, const Tables& tables, const Photos& photos,
                       ResourceTree& tree);

/// "file:line: what" for the language keys that the source asks for and no text has.
std::vector<std::string> missingTexts(const std::filesystem::path& sources);
