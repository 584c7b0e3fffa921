namespace Wendmoor.SimpleUI;

/// <summary>
/// A tile that shows a reward, for example in a calendar:
/// <code>new RewardTile("Day 3", week, Icons.Diamond, 5) { Caption = Texts.Get("DAILY_QUESTS/DAY_X", 3), IsTaken = true };</code>
/// Call <see cref="Show"/> to replace the reward with another one.
/// </summary>
public sealed class RewardTile : Panel
{
    readonly Label caption;
    readonly Label amount;
    readonly Icon check;
    Element picture;

    public RewardTile(string name, SceneObject parent, IconArt icon, int amount, float width = 84, float height = 108)
        : this(name, parent, width, height) => Show(new Icon("Icon", parent: null, icon), Texts.FormatNumber(amount));

    public RewardTile(string name, SceneObject parent, float width, float height) : base(name, parent, Theme.Tile)
    {
        Size = new(width, height);
        caption = new Label("Caption", this, Theme.SmallText).FillWidthAtTop(22, 5, 4);
        picture = new Element("Icon", this);
        amount = new Label("Amount", this, Theme.Bold(18)).FillWidthAtBottom(26, -5, 4);
        check = new Icon("Check", this, Symbols.Check) { Recolour = Theme.Green.Face, HasWhiteRim = true, Active = false }.Centre(Anchor.Middle, 46, 46);
    }

    public void Show(Element picture, string amount)
    {
        this.picture.Destroy();
        this.picture = picture;
        picture.SetParent(this);
        // The check mark is drawn over the picture.
        picture.SiblingIndex = 0;
        picture.Fill(12, 28, 12, 32);
        this.amount.Text = amount;
    }

    /// <summary>The text above the picture, such as "Day 3".</summary>
    public string Caption { set => caption.Text = value; }

    /// <summary>Whether the tile is highlighted, for example because it shows today's reward.</summary>
    public bool IsCurrent { set => Style = value ? Theme.HighlightedTile : Theme.Tile; }

    public bool IsTaken
    {
        set
        {
            check.Active = value;
            picture.Alpha = value ? 0.4f : 1;
        }
    }
}
