#include "engine/sound/SoundDevice.h"

#include "engine/sound/SoundFormat.h"

#include <SDL2/SDL.h>

#include <stdexcept>

namespace engine {

SoundDevice::SoundDevice(Supplier supplier) : m_Supplier(std::move(supplier)) {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        throw std::runtime_error(SDL_GetError());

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
    if (m_Handle == 0) {
        const std::runtime_error error(SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        throw error;
    }
    SetPaused(false);
}

void SoundDevice::SetPaused(bool paused) {
    SDL_PauseAudioDevice(m_Handle, paused);
}

SoundDevice::~SoundDevice() {
    SDL_CloseAudioDevice(m_Handle);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace engine
