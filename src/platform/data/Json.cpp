/*
 * Turns JSON text into `Value` trees and back by way of the nlohmann library. Reading uses the
 * library's events: each value goes into the innermost open list or record, and a stack of open
 * levels takes the place of recursion. Writing builds a whole document by recursion and then
 * prints it. Both directions limit the nesting, and broken input ends in an exception, not in a
 * partial result.
 */
#include "platform/data/Json.h"

#include "platform/core/Text.h"
#include "platform/data/Record.h"

#include <cmath>
#include <nlohmann/json.hpp>

using Document = nlohmann::ordered_json;

namespace {

constexpr size_t deepest = 256;

/// Takes the parser's events, so that no second tree is built.
class Reader : public nlohmann::json_sax<Document> {
public:
    Value result;

    bool null() override { return add({}); }
    bool boolean(bool flag) override { return add(flag); }
    bool number_integer(int64_t number) override { return add(number); }
    bool number_unsigned(uint64_t number) override {
        // Integers above INT64_MAX don't fit a signed one, so they become doubles:
        // 18446744073709551615 turns into 18446744073709551616.0.
        return number > INT64_MAX ? add(static_cast<double>(number)) : add(number);
    }
    bool number_float(double number, const std::string&) override { return add(number); }
    bool string(std::string& text) override { return add(std::move(text)); }
    bool binary(Document::binary_t&) override { return false; }

    bool start_object(size_t) override { return enter(Value::record()); }
    bool key(std::string& name) override {
        open_.back().key = std::move(name);
        return true;
    }
    bool end_object() override { return leave(); }
    bool start_array(size_t) override { return enter(Value::list()); }
    bool end_array() override { return leave(); }
    bool parse_error(size_t place, const std::string&, const nlohmann::detail::exception&) override {
        throw FormatError("JSON: broken at byte " + toText(uint64_t{place}));
    }

private:
    struct Level {
        Value value;
        std::string key;
    };
    bool add(Value value) {
        if (open_.empty()) result = std::move(value);
        else if (open_.back().value.isList()) open_.back().value.push(std::move(value));
        else open_.back().value.set(open_.back().key, std::move(value));
        return true;
    }
    bool enter(Value value) {
        if (open_.size() >= deepest) throw FormatError("JSON: too deep");
        // The value joins its parent while still empty. The copy on the stack must share its
        // contents with the parent's, or what is added later would be lost. This is also why
        // `leave` has nothing to do but pop.
        add(value);
        open_.push_back({std::move(value), {}});
        return true;
    }
    bool leave() {
        open_.pop_back();
        return true;
    }
    std::vector<Level> open_;
};

Document toDocument(const Value& value, size_t depth = 0) {
    // This also ends the walk through a value that contains itself.
    if (depth > deepest) throw ArgumentError("JSON: too deep");
    switch (value.kind()) {
    case Value::Kind::none: return nullptr;
    case Value::Kind::flag: return value.isTrue();
    case Value::Kind::integer: return value.toInt64();
    case Value::Kind::text: return value.toText();
    case Value::Kind::real: {
        double number = value.toNumber();
        // Whole numbers below 2^53 in size are written without a fraction, 3.0 as 3. Not-a-number
        // fails the first test and infinity the second, so both stay doubles, which the library
        // prints as null.
        bool whole = std::trunc(number) == number && std::fabs(number) < 9007199254740992.0;
        return whole ? Document(toInt64(number)) : Document(number);
    }
    case Value::Kind::list: {
        Document list = Document::array();
        for (const Value& item : value.items().items()) list.push_back(toDocument(item, depth + 1));
        return list;
    }
    case Value::Kind::record: {
        Document record = Document::object();
        // The library keeps ordered members in a vector; appending to it directly avoids the
        // search through earlier names that a keyed insert makes.
        auto& members = record.get_ref<Document::object_t&>();
        for (auto& [key, member] : value.members()) members.emplace_back(key, toDocument(member, depth + 1));
        return record;
    }
    case Value::Kind::object:
        if (value.object()->recordTable()) return toDocument(toRecord(*value.object()), depth);
        break;
    case Value::Kind::bytes: break;
    }
    throw ArgumentError("JSON: a " + value.typeName() + " can't be written");
}

} // namespace

Value json::parse(std::string_view text) {
    Reader reader;
    Document::sax_parse(validUtf8(text), &reader);
    return reader.result;
}

std::string json::write(const Value& value, int indent) {
    // Invalid UTF-8 becomes the replacement character, where the library's default is to throw.
    return toDocument(value).dump(indent, ' ', false, Document::error_handler_t::replace);
}
