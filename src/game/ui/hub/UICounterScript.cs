using System.Globalization;

namespace Wendmoor.SimpleUI;

/// <summary>An amount on the main screen, with an icon and sometimes a plus button.</summary>
public sealed class UICounterScript : Element, IGiftable
{
    const float Height = 40;

    readonly Label valueText;
    readonly Icon icon;
    readonly Button plusButton;

    /// <summary>The number that is shown. It can be lower than the real amount while rewards are still flying to the counter.</summary>
    public int ShownAmount { get; private set; }

    public UICounterScript(string name, SceneObject parent, IconArt art, float width) : base(name, parent)
    {
        Size = new(width, Height);
        new Panel("Pill", this, Theme.Counter).Fill();
        icon = new Icon("Icon", this, art) { HasWhiteRim = true }.Centre(Anchor.Left, Height + 12, Height + 12, 10, -1);
        valueText = new Label("Value", this, Theme.CounterText);
        plusButton = new Button("Buy", this, Theme.Green) { IsRound = true, Icon = Symbols.Plus, IconSize = 18 }
            .Centre(Anchor.Right, Height - 8, Height - 8, 2 - Height / 2, -1);
        PlusClicked = null;
    }

    /// <summary>Called when the plus button is pressed. If null, there is no plus button.</summary>
    public Action? PlusClicked
    {
        set
        {
            plusButton.Clicked = value;
            plusButton.Active = value is not null;
            valueText.Fill(36, 0, value is null ? 14 : Height, 0);
        }
    }

    /// <summary>Shows an amount at once, without an animation.</summary>
    public void SetValue(int fill)
    {
        Engine.Current.Ui.Motions.Stop(this, nameof(ShownAmount));
        Show(fill);
    }

    public void CountTo(int amount)
    {
        var from = ShownAmount;
        // Even if the counter already shows this amount, it may still be moving towards another one and has to stop.
        if (from == amount) SetValue(amount);
        else this.Animate(Durations.ValueChange, t => Show(from + (int)MathF.Round((amount - from) * t)), Ease.Out, channel: nameof(ShownAmount));
    }

    public System.Numerics.Vector2 GetPosition() => icon.Area.Centre;

    public void RunItemAddedAnimation()
    {
        icon.Animate(Durations.Appear, t => icon.Zoom = 1 + 0.25f * MathF.Sin(t * MathF.PI), channel: nameof(icon.Zoom));
        Sparks.FlyFrom(icon);
    }

    void Show(int value)
    {
        ShownAmount = value;
        valueText.Text = value.ToString(CultureInfo.InvariantCulture);
    }
}
