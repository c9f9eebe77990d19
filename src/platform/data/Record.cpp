#include "platform/data/HashMap.h"
#include "platform/data/Record.h"

const RecordTable& Record::describe() {
    static constexpr RecordTable table{"Record", &typeid(Record), {}, {}, nullptr};
    return table;
}
const RecordTable& OpenRecord::describe() {
    static constexpr RecordTable table{"OpenRecord", &typeid(OpenRecord), {}, {}, nullptr};
    return table;
}
