using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>Shows what the active booster does and how much time is left. When the booster ends, the menu replaces this popup.</summary>
sealed class BoosterInfoPopUpController : UIElement
{
    Picture boosterImage = null!;
    Label boosterInfo = null!, boosterCounter = null!;
    int shown = -1;

    public override UIElementType uiElementType => UIElementType.boosterInfo;

    protected override void Build()
    {
        var sheet = MakeFrame(460, 400);
        var well = new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(At.Top, 170, 170, y: 18).Lit();
        boosterImage = new Picture("Picture", well).Fill(6);
        boosterInfo = new Label("Info", sheet, Theme.Sentence) { Wraps = true }.Strip(0, 52, 198, 28);
        var time = new Panel("Time", sheet, Theme.GiftTile) { BlocksPointer = false }.Pin(At.Bottom, 340, 52, y: -16);
        new Icon("Clock", time, Icons.Clock).Pin(At.Left, 34, 34, 12);
        boosterCounter = new Label("Left", time, Theme.GiftText).Fill(52, 0, 14, 0);
    }

    public void OpenOnBooster(int id)
    {
        var booster = GameData.Current.Boosters.boosters[id];
        (Title, boosterImage.Model, boosterInfo.Text) = (Texts.Get(booster.shortInfo), booster.icon, Texts.Get(booster.info));
        shown = -1;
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
        var left = BoosterManager.Instance.BoosterTimeLeft;
        if (left == shown) return;
        shown = left;
        boosterCounter.Text = UIController.GetFormattedTime(left);
    }

    void ButtonExit()
    {
        Exit();
        UIController.getHospital?.Popup<BoosterMenuPopUpController>().Show();
    }
}
