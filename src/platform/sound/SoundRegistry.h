#pragma once
#include "platform/core/Ref.h"

#include <map>
#include <string>
#include <vector>

class Sound3D;

/// The worker's living sounds of the scene. It keeps none of them.
class SoundRegistry : public Object {
public:
    static SoundRegistry& instance();

    Ref<Sound3D> get(int id) const;                                // empty when unknown
    std::vector<Ref<Sound3D>> ofUrl(const std::string& url) const; // in the order of their making

private:
    friend class Sound3D;
    int freeId();
    void add(Sound3D& sound);
    void remove(Sound3D& sound);

    std::map<int, Sound3D*> byId_;
    std::map<std::string, std::vector<Sound3D*>> byUrl_;
    int next_ = 0;
};
