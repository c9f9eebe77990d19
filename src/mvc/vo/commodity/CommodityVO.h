#pragma once
#include "platform/data/Record.h"

#include <cmath>

namespace qm {

struct CommodityLimitNumVO;
struct CommodityLimitVO;

/// Goods of any kind: what they are, cost and how long they last. Either an entry of the catalogue (`PropConfig`), read
/// from a row of the goods table, or an item that the player owns, made by `getData` of its kind from the server's
/// record.
///
/// An offer may for a time replace price, duration and marks; it comes and goes with the server's clock, without event.
/// The `original` twins tell what the table says.
class CommodityVO : public Record {
public:
    // Store flags of offers with limited stock.
    static constexpr int32_t TAG_LIMIT_NUM_0 = 6, TAG_LIMIT_NUM_1 = 7;
    // Ids in award lists that are no goods.
    static constexpr int32_t VD_ID = 9990, GB_ID = 9991, SCORE_ID = 9992, LADDER_SCORE_ID = 9993, EX_ID = 9994,
                             ACHIEVE_POINT_ID = 9995, MEDAL_ID = 9996;
    static constexpr int32_t BULLET_ID = 9001, GOLD_BULLET_ID = 9002, PART_ID = 9011; // of the shooting range
    // Goods that open a rename screen.
    static constexpr int32_t CHANGE_NAME_CARD = 2259, CHANGE_TEAM_NAME_CARD = 2273;

    // --- Kinds, by type code -------------------------------------------------------------------------------------
    static bool isWeapon(int32_t type), isMaterial(int32_t type), isProps(int32_t type), isRole(int32_t type),
        isEvil(int32_t type);
    static bool isEquipment(int32_t type), isAdornment(int32_t type); // adornments are equipment
    static std::string typeDic(int32_t type);                         // "Pistol" and the like; "" for no weapon
    static bool canLevelup(const Ref<CommodityVO>& commodity);        // a ladder weapon below the top

    // --- What it is ----------------------------------------------------------------------------------------------
    int32_t id = 0;
    std::string name; // key of its texts, pictures and models
    int32_t type = 0;
    std::string displayName() const, description() const, ladderDescription() const;
    std::string detailType() const; // the kind of a weapon, as shown

    // --- In the store --------------------------------------------------------------------------------------------
    int32_t priority = 0; // ascending
    int32_t levelLimit = 0, rewardDays = 0;
    int32_t tag() const, currencyType() const; // an offer has its own; below 1 it is not for sale
    int32_t originalCurrencyType() const { return currencyType_; }
    std::string currencyTypeStr() const;
    List<std::string> recommend() const; // "1" activity, "2" hot, "3" permanent, "4" limited stock
    void setTag(int32_t tag) { tag_ = tag; }
    void setCurrencyType(int32_t currency) { currencyType_ = currency; }
    void setRecommend(List<std::string> marks) { recommend_ = std::move(marks); }

    // --- Prices, one for each duration; 0 without such a one -----------------------------------------------------
    // The better of discount and membership counts
    double discount = NAN; // 1 for the full price
    List<std::string> integral;
    List<std::string> gold() const, realMoney() const;
    List<std::string> originalGold() const { return gold_; }
    List<std::string> originalRealMoney() const { return realMoney_; }
    void setGold(List<std::string> prices) { gold_ = std::move(prices); }
    void setRealMoney(List<std::string> prices) { realMoney_ = std::move(prices); }
    double getGoldByIndex(int32_t index) const, getOriginalGoldByIndex(int32_t index) const;
    double getRealMoneyByIndex(int32_t index) const, getOriginalRealMoneyByIndex(int32_t index) const;
    double getIntegralByIndex(int32_t index) const, getOriginalIntegralByIndex(int32_t index) const;
    int32_t getDiscountPrice(int32_t price) const;
    int32_t maxGold() const, maxRealMoney() const;

    // --- Durations in days, "-1" for ever ------------------------------------------------------------------------
    List<std::string> duration() const;
    List<std::string> originalDuration() const { return duration_; }
    void setDuration(List<std::string> days) { duration_ = std::move(days); }
    std::vector<std::string> durationType() const, originalDurationType() const;               // "7"
    std::vector<std::string> durationDescription() const, originalDurationDescription() const; // "7 days"
    int32_t getForeverIndex() const, getOriginalForeverIndex() const;                          // -1 when it has an end
    int32_t priceIndex = 0;                                                                    // the chosen one

    // --- Offers --------------------------------------------------------------------------------------------------
    void setLimitInfo(const Ref<CommodityLimitVO>& offer);
    void setLimitNumInfo(const Ref<CommodityLimitNumVO>& offer); // also becomes the offer, unless it is none
    bool isLimit() const;                                        // an offer holds now
    double lastTime() const;                                     // ms until its end
    double originalLastTime() const { return 0; }
    bool vipDiscount2() const;     // whether the membership's price factor counts
    int32_t limitDiscount() const; // the former price of an offer for paid currency; -1
    int32_t limitPriority() const;
    int32_t limitBuyNum() const; // how many one player may buy; -1
    double activityStartTime() const, activityEndTime() const;
    int32_t limitNum = -1; // left in stock; -1 not known
    bool canntBuy = false; // no more for this player

    // --- An item that the player owns ----------------------------------------------------------------------------
    double buyDate = NAN, endDate = NAN; // ms since 1970; endDate -1 for ever
    int32_t slotIndex = 0;
    int32_t maxStacked = 0; // pieces that a slot holds
    int32_t isTransaction = 0;
    bool isNew = false;
    bool isExpired() const;
    virtual bool isInUse() const { return false; } // worn, or in a weapon package
    // Rounded up; -1 when over, or without end.
    int32_t remainDays() const, remainHours() const, remainMinuts() const;

    // --- Pictures, each with a twin on the backup root -----------------------------------------------------------
    std::string assetUrl() const, asseturl_debug() const; // the folder, below either root
    std::string smallUrl() const, smallUrl_backup() const;
    std::string wireframeUrl() const, wireframeUrl_backup() const;
    std::string dailyUrl() const, dailyUrl_backup() const;
    std::string achiRewardUrl() const, achiRewardUrl_backup() const;

    RECORD(CommodityVO, (Record), (id, name, type, priority, levelLimit))

protected:
    /// What every kind's row says of the store: from the row itself, and from the element that holds price and
    /// duration.
    void readRow(const Xml& row);
    void readPrices(const Xml& element);
    void readStacking(const Xml& element);
    void attachOffers();
    /// What an owned item takes over from its entry.
    void copyEntry(const CommodityVO& entry);
    /// The catalogue's entry of that id, if it is of that class; else the missing id is counted.
    template <class Kind>
    static Ref<Kind> entryOf(int32_t id) {
        Ref<Kind> entry = commodity(id).template as<Kind>();
        if (!entry) countMissing(id);
        return entry;
    }
    static void countMissing(int32_t id);

private:
    static Ref<CommodityVO> commodity(int32_t id);
    /// The offer that holds now, if it has a stock.
    Ref<CommodityLimitNumVO> stockOffer() const;
    /// An offer's list, unless it has none or the stock is used up.
    const List<std::string>& offered(const List<std::string>& offer, const List<std::string>& table) const;
    double price(const List<std::string>& prices, int32_t index, bool withMembership) const;
    double discounted(double price, bool withMembership) const;
    int32_t remaining(double unitMs) const;

    int32_t tag_ = 0, currencyType_ = 0;
    List<std::string> gold_, realMoney_, duration_, recommend_;
    Ref<CommodityLimitVO> limitInfo_;
    Ref<CommodityLimitNumVO> limitNumInfo_;
};

} // namespace qm
