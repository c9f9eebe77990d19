#pragma once
#include "platform/loop/Timer.h"
#include "uikit/component/BaseObject.h"

struct MouseEvent;
struct TextEvent;

namespace qm {

class BaseList;
class Button;
class LadderProgress;
class ShootChangeItem;
class ShootChangeItemVO;
class ShootRotary;
class TextButton;
class TextMask;
class TextMaskButton;
struct LtI;
struct RIRe;
struct UsBRe;

/// The shooting range: a light runs round a board of prizes and stops where the server says; weapon parts won there are
/// exchanged for goods; a bulletin shows who has won what.
class ShootingView : public BaseObject {
public:
    explicit ShootingView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTip, txtAward, txtPart, txtGlod, txtNumGlod, txtFree, txtNumFree, txtAuto, txtPart0, txtPart1,
        txtPart2, txtGoldBulletTip, txtChangeT;
    Ref<TextMask> txtAwardT, txtRangeT;
    Ref<TextButton> btnBuy, btnRule;
    Ref<TextMaskButton> btnFire;
    Ref<Button> btnAuto; // selected: fires all bullets at once
    Ref<ShootRotary> list;
    Ref<LadderProgress> partsBar;
    Ref<BaseList> changeList;

    // --- What the server has answered ----------------------------------------------------------------------------
    // The record is shared with whoever hands it over.
    void getRangeInfo(const Ref<RIRe>& info);
    void useBullet(const Ref<UsBRe>& reward, int32_t useGold); // `useGold`: gold bullets spent
    void stopBullet();
    void changeWeapon(const Ref<ShootChangeItemVO>& item);
    void buyBullet(int32_t num);
    void showAnno(const List<Ref<LtI>>& list);

    void destroy() override;

    RECORD(ShootingView, (BaseObject),
           (txtTip, txtAward, txtPart, txtGlod, txtNumGlod, txtFree, txtNumFree, txtAuto, txtPart0, txtPart1, txtPart2,
            txtGoldBulletTip, txtChangeT, txtAwardT, txtRangeT, btnBuy, btnRule, btnFire, btnAuto, list, partsBar,
            changeList))

protected:
    void built() override;

private:
    enum class Phase { rest, accelerate, fullSpeed, decelerate, blink };

    void showCaptions();
    void markParts();
    void onChangeItem(const Ref<ShootChangeItem>& row, int index);

    // --- The draw ------------------------------------------------------------------------------------------------
    void onFire();
    void start();
    void onFrame();
    void run(double passed);
    void blink(double passed);
    void stopFire();
    void holdPopup(bool on);
    bool hasPrizes() const;

    // --- The bulletin --------------------------------------------------------------------------------------------
    void scrollAnno();
    void onPointer();
    void onLink(TextEvent& event);
    bool scrolls() const;

    Ref<RIRe> info_;
    Ref<UsBRe> reward_; // prizes of the present draw
    List<Ref<ShootChangeItemVO>> changes_;

    Phase phase_ = Phase::rest;
    int64_t lastFrame_ = 0;
    double stepTime_ = 0, elapsed_ = 0, held_ = 0, waited_ = 0; // ms
    int32_t target_ = -1, blinks_ = 0;

    Ref<Timer> annoTimer_;
    bool isReading_ = false; // the pointer is on the bulletin
};

} // namespace qm
