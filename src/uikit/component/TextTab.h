#pragma once
#include "uikit/component/Button.h"

namespace qm {

/// A tab bar made of the skin's children "item0", "item1" ...; at most one tab is selected, none at first.
class TextTab : public BaseObject {
public:
    explicit TextTab(const Skin& skin = {});

    /// Called for each selection by a click or by `setIndex`.
    Function<void(int)> selectedHandler;

    int index() const { return selected_; } // -1: none
    virtual void setIndex(int index);
    virtual void setSelectedIndex(int index); // selects without calling the handler; -1: no tab
    void setLabels(const std::vector<std::string>& labels);
    void disable(int index);
    const std::vector<Ref<ILabelBtn>>& btnArr() const { return btnArr_; }
    void destroy() override;

protected:
    void built() override;
    virtual void initBtns(); // makes text buttons
    void clickHandler(int index) { setIndex(index); }

    std::vector<Ref<ILabelBtn>> btnArr_;
    int selected_ = -1;
};

/// A tab bar of complex buttons.
class ComplexTab : public TextTab {
public:
    explicit ComplexTab(const Skin& skin = {});
    void cancelAll();
    // Below 0: none is selected, and the handler is not called.
    void setIndex(int index) override;
    void setSelectedIndex(int index) override;

protected:
    void initBtns() override;
};

/// A tab bar of plain buttons.
class BaseTab : public BaseObject {
public:
    explicit BaseTab(const Skin& skin = {});

    Function<void(int)> selectedHandler;
    int index() const { return selected_; }
    void setIndex(int index);
    void setSelectedIndex(int index); // selects without calling the handler
    const std::vector<Ref<Button>>& btnArr() const { return btnArr_; }
    /// Adds tabs. The new tabs' indices start at 0, even if the bar has tabs already.
    void setBtns(const std::vector<Ref<Button>>& btns);
    void destory();

protected:
    void built() override;

private:
    std::vector<Ref<Button>> btnArr_;
    int selected_ = -1;
};

} // namespace qm
