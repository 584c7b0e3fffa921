using System.Runtime.InteropServices;
using System.Text;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// The terminal from which the game was started, if it wasn't started from its icon. The terminal may have been closed in the meantime, so errors
/// in writing to it are ignored.
/// </summary>
static partial class Terminal
{
    const int ATTACH_PARENT_PROCESS = -1;
    static readonly int[] StandardHandles = [-10, -11, -12];

    /// <summary>
    /// Connects the program to the terminal from which it was called. Windows doesn't do this for a program that opens windows, so the output of
    /// its commands wouldn't appear there. Output that is redirected to a file still goes to the file.
    /// </summary>
    /// <param name="hasArguments">Whether the program was started with arguments. If so, it was probably called from a terminal or a script, not
    /// by clicking its icon.</param>
    public static void AttachToParent(bool hasArguments)
    {
        if (!OperatingSystem.IsWindows() || !hasArguments) return;
        var originalHandles = Array.ConvertAll(StandardHandles, GetStdHandle);
        if (AttachConsole(ATTACH_PARENT_PROCESS))
            foreach (var (which, handle) in StandardHandles.Zip(originalHandles))
                if (handle is not 0 and not -1) SetStdHandle(which, handle);
        // The terminal's own code page may lack some letters, which would then appear as question marks.
        try { Console.OutputEncoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false); }
        catch (IOException) { } // there is no terminal
    }

    public static void PrintError(string text)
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
