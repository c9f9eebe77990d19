/*
 * Checks how objects are found and changed in a display tree, and how record properties are
 * described and read by dotted path. Both tests build small trees from skin texts, where
 * indentation makes the nesting, so the expected results follow from position alone.
 */
#include "tests/uikit/Kit.h"
#include "uikit/utils/ReflectUtil.h"
#include "uikit/utils/SearchUtil.h"
#include "zgamenet/logicServerData/BattleStart.h"

namespace qm {
namespace {

TEST_F(Kit, SearchesGoDownByLevelsAndUpToTheNearest) {
    const auto root = skin("100x100\n  left box *x*\n    deep box *x*\n      txtName text *x*\n  txtName text *x*");
    stage->add(root);
    const auto top = root->child("txtName"), deep = root->child("left.deep"), below = root->child("left.deep.txtName");
    using Search = SearchUtil;
    // The nested txtName comes earlier in depth-first order, yet the shallower one must win, since
    // levels are searched one after another.
    EXPECT_EQ(Search::findChildByClass<TextField>(root), top);
    EXPECT_EQ(Search::findChildByProperty(root, &DisplayObject::name, "deep"), deep);
    // The last argument limits the depth: deep lies two levels below root, so one level misses it.
    EXPECT_FALSE(Search::findChildByProperty(root, &DisplayObject::name, "deep", 1));
    EXPECT_EQ(Search::findParentByClass<Stage>(below), stage);
    EXPECT_EQ(Search::findParentByProperty(below, &DisplayObject::name, "left"), root->child("left"));
    // An upward search starts at the parent, so an object never finds itself.
    EXPECT_FALSE(Search::findParentByProperty(below, &DisplayObject::name, "txtName"));

    Search::setPropertyByChild(root->child("left"), &DisplayObject::setAlpha, 0.5);
    Search::setPropertyByParent(deep, &DisplayObject::pointer, false);
    EXPECT_EQ(below->alpha() + top->alpha(), 1.5);
    EXPECT_TRUE(deep->pointer && top->pointer && !root->pointer && !stage->pointer);
}

TEST_F(Kit, PropertiesAreReadByPath) {
    const auto battle = make<LdBgnRe>();
    battle->ri = make<BtlIf>();
    battle->ri->mId = 7;
    const RecordTable& type = *ReflectUtil::getClass(*battle);
    EXPECT_THAT(ReflectUtil::getPropertyList(type), testing::Contains("brs"));
    EXPECT_EQ(ReflectUtil::getPropertyTypeList(type).at("len")->kind, FieldKind::int32);
    EXPECT_EQ(ReflectUtil::getTypeByProperty(type, "nothing"), nullptr);
    EXPECT_EQ(ReflectUtil::getQName(*battle), "LdBgnRe");

    const Value all = Value::record({{"battles", Value::list({Value(battle)})}});
    EXPECT_EQ(ReflectUtil::eval(all, "battles.0.ri.mId"), 7);
    // The list holds one battle, so index 1 yields an empty value and the remaining path does not
    // fail.
    EXPECT_TRUE(ReflectUtil::eval(all, "battles.1.ri.mId").none());
    const auto box = skin("10x10\n  - box *x*\n  last box *x*");
    EXPECT_EQ(ReflectUtil::eval(box, "1").as<DisplayObject>()->name, "last");
}

} // namespace
} // namespace qm
