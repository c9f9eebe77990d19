#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class QMRenderPlayer;
class TextButton;

/// Reports a player of the battle for one of the configured reasons. The server limits the number of reports.
class ComplaintView : public BaseObject {
public:
    ComplaintView() : BaseObject("ui.ComplaintView", true, true) {}
    void updateContents(); // before each showing
    void dispose() { destroy(); }

    Ref<TextField> txtNameT, txtReasonT, txtCurLastT, txtTodayLastT; // captions
    Ref<TextField> txtCurLast, txtTodayLast, txtTip;
    Ref<DropList2> dropName, dropReason;
    Ref<TextButton> btnOk, btnCancel;

    RECORD(ComplaintView, (BaseObject),
           (txtNameT, txtReasonT, txtCurLastT, txtTodayLastT, txtCurLast, txtTodayLast, txtTip, dropName, dropReason,
            btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    bool isHere(const Ref<QMRenderPlayer>& player) const; // false for null and for players who have left
    void send(const QMRenderPlayer& player, const std::string& reason);
    static std::string reasonWithText(const std::string& text); // the key of the reason with this text, or ""

    List<Ref<QMRenderPlayer>> _players; // in the order of the drop-down list
    Ref<QMRenderPlayer> _curSelected;
    std::string _curSelectedReason;
};

} // namespace qm
