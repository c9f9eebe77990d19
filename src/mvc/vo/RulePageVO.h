#pragma once
#include "platform/core/Object.h"
#include "platform/core/Ref.h"

#include <string>

namespace qm {

/// A page of rules: a title and a picture, for one edition.
class RulePageVO : public Object {
public:
    std::string name;
    int32_t platform = 0;
    std::string url; // file name of the picture

    virtual std::string getPath() const = 0;
    virtual std::string getPath_backup() const = 0;
};

/// Of the ranked ladder.
class LadderRuleVO : public RulePageVO {
public:
    std::string getPath() const override, getPath_backup() const override;
};

/// Of the shooting range.
class RangeRuleVO : public RulePageVO {
public:
    std::string getPath() const override, getPath_backup() const override;
};

} // namespace qm
