#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/core/ByteArray.h"
#include "platform/data/HashMap.h"

namespace qm {

struct ChirpDh;
struct GchirpQ;

/// Questions to the customer service. They go to an outside provider; the game server keeps the list of them.
class ChirpServiceProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChirpServiceProxy";
    ChirpServiceProxy() : BaseProxy(NAME) {}

    // These close the popup once the provider has accepted the form; else it stays, with its text. `image` may be null.
    void send(int32_t type, const std::string& title, const std::string& text, const Ref<ByteArray>& image);
    /// Sends a follow-up to the question `id`. `ev` rates the service: 0 content, 1 neutral, 2 not content.
    void update(int32_t id, const std::string& content, const Ref<ByteArray>& image, int32_t ev);

    void getQuestInfo(const Function<void(const Ref<GchirpQ>&)>& callback);
    void getDialog(int32_t id, const Function<void(const Ref<ChirpDh>&)>& callback);
    void delAll();

private:
    void post(std::string_view action, const HashMap<std::string>& form, const Ref<ByteArray>& image,
              const Function<void()>& onTaken);
};

} // namespace qm
