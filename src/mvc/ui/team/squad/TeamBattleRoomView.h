#pragma once
#include "mvc/vo/player/PackageVO.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneLadderTopLeftView;
class MorvanePackageView;
class TeamBattleRoomPlayerPanel;
struct LvSdBc;
struct SdMBcIf;

/// The squad's room: the player's figure and weapons beside the members. Its user data is a `JsdR`.
class TeamBattleRoomView : public BaseObject {
public:
    explicit TeamBattleRoomView(const HashMap<Ref<PackageVO>>& packages);
    ~TeamBattleRoomView() override;

    void setUserData(const Value& squad) override;
    void updateWeapon(); // called after changes in the warehouse
    void addPlayer(const Ref<SdMBcIf>& member);
    void removePlayer(const LvSdBc& left);
    void kickPlayer(const std::string& account);
    void startReady(int32_t status);
    void setReady(const std::string& account, int32_t status);
    void cancelReady(int32_t status);
    void destroy() override;

    // The same functions as in the ladder's `MorvaneLadderTeamMatchView`. Nothing calls the empty ones: here
    // notifications start and stop the search, and the mode is fixed.
    void startMatch(int32_t) {}
    void cancelMatch() {}
    void resetMatchButton(bool) {}
    void resetModeMap(bool, bool) {}
    void setModeMap(int32_t, int32_t) {}
    void packageResetEnable(bool on);
    void refreshWeapon(const HashMap<Ref<PackageVO>>& packages);
    void refreshBuff();

    Ref<MorvaneLadderTopLeftView> left;
    Ref<TeamBattleRoomPlayerPanel> right;
    Ref<MorvanePackageView> smallPackage;
    RECORD(TeamBattleRoomView, (BaseObject), (left, right))

protected:
    void built() override;

private:
    HashMap<Ref<PackageVO>> _packages;
};

} // namespace qm
