/*
 * Connects to a program on the same computer and keeps the settings it sends. initGameBoxConfig
 * makes the socket, whose callbacks lead to onReply and onClose of the worker's instance; onReply
 * parses the text, sets isFB and lets init derive the kill icon prefix. getTypeById sorts weapons
 * without using these settings.
 */
#include "config/GameBoxConfig.h"

#include "config/CustomSocket.h"
#include "hub/PreLoader.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/data/Json.h"

namespace qm {

GameBoxConfig& GameBoxConfig::instance() { return perWorker<GameBoxConfig>(); }
GameBoxConfig::~GameBoxConfig() = default;

void GameBoxConfig::initGameBoxConfig() {
    if (PreLoader::s().isInvite) return;
    Ref<CustomSocket>& socket = instance().socket_;
    // Made once; later calls connect the same socket again.
    if (!socket)
        socket =
            make<CustomSocket>([](const std::string& text) { instance().onReply(text); }, [] { instance().onClose(); });
    socket->connect("localhost", port);
}

void GameBoxConfig::onReply(const std::string& text) {
    gbSettings = json::parse(text);
    PreLoader::s().isFB = true;
    init();
}
void GameBoxConfig::onClose() {
    PreLoader::s().isFB = false;
    gbSettings = {};
}

void GameBoxConfig::init() {
    if (gbSettings.none()) return;
    open = true;
    Value kill = gbSettings["kill"];
    // A "kill" of 3 gives the prefix "3"; a missing one or 0 gives an empty prefix.
    bool chosen = !kill.none() && kill.toNumber() != 0;
    setKill(chosen ? kill.toText() : "");
}

bool PreLoader::chatBox() { return GameBoxConfig::instance().chatOpen(); }

int32_t GameBoxWeaponType::getTypeById(int32_t id) {
    struct Kind {
        bool (*is)(int32_t id);
        int32_t type;
    };
    // The first match wins, so narrower kinds stand before wider ones: a double pistol also passes
    // isSecondaryWeapon and would come out as PISTOL if that were tested earlier.
    static constexpr Kind kinds[] = {
        {&WeaponVO::isBayonetRifle, BAYONET_GUN},
        {&WeaponVO::isSniper, SNIPE},
        {&WeaponVO::isShotgun, CONTNS_SHOTGUN},
        {[](int32_t id) { return WeaponVO::isDoubleWeapon(id) && WeaponVO::isPrimaryWeapon(id); }, DOUBLE_GUN},
        {[](int32_t id) { return WeaponVO::isDoubleWeapon(id) && WeaponVO::isSecondaryWeapon(id); }, DOUBLE_PISTOL},
        {&WeaponVO::isSecondaryWeapon, PISTOL},
        {&WeaponVO::isMeleeWeapon, MELEE},
        {&WeaponVO::isGrenadeWeapon, GRENADE},
        {&WeaponVO::isC4, BOMB},
        {&WeaponVO::isFlashbangWeapon, FLASH},
        {&WeaponVO::isSmokebangWeapon, SMOG},
    };
    for (const Kind& kind : kinds)
        if (kind.is(id)) return kind.type;
    return NORMAL_GUN;
}

} // namespace qm
