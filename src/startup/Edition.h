#pragma once
#include "constants/PlatformConstants.h"
#include "platform/data/Record.h"

#include <span>

namespace qm {

/// How one edition starts: what it takes from its page's parameters, one row of a table for each.
struct Edition {
    /// A member of the login parameters and the loader parameter that fills it; its own type converts the text.
    struct Member {
        enum Form {
            given,
            decoded,   // without URL escapes; a broken one ends the start
            unescaped, // the same, but a broken one stays
            fixed,     // the text itself stands here
        };
        std::string_view name, parameter;
        Form form = given;
    };
    using Page = std::string PlatformConstants::Statics::*;

    int32_t id;

    // --- The first step, before the program is loaded ------------------------------------------------------------
    std::string_view innerSid = {}; // parameter with the server's id
    bool tellsMicroClient = false;
    std::string_view entry = {}; // parameter with the kind of entry
    void (*correctPages)() = nullptr;

    // --- The login -----------------------------------------------------------------------------------------------
    Ref<Object> (*makeParams)() = nullptr;
    std::span<const Member> (*members)() = nullptr;
    std::string_view account[2] = {};               // parameters without which there is no account
    Page (*entryPage)() = nullptr;                  // where to get one
    int32_t (*fcm)(const Object& params) = nullptr; // who is an adult: 1; without a rule it stays
    std::string_view playerId = {};

    // --- Its entry of the server configuration; "test", "test1" without a server ---------------------------------
    std::string_view server = {}; // parameter

    /// Throws for an id that no edition has.
    static const Edition& of(int32_t id);

    /// The server's id, the kind of entry and the pages.
    void readFirstParameters() const;
    /// Fills the engine hub's login parameters. Without an account the player is told and led to the entry page; the
    /// start goes on.
    void readLogin() const;
    /// Takes over where this edition's servers are.
    void chooseServer(const std::string& configuration) const;
    void logName() const;

private:
    Value login() const;
    bool lacksAccount(const Value& params) const;
    void askForAccount() const;
};

} // namespace qm
