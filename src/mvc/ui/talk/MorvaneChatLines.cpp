/*
 * Stores chat lines and draws them as markup into one text field. `setMessage` turns its input
 * into a `ChatVO`, keeps it in the lists of its channel, and draws it at once if `shows` accepts
 * it for the present view. `setContents` clears the field and redraws from the kept lists, so it
 * depends on the same view state. Icons are put in after the text, at positions computed from the
 * unmarked text.
 */
#include "mvc/ui/talk/MorvaneChatView.h"

#include "config/LanManager.h"
#include "config/vip/VipAdvanceConfig.h"
#include "constants/ChatConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/ChatVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Chat.h"

// The lines of `MorvaneChatView`: how many are kept, which ones show, and how they look.
namespace qm {

namespace {

using Kinds = ChatConstants;
// `_worldStatus` holds one of these or the number of a channel, so the two sets of numbers must
// not overlap.
constexpr int32_t VIEW_ALL = 1, VIEW_TALK = 9, VIEW_PRIVATE = 10;
constexpr size_t MOST = 20; // lines kept of each channel, and of each private talk

struct Look {
    int32_t status;
    const char* prefix;
    std::string_view colour;
};
constexpr Look looks[] = {{Kinds::F_TEAM, "chat_3", Kinds::MORVANE_CHAT_TEAM_COLOR},
                          {Kinds::CURRENT, "chat_2", Kinds::MORVANE_CHAT_CURRENT_COLOR},
                          {Kinds::SILIAO, "chat_4", Kinds::MORVANE_CHAT_SILIAO_COLOR},
                          {Kinds::WORLD, "chat_6", Kinds::MORVANE_CHAT_WORLD_COLOR}}; // also for unknown channels

const PlayerVO& self() { return *QMGameEngine::s().chaPlayer; }
bool isSystem(const ChatVO& line) { return line.status == Kinds::SYS || line.status == Kinds::SYS_SHOOTING; }

/// Returns the account of the other player in a private line.
const std::string& partnerOf(const ChatVO& line) { return line.id == self().account ? line.tid : line.id; }

std::string coloured(std::string_view colour, const std::string& markup) {
    return "<font color=\"" + std::string(colour) + "\">" + markup + "</font>";
}

// Tier 0 and tiers without a configuration give white.
std::string colourOf(int32_t quality) {
    const Ref<VipAdvanceVO> tier = quality != 0 ? VipAdvanceConfig::getVO(toText(quality)) : Ref<VipAdvanceVO>();
    return TextFieldUtil::markupColour(tier ? tier->colornicheng : 0xFFFFFF);
}

// The link carries name and account joined by "#". `onLink` cuts at the last one, so a name may
// contain "#" but an account must not.
std::string nameLink(const std::string& name, const std::string& account, int32_t quality) {
    return coloured(colourOf(quality),
                    "[<a href=\"event:" + escapeMarkup(name + "#" + account) + "\">" + escapeMarkup(name) + "</a>]");
}

std::string paragraph(std::string_view colour, const std::string& markup) {
    return "<p leading=\"6\"><font face=\"宋体\" size=\"20\" color=\"" + std::string(colour) + "\">" + markup +
           "</font></p>";
}

} // namespace

// --- Keeping -----------------------------------------------------------------------------------------------------

static void put(std::deque<Ref<ChatVO>>& list, const Ref<ChatVO>& line) {
    list.push_back(line);
    if (list.size() > MOST) list.pop_front();
}

// Each line goes to the common list and, if it has one, to the list of its channel. Plain system
// lines are kept only in the common list.
void MorvaneChatView::keep(const Ref<ChatVO>& line) {
    put(_allContents, line);
    switch (line->status) {
    case Kinds::CURRENT: return put(_currentContents, line);
    case Kinds::WORLD:
    case Kinds::SYS_SHOOTING: return put(_worldContents, line);
    case Kinds::F_TEAM: return put(_teamContents, line);
    case Kinds::SILIAO: return keepPrivate(line);
    }
}

void MorvaneChatView::keepPrivate(const Ref<ChatVO>& line) {
    const auto ofTalk = [partner = partnerOf(*line)](const Ref<ChatVO>& other) { return partnerOf(*other) == partner; };
    _siliaoContents.push_back(line);
    // All talks share one list, but the limit counts per partner: the 21st line of a talk removes
    // the oldest line of that talk and leaves the others complete.
    if (std::ranges::count_if(_siliaoContents, ofTalk) > std::ptrdiff_t(MOST))
        _siliaoContents.erase(std::ranges::find_if(_siliaoContents, ofTalk));
    promptSiliao(line->id);
}

void MorvaneChatView::setMessage(const Value& said) {
    if (said.none()) return;
    Ref<ChatVO> line;
    if (said.isText()) {
        line = make<ChatVO>();
        line->status = Kinds::SYS;
        // `showSysMessage` inserts the content as markup, so plain text is escaped once, before it
        // is kept.
        line->content = escapeMarkup(said.toText());
    } else {
        line = ChatVO::of(said);
        // Text that arrives as a `ChatRe` is escaped likewise; a system line that is already a
        // `ChatVO` keeps its markup.
        if (line->status == Kinds::SYS && said.as<ChatRe>()) line->content = escapeMarkup(line->content);
    }
    // A ready `ChatVO` is drawn but not kept, so it disappears at the next refill.
    if (!said.as<ChatVO>()) keep(line);
    if (shows(*line)) showLine(*line);
    constexpr int many = 100; // with more lines, the field is refilled, because it never drops old lines itself
    // In the view of all lines, the 101st drawn line triggers a refill that leaves at most the 20
    // kept ones.
    if (_drawn > many) setContents(_worldStatus, _targetID);
    resetScroll();
}

// --- Showing -----------------------------------------------------------------------------------------------------

bool MorvaneChatView::shows(const ChatVO& line) const {
    switch (line.status) {
    // New system lines appear in the channel views too, but a switch to such a view redraws from
    // the channel's own list, which lacks them.
    case Kinds::SYS: return _worldStatus != VIEW_PRIVATE;
    case Kinds::SYS_SHOOTING: return _worldStatus == VIEW_ALL || _worldStatus == Kinds::WORLD;
    case Kinds::SILIAO: {
        const bool view = _worldStatus == VIEW_TALK || _worldStatus == VIEW_ALL || _worldStatus == VIEW_PRIVATE;
        // At 0, the lines of all talks pass; otherwise only those with the chosen partner.
        return view && (_siliaoStatus == 0 || partnerOf(line) == _targetID);
    }
    default: return _worldStatus == VIEW_ALL || _worldStatus == line.status;
    }
}

void MorvaneChatView::setContents(int32_t view, const std::string& account) {
    txtLines->setText("");
    // Must be reset together with the text, because `setMessage` decides by this count when to
    // refill.
    _drawn = 0;
    const Lines& list = view == Kinds::WORLD                        ? _worldContents
                        : view == Kinds::CURRENT                    ? _currentContents
                        : view == Kinds::F_TEAM                     ? _teamContents
                        : view == VIEW_PRIVATE || view == VIEW_TALK ? _siliaoContents
                                                                    : _allContents;
    // The loop runs over a copy, so it doesn't depend on the kept lists staying unchanged while
    // lines are drawn.
    for (const Ref<ChatVO>& line : Lines(list))
        if (shows(*line) && (view != VIEW_TALK || partnerOf(*line) == account)) showLine(*line);
}

void MorvaneChatView::showSysMessage(const ChatVO& line) {
    std::string markup = escapeMarkup("【" + text("chat_5") + "】") + line.content;
    if (line.isfb)
        markup += coloured(Kinds::MORVANE_CHAT_BOX_COLOR, escapeMarkup(" [" + text("chat_user_from_box") + "]"));
    txtLines->appendMarkup(paragraph(Kinds::BATTLE_SYS_COLOR, markup));
}

void MorvaneChatView::showLine(const ChatVO& line) {
    ++_drawn;
    if (isSystem(line)) return showSysMessage(line);
    const auto known = std::ranges::find(looks, line.status, &Look::status);
    // An unknown channel takes the last entry, so the row of the world channel has to stay at the
    // end of `looks`.
    const Look& look = known == std::end(looks) ? std::end(looks)[-1] : *known;
    const std::string prefix = "【" + text(look.prefix) + "】";

    // The player's own private lines name the receiver, and `quality` is the receiver's VIP tier.
    const bool isPrivate = line.status == Kinds::SILIAO, isOwn = isPrivate && line.id == self().account;
    const std::string& name = isOwn ? line.tName : line.name;
    const std::string link = nameLink(name, isOwn ? line.tid : line.id, line.quality);
    const std::string you = "[" + text("yourself") + "]";
    const std::string own = coloured(colourOf(self().vipIsTimeout() ? 0 : self().vipAdvance()), escapeMarkup(you));
    const std::string speaker = !isPrivate ? lang("say", link)
                                : isOwn    ? lang("say_to", own, link)
                                           : lang("say_to", link, own);
    std::string content = line.content;
    if (line.isfb) content += " [" + text("chat_8") + "]";

    // Position of the new paragraph in the field's text. The 1 stands for the break between
    // paragraphs: after 30 characters the line starts at 31, in an empty field at 0.
    const int start = txtLines->length() > 0 ? txtLines->length() + 1 : 0;
    txtLines->appendMarkup(paragraph(line.isfb ? Kinds::MORVANE_CHAT_BOX_COLOR : look.colour,
                                     escapeMarkup(prefix) + speaker + escapeMarkup(content)));

    if (line.amberCrest) {
        // Right behind a prefix of two brackets and a label of two characters. A line with a crest
        // gets no VIP icon.
        constexpr int behindPrefix = 4;
        if (const Ref<Clip> badge = line.amberCrest->icon()) txtLines->putObject(badge, start + behindPrefix);
        return;
    }
    const Ref<Clip> icon = VipVO::getVipChatIcon(line.vipLevel, line.quality);
    if (!icon) return;
    const std::string bracketed = "[" + name + "]";
    // The speaker part again without markup, because positions in the field count only visible
    // characters.
    const std::string plain = !isPrivate ? lang("say", bracketed)
                              : isOwn    ? lang("say_to", you, bracketed)
                                         : lang("say_to", bracketed, you);
    // In the player's own lines the receiver is the second argument, so the search starts from the
    // end. This matters when the receiver's name equals the word for "yourself".
    const size_t at = isOwn ? plain.rfind(bracketed) : plain.find(bracketed);
    if (at == std::string::npos) return;
    // `at` counts bytes, the field counts UTF-16 units, hence the conversion. With `start` 31, a
    // prefix of 4 units and a line that begins with "[Bob]", the icon goes to 31 + 4 + 5 = 40.
    txtLines->putObject(icon, start + utf16Length(prefix) + utf16Length(plain.substr(0, at + bracketed.size())));
}

} // namespace qm
