using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>Leads the player to a newer version of Wendmoor: to its page in a store or, if there is none, to whoever gave them this one.</summary>
public static class NewVersion
{
    static string Page => DevelopGameParameters.Current.StorePage;

    public static bool HasPage => Page.Length > 0;

    /// <summary>The key of the text that explains how to get the newer version.</summary>
    public static string Message => HasPage ? "NEW_VERSION" : "NEW_VERSION_BY_HAND";

    /// <summary>
    /// Called when the player can't continue with this version. Opens the store page of the new version, or ends the program if there is no such
    /// page.
    /// </summary>
    /// <param name="afterwards">Called after the page has been opened.</param>
    public static void Get(Action afterwards)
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
        if (HasPage) Links.Open(Page);
    }
}
