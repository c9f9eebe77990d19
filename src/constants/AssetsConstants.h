/*
 * Gives loaded files their ids as compile-time text. Whoever stores a file and whoever fetches it
 * must use the same constant, since the two meet only through this string. The strings listed here
 * all differ from one another, and a new one has to differ too, or two files would claim one id.
 */
#pragma once
#include <string_view>

namespace qm {

/// The ids under which the start's loading keeps each file; the later steps fetch them back by these.
struct AssetsConstants {
    // --- Configuration files -------------------------------------------------------------------------------------
    static constexpr std::string_view VV_XML = "versionversionXml";
    // Easily confused with VV_XML above: "versionXml" is also the tail of "versionversionXml", so
    // compare whole ids and not endings.
    static constexpr std::string_view V_XML = "versionXml";
    static constexpr std::string_view RES_XML_KEY = "resXML";
    // From here to ANIM_VERSION the ids end in Version and carry no XML, unlike their neighbours.
    static constexpr std::string_view MAP_VERSION = "mapVersion";
    static constexpr std::string_view SKYBOX_VERSION = "skyboxVersion";
    static constexpr std::string_view CHA_VERSION = "chaVersion";
    static constexpr std::string_view WEAPON_VERSION = "weaponVersion";
    static constexpr std::string_view BOX_WEAPON_VERSION = "boxWeaponVersion";
    static constexpr std::string_view ADORNMENT_VERSION = "adornmentVersion";
    static constexpr std::string_view ANIM_VERSION = "animVersion";
    static constexpr std::string_view ROOM_XML_KEY = "roomXML";
    static constexpr std::string_view BATTLE_RESULT_XML =
        "battleResult"; // also the id of the result screen's bundle in the loader "ui"
    // The id has no JSON in it, although the constant's name does; the same holds for
    // ACT_LANGUAGE_JSON.
    static constexpr std::string_view LANGUAGE_JSON = "language";
    static constexpr std::string_view ACT_LANGUAGE_JSON = "actLanguage";
    static constexpr std::string_view PROPS_XML = "propsXML";
    static constexpr std::string_view ANIM_XML = "animXML";
    static constexpr std::string_view TASK_XML = "taskXML";
    static constexpr std::string_view ACT_XML = "actXML";
    static constexpr std::string_view TOOL_XML = "toolXML";
    static constexpr std::string_view LEVEL_XML = "levelXML";
    static constexpr std::string_view REWARD_COST_XML = "rewardCostXML";
    static constexpr std::string_view DISCOUNT_XML = "discountXML";
    static constexpr std::string_view WP_XML = "wpXML";
    static constexpr std::string_view SYSMSG_XML = "sysmsgXML";
    static constexpr std::string_view EFFECT_XML = "effectXML";
    // The endings of the ids follow no single pattern: "propsXML", "hotProps", "achiXml" and
    // "ladder_xml" all occur. An id therefore can't be worked out from the constant's name.
    static constexpr std::string_view HOTPROPS_XML = "hotProps";
    static constexpr std::string_view ACHI_XML = "achiXml";
    static constexpr std::string_view LOAD_CONTENT_XML = "loadContentXml";
    static constexpr std::string_view TOP_TYPE_XML = "topType";
    static constexpr std::string_view PRODUCE_XML = "produce";
    static constexpr std::string_view ANNO_XML = "anno";
    // "shield" and "shield2" are two separate ids, and so two separate files.
    static constexpr std::string_view SHIELD = "shield";
    static constexpr std::string_view SHIELD2 = "shield2";
    static constexpr std::string_view RANDOM_NAME = "randomName";
    static constexpr std::string_view VIP_XML = "vip";
    static constexpr std::string_view ZSERVER_XML = "zserver";
    static constexpr std::string_view MONSTER_XML = "monster";
    static constexpr std::string_view MONSTER_ANIMATION_XML =
        "monster_animation"; // also the id of the animation package itself
    static constexpr std::string_view SURVIVAL_RW_XML = "survival_rw_xml";
    static constexpr std::string_view CHALLENGE_XML = "challenge_xml";
    static constexpr std::string_view LADDER_XML = "ladder_xml";
    // Mixed style, "ladderRule_xml", where the shooting range has "shooting_rule_xml"; code that
    // adds "_rule_xml" to a stem would miss this one.
    static constexpr std::string_view LADDER_RULE_XML = "ladderRule_xml";
    static constexpr std::string_view GIFT_XML = "giftXML";
    static constexpr std::string_view SHOW_ANIMATION_XML = "show_animation";
    static constexpr std::string_view EVIL_ANIMATION_XML = "evil_animation";
    static constexpr std::string_view SHOOTING_XML = "shooting_xml";
    static constexpr std::string_view SHOOTING_RULE_XML = "shooting_rule_xml";
    static constexpr std::string_view COMPLAINTS_RULE_XML = "complaints_rule_xml";
    static constexpr std::string_view SHORTCUT_TOKEN_XML = "shortcut_token_xml";
    static constexpr std::string_view SHORTCUT_STRINGS_XML = "shortcut_strings_xml";
    static constexpr std::string_view SHORTCUT_ICON = "shortcut_icon";
    static constexpr std::string_view CREATE_ACHI_XML = "createAchiXml";

    // --- UI bundles ----------------------------------------------------------------------------------------------
    static constexpr std::string_view RES_UI_KEY = "resUI"; // the common UI bundle in the loader "ui"
    // Written in small letters throughout, unlike "resUI".
    static constexpr std::string_view LOADING_UI_KEY = "loadingui";
};

} // namespace qm
