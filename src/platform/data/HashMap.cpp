/*
 * Compares and sorts map entries, and keeps the key order that maps share with their snapshots.
 * Sorting yields former positions, which `arrange` turns into a new order.
 */
#include "platform/data/HashMap.h"

#include <numeric>

int hashMapDetail::compare(const Value& a, const Value& b) {
    if (a.isText() && b.isText()) {
        std::string x = a.toText(), y = b.toText();
        return x == y ? 0 : utf16Less(x, y) ? -1 : 1;
    }
    // Not-a-number fails both tests and so counts as equal.
    double x = a.toNumber(), y = b.toNumber();
    return x < y ? -1 : x > y ? 1 : 0;
}

std::vector<size_t> hashMapDetail::sorted(const std::vector<std::pair<Value, Value>>& entries, bool ascending) {
    std::vector<size_t> order(entries.size());
    std::iota(order.begin(), order.end(), size_t{0});
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) {
        if (int first = compare(entries[a].first, entries[b].first)) return ascending ? first < 0 : first > 0;
        return compare(entries[a].second, entries[b].second) < 0;
    });
    return order;
}

std::vector<std::string>& KeyOrder::edit() {
    if (!keys_) keys_ = std::make_shared<std::vector<std::string>>();
    else if (keys_.use_count() > 1) keys_ = std::make_shared<std::vector<std::string>>(*keys_);
    return *keys_;
}
int KeyOrder::indexOf(std::string_view key) const {
    auto* found = std::find(begin(), end(), key);
    return found == end() ? -1 : static_cast<int>(found - begin());
}
void KeyOrder::insert(int index, const std::string& key) {
    auto& keys = edit();
    keys.insert(keys.begin() + std::clamp(index, 0, static_cast<int>(keys.size())), key);
}
void KeyOrder::rename(const std::string& oldKey, const std::string& newKey) {
    int place = indexOf(oldKey);
    if (place < 0 || oldKey == newKey) return;
    // Looked up before the overwrite, when the new key can't yet stand twice. Renaming c to a in
    // a, b, c gives a, b, a, then b, a.
    int former = indexOf(newKey);
    auto& keys = edit();
    keys[static_cast<size_t>(place)] = newKey;
    if (former >= 0) keys.erase(keys.begin() + former);
}
// Places 2, 0, 1 turn a, b, c into c, a, b.
void KeyOrder::arrange(const std::vector<size_t>& places) {
    auto keys = std::make_shared<std::vector<std::string>>();
    for (size_t place : places) keys->push_back((*this)[place]);
    keys_ = std::move(keys);
}
