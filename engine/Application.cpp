/*
 * Brings the engine's services up in a fixed order, takes them through each frame and shuts them
 * down again. The constructor starts the services, then runs the start-up hooks around the first
 * scene; the destructor ends the scene while the services still run. The static functions reach
 * the one instance through s_Running, so they need a living Application. Quit only stores an exit
 * code, which IsQuitting and ExitCode report.
 */
#include "engine/Application.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tweens.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/canvas/pointer/Pointers.h"
#include "engine/console/Console.h"
#include "engine/console/ConsoleWindow.h"
#include "engine/content/bundles/Catalogue.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/drive/Drive.h"
#include "engine/input/Input.h"
#include "engine/input/SdlDevices.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/physics/Physics.h"
#include "engine/platform/FolderGameServices.h"
#include "engine/platform/FolderInputMapping.h"
#include "engine/platform/Folders.h"
#include "engine/platform/LogFile.h"
#include "engine/platform/Prefs.h"
#include "engine/platform/Screen.h"
#include "engine/platform/Shutdown.h"
#include "engine/platform/Window.h"
#include "engine/render/Rendering.h"
#include "engine/render/camera/VirtualCamera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/DelayedCalls.h"
#include "engine/scene/PositionConstraint.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"

#include <thread>

namespace engine {

namespace {
Application* s_Running = nullptr;
}

// The order carries data through the frame: input comes before the physics steps, and animation
// before the constraints, cameras and late callbacks that follow what it moved. Layout is
// refreshed last before drawing. Destroyed objects are freed and scenes changed only at the end,
// when the frame's callbacks are over.
void Application::Frame() {
    Clock::BeginFrame(MeasureFrame());
    Sound::BeginFrame();
    Window::PollEvents();
    // Events have just been polled, so this decides on the window's present state. Pause returns
    // only when MustPause no longer holds.
    if (MustPause())
        Pause();
    Input::IsArriving = true;
    Input::Update();
    Pointers::Update();
    Input::IsArriving = false;
    if (GameServices* services = GameServices::Get())
        services->DeliverAnswers(Clock::UnscaledFrameTime());

    // A frame may hold no step or several, as the clock decides; the fraction left over then
    // places bodies between steps for drawing.
    while (Clock::BeginStepIfDue()) {
        PhysicsStep();
        Clock::EndStep();
    }
    Physics::Interpolate(Clock::StepFraction());

    World::RunFrameCallbacks();
    DelayedCalls::RunDue();
    Routines::Serve(Routines::Stage::Frame);
    Tweens::TickFrame();
    Animator::AdvanceAll();

    PositionConstraint::ApplyAll();
    VirtualCamera::SolveAll();
    World::RunLateCallbacks();
    Layout::RefreshAll();

    Rendering::DrawFrame();

    Sound::EndFrame();

    Routines::Serve(Routines::Stage::EndOfFrame);
    World::FreeDestroyed();
    LoadRequestedScene();
    ConsoleWindow::Update();
    Console::Update();
}

// Without an open window, as in headless runs, this is never true. Quitting ends a pause too, so
// closing a window in the background doesn't leave Pause waiting.
bool Application::MustPause() {
    return Window::IsOpen() && !Window::IsInFront() && !IsQuitting() && !Drive::IsPlaying() &&
           !(playsByItself && playsByItself());
}

// Only the game services are still heard, for what a pause saves goes to them.
void Application::Pause() {
    constexpr double k_Seconds = 0.05;
    Sound::SetPaused(true);
    SetPaused(true);
    while (MustPause()) {
        Window::AwaitEvents(k_Seconds);
        if (Window::TakeUncovered())
            Rendering::DrawFrame();
        // Each measurement moves m_FrameStart on, so the first frame after the pause isn't as long
        // as the pause was.
        const double passed = MeasureFrame();
        if (GameServices* services = GameServices::Get())
            services->DeliverAnswers(passed);
    }
    SetPaused(false);
    Sound::SetPaused(false);
}

// Callbacks and tweens run before the simulation, so what they set counts in this very step;
// routines waiting for the step resume after it and see its outcome.
void Application::PhysicsStep() {
    Physics::BeginStep();
    World::RunPhysicsStepCallbacks();
    Tweens::TickPhysicsStep();

    Physics::Simulate(Clock::StepLength());
    Routines::Serve(Routines::Stage::PhysicsStep);
}

// How long the scene before lasted, or the shaders took to warm, must not change how this one plays.
void Application::LoadRequestedScene() {
    if (!Scenes::IsRequested())
        return;
    Clock::RestartSteps();
    // Each later scene gets the next seed: if the run began with 1, the first scene from the
    // constructor plays with 1, the next with 2, then 3.
    PhysicsRandom::Seed(++m_SceneSeed);
    Scenes::CarryOutRequest();
}

Application::Application(Options options) : m_Options(std::move(options)) {
    // Set before the services start and cleared after they stop, since Quit, IsQuitting and
    // ExitCode use it without a check.
    s_Running = this;
    StartServices();
    RunStatic::ResetAll();
    StartupHook::RunAll(StartupMoment::Registration);
    StartupHook::RunAll(StartupMoment::BeforeFirstScene);
    if (!m_Options.firstScene.empty()) {
        Scenes::Load(m_Options.firstScene);
        // Load only files the request. Carrying it out here, not at the end of a frame, lets the
        // scene stand before the AfterFirstScene hooks run.
        Scenes::CarryOutRequest();
    }
    StartupHook::RunAll(StartupMoment::AfterFirstScene);
}

Application::~Application() {
    Window::Hide(); // for what follows may take a moment
    World::NotifyAll("OnApplicationQuit", &Component::OnApplicationQuit);
    Scenes::Stop();
    // The event is emptied before it is raised, so its handlers run once and a later Application
    // in the same process starts without them.
    std::exchange(Shutdown::SceneGone, {}).Raise();
    // Flushed only after the components were told and the scene has gone, so that what they save
    // on their way out is still written.
    Prefs::Flush();
    Prefs::Close();
    StopServices();
    s_Running = nullptr;
}

void Application::OpenWindow() {
    Window::Open(m_Options.windowTitle, m_Options.fitsDesktop);
    Window::FocusChanged.Subscribe(&SetFocused);
    Window::CloseRequested.Subscribe([] { Quit(); });
    SdlDevices::Start();
    ConsoleWindow::Start();
}

void Application::StartServices() {
    Folders::SetSavedData(m_Options.dataFolder);
    LogFile::Open(Folders::SavedData());
    Screen::Start(m_Options.screenWidth, m_Options.screenHeight);
    if (!m_Options.headless)
        OpenWindow();
    Rendering::Start();
    Clock::Reset();
    Physics::Start();
    // A seed in the options wins. Otherwise headless and driven runs get 1, so that they repeat,
    // and others get the clock's ticks.
    const bool isRepeatable = m_Options.headless || !m_Options.driveFile.empty();
    const uint64_t seed = m_Options.seed.value_or(isRepeatable ? 1 : Clock::UtcTicks());
    Random::Seed(seed);
    PhysicsRandom::Seed(m_SceneSeed = seed);
    Platform::Start(m_Options.profile, m_Options.language);
    Prefs::Open(Folders::SavedData());
    if (!m_Options.cloudFolder.empty())
        GameServices::Install(std::make_unique<FolderGameServices>(m_Options.cloudFolder));
    if (!m_Options.inputMappingFolder.empty())
        InputMapping::Install(std::make_unique<FolderInputMapping>(m_Options.inputMappingFolder));
    Catalogue::Start(Folders::Shipped());
    m_BuiltIn = Catalogue::OpenBuiltIn();
    Assets::Mount(m_BuiltIn->Get());
    Tweens::Start();
    Canvas::Start();
    Pointers::Start();
    if (m_Options.profile == Profile::Phone) // it has one before anybody touches it
        VirtualPlayer::Device(DeviceKind::Touchscreen);
    Sound::Start(!m_Options.headless);
}

// Assets are cleared before the built-in bundle they were mounted from is released, and the
// catalogue that opened it stops after that. The log closes last, so the other services can still
// write to it while stopping.
void Application::StopServices() {
    Pointers::Stop();
    Canvas::Stop();
    Tweens::Stop();
    Console::Stop();
    ConsoleWindow::Stop();
    SdlDevices::Stop();
    Input::Stop();
    ContentCheck::SceneChecked.Clear();
    Sound::Stop();
    Assets::Clear();
    m_BuiltIn.reset();
    Catalogue::Stop();
    GameServices::Install(nullptr);
    InputMapping::Install(nullptr);
    Physics::Stop();
    Rendering::Stop();
    Window::Close();
    LogFile::Close();
}

// Headless runs get a fixed length, 1/60 s unless the options name one, so their course doesn't
// depend on the machine's speed. Otherwise it is the time since the last call, and every call
// starts the count afresh.
double Application::MeasureFrame() {
    if (m_Options.headless)
        return m_Options.headlessFrameLength.value_or(1.0 / 60);
    const auto last = std::exchange(m_FrameStart, std::chrono::steady_clock::now());
    return std::chrono::duration<double>(m_FrameStart - last).count();
}

void Application::Quit(int exitCode) {
    // The highest code wins: Quit(2) followed by Quit() still ends with 2.
    s_Running->m_ExitCode = std::max(exitCode, ExitCode());
}

bool Application::IsQuitting() {
    return s_Running->m_ExitCode.has_value();
}

int Application::ExitCode() {
    return s_Running->m_ExitCode.value_or(0);
}

// Returns when isDone holds, when the time is used up, or at once if there are no game services.
// Headless it doesn't sleep but counts fixed frame lengths, so one second is over after some 60
// rounds, however quickly they run.
void Application::AwaitAnswers(const std::function<bool()>& isDone, double mostSeconds) {
    GameServices* services = GameServices::Get();
    for (double passed = 0; services && !isDone() && mostSeconds > 0; mostSeconds -= passed) {
        if (!s_Running->m_Options.headless)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        passed = s_Running->MeasureFrame();
        services->DeliverAnswers(passed);
    }
}

// Components hear of it before the flush, so preferences they set in answer to a pause are written
// too.
void Application::SetPaused(bool paused) {
    World::NotifyAll("OnApplicationPause", [paused](Component& it) { it.OnApplicationPause(paused); });
    if (paused)
        Prefs::Flush();
}

void Application::SetFocused(bool focused) {
    World::NotifyAll("OnApplicationFocus", [focused](Component& it) { it.OnApplicationFocus(focused); });
}

} // namespace engine
