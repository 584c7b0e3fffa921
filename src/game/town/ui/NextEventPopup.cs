namespace Wendmoor.TownEvents;

/// <summary>Announces when the next event begins and what it will ask for. The game doesn't use this popup at the moment.</summary>
public sealed class NextEventPopup : UIElement
{
    Label nextEventStartTime = null!;
    Picture contributionItem = null!;
    Button okButton = null!, closeButton = null!;

    public override UIElementType uiElementType => UIElementType.nextEventIn;

    protected override void Build()
    {
        var sheet = MakeFrame(460, 420, "EVENTS/NO_EVENT", hasCloseButton: false);
        contributionItem = new Picture("Wanted", sheet).Pin(Anchor.Top, 150, 150, 0, 10);
        nextEventStartTime = new Label("Time", sheet, Theme.Heading) { Wraps = true }.FillWidthAtTop(88, 166, 20);
        okButton = new Button("OK", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize }.WithTextKey("OK").Pin(Anchor.Bottom, 200, 56, 0, -16);
        closeButton = new Button("Close", Frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross }.Centre(Anchor.TopRight, 44, 44, -8, 8);
    }

    /// <summary>Shows a sentence that contains the time until the next event, formatted like "26H 3M".</summary>
    public void SetNextEventTime(int timeInSeconds) =>
        nextEventStartTime.Text = Texts.Get("EVENTS/NEXT_EVENT",
            Texts.ToCapitals(Texts.Get("TIME_SHORT/HOURS", timeInSeconds / 3600) + Texts.Get("TIME_SHORT/MINUTES", timeInSeconds / 60 % 60)).Trim());

    public void SetContributionImage(string picture) => contributionItem.Model = picture;
    public void SetOkButton(Action? onClick) => okButton.Clicked = onClick;
    public void SetCloseButton(Action? onClick) => closeButton.Clicked = onClick;
}
