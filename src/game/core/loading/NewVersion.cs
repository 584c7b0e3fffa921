using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>Helps players to get a newer version of the game.</summary>
public static class NewVersion
{
    static string StorePage => DevelopGameParameters.Current.StorePage;

    public static bool HasPage => StorePage.Length > 0;

    /// <summary>The key of the text that explains how to get the newer version.</summary>
    public static string MessageKey => HasPage ? "NEW_VERSION" : "NEW_VERSION_BY_HAND";

    /// <summary>
    /// Called when the player can't continue with this version. Opens the store page of the new version, or ends the program if there is no such
    /// page.
    /// </summary>
    /// <param name="afterwards">Called after the page has been opened.</param>
    public static void OpenPageOrQuit(Action afterwards)
    {
        if (!HasPage)
        {
            Engine.Current.Quit();
            return;
        }
        OpenPage();
        afterwards();
    }

    public static void OpenPage()
    {
        if (HasPage) Links.Open(StorePage);
    }
}
