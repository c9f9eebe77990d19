#pragma once
#include "uikit/component/TextButton.h"

namespace qm {

/// An activity's name, marked when it is new.
class ItemActivity : public TextButton {
public:
    explicit ItemActivity(const Skin& skin) : TextButton(skin) {}
    bool isNew() const { return isNew_; }
    void setIsNew(bool on);

private:
    Ref<Clip> mark_;
    bool isNew_ = false;
};

/// A top payer (`PPy`): the rank, the name with its beginning hidden, what was paid.
class ChargeRankItem : public BaseObject {
public:
    static constexpr int WIDTH = 364, HEIGHT = 28;
    void setUserData(const Value& entry) override;
    static std::string getMaskName(const std::string& name);

protected:
    void built() override;

private:
    Ref<TextField> txtRank, txtName, txtCharge;
};

} // namespace qm
