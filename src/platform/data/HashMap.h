#pragma once
#include "platform/core/Text.h"
#include "platform/data/Record.h"

#include <memory>
#include <unordered_map>

namespace hashMapDetail {
// "Holds a value" and "counts as true" are two tests.
template <class T>
bool holds(const T& value) {
    if constexpr (std::is_same_v<T, Value>) return !value.none();
    else if constexpr (requires { value.none(); }) return !value.none();
    else if constexpr (requires { value.object(); }) return static_cast<bool>(value);
    else return true;
}
template <class T>
bool isTrue(const T& value) {
    if constexpr (std::is_same_v<T, Value>) return value.isTrue();
    else if constexpr (std::is_arithmetic_v<T>) return value != 0 && value == value;
    else if constexpr (std::is_same_v<T, std::string>) return !value.empty();
    else return holds(value);
}
template <class T>
Value property(const T& value, std::string_view name) {
    if constexpr (std::is_same_v<T, Value>) return value.object() ? get(*value.object(), name) : value[name];
    else if constexpr (requires { value.object(); }) return value ? get(*value.object(), name) : Value();
    else return {};
}
int compare(const Value& a, const Value& b); // -1, 0, 1; what can't be compared is equal
/// The order of entries by their (property, id): ties always by ascending id.
std::vector<size_t> sorted(const std::vector<std::pair<Value, Value>>& entries, bool ascending);
} // namespace hashMapDetail

/// Keys in order, each once. A copy is a snapshot, so a map may change while its keys are walked.
class KeyOrder {
public:
    using value_type = std::string;
    using const_iterator = const std::string*;

    const std::string* begin() const { return keys_ ? keys_->data() : nullptr; }
    const std::string* end() const { return begin() + size(); }
    size_t size() const { return keys_ ? keys_->size() : 0; }
    bool empty() const { return size() == 0; }
    const std::string& operator[](size_t index) const { return begin()[index]; }
    int indexOf(std::string_view key) const; // -1 when absent

    void push(const std::string& key) { edit().push_back(key); }
    void insert(int index, const std::string& key);
    void remove(const std::string& key) { std::erase(edit(), key); }
    /// The new key takes the old one's place; a former place of its own goes.
    void rename(const std::string& oldKey, const std::string& newKey);
    void arrange(const std::vector<size_t>& places);

private:
    std::vector<std::string>& edit(); // the keys alone to this one
    std::shared_ptr<std::vector<std::string>> keys_;
};

/// An ordered map from text keys: the container of nearly every table. Copies share one map. Values may also exist
/// outside the order: `setValueByKey` gives a key no place.
template <class T>
class HashMap {
    struct Store : Object {
        KeyOrder order;
        bool replaced = false; // the table was, so the order may hold keys that it lacks
        std::unordered_map<std::string, T> table;
        int beyond = 0; // by how much `size` exceeds the number of places, after `setSize`
    };

public:
    static constexpr int DESC = 1, ASC = 2;

    HashMap() : store_(make<Store>()) {}

    void push(const std::string& key, T value) {
        // A key that the table has never seen stands nowhere in the order: no search in the usual case.
        auto [entry, fresh] = store_->table.try_emplace(key);
        const bool isNew = fresh && !store_->replaced, isEmpty = fresh || !hashMapDetail::holds(entry->second);
        if (isNew || (isEmpty && getIndex(key) < 0)) store_->order.push(key);
        entry->second = std::move(value);
    }
    void insert(int index, const std::string& key, T value) {
        if (containsKey(key)) return;
        store_->table[key] = std::move(value);
        if (getIndex(key) < 0) store_->order.insert(index, key);
    }
    void setValueByKey(const std::string& key, T value) { store_->table[key] = std::move(value); }
    /// Gives an entry another key, and another value if there is one.
    void updateValueByKey(const std::string& oldKey, const std::string& newKey, std::optional<T> newValue = {}) {
        if (holdsValue(oldKey)) rename(oldKey, newKey, std::move(newValue));
    }
    void updateValueByIndex(int index, const std::string& newKey, std::optional<T> newValue = {}) {
        if (index >= 0 && index < places()) rename(getKey(index), newKey, std::move(newValue));
    }
    /// Renames all entries: the one at position i gets the key prefix + i.
    void updateAllKey(const std::string& prefix) {
        std::vector<T> values = getArray();
        KeyOrder old = std::exchange(store_->order, {});
        for (const std::string& key : old) store_->table.erase(key);
        for (size_t i = 0; i < values.size(); ++i) {
            std::string key = prefix + toText(static_cast<int32_t>(i));
            store_->order.push(key);
            store_->table[key] = std::move(values[i]);
        }
    }

    /// Whether the key's value counts as true: not none, false, 0, not-a-number or "".
    bool containsKey(const std::string& key) const {
        auto found = store_->table.find(key);
        return found != store_->table.end() && hashMapDetail::isTrue(found->second);
    }
    bool holdsValue(const std::string& key) const {
        auto found = store_->table.find(key);
        return found != store_->table.end() && hashMapDetail::holds(found->second);
    }
    int getIndex(const std::string& key) const { return store_->order.indexOf(key); }
    std::string getKey(int index) const {
        return index >= 0 && index < places() ? store_->order[static_cast<size_t>(index)] : std::string();
    }
    T getValue(const std::string& key) const {
        auto found = store_->table.find(key);
        return found == store_->table.end() ? T{} : found->second;
    }
    T getValueAtIndex(int index) const { return index >= 0 && index < places() ? getValue(getKey(index)) : T{}; }

    void remove(const std::string& key) {
        if (!holdsValue(key)) return;
        store_->order.remove(key);
        store_->table.erase(key);
    }
    /// With `dispose` the map must not be used again.
    void removeAll(bool dispose = false) {
        store_->order = {};
        store_->replaced = false;
        store_->table.clear();
        store_->beyond = 0;
        if (dispose) store_ = {};
    }

    /// Orders the keys by a property of their values, ties by ascending `id`.
    void sort(std::string_view property, int sortFlag = ASC) {
        if (size() == 0) return;
        if (!has(getValueAtIndex(0), property)) throw Error("没有名为" + std::string(property) + "的属性,不能进行排序");
        std::vector<std::pair<Value, Value>> entries;
        for (const T& value : getArray())
            entries.emplace_back(hashMapDetail::property(value, property), hashMapDetail::property(value, "id"));
        store_->order.arrange(hashMapDetail::sorted(entries, sortFlag == ASC));
    }
    HashMap concat(const HashMap& other) const {
        HashMap joined;
        for (const std::string& key : keys()) joined.push(key, getValue(key));
        for (const std::string& key : other.keys()) joined.push(key, other.getValue(key));
        return joined;
    }

    /// The values in key order.
    std::vector<T> getArray() const {
        std::vector<T> values;
        for (const std::string& key : store_->order) values.push_back(getValue(key));
        return values;
    }
    KeyOrder keys() const { return store_->order; }
    /// All values with their keys, also those without a place, in no fixed order; a copy as well.
    std::vector<std::pair<std::string, T>> values() const { return {store_->table.begin(), store_->table.end()}; }
    /// The whole table; the order stays.
    void setValues(const std::vector<std::pair<std::string, T>>& values) {
        store_->table = {values.begin(), values.end()};
        store_->replaced = true;
    }
    int size() const { return places() + store_->beyond; }
    void setSize(int size) { store_->beyond = size - places(); } // the count alone

private:
    int places() const { return static_cast<int>(store_->order.size()); }
    static bool has(const T& value, std::string_view property) {
        if constexpr (std::is_same_v<T, Value>) {
            if (value.isRecord()) return value.has(property);
            return value.object() && value.object()->recordTable() && value.object()->recordTable()->find(property);
        } else if constexpr (requires { value.object(); }) {
            return value && value.object()->recordTable() && value.object()->recordTable()->find(property);
        } else {
            return false;
        }
    }
    void rename(const std::string& oldKey, const std::string& newKey, std::optional<T> newValue) {
        if (containsKey(newKey)) return;
        T value = newValue && hashMapDetail::holds(*newValue) ? std::move(*newValue) : getValue(oldKey);
        store_->table.erase(oldKey);
        store_->table[newKey] = std::move(value);
        store_->order.rename(oldKey, newKey);
    }

    Ref<Store> store_;
};
