#pragma once

class Stage;

/// Brings the stage to the window. Only what has changed since the last time is drawn.
class StagePainter {
public:
    explicit StagePainter(Stage& stage) : stage_(stage) {}

private:
    Stage& stage_;
};
