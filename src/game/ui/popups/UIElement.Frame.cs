namespace Wendmoor.SimpleUI;

// The look that most popups share.
public abstract partial class UIElement
{
    const float TitleHeight = 62, SheetMargin = 12;

    Panel? frame;
    Label? title;
    float titleHeight;

    protected Panel Frame => frame!;

    protected string Title { set { title!.Get<Localised>()?.Destroy(); title.Text = value; } }

    protected float GetFrameHeight(float contentHeight) => titleHeight + contentHeight + SheetMargin;

    /// <summary>Makes the blue frame in the middle of the screen, with its title and, usually, a button that closes the popup.</summary>
    /// <param name="titleKey">The key of the title's text; empty if there is no title or if it is set later.</param>
    /// <returns>The white panel for the popup's content.</returns>
    protected Panel MakeFrame(float width, float height, string titleKey = "", bool hasCloseButton = true, float titleHeight = TitleHeight)
    {
        this.titleHeight = titleHeight;
        frame = new Panel("Frame", Screen, Theme.Frame).Centre(Anchor.Middle, width, height);
        var sheet = new Panel("Sheet", frame, Theme.Sheet).Fill(SheetMargin, titleHeight, SheetMargin, SheetMargin);
        title = new Label("Title", frame, Theme.PopupTitle).FillWidthAtTop(TitleHeight - 6, 4, 56);
        if (titleKey.Length > 0) title.WithTextKey(titleKey);
        if (hasCloseButton)
            new Button("Close", frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = () => Exit() }.Centre(Anchor.TopRight, 44, 44, -8, 8);
        return sheet;
    }
}
