#pragma once
#include "mvc/base/BaseMediator.h"

class Sprite;

namespace qm {

class TrainTabView;
class TrainTipView;
class TrainUI;
class VTextArea;

/// What the training course shows over its battle. The views lie directly on the stage, not in the lobby's layers.
class UITrainMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIExerciseMediator";
    UITrainMediator();
    ~UITrainMediator() override;

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    /// Replaces the view in `slot` by a new one, on top of the stage.
    template <class View, class... A>
    void replace(Ref<View>& slot, A&&... arguments);
    void showCornerTip(const std::string& text);
    void showMask();
    void disposeAll();
    bool handlePrompt(const Notification& notification); // returns whether the prompts must be laid out again
    void resizeUI() const;

    Ref<TrainTipView> _tipMain;
    Ref<VTextArea> _tipCorner;
    Ref<TrainTabView> _tipTab;
    Ref<Sprite> _backgroundMask;
    Ref<TrainUI> _prompts; // null except during the course
};

} // namespace qm
