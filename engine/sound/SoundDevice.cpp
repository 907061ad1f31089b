#include "engine/sound/SoundDevice.h"

#include "engine/sound/SoundFormat.h"

#include <SDL2/SDL.h>

#include <stdexcept>

namespace engine {

// SDL counts who uses its subsystems on one thread only, and devices are opened on others too: hence its calls for
// sound.
void SoundDevice::StartDriver(const std::string& name) {
    if (SDL_AudioInit(name.empty() ? nullptr : name.c_str()) != 0)
        throw std::runtime_error(SDL_GetError());
}

void SoundDevice::StopDriver() {
    SDL_AudioQuit();
}

std::string SoundDevice::Driver() {
    const char* name = SDL_GetCurrentAudioDriver();
    return name ? name : "";
}

bool SoundDevice::IsAnyListed() {
    return SDL_GetNumAudioDevices(false) != 0;
}

SoundDevice::SoundDevice(Supplier supplier) : m_Supplier(std::move(supplier)) {
    SDL_AudioSpec format{};
    format.freq = k_MixRate;
    format.format = AUDIO_F32SYS;
    format.channels = k_MixChannels;
    format.samples = 512; // 11 ms: less than a frame of the game
    format.userdata = &m_Supplier;
    format.callback = [](void* target, Uint8* bytes, int count) {
        const std::span samples(reinterpret_cast<float*>(bytes), static_cast<size_t>(count) / sizeof(float));
        (*static_cast<Supplier*>(target))(samples);
    };

    m_Handle = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (m_Handle == 0)
        throw std::runtime_error(SDL_GetError());
}

void SoundDevice::SetPaused(bool paused) {
    SDL_PauseAudioDevice(m_Handle, paused);
}

bool SoundDevice::IsLost() const {
    return SDL_GetAudioDeviceStatus(m_Handle) == SDL_AUDIO_STOPPED;
}

SoundDevice::~SoundDevice() {
    SDL_CloseAudioDevice(m_Handle);
}

} // namespace engine
