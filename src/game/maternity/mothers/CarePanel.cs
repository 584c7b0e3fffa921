using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>Shows a <see cref="CareStep"/>: what is happening and how long it takes, or what the mother wants.</summary>
sealed class CarePanel : Panel
{
    const float Edge = 20, TitleHeight = 62, WishesAt = 54, WishHeight = 130, StoryHeight = 52;

    readonly Label title, story, time;
    readonly Icon sign;
    readonly ProgressBarController progress;
    readonly Element wishes;
    readonly float left;
    readonly bool explains;

    /// <param name="signSize">The size of the picture beside the text.</param>
    /// <param name="explains">Whether the panel also explains the stage.</param>
    public CarePanel(string name, SceneObject parent, Vector2 size, float signSize, bool explains) : base(name, parent, Theme.BlueTile)
    {
        (Size, this.explains, left) = (size, explains, signSize + 2 * Edge + 6);
        sign = new Icon("Sign", this).Pin(At.Left, signSize, signSize, Edge + 2, -4);
        title = new Label("Title", this, Theme.Name) { Wraps = true, Align = Align.Left };
        story = new Label("Story", this, Theme.Sentence) { Wraps = true, Align = Align.Left, AtTop = true };
        time = new Label("Time", this, Theme.Bold(30)) { Align = Align.Left };
        progress = new ProgressBarController("Progress", this) { convertToTime = true };
        wishes = new Element("Wishes", this) { Layout = Layout.Row(10, across: Align.Left) };
    }

    public void Show(CareStep care)
    {
        ShowWishes(care);
        sign.Art = care.Picture ?? MaternityIcons.Stage(Math.Max(care.Stage, 1));
        title.Text = Texts.Get("MATERNITY_CARD/" + care.Title, care.Argument);
        Spread(care);
        ShowTime(care);
    }

    void Spread(CareStep care)
    {
        var (hasBar, hasTime, hasWishes) =
            (care.All > 0 && care.Stage > 0, care.Seconds > 0 && !(care.All > 0 && care.Stage > 0), care.Vitamins is { Count: > 0 });
        (progress.Active, time.Active, wishes.Active, sign.Active, story.Active) = (hasBar, hasTime, hasWishes, !hasWishes, !hasWishes && explains);
        if (hasWishes)
        {
            (story.Active, story.Text) = (explains && care.Story.Length > 0, care.Story.Length > 0 ? Texts.Get(care.Story) : "");
            story.Pin(At.BottomLeft, Size.X - 2 * Edge, StoryHeight, Edge, -8);
            title.Pin(At.TopLeft, Size.X - 2 * Edge, 34, Edge, 14);
            wishes.Pin(At.TopLeft, Size.X - 2 * Edge, Size.Y - WishesAt - 12, Edge, WishesAt);
            return;
        }
        if (explains)
            story.Text = care.Story.Length > 0 ? Texts.Get(care.Story) : care.Stage > 0 ? Texts.Get($"MATERNITY_STAGE/{care.Stage}_INFO") : "";
        var width = Size.X - left - Edge - 4;
        title.Pin(At.TopLeft, width, TitleHeight, left, explains ? story.Text.Length > 0 ? 22 : 70 : hasBar || hasTime ? 18 : (Size.Y - TitleHeight) / 2);
        story.Pin(At.TopLeft, width, 76, left, 88);
        time.Pin(At.BottomLeft, width, 40, left, explains ? -42 : -22);
        progress.Pin(At.BottomLeft, width, 30, left, explains ? -44 : -26);
    }

    void ShowWishes(CareStep care)
    {
        while (wishes.Children.Count > 0) wishes.Children[^1].Destroy();
        if (care.Vitamins is not { Count: > 0 } vitamins) return;
        var height = MathF.Min(WishHeight, Size.Y - WishesAt - 14);
        foreach (var (vitamin, amount) in vitamins)
        {
            var (have, side) = (Game.Instance.gameState().GetCureCount(vitamin.reference), MathF.Min(118, (Size.X - 2 * Edge) / vitamins.Count - 10));
            // The first mother's vitamins are free.
            var (isFree, isThere) = (Mothers.IsFirstLoop, Mothers.IsFirstLoop || have >= amount);
            var tile = new Panel($"Vitamin {vitamin.reference.id}", wishes, isThere ? Theme.Tile : Theme.LockedTile)
            {
                PointerDown = _ => TextTooltip.Open(vitamin.reference, cures: false, producedIn: true, showProductionTime: true),
            }.Sized(side, height);
            var icon = height * 0.57f;
            new Icon("Vitamin", tile, MedicineIcons.Of(vitamin.reference)).Pin(At.Top, icon, icon, 0, height * 0.09f);
            new Label("Amount", tile, Theme.Bold(22, isThere ? Theme.TextGood : Theme.TextBad)) { Text = isFree ? Texts.Number(amount) : $"{have}/{amount}" }
                .Strip(1, 30, height * -0.06f);
        }
    }

    /// <summary>Updates only the time that is shown. Use this if nothing else has changed.</summary>
    public void ShowTime(CareStep care)
    {
        if (progress.Active)
        {
            if (progress.MaxValue != (float)care.All) progress.SetMaxValue((float)care.All);
            var done = (int)care.All - (int)Math.Ceiling(care.Seconds);
            if (progress.actualValue != done) progress.SetValue(done);
        }
        else if (time.Active) time.Text = UIController.GetFormattedShortTime((int)Math.Ceiling(care.Seconds));
    }
}

/// <summary>A button that does what a <see cref="CareStep"/> offers, and shows the price.</summary>
sealed class CareButton : Button
{
    public CareButton(string name, SceneObject parent) : base(name, parent, Theme.Green) => TextSize = Theme.MainButtonText;

    /// <param name="bed">The mother's bed. If the bed or the step changes while the player is pressing a button that costs diamonds, nothing is
    /// bought.</param>
    public void Show(CareStep care, MaternityWaitingRoomBed bed)
    {
        Active = care.Do is not null;
        Offer = (bed, care.Title);
        if (care.Do is null) return;
        if (care.HasToWait) (Look, Icon) = (Theme.White, null);
        else this.Takes(care.IsFree ? null : care.Diamonds > 0 ? ResourceType.Diamonds : care.Coins > 0 ? ResourceType.Coin : null);
        var price = Math.Max(care.Diamonds, care.Coins);
        Text = price > 0 && !care.HasToWait ? Texts.Number(price)
            : Texts.InCapitals(Texts.Get(care is { IsFree: true, HasToWait: false } ? "FREE" : "MATERNITY_CARD/" + care.Button));
        this.Beckon(care is { IsFree: true, HasToWait: false });
    }

    /// <summary>Updates the price in diamonds, which falls with the remaining time.</summary>
    public void ShowPrice(CareStep care)
    {
        if (care.Diamonds > 0) Text = Texts.Number(care.Diamonds);
    }
}
