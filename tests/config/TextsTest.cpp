/*
 * Checks text lookup with placeholders, word masking, random names and level tables, with expected
 * values worked out by hand. The tables are process-wide: a test fills one from an XML string or a
 * record, then calls static readers on it. Fill calls therefore come before the lookups, except
 * where the answer of an empty table is itself under test.
 */
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/ShieldConfig.h"
#include "constants/LanguageConstants.h"
#include "hub/PreLoader.h"
#include "platform/data/Xml.h"
#include "platform/services/Random.h"

#include <gtest/gtest.h>

using namespace qm;

TEST(LanManager, FillsMarksAndSlots) {
    LanManager& texts = LanManager::instance();
    texts.setText(Value::record({{"marks", "a#b#"}, {"slots", "{0}-{1}-{2} {x} {} \\n{10}"}, {"gone", nullptr}}));
    // One argument fills the first # and leaves the second; no argument removes the first. The
    // argument "null" keeps both marks, for callers that fill them later.
    EXPECT_EQ(texts.getText("marks", "1"), "a1b#");
    EXPECT_EQ(texts.getText("marks"), "ab#");
    EXPECT_EQ(texts.getText("marks", "null"), "a#b#");
    EXPECT_EQ(texts.getText("slots", "1"), "{0}-{1}-{2} {x} {} \\n{10}");
    // The value put into slot 1 is itself "{0}", and it must not be filled again with 3. A
    // backslash followed by n becomes a line break here, while getText leaves it.
    EXPECT_EQ(texts.getLang("slots", 3, "{0}"), "3-{0}-{2} {x} {} \n{10}");
    EXPECT_EQ(texts.getLang("slots"), "{0}-{1}-{2} {x} {} \n{10}");
    for (const char* missing : {"gone", "other"}) {
        EXPECT_EQ(texts.getText(missing), missing);
        EXPECT_EQ(texts.getLang(missing), "");
    }
}

TEST(LanManager, ActivityTextsComeOnTop) {
    Value language = Value::record({{"a", "1"}, {"b", "2"}});
    LanManager::instance().setText(language);
    LanManager::instance().appendText(Value::record({{"b", "3"}}));
    EXPECT_EQ(LanManager::instance().getText("a"), "1");
    EXPECT_EQ(LanManager::instance().getText("b"), "3");
    EXPECT_EQ(language["b"].toText(), "2"); // the logic worker gets it as it was
    // Setting replaces the whole table, so "a" is gone and its key comes back as the text.
    LanManager::instance().setText(Value::record({{"b", "4"}}));
    EXPECT_EQ(LanManager::instance().getText("a"), "a");
}

TEST(LanguageConstants, TextsExistInThreeLanguages) {
    EXPECT_EQ(LanguageConstants::getText("Wait"), "请稍候");
    PreLoader::s().LANGUAGE = "tw";
    EXPECT_EQ(LanguageConstants::getText("Wait"), "請稍候");
    PreLoader::s().LANGUAGE = "en";
    EXPECT_EQ(LanguageConstants::getText("Wait"), "Please wait");
    EXPECT_EQ(LanguageConstants::getText("wait"), "unknown");
}

TEST(ShieldConfig, MasksWordsAndStripsTags) {
    // Blanks inside an entry are dropped, so the first one is "badword". In "badwordbad" it has to
    // match before "bad": two masks of three stars result, not "***word***". The dot in "a.b" is
    // literal, so "axb" stays.
    ShieldConfig::fill(Xml::parse("<r> bad word,\nbad,, a.b\t,c*</r>"));
    ShieldConfig::fill2(Xml::parse("<r>other</r>"));
    std::pair<const char*, const char*> cases[] = {
        {"bad and bad", "*** and ***"},
        {"badwordbad", "******"},
        {"axb a.b", "axb ***"},
        {"1<b>2</b>3\n<4\n5>", "13\n<4\n5>"},
        {"x<y>\u2028<z>w", "x\u2028w"},
        {"ba<i>d", "***"}, // a tag typed inside a word hides nothing
        {"> <", "> <"},
    };
    for (auto [typed, clean] : cases) EXPECT_EQ(ShieldConfig::replace(typed), clean) << typed;
    EXPECT_EQ(ShieldConfig::replace2("bad <i> other"), "bad  ***");
    EXPECT_FALSE(ShieldConfig::isValidity("so bad"));
    EXPECT_TRUE(ShieldConfig::isValidity("other b a d"));
}

TEST(RandomNameConfig, FamilyNameAndGivenName) {
    EXPECT_EQ(RandomNameConfig::getName(), "");
    RandomNameConfig::fill(Xml::parse("<r><family>F0, F1</family><maleName1>m0,,m2</maleName1><maleName2>n0</maleName2>"
                                      "<femaleName1>f0</femaleName1><femaleName2>g0,g1</femaleName2></r>"));
    // Drawn: which of the sexes, which of its lists, the given name, the family name.
    Random::script({0.5, 0.49, 0.5, 0.99});
    // 0.5 picks female and 0.49 her second list; 0.5 of two names gives g1, 0.99 of two families
    // F1.
    EXPECT_EQ(RandomNameConfig::getName(), "F1g1");
    Random::script({0.49, 0.5, 0.4, 0.0});
    // 0.4 of three entries is index 1, the empty one between the commas, which keeps its place.
    EXPECT_EQ(RandomNameConfig::getName(), "F0");
    Random::script({0.99, 0.5});
    EXPECT_EQ(RandomNameConfig::getMaleName1(), "F1m2");
}

TEST(LevelConfig, LevelsAndRanks) {
    EXPECT_EQ(LevelInfo::getLevelFromExp(50), 1);
    LevelConfig::fill(Xml::parse("<r><l key='2' lExp='300'/><l key='10' lExp='900'/><l key='0' lExp='0'/>"
                                 "<l key='1' lExp='100'/></r>"));
    // Reaching a level's lExp moves on to the next level present: 300 ends level 2 and gives 10.
    // Results stay between 1 and the highest level.
    for (auto [exp, level] : {std::pair{-1, 1}, {0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 10}, {900, 10}, {5000, 10}})
        EXPECT_EQ(LevelInfo::getLevelFromExp(exp), level) << exp;
    EXPECT_EQ(LevelConfig::upExp(1), 100);
    EXPECT_EQ(LevelConfig::upExp(7), 0);
    for (auto [level, rank] :
         {std::pair{0, ""}, {1, "r_lb"}, {2, "r_lb"}, {9, "r_b0"}, {10, "r_xs"}, {99, "r_shj"}, {150, "r_ys"}})
        EXPECT_EQ(LevelInfo::getRank(level), rank) << level;
}
