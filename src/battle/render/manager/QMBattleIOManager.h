#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <optional>
#include <string>

class KeyboardEvent;
struct MouseEvent;
class Stage;
class Timer;
struct TouchEvent;

namespace qm {

class OverlayUIManager;
class QMBattleInfoManager;
class QMBattleUIManager;
class QMRenderPlayer;
class QMRenderThread;
struct SimpleTouch;
class ToolConfig;

/// A player's input during a battle. The left half of the screen is a stick that begins where it is touched. The right
/// half turns the view; a tap fires once, a double tap as long as the finger stays. Touches that the HUD takes do
/// neither. `handleInput` takes the keys of keyboard and mouse, and the keys that HUD buttons send to open something,
/// such as the menu. A mouse turns the view as long as nothing else needs the mouse.
class QMBattleIOManager : public Object {
public:
    static constexpr double MouseSmooth = 0.6; // weight of the newest movement when a finger's movement is smoothed

    struct Statics {
        bool showRename = false; // the player is asked for another name
        bool hasKeys = false;    // keys of a keyboard and a mouse reach the battle
        bool hasFingers = false; // the screen has been touched
        bool isForFingers() const { return hasFingers || !hasKeys; }
    };
    static Statics& s();

    QMBattleIOManager();
    ~QMBattleIOManager() override;

    // --- A battle ------------------------------------------------------------------------------------------------
    void init(const Ref<QMRenderPlayer>& localPlayer, const Ref<ToolConfig>& userConfig);
    void dispose();

    void handleInput(const std::string& keyCode, bool pushDown);
    void adjustMouseMove(); // sends the logic worker the turns of the view that haven't been sent yet
    /// Whether turns of the view and presses of keys reach the logic worker.
    bool isFullScreenInteractive() const { return isFullScreenInteractive_; }

    // --- What blocks the input -----------------------------------------------------------------------------------
    void packageClose();
    void setPackageOpen(bool open) { isPackageOpen_ = open; }
    void chatOpen();
    void chatClose();
    void showRenameView(bool show);
    void lockMouse(bool lock);

private:
    enum class Holder { none, game, hud };

    // --- Stage events --------------------------------------------------------------------------------------------
    void listen(bool on);
    void onTouchBegin(TouchEvent& event);
    void onTouchMove(TouchEvent& event);
    void onTouchEnd(TouchEvent& event);
    void onSystemKey(KeyboardEvent& event);

    // --- The mouse -----------------------------------------------------------------------------------------------
    void listenToMouse(bool on);
    void followMouse();
    bool wantsMouse() const;
    void onMouseMove(MouseEvent& event);
    void onMouseDown();
    void onDeactivate();

    // --- The stick -----------------------------------------------------------------------------------------------
    void beginStick(const TouchEvent& event);
    void moveStick(Point to);
    void endStick(Point at);
    void pushStick(double dx, double dy);
    void hold(std::string& held, const std::string& wanted);
    void releaseStick();

    // --- The view ------------------------------------------------------------------------------------------------
    void beginLook(const TouchEvent& event);
    void moveLook(Point to);
    void endLook(Point at);
    void turn(double dx, double dy);
    void addTurn(Point by, bool isMouse);
    void shoot(bool down);
    void onShotTimer();

    bool offerTouch(bool left, const char* phase, Point at, Point movement = {});

    // --- Keys ----------------------------------------------------------------------------------------------------
    void handleEscape();
    bool handlePackageKey(const std::string& keyCode, bool pushDown);
    bool handleBattleKey(const std::string& keyCode, bool pushDown);
    void openPackage();
    bool passes(const std::string& code, bool pushDown) const;

    Ref<Stage> stage_;
    Ref<QMRenderPlayer> localPlayer_;
    Ref<ToolConfig> userConfig_;
    bool closeWasBack_ = false;

    bool isChatOpen_ = false, isPackageOpen_ = false, isRenaming_ = false, isFullScreenInteractive_ = false;
    bool isMouseFree_ = false; // the mouse stays unlocked until the next click

    struct Stick {
        int32_t id = -1;
        Holder holder = Holder::none;
        Point anchor;                     // where it was touched, whole pixels
        Point last;                       // last position that was handed to the HUD
        std::string horizontal, vertical; // codes of the keys that the stick holds down
        Ref<SimpleTouch> record;
    } stick_;

    struct Look {
        int32_t id = -1;
        Holder holder = Holder::none;
        Point last;
        bool firstMove = true; // the finger has hardly moved yet, so the touch may be a tap
        int64_t stamp = 0;     // runtime ms of the touch's begin, or of the last tap's end
        bool tapped = false, doubleTap = false, shooting = false;
        Ref<SimpleTouch> record;
    } look_;

    // --- The view's turn since the last step, and how it is smoothed ---------------------------------------------
    Point pending_, previous_;
    bool consumed_ = true; // `pending_` has been sent to the logic worker
    std::optional<Point> history_;
    bool isMouse_ = false; // the mouse turned the view last, not a finger
    Point rest_;           // fractions of pixels that the mouse's last step left over
    Ref<Timer> shotTimer_;
};

} // namespace qm
