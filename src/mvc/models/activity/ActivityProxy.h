#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct Atn;
struct ExGtRe;

/// What the activity popup offers: signing in day by day, gift codes, the list of top payers.
class ActivityProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ActivityProxy";
    ActivityProxy() : BaseProxy(NAME) {}

    // --- Signing in ----------------------------------------------------------------------------------------------
    void getDailyData();
    /// Takes the reward of type `tp` for `d` days of attendance. `fullCallBack` is called if the warehouse has no room
    /// for it.
    void getDailyRwd(int32_t tp, int32_t d, const Function<void(int32_t, int32_t)>& callback = {},
                     const Function<void()>& fullCallBack = {});
    void dailyPat(int32_t pd); // signs in afterwards for a missed day of the month

    /// Shows what the code has brought. `callback` gets refusals, too, and has to show them.
    void exchangeGift(const std::string& code, const Function<void(ExGtRe&)>& callback);
    void getChargeRankInfo();
    void saveShortcut(); // tells the server that the desktop has a shortcut to the game now

private:
    void takeMakeUpCard();
    Ref<Atn> _atn; // this month's attendance; null until received
};

} // namespace qm
