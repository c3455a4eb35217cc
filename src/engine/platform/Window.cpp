/*
 * Opens an SDL window, turns its events into calls on `Input` and fits the game's screen inside
 * it. The constructor starts SDL's video, tries several ways to create the window, then measures
 * it unless it is offscreen. After that PumpEvents has to be called regularly, since the flags for
 * closing, minimising and focus change only as events are handled. FitScreen stores the area and
 * scale with which ToScreen turns mouse positions into screen points, so it runs again whenever
 * the size changes.
 */
#include "engine/platform/Window.h"

#include "engine/input/Input.h"
#include "engine/platform/CPointer.h"
#include "engine/platform/Screen.h"
#include "engine/render/art/Bitmap.h"

#include <SDL.h>

#include <cstdlib>

namespace Engine {

namespace {

/// That of an upright tablet.
constexpr float WIDEST_ASPECT = 0.75f;
/// A little beyond the tallest phones. Backdrops reach no further.
constexpr float NARROWEST_ASPECT = 0.4f;
constexpr glm::ivec2 SMALLEST_SIZE{180, 320};

void StartVideo(bool offscreen)
{
    // Otherwise SDL would catch SIGINT and SIGTERM itself and turn them into SDL_QUIT. The hints
    // come before the start because SDL reads such settings as it starts.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (offscreen) {
        // Override priority beats an SDL_VIDEODRIVER variable in the environment, which a plain
        // hint would not.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw NoDisplayError(SDL_GetError());
    }
    // With no display SDL quietly falls back on a driver whose windows nobody can see.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    const bool unseen = driver == "offscreen" || driver == "dummy";
    // A driver named by the hint or the environment was asked for, so it is accepted even if
    // nothing can be seen.
    if (unseen && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw NoDisplayError("no display was found");
    }
}

// Video must be running. With 1080 usable rows, 1016 remain below the title bar, which is clamped
// to 960, giving 540 x 960. With 700 rows, 636 remain, giving 357 x 636.
glm::ivec2 DefaultSize()
{
    constexpr int ROOM_FOR_TITLE_BAR = 64;
    int height = Screen::DESIGN_HEIGHT / 2;
    if (SDL_Rect desktop; SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
        const int room = desktop.h - ROOM_FOR_TITLE_BAR;
        height = room >= Screen::DESIGN_HEIGHT ? Screen::DESIGN_HEIGHT : std::clamp(room, SMALLEST_SIZE.y, height);
    }
    // Multiplies first, as the integer quotient 1080 / 1920 would be 0.
    return {height * Screen::DESIGN_WIDTH / Screen::DESIGN_HEIGHT, height};
}

Uint32 FlagsFor(const Window::Options& options)
{
    if (options.offscreen) {
        return SDL_WINDOW_HIDDEN;
    }
    return SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (options.fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

/// Null where there is none to be had.
SDL_Window* Open(const Window::Options& options, glm::ivec2 size, Uint32 moreFlags = 0)
{
    return SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                            FlagsFor(options) | moreFlags);
}

/// An X server without GLX may have OpenGL all the same, by way of EGL. SDL chooses between them as its video starts.
SDL_Window* OpenWithEgl(const Window::Options& options, glm::ivec2 size)
{
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") {
        return nullptr;
    }
    // This quit and the start below balance, so a single quit in the destructor is still enough.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    StartVideo(options.offscreen);
    return Open(options, size, SDL_WINDOW_OPENGL);
}

// Back acts on release, the editing keys on press. Holding a key sends repeated presses, so a held
// Backspace goes on striking.
void HandleKey(const SDL_KeyboardEvent& event)
{
    const SDL_Keycode key = event.keysym.sym;
    Input& input = Input::Instance();
    if (event.state == SDL_RELEASED) {
        if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) {
            input.ReleaseBack();
        }
    } else if (key == SDLK_BACKSPACE) {
        input.Strike(KeyStroke::Kind::Backspace);
    } else if (key == SDLK_RETURN || key == SDLK_KP_ENTER) {
        input.Strike(KeyStroke::Kind::Enter);
    }
}

} // namespace

Window::Window(const Options& options)
{
    // The desktop's volume control shows it too, so it must be known before there is sound.
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());
    StartVideo(options.offscreen);
    const glm::ivec2 size = options.size.value_or(DefaultSize());
    window = Open(options, size, SDL_WINDOW_OPENGL);
    if (!window) {
        window = OpenWithEgl(options, size);
    }
    if (!window) {
        // The last attempt does not ask for OpenGL, so it can succeed where there is none.
        window = Open(options, size);
    }
    if (!window) {
        // Takes the error text before video stops, which could change it. The destructor does not
        // run for a constructor that throws, so video is stopped here.
        const NoDisplayError failure(SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw failure;
    }
    if (!options.offscreen) {
        // The lower of the two, so that a window requested at 100 x 200 is not forced to grow.
        SDL_SetWindowMinimumSize(window, std::min(size.x, SMALLEST_SIZE.x), std::min(size.y, SMALLEST_SIZE.y));
        FitScreen();
    }
}

Window::~Window()
{
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// At most one side shrinks. A 1920 x 1080 window is too wide and gives 810 x 1080; a 1080 x 3000
// one is too tall and gives 1080 x 2700.
glm::ivec2 Window::ScreenSizeIn(glm::ivec2 windowSize)
{
    const Vec2 size(windowSize);
    return glm::min(windowSize, glm::ivec2(size.y * WIDEST_ASPECT, size.x / NARROWEST_ASPECT));
}

void Window::PumpEvents()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        HandleEvent(event);
    }
}

void Window::SetIcon(Bitmap icon)
{
    const int rowBytes = icon.Width() * static_cast<int>(sizeof(std::uint32_t));
    // The surface borrows the pixels of `icon`, which has to outlive it. SDL makes its own copy
    // for the window.
    const CPointer<SDL_Surface, SDL_FreeSurface> surface(SDL_CreateRGBSurfaceWithFormatFrom(
        icon.Pixels().data(), icon.Width(), icon.Height(), 32, rowBytes, SDL_PIXELFORMAT_ARGB8888));
    SDL_SetWindowIcon(window, surface.get());
}

void Window::SetPacedByDisplay(bool paced)
{
    // SDL is asked only on a change. The flag starts as true, so a first call with true does
    // nothing.
    if (std::exchange(pacedByDisplay, paced) != paced) {
        SDL_RenderSetVSync(SDL_GetRenderer(window), paced);
    }
}

void Window::Minimise()
{
    // IsMinimised() turns true only once the resulting event has been pumped.
    SDL_MinimizeWindow(window);
}

void Window::HandleEvent(const SDL_Event& event)
{
    Input& input = Input::Instance();
    switch (event.type) {
    case SDL_QUIT:
        closed = true;
        break;
    case SDL_WINDOWEVENT:
        HandleWindowEvent(event.window);
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) {
            input.PressPointer(ToScreen(event.button.x, event.button.y));
        }
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) {
            input.ReleasePointer(ToScreen(event.button.x, event.button.y));
        }
        break;
    case SDL_MOUSEMOTION:
        input.MovePointer(ToScreen(event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEWHEEL:
        input.TurnWheel(event.wheel.preciseY);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        HandleKey(event.key);
        break;
    case SDL_TEXTINPUT:
        input.Type(event.text.text);
        break;
    default:
        break;
    }
}

void Window::HandleWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    // Sent for changes made by the program as well as by the user.
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        FitScreen();
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
        minimised = true;
        break;
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
        minimised = false;
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        focused = true;
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        focused = false;
        // The button may be released over another window, so a press under way must not wait for
        // its release.
        Input::Instance().CancelPointer();
        break;
    default:
        break;
    }
}

void Window::FitScreen()
{
    glm::ivec2 points;
    glm::ivec2 pixels;
    SDL_GetWindowSize(window, &points.x, &points.y);
    SDL_GetWindowSizeInPixels(window, &pixels.x, &pixels.y);
    // Mouse events count in points, drawing in pixels. On a dense display 960 points may be 1920
    // pixels, a scale of 2.
    pixelsPerPoint = static_cast<float>(pixels.y) / static_cast<float>(std::max(points.y, 1));

    const glm::ivec2 size = ScreenSizeIn(pixels);
    screenArea = {Vec2((pixels - size) / 2), Vec2(size)};
    Screen::Instance().SetSize(size.x, size.y);
}

// Aims at the middle of the point and flips y. At scale 2 in a 1080 x 1920 screen, the mouse at
// (0, 0) is pixel (1, 1) and gives (1, 1919). Positions beside the screen area give points outside
// the screen.
Vec2 Window::ToScreen(int x, int y) const
{
    const Vec2 pixel = (Vec2(x, y) + 0.5f) * pixelsPerPoint;
    const Vec2 fraction = (pixel - screenArea.min) / screenArea.size;
    return Vec2(fraction.x, 1 - fraction.y) * Screen::Instance().Size();
}

} // namespace Engine
