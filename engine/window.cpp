// The window on SDL: OpenGL ES, input events, frame pace.
#include "engine/window.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <thread>

#include "engine/accelerometer.h"
#include "engine/application.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/canvas.h"
#include "engine/device.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/transition.h"

namespace engine {
namespace {

// The text field in use, and the text that an input method composes for it.
struct Keyboard {
    KeyboardUser* user = nullptr;
    std::string composed;
    std::string committed;  // text that the input method is still to send, and that `insert` must skip

    void compose(const std::string& text) {
        if (!text.empty())
            committed.clear();
        composed = user ? text : "";
        if (user)
            user->compose(composed);
    }
    void insert(std::string_view text) {
        if (!text.empty() && committed.starts_with(text))
            committed.erase(0, text.size());
        else if (user)
            user->insertText(std::string(text));
    }
    // Inserts what is being composed; false when there is nothing.
    bool commit() {
        if (!user || composed.empty())
            return false;
        committed = std::exchange(composed, {});
        user->insertText(committed);
        if (user)
            user->compose("");
        return true;
    }
};
Keyboard keyboard;

constexpr int kMouse = 0;  // the mouse counts as this finger
constexpr std::chrono::milliseconds kNap{50};

class SdlWindow : public Window {
public:
    SdlWindow(SDL_Window* window, SDL_GLContext context, bool hidden)
        : m_window(window), m_context(context), m_hidden(hidden) {
        setDevice(makeGlDevice());
        if (!hidden)
            SDL_GL_SetSwapInterval(1);
        director().setInput([this] { poll(); });
        director().setDrawer([this](Scene* scene, Transition* transition) { draw(scene, transition); });
    }
    ~SdlWindow() override {
        director().setInput(nullptr);
        director().setDrawer(nullptr);
        setDevice(nullptr);
        SDL_GL_DeleteContext(m_context);
        SDL_DestroyWindow(m_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    Image picture() override {
        // Showing a visible window's buffer makes its contents undefined, so they are painted anew.
        if (!m_hidden)
            paint(director().sceneOnStage(), nullptr);
        const Target& target = device().target();
        return device().readPixels(target.width, target.height);
    }
    const Canvas::Counters& counters() const override { return m_canvas.counters(); }
    Size size() const override {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(m_window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

private:
    // Called when the device was turned or unfolded, or the window resized. A minimised window has size 0.
    void changeSize() {
        const Size now = size();
        if (now == director().frameSize() || now.width <= 0 || now.height <= 0)
            return;
        director().touches().cancelAll();
        director().setFrameSize(now);
    }

    // Returns when the event happened. Events wait for the next frame, but a finger's speed depends on their
    // time.
    static double timeOf(const SDL_Event& event) {
        const double age = isClockHeld() ? 0 : (SDL_GetTicks() - event.common.timestamp) / 1000.0;
        return steadySeconds() - age;
    }

    void draw(Scene* scene, Transition* transition) {
        paint(scene, transition);
        if (m_hidden)
            return;
        SDL_GL_SwapWindow(m_window);
        keepPace();
    }

    void paint(Scene* scene, Transition* transition) {
        const Size size = director().frameSize();
        device().setTarget({0, static_cast<int>(size.width), static_cast<int>(size.height), {}});
        device().clear();
        m_canvas.begin(size, director().designSize(), director().pixelsPerPoint());
        if (scene)
            scene->visit(m_canvas);
        m_canvas.setTransform({});
        if (transition)
            transition->draw(m_canvas);
        if (director().showsStatistics())
            drawStatistics();
        m_canvas.end();
    }

    void drawStatistics() {
        const double now = steadySeconds();
        m_frames = now - m_countedFrom >= 1 ? 0 : m_frames + 1;
        if (m_frames == 0) {
            m_rate = m_lastFrames;
            m_countedFrom = now;
        }
        m_lastFrames = m_frames + 1;
        if (!m_statistics) {
            m_statistics = TextLabel::make("", "Arial", 20);
            m_statistics->setAnchor({0, 0});
            m_statistics->setPosition(8, 8);
            m_statistics->setOutline({0, 0, 0}, 2);
        }
        const Canvas::Counters& counters = m_canvas.counters();
        m_statistics->setText(
            formatText("%d fps  %d calls  %d quads", m_rate, counters.drawCalls, counters.quads));
        m_statistics->visit(m_canvas);
    }

    // Waits for the rest of the frame's time, unless showing the frame has already waited for the display.
    void keepPace() {
        const double now = steadySeconds(), due = m_lastSwap + director().frameInterval() - 0.001;
        if (now < due)
            std::this_thread::sleep_for(std::chrono::duration<double>(due - now));
        m_lastSwap = steadySeconds();
    }

    void poll() {
        // Nothing is drawn in the background, so nothing else would slow the loop down.
        if (!director().isAnimating() && !isClockHeld())
            std::this_thread::sleep_for(kNap);
        SDL_Event event;
        while (SDL_PollEvent(&event))
            take(event);
    }

    Point fromMouse(int x, int y) const {
        int width = 1, height = 1;
        SDL_GetWindowSize(m_window, &width, &height);
        const Size frame = director().frameSize();
        return director().fromFrame({static_cast<float>(x) * frame.width / static_cast<float>(width),
                                     static_cast<float>(y) * frame.height / static_cast<float>(height)});
    }

    // Inserts the first line of the clipboard.
    static void paste(KeyboardUser& user) {
        const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
        if (!copied)
            return;
        const std::string_view text = copied.get();
        if (const std::string_view line = text.substr(0, text.find_first_of("\r\n")); !line.empty())
            user.insertText(std::string(line));
    }

    // A tap on "Send" must send the last syllable too, though the input method still composes it.
    static void commitBeforeTap() {
        if (!keyboard.commit())
            return;
        SDL_StopTextInput();  // ends the composition
        SDL_StartTextInput();
    }

    // If a key ends a composition, the input method passes on the key first and sends the composed text
    // later. So the text is inserted here, before the key acts.
    static void pressKey(const SDL_Keysym& key) {
        const bool isModifier = key.scancode >= SDL_SCANCODE_LCTRL && key.scancode <= SDL_SCANCODE_RGUI;
        if (isModifier)
            return;
        keyboard.committed.clear();
        keyboard.commit();
        KeyboardUser* const user = keyboard.user;
        if (!user)
            return;
        if (key.sym == SDLK_BACKSPACE)
            user->deleteBackward();
        else if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER)
            user->insertText("\n");
        else if (key.sym == SDLK_v && (key.mod & (KMOD_CTRL | KMOD_GUI)))
            paste(*user);
    }

    void take(const SDL_Event& event) {
        TouchDispatcher& touches = director().touches();
        const double now = timeOf(event);
        const Size frame = director().frameSize();
        const auto fromFinger = [&] {
            return director().fromFrame({event.tfinger.x * frame.width, event.tfinger.y * frame.height});
        };
        switch (event.type) {
            case SDL_QUIT:
                director().end();
                break;
            case SDL_MOUSEBUTTONDOWN:
                commitBeforeTap();
                if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                    touches.fingerDown(kMouse, fromMouse(event.button.x, event.button.y), now);
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID && (event.motion.state & SDL_BUTTON_LMASK))
                    touches.fingerMove(kMouse, fromMouse(event.motion.x, event.motion.y), now);
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                    touches.fingerUp(kMouse, fromMouse(event.button.x, event.button.y), now);
                break;
            case SDL_FINGERDOWN:
                commitBeforeTap();
                touches.fingerDown(1 + static_cast<int>(event.tfinger.fingerId), fromFinger(), now);
                break;
            case SDL_FINGERMOTION:
                touches.fingerMove(1 + static_cast<int>(event.tfinger.fingerId), fromFinger(), now);
                break;
            case SDL_FINGERUP:
                touches.fingerUp(1 + static_cast<int>(event.tfinger.fingerId), fromFinger(), now);
                break;
            case SDL_TEXTEDITING:
                keyboard.compose(event.edit.text);
                break;
            case SDL_TEXTEDITING_EXT:
                keyboard.compose(event.editExt.text);
                SDL_free(event.editExt.text);
                break;
            case SDL_TEXTINPUT:
                keyboard.insert(event.text.text);
                break;
            case SDL_KEYDOWN:
                if (event.key.keysym.sym == SDLK_F9) {
                    for (const float g : {2.5f, -2.5f, 2.5f, -2.5f})
                        feedAccelerometer({g, g, 1});
                } else {
                    pressKey(event.key.keysym);
                }
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED)
                    enterBackground();
                else if (event.window.event == SDL_WINDOWEVENT_RESTORED)
                    enterForeground();
                else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                    keyboard.commit();  // without the focus, the input method may drop this text
                    touches.cancelAll();
                } else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                    changeSize();
                break;
            default:
                break;
        }
    }

    SDL_Window* m_window;
    SDL_GLContext m_context;
    bool m_hidden;
    Canvas m_canvas;
    Ref<TextLabel> m_statistics;
    double m_lastSwap = 0, m_countedFrom = 0;
    int m_frames = 0, m_lastFrames = 0, m_rate = 0;
};

}  // namespace

bool hasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

namespace {

// Shrinks `pixels` to fit on the screen.
Size fitScreen(Size pixels) {
    constexpr float kTitleBar = 40;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || static_cast<float>(room.h) <= kTitleBar)
        return pixels;
    return pixels * std::min({1.0f, static_cast<float>(room.w) / pixels.width,
                              (static_cast<float>(room.h) - kTitleBar) / pixels.height});
}

}  // namespace

std::unique_ptr<Window> openWindow(const std::string& title, Size pixels, bool hidden) {
    hidden = hidden || !hasDisplay();
    // Names the drivers: without a list, an invisible driver would be used if no other works.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, hidden                           ? "offscreen"
                                      : std::getenv("WAYLAND_DISPLAY") ? "x11,wayland"
                                                                       : "x11");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else a long composition arrives in pieces
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logError(hidden ? "window: %s" : "the display cannot be reached: %s", SDL_GetError());
        return nullptr;
    }
    if (!hidden)
        pixels = fitScreen(pixels);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Window* window = SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(pixels.width),
        static_cast<int>(pixels.height), SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE);
    SDL_GLContext context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) {
        logError("window: %s", SDL_GetError());
        if (window)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    auto opened = std::make_unique<SdlWindow>(window, context, hidden);
    director().setFrameSize(opened->size());
    return opened;
}

void letScreenSleep(bool allowed) {
    allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

void useKeyboard(KeyboardUser* user, Rect place) {
    if (user != keyboard.user && !keyboard.composed.empty())
        // Otherwise the next field would get this text.
        keyboard.committed = std::exchange(keyboard.composed, {});
    if (user) {
        const Point corner = director().toFrame({place.x, place.top()});
        const float scale = director().pixelsPerPoint();
        const SDL_Rect free{static_cast<int>(corner.x), static_cast<int>(corner.y),
                            static_cast<int>(place.width * scale), static_cast<int>(place.height * scale)};
        SDL_SetTextInputRect(&free);
        SDL_StartTextInput();  // again, since a phone's own key may have closed the keyboard
    } else if (keyboard.user) {
        SDL_StopTextInput();
    }
    keyboard.user = user;
}

KeyboardUser* keyboardUser() {
    return keyboard.user;
}

}  // namespace engine
