#pragma once
#include "platform/data/Record.h"

#include <typeindex>
#include <unordered_map>

/// The names under which this worker's classes travel. Nothing is ever removed; a later registration wins in either
/// direction, so several aliases may read as one class.
class AliasTable {
public:
    template <class T>
    void add(std::string_view alias) {
        add(alias, T::describe());
    }
    void add(std::string_view alias, const RecordTable& table);
    const RecordTable* classOf(std::string_view alias) const; // none when unknown
    std::string_view aliasOf(const RecordTable& table) const; // "" when none

private:
    std::unordered_map<std::string, const RecordTable*> classes_;
    std::unordered_map<const RecordTable*, std::string> aliases_;
};
AliasTable& aliases();
