/*
 * Declares the team's search screen, which takes the members, packages and room in its constructor
 * and passes them to its parts in built(). The public methods are the controls by which the
 * outside reports changes to the team or the search.
 */
#pragma once
#include "mvc/ui/ladder/ILadderTeamMatchView.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneLadderTeamRightView;
class MorvaneLadderTopLeftView;
class MorvanePackageView;
class PackageVO;

/// The screen on which a team searches for a ladder match.
class MorvaneLadderTeamMatchView : public BaseObject, public ILadderTeamMatchView {
public:
    MorvaneLadderTeamMatchView(const HashMap<Ref<PlayerBattleVO>>& players, const HashMap<Ref<PackageVO>>& pks,
                               const Ref<RoomVO>& room);
    ~MorvaneLadderTeamMatchView() override;

    void destroy() override;
    void startMatch(int32_t predictTime) override;
    void cancelMatch() override;
    void packageResetEnable(bool val) override;
    void addPlayer(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room) override;
    void removePlayer(const Ref<PlayerBattleVO>& player) override;
    void resetMatchButton(bool isMatching) override;
    // `val` tells whether the own player leads the team now; `changeHost` also resets the lists
    // and the choice.
    void resetModeMap(bool val, bool changeHost) override;
    // A negative `modeId` names no single mode: -2 and -3 stand for any mode of a category, other
    // negative values for "random".
    void setModeMap(int32_t mapId, int32_t modeId) override;
    void startReady(int32_t status) override;
    void setReady(const std::string& aid, int32_t status) override;
    void cancelReady(int32_t status) override;
    void refreshBuff() override;
    void refreshWeapon(const HashMap<Ref<PackageVO>>& pks);

    Ref<MorvaneLadderTopLeftView> left;
    Ref<MorvaneLadderTeamRightView> right;
    RECORD(MorvaneLadderTeamMatchView, (BaseObject), (left, right))

protected:
    void built() override;

private:
    HashMap<Ref<PlayerBattleVO>> players_;
    HashMap<Ref<PackageVO>> packages_;
    Ref<RoomVO> room_;
    // Created in built() and used by destroy() without a test, so built() must come first.
    Ref<MorvanePackageView> smallPackage;
};

} // namespace qm
