using System.Runtime.InteropServices;
using System.Text;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The terminal from which the game was started, if it wasn't started from its icon. It may have been closed by now, and must not take the game
/// with it.
/// </summary>
static partial class Terminal
{
    const int CallersProcess = -1;
    static readonly int[] Standard = [-10, -11, -12];

    /// <summary>
    /// Windows separates a program that has windows from the terminal in which it is called, so a command has to reconnect to the terminal for
    /// its output to appear there. Output that is redirected to a file still goes there.
    /// </summary>
    /// <param name="isCalled">Whether there are words after the program's name, which an icon never adds.</param>
    public static void Open(bool isCalled)
    {
        if (!OperatingSystem.IsWindows() || !isCalled) return;
        var given = Array.ConvertAll(Standard, GetStdHandle);
        if (AttachConsole(CallersProcess))
            foreach (var (which, handle) in Standard.Zip(given))
                if (handle is not 0 and not -1) SetStdHandle(which, handle);
        // An old code page would turn the letters that it lacks into question marks.
        try { Console.OutputEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false); }
        catch (IOException) { } // there is no terminal
    }

    public static void Complain(string text)
    {
        try { Console.Error.WriteLine(text); }
        catch (IOException) { }
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(int process);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int which);

    [LibraryImport("kernel32")]
    private static partial int SetStdHandle(int which, nint handle);
}
