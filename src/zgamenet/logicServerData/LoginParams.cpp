/*
 * Builds the field tables of the portal editions' login parameter records and enters each record
 * in the alias table under its wire name. PlayerLogin carries one of them in its untyped `s`
 * value, so the alias is what names the set of fields. The converter comes first because a
 * specialization must be declared before its first use.
 */
#include "zgamenet/logicServerData/LoginParams.h"

#include "zgamenet/logicServerData/MessageAliases.h"

/// A secret that may be absent; no other message has one.
template <>
struct recordDetail::Convert<std::optional<Secret>> : Plain<FieldKind::secret> {
    static Value get(const std::optional<Secret>& secret) { return secret ? Value(secret->text) : Value(); }
    // An absent value clears a secret that was set before, so a reused record keeps no old token.
    static void set(std::optional<Secret>& secret, const Value& value) {
        if (value.none()) secret.reset();
        else secret = Secret{value.toText()};
    }
};

namespace qm {

RECORD_TABLE(LoginParamsPkelvo)
RECORD_TABLE(LoginParamsPlatform)
RECORD_TABLE(LoginParamsPmorvane)
RECORD_TABLE(LoginParamsP6602)
RECORD_TABLE(LoginParamsPoakrun)
RECORD_TABLE(LoginParamsPtaolinshe)
RECORD_TABLE(LoginParamsP8731)
RECORD_TABLE(LoginParamsPbeiqiaofcm)
RECORD_TABLE(LoginParamsPmaltor)
RECORD_TABLE(LoginParamsPbeiqiao)
RECORD_TABLE(LoginParamsPplaxiom)
RECORD_TABLE(LoginParamsPlorimer)

void messageAliases::addLoginParams(AliasTable& table) {
    table.add<LoginParamsPkelvo>("qm.net.S3");
    // Editions 4 and 5 share this record, so there is no S5; in the other names the number is the
    // edition's.
    table.add<LoginParamsPlatform>("qm.net.S4");
    table.add<LoginParamsPmorvane>("qm.net.S6");
    table.add<LoginParamsP6602>("qm.net.S7");
    table.add<LoginParamsPoakrun>("qm.net.S8");
    table.add<LoginParamsPtaolinshe>("qm.net.S9");
    table.add<LoginParamsP8731>("qm.net.S10");
    table.add<LoginParamsPbeiqiaofcm>("qm.net.S11");
    table.add<LoginParamsPmaltor>("qm.net.S12");
    table.add<LoginParamsPbeiqiao>("qm.net.S13");
    table.add<LoginParamsPplaxiom>("qm.net.S14");
    table.add<LoginParamsPlorimer>("qm.net.S15");
}

} // namespace qm
