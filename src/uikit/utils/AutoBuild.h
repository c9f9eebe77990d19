#pragma once

namespace qm {

class BaseObject;

/// Fills a component's members from the skin's children of the same names. Text fields and plain containers are used as
/// they are. For a member of any other class, a component is built on the child and takes the child's place.
struct AutoBuild {
    static void buildAll(BaseObject& target, int buildChildren);
};

} // namespace qm
