namespace Wendmoor.SimpleUI;

/// <summary>A page of the info popup that only one type of room or machine has.</summary>
/// <param name="Key">Of the text on its bookmark.</param>
/// <param name="Height">Of its content.</param>
/// <param name="Make">Fills the element, which is as large as the popup's sheet, and adds the page's own part to it.</param>
public sealed record OwnInfoTab(string Key, IconArt Icon, float Height, Func<InfoPopUp, Element, PopupTab> Make);
