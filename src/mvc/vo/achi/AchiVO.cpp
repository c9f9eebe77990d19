/*
 * Reads achievements and their rewards from XML and derives texts and picture addresses from the
 * ids. AchiVO::valueOfXml links each achievement to its category in AchievementTypeConfig, so that
 * table has to be filled beforehand.
 */
#include "mvc/vo/achi/AchiVO.h"

#include "config/AchievementConfig.h"
#include "config/AwardVO.h"
#include "config/LanManager.h"
#include "config/ResourceUrl.h"
#include "mvc/vo/Attributes.h"

namespace qm {

// Category 3 uses the texts "at_3" and "at_3_ms". They are fetched once, here, while an AchiVO
// fetches its texts at each call.
AchiTypeVO::AchiTypeVO(int32_t id)
    : id(id), name(text("at_" + toText(id))), description(text("at_" + toText(id) + "_ms")) {}

Ref<AchiRewardVO> AchiRewardVO::valueOfXml(const std::vector<Xml>& rewards) {
    auto reward = make<AchiRewardVO>();
    // Without a reward element an empty one stands in, so the amounts become NAN and no props are
    // added.
    const Xml element = rewards.empty() ? Xml() : rewards.front();
    const auto amount = [&element](std::string_view name) {
        const Xml child = element.child(name);
        // NAN keeps a currency that is not named apart from one given as 0. It equals nothing,
        // itself included, so test it with std::isnan.
        return child.exists() ? toNumber(child.attr("value")) : NAN;
    };
    reward->vd = amount("vd");
    reward->integral = amount("integral");
    reward->gold = amount("gold");
    reward->achiPoints = amount("achiPoints");
    reward->exp = amount("exp");
    for (const Xml& props : element.children("props")) {
        // The first props element without a prop ends the list, even if others follow.
        if (!props.child("prop").exists()) break;
        reward->props.push_back(AchiRewardProp::valueOfXml(props));
    }
    return reward;
}

Ref<AchiVO> AchiVO::valueOfXml(const Xml& element) {
    auto achi = make<AchiVO>();
    read(element, "id", achi->id, "target", achi->target);
    achi->type = AchievementTypeConfig::instance().types.getValue(element.attr("typeId"));
    achi->reward = AchiRewardVO::valueOfXml(element.children("reward"));
    return achi;
}

std::string AchiVO::name() const { return text("a_" + toText(id)); }
std::string AchiVO::description() const { return text("a_" + toText(id) + "_ms"); }
std::string AchiVO::imageUrl() const { return ResourceUrl::achi_image() + toText(id) + ".jpg"; }
std::string AchiVO::imageUrl_backup() const { return ResourceUrl::achi_image_backup() + toText(id) + ".jpg"; }

} // namespace qm
