namespace Wendmoor.Maternity;

/// <summary>
/// The part of a card that shows a person's name and likes. Instead, it can show a message about a baby that the player hasn't greeted yet.
/// </summary>
sealed class LikesPanel : Panel
{
    readonly Label name, likes;

    public LikesPanel(string name, SceneObject parent, IconArt picture)
        : base(name, parent, Theme.Tile with { Face = Platform.Colour.White.MultiplyOpacity(0.92f) })
    {
        BlocksPointer = false;
        new Icon("Picture", this, picture).Pin(Anchor.Left, 32, 32, 9, -1);
        this.name = new Label("Name", this, Theme.Bold(16)) { Align = Align.Left }.Fill(48, 4, 8, 34);
        likes = new Label("Likes", this, Theme.SmallText) { Wraps = true, Align = Align.Left }.Fill(48, 22, 8, 4);
    }

    public void Show(BaseCharacterInfo person)
    {
        name.Text = person.FirstName;
        likes.Text = person.GetLikesString();
    }

    public void Show(string news)
    {
        name.Text = news;
        likes.Text = "";
    }
}
