#include "config/race/RaceInfoConfig.h"

#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/data/ObjectCodec.h"

namespace qm {

RECORD_TABLE(RaceInfoVO)

std::vector<std::string> RaceInfoVO::zddtArray() const { return splitList(zddt, ","); }
std::vector<std::string> RaceInfoVO::ttrsArray() const { return splitList(ttrs, ","); }
std::vector<std::string> RaceInfoVO::jjrsArray() const { return splitList(jjrs, ","); }

RaceInfoConfig& RaceInfoConfig::instance() { return perWorker<RaceInfoConfig>(); }

void RaceInfoConfig::init(ByteArray& bytes) {
    Value rows = decodeObject(bytes);
    for (int i = 0; i < rows.size(); ++i) {
        auto race = make<RaceInfoVO>();
        fill(*race, rows.at(i));
        instance().h.push(toText(race->id), race);
    }
}
Ref<RaceInfoVO> RaceInfoConfig::getVO(const std::string& id) { return instance().h.getValue(id); }

} // namespace qm
