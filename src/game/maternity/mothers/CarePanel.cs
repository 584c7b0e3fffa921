using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>Shows a <see cref="CareStep"/>: what is happening and how long it takes, or what the mother wants.</summary>
sealed class CarePanel : Panel
{
    const float EdgeMargin = 20, TitleHeight = 62, VitaminsTop = 54, VitaminHeight = 130, StoryHeight = 52;

    readonly Label title, story, time;
    readonly Icon picture;
    readonly ProgressBarController progress;
    readonly Element vitaminRow;
    readonly float textLeft;
    readonly bool showsExplanation;

    public CarePanel(string name, SceneObject parent, Vector2 size, float pictureSize, bool showsExplanation) : base(name, parent, Theme.BlueTile)
    {
        Size = size;
        this.showsExplanation = showsExplanation;
        textLeft = pictureSize + 2 * EdgeMargin + 6;
        picture = new Icon("Sign", this).Pin(Anchor.Left, pictureSize, pictureSize, EdgeMargin + 2, -4);
        title = new Label("Title", this, Theme.NameText) { Wraps = true, Align = Align.Left };
        story = new Label("Story", this, Theme.BodyText) { Wraps = true, Align = Align.Left, IsTextAtTop = true };
        time = new Label("Time", this, Theme.Bold(30)) { Align = Align.Left };
        progress = new ProgressBarController("Progress", this) { convertToTime = true };
        vitaminRow = new Element("Wishes", this) { Layout = Layout.Row(10, across: Align.Left) };
    }

    public void Show(CareStep care)
    {
        ShowVitamins(care);
        picture.Art = care.Picture ?? MaternityIcons.GetStage(Math.Max(care.Stage, 1));
        title.Text = Texts.Get("MATERNITY_CARD/" + care.TitleKey, care.TitleArgument);
        ArrangeElements(care);
        UpdateTime(care);
    }

    void ArrangeElements(CareStep care)
    {
        var hasBar = care.TotalSeconds > 0 && care.Stage > 0;
        var hasTime = care.SecondsLeft > 0 && !(care.TotalSeconds > 0 && care.Stage > 0);
        var hasVitamins = care.Vitamins is { Count: > 0 };
        progress.Active = hasBar;
        time.Active = hasTime;
        vitaminRow.Active = hasVitamins;
        picture.Active = !hasVitamins;
        story.Active = !hasVitamins && showsExplanation;
        if (hasVitamins)
        {
            story.Active = showsExplanation && care.StoryKey.Length > 0;
            story.Text = care.StoryKey.Length > 0 ? Texts.Get(care.StoryKey) : "";
            story.Pin(Anchor.BottomLeft, Size.X - 2 * EdgeMargin, StoryHeight, EdgeMargin, -8);
            title.Pin(Anchor.TopLeft, Size.X - 2 * EdgeMargin, 34, EdgeMargin, 14);
            vitaminRow.Pin(Anchor.TopLeft, Size.X - 2 * EdgeMargin, Size.Y - VitaminsTop - 12, EdgeMargin, VitaminsTop);
            return;
        }
        if (showsExplanation)
            story.Text = care.StoryKey.Length > 0 ? Texts.Get(care.StoryKey) : care.Stage > 0 ? Texts.Get($"MATERNITY_STAGE/{care.Stage}_INFO") : "";
        var width = Size.X - textLeft - EdgeMargin - 4;
        title.Pin(Anchor.TopLeft, width, TitleHeight, textLeft, showsExplanation ? story.Text.Length > 0 ? 22 : 70 : hasBar || hasTime ? 18
            : (Size.Y - TitleHeight) / 2);
        story.Pin(Anchor.TopLeft, width, 76, textLeft, 88);
        time.Pin(Anchor.BottomLeft, width, 40, textLeft, showsExplanation ? -42 : -22);
        progress.Pin(Anchor.BottomLeft, width, 30, textLeft, showsExplanation ? -44 : -26);
    }

    void ShowVitamins(CareStep care)
    {
        while (vitaminRow.Children.Count > 0) vitaminRow.Children[^1].Destroy();
        if (care.Vitamins is not { Count: > 0 } vitamins) return;
        var height = MathF.Min(VitaminHeight, Size.Y - VitaminsTop - 14);
        foreach (var (vitamin, amount) in vitamins)
        {
            var availableAmount = Game.Instance.gameState().GetCureCount(vitamin.reference);
            var tileWidth = MathF.Min(118, (Size.X - 2 * EdgeMargin) / vitamins.Count - 10);
            // Vitamins are free until the first mother sets out for home.
            var isFree = Mothers.IsBeforeFirstDeparture;
            var isAvailable = Mothers.IsBeforeFirstDeparture || availableAmount >= amount;
            var tile = new Panel($"Vitamin {vitamin.reference.id}", vitaminRow, isAvailable ? Theme.Tile : Theme.LockedTile)
            {
                PointerDown = _ => TextTooltip.Open(vitamin.reference, cures: false, producedIn: true, showProductionTime: true),
            }.Sized(tileWidth, height);
            var iconSize = height * 0.57f;
            new Icon("Vitamin", tile, MedicineIcons.Of(vitamin.reference)).Pin(Anchor.Top, iconSize, iconSize, 0, height * 0.09f);
            new Label("Amount", tile, Theme.Bold(22, isAvailable ? Theme.GoodTextColour : Theme.BadTextColour)) { Text = isFree ? Texts.FormatNumber(amount) : $"{availableAmount}/{amount}" }
                .FillWidthAtBottom(30, height * -0.06f);
        }
    }

    /// <summary>Updates only the remaining time. If anything else has changed, call <see cref="Show"/>.</summary>
    public void UpdateTime(CareStep care)
    {
        if (progress.Active)
        {
            if (progress.MaxValue != (float)care.TotalSeconds) progress.SetMaxValue((float)care.TotalSeconds);
            var secondsDone = (int)care.TotalSeconds - (int)Math.Ceiling(care.SecondsLeft);
            if (progress.actualValue != secondsDone) progress.SetValue(secondsDone);
        }
        else if (time.Active) time.Text = UIController.GetFormattedShortTime((int)Math.Ceiling(care.SecondsLeft));
    }
}

/// <summary>The button for the action that a <see cref="CareStep"/> offers.</summary>
sealed class CareButton : Button
{
    public CareButton(string name, SceneObject parent) : base(name, parent, Theme.Green) => TextSize = Theme.MainButtonTextSize;

    /// <param name="bed">The mother's bed. If the bed or the step changes while the player is pressing a button that costs diamonds, nothing is
    /// bought.</param>
    public void Show(CareStep care, MaternityWaitingRoomBed bed)
    {
        Active = care.ButtonAction is not null;
        Offer = (bed, care.TitleKey);
        if (care.ButtonAction is null) return;
        if (care.IsTestQueueFull)
        {
            Colours = Theme.White;
            Icon = null;
        }
        else this.SetCurrency(care.IsFree ? null : care.DiamondPrice > 0 ? ResourceType.Diamonds : care.CoinPrice > 0 ? ResourceType.Coin : null);
        var price = Math.Max(care.DiamondPrice, care.CoinPrice);
        Text = price > 0 && !care.IsTestQueueFull ? Texts.FormatNumber(price)
            : Texts.ToCapitals(Texts.Get(care is { IsFree: true, IsTestQueueFull: false } ? "FREE" : "MATERNITY_CARD/" + care.ButtonKey));
        this.SetPulsing(care is { IsFree: true, IsTestQueueFull: false });
    }
}
