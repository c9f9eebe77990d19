#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PackageVO;
class PicContainer;
class TextButton;
class TextTab;
class WeaponVO;

/// One weapon: picture and name.
class QiangItemView : public BaseObject {
public:
    explicit QiangItemView(const Skin& skin) : BaseObject(skin, false, true) {}
    void initData(const Ref<WeaponVO>& weapon);

    Ref<TextField> txtName;
    Ref<PicContainer> image;
    RECORD(QiangItemView, (BaseObject), (txtName, image))
};

/// The throwables of a pack.
class BombItemView : public BaseObject {
public:
    explicit BombItemView(const Skin& skin) : BaseObject(skin, false, true) {}
    void initData(const Ref<WeaponVO>& grenade, const Ref<WeaponVO>& flashBomb, const Ref<WeaponVO>& smokeBomb);

    Ref<TextField> txtName0, txtName1, txtName2;
    Ref<PicContainer> pic0, pic1, pic2;
    RECORD(BombItemView, (BaseObject), (txtName0, txtName1, txtName2, pic0, pic1, pic2))
};

/// The choice of a weapon pack in a battle. It opens with the pack that was chosen last.
class PackageView : public BaseObject {
public:
    static constexpr const char* PACKAGE_NULL_EVENT = "PACKAGE_NULL_EVENT"; // sent when the selected pack doesn't exist
    using Packages = HashMap<Ref<PackageVO>>;                               // by their numbers, "1" to "5"

    explicit PackageView(const Packages& weapons = {})
        : BaseObject("ui.battle.PackageView", true, true), weapons(weapons) {}

    Packages weapons;
    void refresh();                               // shows the pack in use
    void showItems(int index) { _index = index; } // what "OK" will choose; 1 to 5
    void onSelectPackIndex(int32_t index);        // notes the pack that is now in use, 1 to 5
    void dispose();

    Ref<TextTab> tab;
    Ref<QiangItemView> weapon0, weapon1, weapon2; // primary, secondary, melee
    Ref<BombItemView> weapon3;
    Ref<TextButton> btnOk;
    RECORD(PackageView, (BaseObject), (tab, weapon0, weapon1, weapon2, weapon3, btnOk))

protected:
    void built() override;

private:
    struct Statics {
        int _lastIndex = 0; // the tab of the last choice
    };
    static Statics& s();
    void selectTab(int index);
    void onSure();

    int _index = 1;
};

} // namespace qm
