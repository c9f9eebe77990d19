#pragma once
#include "platform/core/List.h"
#include "uikit/display/base/BaseSprite.h"

class Clip;

namespace qm {

class BattleResultVo;
class PicContainer;
class TPanel;
class VButton;
struct Rwd;

/// The boxes that a won survival battle earned: the player may open one of five free of charge, and one of five special
/// ones for gold.
class SurvivalBoxView : public BaseSprite {
public:
    static constexpr const char* CLOSE = "CLOSE";
    explicit SurvivalBoxView(const Ref<BattleResultVo>& result);

    /// Opens all boxes of the row, with what they held.
    void playNormal(const List<Ref<Rwd>>& values) { play(normal_, values); }
    void playSpecial(const List<Ref<Rwd>>& values) { play(special_, values); }
    void dispose() override;

private:
    struct Box {
        Ref<Clip> clip;
        Ref<PicContainer> picture; // null until the box opens
        bool placed = false;
    };
    struct Row {
        std::vector<Box> boxes;
        List<Ref<Rwd>> rewards;
        int32_t chosen = -1;
        bool playing = false;
    };

    void addTitles(const BattleResultVo& result);
    void addRow(Row& row, const std::string& symbol, double y, const char* event);
    void choose(Row& row, int32_t index, const char* event);
    void play(Row& row, const List<Ref<Rwd>>& rewards);
    void onFrame();
    void step(Row& row);
    void place(const Row& row, size_t index);
    void addCloseButton();
    void onClose();

    Ref<TPanel> panel_;
    Ref<VButton> close_;
    Row normal_, special_;
    int32_t type_;
};

} // namespace qm
