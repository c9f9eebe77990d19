/*
 * Turns a slot number into a picture address by joining a folder from ResourceUrl to a file name,
 * with the main and the backup folder sharing one table.
 */
#include "constants/ExchangeConstants.h"

#include "config/ResourceUrl.h"

namespace qm {

namespace {
constexpr std::string_view FILES[] = {"gold.png", "exp.png", "exp.png", "cuBox.png", "agBox.png", "auBox.png"};

std::string image(std::string folder, int32_t index) {
    // The lower bound matters too: a negative index would read before the table.
    bool known = index >= 0 && index < static_cast<int32_t>(std::size(FILES));
    return known ? folder.append(FILES[index]) : "";
}
} // namespace

std::string ExchangeConstants::getImage(int32_t index) { return image(ResourceUrl::reward_image(), index); }
std::string ExchangeConstants::getImage_backup(int32_t index) {
    return image(ResourceUrl::reward_image_backup(), index);
}

} // namespace qm
