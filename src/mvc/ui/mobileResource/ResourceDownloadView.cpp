/*
 * Draws a full-screen panel from plain shapes and text, and shows progress on it as a bar and a
 * line. `skin` builds the tree of named parts that the constructor passes to `BaseObject`. After
 * that, `setProgress` keeps the bar and the text in step.
 */
#include "mvc/ui/mobileResource/ResourceDownloadView.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(ResourceDownloadView)

namespace {

constexpr double WIDTH = 1920, HEIGHT = 1080, BAR_WIDTH = 1200, BAR_HEIGHT = 12, BAR_Y = 820;
constexpr uint32_t GROUND = 0x0C1015, WELL = 0x283340, MAIN = 0xF2A93B, INK = 0xE9EEF3;

// The shape is drawn from its own corner and then moved, so children count from there: `filled` at
// 0, 0 exactly covers `bar`.
Ref<Sprite> box(const Rect& area, uint32_t colour) {
    auto sprite = make<Sprite>();
    sprite->graphics().fill(colour);
    sprite->graphics().rect({0, 0, area.width, area.height});
    sprite->setPosition(area.x, area.y);
    return sprite;
}

Ref<TextField> line(const std::string& text, double y, const TextFormat& format) {
    auto field = make<TextField>(text, format);
    field->setWidth(WIDTH);
    field->setHeight(format.size * 2);
    field->setY(y);
    return field;
}

Ref<Clip> skin() {
    auto skin = make<Clip>();
    skin->add(box({0, 0, WIDTH, HEIGHT}, GROUND));
    skin->add(line("QUILLMERE", 420, {.size = 96, .colour = INK, .bold = true, .align = TextAlign::centre}));

    auto bar = box({(WIDTH - BAR_WIDTH) / 2, BAR_Y, BAR_WIDTH, BAR_HEIGHT}, WELL);
    // This name and "textProgress" match the fields in the view's record; change them together.
    bar->name = "progressBar";
    auto filled = box({0, 0, BAR_WIDTH, BAR_HEIGHT}, MAIN);
    filled->name = "bar";
    bar->add(filled);
    skin->add(bar);

    auto status = line("", BAR_Y + 36, {.size = 30, .colour = INK, .align = TextAlign::centre});
    status->name = "textProgress";
    skin->add(status);
    return skin;
}

} // namespace

ResourceDownloadView::ResourceDownloadView() : BaseObject(skin(), false, true) {}

void ResourceDownloadView::setProgress(int32_t percent) {
    // 40 sets the bar to 0.4 and, while `text` is empty, the line to "下载中（40%）".
    progressBar->setValue(percent / 100.0);
    setText((text.empty() ? "下载中" : text) + "（" + toText(percent) + "%）");
}

void ResourceDownloadView::setProgressNum() { progressBar->setValue(0); }
// Changes the field but not the member `text`, so the next `setProgress` replaces this line.
void ResourceDownloadView::setText(const std::string& line) { textProgress->setText(line); }

} // namespace qm
