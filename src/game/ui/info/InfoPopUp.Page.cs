using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.Hospital;

// The page itself: picture and counter at the left, words and numbers at the right.
public sealed partial class InfoPopUp
{
    Picture image = null!;
    Label counter = null!, who = null!, what = null!, heading = null!;
    Element facts = null!;
    Button back = null!, next = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(860, 466);
        var well = new Panel("Picture well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(At.TopLeft, 312, 312, 20, 20);
        image = new Picture("Picture", well).Fill(6);
        counter = new Label("Counter", sheet, Theme.Heading).Pin(At.TopLeft, 312, 30, 20, 342);
        // However few they are, words and numbers stand together beside the picture.
        var page = new Element("Page", sheet) { Layout = Layout.Column(12, across: Align.Left, along: Align.Centre) }.Pin(At.TopLeft, 440, 312, 356, 20);
        who = Words("Who", Theme.Body(18));
        what = Words("What", Theme.Body(16, Theme.TextSoft));
        heading = new Label("Heading", page, Theme.Heading) { Align = Align.Left }.Sized(440, 28);
        facts = new Element("Facts", page) { Fits = Fit.Height }.Sized(440, 0);
        back = Arrow("Back", At.Left, Signs.Left, ButtonBack);
        next = Arrow("Next", At.Right, Signs.Right, ButtonNext);

        Label Words(string name, TextStyle style) => new Label(name, page, style) { Wraps = true, Align = Align.Left, AtTop = true }.Stretched();

        Button Arrow(string name, System.Numerics.Vector2 place, IconArt sign, Action clicked) =>
            new Button(name, Frame, Theme.Green) { IsRound = true, Icon = sign, Clicked = clicked }.Centre(place, 56, 56, place.X == 0 ? -4 : 4, 20);
    }

    void Fill()
    {
        if (CurrentInfo is not { } info) return;
        (Title, image.Model) = (Texts.Get(info.ShopTitle), info.ShopImage);
        what.Text = Texts.Get(info.InfoDescription.Length > 0 ? info.InfoDescription : info.ShopDescription);
        back.Active = next.Active = built.Count > 1;
        foreach (var old in facts.Children.ToArray()) old.Destroy();
        (who.Text, heading.Text, counter.Text) = ("", "", "");
        info.InfoPage?.Invoke(this);
        foreach (var words in (Label[])[who, what, heading]) words.Active = words.Text.Length > 0;
        Frame.Size = Frame.Size with { Y = HeightOf(counter.Text.Length > 0 ? 392 : 352) };
        MarkRead();
    }

    // What a type's own page is made of -----------------------------------------------------------------------------------

    /// <summary>What it is and does, by the keys of the words, and how much it has done.</summary>
    internal void Tell(string? whoKey, string headingKey, string counterKey = "", int? count = null)
    {
        if (whoKey is null) (who.Text, what.Text) = (what.Text, "");
        else who.Text = Texts.Get(whoKey);
        heading.Text = Texts.Get(headingKey);
        if (count is { } done) counter.Text = Texts.Get(counterKey, Texts.Number(done));
    }

    /// <summary>Where the page's numbers and pictures go.</summary>
    internal Element Facts => facts;

    /// <summary>One number with its icon and what it means; golden while an event or a booster changes it.</summary>
    internal Panel Fact(IconArt icon, string value, string captionKey, StandardEventKeys raisedBy, bool isBoosted = false)
    {
        var isRaised = isBoosted || raisedBy != StandardEventKeys.generalData && StandardEventConfig.IsPartialDataIsActiveInEvent(raisedBy);
        var tile = new Panel(captionKey, facts, isRaised ? Theme.GiftTile : Theme.Tile).Sized(80, 112);
        new Icon("Icon", tile, icon).Pin(At.Top, 46, 46, y: 8);
        new Label("Value", tile, Theme.Bold(18, isRaised ? Theme.TextGift : Theme.Text)) { Text = value }.Strip(1, 26, -28, 4);
        new Label("Caption", tile, Theme.Small).Says(captionKey).Strip(1, 20, -8, 4);
        return tile;
    }
}
