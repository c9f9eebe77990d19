#pragma once
#include "battle/render/overlay/loading/MorvaneLoadingView.h"

#include <deque>

namespace qm {

class KillInfoPanel;

/// The loading screen for who joins a running battle by an invitation. It lists the battle's kills meanwhile.
class InviteBattleLoadingView : public MorvaneLoadingView {
public:
    InviteBattleLoadingView(const Ref<RoomSetVO>& roomSet, bool showInvite);
    ~InviteBattleLoadingView() override;

    /// `record` holds `killer`, `killerTeam`, `dead`, `deadTeam`, `killWeapon`, `killType` and `lianshaCount`.
    void appendKill(const Value& record);
    void appendKillText(const std::string& killer, int32_t killerTeam, const std::string& dead, int32_t deadTeam,
                        const std::string& killWeapon, const std::string& killType, int32_t lianshaCount);

    void showPercent(int32_t percent, const std::string& text) override;
    void destroy() override;

private:
    void onFrame();
    void showKills();

    struct Kill {
        Value record;
        int32_t time; // ms that the kill still shows
    };
    std::deque<Kill> _kills; // the oldest first
    Ref<KillInfoPanel> _killInfo;
};

} // namespace qm
