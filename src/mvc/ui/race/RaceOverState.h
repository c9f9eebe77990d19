#pragma once
#include "uikit/component/BaseObject.h"

#include <optional>

namespace qm {

struct CmpRt;

/// Base of the panels that show a competition's result. Has a clock, and closes itself when the time is over.
class RaceOverState : public BaseObject {
public:
    explicit RaceOverState(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& result) override;
    void destroy() override;

    Ref<TextField> txtRank, txtTime;
    RECORD(RaceOverState, (BaseObject), (txtRank, txtTime))

protected:
    virtual void show(const CmpRt& result) = 0;
    /// Returns the clock's text after `elapsed` ms, or null once the panel is to close.
    virtual std::optional<std::string> timeText(int64_t elapsed) const = 0;
    void close();

    static std::string bold(const std::string& text); // as markup; escapes `text`
    static std::string gain(std::string_view label, int32_t value);
    static std::string placeOf(const CmpRt& result);
    static std::string whoGoesOn(const CmpRt& result); // "" in the last round

private:
    void onFrame();
    int64_t begun_ = 0;
};

} // namespace qm
