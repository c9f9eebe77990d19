/*
 * Lets this client's player report another one. `built` sets the captions and the reasons, and
 * `updateContents` refills the players and the numbers of reports left. The handlers of the two
 * lists note the choice in `_curSelected` and `_curSelectedReason`. `onOk` reads both, and either
 * shows why the report is refused or has `send` pass it to the server and closes the view.
 */
#include "battle/render/overlay/ComplaintView.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "config/ComplaintConfig.h"
#include "config/LanManager.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

RECORD_TABLE(ComplaintView)

static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }

// --- Filling it --------------------------------------------------------------------------------------------------

void ComplaintView::built() {
    BaseObject::built();
    txtNameT->setText(lang("comp_pro"));
    txtReasonT->setText(lang("comp_reas"));
    txtCurLastT->setText(lang("comp_btlc"));
    txtTodayLastT->setText(lang("comp_dayc"));
    // Stands there until `updateContents` puts in the real numbers.
    txtCurLast->setText("-1");
    txtTodayLast->setText("-1");
    btnOk->setLabel(lang("confirm"));
    btnCancel->setLabel(lang("cancel0"));

    // The blank first entry stands for "nothing chosen yet", so that a report needs a deliberate
    // choice. `dropName` gets one too.
    List<std::string> reasons = List<std::string>::of({""});
    for (const std::string& key : ComplaintConfig::s().comp_reasons) reasons.push(lang(key));
    dropName->setDataProvider(List<std::string>::of({""}));
    dropReason->setDataProvider(reasons);
    // The blank entry takes index 0, so entry 3 belongs to element 2 of `_players`.
    dropName->selectedHandler = guarded(this, [this](int index) { _curSelected = _players.get(index - 1); });
    // Kept as the text shown. `reasonWithText` turns it back into its key when "OK" is clicked.
    dropReason->selectedHandler = guarded(this, [this](int) { _curSelectedReason = dropReason->text(); });
    btnOk->clickHandler = bind(this, &ComplaintView::onOk);
    btnCancel->clickHandler = [] { render().uiManager->disposeComplaint(); };
}

// The names and `_players` must come from the same players in the same order, since an entry's
// index is all that leads back to a player.
void ComplaintView::updateContents() {
    const QMBattleInfoManager& info = *render().battleInfoManager;
    List<std::string> names = List<std::string>::of({""});
    _players = List<Ref<QMRenderPlayer>>::of(info.netPlayers.getArray()); // chosen by index, as names may be the same
    for (const Ref<QMRenderPlayer>& player : _players.items()) names.push(player->playerBattleVo->player->name);
    dropName->setDataProvider(names);
    dropReason->setIndex(0);
    // Cleared after the lists have changed, so that a choice their handlers may have noted
    // meanwhile is dropped as well.
    _curSelected = nullptr;
    _curSelectedReason.clear();
    txtTip->setText("");
    txtCurLast->setText(toText(info.localPlayer->sueBattleCnt));
    txtTodayLast->setText(toText(info.localPlayer->sueDayCnt));
}

// --- Sending it --------------------------------------------------------------------------------------------------

std::string ComplaintView::reasonWithText(const std::string& shown) {
    // The blank entry must not match a reason, even if some reason's text were empty.
    if (shown.empty()) return {};
    for (const std::string& key : ComplaintConfig::s().comp_reasons)
        if (lang(key) == shown) return key;
    // `onOk` treats an unknown text like no choice. Of two reasons with the same text, the first
    // configured one is found.
    return {};
}

// Compares accounts, since names may be the same and the chosen object may no longer be the one in
// the list.
bool ComplaintView::isHere(const Ref<QMRenderPlayer>& player) const {
    return player && std::ranges::any_of(render().battleInfoManager->netPlayers.getArray(), [&](const auto& other) {
               return other->playerBattleVo->player->account == player->playerBattleVo->player->account;
           });
}

void ComplaintView::onOk() {
    constexpr int64_t soonest = 60'000; // ms that this client's player must have been in the battle before he complains
    // The checks below run from top to bottom and the first that fails gives the message. With no
    // reports left and no player chosen, the player reads "comp_nobtlc". As for time, after
    // joining at 100,000 ms he is refused at 159,999 and let through at 160,000.
    const QMRenderPlayer& self = *render().battleInfoManager->localPlayer;
    const std::string reason = reasonWithText(_curSelectedReason);
    const char* refusal = self.sueBattleCnt <= 0                                        ? "comp_nobtlc"
                          : self.sueDayCnt <= 0                                         ? "comp_nodayc"
                          : !isHere(_curSelected)                                       ? "comp_nopro"
                          : reason.empty()                                              ? "comp_noreas"
                          : Clock::runtimeMs() - render().localJoinBattleTime < soonest ? "comp_nobtlt"
                                                                                        : nullptr;
    if (refusal) return txtTip->setText(lang(refusal));
    // `isHere` has already turned away null, so `_curSelected` can be dereferenced.
    send(*_curSelected, reason);
    render().uiManager->disposeComplaint();
}

void ComplaintView::send(const QMRenderPlayer& player, const std::string& reason) {
    auto request = make<BattleSue>();
    request->ac = make<UserID>();
    // Account and platform together name the reported player. The reason goes out as its key,
    // which doesn't depend on the language of the client.
    request->ac->aid = player.playerBattleVo->player->account;
    request->ac->pf = player.playerBattleVo->player->platform;
    request->r = reason;
    ZNetManager::instance().notifyServer(BattleSue::serverletName, request);
}

} // namespace qm
