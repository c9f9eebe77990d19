/*
 * Answers what clan posts may do and how they rank. Nearly all of it rests on getAllDuty, which
 * sorts by rank, highest first; the lists of posts, the comparison of two posts and the cached
 * highest and lowest post follow from that order.
 */
#include "config/team/TeamDutyConfig.h"

#include "config/LanManager.h"

namespace qm {

RECORD_TABLE(TeamDutyVO)

List<int32_t> TeamDutyVO::right() const {
    auto ids = List<int32_t>::of();
    for (const std::string& id : split(rights, ",")) ids.push(toInt32(id));
    // A leading 0 cancels whatever follows, so "0,1,2" yields an empty list.
    if (ids.at(0) == TeamDutyConfig::RIGHT_VIEW) ids.clear();
    return ids;
}
std::string TeamDutyVO::postName() const { return TeamDutyConfig::getPostName(post); }

void TeamDutyConfig::init(ByteArray& file) {
    BaseConfig::init(file);
    // The rows must be loaded by now, since the two bounds are taken from them.
    std::vector<int32_t> posts = getAllPosts();
    if (posts.empty()) return;
    instance().maxPost_ = posts.front();
    instance().minPost_ = posts.back();
}

std::vector<Ref<TeamDutyVO>> TeamDutyConfig::getAllDuty() {
    auto duties = rows();
    // Posts of equal rank keep their table order.
    std::stable_sort(duties.begin(), duties.end(), [](const auto& a, const auto& b) { return a->rank > b->rank; });
    return duties;
}

std::vector<int32_t> TeamDutyConfig::getAllPosts() {
    std::vector<int32_t> posts;
    for (const auto& duty : getAllDuty()) posts.push_back(duty->post);
    return posts;
}

bool TeamDutyConfig::isHighRank(int32_t post0, int32_t post1) {
    auto posts = getAllPosts();
    auto first = std::find(posts.begin(), posts.end(), post0);
    auto second = std::find(posts.begin(), posts.end(), post1);
    // An unknown first post is at end() and so never comes before the second; equal posts give
    // false too.
    return second != posts.end() && first < second;
}

List<int32_t> TeamDutyConfig::getAllRights() {
    auto duties = getAllDuty();
    // The highest post's rights stand for the full set.
    return duties.empty() ? List<int32_t>::of() : duties.front()->right();
}
List<int32_t> TeamDutyConfig::getRightsByPost(int32_t post) {
    Ref<TeamDutyVO> duty = getVO(post);
    return duty ? duty->right() : List<int32_t>::of();
}
int32_t TeamDutyConfig::getLimitNum(int32_t post) {
    Ref<TeamDutyVO> duty = getVO(post);
    return duty ? duty->limitNum : 0;
}

std::string TeamDutyConfig::getRightName(int32_t rightId) { return lang("teamRight" + toText(rightId)); }
std::string TeamDutyConfig::getPostName(int32_t postId) { return lang("teamPost" + toText(postId)); }

} // namespace qm
