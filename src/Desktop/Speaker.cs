using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Sound;
using SDL;
using static SDL.SDL3;

namespace Brambello.Desktop;

/// <summary>Plays what a mixer fills in. The mixer is asked on a thread of the sound device.</summary>
public sealed unsafe class Speaker : IDisposable
{
    private const int SamplesAtOnce = 1024;

    private readonly Request callback;
    private readonly SDL_AudioStream* stream;
    private Action<Span<float>>? mixer;

    private Speaker(Action<Span<float>> mixer)
    {
        this.mixer = mixer;
        callback = Supply;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        var native = (delegate* unmanaged[Cdecl]<nint, SDL_AudioStream*, int, int, void>)Marshal.GetFunctionPointerForDelegate(callback);
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, native, userdata: 0);
        Pause(false);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void Request(nint userData, SDL_AudioStream* stream, int missingBytes, int totalBytes);

    /// <summary>Starts to play. Returns null on a machine without a sound device.</summary>
    /// <param name="mixer">Fills in samples for the left and right side in turn.</param>
    public static Speaker? Open(Action<Span<float>> mixer) => HasDevice() && SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? new(mixer) : null;

    /// <summary>Falls silent while the game is paused, and goes on at the same place.</summary>
    public void Pause(bool paused)
    {
        if (paused)
            SDL_PauseAudioStreamDevice(stream);
        else
            SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Opening the sound system of a Linux machine that has no device prints pages of errors, so we look first.</summary>
    private static bool HasDevice()
    {
        if (!OperatingSystem.IsLinux())
            return true;

        const string Cards = "/proc/asound";
        string session = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/nowhere";
        string[] choices = ["SDL_AUDIO_DRIVER", "PULSE_SERVER", "PIPEWIRE_REMOTE"];
        return choices.Any(static name => Environment.GetEnvironmentVariable(name) is { Length: > 0 })
            || File.Exists(Path.Combine(session, "pulse/native"))
            || File.Exists(Path.Combine(session, "pipewire-0"))
            || (Directory.Exists(Cards) && Directory.EnumerateDirectories(Cards, "card*").Any());
    }

    private void Supply(nint userData, SDL_AudioStream* stream, int missingBytes, int totalBytes)
    {
        float* samples = stackalloc float[SamplesAtOnce];
        for (int missing = missingBytes / sizeof(float); missing > 0; missing -= SamplesAtOnce)
        {
            int count = Math.Min(missing, SamplesAtOnce);
            Mix(new(samples, count));
            SDL_PutAudioStreamData(stream, (nint)samples, count * sizeof(float));
        }
    }

    private void Mix(Span<float> stereo)
    {
        stereo.Clear();
        try
        {
            mixer?.Invoke(stereo);
        }
        catch (Exception e)
        {
            // An error must not leave this thread, and would come back a hundred times a second.
            mixer = null;
            Log.Exception(e);
        }
    }
}
