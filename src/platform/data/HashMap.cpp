#include "platform/data/HashMap.h"

#include <numeric>

int hashMapDetail::compare(const Value& a, const Value& b) {
    if (a.isText() && b.isText()) {
        std::string x = a.toText(), y = b.toText();
        return x == y ? 0 : utf16Less(x, y) ? -1 : 1;
    }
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
