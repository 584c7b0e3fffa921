using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Sound;

/// <summary>Sends the mixed sound to the machine's sound card. If there is none, the game is silent and shows no error.</summary>
sealed unsafe class AudioOutput : IDisposable
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate void AudioCallback(void* buffer, uint frames);

    static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(1);

    readonly Mixer mixer = new();
    readonly AudioCallback callback; // stored so that the garbage collector doesn't remove it while the sound card's thread still calls it
    readonly Task openingTask;
    AudioStream stream;
    bool isOpen;

    public AudioOutput()
    {
        callback = (buffer, frames) => mixer.FillWithSamples(new Span<float>(buffer, (int)frames * 2));
        // The sound card is opened in the background, because a sound server may be slow to respond and must not delay the first frame.
        openingTask = Task.Run(Open);
    }

    public bool IsPaused { get => mixer.IsPaused; set => mixer.IsPaused = value; }

    void Open()
    {
        SilenceLinuxErrors();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        stream = Raylib.LoadAudioStream(Art.Sound.SoundBuffer.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(callback));
        Raylib.PlayAudioStream(stream);
        isOpen = true;
    }

    /// <summary>Suppresses the error messages that Linux's sound library would print to the terminal on a machine without a sound card.</summary>
    static void SilenceLinuxErrors()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    public void Update(Engine engine)
    {
        if (openingTask.IsCompleted && isOpen) mixer.Update(engine.Sounds, engine.Clock.RealTime);
    }

    /// <summary>
    /// Closes the connection to the sound card. This waits only briefly, because closing never finishes if the sound server has stopped
    /// responding.
    /// </summary>
    public void Dispose() => Task.Run(Close).Wait(CloseTimeout);

    void Close()
    {
        openingTask.Wait();
        if (!isOpen) return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }
}
