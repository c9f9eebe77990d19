#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/List.h"
#include "platform/core/Value.h"
#include "platform/data/HashMap.h"

class Layer2D;
class Sprite2D;
class Stage;

namespace qm {

class AimCrossView3D2;
class AttackSourceView3D2;
class BombView3D2;
class BottomView3D2;
class BottomWeaponView3D2;
struct ChangeType;
class ChangeTypeView3D2;
struct DamageOrKillData;
class DamageShowView3D2;
class EffectView3D2;
class FlashbangView3D2;
class FullScreenTextView3D2;
class IOverlayUIItem;
class KillInformationListView3D2;
class PlayerListView3D2;
class PlayerRankView3D2;
class ProgressBarView3D2;
class RadarView3D2;
class ScoreBoardView3D2;
struct SimpleTouch;
class SniperAimCrossView3D2;
class TacticsMapView3D2;
class TechStatisticView3D2;

/// The battle's HUD, on the 2D layer between the 3D view and the display tree: builds its items for each kind of
/// battle, and passes them what the battle has to show. Data that no item shows is dropped.
class OverlayUIManager : public Object {
public:
    static OverlayUIManager& instance();
    OverlayUIManager();

    // --- From the run's first GPU context on ---------------------------------------------------------------------
    void start(const Ref<Stage>& stage);
    const Ref<Layer2D>& layer() const { return _layer; } // null before `start`

    // --- A battle ------------------------------------------------------------------------------------------------
    void init();
    void destory();
    void update(); // call it once a frame, after the frame's data has been passed to the HUD
    void resize();
    void show();
    void hide();
    void canShow(bool flag); // allows or forbids `show` from now on; neither shows nor hides the items
    void showControls();     // shows the touch controls, which players with a mouse don't see at first
    bool hasControls() const;

    // --- Touches, offered by the input; `isDown` says whether an item took one -----------------------------------
    /// The item on which a touch begins has it until its end.
    void hitTestLeft(SimpleTouch& event);
    void hitTestRight(SimpleTouch& event);

    // --- What items share ----------------------------------------------------------------------------------------
    double deltaTime = 0;                   // ms between the last two frames
    double rX = 0, rY = 0;                  // the stage's size in pixels
    double ratio() const { return _ratio; } // design units per stage pixel
    double random();                        // the next number of a table of random numbers, 0 to 1
    /// Cuts a text to `maxLength` characters; wide characters count as two.
    static std::string maxString(const std::string& value, int32_t maxLength);

    // --- The items; each is empty outside of a battle ------------------------------------------------------------
    Ref<FlashbangView3D2> flashbang() const;
    Ref<RadarView3D2> radar() const;
    Ref<BottomView3D2> bottom() const;
    Ref<BottomWeaponView3D2> bottomWeapon() const;
    Ref<ScoreBoardView3D2> scoreBoard() const;
    Ref<KillInformationListView3D2> killInformationList() const;
    Ref<AimCrossView3D2> aimCross() const;
    Ref<AttackSourceView3D2> attackSource() const;
    Ref<SniperAimCrossView3D2> sniperAimCross() const;
    Ref<ProgressBarView3D2> progressBar() const;
    Ref<BombView3D2> bomb() const;
    Ref<PlayerListView3D2> playerList() const;
    Ref<PlayerRankView3D2> playerRank() const;
    Ref<TechStatisticView3D2> techStatistic() const;
    Ref<FullScreenTextView3D2> fullScreenText() const;
    Ref<TacticsMapView3D2> tacticsMap() const;
    Ref<EffectView3D2> effect() const;
    Ref<ChangeTypeView3D2> changeType() const;
    Ref<DamageShowView3D2> damageShow() const;

    // --- What the battle shows: the player -----------------------------------------------------------------------
    void updateHp(int32_t hp, int32_t ac, int32_t maxHp, int32_t maxArmor, bool heal);
    void updateBullets(int32_t bullet, int32_t capacity);
    void updateAmmoWeapon(int32_t id, int32_t wid2, int32_t wid3, int32_t sid);
    void updateAce(bool ace, bool grey);
    void updateKillIcon(int32_t status, bool isRevenge, int32_t jishacishu = 1);
    void changeTo(int32_t type); // `type`: a `TYPE_...` of `CharacterConstants`
    void setBattleUIVisible(bool v);
    void showFlash(double flashIntensity, double flashTime, double totalTime, uint32_t color, const std::string& type);
    void showSkillEffect(double time, bool isShow);

    // --- All players ---------------------------------------------------------------------------------------------
    void showPlayerList();
    void updateFPS(int32_t fps);
    void showScoreBoard(int32_t team, const std::string& target, const std::string& mode);
    void updateScoreBoard(int32_t team1Cnt, int32_t team2Cnt, int32_t time);
    void swapSide();
    void appendKillText(const std::string& killer, uint32_t killerTeam, const std::string& dead, uint32_t deadTeam,
                        const std::string& killWeapon, const std::string& killType, int32_t lianshaCount);
    void showContinueKill(const std::string& killer, uint32_t killerTeam, const std::string& dead, uint32_t deadTeam,
                          const std::string& killWeapon, const std::string& killType, int32_t lianshaCount);
    void updateTechStatistic(const std::string& weaponId, const std::string& killedPlayerName, int32_t level,
                             const List<Ref<DamageOrKillData>>& players);
    void showEndTip(int32_t type); // 0 draw, 1 win, 2 loss
    void updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys, const std::vector<int32_t>& types);
    void showDamage(const std::string& tex, double x, double y, double z);

    // --- Survival ------------------------------------------------------------------------------------------------
    /// Records with "name", "level", "point" and "weapon".
    void updateTop(const List<Value>& top);
    void updateMoney(int32_t money);

    // --- Infection and mutation ----------------------------------------------------------------------------------
    void collideWall(bool collide);
    void addEvilSkill(const std::string& skillName, double cdTime);
    void startCoolDown(double cdTime);
    void humanLevelUp(double level);
    void updateLastSkillTime(int32_t time);
    void setDamagePersent(double p);
    void showList(const Ref<ChangeType>& chg, double time);

    // --- Free-for-all and competition ----------------------------------------------------------------------------
    void showkillImage(int32_t stat);
    void updatePlayerRank(int32_t k, int32_t m);
    void updateRaceEliminate(int32_t bid);

private:
    void initResources();
    void addItem(const std::string& name, const Ref<IOverlayUIItem>& item, const Ref<Sprite2D>& to);

    /// The items in the left or right half of the screen, and the touch that one of them has.
    struct Touches {
        std::vector<Ref<IOverlayUIItem>> hitList; // the last one is asked first
        Ref<IOverlayUIItem> lastItem;             // the item that has the touch
        int32_t lastHitTestID = -1;
        Rect free; // design coordinates where no item is
    };
    void hitTest(Touches& half, SimpleTouch& event);
    void endLost(Touches& half, SimpleTouch& event);
    void begin(Touches& half, SimpleTouch& event);
    void setFreeAreas();

    Ref<Stage> _stage;
    Ref<Layer2D> _layer;
    HashMap<Ref<IOverlayUIItem>> _itemsDic;
    Ref<Sprite2D> _controls; // parent of the touch controls
    Touches _left, _right;
    double _ratio = 1; // design units per stage pixel
    int64_t _lastTime = 0;
    std::vector<double> _randomNumbers;
    size_t _nextRandom = 0;
};

} // namespace qm
