#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// Login, registration, the first character and the rename of an invited player (packages `login`, `regsiter`,
// `createaAchi`, `rename`).
namespace qm {

struct Buff;
struct ChannelInfo;
struct SL;
struct UserID;

/// Request: logs the account in.
struct PlayerLogin : Record {
    static constexpr const char* serverletName = "PlayerLogin";

    Ref<UserID> pID;
    std::string p2pID; // the client's own peer address
    Secret pwd;        // as typed; empty when a portal vouches for the account
    std::string v;     // client version
    std::string os;    // operating system
    std::string bws;
    int32_t cm = 0;            // anti-addiction state: 1 a verified adult
    int32_t lt = 0;            // portal editions: seconds that the interface resources took to load
    bool isMc = false;         // runs in the portal's micro client
    bool isIT = false;         // started from an invitation link
    Ref<UserID> ivtId;         // the inviter
    int32_t sv = 0;            // always 0
    Value s = Value::record(); // the edition's login parameters (LoginParams.h), or a record with a guest's id
    RECORD(PlayerLogin, (Record), (pID, p2pID, pwd, v, os, bws, cm, lt, isMc, isIT, ivtId, sv, s))
};

/// Reply to "PlayerLogin" for an account with a character, and to "CreatePlayer" once it has one.
struct LoginRe : Record {
    // 99 logged in, 0 wrong login data, 2 already logged in, 3 server full, 88 login data expired, 123 version
    // refused, 126 wrong account or password
    int32_t rlt = 0;
    List<Ref<ChannelInfo>> his; // channels of the zone
    int32_t exp = 0;            // experience
    int32_t lv = 0;             // level
    int32_t bc = 0;             // battles
    int32_t wc = 0;             // won
    int32_t lc = 0;             // lost
    int32_t fc = 0;             // left before their end
    int32_t kc = 0;             // kills
    int32_t dc = 0;             // deaths
    int32_t hc = 0;             // headshot kills
    int32_t nc = 0;             // knife kills
    std::string zd;             // clan name
    int32_t yxb = 0;            // gold
    int32_t rmb = 0;            // real money
    int32_t jf = 0;             // points
    int32_t pm = 0;             // ranking position
    std::string ch;             // a title text
    int32_t mc = 0;             // number of missions
    int32_t gc = 0;             // explosive kills
    int32_t vip = 0;            // membership points
    double vid = NAN;           // end of the membership
    int32_t vipquality = 0;     // membership advance level, 0 none
    int32_t tvipquality = 0;
    double tvid = NAN;    // end of the top membership level
    int32_t ifrev = 0;    // 0: this period's membership gift was received
    List<Ref<UserID>> fr; // friends
    List<Ref<UserID>> bl; // blacklist
    List<int32_t> g;      // progress of the new-player guide
    std::string n;        // character name
    int32_t amid = 0;     // character id
    int32_t md = 0;       // medals
    List<Ref<Buff>> bff;  // active buffs
    int32_t ap = 0;       // achievement points
    int32_t csw = 0;      // crafting skill: weapons
    int32_t csp = 0;      // crafting skill: items
    int32_t csm = 0;      // crafting skill: materials
    int32_t cs = 0;       // crafting points in all
    int32_t pc = 0;       // survival cards
    double plt = NAN;     // previous login
    int32_t ont = 0;      // online minutes counted by the anti-addiction rule
    int32_t oft = 0;
    int32_t iua = 0;
    double rst = NAN;                                              // registration of the account
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    List<std::string> ts;                                          // titles owned, as language keys
    std::string ct;                                                // title worn, "" none
    int32_t bindChirp = 0; // messaging-platform account: 0 not bound, 1 bound, 2 reward received
    int32_t ls = 0;        // ladder points
    int32_t lr = 0;        // ladder ranking
    double slt = NAN;      // server time; later than plt: the activity screen opens
    List<Ref<SL>> limits;  // purchases of limited goods
    int32_t isCollect = 0; // 1: the game shortcut was saved
    RECORD(LoginRe, (Record),
           (rlt, his, exp, lv, bc, wc, lc, fc, kc, dc, hc, nc, zd, yxb, rmb, jf, pm, ch, mc, gc, vip, vid, vipquality,
            tvipquality, tvid, ifrev, fr, bl, g, n, amid, md, bff, ap, csw, csp, csm, cs, pc, plt, ont, oft, iua, rst,
            isvip, viplevel, isyearvip, ishighvip, ts, ct, bindChirp, ls, lr, slt, limits, isCollect))
};

/// Reply to "PlayerLogin" for an account without a character.
struct GoCreAchiRe : Record {
    int32_t st = 0;
    int32_t abc = 0; // check code, returned in CreateAchi
    RECORD(GoCreAchiRe, (Record), (st, abc))
};

/// A channel in the login reply and the channel list.
struct ChannelInfo : Record {
    int32_t pN = 0; // players in it
    int32_t type = 0;
    RECORD(ChannelInfo, (Record), (pN, type))
};

/// How many of one limited goods the player has bought.
struct SL : Record {
    int32_t id = 0; // goods id
    int32_t num = 0;
    RECORD(SL, (Record), (id, num))
};

/// Request; no reply.
struct ILR : Record {
    static constexpr const char* serverletName = "IfLoginRight";

    int32_t result = 0; // 1: a minor whose online time is used up logged in
    RECORD(ILR, (Record), (result))
};

/// Push: the account is to be closed.
struct GMNl : Record {
    bool ial = false;
    RECORD(GMNl, (Record), (ial))
};

/// Known to the server; nothing here posts it.
struct SetPlayerInfo : Record {
    static constexpr const char* servletName = "SetPlayerInfo";

    std::string n;
    int32_t l = 0;
    int32_t iv = 0;
    RECORD(SetPlayerInfo, (Record), (n, l, iv))
};

/// Its reply.
struct SetPlayerInfoRe : Record {
    int32_t rlt = 0;
    RECORD(SetPlayerInfoRe, (Record), (rlt))
};

/// Request: a new account.
struct RegsiterInfo : Record {
    static constexpr const char* servletName = "PlayerRegister";

    Ref<UserID> ac;
    Secret pwd;
    RECORD(RegsiterInfo, (Record), (ac, pwd))
};

/// Reply to "PlayerRegister".
struct RegsiterInfoRe : Record {
    int32_t rlt = 0; // 99 registered, 125 name taken
    RECORD(RegsiterInfoRe, (Record), (rlt))
};

/// Request: the account's character.
struct CreateAchi : Record {
    static constexpr const char* serverletName = "CreatePlayer";

    std::string name;
    int32_t amid = 0; // character id
    int32_t abc = 0;  // check code of GoCreAchiRe
    RECORD(CreateAchi, (Record), (name, amid, abc))
};

/// Failure reply to "CreatePlayer".
struct CreateAchiF : Record {
    int32_t rlt = 0; // 124 name taken
    RECORD(CreateAchiF, (Record), (rlt))
};

/// Push: the server asks a player to choose a name.
struct CNA : BattleMessage<CNA, 70> {
    static constexpr int32_t PROTOCOL_CNA = protocol;

    int32_t bid = 0; // battle id

    void layout(ByteForm& form);
    RECORD(CNA, (Record), (bid))
};

/// Request: the chosen name.
struct PCN : Record {
    static constexpr const char* servletName = "InvitedPlayerChangeName";

    std::string newname;
    RECORD(PCN, (Record), (newname))
};

/// Push: a player took a new name.
struct PNN : BattleMessage<PNN, 69> {
    static constexpr int32_t PROTOCOL_PNN = protocol;

    std::string newname;
    std::string invitename; // the name before
    int32_t bid = 0;        // battle id

    void layout(ByteForm& form);
    RECORD(PNN, (Record), (newname, invitename, bid))
};

} // namespace qm
