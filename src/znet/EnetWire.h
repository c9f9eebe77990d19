#pragma once
#include "znet/EnetHost.h"

/// One connection of an `EnetHost`, sealed from its second packet on.
class EnetWire : public Wire {
public:
    void send(const ByteArray& packet, bool reliable) override;
    void close() override;

private:
    friend class EnetHost;
    enum class State { connecting, greeted, sealed, over };

    void connectTo(std::optional<ENetAddress> address, const std::string& name);
    void connected(); // the client's end may greet
    void arrived(std::span<const uint8_t> bytes, uint8_t lane);
    void answerGreeting(std::span<const uint8_t> greeting);
    void takeAnswer(std::span<const uint8_t> answer);
    bool trusts(const Seal::Key& key) const;
    void end();

    std::shared_ptr<EnetHost> host_;
    ENetPeer* peer_ = nullptr;
    std::string name_; // of the relay's host; "" at the relay's end
    State state_ = State::connecting;
    Seal seal_;
};
