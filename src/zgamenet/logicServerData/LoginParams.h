#pragma once
#include "platform/data/Record.h"

#include <cmath>

// What each portal edition adds to the login request; filled from the page's loader parameters. An optional text that
// the edition doesn't fill travels as absent.
namespace qm {

/// Edition 3.
struct LoginParamsPkelvo : Record {
    std::string id;  // portal account
    std::string sid; // server id
    double t = 0;    // the portal's time stamp
    Secret tkn;      // login token
    RECORD(LoginParamsPkelvo, (Record), (id, sid, t, tkn))
};

/// Editions 4 and 5.
struct LoginParamsPlatform : Record {
    std::optional<std::string> p; // portal tag
    std::optional<std::string> s; // inner server id
    double t = NAN;               // time stamp, edition 4 only
    std::optional<Secret> sn;     // signature, edition 4 only
    RECORD(LoginParamsPlatform, (Record), (p, s, t, sn))
};

/// Edition 6.
struct LoginParamsPmorvane : Record {
    std::optional<std::string> id;
    std::optional<std::string> sid;
    std::optional<std::string> ent; // entry: "0" the micro client, "1" the game hall
    std::optional<std::string> gm;  // game tag
    std::optional<std::string> nm;  // user name
    double t = NAN;
    int32_t fm = 0;                  // 1: an adult
    std::optional<std::string> svr;  // the portal's server
    std::optional<std::string> burl; // return address
    std::optional<std::string> dsid; // the portal's service id
    std::optional<Secret> tkn;
    std::optional<Secret> sign;
    RECORD(LoginParamsPmorvane, (Record), (id, sid, ent, gm, nm, t, fm, svr, burl, dsid, tkn, sign))
};

/// Edition 7.
struct LoginParamsP6602 : Record {
    std::string id;
    std::string sid;
    double t = 0;
    std::string cm;   // "1": an adult
    std::string site; // always ""
    Secret sign;
    RECORD(LoginParamsP6602, (Record), (id, sid, t, cm, site, sign))
};

/// Edition 8.
struct LoginParamsPoakrun : Record {
    std::string id;
    std::string sid;
    double t = 0;
    std::string fcm; // "1": an adult
    Secret flag;     // check value
    RECORD(LoginParamsPoakrun, (Record), (id, sid, t, fcm, flag))
};

/// Edition 9.
struct LoginParamsPtaolinshe : Record {
    std::string id;
    std::string sid;
    double t = 0;
    Secret flag; // check value
    RECORD(LoginParamsPtaolinshe, (Record), (id, sid, t, flag))
};

/// Edition 10.
struct LoginParamsP8731 : Record {
    std::string id;
    std::string sid;
    double t = 0;
    Secret sign;
    RECORD(LoginParamsP8731, (Record), (id, sid, t, sign))
};

/// Edition 11.
struct LoginParamsPbeiqiaofcm : Record {
    std::string id;
    std::string sid;
    double t = 0;
    int32_t a1 = 0; // 1: an adult
    Secret sign;
    std::string from; // referring site
    std::string surl; // site address
    RECORD(LoginParamsPbeiqiaofcm, (Record), (id, sid, t, a1, sign, from, surl))
};

/// Edition 12: the overseas publisher's keys and addresses.
struct LoginParamsPmaltor : Record {
    std::optional<std::string> id;
    double t = NAN;
    std::optional<std::string> sid;
    std::optional<Secret> apikey;
    std::optional<std::string> appid;
    std::optional<Secret> authkey;
    std::optional<std::string> xmlurl;
    std::optional<Secret> paykey;
    RECORD(LoginParamsPmaltor, (Record), (id, t, sid, apikey, appid, authkey, xmlurl, paykey))
};

/// Edition 13.
struct LoginParamsPbeiqiao : Record {
    std::string id;
    std::string sid;
    Secret ok;      // the messaging platform's open key
    std::string pf; // platform tag
    Secret pfk;     // platform key
    RECORD(LoginParamsPbeiqiao, (Record), (id, sid, ok, pf, pfk))
};

/// Edition 14.
struct LoginParamsPplaxiom : Record {
    std::string id;
    std::string sid;
    std::string agid; // agent id
    int32_t fcm = 0;  // 1: an adult
    double t = 0;
    Secret tkn; // login ticket
    RECORD(LoginParamsPplaxiom, (Record), (id, sid, agid, fcm, t, tkn))
};

/// Edition 15.
struct LoginParamsPlorimer : Record {
    std::string id;
    std::string sid;
    std::string agid; // agent id
    int32_t fcm = 0;  // 1: an adult
    double t = 0;
    std::string n; // portal nickname, which becomes the character's name
    Secret tkn;    // login ticket
    RECORD(LoginParamsPlorimer, (Record), (id, sid, agid, fcm, t, n, tkn))
};

} // namespace qm
