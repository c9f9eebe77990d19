#pragma once
#include "sample/Clans.h"

namespace qm {
struct JsdR;
struct SdMBcIf;
} // namespace qm

namespace qm::sample {

/// Members of a clan who fight together.
struct Squad : Object {
    int32_t id = 0, size = 1; // `size` 1: three places, 2: six
    Ref<Clan> clan;
    struct Member {
        Ref<Player> player;
        bool ready = false, fights = false;
    };
    std::vector<Member> members; // the captain first
    int32_t run = 0;             // wins in a row
    int32_t search = 0;          // id of its current search for opponents; 0: none

    int32_t places() const { return size == 2 ? 6 : 3; }
    bool fights() const;
    Member* find(const Player& player); // null if he is no member
    bool isCaptain(const Player& player) const { return !members.empty() && members.front().player.get() == &player; }
};

/// The squads of all clans. Each clan always has six of each size, and the first player to enter one leads it. Members
/// are told when others come, go or get ready.
class Squads : public Object {
public:
    static Squads& of(World& world);
    explicit Squads(World& world) : world_(world) {}

    std::vector<Ref<Squad>> all(const Ref<Clan>& clan, int32_t size);
    Ref<Squad> byId(const Ref<Clan>& clan, int32_t id); // null if there is none
    Ref<Squad> squadOf(const Player& player) const;     // null if he is in none
    int32_t players(int32_t size) const;
    void tell(const Squad& squad, const Value& message, const Player* except = nullptr) const;
    Ref<SdMBcIf> describe(const Squad& squad, const Squad::Member& member) const;
    Ref<JsdR> describe(const Squad& squad) const;

    // --- Joining and leaving -------------------------------------------------------------------------------------
    void join(Squad& squad, const Ref<Player>& player);
    void leave(const Ref<Player>& player);   // leaves his squad, if he is in one
    void dismiss(const Ref<Player>& player); // removes him like `leave`, and tells him
    void remove(Squad& squad, const Ref<Player>& player);
    void lose(const Ref<Player>& player); // called when he is disconnected; keeps him in his squad during a battle
    void getReady(const Ref<Squad>& squad, const Ref<Player>& resident); // makes him ready after 2 s

    // --- Invitations, which reach players in the zone of clan battles --------------------------------------------
    void enterZone(const Ref<Player>& player);
    bool canBeInvited(const Player& player) const;
    void invite(const Ref<Squad>& squad, const Ref<Player>& player, const std::string& by);

    // --- The search for a squad of another clan ------------------------------------------------------------------
    // A squad that finds no opponents within 15 s meets an equal number of another clan's residents (the server's own
    // players)
    void search(const Ref<Squad>& squad);
    void stopSearch(Squad& squad, const Player* by = nullptr, bool inVain = false);
    std::vector<Ref<Player>> idleOf(const Clan& clan) const; // residents who can be called to a battle

private:
    void furnish(const Ref<Clan>& clan);
    Ref<Squad> opponents(const Squad& squad) const; // a squad of another clan's residents; null if no clan has enough
    void begin(const Ref<Squad>& one, const Ref<Squad>& other);

    World& world_;
    std::vector<Ref<Squad>> squads_;
    std::vector<Ref<Player>> zone_;
    int32_t searches_ = 0;
};

} // namespace qm::sample
