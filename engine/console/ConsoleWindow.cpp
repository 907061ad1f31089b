/*
 * Draws the log and a prompt over the game with ImGui, and passes what is entered there to
 * `Console::Run`. Window events go to the panel as they come, drawing turns them into an entered
 * line, and that line is kept until `Update` runs it between frames. The visible flag lives
 * outside the panel, so showing and hiding also work where there is no window. The panel lasts
 * from `Start` to `Stop`, but makes its ImGui context when it is first drawn. `Hear` and `DrawLog`
 * share the kept lines under a lock.
 */
#include "engine/console/ConsoleWindow.h"

#include "engine/console/Console.h"
#include "engine/core/Log.h"
#include "engine/input/SdlDevices.h"
#include "engine/platform/Window.h"

#include <SDL.h>
#include <backends/imgui_impl_opengl3.h>
#if __has_include(<backends/imgui_impl_sdl2.h>)
#include <backends/imgui_impl_sdl2.h>
#else
#include <backends/imgui_impl_sdl.h>
#endif
#include <epoxy/gl.h>
#include <imgui.h>

#include <deque>
#include <mutex>

namespace engine {
namespace {

constexpr size_t k_KeptLines = 500;
constexpr float k_HeightShare = 0.45f;

// The ImGui side. It exists only beside a real window.
class Panel {
public:
    Panel() : m_Listener([this](LogLevel level, std::string_view text) { Hear(level, text); }) {}

    ~Panel() {
        // A panel that was never drawn has no back ends to shut down.
        if (!m_HasContext)
            return;
        // The OpenGL back end deletes its objects in the current context, so the game's context
        // must be current first. ImGui's own context goes last, as both back ends still use it.
        Window::TakeContext();
        ImGui_ImplOpenGL3_Shutdown();
        ImGui_ImplSDL2_Shutdown();
        ImGui::DestroyContext();
    }

    void Handle(const SDL_Event& event) {
        const bool isKey = event.type == SDL_KEYDOWN || event.type == SDL_KEYUP;
        // The scancode is the key's place on the keyboard, so this works whatever character the
        // layout puts there.
        if (isKey && event.key.keysym.scancode == SDL_SCANCODE_GRAVE) {
            m_IsToggleKeyDown = event.type == SDL_KEYDOWN; // what it types does not belong in the line
            // A held key sends more presses; without the check for repeats the window would
            // flicker open and shut.
            if (m_IsToggleKeyDown && !event.key.repeat)
                ConsoleWindow::IsVisible() ? ConsoleWindow::Hide() : ConsoleWindow::Show();
        } else if (m_HasContext && event.type == SDL_KEYUP) {
            m_Releases.push_back(event); // also while hidden, or a key that was down when it closed would stick
        } else if (m_HasContext && ConsoleWindow::IsVisible() && !m_IsToggleKeyDown) {
            ImGui_ImplSDL2_ProcessEvent(&event);
        }
    }

    // ImGui sees only which keys are down as it draws, so releases wait until then: a tap within one frame counts.
    void Draw() {
        if (ConsoleWindow::IsVisible())
            DrawWindow();
        for (const SDL_Event& release : m_Releases)
            ImGui_ImplSDL2_ProcessEvent(&release);
        m_Releases.clear();
    }

    void RunEntered() {
        // The text is taken out before it runs, so a line runs once even if its command throws.
        if (const std::string text = std::exchange(m_Entered, {}); !text.empty()) {
            Log::Info("> {}", text);
            Console::Run(text);
        }
    }

private:
    struct Line {
        LogLevel level;
        std::string text;
    };

    static void CreateContext() {
        ImGui::CreateContext();
        ImGui::GetIO().IniFilename = nullptr;
        ImGui::GetIO().ConfigFlags |= ImGuiConfigFlags_NoMouseCursorChange;
        ImGui_ImplSDL2_InitForOpenGL(Window::Handle(), Window::Context());
        ImGui_ImplOpenGL3_Init("#version 300 es");
    }

    void Hear(LogLevel level, std::string_view text) {
        const std::lock_guard lock(m_LogLock);
        m_Log.push_back({level, std::string(text)});
        // With 500 lines kept, the 501st pushes out the oldest.
        if (m_Log.size() > k_KeptLines)
            m_Log.pop_front();
    }

    void DrawWindow() {
        if (!std::exchange(m_HasContext, true))
            CreateContext();
        // The back ends come first: they set up the display size and the time that
        // `ImGui::NewFrame` reads.
        ImGui_ImplOpenGL3_NewFrame();
        ImGui_ImplSDL2_NewFrame();
        ImGui::NewFrame();
        const ImVec2 screen = ImGui::GetIO().DisplaySize;
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({screen.x, screen.y * k_HeightShare});
        ImGui::Begin("Console", nullptr, ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove);
        DrawLog();
        DrawPrompt();
        ImGui::End();
        ImGui::Render();
        ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
        glGetError(); // the back end sets a polygon mode, which OpenGL ES does not have
    }

    void DrawLog() {
        // Indexed by the number of the level, so the colours must follow the order of `LogLevel`.
        static const ImVec4 k_Colors[] = {{0.85f, 0.85f, 0.85f, 1}, {1, 0.8f, 0.3f, 1}, {1, 0.4f, 0.35f, 1}};
        const std::lock_guard lock(m_LogLock);
        // A negative height means "all but this much", which leaves one row for the prompt.
        ImGui::BeginChild("Log", {0, -ImGui::GetFrameHeightWithSpacing()});
        for (const Line& line : m_Log) {
            ImGui::PushStyleColor(ImGuiCol_Text, k_Colors[size_t(line.level)]);
            // The text goes through "%s", since a logged percent sign would otherwise be read as a
            // format.
            ImGui::TextWrapped("%s", line.text.c_str());
            ImGui::PopStyleColor();
        }
        // Follows new lines only while the view is at the bottom, so someone who has scrolled up
        // keeps their place.
        if (ImGui::GetScrollY() >= ImGui::GetScrollMaxY())
            ImGui::SetScrollHereY(1.0f);
        ImGui::EndChild();
    }

    void DrawPrompt() {
        // ImGui takes a plain function pointer, so the lambda captures nothing and finds the panel
        // through `UserData`.
        const auto recall = [](ImGuiInputTextCallbackData* field) {
            static_cast<Panel*>(field->UserData)->Recall(*field);
            return 0;
        };
        // Gives the focus to the next widget, the prompt, but not while the mouse is pressed or
        // something is in use, as when the scroll bar is dragged.
        if (!ImGui::IsAnyItemActive() && !ImGui::IsMouseDown(ImGuiMouseButton_Left))
            ImGui::SetKeyboardFocusHere();
        ImGui::SetNextItemWidth(-1);
        const auto flags = ImGuiInputTextFlags_EnterReturnsTrue | ImGuiInputTextFlags_CallbackHistory;
        if (!ImGui::InputTextWithHint("##Prompt", "help", m_Typed.data(), m_Typed.size(), flags, recall, this))
            return;
        m_Entered = m_History.emplace_back(m_Typed.data());
        m_Recalled = m_History.size();
        m_Typed[0] = '\0';
    }

    // `m_Recalled` equal to the size of the history stands for an empty line. After three entries
    // it is 3: up gives 2, the newest, and down goes back to 3 and clears the field. The field is
    // edited through ImGui's calls, which keep its cursor and length right.
    void Recall(ImGuiInputTextCallbackData& field) {
        if (field.EventKey == ImGuiKey_UpArrow && m_Recalled > 0)
            --m_Recalled;
        else if (field.EventKey == ImGuiKey_DownArrow && m_Recalled < m_History.size())
            ++m_Recalled;
        field.DeleteChars(0, field.BufTextLen);
        if (m_Recalled < m_History.size())
            field.InsertChars(0, m_History[m_Recalled].c_str());
    }

    bool m_HasContext = false; // made when it is first shown
    bool m_IsToggleKeyDown = false;
    std::vector<SDL_Event> m_Releases;
    std::array<char, 512> m_Typed{};
    std::string m_Entered;
    std::vector<std::string> m_History;
    size_t m_Recalled = 0;
    std::mutex m_LogLock;
    std::deque<Line> m_Log;
    // Declared last, so the log and its lock are made before it and outlive it.
    LogListener m_Listener;
};

std::optional<Panel> s_Panel;
bool s_IsVisible = false;

} // namespace

DESCRIBE(ConsoleWindow) {
    OPERATION(Show);
    OPERATION(Hide);
    OPERATION(IsVisible);
}

void ConsoleWindow::Show() {
    // Showing twice does nothing the second time, so `Shown` is raised for real changes only.
    if (std::exchange(s_IsVisible, true))
        return;
    Window::isDrawnOnTop = true;
    SdlDevices::LendKeyboardAndMouse(true);
    Shown.Raise();
}

void ConsoleWindow::Hide() {
    if (!std::exchange(s_IsVisible, false))
        return;
    Window::isDrawnOnTop = false;
    SdlDevices::LendKeyboardAndMouse(false);
    Hidden.Raise();
}

bool ConsoleWindow::IsVisible() {
    return s_IsVisible;
}

void ConsoleWindow::Start() {
    if (!Window::IsOpen())
        return;
    s_Panel.emplace();
    Window::EventReceived.Subscribe(&*s_Panel, &Panel::Handle);
    Window::DrawingOnTop.Subscribe(&*s_Panel, &Panel::Draw);
}

void ConsoleWindow::Update() {
    if (s_Panel)
        s_Panel->RunEntered();
}

void ConsoleWindow::Stop() {
    if (s_Panel) {
        // The subscriptions hold the panel's address, so they end before it is destroyed.
        Window::EventReceived.Unsubscribe(&*s_Panel, &Panel::Handle);
        Window::DrawingOnTop.Unsubscribe(&*s_Panel, &Panel::Draw);
        s_Panel.reset();
    }
    s_IsVisible = Window::isDrawnOnTop = false;
    // Raised before the lists are cleared, or nobody would hear it.
    Destroyed.Raise();
    for (Event<>* event : {&Shown, &Hidden, &Destroyed})
        event->Clear();
}

} // namespace engine
