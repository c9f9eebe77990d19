/*
 * Sets up a lobby in which goods can be bought, repaired and opened. The constructor fills the
 * catalogue, clocks, balances and packages before it sends SHOW_CONTAINER_VIEW, then drops the
 * requests made so far. Tests read what follows through said() and asked().
 */
#pragma once
#include "mvc/ui/mobileStorage/StorageView.h"
#include "mvc/ui/mobileStore/MobileStoreView.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "tests/mvc/ui/StagedLobby.h"

namespace qm {

/// A player with money, an open package and no lock, whose screens the test opens.
struct Trade : StagedLobby {
    explicit Trade(std::string_view lobby = "mobile") : StagedLobby(lobby) {
        fillGoods();
        PropConfig::instance().FIX_COINS = 1;
        QMGameEngine::s().serverTime = now;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        player().gold = player().realMoney = player().integral = 1000;
        house->warehouseLock = make<InvL>();
        house->warehouseLock->s = InvL::STATUS_DELETE;
        // Packages 1 and 2 are open, 3 to 5 are closed.
        for (int32_t number = 1; number <= 5; ++number) {
            auto package = make<PackageVO>();
            package->packageIndex = number;
            package->isOpen = number <= 2;
            package->endTime = -1;
            house->packages.push(toText(number), package);
        }
        ui.popupContainer = make<Sprite>();
        stage->add(ui.popupContainer);
        send(Names::SHOW_CONTAINER_VIEW);
        // Reading the requests empties them, so a test counts only its own.
        asked();
    }
    PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
    // This is the catalogue's entry, so a duration set on it shows in later offers.
    Ref<CommodityVO> goods(int32_t id) { return PropConfig::instance().getCommodity(id); }

    /// The toasts and notifications without the busy indicator's.
    Lines said() {
        Lines lines = told();
        std::erase_if(lines, [](const std::string& line) { return line.ends_with("_LOAD_VIEW"); });
        return lines;
    }

    /// The goods of a list.
    static std::vector<int32_t> ids(const BaseObject& list) {
        std::vector<int32_t> ids;
        for (const Value& item : list.userData().items().items()) ids.push_back(item.as<CommodityVO>()->id);
        return ids;
    }

    static constexpr double now = 1.7e12;
    // Set before the constructor's body runs, which already fills it.
    Ref<WarehouseProxy> house = model<WarehouseProxy>();
};

} // namespace qm
