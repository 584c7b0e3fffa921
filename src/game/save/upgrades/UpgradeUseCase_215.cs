namespace Wendmoor.Hospital;

/// <summary>
/// Updates the numbers of the items that have a badge in the drawer. Six decorations have been removed from the list of items, so all numbers
/// from 114 upwards are reduced by six. For example, "113?114?120" becomes "113?108?114".
/// </summary>
public sealed class UpgradeUseCase_215 : BaseUpgradeUseCase
{
    const int indexUpgradeStartValue = 114, amountOfDecosRemoved = 6;
    const char valueSplitter = '?';

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        if (string.IsNullOrEmpty(save.BadgesToShow)) return save;
        save.BadgesToShow = SaveText.Join(valueSplitter,
            save.BadgesToShow.Split(valueSplitter).Select(static text => SaveText.TryParse(text, out int index) ? index : -1)
            .Where(static index => index >= 0).Select(static index => (object)(index >= indexUpgradeStartValue ? index - amountOfDecosRemoved : index)));
        return save;
    }
}
