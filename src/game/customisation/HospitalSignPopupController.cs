using Wendmoor.Art;

namespace Wendmoor.Customising;

/// <summary>
/// Lets players name their hospital and choose its sign and flag, with a preview on the left. A button applies all three together, but a sign or
/// flag that costs diamonds is put up as soon as it is bought.
/// </summary>
public sealed class HospitalSignPopupController : UIElement
{
    const float Preview = 336, Side = 18;

    static Customisation Looks => AllFeatures.Of<Customisation>();
    static bool HasGalleries => Game.Instance.gameState().GetHospitalLevel() >= SignsAndFlags.GalleryLevel;

    readonly Element[] pages = new Element[3];
    PopupBookmark[] bookmarks = [];
    AdornmentGallery signs = null!, flags = null!;
    Field nameField = null!;
    Label nameOnSign = null!, description = null!, lettersLeft = null!, hint = null!;
    readonly Picture[] signPieces = new Picture[NameSigns.Across * NameSigns.Down];
    Element sign = null!;
    Picture flag = null!;
    Button confirm = null!, buy = null!;
    int currentTabID;

    string name = "";
    IAdornment chosenSign = null!, chosenFlag = null!, shownSign = null!, shownFlag = null!;

    // The name, sign and flag when the popup was opened.
    (string? Name, IAdornment Sign, IAdornment Flag) before;

    public override UIElementType uiElementType => UIElementType.signCustomization;

    /// <summary>Whether the tutorial is waiting for the player to name the hospital.</summary>
    public override bool AwaitsAnswer => Guides.Chain.CurrentStepTag == StepTag.name_hospital_close;

    /// <summary>Called when the back key is pressed. At level 1, when the tutorial asks for a name, this key can't close the popup.</summary>
    public override void OnBackKey()
    {
        if (Game.Instance.gameState().GetHospitalLevel() > 1) base.OnBackKey();
    }

    protected override void Build()
    {
        const float titleHeight = 62, tabs = 62;
        var sheet = MakeFrame(912, 600, "HOSPITAL_POPUP_TITLE", titleHeight: titleHeight + tabs);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(8) }.Strip(0, 70, titleHeight - 4, 30);
        bookmarks = [new("Name", row, CustomisationIcons.Name, "HOSPITAL_POPUP_NAME", 170),
            new("Sign", row, CustomisationIcons.Sign, "HOSPITAL_POPUP_SIGN", 170), new("Flag", row, CustomisationIcons.Flag, "HOSPITAL_POPUP_FLAG", 170)];
        for (var i = 0; i < bookmarks.Length; i++)
        {
            var tab = i;
            bookmarks[i].Clicked = () => BookmarkClicked(tab);
        }
        BuildPreview(sheet);
        var all = GameData.Current.SignsAndFlags;
        pages[0] = BuildNamePage(sheet);
        pages[1] = signs = new AdornmentGallery("Signs", sheet, Looks, all.signs, TryOn);
        pages[2] = flags = new AdornmentGallery("Flags", sheet, Looks, all.flags, TryOn);
        foreach (var page in pages) page.Fill(Preview + 2 * Side, 12, 12, 12);
    }

    void BuildPreview(Element sheet)
    {
        var scene = new Panel("Preview", sheet, Theme.PictureWell with { Face = Fill.Of(0xCDEBFF, 0xEAF8E0) }) { Clips = true }
            .Pin(At.TopLeft, Preview, 318, Side, Side);
        new Panel("Lawn", scene, new PanelStyle(Fill.Of(0xB9E48F, 0x9DD673), 0) { Corners = new(0, 0, 11, 11) }) { BlocksPointer = false }.Strip(1, 74);
        flag = new Picture("Flag", scene).Centre(At.TopRight, 124, 124, -74, 74);
        const float square = Preview / NameSigns.Across;
        sign = new Element("Sign", scene).Centre(At.Bottom, Preview, NameSigns.Down * square, 0, -122);
        for (var i = 0; i < signPieces.Length; i++)
            signPieces[i] = new Picture($"Piece {i}", sign).Pin(At.TopLeft, square, square, i % NameSigns.Across * square, i / NameSigns.Across * square);
        var (below, width, height) = NameSigns.NamePlace;
        nameOnSign = new Label("Name", sign).Centre(At.Middle, width * square, height * square, 0, below * square);
        description = new Label("Description", sheet, Theme.Name).Pin(At.TopLeft, Preview, 32, Side, 318 + Side + 6);
        confirm = new Button("Confirm", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = OKButtonClicked, ClickedWhileOff = SayWhyLocked }
            .Says("HOSPITAL_POPUP_CONFIRM").Pin(At.BottomLeft, Preview - 40, 58, Side + 20, -16);
        buy = new Button("Buy", sheet) { TextSize = Theme.MainButtonText }.Takes(ResourceType.Diamonds)
            .Pin(At.BottomLeft, Preview - 40, 58, Side + 20, -16);
    }

    Element BuildNamePage(Element sheet)
    {
        var page = new Element("Naming", sheet);
        new Label("Caption", page, Theme.Name).Says("HOSPITAL_NAME").Strip(0, 34, 96);
        nameField = new Field("Field", page) { MaxLength = Checkers.HospitalNameLimit, Changed = HospitalNameChanged }.Strip(0, 56, 142, 40);
        lettersLeft = new Label("Letters", page, Theme.Small) { Align = Align.Right }.Strip(0, 24, 202, 48);
        hint = new Label("Hint", page, Theme.Sentence) { Wraps = true }.Strip(0, 70, 240, 40);
        return page;
    }

    // Opening -------------------------------------------------------------------------------------------------------------

    public void Open() => Open(currentTabID);

    public void Open(int tabID)
    {
        before = (GameState.Get().HospitalName, Looks.CurrentSign, Looks.CurrentFlag);
        Show(whenDone: () => Begin(tabID));
    }

    void Begin(int tabID)
    {
        Looks.SeeSigns();
        name = before.Name is { } own and not HospitalNames.First ? own : "";
        (chosenSign, chosenFlag) = (shownSign, shownFlag) = (Looks.CurrentSign, Looks.CurrentFlag);
        (nameField.Text, nameField.Hint) = (name, HospitalNames.Shown(null));
        for (var i = 1; i < bookmarks.Length; i++) bookmarks[i].SetBookmarkInteractable(HasGalleries);
        SelectTab(HasGalleries ? tabID : 0);
        // A player who is asked for a name may type it at once. Without the focus, a space in it would press the button that the hand points at.
        Routines.After(Pace.PopupIn, () => { if (IsVisible && AwaitsAnswer) Engine.Current.Ui.Focus.Set(nameField); }, realTime: true);
    }

    void BookmarkClicked(int tabID)
    {
        if (tabID == 0 || HasGalleries) SelectTab(tabID);
        else MessageController.instance?.ShowMessage(Toast.SignsComeLater);
    }

    void SelectTab(int tabID)
    {
        if (tabID < 0 || tabID >= pages.Length) return;
        currentTabID = tabID;
        // Switching to another tab ends the preview of a sign or flag that the player hasn't chosen.
        (shownSign, shownFlag) = (chosenSign, chosenFlag);
        for (var i = 0; i < pages.Length; i++)
        {
            bookmarks[i].SetBookmarkSelected(i == tabID);
            pages[i].Active = i == tabID;
        }
        Refresh();
        (tabID == 1 ? signs : tabID == 2 ? flags : null)?.ScrollToSelected();
    }

    // The picture ---------------------------------------------------------------------------------------------------------

    void Refresh()
    {
        ShowName();
        for (var i = 0; i < signPieces.Length; i++) signPieces[i].Model = $"Sign({shownSign.Name}/{i})";
        (flag.Model, flag.Active) = (shownFlag.Picture, shownFlag.Picture.Length > 0);
        if (currentTabID == 1) signs.Refresh(shownSign);
        if (currentTabID == 2) flags.Refresh(shownFlag);
        var shown = currentTabID == 2 ? shownFlag : shownSign;
        var isForSale = currentTabID > 0 && shown.IsPremium && !Looks.IsFree(shown);
        var isLocked = currentTabID > 0 && !isForSale && !Looks.IsFree(shown);
        description.Text = currentTabID == 0 ? "" : isLocked ? Texts.Get("UNLOCKS_AT", shown.unlockLevel) : Texts.Get(shown.NameKey);
        (confirm.Active, buy.Active, confirm.IsOff) = (!isForSale, isForSale, isLocked);
        if (isForSale) (buy.Text, buy.Clicked) = (Texts.Number(shown.cost), () => Looks.Offer(shown, () => Exit()).Take(this));
    }

    void ShowName()
    {
        (nameOnSign.Text, nameOnSign.Style) =
            (RichText.Escape(NameSigns.Broken(HospitalNames.Shown(name.Trim()))), Theme.Bold(40, NameSigns.InkOf(shownSign.Name)));
        lettersLeft.Text = $"{name.Length}/{Checkers.HospitalNameLimit}";
        // Names that this computer has no font for are allowed, because other players' computers may be able to show them. The player is only warned.
        var canBeRead = Typeface.Heavy.Shows(name);
        (hint.Text, hint.Style) = (Texts.Get(canBeRead ? "HOSPITAL_POPUP_HINT" : "HOSPITAL_POPUP_NO_FONT"),
            canBeRead ? Theme.Sentence : Theme.Sentence with { Fill = Theme.TextBad });
    }

    /// <summary>Shows a sign or flag in the preview. If the player can already use it, it is also chosen.</summary>
    void TryOn(IAdornment what)
    {
        var picture = what is HospitalSignInfo ? sign : (Element)flag;
        if (what is HospitalSignInfo) shownSign = what; else shownFlag = what;
        if (Looks.IsFree(what)) { if (what is HospitalSignInfo) chosenSign = what; else chosenFlag = what; }
        Refresh();
        picture.Animate(Pace.PopupIn, t => picture.Zoom = 0.88f + 0.12f * t, Ease.Pop, channel: nameof(picture.Zoom));
    }

    void SayWhyLocked() => MessageController.instance?.ShowMessage(Texts.Get("UNLOCKS_AT", (currentTabID == 2 ? shownFlag : shownSign).unlockLevel));

    // Choosing ------------------------------------------------------------------------------------------------------------

    void HospitalNameChanged(string typed)
    {
        name = HospitalNames.Clean(typed);
        // The name only has single spaces. The field may have two in a row, because that happens while the player is replacing a word.
        var single = typed;
        while (single.Contains("  ")) single = single.Replace("  ", " ");
        if (name.Length < single.Length) MessageController.instance?.ShowMessage(Texts.Get("HOSPITAL_NAME_NOT_VALID"));
        if (name != single) nameField.Text = name;
        ShowName();
    }

    void OKButtonClicked()
    {
        Looks.PutUp(chosenSign);
        Looks.PutUp(chosenFlag);
        Looks.Rename(name);
        Exit();
    }

    /// <summary>Closes the popup, and celebrates any change with stars and a sound.</summary>
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        var now = GameState.Get().HospitalName;
        if (before.Name is null) AnalyticsController.instance.ReportHospitalNameInitialised("", Looks.Name);
        else if (before.Name != now) AnalyticsController.instance.ReportHospitalNameChanged(before.Name, now!);
        if (before.Name is null || before != (now, Looks.CurrentSign, Looks.CurrentFlag)) Looks.Sign?.FireSignChangeParticles();
    }
}
