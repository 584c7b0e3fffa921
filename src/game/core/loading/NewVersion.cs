using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>Helps players to get a newer version of the game.</summary>
public static class NewVersion
{
    static string StorePage => DevelopGameParameters.Current.StorePage;

    public static bool HasStorePage => StorePage.Length > 0;

    /// <summary>The key of the text that explains how to get the newer version.</summary>
    public static string MessageKey => HasStorePage ? "NEW_VERSION" : "NEW_VERSION_BY_HAND";

    /// <summary>
    /// Opens the game's page in the store, or ends the program if there is none. Use this when the player can't continue with this version.
    /// </summary>
    /// <param name="afterwards">Called after the page has been opened.</param>
    public static void OpenStorePageOrQuit(Action afterwards)
    {
        if (!HasStorePage)
        {
            Engine.Current.Quit();
            return;
        }
        OpenStorePage();
        afterwards();
    }

    public static void OpenStorePage()
    {
        if (HasStorePage) Links.Open(StorePage);
    }
}
