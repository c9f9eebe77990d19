#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ShootChangeItemVO;
class ShootingView;
class Slice;
class TaskNewView;
class TaskVO;
class TextTab;
struct LtI;
struct MissionStatus;
struct RIRe;
struct UsBRe;

/// Base of two popups, the missions and the shooting range. They share a skin that contains the pages of both.
class TaskRangePopup : public BaseObject {
public:
    Ref<TextTab> tab;
    Ref<Button> btnClose;
    Ref<ShootingView> shooting;
    Ref<TaskNewView> task;

    // --- The missions --------------------------------------------------------------------------------------------
    void setDataProvider(const HashMap<Ref<TaskVO>>& tasks);
    void setExchanged(const List<int32_t>& flags);
    void changeExchange();
    void resetItem(const Ref<TaskVO>& claimed, const List<Ref<MissionStatus>>& nextMissionProgress);

    // --- The range -----------------------------------------------------------------------------------------------
    void getRangeInfo(const Ref<RIRe>& info);
    void useBullet(const Ref<UsBRe>& reward, int32_t useGold);
    void stopBullet();
    void changeWeapon(const Ref<ShootChangeItemVO>& item);
    void buyBullet(int32_t num);
    void showAnno(const List<Ref<LtI>>& list);

    void destroy() override;

    RECORD(TaskRangePopup, (BaseObject), (tab, btnClose, shooting, task))

protected:
    TaskRangePopup() : BaseObject("ui.TaskShootingView", true, true) {}
    /// Shows the first of `pages` and hides the others. `title`: language key of the visible tab; `other`: that of the
    /// tab that stays hidden.
    void showPage(const char* title, const char* other, const std::vector<Ref<DisplayObject>>& pages);

private:
    Ref<Slice> pages_;
};

/// The missions. Sends "close".
class TaskShootingView : public TaskRangePopup {
protected:
    void built() override;
};

/// The shooting range. Requests its data whenever its tab is chosen.
class TaskShootingView2 : public TaskRangePopup {
protected:
    void built() override;

private:
    void onTab(int index);
    void onClose();
};

} // namespace qm
