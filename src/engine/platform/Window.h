#pragma once

#include "engine/core/Handle.h"
#include "engine/core/Math.h"

#include <optional>
#include <stdexcept>
#include <string>

struct SDL_Window;
struct SDL_WindowEvent;
union SDL_Event;

namespace Engine {

class Bitmap;

/// There is nothing to open a window on.
class NoDisplayError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The desktop window. Feeds `Input` and keeps `Screen` at its size.
class Window : public Tracked {
public:
    struct Options {
        std::string title;
        /// By default the design size where the desktop has room for it, or else half of it or what fits.
        std::optional<glm::ivec2> size;
        bool fullscreen = false;
        /// Never shown and needs no display: only something to draw with.
        bool offscreen = false;
    };

    /// Throws `NoDisplayError`.
    explicit Window(const Options& options);
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    /// Handles all that the desktop has sent since the last call.
    void PumpEvents();
    void SetIcon(Bitmap icon);
    void Minimise();
    /// Whether each frame that is shown waits for the display. Only frames that do not can outrun it.
    void SetPacedByDisplay(bool paced);

    bool WasClosed() const { return closed; }
    bool IsMinimised() const { return minimised; }
    bool HasFocus() const { return focused; }
    /// The size of the screen in a window of that size: one too wide or too tall for the game has a `Surround`.
    static glm::ivec2 ScreenSizeIn(glm::ivec2 windowSize);
    /// Where the screen lies in the window's pixels.
    const Rect& ScreenArea() const { return screenArea; }
    SDL_Window* Native() const { return window; }

private:
    void HandleEvent(const SDL_Event& event);
    void HandleWindowEvent(const SDL_WindowEvent& event);
    void FitScreen();
    Vec2 ToScreen(int x, int y) const;

    SDL_Window* window = nullptr;
    bool closed = false;
    bool minimised = false;
    bool focused = true;
    bool pacedByDisplay = true;
    Rect screenArea;
    float pixelsPerPoint = 1;
};

} // namespace Engine
