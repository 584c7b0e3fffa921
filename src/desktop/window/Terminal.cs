namespace Wendmoor.Desktop.Window;

/// <summary>Where the game was started, if not by its icon. It may be closed by now, and must not take the game with it.</summary>
static class Terminal
{
    public static void Complain(string text)
    {
        try { Console.Error.WriteLine(text); }
        catch (IOException) { }
    }
}
