#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TeamCreateView;
struct TIfR;
struct TpIfR;

/// Base of the clan screens. Keeps the data of the player's clan, and updates them after operations.
class TeamViewBase : public BaseObject {
public:
    explicit TeamViewBase(const char* skin) : BaseObject(skin, true, true, 2) {}

    const Ref<TpIfR>& teamInfo() const { return _teamInfo; }
    const Ref<TIfR>& teamDetail() const { return _teamDetail; } // null until the server has sent it
    void expendTeam(int32_t members);
    void refreshVol(int32_t places);
    void updateAnnounce(const std::string& text);

    Ref<TeamCreateView> createView;
    RECORD(TeamViewBase, (BaseObject), (createView))

protected:
    void keep(const Ref<TpIfR>& teamInfo);
    bool hasTeam() const;
    void countMembers();
    virtual void fillInfo() = 0; // shows `_teamDetail`

    Ref<TpIfR> _teamInfo;
    Ref<TIfR> _teamDetail;
};

} // namespace qm
