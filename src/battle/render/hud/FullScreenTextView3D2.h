#pragma once
#include "battle/render/hud/ListItem2.h"
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"

#include <map>
#include <string>

namespace qm {

/// A row that announces a streak of kills: the killer, the streak and the victim.
class KillListItem : public ListItem2 {
public:
    explicit KillListItem(const Ref<Image2D>& killImage);
    const Ref<BitmapText> killer, killCnt, dead;
    double life = 0; // ms
    void setPosition(double x, double y) override;

protected:
    void renderImages() override;
    void renderTexts() override;

private:
    const Ref<Image2D> _killImage;
};

/// The large texts and pictures in the middle. Each kind has its own time, so that several may show at once.
class FullScreenTextView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;

    void addTip(const std::string& type);  // queues a tip that slides across the view; the last added is shown first
    virtual void showEndTip(int32_t type); // 0 draw, 1 win, 2 loss; the picture pulses until the battle is left
    void showFreezeTime(double ms);        // time before a reborn player may move
    void showCountDown(double ms);         // time until the infection begins
    void showChangeTypeTip(int32_t type);  // `type`: a `TYPE_...` of `CharacterConstants`
    void showWin(int32_t type);            // who won the round: 1 humans, 2 infected; other values show nothing
    void showContinueKill(const std::string& killer, int32_t kill, const std::string& dead);
    /// Shows the banner of a kill, in the mutation mode only.
    virtual void showImage(const std::string& /*killer*/, uint32_t /*killerTeam*/, const std::string& /*dead*/,
                           uint32_t /*deadTeam*/, const std::string& /*killWeapon*/, const std::string& /*killType*/,
                           int32_t /*lianshaCount*/) {}

protected:
    static Ref<Image2D> picture(const std::string& name);
    /// Takes the elapsed time off `time`, down to 0. False if `time` was 0 already.
    bool passes(double& time);

    /// Names of the pictures that differ between the infection modes.
    struct Look {
        std::string countPrefix, found, begins, humanTip, evilTip, humanWin, zombieWin;
    };
    virtual Look look() const;

private:
    void updateTip();
    void updateKills();
    void renderCountDown();

    // --- Sliding tips --------------------------------------------------------------------------------------------
    enum class Slide { in, hold, out };
    static constexpr double _showTimeMax = 2000, _showV = 5; // ms; design units per ms
    std::vector<std::string> _playList;
    std::map<std::string, Ref<Image2D>> _tipImages; // by key
    Ref<Image2D> _tipBg, _showImage;                // `_showImage`: the tip that slides now
    Slide _showStatus = Slide::in;
    double _showTime = 0;

    // --- The others ----------------------------------------------------------------------------------------------
    Images _endImages, _freezeImages;
    Ref<Image2D> _endImage; // the end picture that shows, or null
    double _endTime = 0, _freezeTime = 0, _freezeShown = 0;
    PictureSet _startCountNumbers;
    std::string _countPrefix;
    Ref<Image2D> _startCountDownTip1, _startCountDownTip2, _humanTip, _evilTip, _humanWinImage, _zombieWinImage;
    double _startCountDownTimer = 0, _showTypeTimer = 0, _winTimer = 0;
    int32_t _type = 0, _winType = 0;

    Ref<Image2D> _killImage;
    std::vector<Ref<KillListItem>> _kills;
    Ref<QuadBatch> _killImages, _killTexts;
};

/// The competition shows its list of players at the end, not a picture of win or loss.
class RaceAdversarialFullScreenTextView3D2 : public FullScreenTextView3D2 {
public:
    void showEndTip(int32_t /*type*/) override {}
};

/// The mutation mode: a banner for streaks and melee kills.
class BianyiFullScreenTextView3D2 : public FullScreenTextView3D2 {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;
    void showEndTip(int32_t /*type*/) override {}
    void showImage(const std::string& killer, uint32_t killerTeam, const std::string& dead, uint32_t deadTeam,
                   const std::string& killWeapon, const std::string& killType, int32_t lianshaCount) override;

protected:
    Look look() const override;

private:
    void showBanner(const std::string& kind, const std::string& killer, int32_t count);
    Point corner() const; // of the banner
    void addAt(const Ref<Image2D>& image, double x, double y);

    Ref<Image2D> _killBg;
    PictureSet _killIcons, _killTexts;
    Images _killNumbers;
    Ref<BitmapText> _name;
    std::string _showIcon; // "CK" (a streak of kills), "Infect" (a streak by claws) or "Melee"
    int32_t _liansha = 0;  // length of the streak; 0: no number shows
    double _timer = 0;
};

} // namespace qm
