#pragma once
#include "platform/display/tree/Sprite.h"

class Bitmap;
class TextField;

namespace qm {

/// Stands in for the game on a runtime that can't show it: a text while a page of help is loaded. Begins once it is on
/// the stage and stays there; the program does not go on behind it.
class PluginGuide : public Sprite {
protected:
    PluginGuide();
    void onStage(Stage& stage) override;
    virtual void begin() = 0;

    void write(const std::string& text); // behind what is there
    /// A picture from the backup root. One that can't be loaded leaves everything as it is.
    void load(const std::string& file, Function<void(const Ref<Bitmap>&)> done);
    void showPage(const Ref<Bitmap>& page);
    /// Now and whenever the stage has another size.
    void place(Function<void(double width, double height)> put);

private:
    Ref<TextField> waiting_;
    bool begun_ = false;
};

/// For a runtime that is too old.
class PluginUpdateGuide : public PluginGuide {
    void begin() override;
    void recommendBrowser();
    void countShowing();
    void addButtons(const Ref<Bitmap>& face);
};

/// For players who have switched the hardware's help off.
class PluginSetGuide : public PluginGuide {
    void begin() override;
};

} // namespace qm
