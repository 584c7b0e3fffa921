using System.Globalization;
using Wendmoor.Platform.Services;

namespace Wendmoor.SimpleUI;

/// <summary>Shows who made the game, in a list that scrolls by itself. Its content is in <c>content/credits.json</c>.</summary>
public sealed class CreditsPopup : UIElement
{
    /// <param name="title">The key of the heading.</param>
    /// <param name="names">Text keys, or names that are the same in every language.</param>
    sealed record Section(string title, string[] names);

    Label version = null!, rights = null!;

    public override UIElementType uiElementType => UIElementType.credits;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 580, "SETTINGS_CREDITS");
        SettingsBackButton.Add(Frame, this);
        version = new Label("Version", sheet, Theme.Heading).FillWidthAtTop(28, 14, 20);
        var list = new ScrollView("Names", sheet).Fill(20, 50, 12, 44);
        list.Content.Layout = Layout.Column(4, new Insets(0, 20, 12, 60));
        foreach (var section in Content.Read<Section[]>("credits.json"))
        {
            new Label(section.title, list.Content, Theme.Bold(17, Theme.Blue.LowerEdge)).WithTextKey(section.title).FillColumnWidth(38).IsTextAtTop = false;
            foreach (var name in section.names)
            {
                var line = new Label(name, list.Content, Theme.Body(17)).FillColumnWidth(26);
                if (Texts.Has(name)) line.WithTextKey(name); else line.Text = name;
            }
            new Element("Space", list.Content).Sized(10, 18);
        }
        list.Add<CreditsAutoScroll>();
        rights = new Label("Rights", sheet, Theme.SmallText).FillWidthAtBottom(24, -12, 20);
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) =>
        base.Open(isFadeIn: true, preservesHovers: false, () =>
    {
        version.Text = $"WENDMOOR™  v.{Device.GameVersion}";
        rights.WithTextKey("CREDITS/RIGHTS", Engine.Current.Clock.Now.Year.ToString(CultureInfo.InvariantCulture));
        whenDone?.Invoke();
    });
}

/// <summary>Scrolls a list slowly to its end each time it is shown, and then returns to the beginning.</summary>
public sealed class CreditsAutoScroll : Component
{
    public float timeToStartScrolling { get; init; } = 3;
    public float timeToResetScrollingPosition { get; init; } = 3;

    /// <summary>The speed at which the list scrolls, in canvas units per second.</summary>
    public float scrollVelocity { get; init; } = 15;

    ScrollView List => (ScrollView)Object;

    protected override void OnEnabled()
    {
        List.ScrollPosition = 0;
        StartRoutine(Scroll(), realTime: true);
    }

    IEnumerator<float> Scroll()
    {
        yield return Routines.Seconds(timeToStartScrolling);
        while (List.NormalisedPosition < 1 && List.ScrollRange > 0)
        {
            // Set the velocity again in each frame, because the list slows down by itself.
            List.Velocity = scrollVelocity;
            yield return Routines.NextFrame;
        }
        List.Velocity = 0;
        yield return Routines.Seconds(timeToResetScrollingPosition);
        List.ScrollPosition = 0;
    }
}
