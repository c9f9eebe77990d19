#pragma once

namespace demo {

/// The start function of the logic worker: builds the scene that it is told, and writes a frame whenever it gets a
/// buffer.
void startLogicSide();

} // namespace demo
