#pragma once
#include "config/BaseConfig.h"

#include <cmath>

namespace qm {

/// An offer: for a time, one of the goods has other prices, durations and marks in the store.
struct CommodityLimitVO : Record {
    std::string starttime, endtime; // local time, "2014-1-31 18:00:00"
    int32_t id = 0;                 // of the goods
    int32_t csfs = 0;               // currency; 0 keeps that of the goods
    std::string rmb;                // prices in paid currency, one for each duration
    std::string cxsj;               // durations in minutes, "-1" for ever
    std::string eventtype;          // marks, as of `CommodityVO::recommend`
    int32_t tag = 0;
    int32_t priority = 0; // ascending, among the offers

    const List<std::string>& realMoney() const { return realMoney_.of(rmb); }
    const List<std::string>& duration() const { return duration_.of(cxsj); }
    const List<std::string>& recommend() const { return recommend_.of(eventtype); }
    double startTime() const, endTime() const; // ms since 1970
    bool isValid() const;                      // now, by the server's clock; both ends count

    RECORD(CommodityLimitVO, (Record), (starttime, endtime, id, csfs, rmb, cxsj, eventtype, tag, priority))

private:
    RowEntries realMoney_, duration_, recommend_;
    mutable double startTime_ = NAN, endTime_ = NAN;
};

/// An offer of which each player may buy only so many.
struct CommodityLimitNumVO : CommodityLimitVO {
    std::string youxibi, jifen; // prices in game coins and points
    int32_t type = 0;           // 0: the goods are sold, and limited, by this offer only; 1: both ends with it
    int32_t sln = 0;            // pieces
    int32_t ds = 0;             // 1: the membership's price factor counts

    CommodityLimitNumVO() { eventtype = "4"; }
    void setType(int32_t value); // decides the tag too
    const List<std::string>& realYouxibi() const { return realYouxibi_.of(youxibi); }
    const List<std::string>& realJifen() const { return realJifen_.of(jifen); }

    void filled() override { setType(type); }
    RECORD(CommodityLimitNumVO, (CommodityLimitVO), (youxibi, jifen, type, sln, ds))

private:
    RowEntries realYouxibi_, realJifen_;
};

/// The offers, by goods id. Empty in the logic worker.
class LimitPropsConfig : public BaseConfig<LimitPropsConfig, CommodityLimitVO> {
public:
    static constexpr std::string_view orderKey = "id";
};
class LimitNumPropsConfig : public BaseConfig<LimitNumPropsConfig, CommodityLimitNumVO> {
public:
    static constexpr std::string_view orderKey = "id";
};

} // namespace qm
