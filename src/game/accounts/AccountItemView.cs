using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Accounts;

/// <summary>
/// A card with the most important facts about one of the two hospitals between which the player has to choose, and a button that chooses it.
/// </summary>
public sealed class AccountItemView : Panel
{
    const float HeaderHeight = 58;

    readonly Label name, level, coins, lastPlayed;

    public AccountItemView(string name, SceneObject parent, IconArt icon, ButtonColours colours, string titleKey, Action choose)
        : base(name, parent, Theme.Tile)
    {
        var head = new Panel("Head", this, new PanelStyle(colours.Face, Radius: 14)) { BlocksPointer = false }.FillWidthAtTop(HeaderHeight, 5, 5);
        new Icon("Icon", head, icon) { HasWhiteRim = true }.Pin(Anchor.Left, 44, 44, 12);
        new Label("Title", head, Theme.Outlined(21, colours.Outline)) { Align = Align.Left }.WithTextKey(titleKey).Fill(66, 0, 12, 0);
        this.name = new Label("Hospital", this, Theme.NameText).FillWidthAtTop(36, HeaderHeight + 16, 18);
        var star = new Icon("Star", this, Icons.Star).Pin(Anchor.TopLeft, 112, 112, 26, HeaderHeight + 56);
        level = new Label("Level", star, Theme.Outlined(38, Theme.Violet.Outline)).Fill(0, 8, 0, 0);
        coins = AddFact("Coins", Icons.Coin, row: 0);
        lastPlayed = AddFact("Played", Icons.Clock, row: 1);
        // The question may appear while the player is still in the browser, and the click that returns to the game mustn't answer it.
        new Button("Choose", this, Theme.Green) { Clicked = choose, HasMisclickProtection = true }.WithTextKey("ACCOUNT/CHOOSE").FillWidthAtBottom(60, -16, 30);

        Label AddFact(string elementName, IconArt art, int row)
        {
            var line = new Element(elementName, this).Pin(Anchor.TopRight, 230, 44, -16, HeaderHeight + 64 + row * 50);
            new Icon("Icon", line, art) { HasWhiteRim = true }.Pin(Anchor.Left, 36, 36);
            return new Label("Text", line, row == 0 ? Theme.Bold(21) : Theme.Bold(17)) { Align = Align.Left, Wraps = true }.Fill(48, 0, 0, 0);
        }
    }

    public void SetData(string? hospitalName, int level, int coins, string lastPlayed)
    {
        // A hospital without a name is shown with the default name.
        name.Text = RichText.Escape(string.IsNullOrEmpty(hospitalName) ? Checkers.CheckedHospitalName(null) : hospitalName);
        this.level.Text = level.ToString(CultureInfo.InvariantCulture);
        this.coins.Text = Texts.FormatNumber(coins);
        this.lastPlayed.Text = lastPlayed;
    }

    /// <param name="time">When the hospital was last played, in seconds since 1970, UTC.</param>
    public static string FormatLastPlayed(long time)
    {
        var now = Engine.Current.Clock.LocalNow;
        var lastPlayed = Engine.Current.Clock.ToLocalTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(time, 0, now.ToUnixTimeSeconds())));
        return (now.Date - lastPlayed.Date).Days switch
        {
            0 => Texts.Get("ACCOUNT/PLAYED_TODAY", lastPlayed.ToString("H:mm", CultureInfo.InvariantCulture)),
            1 => Texts.Get("ACCOUNT/PLAYED_YESTERDAY", lastPlayed.ToString("H:mm", CultureInfo.InvariantCulture)),
            var days => Texts.Get("ACCOUNT/PLAYED_DAYS_AGO", Texts.FormatNumber(days)),
        };
    }
}
