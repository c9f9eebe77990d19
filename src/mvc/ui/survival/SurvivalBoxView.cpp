/*
 * Shows two rows of boxes, reports which one the player picks, and plays their opening once the
 * rewards are known. `choose` sends an event; the answer comes back through `playNormal` or
 * `playSpecial`, and `play` prepares the pictures. From then on `onFrame` advances the rows until
 * their clips have ended. Each row keeps its own choice, rewards and state, so the two can open
 * independently, even at the same time.
 */
#include "mvc/ui/survival/SurvivalBoxView.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/events/SurvivalEvent.h"
#include "mvc/ui/common/components/Panels.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/component/PicContainer.h"
#include "uikit/display/button/VButton.h"
#include "uikit/display/label/VLabel.h"
#include "zgamenet/logicServerData/Survival.h"

namespace qm {

namespace {

constexpr double WIDTH = 724, HEIGHT = 522;
// Both the number of boxes in a row and the highest box type, so `kinds` needs exactly this many
// entries.
constexpr int32_t BOXES = 5;
constexpr double PICTURE_WIDTH = 114.5, PICTURE_HEIGHT = 112.75;
constexpr Rect GROUND{42, 100, 640, 320}; // area of both rows
constexpr double FIRST_ROW = 108, SECOND_ROW = 272;

struct Kind {
    const char *name, *symbol;
};
constexpr Kind kinds[] = {{"shengcun_qtbox", "ui.sc.box.bronze"},
                          {"shengcun_bybox", "ui.sc.box.silver"},
                          {"shengcun_hjbox", "ui.sc.box.gold"},
                          {"shengcun_bjbox", "ui.sc.box.platina"},
                          {"shengcun_zsbox", "ui.sc.box.diamond"}};
// Types count from 1: type 1 gives `kinds[0]` and type 5 gives `kinds[4]`. Others, such as 0 or 6,
// give null, which callers must expect.
const Kind* kindOf(int32_t type) { return type >= 1 && type <= BOXES ? &kinds[type - 1] : nullptr; }

Ref<PicContainer> pictureOf(const Rwd& reward) {
    const auto ground = make<Sprite>();
    // The transparent rectangle gives the container the size of a box, to which the picture is
    // then fitted.
    ground->graphics().fill(0, 0);
    ground->graphics().rect({0, 0, PICTURE_WIDTH, PICTURE_HEIGHT});
    const auto picture = make<PicContainer>(ground);
    picture->fitToBg = picture->keepScale = true;
    // Goods that aren't configured leave the container empty, but it is returned all the same, so
    // the box is still treated as filled.
    if (const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(reward.id))
        picture->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    return picture;
}

} // namespace

// --- Building ----------------------------------------------------------------------------------------------------

SurvivalBoxView::SurvivalBoxView(const Ref<BattleResultVo>& result)
    : panel_(make<TPanel>(WIDTH, HEIGHT)), type_(result->boxType) {
    add(panel_);
    const Ref<DisplayObject> ground = uiPicture("ui.common.ContentBg"), boxes = uiPicture("ui.sc.box.bg");
    ground->setWidth(687);
    ground->setHeight(394);
    ground->setPosition((WIDTH - 687) / 2, 60);
    boxes->setPosition(GROUND.x, GROUND.y);
    panel_->addChild(ground);
    panel_->addChild(boxes);
    addTitles(*result);
    const Kind* kind = kindOf(type_);
    // A type out of range still gets a row, with the look of the first kind; only its name is
    // missing from the title.
    addRow(normal_, kind ? kind->symbol : kinds[0].symbol, FIRST_ROW, SurvivalEvent::NORMAL_SELECT);
    addRow(special_, "ui.sc.box.special", SECOND_ROW, SurvivalEvent::SPAECIAL_SELECT);
    addCloseButton();
}

void SurvivalBoxView::addTitles(const BattleResultVo& result) {
    const Kind* kind = kindOf(type_);
    const auto line = [this](const std::string& words, uint32_t colour, double y) {
        const auto label = make<VLabel>(0, 0, 14, colour, words);
        // Aligns the line with the right edge of the ground, at 42 + 640 = 682: a label 200 wide
        // starts at 482.
        label->setPosition(GROUND.x + GROUND.width - label->width(), y);
        panel_->addChild(label);
    };
    line(text("shengcun_btlbox1", toText(result.score)) + text("shengcun_btlbox2", kind ? text(kind->name) : ""),
         0xF4F4F3, 74);
    line(text("shengcun_boxaddinfo"), 0x81FEE5, 249);
}

void SurvivalBoxView::addRow(Row& row, const std::string& symbol, double y, const char* event) {
    // Centres the row, with gaps of 1 between boxes: 640 - 5 * 114.5 - 4 leaves 63.5, half of
    // which is 31.75, so the first box starts at 42 + 31.75 = 73.75 and the next at 189.25.
    double x = GROUND.x + (GROUND.width - BOXES * PICTURE_WIDTH - (BOXES - 1)) / 2;
    for (int32_t i = 0; i < BOXES; ++i) {
        const Ref<Clip> clip =
            LoadManager::getObject("ui", symbol, std::string(AssetsConstants::RES_UI_KEY)).as<Clip>();
        // Without the symbol the row stays short or empty, which is why later loops go by the size
        // of `row.boxes` and not by `BOXES`.
        if (!clip) return;
        clip->name = std::string(event == SurvivalEvent::NORMAL_SELECT ? "normal" : "special") + toText(i);
        clip->show(1);
        clip->setPosition(x, y);
        // `row` is captured by reference, so it must be a member of the view, as `normal_` and
        // `special_` are, and not a local variable.
        clip->addEventListener("click", guarded(this, [this, &row, i, event] { choose(row, i, event); }));
        panel_->addChild(clip);
        row.boxes.push_back({clip, {}, false});
        x += PICTURE_WIDTH + 1;
    }
}

void SurvivalBoxView::addCloseButton() {
    close_ = make<VButton>(uiPicture("ui.common.closeTextNormal"), uiPicture("ui.common.closeTextHover"),
                           uiPicture("ui.common.closeTextDown"));
    close_->name = "btnClose";
    close_->setPosition((WIDTH - close_->width()) / 2, HEIGHT - close_->height() - 18);
    close_->addEventListener(VButton::CLICK, bind(this, &SurvivalBoxView::onClose));
    panel_->addChild(close_);
}

void SurvivalBoxView::onClose() {
    // Removed first, so that a second click can't send "CLOSE" again.
    close_->removeEventListener(VButton::CLICK, bind(this, &SurvivalBoxView::onClose));
    dispatchEvent(make<Event>(CLOSE));
}

// --- Opening -----------------------------------------------------------------------------------------------------

/// Asks for a box to be opened. Only the first choice in each row of boxes counts, even if the server refuses it.
void SurvivalBoxView::choose(Row& row, int32_t index, const char* event) {
    if (row.chosen >= 0) return;
    // Set before the event is sent: it blocks further clicks, and `play` and `place` need it to
    // mark the player's box.
    row.chosen = index;
    for (const Box& box : row.boxes) box.clip->pointer = box.clip->childPointer = false;
    const auto choice = make<SurvivalEvent>(event);
    choice->index = index;
    choice->t = type_;
    dispatchEvent(choice);
}

// Starts all clips of the row and prepares a picture for each reward. The pictures can't be
// inserted yet; `step` does that when a clip offers a place for them.
void SurvivalBoxView::play(Row& row, const List<Ref<Rwd>>& rewards) {
    row.rewards = rewards;
    row.playing = true;
    for (size_t i = 0; i < row.boxes.size(); ++i) {
        Box& box = row.boxes[i];
        box.clip->play();
        const Ref<Rwd> reward = rewards.get(static_cast<int32_t>(i));
        // A box without a reward still opens, but gets no picture, so `step` never passes it to
        // `place`.
        if (!reward) continue;
        box.picture = pictureOf(*reward);
        if (static_cast<int32_t>(i) != row.chosen) continue;
        const Ref<DisplayObject> light = uiPicture("ui.sc.box.light");
        light->setWidth(PICTURE_WIDTH);
        light->setHeight(PICTURE_HEIGHT);
        box.picture->add(light);
    }
    addEventListener("enterFrame", bind(this, &SurvivalBoxView::onFrame));
}

void SurvivalBoxView::onFrame() {
    for (Row* row : {&normal_, &special_})
        if (row->playing) step(*row);
    // One row may still be playing when the other has ended, so the listener stays until both are
    // done.
    if (!normal_.playing && !special_.playing) removeEventListener("enterFrame", bind(this, &SurvivalBoxView::onFrame));
}

void SurvivalBoxView::step(Row& row) {
    for (size_t i = 0; i < row.boxes.size(); ++i) {
        Box& box = row.boxes[i];
        // The first clip to end marks the whole row as done. That works because the clips of a row
        // share one symbol and start together; the loop still goes on, so the others are stopped
        // and filled in this same frame.
        if (box.clip->frame() == box.clip->frames()) {
            box.clip->stop();
            row.playing = false;
        }
        // The clip may lack this child in some frames, so it is looked for in each frame until the
        // picture is in. `placed` then prevents a second name label.
        const Ref<Sprite> inside = box.clip->child<Sprite>("prop");
        if (!inside || box.placed || !box.picture) continue;
        inside->add(box.picture);
        box.placed = true;
        place(row, i);
    }
}

/// Writes below an opened box the name of what was inside.
void SurvivalBoxView::place(const Row& row, size_t index) {
    constexpr uint32_t won = 0x2CFD10, other = 0xA0B1AE;
    constexpr double width = 132, height = 22;
    // Not null here, since `step` calls this only for boxes with a picture, and `play` makes
    // pictures only for existing rewards. The goods may be unknown, though, and then the label
    // stays empty.
    const Ref<Rwd> reward = row.rewards.at(static_cast<int32_t>(index));
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(reward->id);
    const Clip& clip = *row.boxes[index].clip;
    const auto label = make<VLabel>(width, height, 14, static_cast<int32_t>(index) == row.chosen ? won : other,
                                    goods ? text(goods->name) : "");
    // The label is wider than the box, so it starts (114.5 - 132) / 2 = -8.75 from the box's left
    // edge to be centred below it.
    label->setPosition(clip.x() + (PICTURE_WIDTH - width) / 2, clip.y() + PICTURE_HEIGHT + 2);
    panel_->addChild(label);
}

void SurvivalBoxView::dispose() {
    // A picture joins the display tree only when `step` places it, so the rows are searched to
    // reach those still waiting too.
    for (Row* row : {&normal_, &special_})
        for (const Box& box : row->boxes)
            if (box.picture) box.picture->destroy();
    BaseSprite::dispose();
}

} // namespace qm
