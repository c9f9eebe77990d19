#pragma once
#include "platform/core/Ref.h"

#include <algorithm>
#include <initializer_list>
#include <vector>

/// A shared list: copies are handles to the same elements, and compare by identity. A fresh `List` is none, which
/// differs from an empty one (`List<T>::of()`). Purely local lists are plain vectors.
template <class T>
class List {
    struct Items : Object {
        std::vector<T> v;
    };

public:
    using value_type = T;
    using reference = typename std::vector<T>::reference;

    List() = default;
    List(std::initializer_list<T> items) : items_(make<Items>()) { items_->v = items; }
    static List of(std::vector<T> items = {}) {
        List list;
        list.items_ = make<Items>();
        list.items_->v = std::move(items);
        return list;
    }

    bool none() const { return !items_; }
    int size() const { return items_ ? static_cast<int>(items_->v.size()) : 0; }
    bool empty() const { return size() == 0; }

    /// Past the end: a `RangeError` from `at`, `T{}` from `get`.
    reference at(int index) const {
        if (index < 0 || index >= size()) throw RangeError("list index out of range");
        return items_->v[static_cast<size_t>(index)];
    }
    T get(int index) const { return index < 0 || index >= size() ? T{} : T(items_->v[static_cast<size_t>(index)]); }

    /// Changing a list that is none makes it a list.
    void push(T item) { edit().push_back(std::move(item)); }
    void insert(int index, T item) {
        auto& v = edit();
        v.insert(v.begin() + std::clamp(index, 0, size()), std::move(item));
    }
    /// Sets an element; a list that is too short grows with `T{}`.
    void set(int index, T item) {
        if (index < 0) throw RangeError("list index out of range");
        if (index >= size()) edit().resize(static_cast<size_t>(index) + 1);
        items_->v[static_cast<size_t>(index)] = std::move(item);
    }
    /// Takes an element out and gives it back.
    T removeAt(int index) {
        T item = at(index);
        items_->v.erase(items_->v.begin() + index);
        return item;
    }
    bool remove(const T& item) {
        int index = indexOf(item);
        if (index >= 0) removeAt(index);
        return index >= 0;
    }
    int indexOf(const T& item) const {
        if (!items_) return -1;
        auto found = std::find(items_->v.begin(), items_->v.end(), item);
        return found == items_->v.end() ? -1 : static_cast<int>(found - items_->v.begin());
    }
    bool contains(const T& item) const { return indexOf(item) >= 0; }
    void clear() {
        if (items_) items_->v.clear();
    }
    /// Another list with the same elements; none stays none.
    List clone() const { return items_ ? of(items_->v) : List(); }

    /// A snapshot, for walks during which the list may change: `for (auto& x : list.items())`.
    std::vector<T> items() const { return items_ ? items_->v : std::vector<T>(); }
    template <class F>
    void each(F&& f) const {
        for (auto&& item : items()) f(item);
    }
    template <class Less>
    void sort(Less less) {
        if (items_) std::stable_sort(items_->v.begin(), items_->v.end(), less);
    }

    bool operator==(const List& other) const { return items_ == other.items_; }
    /// The same for all handles to one list.
    const void* identity() const { return items_.get(); }

private:
    std::vector<T>& edit() {
        if (!items_) items_ = make<Items>();
        return items_->v;
    }
    Ref<Items> items_;
};
