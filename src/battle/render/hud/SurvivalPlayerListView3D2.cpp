/*
 * Extends the player list for survival battles with a score column, a reward progress bar and the
 * local player's four property levels. start lays out the fixed parts once through boxInit and
 * propertyInit. After that updatePlayers copies the local player's score and levels into the bar
 * and _properties, and render draws from these. Each override calls its base method first and then
 * adds its own part, so the additions come after the base's drawing and values.
 */
#include "battle/render/hud/PlayerListVariants.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/LadderProgressBar2.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/LanManager.h"
#include "config/SurvivalConfig.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

// --- A row -------------------------------------------------------------------------------------------------------

SurvivalPlayerListItem2::SurvivalPlayerListItem2() : score(make<BitmapText>()) {
    // These offsets match the tab_corp and tab_kill headings in initHeader, as the 650 in
    // setPosition matches tab_score; change them together.
    corpsX = 520;
    kdX = 760;
}

void SurvivalPlayerListItem2::setPosition(double x, double y) {
    PlayerListItem2::setPosition(x, y);
    Placing::left(score, x + 650, y);
}
void SurvivalPlayerListItem2::setColour(uint32_t colour) {
    PlayerListItem2::setColour(colour);
    score->setColour(colour);
}
void SurvivalPlayerListItem2::reset() {
    PlayerListItem2::reset();
    score->resetText();
}
void SurvivalPlayerListItem2::renderImages() {
    PlayerListItem2::renderImages();
    // A hidden row adds nothing; the base call cannot end this method, so _visible is tested here
    // as well.
    if (_visible) addImage(evilImage, 330);
}
void SurvivalPlayerListItem2::renderTexts() {
    PlayerListItem2::renderTexts();
    if (_visible) addBitmapText(score);
}

// --- The list ----------------------------------------------------------------------------------------------------

void SurvivalPlayerListView3D2::initResource() {
    PlayerListView3D2::initResource();
    setIcon("evil");
    _boxBg = picture("survival_box_bg");
    _propertyText = picture("survival_property_text");
    _lineBg = picture("survival_box_line_bg");
    _line = picture("survival_box_line");
    _lineLevel = picture("survival_box_line_level");
    _propertyBar = picture("survival_property_bar");
    _propertyBarFrame = picture("survival_property_bar_frame");
}

void SurvivalPlayerListView3D2::start() {
    PlayerListView3D2::start();
    boxInit();
    propertyInit();
}

std::string SurvivalPlayerListView3D2::channelText() const { return infectedChannelText(); }

void SurvivalPlayerListView3D2::initHeader(double x, double y) {
    addHeading(lan("tab_ranking"), x + 25, y);
    addHeading(lan("tab_name"), x + 190, y);
    addHeading(lan("tab_rank"), x + 365, y);
    addHeading(lan("tab_corp"), x + 520, y, Align::middle);
    addHeading(lan("tab_score"), x + 650, y);
    addHeading(lan("tab_kill"), x + 760, y, Align::middle);
    addHeading(lan("tab_ping"), x + 830, y);
}

// Returns the label so that the caller can move it or change its text later, as boxInit and
// updateProperty do.
Ref<BitmapText> SurvivalPlayerListView3D2::addBoxText(const std::string& text, double x, double y) {
    const auto label = make<BitmapText>(13, 0xEDBF6E);
    label->setText(text);
    label->x = x;
    label->y = y;
    addBitmapText(label);
    return label;
}

/// Places the progress bar and a mark for each reward. The marks have fixed places, whatever scores the rewards need.
void SurvivalPlayerListView3D2::boxInit() {
    const double line = top() + 432;
    _boxBg->x = -_boxBg->width() / 2;
    _boxBg->y = areaTop();
    Placing::left(_propertyText, left() + 625, areaTop() + 20);
    // _line and _lineLevel are placed from _lineBg->x, so the background has to be placed before
    // them.
    Placing::left(_lineBg, left() + 20, line);
    Placing::left(_line, _lineBg->x + 5, line);
    Placing::left(_lineLevel, _lineBg->x + 85, line);

    // Two parallel lists for the bar: marks[i] is the x offset at which scores[i] is reached, both
    // starting at 0.
    std::vector<double> marks{0}, scores{0};
    const std::vector<Ref<BoxReward>> rewards = SurvivalConfig::s().rewards.getArray();
    for (const double mark : {81, 179, 295, 424, 572}) {
        // marks already holds the leading 0, so its size is one more than the number of rewards
        // used. With three rewards the loop ends after the marks 81, 179 and 295; rewards after
        // the fifth get no mark.
        if (marks.size() > rewards.size()) break;
        const double score = rewards[marks.size() - 1]->score;
        // Scores must rise from mark to mark. The first reward that needs no more than the one
        // before it ends the scale, and the later ones are left out.
        if (score <= scores.back()) break;
        marks.push_back(mark);
        scores.push_back(score);
        const Ref<BitmapText> label = addBoxText(lang("tab_score") + toText(score), 0, line + 10);
        // Centres the label under its mark. The width is known only once the text is set, hence
        // the provisional x of 0 above: for mark 179 and a width of 40, the label begins 159 right
        // of the line's start.
        label->x = _line->x + mark - label->width() / 2;
    }
    _scoreBar = make<LadderProgressBar2>(_line);
    _scoreBar->setProgress(LadderProgressBar2::Mode::width, marks, scores);
    _scoreBar->setValue(0);
}

void SurvivalPlayerListView3D2::propertyInit() {
    double y = areaTop() + 70;
    // The rows are 28 apart here and in render, where the bars start at areaTop() + 80; both steps
    // must stay equal or bars and texts drift apart.
    for (size_t i = 0; i < _properties.size(); ++i, y += 28) {
        static constexpr std::array names{"firingRate", "harmfulness", "reloadRate", "moveSpeed"};
        addBoxText(lang(names[i]), left() + 615, y);
        _properties[i].text = addBoxText("LV 0", left() + 840, y);
    }
}

void SurvivalPlayerListView3D2::renderBg() {
    PlayerListView3D2::renderBg();
    for (const Ref<Image2D>& image : {_boxBg, _propertyText, _lineBg}) addImage(image);
}

void SurvivalPlayerListView3D2::render() {
    constexpr double highest = 5;
    PlayerListView3D2::render();
    _imagesQuadBatch->addImage(*_line);
    _imagesQuadBatch->addImage(*_lineLevel);
    double line = areaTop() + 80;
    for (const Property& property : _properties) {
        // Level 3 gives 3 / 5 = 0.6 of the bar's width. The divisor is a double, which keeps the
        // fraction for whole levels. One bar and one frame picture serve each row in turn, so
        // scale and place are set again before each is added.
        _propertyBar->scaleX = property.level / highest;
        for (const Ref<Image2D>& image : {_propertyBar, _propertyBarFrame}) {
            Placing::left(image, left() + 675, line);
            _imagesQuadBatch->addImage(*image);
        }
        line += 28;
    }
}

void SurvivalPlayerListView3D2::updatePlayers() {
    PlayerListView3D2::updatePlayers();
    // updateScore and updateProperty dereference the local player without a test of their own.
    // While there is none, the bar and levels keep their last values.
    if (!battle().localPlayer) return;
    updateScore();
    updateProperty();
}

void SurvivalPlayerListView3D2::updateScore() { _scoreBar->setValue(battle().localPlayer->playerRecount->score); }

void SurvivalPlayerListView3D2::updateProperty() {
    const QMRenderPlayer& player = *battle().localPlayer;
    // The order must be that of the names in propertyInit, since the index alone links a level to
    // its label.
    const std::array levels{player.firingRateLevel, player.harmfulnessLevel, player.reloadRateLevel,
                            player.moveSpeedLevel};
    for (size_t i = 0; i < levels.size(); ++i) {
        _properties[i].level = levels[i];
        _properties[i].text->setText("LV " + toText(levels[i]));
    }
}

void SurvivalPlayerListView3D2::passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item,
                                                 const Ref<Image2D>& aceImage, bool isLocal) {
    PlayerListView3D2::passPlayerToItem(player, item, aceImage, isLocal);
    // Replaces what the base call put into this column, so that it shows kills alone, as its
    // heading says.
    item.kd->setText(toText(item.killcnt));
    // The cast is unchecked, so the rows of this list must be SurvivalPlayerListItem2 objects.
    static_cast<SurvivalPlayerListItem2&>(item).score->setText(toText(player.playerRecount->score));
}

} // namespace qm
