/*
 * Decodes a row file and makes its members into keyed objects of a class known only through its
 * record table.
 */
#include "config/BaseConfig.h"

#include "platform/data/ObjectCodec.h"

namespace qm {

std::vector<std::pair<std::string, Ref<Object>>> readRows(ByteArray& file, const RecordTable& rowClass,
                                                          std::string_view orderKey) {
    Value table = decodeObject(file);
    const Field* order = rowClass.find(orderKey);
    std::vector<std::pair<std::string, Ref<Object>>> rows;
    for (const auto& [fileKey, members] : table.members()) {
        Ref<Object> row = rowClass.make();
        // The members must be filled before the next line, which may read the key from them.
        fill(*row, members);
        rows.emplace_back(order ? order->get(*row).toText() : fileKey, row);
    }
    return rows;
}

} // namespace qm
