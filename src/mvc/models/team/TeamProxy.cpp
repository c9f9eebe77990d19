/*
 * Turns each operation on clans into one request to the server and hands the reply, or a single
 * field of it, to the caller's callback. Except in `getGiftsSimpleInfo`, the methods leave the
 * sending to `askClan`, which shows the busy indicator and closes it once the callback has
 * returned. Nothing from a reply is stored here; the only state touched is `needRefresh`, cleared
 * when the info about the player's clan has arrived.
 */
#include "mvc/models/team/TeamProxy.h"

#include "mvc/models/team/askClan.h"

// Clans. Replies go to the screens as they are, refusals too: the screens choose the texts.
namespace qm {

// --- The player's clan -------------------------------------------------------------------------------------------

void TeamProxy::getTeamPlayerInfo(const Callback<Ref<TpIfR>>& callback) {
    askClan<TpIfR>(guarded(this, [this, callback](const Ref<TpIfR>& info) {
        callback(info);
        // Cleared after the callback, which therefore still reads the old value; a `true` set
        // inside the callback is overwritten.
        needRefresh = false;
    }));
}
void TeamProxy::getTeamInfo(const Callback<Ref<TIfR>>& callback) { askClan<TIfR>(callback); }
void TeamProxy::getTeamBattlesInfo(const Callback<Ref<TBtls>>& callback) { askClan<TBtls>(callback); }

void TeamProxy::updateAnnounce(const std::string& text, const Callback<Ref<UpdtTmAR>>& callback) {
    const auto request = make<UpdtTmA>();
    request->a = text;
    askClan<UpdtTmAR>(request, callback);
}
void TeamProxy::expandTeamVolume(int32_t members, const Callback<Ref<ExpdVR>>& callback) {
    const auto request = make<ExpdV>();
    request->n = members;
    // Names the servlet by the reply's type. The shorter overload would take it from the request,
    // as `servletOf<ExpdV>()`.
    askClan<ExpdVR>(servletOf<ExpdVR>(), request, callback);
}
void TeamProxy::quitTeam(const Callback<Ref<QtTR>>& callback) { askClan<QtTR>(callback); }
void TeamProxy::dismiss(const Callback<Ref<TDmsR>>& callback) { askClan<TDmsR>(callback); }

void TeamProxy::memberManage(const Ref<UserID>& target, int32_t operIndex, const Callback<Ref<MbMgR>>& callback) {
    const auto request = make<MbMg>();
    request->mtp = operIndex;
    request->tg = target;
    askClan<MbMgR>(request, callback);
}

// --- All clans ---------------------------------------------------------------------------------------------------

void TeamProxy::getTeamsInfo(const std::string& searchKey, int32_t pageIndex, int32_t type,
                             const Callback<Ref<TIfsR>>& callback) {
    const auto request = make<TIfs>();
    request->ptrn = searchKey;
    // Counts clans, not pages: with ten to a page, moving one page on adds 10, not 1.
    request->pidx = pageIndex;
    // A size must have gone through `onWire`, which gives 1 for three members and 2 for six. A raw
    // `SquadSize::THREE` would send 0, which stands for a search.
    request->type = type;
    askClan<TIfsR>(request, callback);
}
void TeamProxy::createTeam(const std::string& name, const Callback<Ref<CrtTmR>>& callback) {
    const auto request = make<CrtTm>();
    request->n = name;
    askClan<CrtTmR>(request, callback);
}

// --- Looking for a clan, and for members -------------------------------------------------------------------------

void TeamProxy::applyJoinTeam(int32_t teamId, const Callback<Ref<ApyJTR>>& callback) {
    const auto request = make<ApyJT>();
    request->tid = teamId;
    askClan<ApyJTR>(request, callback);
}
void TeamProxy::cancelApply(int32_t teamId, const Callback<Ref<ClApyR>>& callback) {
    const auto request = make<ClApy>();
    // The clan's id is enough, as in `applyJoinTeam`, so callers needn't keep an id of the
    // application.
    request->tid = teamId;
    askClan<ClApyR>(request, callback);
}
// The member pointer fixes the reply's type and with it the servlet. The callback gets the list
// alone, without the reply's other fields.
void TeamProxy::getSelfApplies(const Callback<List<Ref<ApyIf>>>& callback) { askClan(&ApysR::aps, callback); }
void TeamProxy::getTeamApply(const Callback<List<Ref<PIf>>>& callback) { askClan(&GtAplysR::pifs, callback); }

void TeamProxy::agreeTeamApply(const Ref<UserID>& target, int32_t agree, const Callback<Ref<AgrTAR>>& callback) {
    const auto request = make<AgrTA>();
    request->tg = target;
    // 0 admits, so a `bool` doesn't fit here: `true` would convert to 1.
    request->agr = agree;
    askClan<AgrTAR>(request, callback);
}
void TeamProxy::agreeTeamApplyAll(int32_t agreeAll, const Callback<Ref<AgrTAAR>>& callback) {
    const auto request = make<AgrTAA>();
    request->agr = agreeAll;
    askClan<AgrTAAR>(request, callback);
}

void TeamProxy::getRecruitInfo(const Callback<List<Ref<RcutIf>>>& callback) { askClan(&RcutsR::rs, callback); }
// `r` is handed on unchecked, so the callback must test it for null before reading it.
void TeamProxy::getSelfRecruitInfo(const Callback<Ref<RcutIf>>& callback) { askClan(&RcutR::r, callback); }
void TeamProxy::publishRecruit(const Ref<PbRcut>& recruitInfo, const Callback<Ref<PbRcutR>>& callback) {
    askClan<PbRcutR>(recruitInfo, callback);
}
void TeamProxy::callOffRecruit(const Callback<Ref<CfRcutR>>& callback) { askClan<CfRcutR>(callback); }

// --- Gifts -------------------------------------------------------------------------------------------------------

/// Shows no busy indicator: a late reply could close the busy indicator of another request.
void TeamProxy::getGiftsSimpleInfo(const Callback<Ref<GfSpIfR>>& callback) {
    // Wraps the reply in a `Ref` as `askClan` does, so callers see no difference but the missing
    // indicator.
    askServlet<GfSpIfR>(servletOf<GfSpIfR>(), {}, [callback](GfSpIfR& reply) { callback(Ref<GfSpIfR>(&reply)); });
}
void TeamProxy::getMemberGiftsInfo(const Callback<List<Ref<MGfIf>>>& callback) { askClan(&MGfsR::mgs, callback); }
void TeamProxy::getMemberGift(int32_t giftId, int32_t gid, const Callback<Ref<GtMGfR>>& callback) {
    const auto request = make<GtMGf>();
    // Both ids are plain integers, so swapping the arguments would still compile.
    request->id = giftId;
    request->gid = gid;
    askClan<GtMGfR>(request, callback);
}
void TeamProxy::getTeamGiftsInfo(const Callback<List<Ref<TGfIf>>>& callback) { askClan(&TGfsR::tgs, callback); }
void TeamProxy::assignTeamGift(const Ref<UserID>& target, const std::string& giftId,
                               const Callback<Ref<AsTGfR>>& callback) {
    const auto request = make<AsTGf>();
    request->ac = target;
    // A string here, whereas `getMemberGift` takes an integer: the two kinds of gift ids aren't
    // interchangeable.
    request->id = giftId;
    askClan<AsTGfR>(request, callback);
}

} // namespace qm
