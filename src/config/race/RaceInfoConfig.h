#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A scheduled competition: when, on what, with what, for what. Lists are texts with commas.
struct RaceInfoVO : Record {
    int32_t id = 0;
    std::string mc;           // name
    int32_t fj = 0, fjlx = 0; // grade (`RaceModeConfig`), and group within it

    // --- Its rounds, an entry for each ---------------------------------------------------------------------------
    std::string zddt; // maps
    std::string ttrs; // bound of the players who are eliminated
    std::string jjrs; // players who go on

    // --- Weapons; 0 for none -------------------------------------------------------------------------------------
    std::string zwq;                           // primary ones that are allowed
    int32_t fwq = 0, jzwq = 0, sl = 0, pq = 0; // pistol, knife, grenade, spray paint
    int32_t hj = 0;                            // with armour

    // --- When it is played and listed ----------------------------------------------------------------------------
    // Moments as "2014-1-31 20:30:00"
    std::string sjfw; // it starts each day at the first one's time of day
    std::string hdsx; // first and last moment in the list; "0" leaves that end open

    // --- Who may register, and what it costs ---------------------------------------------------------------------
    int32_t rsxx = 0, rssx = 0; // fewest and most players
    std::string ttjf;           // lowest and highest ladder points
    int32_t gb = 0, gs = 0;     // game coins; when 0, paid currency

    // --- Prizes of the first three places ------------------------------------------------------------------------
    std::string djjl, djsl;  // goods; how many, or their days, "-1" for ever
    std::string ewxz, ewdsf; // medals and master points on top

    // --- Not used ------------------------------------------------------------------------------------------------
    int32_t zdlx = 0, js = 0, shjs = 0, xl = 0, wdsj = 0, fhsj = 0, jz = 0, dsf = 0, bsjf = 0, vip = 0;
    int32_t dymbsjf = 0, dymjz = 0, dymdsf = 0;
    std::string txsj;

    const List<std::string>& zddtArray() const { return zddt_.of(zddt); }
    const List<std::string>& ttrsArray() const { return ttrs_.of(ttrs); }
    const List<std::string>& jjrsArray() const { return jjrs_.of(jjrs); }
    const List<std::string>& zwqArray() const { return zwq_.of(zwq); }
    const List<std::string>& sjfwArray() const { return sjfw_.of(sjfw); }
    const List<std::string>& hdsxArray() const { return hdsx_.of(hdsx); }
    const List<std::string>& ttjfArray() const { return ttjf_.of(ttjf); }
    const List<std::string>& djjlArray() const { return djjl_.of(djjl); }
    const List<std::string>& djslArray() const { return djsl_.of(djsl); }
    const List<std::string>& ewxzArray() const { return ewxz_.of(ewxz); }
    const List<std::string>& ewdsfArray() const { return ewdsf_.of(ewdsf); }
    double bgTime() const; // its daily start, in ms after midnight

    RECORD(RaceInfoVO, (Record),
           (id, mc, fj, fjlx, zddt, ttrs, jjrs, zwq, fwq, jzwq, sl, pq, hj, sjfw, hdsx, rsxx, rssx, ttjf, gb, gs, djjl,
            djsl, ewxz, ewdsf, zdlx, js, shjs, xl, wdsj, fhsj, jz, dsf, bsjf, vip, dymbsjf, dymjz, dymdsf, txsj))

private:
    RowEntries zddt_, ttrs_, jjrs_, zwq_, sjfw_, hdsx_, ttjf_, djjl_, djsl_, ewxz_, ewdsf_;
};

class RaceInfoConfig : public BaseConfig<RaceInfoConfig, RaceInfoVO> {
public:
    static constexpr std::string_view orderKey = "id";
};

} // namespace qm
