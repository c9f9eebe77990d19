#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class PlayerLevelView;
class PlayerVO;

/// A player's profile, and the table of levels that it opens.
class UIInfoMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIInfoMediator";
    UIInfoMediator();

protected:
    void open(const Value& player) override;
    void ended() override;
    void handle(const Notification& notification) override;

private:
    std::string weaponOf(const PlayerVO& player) const; // to show in his hands; "" when there is none
    void closeLevels();

    Ref<PlayerLevelView> levelInfoView;
};

} // namespace qm
