using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Sound;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>Plays what a mixer fills in. The mixer is asked on a thread of the sound device.</summary>
public sealed unsafe class Speaker : IDisposable
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate void Fill(float* samples, uint frames);

    private readonly Fill callback;
    private readonly AudioStream stream;
    private Action<Span<float>>? mixer;

    private Speaker(Action<Span<float>> mixer)
    {
        this.mixer = mixer;
        callback = FillIn;
        stream = Raylib.LoadAudioStream(Mixer.Rate, 8 * sizeof(float), 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(callback));
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>Starts to play, or gives null on a machine without a sound device.</summary>
    /// <param name="mixer">Fills in samples for the left and right side in turn.</param>
    public static Speaker? Open(Action<Span<float>> mixer)
    {
        if (!HasDevice()) return null;
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady() ? new(mixer) : null;
    }

    /// <summary>Falls silent while the game is paused, and goes on at the same place.</summary>
    public void Pause(bool paused)
    {
        if (paused) Raylib.PauseAudioStream(stream);
        else Raylib.ResumeAudioStream(stream);
    }

    public void Dispose()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>Opening the sound system of a Linux machine that has no device prints pages of errors, so we look first.</summary>
    private static bool HasDevice()
    {
        if (!OperatingSystem.IsLinux()) return true;
        string session = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/nowhere";
        return Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
            || File.Exists(Path.Combine(session, "pulse/native"))
            || Directory.Exists("/proc/asound/card0");
    }

    private void FillIn(float* samples, uint frames)
    {
        var stereo = new Span<float>(samples, (int)frames * 2);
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
