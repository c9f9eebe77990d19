/*
 * Runs the settings screen from two tables, one tying each slider to a setting's id and its field
 * in ToolConfig, the other giving the captions. The config holds whole percents while the sliders
 * work from 0 to 1, and show converts between them. A slider reports its own changes with a
 * notification; this class makes them save only when the defaults are restored.
 */
#include "mvc/ui/mobileSet/MobileSetView.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/mobileSet/SetBarView.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Device.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(MobileSetView)

namespace {
/// In the order in which the defaults are saved.
constexpr struct {
    // Pointers to members let one table serve any instance. A new slider needs a row here to get
    // its id, its value and its default.
    Ref<SetBarView> MobileSetView::* bar;
    int32_t id;
    int32_t ToolConfig::* field;
} settings[] = {
    {&MobileSetView::xAxisBar, KeyCodeUtil::XAXIS_ID, &ToolConfig::xAxis},
    {&MobileSetView::yAxisBar, KeyCodeUtil::YAXIS_ID, &ToolConfig::yAxis},
    {&MobileSetView::musicVolumeBar, KeyCodeUtil::MUSICVOL, &ToolConfig::bgMusicVol},
    {&MobileSetView::soundVolumeBar, KeyCodeUtil::SOUNDVOL, &ToolConfig::efMusicVol},
};
constexpr struct {
    Ref<TextField> MobileSetView::* field;
    const char* text;
} labels[] = {
    {&MobileSetView::title, "设置"},           {&MobileSetView::xAxisT, "X轴灵敏度"},
    {&MobileSetView::yAxisT, "Y轴灵敏度"},     {&MobileSetView::musicVolume, "音乐音量"},
    {&MobileSetView::soundVolume, "音效音量"}, {&MobileSetView::fireTypeT, "开火方式"},
    {&MobileSetView::jumpTypeT, "跳蹲方式"},   {&MobileSetView::changWeaponT, "切换武器"},
    {&MobileSetView::fireFollowT, "开火跟随"},
};
} // namespace

void MobileSetView::built() {
    BaseObject::built();
    for (const auto& label : labels) (this->*label.field)->setText(label.text);
    // The id goes out with each saved value, so it must be set before the slider can save.
    for (const auto& setting : settings) (this->*setting.bar)->initId(setting.id);
    defaultButton->setLabel("恢复默认");
    defaultButton->clickHandler = bind(this, &MobileSetView::onDefault);
    customButton->setLabel("自定义");
    customButton->setDisable(true);
    exitButton->setLabel("退出游戏");
    exitButton->clickHandler = [] { Device::exit(0); };
    closeButton->clickHandler = bind(this, &MobileSetView::onClose);
}

// The player's own settings take precedence. If both are absent, the sliders stay as they are.
// Nothing is saved here, as setValue sends no notification.
void MobileSetView::initData(const Ref<ToolConfig>& userData, const Ref<ToolConfig>& defaultData) {
    userData_ = userData;
    defaultData_ = defaultData;
    if (userData_) show(*userData_);
    else if (defaultData_) show(*defaultData_);
}

void MobileSetView::show(const ToolConfig& values) {
    // Divides by 100.0 and not 100, as integer division would turn 29 into 0 instead of 0.29.
    for (const auto& setting : settings) (this->*setting.bar)->setValue(values.*setting.field / 100.0);
}

void MobileSetView::onDefault() {
    if (!defaultData_) return;
    // Comes before saving, because saveValue reads the value back from the slider.
    show(*defaultData_);
    for (const auto& setting : settings) (this->*setting.bar)->saveValue();
}

void MobileSetView::onClose() { sendNotification(Names::MOBILE_DISPOSE_SET_VIEW); }

// Over a battle the view is closed by the battle's UI manager instead of the lobby's notification.
// Without a render thread nothing happens.
void MobileSetViewInBattle::onClose() {
    if (const auto& battle = QMThreadProxy::instance().renderThread()) battle->uiManager->disposeBattleTool();
}

} // namespace qm
