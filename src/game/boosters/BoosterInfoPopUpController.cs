using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>Shows what the active booster does and how much time is left. When the booster ends, the list of all boosters replaces this popup.</summary>
sealed class BoosterInfoPopUpController : UIElement
{
    Picture boosterImage = null!;
    Label boosterInfo = null!, boosterCounter = null!;
    int shownSeconds = -1;

    public override UIElementType uiElementType => UIElementType.boosterInfo;

    protected override void Build()
    {
        var sheet = MakeFrame(460, 400);
        var well = new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.Top, 170, 170, y: 18).AddGlow();
        boosterImage = new Picture("Picture", well).Fill(6);
        boosterInfo = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(52, 198, 28);
        var time = new Panel("Time", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Pin(Anchor.Bottom, 340, 52, y: -16);
        new Icon("Clock", time, Icons.Clock).Pin(Anchor.Left, 34, 34, 12);
        boosterCounter = new Label("Left", time, Theme.HighlightedText).Fill(52, 0, 14, 0);
    }

    public void OpenOnBooster(int id)
    {
        var booster = GameData.Current.Boosters.boosters[id];
        Title = Texts.Get(booster.shortInfo);
        boosterImage.Model = booster.icon;
        boosterInfo.Text = Texts.Get(booster.info);
        shownSeconds = -1;
        ShowTime();
        Show();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsVisible) return;
        if (BoosterManager.Instance.boosterActive) ShowTime();
        else ButtonExit();
    }

    void ShowTime()
    {
        var secondsLeft = BoosterManager.Instance.BoosterTimeLeft;
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        boosterCounter.Text = UIController.GetFormattedTime(secondsLeft);
    }

    void ButtonExit()
    {
        Exit();
        UIController.getHospital?.Popup<BoosterMenuPopUpController>().Show();
    }
}
