#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// The surface that the game is drawn on. Screen points are in pixels from the lower left corner, y up.
class Screen {
public:
    /// The size that layouts and art are authored for.
    static constexpr int DESIGN_WIDTH = 1080;
    static constexpr int DESIGN_HEIGHT = 1920;
    /// As a target frame rate: whatever the platform prefers.
    static constexpr int DEFAULT_FRAME_RATE = -1;

    /// The heights, in pixels, of the display's cut-outs.
    struct Notches {
        int top = 0;
        int bottom = 0;
    };

    static Screen& Instance();

    int Width() const { return width; }
    int Height() const { return height; }
    Vec2 Size() const { return {static_cast<float>(width), static_cast<float>(height)}; }
    float Aspect() const { return static_cast<float>(width) / static_cast<float>(height); }
    /// Screen pixels per design pixel when the whole design size is fitted onto the screen.
    float DesignScale() const;
    /// The density of a phone-sized display with this many pixels.
    float Dpi() const;
    /// Called by the window when it is resized, and by whoever runs the game without one.
    void SetSize(int newWidth, int newHeight);

    /// Whether the run has neither window nor sound device. True until the launcher says otherwise.
    bool IsHeadless() const { return headless; }
    void SetHeadless(bool value) { headless = value; }

    Notches CutOuts() const { return cutOuts; }
    void SetCutOuts(Notches notches) { cutOuts = notches; }

    int TargetFrameRate() const { return targetFrameRate; }
    void SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond; }

private:
    int width = DESIGN_WIDTH / 2;
    int height = DESIGN_HEIGHT / 2;
    bool headless = true;
    Notches cutOuts;
    int targetFrameRate = DEFAULT_FRAME_RATE;
};

} // namespace Engine
