#pragma once
#include "platform/core/List.h"
#include "uikit/display/list/ItemRender.h"

namespace qm {

class BattleResultVo;

/// The players of one side in a battle's result, those with the most kills first.
class ResultListView : public BaseSprite {
public:
    explicit ResultListView(int32_t modeId);
    void showInfo(const List<Ref<BattleResultVo>>& results);

private:
    bool shared_; // whether both sides have the same background
};

/// One player's row, or an empty one.
class ResultItem : public ItemRender {
public:
    ResultItem(const Value& itemData, const Value& parentInfo, double width, double height, int index);
    Ref<BattleResultVo> resultVo() const;

private:
    void showBackground(const BattleResultVo& row);
    void showTexts(const BattleResultVo& row);
};

} // namespace qm
