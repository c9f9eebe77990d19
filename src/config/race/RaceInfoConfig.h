#pragma once
#include "platform/data/HashMap.h"
#include "platform/data/Record.h"

namespace qm {

/// One scheduled competition. Lists are texts with commas, an entry for each of its rounds.
struct RaceInfoVO : Record {
    int32_t id = 0;
    std::string zddt; // maps
    std::string ttrs; // players eliminated
    std::string jjrs; // players who advance

    std::vector<std::string> zddtArray() const;
    std::vector<std::string> ttrsArray() const;
    std::vector<std::string> jjrsArray() const;
    RECORD(RaceInfoVO, (Record), (id, zddt, ttrs, jjrs))
};

/// The competitions, by id.
class RaceInfoConfig {
public:
    static RaceInfoConfig& instance();
    /// Adds the rows of a table file.
    static void init(ByteArray& bytes);
    static Ref<RaceInfoVO> getVO(const std::string& id);

    HashMap<Ref<RaceInfoVO>> h;
};

} // namespace qm
