/*
 * Labels and hides the goods tabs, fills the kind lists and turns the current choice into a kind
 * number. Labels and list entries both come from language keys by way of `texts`, so key order
 * fixes what each index means, and `kind` hands back the bare index.
 */
#include "mvc/ui/goods/GoodsTabs.h"

#include "config/LanManager.h"
#include "mvc/ui/common/components/DropList2.h"
#include "uikit/component/TextTab.h"

namespace qm {

static std::vector<std::string> texts(const GoodsTabs::Keys& keys) {
    std::vector<std::string> all;
    // An empty key skips the lookup but still takes its place, so later labels keep their indices.
    for (const char* key : keys) all.push_back(*key ? lang(key) : "");
    return all;
}

void GoodsTabs::label(TextTab& tab, const Keys& keys) {
    tab.setLabels(texts(keys));
    for (size_t i = 0; i < tab.btnArr().size(); ++i) tab.btnArr()[i]->setVisible(i < keys.size());
}

void GoodsTabs::labelSubTabs(TextTab& tab, int32_t mainTab) {
    switch (mainTab) {
    case WEAPONS: // a drop-down list covers the tab without a label
        // The empty label stands at index 1, which is `PRIMARY`; its button stays visible.
        return label(tab, {"all", "", "storeType11", "storeType12", "storeType13"});
    case EQUIPMENT: return label(tab, {"all", "storeType21", "storeType22", "storeType23", "storeType24"});
    case PROPS: return label(tab, {"all", "storeType31", "storeType32"});
    default: return label(tab, {"all", "storeType01", "storeType02", "storeType03", "storeType04"});
    }
}

void GoodsTabs::fill(DropList2& list, const Keys& keys) { list.setDataProvider(List<std::string>::of(texts(keys))); }

void GoodsTabs::fillKinds(DropList2& weapons, DropList2& adornments) {
    fill(weapons, {"storeTypeWeapon0", "storeTypeWeapon1", "storeTypeWeapon2", "storeTypeWeapon3", "storeTypeWeapon4",
                   "storeTypeWeapon5"});
    // The index counts, not the key's number: choosing "storeTypeFashion6" gives kind 1.
    fill(adornments, {"storeTypeFashion0", "storeTypeFashion6"});
}

int32_t GoodsTabs::kind(int32_t mainTab, int32_t subTab, const DropList2& weapons, const DropList2& adornments) {
    if (mainTab == WEAPONS && subTab == PRIMARY) return weapons.index();
    if (mainTab == EQUIPMENT && subTab == FASHION) return adornments.index();
    return 0;
}

} // namespace qm
