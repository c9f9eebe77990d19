/*
 * Sends an account and its password to the server as soon as there is a connection, then acts on
 * the answer. Success passes the same account and password on to the login proxy, and a repeated
 * account is reported through a notification.
 */
#include "mvc/models/regsiter/RegsiterProxy.h"

#include "config/ServerConfig.h"
#include "constants/ProtocolConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/ServerReply.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

void RegsiterProxy::validCheck(const std::string& account, const std::string& password) {
    if (ZNetManager::instance().checkCurZNetConnection()) return send(account, password);
    // The handler holds copies of both texts, because the caller's references may be gone by the
    // time the connection is up.
    QMGameEngine::regZNetInitSucHandler(guarded(this, [this, account, password] { send(account, password); }));
}

void RegsiterProxy::send(const std::string& account, const std::string& password) {
    Ref<RegsiterInfo> request = make<RegsiterInfo>();
    request->ac = make<UserID>();
    // Only the request carries the extended account; the login after it gets the text as it was
    // passed in.
    request->ac->aid = ServerConfig::appendStateServerId(account);
    request->ac->pf = PreLoader::s().PLATFORM;
    request->pwd = {password};
    askServer<RegsiterInfoRe>(request, guarded(this, [account, password](const RegsiterInfoRe& reply) {
                                  if (reply.rlt == ProtocolConstants::SUCCESS)
                                      loginProxy()->checkPlayer(account, password, 0);
                                  else if (reply.rlt == ProtocolConstants::REG_REPEAT)
                                      sendNotification(Names::REG_REPEAT);
                              }));
}

} // namespace qm
