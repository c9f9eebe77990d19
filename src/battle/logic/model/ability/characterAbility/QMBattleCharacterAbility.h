#pragma once
#include "battle/logic/model/ability/QMBattleAbility.h"

namespace qm {

class QMBattleCharacter;

/// An ability of a character's body. The local player's abilities notify the other clients when they start and stop.
class QMBattleCharacterAbility : public QMBattleAbility {
public:
    static constexpr const char *CRAZY = "crazy", *JET = "jet", *MELEE = "melee", *MOVE = "move", *SPEEDUP = "speedup",
                                *SPURT = "spurt", *SHIELD_AND_SPEEDUP = "shield_and_speedup",
                                *SPECIAL_MELEE = "special_melee";

    /// Creates the ability that the table row names, without calling `init`. Null for unknown names.
    static Ref<QMBattleCharacterAbility> create(const Ref<AbilityVO>& avo, const Ref<QMBattleCharacter>& character);

    explicit QMBattleCharacterAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterAbility() override;

    void start() override;
    void stop() override;
    /// Asks the server to start the skill. Only for the local player.
    void request();

protected:
    QMBattleCharacter& character() const { return *_character.lock(); }
    int32_t bid() const;     // id of the character's player in messages
    bool isLocal() const;    // whether its character is the local player's
    bool isFollowed() const; // whether the first-person camera shows its character's view
    /// Plays a clip on the first-person arms and, while the character lives, on the third-person upper body.
    void playBody(const std::string& anim, double seconds, bool loop = false);
    template <class Call>
    Ref<Call> newCall(int32_t functionID) const {
        Ref<Call> call = make<Call>();
        call->id = id;
        call->bid = bid();
        call->functionID = functionID;
        return call;
    }

private:
    void call(int32_t functionID) const;

    WeakRef<QMBattleCharacter> _character;
};

} // namespace qm
