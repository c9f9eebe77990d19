#include "mvc/ui/exercise/TrainTabView.h"

#include "config/LanManager.h"
#include "constants/ClassConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

TrainTabView::TrainTabView() {
    const double scale = VTextArea::s().textSizeScale; // the background is scaled like the text
    const auto ground = LoadManager::getBmp(std::string(ClassConstants::EXERCISE_TAB_BG));
    ground->setScale(scale);
    add(ground);
    std::string exercises;
    for (const char* key :
         {"train_tab_move_left", "train_tab_move_right", "train_tab_move_foward", "train_tab_move_back",
          "train_tab_move_to_barrier", "train_tab_pass_barrier", "train_tab_shoot", "train_tab_throw", "train_tab_cut"})
        exercises += text(key) + "\n";
    auto text = make<VTextArea>(exercises, 189, 357, 0xFFFFFF, 2, "Microsoft Yahei", 14, "left");
    text->setAutoSize(AutoSize::left); // as high as its lines, so that the list can be centred by its height
    text->setPosition(34 * scale, 28 * scale);
    add(text);
}

} // namespace qm
