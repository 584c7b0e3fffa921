using System.ComponentModel;
using System.Diagnostics;

namespace Wendmoor.Platform.Services;

/// <summary>Opens web pages in the player's browser, and new emails in the mail program.</summary>
public static class Links
{
    /// <summary>
    /// Opens the address if it leads to a web page or an email. Anything else is refused, because the address may come from a server and must not
    /// start a program.
    /// </summary>
    /// <returns>False if nothing can be opened.</returns>
    public static bool Open(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("https" or "http" or "mailto"))
        {
            Log.Info($"\"{address}\" isn't a web page or an email address, so nothing is opened.");
            return false;
        }
        if (Engine.Current.IsDeterministic)
        {
            Log.Info($"A player would now see {page}.");
            return true;
        }
        try
        {
            using var browser = OperatingSystem.IsWindows() ? Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })
                : Process.Start(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
            return true;
        }
        catch (Exception exception) when (exception is Win32Exception or InvalidOperationException)
        {
            Log.Warning($"{page} can't be opened: {exception.Message}");
            return false;
        }
    }
}
