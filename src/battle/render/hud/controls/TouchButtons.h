#pragma once
#include "battle/render/hud/BitmapButton.h"

namespace qm {

/// A round button of the HUD. It looks the same while it is pressed, and takes each touch that begins on it.
class TouchButton : public BitmapButton {
public:
    void start() override { resize(); }
    void resize() override;
    std::optional<Rect> getBound() const override { return _bound; }

protected:
    explicit TouchButton(const char* picture);
    /// The upper left corner, in design coordinates.
    virtual Point place() const = 0;
    void put(Point place, double size, double margin = 0); // the margin takes touches, too

private:
    std::optional<Rect> _bound;
};

/// A button of the row at the top. It acts when the finger lifts.
class TopButton : public TouchButton {
public:
    void onTouch(SimpleTouch& event) override;

protected:
    TopButton(const char* picture, int fromRight) : TouchButton(picture), _fromRight(fromRight) {}
    Point place() const override;
    virtual void act(const SimpleTouch& event) = 0;

private:
    int _fromRight; // place in the row; 0 is in the corner
};

/// Opens the escape menu.
class EscButton : public TopButton {
public:
    EscButton() : TopButton("exist", 0) {}
    void act(const SimpleTouch& event) override;
};

/// Shows the tactics map, or hides it.
class MapButton : public TopButton {
public:
    MapButton() : TopButton("map", 1) {}
    void act(const SimpleTouch& event) override;

private:
    bool _isMapShow = false;
};

/// Shows the list of players, or hides it.
class StaticButton : public TopButton {
public:
    StaticButton() : TopButton("playerList", 2) {}
    void act(const SimpleTouch& event) override;

private:
    bool _isStaticShown = false;
};

/// Opens the choice of weapon packs.
class BagButton : public TopButton {
public:
    BagButton() : TopButton("bag", 3) {}
    void act(const SimpleTouch& event) override;
};

/// Does the weapon's special action as long as the button is held.
class rightMouseStrick : public TouchButton {
public:
    rightMouseStrick() : TouchButton("rightMouse") {}
    void resize() override;
    void update() override;
    void onTouch(SimpleTouch& event) override;

protected:
    Point place() const override;
};

/// A tap reloads. In a bomb battle the button also defuses the bomb as long as it is held. Hidden while the player is
/// infected.
class ReloadBullets : public TouchButton {
public:
    ReloadBullets() : TouchButton("reloadBullets") {}
    void resize() override;
    void onTouch(SimpleTouch& event) override;
    void changeTo(int32_t characterType);

protected:
    Point place() const override;

private:
    int64_t _leftLastTime = 0; // runtime ms of the touch's begin
};

} // namespace qm
