#include "engine/sound/SoundOutput.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"

#include <SDL.h>
#include <dlfcn.h>

#include <atomic>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <thread>

namespace Engine {

namespace {

constexpr int CHANNELS = 2;

void IgnoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

/// On a machine without a sound card, ALSA would fill standard error with its search for one.
void QuietenAlsa()
{
    if (void* setHandler = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")) {
        reinterpret_cast<int (*)(decltype(&IgnoreAlsaError))>(setHandler)(IgnoreAlsaError);
    }
}

std::vector<float> RenderNext(Mixer& mixer, double seconds)
{
    const auto frames = static_cast<size_t>(std::max(seconds, 0.0) * Sampler::SAMPLE_RATE);
    std::vector<float> samples(frames * CHANNELS);
    mixer.Render(samples);
    return samples;
}

class DeviceOutput final : public SoundOutput {
public:
    ~DeviceOutput() override
    {
        // Without a device SDL's sound stays on, since turning it off would hold up the start by a tenth of a second.
        if (device != 0) {
            FadeOut();
            Disconnect();
        }
    }

    bool Open(const std::string& soundFontPath)
    {
        QuietenAlsa();
        if (!Connect()) {
            Log::Info("There is no sound device; the game stays silent ({})", SDL_GetError());
            return false;
        }
        // While the sound server is away, its sound card is not to be taken from it.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
        loader = std::jthread([this, soundFontPath] {
            mixer.LoadInstruments(soundFontPath);
            isReady = true;
        });
        return true;
    }

    bool IsReady() const override { return isReady; }

    /// A sound server that is restarted takes the device with it.
    void AdvanceTo(double time) override
    {
        constexpr double SECONDS_BETWEEN_ATTEMPTS = 3;
        const double passed = time - std::exchange(lastTime, time);
        if (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) {
            return;
        }
        if (device == 0) {
            // Or all that is played meanwhile would sound at once when there is a device again.
            RenderNext(mixer, passed);
        }
        if (time >= nextAttempt) {
            nextAttempt = time + SECONDS_BETWEEN_ATTEMPTS;
            Disconnect();
            Connect();
        }
    }

    void SetPaused(bool paused) override { mixer.SetPaused(paused); }

private:
    static constexpr int BUFFER_FRAMES = 1024;

    bool Connect()
    {
        SDL_AudioSpec format{};
        format.freq = Sampler::SAMPLE_RATE;
        format.format = AUDIO_F32SYS;
        format.channels = CHANNELS;
        format.samples = BUFFER_FRAMES;
        format.callback = Fill;
        format.userdata = &mixer;

        const bool isStarted = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
        device = isStarted ? SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0) : 0;
        if (device == 0) {
            return false;
        }
        SDL_PauseAudioDevice(device, false);
        return true;
    }

    void Disconnect()
    {
        SDL_CloseAudioDevice(std::exchange(device, 0));
        if (SDL_WasInit(SDL_INIT_AUDIO)) {
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        }
    }

    /// Waits until the last sound has been handed over, but not for a device that has stalled.
    void FadeOut()
    {
        constexpr int WAIT_MILLISECONDS = 10;
        constexpr int LONGEST_WAIT_MILLISECONDS = 100;
        SetPaused(true);
        for (int waited = 0; !mixer.IsSilent() && waited < LONGEST_WAIT_MILLISECONDS; waited += WAIT_MILLISECONDS) {
            SDL_Delay(WAIT_MILLISECONDS);
        }
    }

    static void Fill(void* mixer, Uint8* bytes, int byteCount)
    {
        const std::span samples(reinterpret_cast<float*>(bytes), static_cast<size_t>(byteCount) / sizeof(float));
        static_cast<Mixer*>(mixer)->Render(samples);
    }

    SDL_AudioDeviceID device = 0;
    double lastTime = 0;
    double nextAttempt = 0;
    std::atomic<bool> isReady = false;
    std::jthread loader;
};

class WavRecorder final : public SoundOutput {
public:
    explicit WavRecorder(std::string wavPath) : path(std::move(wavPath))
    {
        Files::CreateDirectories(Files::DirectoryOf(path));
        file.open(path, std::ios::binary);
        file << Header();
    }

    ~WavRecorder() override
    {
        // Only now does the header know how much has followed it.
        file.seekp(0);
        file << Header();
        file.close();
        if (!file) {
            Log::Error("cannot save the sound as {}", path);
        }
    }

    void AdvanceTo(double time) override
    {
        const std::vector<float> samples = RenderNext(mixer, time - mixer.Now());
        for (const float sample : samples) {
            file << LittleEndian(static_cast<std::uint16_t>(std::lround(sample * INT16_MAX)), SAMPLE_BYTES);
        }
        dataSize += samples.size() * SAMPLE_BYTES;
    }

private:
    static constexpr int SAMPLE_BYTES = 2;
    static constexpr int PCM = 1;

    static std::string LittleEndian(size_t value, int byteCount)
    {
        std::string bytes;
        for (int index = 0; index < byteCount; ++index) {
            bytes += static_cast<char>(value >> (8 * index));
        }
        return bytes;
    }

    std::string Header() const
    {
        constexpr int FRAME_BYTES = CHANNELS * SAMPLE_BYTES;
        const std::string format = LittleEndian(PCM, 2) + LittleEndian(CHANNELS, 2) +
                                   LittleEndian(Sampler::SAMPLE_RATE, 4) +
                                   LittleEndian(Sampler::SAMPLE_RATE * FRAME_BYTES, 4) + LittleEndian(FRAME_BYTES, 2) +
                                   LittleEndian(8 * SAMPLE_BYTES, 2);
        const std::string chunks =
            "WAVEfmt " + LittleEndian(format.size(), 4) + format + "data" + LittleEndian(dataSize, 4);
        return "RIFF" + LittleEndian(chunks.size() + dataSize, 4) + chunks;
    }

    std::string path;
    std::ofstream file;
    size_t dataSize = 0;
};

} // namespace

void SoundOutput::PrepareDevice()
{
    // SDL has the sound server hold a single buffer, which runs dry whenever the machine is busy.
    constexpr int KEEP_THE_USERS = 0;
    setenv("PULSE_LATENCY_MSEC", "60", KEEP_THE_USERS);
}

std::unique_ptr<SoundOutput> SoundOutput::OpenDevice(const std::string& soundFontPath)
{
    auto output = std::make_unique<DeviceOutput>();
    return output->Open(soundFontPath) ? std::move(output) : nullptr;
}

std::unique_ptr<SoundOutput> SoundOutput::Record(const std::string& soundFontPath, std::string wavPath)
{
    auto output = std::make_unique<WavRecorder>(std::move(wavPath));
    output->mixer.LoadInstruments(soundFontPath);
    return output;
}

} // namespace Engine
