#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Timer.h"
#include "uikit/display/base/BaseSprite.h"

class TextField;

namespace qm {

struct GMSysMsgCreate;

/// A narrow strip through which announcements run from right to left. Messages from the operators are repeated until
/// they expire.
class MarqueeView : public BaseSprite {
public:
    static constexpr int Max_Quee_Length = 20; // texts that wait or run; further ones are dropped
    static constexpr double WIDTH = 400, HEIGHT = 28;

    MarqueeView();
    void setSingleMessage(const std::string& text); // may hold markup
    void setMultipleMessage(const Value& data);     // a GMSysMsgCreate
    void cancleMultipleMessage(const Value& data);  // a GMSysMsgCancle
    void dispose() override;

private:
    struct Slot {
        Ref<TextField> label;
        bool used = false;
    };
    struct Repeated {
        Ref<GMSysMsgCreate> msgInfo;
        int32_t showCount = 0, showInterval = 0; // times shown so far; ms between two showings
    };
    void onFly();
    void onSysmsg();

    Ref<Sprite> container_;
    std::vector<Slot> texts_;           // running texts first, each to the right of the one before; then free slots
    std::vector<Repeated> sysMsgQueue_; // the oldest first
    Ref<Timer> flyTimer_, sysmsgTimer_;
};

} // namespace qm
