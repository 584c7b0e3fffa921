using Wendmoor.Platform.Services;

namespace Wendmoor.Core;

/// <summary>The way to a newer Wendmoor: its page in a store or, where there is none, whoever has given this one to the player.</summary>
public static class NewVersion
{
    static string Page => DevelopGameParameters.Current.StorePage;

    public static bool HasPage => Page.Length > 0;

    /// <summary>The term that says how to get it.</summary>
    public static string Message => HasPage ? "NEW_VERSION" : "NEW_VERSION_BY_HAND";

    /// <summary>For where the player can't go on with this version: opens the page, or ends the program.</summary>
    /// <param name="afterwards">What shows when the page is open.</param>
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
