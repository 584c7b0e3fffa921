using Wendmoor.Art;

namespace Wendmoor.Mastership;

/// <summary>
/// The panel beside a room or machine. If mastery levels are available, it shows stars beside the name. Tapping them opens a page about the
/// levels.
/// </summary>
public abstract class MastershipHover : BaseHover
{
    const float StarSize = 25, InfoButtonWidth = 62;

    Label? nameLabel;
    Button? mastershipButton;

    /// <summary>Creates the panel's first line, which contains the name and the button with the stars.</summary>
    protected Label AddHeader(Element bubble)
    {
        mastershipButton = new Button("Mastery", bubble, Theme.White) { Clicked = ButtonMastership };
        return nameLabel = new Label("Name", bubble, Theme.NameText) { Align = Align.Left };
    }

    protected override void ShowState()
    {
        if (mastershipButton is null || nameLabel is null) return;
        var mastery = Owner?.masterableProperties;
        mastershipButton.Active = mastery is { LevelCount: > 0 } && MasterableProperties.IsUnlocked;
        var width = mastershipButton.Active ? mastery!.LevelCount * StarSize + 20 : 0;
        nameLabel.Pin(Anchor.TopLeft, Holder.Size.X - 28 - InfoButtonWidth - width, 32, 20, 12);
        if (!mastershipButton.Active) return;
        mastershipButton.Pin(Anchor.TopRight, width, 40, -InfoButtonWidth, 10);
        mastershipButton.ShowContents((mastery!.LevelCount, mastery.MasteryLevel), AddStars);
    }

    /// <summary>Adds the stars to the button, with empty places for those that haven't been earned yet.</summary>
    static void AddStars(Button button, (int Count, int EarnedCount) stars)
    {
        var (count, earnedCount) = stars;
        var places = new Element("Places", button) { Layout = Layout.Row(0) }.Centre(Anchor.Middle, count * StarSize, StarSize, 0, -2);
        for (var i = 0; i < count; i++) new Icon("Place", places, Icons.GoldStar) { Recolour = Theme.LineColour }.Sized(StarSize, StarSize);
        new StarsController("Stars", button, count, StarSize).Centre(Anchor.Middle, count * StarSize, StarSize, 0, -2).SetStarsVisible(earnedCount);
    }

    void ButtonMastership()
    {
        if (Owner is { } owner && UIController.getHospital is { } hub)
            Routines.Run(hub.Popup<InfoPopUp>().Open(owner.GetRoomInfo(), owner.info.infos.InfoType, InfoPopUp.MasteryTab), realTime: true);
    }
}
