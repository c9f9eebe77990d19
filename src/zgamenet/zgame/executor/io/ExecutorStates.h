#pragma once
#include "platform/core/Value.h"

#include <array>

namespace qm {

/// A snapshot's table of values by index, with the battle time in ms. An entry that is none is not set.
template <int count>
class ExecutorStates : public Object {
public:
    int32_t deltaTime = 0;

    Value executorStatus(int index) const { return _exeState.at(static_cast<size_t>(index)); }
    void setExecutorStatus(int index, Value value) { _exeState.at(static_cast<size_t>(index)) = std::move(value); }

    bool isEqual(const ExecutorStates& other) const {
        if (deltaTime != other.deltaTime) return false;
        for (int i = 0; i < count; ++i)
            if (!alike(executorStatus(i), other.executorStatus(i))) return false;
        return true;
    }
    std::string toString() const {
        std::string text = "deltaTime:" + toText(deltaTime) + "\n ExecutorState: ";
        for (int i = 0; i < count; ++i)
            if (const Value value = executorStatus(i); value.isTrue()) text += toText(i) + ":" + value.toText() + " ";
        return text;
    }

private:
    /// A flag equals the number that it is sent as.
    static bool alike(const Value& a, const Value& b) {
        const bool flag = a.kind() == Value::Kind::flag || b.kind() == Value::Kind::flag;
        return flag && !a.none() && !b.none() ? a.toNumber() == b.toNumber() : a == b;
    }
    std::array<Value, count> _exeState;
};

} // namespace qm
