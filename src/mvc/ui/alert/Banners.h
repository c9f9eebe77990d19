#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BitmapTextField;
class PicContainer;
class TextMask;

/// A strip and a figure that slide in from opposite sides, stay for a moment and slide out. Then the banner destroys
/// itself and sends the notification `ended`.
class SlidingBanner : public BaseObject {
public:
    Ref<BaseObject> npc;
    Ref<Sprite> bg;

    virtual void start(); // call it once
    void destroy() override;

    RECORD(SlidingBanner, (BaseObject), (npc, bg))

protected:
    SlidingBanner(const char* skin, const char* ended) : BaseObject(skin, false, true, 2), ended_(ended) {}
    void built() override;

private:
    const char* ended_;
};

class MissionCompleteAlert : public SlidingBanner {
public:
    MissionCompleteAlert();
    Ref<TextMask> txtTip;
    Ref<Clip> star0, star1;
    void start() override;
    void destroy() override;

    RECORD(MissionCompleteAlert, (SlidingBanner), (txtTip, star0, star1))

protected:
    void built() override;
};

class AwardAlert : public SlidingBanner {
public:
    AwardAlert(std::string name, std::string url, std::string url_backup);
    Ref<TextField> txtName;
    Ref<TextMask> txtTip;
    Ref<PicContainer> icon;
    Ref<Clip> star0, star1;
    void start() override;
    void destroy() override;

    RECORD(AwardAlert, (SlidingBanner), (txtName, txtTip, icon, star0, star1))

protected:
    void built() override;

private:
    std::string award_, url_, backup_;
};

/// A new ladder score has unlocked a reward. `url` names a picture of the loaded bundles.
class LadderUnlockAlert : public SlidingBanner {
public:
    LadderUnlockAlert(std::string name, std::string url, std::string url_backup);
    Ref<BitmapTextField> txtScore;
    Ref<BaseObject> tipContent;
    Ref<PicContainer> award;
    Ref<Clip> lockEffect;
    void start() override;
    void destroy() override;

    RECORD(LadderUnlockAlert, (SlidingBanner), (txtScore, tipContent, award, lockEffect))

protected:
    void built() override;

private:
    std::string score_, url_;
};

} // namespace qm
