#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"
#include "platform/data/Record.h"

namespace qm {

/// The rows of a row file (one object, whose members are the rows) as new objects of one class. A row stands under the
/// value of its member `orderKey`; where the class has none of that name, under its own key in the file. Throws on a
/// damaged file.
std::vector<std::pair<std::string, Ref<Object>>> readRows(ByteArray& file, const RecordTable& rowClass,
                                                          std::string_view orderKey);

/// Base of the tables that come as row files. Each is filled once a worker, before the tables that come as XML:
///
///     class VipLevelConfig : public BaseConfig<VipLevelConfig, VipLevelVO> {
///     public:
///         static constexpr std::string_view orderKey = "level";
///     };
///
/// `orderKey` "" keeps the keys of the file.
template <class Table, class Row>
class BaseConfig {
public:
    static Table& instance() { return perWorker<Table>(); }
    /// Adds the rows of a file; a damaged one throws and adds none.
    static void init(ByteArray& file) {
        for (auto& [key, row] : readRows(file, Row::describe(), Table::orderKey)) h().push(key, row.template as<Row>());
    }

    static Ref<Row> getVO(const std::string& key) { return h().getValue(key); } // none when there is no such row
    static Ref<Row> getVO(int32_t key) { return getVO(toText(key)); }
    static HashMap<Ref<Row>>& h() { return instance().h_; }

    // --- In the order of the file --------------------------------------------------------------------------------
    static std::vector<Ref<Row>> rows() { return h().getArray(); }
    static std::vector<Ref<Row>> rowsWith(int32_t Row::* member, int32_t value) {
        std::vector<Ref<Row>> found;
        for (const auto& row : rows())
            if ((*row).*member == value) found.push_back(row);
        return found;
    }
    static std::vector<int32_t> column(int32_t Row::* member) {
        std::vector<int32_t> values;
        for (const auto& row : rows()) values.push_back((*row).*member);
        return values;
    }

private:
    HashMap<Ref<Row>> h_;
};

/// The entries of a row's text, parted at commas when first asked for: a row does not change once its table is filled.
class RowEntries {
public:
    const List<std::string>& of(std::string_view text) const {
        if (entries_.none()) entries_ = List<std::string>::of(splitList(text, ","));
        return entries_;
    }

private:
    mutable List<std::string> entries_;
};

} // namespace qm
