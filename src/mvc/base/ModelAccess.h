/*
 * Gives models and mediators typed access to the lobby's models. A getter passes the name of its
 * class to one shared lookup and casts the proxy that comes back to that class. Nothing is stored
 * here, so each call looks the model up again.
 */
#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

class AchiProxy;
class ActivityProxy;
class ChallengeProxy;
class ChannelProxy;
class ChatProxy;
class ChirpServiceProxy;
class CreateAchiProxy;
class GuideProxy;
class HallProxy;
class InviteProxy;
class LadderProxy;
class LoginProxy;
class MailProxy;
class PlayerProxy;
class ProduceProxy;
class RaceProxy;
class RegsiterProxy;
class ResultProxy;
class RoomProxy;
class StoreProxy;
class SurvivalProxy;
class TaskProxy;
class TeamProxy;
class ToolProxy;
class VipProxy;
class WarehouseProxy;

/// How models and mediators reach the lobby's models: `roomProxy()->enterBattle()`. Empty until the models are
/// registered. Templates, so that only those who use a model need its header.
class ModelAccess {
protected:
// #Class turns the class name into the lookup key, so the spelling here has to match the name
// under which the model registers, "RegsiterProxy" included.
#define MODEL(getter, Class)                   \
    template <class M = Class>                 \
    static Ref<M> getter() {                   \
        return model(#Class).template as<M>(); \
    }
    // The getter's name is free and may differ from the class, as with actProxy; only the second
    // argument decides what is looked up.
    MODEL(achiProxy, AchiProxy)
    MODEL(actProxy, ActivityProxy)
    MODEL(challengeProxy, ChallengeProxy)
    MODEL(channelProxy, ChannelProxy)
    MODEL(chatProxy, ChatProxy)
    MODEL(chirpServiceProxy, ChirpServiceProxy)
    MODEL(createAchiProxy, CreateAchiProxy)
    MODEL(guideProxy, GuideProxy)
    MODEL(hallProxy, HallProxy)
    MODEL(inviteProxy, InviteProxy)
    MODEL(ladderProxy, LadderProxy)
    MODEL(loginProxy, LoginProxy)
    MODEL(mailProxy, MailProxy)
    MODEL(playerProxy, PlayerProxy)
    MODEL(produceProxy, ProduceProxy)
    MODEL(raceProxy, RaceProxy)
    MODEL(regProxy, RegsiterProxy)
    MODEL(resultProxy, ResultProxy)
    MODEL(roomProxy, RoomProxy)
    MODEL(storeProxy, StoreProxy)
    MODEL(survivalProxy, SurvivalProxy)
    MODEL(taskProxy, TaskProxy)
    MODEL(teamProxy, TeamProxy)
    MODEL(toolProxy, ToolProxy)
    MODEL(vipProxy, VipProxy)
    MODEL(warehouseProxy, WarehouseProxy)
#undef MODEL

private:
    // Defined in the source file, which keeps the facade's header out of this one.
    static Ref<Proxy> model(const char* name);
};

} // namespace qm
