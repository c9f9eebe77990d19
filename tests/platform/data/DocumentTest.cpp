/*
 * Checks reading and writing of XML and JSON, and the refusal of broken or too deeply nested text.
 * Parsed XML is used through nodes that stay valid by themselves, and a missing node answers every
 * question with something empty, so calls can be chained without checks. JSON goes through Value
 * in both directions and keeps the order of its members.
 */
#include "platform/data/Json.h"
#include "platform/data/Xml.h"

#include "Samples.h"

#include <gmock/gmock.h>

#include <limits>
#include <thread>

using testing::ElementsAre;
using testing::Pair;

namespace {

TEST(Xml, ReadsNodes) {
    Xml kept;
    {
        Xml root =
            Xml::parse("\xEF\xBB\xBF<?xml version='1.0'?><!DOCTYPE r [<!ENTITY e SYSTEM 'file:///etc/passwd'>]>\n"
                       "<r b='2' a='&lt;&#20013;'> one <i>two</i><!-- no --> <j/><i x=''><![CDATA[<3>]]></i>&e;</r>");
        // The byte order mark, declaration and document type leave no trace, and the declared
        // entity is not looked up: "&e;" stays as written. Text made of spaces alone, as before
        // <j/>, is dropped from text().
        EXPECT_EQ(root.name(), "r");
        EXPECT_THAT(root.attributes(), ElementsAre(Pair("b", "2"), Pair("a", "<中")));
        EXPECT_EQ(root.text(), " one two<3>&e;");
        EXPECT_EQ(root.children().size(), 3u);
        EXPECT_EQ(root.children("i").size(), 2u);
        EXPECT_TRUE(root.children("i")[1].hasAttr("x") && !root.child("i").hasAttr("x"));
        kept = root.child("i");
    }
    // The root is gone and the thread is another one, so the kept node must hold whatever it needs
    // from the document.
    std::thread([&] { EXPECT_EQ(kept.toText(), "<i>two</i>"); }).join();
    Xml absent = kept.child("none").child("deeper");
    EXPECT_FALSE(absent.exists());
    EXPECT_EQ(absent.text() + absent.attr("x") + std::string(absent.name()) + absent.toText(), "");
    EXPECT_TRUE(absent.children().empty() && absent.attributes().empty() && absent.toValue().none());
    EXPECT_EQ(Xml::fromValue(kept.toValue()).text(), "two");
}

TEST(Xml, RefusesBrokenText) {
    // A parser that calls itself for each level could run out of stack here; the depth has to end
    // in a FormatError.
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<a>";
    for (int i = 0; i < 100000; ++i) deep += "</a>";
    for (const std::string& text : {std::string(), std::string("text"), std::string("<a>"), std::string("<a></b>"),
                                    std::string("<a/><b/>"), std::string("<a b=c/>"), deep})
        EXPECT_THROW(Xml::parse(text), FormatError) << text.substr(0, 20);
    // A reference to half a pair and an invalid byte are replaced, not refused, unlike broken
    // markup.
    EXPECT_EQ(Xml::parse("<a b='&#xD800;'>\xFF</a>").toText(), "<a b=\"\uFFFD\">\uFFFD</a>");
}

TEST(Json, BothWays) {
    // Written without spaces and in the writer's own form, so that parsing and writing must return
    // the identical text.
    const char* text = R"({"z":1,"a":[-2,0.5,true,null,"中\n\"",{}],"big":1234567890123,"":[]})";
    Value value = json::parse(text);
    EXPECT_THAT(value.keys(), ElementsAre("z", "a", "big", ""));
    EXPECT_EQ(value["a"][1], 0.5);
    EXPECT_EQ(json::write(value), text);
    // Of two members with one name the later wins.
    EXPECT_EQ(json::parse("{\"a\":1,\"a\":2}")["a"], 2);
    EXPECT_EQ(json::parse(" \"\\ud83d\\ude00\" "), "😀");
    auto weapon = make<Weapon>();
    weapon->id = 3;
    // An object is written by its members, a whole double without a fraction, and NaN as null
    // because JSON has no such number.
    EXPECT_EQ(json::write(Value::list({weapon, 5.0, std::numeric_limits<double>::quiet_NaN(), "\xFF"})),
              "[{\"id\":3,\"name\":\"\"},5,null,\"\uFFFD\"]");
}

TEST(Json, RefusesBrokenText) {
    for (const std::string& text : {std::string(), std::string("{"), std::string("[1,]"), std::string("1 2"),
                                    std::string("{a:1}"), std::string("\"\\ud83d\""), std::string(100000, '[')})
        EXPECT_THROW(json::parse(text), FormatError) << text.substr(0, 20);
    Value deep;
    // Built by hand, not parsed, so the writer needs a limit of its own; it blames its argument
    // where the parser blames the text.
    for (int i = 0; i < 1000; ++i) deep = Value::list({deep});
    EXPECT_THROW(json::write(deep), ArgumentError);
}

} // namespace
