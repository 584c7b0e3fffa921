using Wendmoor.Art;

namespace Wendmoor.Mastership;

/// <summary>A panel over a room or machine that masters its craft: its stars stand beside the name, and lead to what the next one brings.</summary>
public abstract class MastershipHover : BaseHover
{
    const float StarSize = 25, Info = 62;

    Label? name;
    Button? mastershipButton;
    StarsController? activeStars;

    /// <summary>Makes the panel's first line: the name, and the stars at the right of it, before the info button.</summary>
    protected Label MakeHead(Element bubble)
    {
        mastershipButton = new Button("Mastery", bubble, Theme.White) { Clicked = ButtonMastership };
        return name = new Label("Name", bubble, Theme.Name) { Align = Align.Left };
    }

    protected override void Initialize(RotatableObject owner)
    {
        base.Initialize(owner);
        activeStars?.Destroy();
        activeStars = null;
        UpdateStars();
    }

    /// <summary>A level was gained, or the panel belongs to another room now.</summary>
    public void UpdateStars()
    {
        if (mastershipButton is null || name is null) return;
        var own = Owner?.masterableProperties;
        mastershipButton.Active = own is { Levels: > 0 } && MasterableProperties.HasBegun;
        var width = mastershipButton.Active ? own!.Levels * StarSize + 20 : 0;
        name.Pin(At.TopLeft, Holder.Size.X - 28 - Info - width, 32, 20, 12);
        if (!mastershipButton.Active) return;
        mastershipButton.Pin(At.TopRight, width, 40, -Info, 10);
        activeStars ??= MakeStars(mastershipButton, own!.Levels);
        activeStars.SetStarsVisible(own!.MasteryLevel);
    }

    /// <summary>Those that are still to come have their places on the button.</summary>
    static StarsController MakeStars(Button button, int count)
    {
        button.Find("Places")?.Destroy();
        var places = new Element("Places", button) { Layout = Layout.Row(0) }.Centre(At.Middle, count * StarSize, StarSize, 0, -2);
        for (var i = 0; i < count; i++) new Icon("Place", places, Icons.GoldStar) { Recolour = Theme.Line }.Sized(StarSize, StarSize);
        return new StarsController("Stars", button, count, StarSize).Centre(At.Middle, count * StarSize, StarSize, 0, -2);
    }

    void ButtonMastership()
    {
        if (Owner is { } owner && UIController.getHospital is { } hub)
            Routines.Run(hub.Popup<InfoPopUp>().Open(owner.GetRoomInfo(), owner.info.infos.InfoType, InfoPopUp.MasteryTab), realTime: true);
    }
}
