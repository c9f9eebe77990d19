#pragma once
#include "platform/data/ObjectCodec.h"

using Rows = std::initializer_list<std::pair<std::string_view, Value>>;

/// A row file with these rows, as the resource server has it.
inline Ref<ByteArray> rowFile(Rows rows) {
    Ref<ByteArray> file = encodeObject(Value::record(rows));
    file->setPosition(0);
    return file;
}
template <class Table>
void fillTable(Rows rows) {
    Table::init(*rowFile(rows));
}
inline Value row(Rows members) { return Value::record(members); }
