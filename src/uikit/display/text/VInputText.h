#pragma once
#include "platform/display/tree/TextField.h"

namespace qm {

/// One line to type in. With a limit, typing ends once the text has that many bytes in GB2312.
class VInputText : public TextField {
public:
    static constexpr std::string_view INPUT_STR = "INPUT"; // sent for each input, when `inputDispatch` is on

    VInputText(double width, double height, double size = 13, uint32_t color = 0, std::string_view font = "SimSun",
               bool bold = false, bool underline = false, bool italic = false, std::string_view align = "left",
               std::optional<AutoSize> autoSize = {});

    void setMaxChars(int count);
    void setColor(uint32_t rgb);
    bool inputDispatch = false;
    bool maskKeyWorld() const { return maskKeyWorld_; }
    void setMaskKeyWorld(bool on); // words of the filter list become "***" while typing
    void dispose();

private:
    void onTextInput(Event& event);
    void onChange();
    bool maskKeyWorld_ = false;
    int byteLimit_ = 0; // 0: none
};

} // namespace qm
