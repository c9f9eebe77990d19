/*
 * Runs the banners that cross the screen for a finished mission, an award or a ladder reward.
 * `built` fills a banner's fields and keeps its clips still, and `start` sets the parts moving.
 * The end of the figure's last tween calls the virtual `destroy`, where a subclass stops its
 * effects before the base stops the tweens and sends the closing notification. UIAlertMediator
 * answers that notification by taking the banner off its parent.
 */
#include "mvc/ui/alert/Banners.h"

#include "config/LanManager.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "platform/display/tree/Tween.h"
#include "platform/loop/EventLoop.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextMask.h"

namespace qm {

RECORD_TABLE(SlidingBanner)
RECORD_TABLE(MissionCompleteAlert)
RECORD_TABLE(AwardAlert)
RECORD_TABLE(LadderUnlockAlert)

// --- The way across the screen -----------------------------------------------------------------------------------

void SlidingBanner::built() {
    // Hidden until `start` has something to move: otherwise both parts would stand at their final
    // places as soon as the banner is on the stage.
    npc->setVisible(false);
    bg->setVisible(false);
}

void SlidingBanner::start() {
    constexpr double left = -1000, right = 2000, seconds = 0.5, stay = 2;
    Tween::setDefaultOverwrite(Overwrite::none); // a global setting: it stays for all later tweens
    const auto slide = [](const Ref<DisplayObject>& part, double from, double to, Function<void()> done) {
        part->setVisible(true);
        // The place given by the skin has to be read before `setX` overwrites it. A second `start`
        // during a slide would take a point on the way for home.
        const double home = part->x();
        part->setX(from);
        Tween::to(part, seconds, {.x = home}, {.ease = Ease::quintOut});
        // Both tweens are made at once and drive the same x, so neither may overwrite the other.
        // The delay counts from the start: the part arrives at 0.5 s, rests until 2 s and is gone
        // at 2.5 s.
        Tween::to(part, seconds, {.x = to}, {.ease = Ease::quintIn, .delay = stay, .done = std::move(done)});
    };
    slide(bg, right, left, {});
    // The two parts take equally long, so one callback is enough to end the banner.
    slide(npc, left, right, hold(this, &SlidingBanner::destroy));
}

// Also runs early, when a newer banner replaces this one, so tweens may still be under way. The
// notification goes out before the base class tears the object down.
void SlidingBanner::destroy() {
    Tween::stop(bg);
    Tween::stop(npc);
    sendNotification(ended_);
    BaseObject::destroy();
}

// --- A mission is done -------------------------------------------------------------------------------------------

MissionCompleteAlert::MissionCompleteAlert()
    : SlidingBanner("ui.MissionCompleteAlert", Names::DISPOSE_MISSION_COMPLETED) {}

void MissionCompleteAlert::built() {
    SlidingBanner::built();
    txtTip->setText(lang("congratulateMission"));
    star0->stop();
    star1->stop();
}
void MissionCompleteAlert::start() {
    star0->play();
    star1->play();
    SlidingBanner::start();
}
void MissionCompleteAlert::destroy() {
    star0->stop();
    star1->stop();
    SlidingBanner::destroy();
}

// --- An award ----------------------------------------------------------------------------------------------------

AwardAlert::AwardAlert(std::string name, std::string url, std::string url_backup)
    : SlidingBanner("ui.AwardAlert", Names::DISPOSE_AWARD_ALERT),
      award_(std::move(name)),
      url_(std::move(url)),
      backup_(std::move(url_backup)) {}

void AwardAlert::built() {
    SlidingBanner::built();
    txtName->setText(award_);
    txtTip->setText(lang("congratulateGain"));
    icon->setUrl(url_, backup_);
    star0->stop();
    star1->stop();
}
void AwardAlert::start() {
    star0->play();
    star1->play();
    SlidingBanner::start();
}
void AwardAlert::destroy() {
    star0->stop();
    star1->stop();
    SlidingBanner::destroy();
}

// --- A ladder score ----------------------------------------------------------------------------------------------

LadderUnlockAlert::LadderUnlockAlert(std::string name, std::string url, std::string)
    : SlidingBanner("ui.LadderUnlockAlert", Names::DISPOSE_LADDER_UNLOCK_ALERT),
      score_(std::move(name)),
      url_(std::move(url)) {}

void LadderUnlockAlert::built() {
    SlidingBanner::built();
    txtScore->setContainText("0123456789");
    txtScore->setAlign(BitmapTextField::ALIGN_CENTER);
    txtScore->spacing = -4;
    txtScore->setText(score_);
    award->alignCenter = award->fitToBg = award->keepScale = true;
    // Without a loaded picture the award stays empty, and the banner runs all the same.
    if (Ref<Picture> picture = LoadManager::getBmp(url_)) award->addBmp(picture);
    lockEffect->stop();
}
void LadderUnlockAlert::start() {
    SlidingBanner::start();
    // The lock plays from 1 s to 2 s: the parts have been at rest since 0.5 s and begin to leave
    // at 2 s.
    EventLoop::current().after(1000, guarded(lockEffect, [effect = lockEffect.get()] { effect->play(); }));
    EventLoop::current().after(2000, bind(lockEffect, &Clip::stop));
}
void LadderUnlockAlert::destroy() {
    lockEffect->stop();
    SlidingBanner::destroy();
}

} // namespace qm
