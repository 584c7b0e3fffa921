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
    readonly Filler fill; // kept here, because the sound card's thread alone doesn't keep it alive
    readonly Task opening;
    AudioStream stream;
    bool isOpen;

    public Loudspeaker()
    {
        fill = (buffer, frames) => mixer.Fill(new Span<float>(buffer, (int)frames * 2));
        // A sound server may take a while to answer, and the first frame doesn't wait for it.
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

    /// <summary>Silences Linux's sound library, which writes a page of error messages to the terminal if a machine has no sound card.</summary>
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

    /// <summary>If the sound server has been lost, closing the connection to it never finishes, so the program ends without waiting any longer.</summary>
    public void Dispose() => Task.Run(Close).Wait(LongestFarewell);

    void Close()
    {
        opening.Wait();
        if (!isOpen) return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }
}
