namespace Wendmoor.SimpleUI;

/// <summary>A page of the info popup that only one type of room or machine has.</summary>
/// <param name="Key">The key of the text on its bookmark.</param>
/// <param name="Height">The height of its content.</param>
/// <param name="CreatePage">Creates the page inside the given element, and returns the page's component.</param>
public sealed record CustomInfoTab(string Key, IconArt Icon, float Height, Func<InfoPopUp, Element, PopupTab> CreatePage);
