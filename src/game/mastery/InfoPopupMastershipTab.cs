namespace Wendmoor.Mastership;

/// <summary>The info popup's page with a card for each mastery level.</summary>
public sealed class InfoPopupMastershipTab : Element
{
    public const float PageHeight = MastershipCardController.Height + 36;

    const int MaxLevels = 4;

    readonly MastershipCardController[] cards;
    (MasterableProperties? Mastery, int Level) lastShown;

    public InfoPopupMastershipTab(string name, SceneObject parent) : base(name, parent)
    {
        Layout = Layout.Row(12, padding: new Insets(16, 0, 16, 0), across: Align.Centre, along: Align.Centre);
        cards = [.. Enumerable.Range(1, MaxLevels).Select(level => new MastershipCardController($"Card {level}", this) { GrowFactor = 1 })];
    }

    /// <summary>Called when the popup opens. Makes all cards show their fronts.</summary>
    public void ShowFronts()
    {
        foreach (var card in cards) card.ShowFront();
    }

    public void PrepareMastershipContent(MasterableProperties mastery)
    {
        for (var i = 0; i < cards.Length; i++)
        {
            cards[i].Active = i < mastery.LevelCount;
            if (cards[i].Active) cards[i].SetCard(i, mastery);
        }
        if (lastShown.Mastery == mastery && lastShown.Level < mastery.MasteryLevel) cards[mastery.MasteryLevel - 1].Celebrate();
        lastShown = (mastery, mastery.MasteryLevel);
    }
}
