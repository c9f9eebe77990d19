#pragma once
#include "platform/core/Value.h"

#include <map>

/// A named record of the local storage, from `LocalStorage::open`. Values keep their type; keys may be numbers as text
/// (32 is "32"). Changes are on disk after `flush`, at the latest at the worker's end.
class StorageRecord : public Object {
public:
    static constexpr std::string_view FLUSHED = "flushed";

    Value get(std::string_view key) const; // none when absent
    bool has(std::string_view key) const;
    void set(std::string_view key, Value value);
    void remove(std::string_view key);
    std::vector<std::string> keys() const;

    Value get(int key) const { return get(toText(key)); }
    bool has(int key) const { return has(toText(key)); }
    void set(int key, Value value) { set(toText(key), std::move(value)); }
    void remove(int key) { remove(toText(key)); }

    /// On disk when it returns "flushed"; throws `IoError` when it can't write. Any amount of space asked for is
    /// granted.
    std::string flush(double minBytes = 0);
    /// Writes out; the record stays usable for its other holders.
    void close();

    StorageRecord(std::string path, std::string name);

private:
    friend class LocalStorage;
    std::string path_, name_;
    Value values_;
    std::map<std::string, std::string> written_; // as they stand on disk
    bool writesThrough_ = false;
};
