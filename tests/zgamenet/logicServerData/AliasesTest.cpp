/*
 * Sends every message of the agreed list through the object codec and compares what comes back,
 * field by field. Samples are built from each class's record table, so a field added there is
 * covered without a change here. Two more tests look at fields a class does not declare and at
 * fields left unset.
 */
#include "platform/data/ObjectCodec.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/LoginParams.h"
#include "zgamenet/logicServerData/MessageAliases.h"

#include <gtest/gtest.h>

#include <fstream>
#include <set>

using namespace qm;

namespace {

void fillSamples(Object& object, int& seed);

/// A value that differs from every other one and from the initial one.
Value sample(const FieldType& type, int& seed) {
    // The seed moves on before each value, nested ones included, so numbers and texts do not
    // repeat within a message; flags are simply true.
    ++seed;
    switch (type.kind) {
    case FieldKind::flag: return true;
    case FieldKind::real: return seed + 0.5;
    case FieldKind::text:
    case FieldKind::optionalText:
    case FieldKind::secret: return "text " + toText(seed);
    case FieldKind::bytes: return make<ByteArray>("bytes " + toText(seed));
    case FieldKind::list: return Value::list({sample(*type.element, seed), sample(*type.element, seed)});
    case FieldKind::object: {
        // This goes down through all nested classes, so a class that contained itself would never
        // come to an end.
        Ref<Object> nested = type.make();
        fillSamples(*nested, seed);
        return nested;
    }
    default: return seed;
    }
}
void fillSamples(Object& object, int& seed) {
    object.recordTable()->each([&](const Field& field) { field.set(object, sample(*field.type, seed)); });
}

/// All that a message holds, secrets and bytes included.
std::string contentOf(const Value& value) {
    if (value.bytes()) return value.bytes()->toString();
    std::string text;
    if (Ref<Object> object = value.object()) {
        // The class name is part of the text, so equal fields in another class still count as a
        // difference.
        text += object->recordTable()->name;
        object->recordTable()->each([&](const Field& field) {
            (text += ' ') += field.name;
            text += '=' + contentOf(field.get(*object));
        });
    } else if (value.isList()) {
        for (int i = 0; i < value.size(); ++i) text += '[' + contentOf(value.at(i)) + ']';
    } else {
        text = value.toText();
    }
    return text;
}

Value travel(const Value& value) {
    Ref<ByteArray> bytes = encodeObject(value);
    // Writing leaves the position at the end; reading has to start from the front.
    bytes->setPosition(0);
    return decodeObject(*bytes);
}

} // namespace

// The names are the server's: the list beside this test is the agreement.
TEST(MessageAliases, EveryMessageTravelsUnderItsNameWithAllFields) {
    registerAliases();
    // The path is relative, so the test must run from the directory that holds tests. An
    // unreadable file leaves the loop empty and shows up in the count below.
    std::ifstream agreed("tests/zgamenet/logicServerData/aliases.txt");
    std::string alias, name;
    std::set<std::string> names;
    int count = 0;
    while (agreed >> alias >> name) {
        SCOPED_TRACE(alias);
        ++count;
        names.insert(name);
        const RecordTable* table = aliases().classOf(alias);
        ASSERT_TRUE(table);
        EXPECT_EQ(table->name, name);

        Ref<Object> message = table->make();
        int seed = 0;
        fillSamples(*message, seed);
        std::string content = contentOf(message);

        // The same fields also go out as a plain record that merely carries the alias, and must
        // arrive as the real class.
        Value typed = toRecord(*message);
        typed.setTypeName(alias);
        for (const Value& read : {travel(message), travel(typed)}) {
            const Ref<Object> object = read.object();
            ASSERT_TRUE(object);
            EXPECT_EQ(object->recordTable(), table);
            EXPECT_EQ(contentOf(read), content);
        }
    }
    EXPECT_EQ(count, 518);
    // Fewer names than aliases: some classes are reached under more than one alias.
    EXPECT_EQ(names.size(), 513u);
}

TEST(MessageAliases, OperatorsActivitiesKeepFieldsOfAllKinds) {
    registerAliases();
    Value sent = Value::record({{"id", 3}, {"bonus", 7}});
    // bonus is not declared in the class, so it must end up in undeclared instead of being
    // dropped.
    sent.setTypeName("qm.net.GMKA");
    auto activity = travel(sent).as<GMAt>();
    ASSERT_TRUE(activity);
    EXPECT_EQ(activity->id, 3);
    EXPECT_EQ(activity->undeclared["bonus"].toInt32(), 7);
}

TEST(LoginParams, WhatAnEditionLeavesOutTravelsAsAbsent) {
    registerAliases();
    auto sent = make<LoginParamsPlatform>();
    sent->p = "lumiq";
    const auto read = travel(sent).as<LoginParamsPlatform>();
    EXPECT_EQ(read->p, "lumiq");
    EXPECT_FALSE(read->s);
    EXPECT_FALSE(read->sn);
}
