#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A post that clan members hold.
struct TeamDutyVO : Record {
    int32_t post = 0;
    std::string rights;   // "1,2,5"; one that begins with 0 gives none
    int32_t rank = 0;     // the greater, the higher
    int32_t limitNum = 0; // members that may hold it

    List<int32_t> right() const;
    std::string postName() const;

    RECORD(TeamDutyVO, (Record), (post, rights, rank, limitNum))
};

/// The posts of a clan. Lists begin with the highest one, the leader's.
class TeamDutyConfig : public BaseConfig<TeamDutyConfig, TeamDutyVO> {
public:
    static constexpr std::string_view orderKey = "post";
    static constexpr int32_t RIGHT_VIEW = 0, RIGHT_ANNOUNCE = 1, RIGHT_APPLY = 2;
    static constexpr int32_t RIGHT_MEMBER = 3; // members of lower posts
    static constexpr int32_t RIGHT_ASSIGN = 4; // gifts, to any member
    static constexpr int32_t RIGHT_RECRUIT = 5, RIGHT_EXTEND = 6, RIGHT_DISMISS = 7;

    static void init(ByteArray& file);

    static std::vector<Ref<TeamDutyVO>> getAllDuty();
    static std::vector<int32_t> getAllPosts();
    static int32_t maxPost() { return instance().maxPost_; } // 0 when there is no post
    static int32_t minPost() { return instance().minPost_; }
    static bool isHighRank(int32_t post0, int32_t post1); // whether the first stands above the second

    static List<int32_t> getAllRights(); // of the highest post
    static List<int32_t> getRightsByPost(int32_t post);
    static int32_t getLimitNum(int32_t post);
    static std::string getRightName(int32_t rightId), getPostName(int32_t postId);

private:
    int32_t maxPost_ = 0, minPost_ = 0;
};

} // namespace qm
