/*
 * Ties compile-time constants to the symbol names that code hands over when it asks the common UI
 * bundle for a piece of the screen. The string is what counts in that lookup: a constant can be
 * renamed together with its uses, but a string that differs from the bundle, even in the case of
 * one letter, is a different name. The constants are grouped by the package in front of the
 * symbol, such as ui.common or ui.vip. Many buttons have one symbol for each state, and some
 * states share one. The compiler checks the constants' names, not what the strings contain.
 */
#pragma once
#include <string_view>

namespace qm {

/// The symbols of the common UI bundle that code asks for by name: item "resUI" of the loader "ui". Some names mean the
/// same symbol. Whole screens are skins of their own and do not stand here.
struct ClassConstants {
    // --- Ui.common -----------------------------------------------------------------------------------------------
    static constexpr std::string_view COM_CONTENT_BG = "ui.common.ContentBg";
    // The letter after the last dot follows no rule: ContentBg and TPanel begin with a capital,
    // panelBg does not. Take the string over from the bundle instead of deriving it from the
    // constant.
    static constexpr std::string_view COM_PANEL_BG = "ui.common.panelBg";
    static constexpr std::string_view COM_T_PANEL = "ui.common.TPanel";
    // One symbol for each state of the same button. CLOSE_NORMAL, CLOSE_HOVER and CLOSE_DOWN at
    // the end of this group are a different close button with symbols of its own, so a new look
    // for one leaves the other as it was.
    static constexpr std::string_view COM_CLOSE_T_NORMAL = "ui.common.closeTextNormal";
    static constexpr std::string_view COM_CLOSE_T_HOVER = "ui.common.closeTextHover";
    static constexpr std::string_view COM_CLOSE_T_DOWN = "ui.common.closeTextDown";
    // The state is in small letters here, surenormal, while its neighbours have closeTextNormal
    // and checkTextNormal. A name put together from a stem and "Normal" would give sureNormal,
    // which is not this symbol.
    static constexpr std::string_view COM_SURE_BTN_NORMAL = "ui.common.surenormal";
    static constexpr std::string_view COM_SURE_BTN_HOVER = "ui.common.surehover";
    static constexpr std::string_view COM_SURE_BTN_DOWN = "ui.common.suredown";
    // The constants say CANCEL and the strings say cannel. The bundle is asked for the string, so
    // its spelling can change only together with the symbol's name in the bundle.
    static constexpr std::string_view COM_CANCEL_BTN_NORMAL = "ui.common.cannelnormal";
    static constexpr std::string_view COM_CANCEL_BTN_HOVER = "ui.common.cannelhover";
    static constexpr std::string_view COM_CANCEL_BTN_DOWN = "ui.common.canneldown";
    // The same three symbols as COM_SURE_BTN_NORMAL, COM_SURE_BTN_HOVER and COM_SURE_BTN_DOWN
    // under a second set of names. A new picture for ui.common.surenormal shows on both buttons,
    // and in a table keyed by the string the two sets would fall on the same entries. To make them
    // differ, this set needs symbols of its own.
    static constexpr std::string_view COM_KC_BTN_NORMAL = "ui.common.surenormal";
    static constexpr std::string_view COM_KC_BTN_HOVER = "ui.common.surehover";
    static constexpr std::string_view COM_KC_BTN_DOWN = "ui.common.suredown";
    static constexpr std::string_view COM_CHECK_T_NORMAL = "ui.common.checkTextNormal";
    static constexpr std::string_view COM_CHECK_T_HOVER = "ui.common.checkTextHover";
    static constexpr std::string_view COM_CHECK_T_DOWN = "ui.common.checkTextDown";
    // This scroll button has a normal and a hover symbol but none for down, so code that wants
    // three states has to use one of the two twice.
    static constexpr std::string_view SCROLL2_BTN_NORMAL = "ui.common.ScrollButton2Normal";
    static constexpr std::string_view SCROLL2_BTN_HOVER = "ui.common.ScrollButton2Hover";
    static constexpr std::string_view POP_PANEL = "ui.common.PopPanel";
    static constexpr std::string_view COMMON_LOAD_MC = "ui.common.LoadMc";
    static constexpr std::string_view COMMON_CONFIRM = "ui.common.Confirm";
    // Both names give ScrollButtonNormal, so the button looks the same when pressed. Callers can
    // still name each state, and a picture of its own for the pressed state would change just this
    // string.
    static constexpr std::string_view COMMON_SCROLL_BTN_DOWN = "ui.common.ScrollButtonNormal";
    static constexpr std::string_view COMMON_SCROLL_BTN_NORMAL = "ui.common.ScrollButtonNormal";
    // The states come as down, normal, hover here, and as normal, hover, down for the sure button
    // above. The order inside a group means nothing and varies from group to group, so hand states
    // over by name and not by position.
    static constexpr std::string_view CLOSE_DOWN = "ui.common.CloseDown";
    static constexpr std::string_view CLOSE_NORMAL = "ui.common.CloseNormal";
    static constexpr std::string_view CLOSE_HOVER = "ui.common.CloseHover";

    // --- Ui.icon -------------------------------------------------------------------------------------------------
    static constexpr std::string_view COM_VIP_ICON_1 = "ui.icon.VIP1";
    // One symbol for each level from 1 to 10, with the level at the end: level 7 is ui.icon.VIP7.
    // Levels 0 and 11 have none, so code that picks by level must stay within that range or show
    // nothing.
    static constexpr std::string_view COM_VIP_ICON_2 = "ui.icon.VIP2";
    static constexpr std::string_view COM_VIP_ICON_3 = "ui.icon.VIP3";
    static constexpr std::string_view COM_VIP_ICON_4 = "ui.icon.VIP4";
    static constexpr std::string_view COM_VIP_ICON_5 = "ui.icon.VIP5";
    static constexpr std::string_view COM_VIP_ICON_6 = "ui.icon.VIP6";
    static constexpr std::string_view COM_VIP_ICON_7 = "ui.icon.VIP7";
    static constexpr std::string_view COM_VIP_ICON_8 = "ui.icon.VIP8";
    static constexpr std::string_view COM_VIP_ICON_9 = "ui.icon.VIP9";
    static constexpr std::string_view COM_VIP_ICON_10 = "ui.icon.VIP10";
    // The prefix COM_ continues from ui.common, yet these are in ui.icon, as is LEISHA_ICON
    // without the prefix. The string, not the constant's name, tells which package a symbol
    // belongs to.
    static constexpr std::string_view COM_ICON_EXP = "ui.icon.exp";
    static constexpr std::string_view COM_ICON_GOLD = "ui.icon.gold";
    static constexpr std::string_view COM_ICON_PROP = "ui.icon.prop";
    static constexpr std::string_view COM_ICON_MEDAL = "ui.icon.medal";
    static constexpr std::string_view COM_ICON_INTEGRAL = "ui.icon.integral";
    static constexpr std::string_view LEISHA_ICON = "ui.icon.leisha";

    // --- Ui.info -------------------------------------------------------------------------------------------------
    static constexpr std::string_view INFO_LEFT_TITLE = "ui.info.leftInfoTitle";
    // This one is in ui.info itself, while INFO_TEXT_BG1 to INFO_TEXT_BG3 are one step deeper, in
    // ui.info.right. Adding a number to this string does not lead to them: ui.info.textBg1 is not
    // listed.
    static constexpr std::string_view INFO_TEXT_BG = "ui.info.textBg";
    // A container and a separate pro symbol recur in ui.vip, ui.battleresult, ui.wp and ui.achi.
    // Each package has its own strings for them, so a change to this pair does not reach the
    // others.
    static constexpr std::string_view INFO_PRO_CONTAINER = "ui.info.proContainer";
    static constexpr std::string_view INFO_EXP_PRO = "ui.info.expPro";
    static constexpr std::string_view INFO_TITLE = "ui.info.title";
    static constexpr std::string_view INFO_BASE_TITLE = "ui.info.baseTitle";
    static constexpr std::string_view INFO_MODE_TITLE = "ui.info.modeTitle";
    static constexpr std::string_view INFO_MAP_TITLE = "ui.info.mapTitle";
    static constexpr std::string_view INFO_TEXT_BG1 = "ui.info.right.textBg1";
    static constexpr std::string_view INFO_TEXT_BG2 = "ui.info.right.textBg2";
    static constexpr std::string_view INFO_TEXT_BG3 = "ui.info.right.textBg3";
    // Differs from INFO_MODE_TITLE by more than it seems: that one is ui.info.modeTitle, this one
    // is tableTitle inside ui.info.mode.
    static constexpr std::string_view INFO_MODE_TABLE_TITLE = "ui.info.mode.tableTitle";

    // --- Ui.vip --------------------------------------------------------------------------------------------------
    static constexpr std::string_view VIP_ENTRY = "ui.vip.entry";
    // First of three families in ui.vip that each run from 1 to 10. For level 7 they give
    // ui.vip.l7, ui.vip.bl7 and ui.vip.tl7, and COM_VIP_ICON_7 adds ui.icon.VIP7 from another
    // package. An eleventh level would need a new symbol in each family that is to show it.
    static constexpr std::string_view VIP_ICON_1 = "ui.vip.l1";
    static constexpr std::string_view VIP_ICON_2 = "ui.vip.l2";
    static constexpr std::string_view VIP_ICON_3 = "ui.vip.l3";
    static constexpr std::string_view VIP_ICON_4 = "ui.vip.l4";
    static constexpr std::string_view VIP_ICON_5 = "ui.vip.l5";
    static constexpr std::string_view VIP_ICON_6 = "ui.vip.l6";
    static constexpr std::string_view VIP_ICON_7 = "ui.vip.l7";
    static constexpr std::string_view VIP_ICON_8 = "ui.vip.l8";
    static constexpr std::string_view VIP_ICON_9 = "ui.vip.l9";
    static constexpr std::string_view VIP_ICON_10 = "ui.vip.l10";
    // The B belongs to the string too, bl1 against l1. These are symbols of their own and no
    // aliases of VIP_ICON_1 to VIP_ICON_10.
    static constexpr std::string_view VIP_ICON_B1 = "ui.vip.bl1";
    static constexpr std::string_view VIP_ICON_B2 = "ui.vip.bl2";
    static constexpr std::string_view VIP_ICON_B3 = "ui.vip.bl3";
    static constexpr std::string_view VIP_ICON_B4 = "ui.vip.bl4";
    static constexpr std::string_view VIP_ICON_B5 = "ui.vip.bl5";
    static constexpr std::string_view VIP_ICON_B6 = "ui.vip.bl6";
    static constexpr std::string_view VIP_ICON_B7 = "ui.vip.bl7";
    static constexpr std::string_view VIP_ICON_B8 = "ui.vip.bl8";
    static constexpr std::string_view VIP_ICON_B9 = "ui.vip.bl9";
    static constexpr std::string_view VIP_ICON_B10 = "ui.vip.bl10";
    // Again ten separate symbols, now with tl. Since the constants are single names and not an
    // array, code that starts from a number has to map it to one of them or build the string.
    static constexpr std::string_view VIP_ICON_T1 = "ui.vip.tl1";
    static constexpr std::string_view VIP_ICON_T2 = "ui.vip.tl2";
    static constexpr std::string_view VIP_ICON_T3 = "ui.vip.tl3";
    static constexpr std::string_view VIP_ICON_T4 = "ui.vip.tl4";
    static constexpr std::string_view VIP_ICON_T5 = "ui.vip.tl5";
    static constexpr std::string_view VIP_ICON_T6 = "ui.vip.tl6";
    static constexpr std::string_view VIP_ICON_T7 = "ui.vip.tl7";
    static constexpr std::string_view VIP_ICON_T8 = "ui.vip.tl8";
    static constexpr std::string_view VIP_ICON_T9 = "ui.vip.tl9";
    static constexpr std::string_view VIP_ICON_T10 = "ui.vip.tl10";
    static constexpr std::string_view VIP_ICON_BG = "ui.vip.levelbg";
    // Down, hover, normal is the order for the buttons of this package, the reverse of the sure
    // button in ui.common.
    static constexpr std::string_view VIP_HELP_DOWN = "ui.vip.helpDown";
    static constexpr std::string_view VIP_HELP_HOVER = "ui.vip.helpHover";
    static constexpr std::string_view VIP_HELP_NORMAL = "ui.vip.helpNormal";
    static constexpr std::string_view VIP_PAGE_DOWN = "ui.vip.pageDown";
    static constexpr std::string_view VIP_PAGE_HOVER = "ui.vip.pageHover";
    static constexpr std::string_view VIP_PAGE_NORMAL = "ui.vip.pageNormal";
    // The close button of ui.vip has this one symbol, with no hover or down beside it, unlike the
    // other buttons around it.
    static constexpr std::string_view VIP_CLOSE_NORMAL = "ui.vip.closeNormal";
    static constexpr std::string_view VIP_PRO = "ui.vip.pro";
    static constexpr std::string_view VIP_PRO_CONTAINER = "ui.vip.proContainer";
    static constexpr std::string_view VIP_PROBLING = "ui.vip.Probling";
    static constexpr std::string_view VIP_OPEN_DOWN = "ui.vip.openDown";
    static constexpr std::string_view VIP_OPEN_HOVER = "ui.vip.openHover";
    static constexpr std::string_view VIP_OPEN_NORMAL = "ui.vip.openNormal";
    // UP is the button and the last word its state, so VIP_UP_DOWN is the down state,
    // ui.vip.upDown, and not a pair of directions.
    static constexpr std::string_view VIP_UP_DOWN = "ui.vip.upDown";
    static constexpr std::string_view VIP_UP_HOVER = "ui.vip.upHover";
    static constexpr std::string_view VIP_UP_NORMAL = "ui.vip.upNormal";
    static constexpr std::string_view VIP_RENE_DOWN = "ui.vip.reneDown";
    static constexpr std::string_view VIP_RENE_HOVER = "ui.vip.reneHover";
    static constexpr std::string_view VIP_RENE_NORMAL = "ui.vip.reneNormal";
    static constexpr std::string_view VIP_BTN_DOWN = "ui.vip.btnDown";
    static constexpr std::string_view VIP_BTN_HOVER = "ui.vip.btnHover";
    static constexpr std::string_view VIP_BTN_NORMAL = "ui.vip.btnNormal";
    // Reads like part of the group VIP_UP_DOWN to VIP_UP_NORMAL, but its string begins with uv and
    // not with up, so a search for ui.vip.up does not find it.
    static constexpr std::string_view VIP_UP_BG = "ui.vip.uvBg";
    // The numbers 1, 3, 6, 9 and 12 have gaps. A loop that counts from 1 to 12 would build names
    // such as ui.vip.m2, for which there is no constant; go through these five instead.
    static constexpr std::string_view VIP_M1 = "ui.vip.m1";
    static constexpr std::string_view VIP_M3 = "ui.vip.m3";
    static constexpr std::string_view VIP_M6 = "ui.vip.m6";
    static constexpr std::string_view VIP_M9 = "ui.vip.m9";
    static constexpr std::string_view VIP_M12 = "ui.vip.m12";
    // From here on the constants are shorter than the strings: VIP_O_TITLE is openTitle, VIP_O_BG
    // is mBg and VIP_H_TIILE is helpTitle. Search for the string when you come from the bundle.
    static constexpr std::string_view VIP_O_TITLE = "ui.vip.openTitle";
    static constexpr std::string_view VIP_O_BG = "ui.vip.mBg";
    static constexpr std::string_view VIP_H_TIILE = "ui.vip.helpTitle";

    // --- Ui.hall -------------------------------------------------------------------------------------------------
    static constexpr std::string_view PWD_ICON = "ui.hall.RoomPwd";
    // None of the four constants of ui.hall carries the package in its name, so a search for HALL
    // in the constants does not turn them up, while one for ui.hall does.
    static constexpr std::string_view BAN_ICON = "ui.hall.Ban";
    static constexpr std::string_view DAO_ICON = "ui.hall.dao";
    static constexpr std::string_view JU_ICON = "ui.hall.ju";

    // --- Ui.room -------------------------------------------------------------------------------------------------
    static constexpr std::string_view ROOM_CONVERT_NORMAL = "ui.room.convertNormal";
    // ui.sc has a convert button with the same three state names under SC_CONVERT_NORMAL and its
    // partners. Only the package tells the symbols apart, so the two can look different.
    static constexpr std::string_view ROOM_CONVERT_HOVER = "ui.room.convertHover";
    static constexpr std::string_view ROOM_CONVERT_DOWN = "ui.room.convertDown";

    // --- Ui.channel ----------------------------------------------------------------------------------------------
    static constexpr std::string_view CHANNEL_NEW_TITLE = "ui.channel.new";
    // Three titles in a row, new, rookie and free, are distinct symbols; new and rookie are not
    // two names for one.
    static constexpr std::string_view CHANNEL_ROOKIE_TITLE = "ui.channel.rookie";
    static constexpr std::string_view CHANNEL_FREE_TITLE = "ui.channel.free";
    // An item has over and normal and no down state. The word is over here, where buttons have
    // hover, and the string follows suit: ItemOver.
    static constexpr std::string_view CHANNEL_ITEM_OVER = "ui.channel.ItemOver";
    static constexpr std::string_view CHANNEL_ITEM_NORMAL = "ui.channel.ItemNormal";
    // Sits a step deeper than its neighbours, in ui.channel.newWeapon, and its last part is just
    // Bg, a name that other packages use as well. The full path is needed to tell them apart.
    static constexpr std::string_view NEW_WEAPON_ANNO_BG = "ui.channel.newWeapon.Bg";

    // --- Ui.friend -----------------------------------------------------------------------------------------------
    static constexpr std::string_view FRINED_TIP = "ui.friend.tip.Bg";
    // The constants are spelled FRINED and the strings friend, so a search for FRIEND in capitals
    // misses this group. The tip's background is in ui.friend.tip, but its item is directly in
    // ui.friend.
    static constexpr std::string_view FRINED_TIP_ITEM_OVER = "ui.friend.FriendTipItemOver";
    static constexpr std::string_view FRINED_INFO_BG = "ui.friend.InfoPanel";
    static constexpr std::string_view F_PROGRESS_CONTAINER = "ui.friend.ProgressContainer";

    // --- Ui.chat -------------------------------------------------------------------------------------------------
    static constexpr std::string_view CHAT_LEFT_DROP = "ui.chat.drop";

    // --- Ui.setup ------------------------------------------------------------------------------------------------
    static constexpr std::string_view QUIK_SET_PANEL = "ui.setup.QuikSet";

    // --- Ui.tool -------------------------------------------------------------------------------------------------
    static constexpr std::string_view KEY_BG = "ui.tool.key.Bg";
    // Ends in Bg like KEY_BG above, and the middle part, key or other, is what separates the two.
    // Shortening the path to its last part would make them equal.
    static constexpr std::string_view OTHER_BG = "ui.tool.other.Bg";
    static constexpr std::string_view KEYBOARD_VIEW = "ui.tool.KeyBoard";

    // --- Ui.tip --------------------------------------------------------------------------------------------------
    static constexpr std::string_view LEFT_BTN_TIP = "ui.tip.LeftButtonTip";
    // The constant speaks of full screen and the symbol of the right button, RightButtonTip, next
    // to LeftButtonTip. Renaming one of the two does not call for renaming the other.
    static constexpr std::string_view FULLSCREEN_BTN_TIP = "ui.tip.RightButtonTip";

    // --- Ui.levelup ----------------------------------------------------------------------------------------------
    static constexpr std::string_view LEVEL_UP_BG = "ui.levelup.tip";

    // --- Ui.battleresult -----------------------------------------------------------------------------------------
    static constexpr std::string_view RESULT_TITLE = "ui.battleresult.title";
    // ui.ladderresult has a listtitle too, under LD_RESULT_TITLE. There the constant lacks the
    // word LIST, so go by the string when matching the two result screens.
    static constexpr std::string_view RESULT_LIST_TITLE = "ui.battleresult.listtitle";
    static constexpr std::string_view RESULT_CONQUERON_ITEM = "ui.battleresult.conqueronItem";
    static constexpr std::string_view RESULT_AVENGER_ITEM = "ui.battleresult.avengerItem";
    static constexpr std::string_view RESULT_SELF_BG = "ui.battleresult.selfBg";
    static constexpr std::string_view RESULT_PRO_CONTAINER = "ui.battleresult.proContainer";
    // Two pro symbols, totalExpPro and expPro, stand beside one proContainer. They are not
    // interchangeable, since each has its own string.
    static constexpr std::string_view RESULT_TOTALEXP_PRO = "ui.battleresult.totalExpPro";
    static constexpr std::string_view RESULT_EXP_PRO = "ui.battleresult.expPro";
    static constexpr std::string_view RESULT_ADDITION_PRO = "ui.battleresult.addition";
    // The outcomes win, lose and pl here have counterparts in ui.battle: END_SUC_ANIM is Win,
    // END_FAIL_ANIM is Fail and END_PL_ANIM is pl. The words differ for the second pair and the
    // case for the first, so one set can't be had from the other by swapping the package.
    static constexpr std::string_view RESULT_WIN = "ui.battleresult.win";
    static constexpr std::string_view RESULT_LOSE = "ui.battleresult.lose";
    static constexpr std::string_view RESULT_PL = "ui.battleresult.pl";

    // --- Ui.ladderresult -----------------------------------------------------------------------------------------
    static constexpr std::string_view LD_RESULT_TITLE = "ui.ladderresult.listtitle";
    static constexpr std::string_view LD_ADD_FRIEND = "ui.ladderresult.addFriend";
    // Same last part as RESULT_SELF_BG, selfBg, but from the ladder's package, so the background
    // of one result list can change without the other.
    static constexpr std::string_view LD_RESULT_SELF_BG = "ui.ladderresult.selfBg";

    // --- Ui.sc ---------------------------------------------------------------------------------------------------
    static constexpr std::string_view RESULT_SC_RLT_TITLE = "ui.sc.result.title";
    // The constants of ui.sc begin with RESULT_SC_, BATTLE_SC_ or SC_. The BATTLE_ in front does
    // not mean the package ui.battle, which has its own group further down.
    static constexpr std::string_view BATTLE_SC_TOP_BG = "ui.sc.top.bg";
    static constexpr std::string_view BATTLE_SC_LEVEL_UP_BG = "ui.sc.levelupbg";
    static constexpr std::string_view BATTLE_SC_BOX_BG = "ui.sc.box.bg";
    // Six kinds of box follow: special, platina, bronze, gold, diamond and silver. Their order is
    // no ranking to rely on, as gold stands between bronze and diamond and silver comes last.
    static constexpr std::string_view BATTLE_SC_BOX_SPECIAL = "ui.sc.box.special";
    static constexpr std::string_view BATTLE_SC_BOX_PLATINA = "ui.sc.box.platina";
    static constexpr std::string_view BATTLE_SC_BOX_BRONZE = "ui.sc.box.bronze";
    static constexpr std::string_view BATTLE_SC_BOX_GOLD = "ui.sc.box.gold";
    static constexpr std::string_view BATTLE_SC_BOX_DIAMOND = "ui.sc.box.diamond";
    static constexpr std::string_view BATTLE_SC_BOX_SILVER = "ui.sc.box.silver";
    static constexpr std::string_view BATTLE_SC_RW_TOPBG = "ui.sc.reward.topTextBg";
    // In the same path as the kinds of box, ui.sc.box, yet no kind itself; the same goes for bg.
    // Code that treats each name in that path as a box would count these two as well.
    static constexpr std::string_view BATTLE_SC_BOX_LIGHT = "ui.sc.box.light";
    // Five of the six kinds have a select and a normal symbol, made of the kind and the state:
    // gold gives goldSelect and goldNormal. The special box has neither, so code that builds the
    // name from the kind needs a case for it.
    static constexpr std::string_view SC_BOX_BTN_PLATINA_SELECT = "ui.sc.box.platinaSelect";
    static constexpr std::string_view SC_BOX_BTN_PLATINA_NORMAL = "ui.sc.box.platinaNormal";
    static constexpr std::string_view SC_BOX_BTN_BRONZE_SELECT = "ui.sc.box.bronzeSelect";
    static constexpr std::string_view SC_BOX_BTN_BRONZE_NORMAL = "ui.sc.box.bronzeNormal";
    static constexpr std::string_view SC_BOX_BTN_GOLD_SELECT = "ui.sc.box.goldSelect";
    static constexpr std::string_view SC_BOX_BTN_GOLD_NORMAL = "ui.sc.box.goldNormal";
    static constexpr std::string_view SC_BOX_BTN_DIAMOND_SELECT = "ui.sc.box.diamondSelect";
    static constexpr std::string_view SC_BOX_BTN_DIAMOND_NORMAL = "ui.sc.box.diamondNormal";
    static constexpr std::string_view SC_BOX_BTN_SILVER_SELECT = "ui.sc.box.silverSelect";
    static constexpr std::string_view SC_BOX_BTN_SILVER_NORMAL = "ui.sc.box.silverNormal";
    static constexpr std::string_view SC_RW_PROPBG = "ui.sc.rw.propBg";
    // A convert button apart from the room's, ROOM_CONVERT_NORMAL, with the same last part,
    // convertNormal.
    static constexpr std::string_view SC_CONVERT_NORMAL = "ui.sc.convertNormal";
    static constexpr std::string_view SC_CONVERT_HOVER = "ui.sc.convertHover";
    static constexpr std::string_view SC_CONVERT_DOWN = "ui.sc.convertDown";

    // --- Ui.battle -----------------------------------------------------------------------------------------------
    static constexpr std::string_view RADAR_A = "ui.battle.radar.A";
    static constexpr std::string_view RADAR_B = "ui.battle.radar.B";
    // The only symbol in ui.battle.icon; the icons of ui.icon, such as LEISHA_ICON, are in a
    // different package.
    static constexpr std::string_view BATTLE_ICON_DEAD = "ui.battle.icon.Dead";
    static constexpr std::string_view END_SUC_ANIM = "ui.battle.Win";
    static constexpr std::string_view END_FAIL_ANIM = "ui.battle.Fail";
    static constexpr std::string_view END_PL_ANIM = "ui.battle.pl";
    static constexpr std::string_view OVER_NUM_BG = "ui.battle.OverNumBg";
    static constexpr std::string_view KILLER_INDICATION = "ui.battle.killerIndication";
    // The constants say BOMB and the strings c4. These six are separate symbols, and the colours
    // yellow, red and green are part of the names, so a colour is changed by asking for another
    // symbol.
    static constexpr std::string_view BOMB_HOLDER = "ui.battle.c4holder";
    static constexpr std::string_view BOMB_YELLOW = "ui.battle.c4yellow";
    static constexpr std::string_view BOMB_RED = "ui.battle.c4red";
    static constexpr std::string_view BOMB_GREEN = "ui.battle.c4green";
    static constexpr std::string_view BOMB_NORMAL = "ui.battle.c4normal";
    static constexpr std::string_view BOMB_ONMAP = "ui.battle.c4map";
    // The chat's scroll button has a real symbol for down, scrolldown, whereas
    // COMMON_SCROLL_BTN_DOWN in ui.common repeats the normal one. Replacing these by the common
    // pair would lose the difference between the states.
    static constexpr std::string_view BATTLE_CHAT_SCROLL_DOWN = "ui.battle.chat.scrolldown";
    static constexpr std::string_view BATTLE_CHAT_SCROLL_NORMAL = "ui.battle.chat.scrollnormal";
    // A second scroll button with the digit before the state, scroll2down, and not after it. Like
    // the first it has no hover symbol.
    static constexpr std::string_view BATTLE_CHAT_SCROLL2_DOWN = "ui.battle.chat.scroll2down";
    static constexpr std::string_view BATTLE_CHAT_SCROLL2_NORMAL = "ui.battle.chat.scroll2normal";
    // Here the state begins with a capital, tabDown, while the scroll buttons in the same path
    // have scrolldown. The two groups can't share code that joins a stem and a state.
    static constexpr std::string_view BATTLE_CHAT_TAB_DOWN = "ui.battle.chat.tabDown";
    static constexpr std::string_view BATTLE_CHAT_TAB_NORMAL = "ui.battle.chat.tabNormal";
    static constexpr std::string_view BATTLE_CHAT_BG = "ui.battle.chat.Bg";
    // ENEMY and SELF are two symbols for the same notice, so the caller chooses by side.
    // LAST_ONE_MIN has a single symbol and needs no such choice.
    static constexpr std::string_view LAST_TEN_PERSON_ENEMY = "ui.battle.Last10pEnemy";
    static constexpr std::string_view LAST_TEN_PERSON_SELF = "ui.battle.Last10pSelf";
    static constexpr std::string_view LAST_ONE_MIN = "ui.battle.Last1m";

    // --- Ui.warehouse --------------------------------------------------------------------------------------------
    static constexpr std::string_view WAREHOUSE_KC_NORMAL = "ui.warehouse.KcNormal";
    // Normal, down, hover is the order in this package, with down in the middle. Copying the three
    // lines of a button from ui.common, where hover is in the middle, would swap two states.
    static constexpr std::string_view WAREHOUSE_KC_DOWN = "ui.warehouse.KcDown";
    static constexpr std::string_view WAREHOUSE_KC_HOVER = "ui.warehouse.KcHover";
    static constexpr std::string_view WAREHOUSE_PK_NORMAL = "ui.warehouse.PKNormal";
    static constexpr std::string_view WAREHOUSE_PK_DOWN = "ui.warehouse.PKDown";
    static constexpr std::string_view WAREHOUSE_PK_HOVER = "ui.warehouse.PKHover";
    // A tab has normal and down, with no hover symbol, unlike the KC and PK buttons above.
    static constexpr std::string_view WAREHOUSE_TABBTN_NORMAL = "ui.warehouse.TabButtonNormal";
    static constexpr std::string_view WAREHOUSE_TABBTN_DOWN = "ui.warehouse.TabButtonDown";
    // The package has two prefixes, WAREHOUSE_ up to ZHADAN_ITEM and WS_ from there on. Both lead
    // to ui.warehouse, so look under both before adding a symbol.
    static constexpr std::string_view WAREHOUSE_PACKAGE_PANEL = "ui.warehouse.PackagePanel";
    static constexpr std::string_view WAREHOUSE_JIAOSE_PANEL = "ui.warehouse.JiaosePanel";
    static constexpr std::string_view WAREHOUSE_ZHADAN_ITEM = "ui.warehouse.ZhadanItemBg";
    // Numbered from 1 to 5, with no equip0. The role's symbol, equipRole, stands outside the
    // numbers and has to be asked for by its own constant.
    static constexpr std::string_view WS_EQUIP_1 = "ui.warehouse.equip1";
    static constexpr std::string_view WS_EQUIP_2 = "ui.warehouse.equip2";
    static constexpr std::string_view WS_EQUIP_3 = "ui.warehouse.equip3";
    static constexpr std::string_view WS_EQUIP_4 = "ui.warehouse.equip4";
    static constexpr std::string_view WS_EQUIP_5 = "ui.warehouse.equip5";
    static constexpr std::string_view WS_ROLE_EQUIP = "ui.warehouse.equipRole";
    static constexpr std::string_view WS_TIMEOUT = "ui.warehouse.timeout";
    static constexpr std::string_view WS_BOMB_BG = "ui.warehouse.bombBg";
    static constexpr std::string_view WS_ITEM_BG = "ui.warehouse.itemBg";
    static constexpr std::string_view WS_IMAGE_OVER = "ui.warehouse.imageOver";

    // --- Ui.store ------------------------------------------------------------------------------------------------
    static constexpr std::string_view BUY_PANEL_BG = "ui.store.buypanel.Bg";
    // Its path is ui.store.buy, while BUY_PANEL_BG is in ui.store.buypanel. Despite the shared
    // prefix BUY_ the two have no common path below ui.store.
    static constexpr std::string_view BUY_NUM_DROP_BUTTON = "ui.store.buy.NumDropButton";
    static constexpr std::string_view STORE_LEFT_PANEL = "ui.store.LeftPanel";
    static constexpr std::string_view HOT_ITEM_BG = "ui.store.hotBg";

    // --- Ui.goods ------------------------------------------------------------------------------------------------
    static constexpr std::string_view GOODS_TIP = "ui.goods.Tip";
    // Tip and GoodsPanel are separate symbols of ui.goods, and neither constant leads to the
    // common ui.common.PopPanel.
    static constexpr std::string_view GOODS_PANEL = "ui.goods.GoodsPanel";
    static constexpr std::string_view NAIJIUDU_CAO = "ui.goods.NaijiuduCao";

    // --- Ui.wp ---------------------------------------------------------------------------------------------------
    static constexpr std::string_view WP_PRO = "ui.wp.Pro";
    // Written ProContainer with a capital, as Pro above, while ui.vip, ui.info and ui.achi have
    // proContainer. Changing only the package in one of those strings would not give this one.
    static constexpr std::string_view WP_PRO_CONTAINER = "ui.wp.ProContainer";

    // --- Ui.prop -------------------------------------------------------------------------------------------------
    static constexpr std::string_view PROP_ITEM_BG = "ui.prop.ItemBg";

    // --- Ui.ladder -----------------------------------------------------------------------------------------------
    static constexpr std::string_view WL = "ui.ladder.wl";
    // MINE in the string has become POINT in the constant: LD_POINT_TITLE is mineTitle.
    static constexpr std::string_view LD_POINT_TITLE = "ui.ladder.mineTitle";
    static constexpr std::string_view LD_WPUP_TITLE = "ui.ladder.wpupTitle";
    static constexpr std::string_view LD_WPUP_ITEMBG = "ui.ladder.wpupItemBg";
    // Lacks the wpup that its neighbours have in the string, and LD_PRO_ADD below is the other way
    // round, with wpup in the string and not in the constant. To see the whole set, read the group
    // instead of searching for a prefix.
    static constexpr std::string_view LD_WPUP_SELECTED = "ui.ladder.selected";
    static constexpr std::string_view LD_WPUP_LIGHT = "ui.ladder.wpupLight";
    static constexpr std::string_view LD_WPUP_ICON = "ui.ladder.wpupicon";
    // The down state of the button up, as with VIP_UP_DOWN; the string is upDown in ui.ladder, and
    // so a symbol apart from ui.vip.upDown.
    static constexpr std::string_view LD_UP_DOWN = "ui.ladder.upDown";
    static constexpr std::string_view LD_UP_HOVER = "ui.ladder.upHover";
    static constexpr std::string_view LD_UP_NORMAL = "ui.ladder.upNormal";
    static constexpr std::string_view LD_PRO_ADD = "ui.ladder.wpupAddPro";
    // These four are spelled WUUP, the ones above WPUP, and the strings say wpup in both cases. A
    // search for LD_WPUP therefore misses them, LD_WUUP_LOCKED included.
    static constexpr std::string_view LD_WUUP_R_DOWN = "ui.ladder.wpupRDown";
    static constexpr std::string_view LD_WUUP_R_HOVER = "ui.ladder.wpupRHover";
    static constexpr std::string_view LD_WUUP_R_NORMAL = "ui.ladder.wpupRNormal";
    static constexpr std::string_view LD_WUUP_LOCKED = "ui.ladder.wpuplocked";

    // --- Ui.achi -------------------------------------------------------------------------------------------------
    static constexpr std::string_view ACHI_TIP = "ui.achi.tip";
    // A title of this package alone; ui.top, ui.task, ui.info and ui.battleresult each have a
    // symbol called title too, so the last part by itself says nothing.
    static constexpr std::string_view ACHI_TITLE = "ui.achi.title";
    // LEFTBTN is the button, followed by its state. The left in BUFF_CONTAINER's path is something
    // else, a step of the path: ui.achi.left.
    static constexpr std::string_view ACHI_LEFTBTN_NORMAL = "ui.achi.leftBtnNormal";
    static constexpr std::string_view ACHI_LEFTBTN_HOVER = "ui.achi.leftBtnHover";
    static constexpr std::string_view ACHI_LEFTBTN_DOWN = "ui.achi.leftBtnDown";
    static constexpr std::string_view ACHI_PRO_CONTAINER = "ui.achi.proContainer";
    static constexpr std::string_view ACHI_PRO = "ui.achi.pro";
    static constexpr std::string_view ACHI_TEXT_BG = "ui.achi.textBg";
    static constexpr std::string_view ACHI_ITEM = "ui.achi.item";
    static constexpr std::string_view ACHI_ITEM_ICON = "ui.achi.icon";
    // This and PROP_CONTAINER are in ui.achi.left but do not carry ACHI_ in the constant.
    // PROP_CONTAINER also has nothing to do with ui.prop, whose one symbol here is PROP_ITEM_BG.
    static constexpr std::string_view BUFF_CONTAINER = "ui.achi.left.buff";
    static constexpr std::string_view PROP_CONTAINER = "ui.achi.left.propContainer";

    // --- Ui.task -------------------------------------------------------------------------------------------------
    static constexpr std::string_view TASK_DUIHUAN_DOWN = "ui.task.DuihuanDown";
    // The first button in this group, with one symbol for each of its three states and the order
    // down, normal, hover.
    static constexpr std::string_view TASK_DUIHUAN_NORMAL = "ui.task.DuihuanNormal";
    static constexpr std::string_view TASK_DUIHUAN_HOVER = "ui.task.DuihuanHover";
    static constexpr std::string_view TASK_EXCHANGED_BG = "ui.task.exchanged";
    static constexpr std::string_view TASK_CONFIRM_BG = "ui.task.ConfirmBg";
    // Items come in three kinds, primary, battle and act, each with an item and an over
    // background. The case varies: primaryItemBg and actItemBg, but battleitemBg. Joining the kind
    // and "ItemBg" would give battleItemBg for the second, which is not its name.
    static constexpr std::string_view TASK_ITEM_PRIMARY_BG = "ui.task.primaryItemBg";
    static constexpr std::string_view TASK_OVER_PRIMARY_BG = "ui.task.primaryOverBg";
    static constexpr std::string_view TASK_ITEM_BATTLE_BG = "ui.task.battleitemBg";
    static constexpr std::string_view TASK_OVER_BATTLE_BG = "ui.task.battleOverBg";
    static constexpr std::string_view TASK_ITEM_ACT_BG = "ui.task.actItemBg";
    static constexpr std::string_view TASK_OVER_ACT_BG = "ui.task.actOverBg";
    // An over background without a kind, in addition to the three that have one. It is ItemOverBg,
    // so it does not fit the pattern of kind and "OverBg" used by primaryOverBg.
    static constexpr std::string_view TASK_ITEM_OVER_BG = "ui.task.ItemOverBg";
    static constexpr std::string_view TASK_TITLE = "ui.task.title";

    // --- Ui.tasklist ---------------------------------------------------------------------------------------------
    static constexpr std::string_view TASK_LIST_BG = "ui.tasklist.bg";

    // --- Ui.top --------------------------------------------------------------------------------------------------
    static constexpr std::string_view TOP_TITLE = "ui.top.title";
    // The right background is in ui.top, but TOP_LEFT_BG below has a package of its own, ui.left.
    static constexpr std::string_view TOP_RIGHT_BG = "ui.top.rightBg";
    // Four tabs, all, month, week and day, each with four constants but two symbols: down, normal
    // and hover share one, and selected has the other. The sixteen names thus lead to eight
    // strings. The tab changes its look only when selected, and a new allNormal shows in three
    // states at once.
    static constexpr std::string_view TOP_ALL_DOWN = "ui.top.allNormal";
    static constexpr std::string_view TOP_ALL_NORMAL = "ui.top.allNormal";
    static constexpr std::string_view TOP_ALL_HOVER = "ui.top.allNormal";
    // The constant ends in SELECTED and the string in Select. CHILD_TYPE_SELECTED below has
    // Selected in both, so the ending has to be checked for each button.
    static constexpr std::string_view TOP_ALL_SELECTED = "ui.top.allSelect";
    static constexpr std::string_view TOP_MONTH_DOWN = "ui.top.monthNormal";
    static constexpr std::string_view TOP_MONTH_NORMAL = "ui.top.monthNormal";
    static constexpr std::string_view TOP_MONTH_HOVER = "ui.top.monthNormal";
    static constexpr std::string_view TOP_MONTH_SELECTED = "ui.top.monthSelect";
    static constexpr std::string_view TOP_WEEK_DOWN = "ui.top.weekNormal";
    static constexpr std::string_view TOP_WEEK_NORMAL = "ui.top.weekNormal";
    static constexpr std::string_view TOP_WEEK_HOVER = "ui.top.weekNormal";
    static constexpr std::string_view TOP_WEEK_SELECTED = "ui.top.weekSelect";
    static constexpr std::string_view TOP_DAY_DOWN = "ui.top.dayNormal";
    static constexpr std::string_view TOP_DAY_NORMAL = "ui.top.dayNormal";
    static constexpr std::string_view TOP_DAY_HOVER = "ui.top.dayNormal";
    static constexpr std::string_view TOP_DAY_SELECTED = "ui.top.daySelect";
    // Here the four states have four different symbols, unlike the tabs above, so down and hover
    // do show.
    static constexpr std::string_view CHILD_TYPE_DOWN = "ui.top.ChildTypeDown";
    static constexpr std::string_view CHILD_TYPE_NORMAL = "ui.top.ChildTypeNormal";
    static constexpr std::string_view CHILD_TYPE_HOVER = "ui.top.ChildTypeHover";
    static constexpr std::string_view CHILD_TYPE_SELECTED = "ui.top.ChildTypeSelected";
    static constexpr std::string_view TOP_ITEM_NORMAL = "ui.top.itemnormal";
    // Places 1 to 3 have a background each, with the number as a word: itemone, itemtwo,
    // itemthree. A number can't simply be added to a stem, and the places after the third are left
    // with itemnormal.
    static constexpr std::string_view TOP_ITEM_ONE = "ui.top.itemone";
    static constexpr std::string_view TOP_ITEM_TWO = "ui.top.itemtwo";
    static constexpr std::string_view TOP_ITEM_THREE = "ui.top.itemthree";
    static constexpr std::string_view TOP_ITEM_SELF = "ui.top.Self";
    // Up and Down are a pair here. TOP_ITEM_DOWN is ui.top.Down and not a further state of
    // TOP_ITEM_NORMAL, which is itemnormal.
    static constexpr std::string_view TOP_ITEM_UP = "ui.top.Up";
    static constexpr std::string_view TOP_ITEM_DOWN = "ui.top.Down";
    static constexpr std::string_view TOP_GOLD_TITLE = "ui.top.gold";
    // In the string this is achiPoints, next to the plain points of TOP_POINTS_TITLE; a search for
    // points in any case finds both.
    static constexpr std::string_view TOP_ACHIPOINTS_TITLE = "ui.top.achiPoints";
    static constexpr std::string_view TOP_KILL_TITLE = "ui.top.kill";
    static constexpr std::string_view TOP_POINTS_TITLE = "ui.top.points";
    static constexpr std::string_view TOP_EXP_TITLE = "ui.top.exp";
    static constexpr std::string_view TOP_RECORD_TITLE = "ui.top.record";
    static constexpr std::string_view TOP_MYTOP = "ui.top.mytop";

    // --- Ui.left -------------------------------------------------------------------------------------------------
    static constexpr std::string_view TOP_LEFT_BG = "ui.left.bg";

    // --- Ui.produce ----------------------------------------------------------------------------------------------
    static constexpr std::string_view PRODUCE_BG = "ui.produce.Bg";
    // Tabs have four states with a symbol each, selected included. The other buttons of this
    // package have three, without selected.
    static constexpr std::string_view PRODUCE_TAB_DOWN = "ui.produce.tabDown";
    static constexpr std::string_view PRODUCE_TAB_NORMAL = "ui.produce.tabNormal";
    static constexpr std::string_view PRODUCE_TAB_HOVER = "ui.produce.tabHover";
    static constexpr std::string_view PRODUCE_TAB_SELECTED = "ui.produce.tabSelected";
    // A third close button with its own symbols, besides the two in ui.common. Changing those has
    // no effect on this one.
    static constexpr std::string_view PRODUCE_CLOSE_DOWN = "ui.produce.closeDown";
    static constexpr std::string_view PRODUCE_CLOSE_NORMAL = "ui.produce.closeNormal";
    static constexpr std::string_view PRODUCE_CLOSE_HOVER = "ui.produce.closeHover";
    // Selected stands alone for the left side, with no down, normal or hover next to it, so the
    // unselected look has to come from somewhere else.
    static constexpr std::string_view PRODUCE_LEFT_SELECTED = "ui.produce.leftSelected";
    static constexpr std::string_view PRODUCE_ADD_DOWN = "ui.produce.addDown";
    static constexpr std::string_view PRODUCE_ADD_NORMAL = "ui.produce.addNormal";
    static constexpr std::string_view PRODUCE_ADD_HOVER = "ui.produce.addHover";
    static constexpr std::string_view PRODUCE_MINUS_DOWN = "ui.produce.minusDown";
    static constexpr std::string_view PRODUCE_MINUS_NORMAL = "ui.produce.minusNormal";
    static constexpr std::string_view PRODUCE_MINUS_HOVER = "ui.produce.minusHover";
    static constexpr std::string_view PRODUCE_BTN_DOWN = "ui.produce.btnDown";
    static constexpr std::string_view PRODUCE_BTN_NORMAL = "ui.produce.btnNormal";
    static constexpr std::string_view PRODUCE_BTN_HOVER = "ui.produce.btnHover";
    // Spelled CONATINER here and in the next constant, but CONTAINER in PRODUCE_MAKE_CONTAINER.
    // The strings have Container in all three.
    static constexpr std::string_view PRODUCE_BIG_CONATINER = "ui.produce.bigContainer";
    static constexpr std::string_view PRODUCE_SMALL_CONATINER = "ui.produce.smallContainer";
    static constexpr std::string_view PRODUCE_MACHINE = "ui.produce.ProduceMachine";
    static constexpr std::string_view PRODUCE_MAKE_DOWN = "ui.produce.makeDown";
    static constexpr std::string_view PRODUCE_MAKE_NORMAL = "ui.produce.makeNormal";
    static constexpr std::string_view PRODUCE_MAKE_HOVER = "ui.produce.makeHover";
    static constexpr std::string_view PRODUCE_MAKE_CONTAINER = "ui.produce.makeContainer";
    // The button is written out as accelerate, and the background PRODUCE_ACCE_BG at the end of
    // the group has acce in both constant and string. Searching for accelerate leaves that one
    // out.
    static constexpr std::string_view PRODUCE_ACCELERATE_DOWN = "ui.produce.accelerateDown";
    static constexpr std::string_view PRODUCE_ACCELERATE_NORMAL = "ui.produce.accelerateNormal";
    static constexpr std::string_view PRODUCE_ACCELERATE_HOVER = "ui.produce.accelerateHover";
    static constexpr std::string_view PRODUCE_GET_DOWN = "ui.produce.getDown";
    static constexpr std::string_view PRODUCE_GET_NORMAL = "ui.produce.getNormal";
    static constexpr std::string_view PRODUCE_GET_HOVER = "ui.produce.getHover";
    static constexpr std::string_view PRODUCE_ACCE_BG = "ui.produce.acceBg";

    // --- Ui.team -------------------------------------------------------------------------------------------------
    static constexpr std::string_view TEAM_BTN_NORMAL5 = "ui.team.teamNormal5";
    // Five buttons with three states each. The number comes last, after the state, so the hover
    // state of button 3 is teamHover3 and not team3Hover. The list begins with 5 and goes on with
    // 1 to 4, which has no bearing on the strings.
    static constexpr std::string_view TEAM_BTN_HOVER5 = "ui.team.teamHover5";
    static constexpr std::string_view TEAM_BTN_DOWN5 = "ui.team.teamDown5";
    static constexpr std::string_view TEAM_BTN_NORMAL1 = "ui.team.teamNormal1";
    static constexpr std::string_view TEAM_BTN_HOVER1 = "ui.team.teamHover1";
    static constexpr std::string_view TEAM_BTN_DOWN1 = "ui.team.teamDown1";
    static constexpr std::string_view TEAM_BTN_NORMAL2 = "ui.team.teamNormal2";
    static constexpr std::string_view TEAM_BTN_HOVER2 = "ui.team.teamHover2";
    static constexpr std::string_view TEAM_BTN_DOWN2 = "ui.team.teamDown2";
    static constexpr std::string_view TEAM_BTN_NORMAL3 = "ui.team.teamNormal3";
    static constexpr std::string_view TEAM_BTN_HOVER3 = "ui.team.teamHover3";
    static constexpr std::string_view TEAM_BTN_DOWN3 = "ui.team.teamDown3";
    static constexpr std::string_view TEAM_BTN_NORMAL4 = "ui.team.teamNormal4";
    static constexpr std::string_view TEAM_BTN_HOVER4 = "ui.team.teamHover4";
    static constexpr std::string_view TEAM_BTN_DOWN4 = "ui.team.teamDown4";
    // applyLeft and Left are two backgrounds, and the second begins with a capital. Taking apply
    // off the first string happens to give the second.
    static constexpr std::string_view TEAM_APPLY_LEFT_BG = "ui.team.applyLeft";
    static constexpr std::string_view TEAM_LEFT_BG = "ui.team.Left";
    static constexpr std::string_view TEAM_APPLY_RIGHT_TITLE = "ui.team.applyTitle";
    // The two list titles differ in one word, memberListTitle and applyListTitle, and applyTitle
    // above is a third symbol without List.
    static constexpr std::string_view TEAM_MEMBERLIST_RIGHT_TITLE = "ui.team.memberListTitle";
    static constexpr std::string_view TEAM_APPLYLIST_RIGHT_TITLE = "ui.team.applyListTitle";
    static constexpr std::string_view TEAM_RIGHT_ITEM_NORMAL = "ui.team.ItemNormal";
    // SELECT in the constant, ItemSelected in the string.
    static constexpr std::string_view TEAM_RIGHT_ITEM_SELECT = "ui.team.ItemSelected";
    static constexpr std::string_view TEAM_GAIN_CONTAINER = "ui.team.gainContainer";

    // --- Ui.exercise ---------------------------------------------------------------------------------------------
    static constexpr std::string_view EXERCISE_TAB_BG = "ui.exercise.TabBg";
    static constexpr std::string_view EXERCISE_TIP_BG = "ui.exercise.TipBg";
    // KeyTipBg contains the whole of TipBg, so a lookup or search by ending would find both;
    // compare the full path.
    static constexpr std::string_view EXERCISE_KEY_TIP_BG = "ui.exercise.KeyTipBg";

    // --- Ui.newguide ---------------------------------------------------------------------------------------------
    static constexpr std::string_view GUIDE_TIP_ARROW = "ui.newguide.GuideTipArrow";
    // The string ends in Shining alone, without the CONTAINER of the constant.
    static constexpr std::string_view GUIDE_SHINING_CONTAINER = "ui.newguide.Shining";

    // --- Ui.challenge --------------------------------------------------------------------------------------------
    static constexpr std::string_view CHALLENGE_RECORD_TIP = "ui.challenge.recordTip";

    // --- Ui.font -------------------------------------------------------------------------------------------------
    static constexpr std::string_view TFFFFFF_36 = "ui.font.tffffff_36";
    // In this group the constant is the last part of the string in capitals: tff3222_36 gives
    // TFF3222_36. The leading T is needed in C++, as a name such as 498FA9_24 could not begin with
    // a digit.
    static constexpr std::string_view TFF3222_36 = "ui.font.tff3222_36";
    static constexpr std::string_view T498FA9_24 = "ui.font.t498fa9_24";
    static constexpr std::string_view TEBA954_24 = "ui.font.teba954_24";
    static constexpr std::string_view TADB5B8_18 = "ui.font.tadb5b8_18";
    // The same middle part as TFFFFFF_36 with another ending. Both parts are needed to choose a
    // symbol, and not every combination exists: tff3222 is listed with 36 and not with 24.
    static constexpr std::string_view TFFFFFF_24 = "ui.font.tffffff_24";
    static constexpr std::string_view TD1FFFA_24 = "ui.font.td1fffa_24";
    static constexpr std::string_view TDEFFC6_24 = "ui.font.tdeffc6_24";
    static constexpr std::string_view T386054_36 = "ui.font.t386054_36";
    static constexpr std::string_view TFEFFD2_24 = "ui.font.tfeffd2_24";
    static constexpr std::string_view T93C6DA_24 = "ui.font.t93c6da_24";
    static constexpr std::string_view TF4D083_24 = "ui.font.tf4d083_24";
};

} // namespace qm
