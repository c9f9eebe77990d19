#pragma once
#include "hub/QMGameEngine.h"

namespace qm {

/// The program itself, one in each worker: made once everything that it is made of is there.
class Quillmere : public QMGameEngine {
public:
    explicit Quillmere(const Ref<Stage>& stage) : QMGameEngine(stage) {}
};

} // namespace qm
