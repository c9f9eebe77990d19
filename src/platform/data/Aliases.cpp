/*
 * Links aliases and record tables through two maps, one per direction, for each worker.
 */
#include "platform/data/Aliases.h"

#include "platform/core/PerWorker.h"

// Tables are kept by address and must outlive this. After adding "a", then "b" for one table, both
// find it, but `aliasOf` gives "b".
void AliasTable::add(std::string_view alias, const RecordTable& table) {
    classes_[std::string(alias)] = &table;
    aliases_[&table] = alias;
}
const RecordTable* AliasTable::classOf(std::string_view alias) const {
    auto found = classes_.find(std::string(alias));
    return found == classes_.end() ? nullptr : found->second;
}
std::string_view AliasTable::aliasOf(const RecordTable& table) const {
    auto found = aliases_.find(&table);
    return found == aliases_.end() ? std::string_view() : found->second;
}

AliasTable& aliases() { return perWorker<AliasTable>(); }
