/*
 * Checks what a received call does once it is read. Each case writes a call as bytes, decodes it
 * with createRPC and runs handle(), which finds its target through the functions plugged into
 * RPCBattle. The players, weapons and abilities behind them are fakes that append to one shared
 * text, so comparing that text shows both which object was reached and which method ran.
 */
#include "platform/core/Numbers.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

// Shared by all the fakes, so it has to be cleared before each call that is checked.
std::string& done() { return perWorker<std::string>(); }

// Implements all four ability interfaces, so one object can stand for any kind of ability. The
// name tells whether the call reached the weapon's ability or the player's own.
struct Ability : Object, IRPCAbility, IRPCReloadAbility, IRPCDamageAbility, IRPCMoveAbility {
    explicit Ability(std::string name) : name(std::move(name)) {}
    void did(const char* what) const { done() += name + " " + what + ";"; }
    void start() override { did("start"); }
    void stop() override { did("stop"); }
    void postReload() override { did("reloaded"); }
    void addEffect(const Vector3&, const Vector3& endPos, const Vector3&) override {
        // The test writes the vectors as 1s, 2s and 3s, so an end position with x 2 proves that
        // they weren't swapped or shifted.
        did(endPos.x == 2 ? "effect" : "?");
    }
    void startRun() override { did("run"); }
    void startLowerRun() override { did("lower run"); }
    void startIdle() override { did("idle"); }
    void startLowerIdle() override { did("lower idle"); }
    void startJump() override { did("jump"); }
    void startSquatDown() override { did("squat"); }
    void stopSquatDown() override { did("stand up"); }
    const std::string name;
};

struct Weapon : Object, IRPCWeapon {
    int32_t rpcID() const override { return 1001; }
    // Only ability 5 exists; other ids give null, which a call has to survive without doing
    // anything.
    Ref<IRPCAbility> rpcAbility(int32_t id) const override { return id == 5 ? ability : Ref<Ability>(); }
    void setBullets(int32_t clip, int32_t) override { done() += "clip " + toText(clip) + ";"; }
    void showBullets(int32_t, int32_t remaining) override { done() += "shown " + toText(remaining) + ";"; }
    Ref<Ability> ability = make<Ability>("gun");
};

struct Player : Object, IRPCPlayer {
    explicit Player(std::string bid) : bid(std::move(bid)) {}
    std::string rpcBid() const override { return bid; }
    bool hasCharacter() const override { return true; }
    Ref<IRPCAbility> rpcAbility(int32_t id) const override { return id == 5 ? ability : Ref<Ability>(); }
    Ref<IRPCWeapon> rpcWeapon() const override { return weapon; }
    const std::string bid;
    Ref<Ability> ability = make<Ability>("body");
    Ref<Weapon> weapon = make<Weapon>();
};

TEST(ReceivedCalls, ActOnTheSendersPlayerOnly) {
    const Ref<Player> sender = make<Player>("7"), other = make<Player>("8");
    // The sender comes second, so the search has to go past a player who doesn't match. The
    // lambdas hold their own references to the players.
    RPCBattle::s().netPlayers = [=] { return std::vector<Ref<IRPCPlayer>>{other, sender}; };
    RPCBattle::s().firstPersonPlayer = [=] { return Ref<IRPCPlayer>(sender); };

    // The defaults name the sender, the ability and the weapon that exist. Cases that expect an
    // empty text override one of them: 1002 is not the weapon held, ability 6 is unknown and
    // nobody has id 9.
    struct Case {
        int type, function;
        const char* done;
        int bid = 7, id = 5, weapon = 1001;
    };
    for (const Case& c : {Case{RPC::RPC_WEAPON_ABILITY, 0, "gun start;"},
                          {RPC::RPC_WEAPON_ABILITY, 1, "gun stop;"},
                          {RPC::RPC_WEAPON_ABILITY, 0, "", 7, 5, 1002},
                          {RPC::RPC_WEAPON_ABILITY, 0, "", 7, 6},
                          {RPC::RPC_WEAPON_ABILITY, 0, "", 9},
                          {RPC::RPC_RELOAD_ABILITY, 0, "gun start;"},
                          {RPC::RPC_RELOAD_ABILITY, 2, "gun reloaded;"},
                          {RPC::RPC_RELOAD_ABILITY, 2, "", 7, 5, 1002},
                          {RPC::RPC_CHARACTER_ABILITY, 1, "body stop;"},
                          {RPC::RPC_MOVE_ABILITY, 0, "body start;"},
                          {RPC::RPC_MOVE_ABILITY, 3, "body run;"},
                          {RPC::RPC_MOVE_ABILITY, 6, "body lower idle;"},
                          {RPC::RPC_MOVE_ABILITY, 7, "body jump;"},
                          {RPC::RPC_MOVE_ABILITY, 9, "body stand up;"},
                          {RPC::RPC_MOVE_ABILITY, 7, "", 9},
                          {RPC::RPC_CHANGE_TYPE, 0, ""},
                          {RPC::RPC_WEAPON_DAMAGE_EFFECT, 10, "gun effect;"},
                          {RPC::RPC_CHARACTER_DAMAGE_EFFECT, 10, "body effect;"},
                          {RPC::RPC_CHARACTER_DAMAGE_EFFECT, 10, "", 7, 6}}) {
        // One layout serves all types, as shorter calls leave the rest unread. It starts at the
        // call type, without the type byte of the envelope.
        Ref<ByteArray> ba = make<ByteArray>();
        ba->writeInt8(c.type);
        ba->writeInt32(c.bid);
        ba->writeInt8(c.id);
        ba->writeInt8(c.function);
        // This type has no weapon id; its two bytes would be taken for the start of the first
        // vector.
        if (c.type != RPC::RPC_CHARACTER_DAMAGE_EFFECT) ba->writeInt16(c.weapon);
        for (float number : {1.f, 1.f, 1.f, 2.f, 2.f, 2.f, 3.f, 3.f, 3.f}) ba->writeFloat(double(number));
        ba->setPosition(0);
        done().clear();
        RPC::createRPC(*ba)->handle();
        EXPECT_EQ(done(), c.done) << "type " << c.type << " function " << c.function;
    }

    done().clear();
    BulletSyncRPC bullets;
    bullets.cb = 12;
    bullets.rb = 90;
    // Player 8 is among the net players, yet bullet counts are applied only for the first person
    // player, who is 7.
    bullets.bid = 8;
    bullets.handle();
    EXPECT_EQ(done(), "") << "the camera follows another one";
    bullets.bid = 7;
    bullets.handle();
    EXPECT_EQ(done(), "clip 12;shown 90;");
}

} // namespace
} // namespace qm
