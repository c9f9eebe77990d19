#pragma once

namespace qm {

class BaseObject;

/// Fills a component's members from its skin: a text field or a plain container is the child itself, any other class is
/// made on it and takes its place.
struct AutoBuild {
    static void buildAll(BaseObject& target, int buildChildren);
};

} // namespace qm
