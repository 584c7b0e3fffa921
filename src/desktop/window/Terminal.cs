using System.Runtime.InteropServices;
using System.Text;

namespace Wendmoor.Desktop.Window;

/// <summary>Where the game was started, if not by its icon. It may be closed by now, and must not take the game with it.</summary>
static partial class Terminal
{
    const int CallersProcess = -1;
    static readonly int[] Standard = [-10, -11, -12];

    /// <summary>
    /// Windows starts a program with windows apart from the terminal in which it is called, so a command has to go back there to be
    /// read. What is sent into a file goes on into that.
    /// </summary>
    /// <param name="isCalled">With words behind its name, as no icon does.</param>
    public static void Open(bool isCalled)
    {
        if (!OperatingSystem.IsWindows() || !isCalled) return;
        var given = Array.ConvertAll(Standard, GetStdHandle);
        if (AttachConsole(CallersProcess))
            foreach (var (which, handle) in Standard.Zip(given))
                if (handle is not 0 and not -1) SetStdHandle(which, handle);
        // Otherwise letters go through the code page of long ago and become question marks.
        try { Console.OutputEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false); }
        catch (IOException) { } // no terminal at all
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
