using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Wendmoor.Desktop.Sound;

/// <summary>Sends the mixed sound to the machine's sound card. If there is none, the game is silent and shows no error.</summary>
sealed unsafe class Loudspeaker : IDisposable
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate void Filler(void* buffer, uint frames);

    static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(1);

    readonly Mixer mixer = new();
    readonly Filler fill; // stored so that the garbage collector doesn't remove it while the sound card's thread still calls it
    readonly Task opening;
    AudioStream stream;
    bool isOpen;

    public Loudspeaker()
    {
        fill = (buffer, frames) => mixer.Fill(new Span<float>(buffer, (int)frames * 2));
        // The sound card is opened in the background, because a sound server may be slow to respond and must not delay the first frame.
        opening = Task.Run(Open);
    }

    public bool IsPaused { get => mixer.IsPaused; set => mixer.IsPaused = value; }

    void Open()
    {
        HushLinux();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        stream = Raylib.LoadAudioStream(Art.Sound.Tape.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(fill));
        Raylib.PlayAudioStream(stream);
        isOpen = true;
    }

    /// <summary>Suppresses the error messages that Linux's sound library would print to the terminal on a machine without a sound card.</summary>
    static void HushLinux()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    public void Follow(Engine engine)
    {
        if (opening.IsCompleted && isOpen) mixer.Follow(engine.Sounds, engine.Clock.RealTime);
    }

    /// <summary>
    /// Closes the connection to the sound card. This waits only briefly, because closing never finishes if the sound server has stopped
    /// responding.
    /// </summary>
    public void Dispose() => Task.Run(Close).Wait(LongestFarewell);

    void Close()
    {
        opening.Wait();
        if (!isOpen) return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }
}
