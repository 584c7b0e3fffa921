namespace Wendmoor.SimpleUI;

/// <summary>A page of the info popup that only one type of room or machine has.</summary>
/// <param name="Key">The key of the text on the page's bookmark.</param>
/// <param name="CreatePage">Adds the page's component to the given element and returns the component.</param>
public sealed record CustomInfoTab(string Key, IconArt Icon, float Height, Func<InfoPopUp, Element, PopupTab> CreatePage);
