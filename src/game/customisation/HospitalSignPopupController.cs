using Wendmoor.Art;

namespace Wendmoor.Customising;

/// <summary>
/// Lets players name their hospital and choose its sign and flag, with a preview on the left. A button applies all three together. If the sign or
/// flag costs diamonds, buying it does the same.
/// </summary>
public sealed class HospitalSignPopupController : UIElement
{
    const float PreviewWidth = 336, Margin = 18;

    static Customisation Customisation => AllFeatures.Get<Customisation>();
    static bool HasGalleries => Game.Instance.gameState().GetHospitalLevel() >= SignsAndFlags.GalleryLevel;

    readonly Element[] pages = new Element[3];
    PopupBookmark[] bookmarks = [];
    AdornmentGallery signs = null!, flags = null!;
    TextField nameField = null!;
    Label nameOnSign = null!, description = null!, letterCount = null!, hint = null!;
    readonly Picture[] signPieces = new Picture[NameSigns.Columns * NameSigns.Rows];
    Element sign = null!;
    Picture flag = null!;
    Button confirmButton = null!, buyButton = null!;
    int currentTabID;

    string name = "";
    IAdornment chosenSign = null!, chosenFlag = null!, shownSign = null!, shownFlag = null!;

    (string? Name, IAdornment Sign, IAdornment Flag) initialState;

    public override UIElementType uiElementType => UIElementType.signCustomization;

    /// <summary>Whether the tutorial is waiting for the player to name the hospital.</summary>
    public override bool AwaitsAnswer => TutorialStatus.Progress.CurrentStepTag == StepTag.name_hospital_close;

    /// <summary>Called when the back key is pressed. At level 1, when the tutorial asks for a name, this key can't close the popup.</summary>
    public override void OnBackKey()
    {
        if (Game.Instance.gameState().GetHospitalLevel() > 1) base.OnBackKey();
    }

    protected override void Build()
    {
        const float titleHeight = 62, tabsHeight = 62;
        var sheet = MakeFrame(912, 600, "HOSPITAL_POPUP_TITLE", titleHeight: titleHeight + tabsHeight);
        var row = new Element("Tabs", Frame) { Layout = Layout.Row(8) }.FillWidthAtTop(70, titleHeight - 4, 30);
        bookmarks = [new("Name", row, CustomisationIcons.Name, "HOSPITAL_POPUP_NAME", width: 170),
            new("Sign", row, CustomisationIcons.Sign, "HOSPITAL_POPUP_SIGN", width: 170), new("Flag", row, CustomisationIcons.Flag, "HOSPITAL_POPUP_FLAG", width: 170)];
        for (var i = 0; i < bookmarks.Length; i++)
        {
            var tab = i;
            bookmarks[i].Clicked = () => BookmarkClicked(tab);
        }
        BuildPreview(sheet);
        var signsAndFlags = GameData.Current.SignsAndFlags;
        pages[0] = BuildNamePage(sheet);
        pages[1] = signs = new AdornmentGallery("Signs", sheet, Customisation, signsAndFlags.signs, ShowInPreview);
        pages[2] = flags = new AdornmentGallery("Flags", sheet, Customisation, signsAndFlags.flags, ShowInPreview);
        foreach (var page in pages) page.Fill(PreviewWidth + 2 * Margin, 12, 12, 12);
    }

    void BuildPreview(Element sheet)
    {
        var scene = new Panel("Preview", sheet, Theme.PictureWell with { Face = Fill.Gradient(0xCDEBFF, 0xEAF8E0) }) { ClipsChildren = true }
            .Pin(Anchor.TopLeft, PreviewWidth, 318, Margin, Margin);
        new Panel("Lawn", scene, new PanelStyle(Fill.Gradient(0xB9E48F, 0x9DD673), Radius: 0) { Corners = new(0, 0, 11, 11) }) { BlocksPointer = false }.FillWidthAtBottom(74);
        flag = new Picture("Flag", scene).Centre(Anchor.TopRight, 124, 124, -74, 74);
        const float pieceSize = PreviewWidth / NameSigns.Columns;
        sign = new Element("Sign", scene).Centre(Anchor.Bottom, PreviewWidth, NameSigns.Rows * pieceSize, 0, -122);
        for (var i = 0; i < signPieces.Length; i++)
            signPieces[i] = new Picture($"Piece {i}", sign).Pin(Anchor.TopLeft, pieceSize, pieceSize, i % NameSigns.Columns * pieceSize, i / NameSigns.Columns * pieceSize);
        var (verticalOffset, width, height) = NameSigns.NameArea;
        nameOnSign = new Label("Name", sign).Centre(Anchor.Middle, width * pieceSize, height * pieceSize, 0, verticalOffset * pieceSize);
        description = new Label("Description", sheet, Theme.NameText).Pin(Anchor.TopLeft, PreviewWidth, 32, Margin, 318 + Margin + 6);
        confirmButton = new Button("Confirm", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = OKButtonClicked, ClickedWhileDisabled = ShowLockedMessage }
            .WithTextKey("HOSPITAL_POPUP_CONFIRM").Pin(Anchor.BottomLeft, PreviewWidth - 40, 58, Margin + 20, -16);
        buyButton = new Button("Buy", sheet) { TextSize = Theme.MainButtonTextSize }.SetCurrency(ResourceType.Diamonds)
            .Pin(Anchor.BottomLeft, PreviewWidth - 40, 58, Margin + 20, -16);
    }

    Element BuildNamePage(Element sheet)
    {
        var page = new Element("Naming", sheet);
        new Label("Caption", page, Theme.NameText).WithTextKey("HOSPITAL_NAME").FillWidthAtTop(34, 96);
        nameField = new TextField("Field", page) { MaxLength = Checkers.HospitalNameLimit, Changed = HospitalNameChanged }.FillWidthAtTop(56, 142, 40);
        letterCount = new Label("Letters", page, Theme.SmallText) { Align = Align.Right }.FillWidthAtTop(24, 202, 48);
        hint = new Label("Hint", page, Theme.BodyText) { Wraps = true }.FillWidthAtTop(70, 240, 40);
        return page;
    }

    // Opening -------------------------------------------------------------------------------------------------------------

    public void Open() => Open(currentTabID);

    public void Open(int tabID)
    {
        initialState = (GameState.Get().HospitalName, Customisation.CurrentSign, Customisation.CurrentFlag);
        Show(whenDone: () => FillContent(tabID));
    }

    void FillContent(int tabID)
    {
        // The popup usually opens at the name. These marks lead on to what is new, and stay until the player has looked at it.
        if (Customisation.HasUnseenSigns)
            foreach (var bookmark in bookmarks.Skip(1)) bookmark.Badge.Text = "!";
        Customisation.MarkSignsSeen();
        name = initialState.Name is { } currentName and not HospitalNames.Default ? currentName : "";
        chosenSign = shownSign = Customisation.CurrentSign;
        chosenFlag = shownFlag = Customisation.CurrentFlag;
        nameField.Text = name;
        nameField.Placeholder = HospitalNames.GetDisplayName(name: null);
        for (var i = 1; i < bookmarks.Length; i++) bookmarks[i].SetBookmarkInteractable(HasGalleries);
        SelectTab(HasGalleries ? tabID : 0);
        // When asked for a name, the player may start typing straight away. If the field didn't have the focus, a space in the name would press
        // the button that the hand is pointing at.
        if (AwaitsAnswer) Engine.Current.Ui.Focus.SetElement(nameField);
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
        bookmarks[tabID].Badge.Text = "";
        // Switching to another tab ends the preview of a sign or flag that the player hasn't chosen.
        shownSign = chosenSign;
        shownFlag = chosenFlag;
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
        flag.Model = shownFlag.Picture;
        flag.Active = shownFlag.Picture.Length > 0;
        if (currentTabID == 1) signs.Refresh(shownSign);
        if (currentTabID == 2) flags.Refresh(shownFlag);
        var adornment = currentTabID == 2 ? shownFlag : shownSign;
        var isForSale = currentTabID > 0 && adornment.IsPremium && !Customisation.IsUnlocked(adornment);
        var isLocked = currentTabID > 0 && !isForSale && !Customisation.IsUnlocked(adornment);
        description.Text = currentTabID == 0 ? "" : isLocked ? Texts.Get("UNLOCKS_AT", adornment.unlockLevel) : Texts.Get(adornment.NameKey);
        confirmButton.Active = !isForSale;
        buyButton.Active = isForSale;
        confirmButton.IsDisabled = isLocked;
        if (!isForSale) return;
        buyButton.Text = Texts.FormatNumber(adornment.cost);
        buyButton.Clicked = () => Customisation.CreateOffer(adornment, onBought: () =>
        {
            ShowInPreview(adornment);
            OKButtonClicked();
        }).Buy(this);
    }

    void ShowName()
    {
        nameOnSign.Text = RichText.Escape(NameSigns.BreakIntoLines(HospitalNames.GetDisplayName(name.Trim())));
        nameOnSign.Style = Theme.Bold(40, NameSigns.GetLetterColour(shownSign.Name));
        letterCount.Text = $"{name.Length}/{Checkers.HospitalNameLimit}";
        // Names that this computer has no font for are allowed, because other players' computers may be able to show them. The player is only warned.
        var canBeRead = Typeface.Heavy.CanShow(name);
        hint.Text = Texts.Get(canBeRead ? "HOSPITAL_POPUP_HINT" : "HOSPITAL_POPUP_NO_FONT");
        hint.Style = canBeRead ? Theme.BodyText : Theme.BodyText with { Fill = Theme.BadTextColour };
    }

    /// <summary>Shows a sign or flag in the preview. If the player can already use it, it is also chosen.</summary>
    void ShowInPreview(IAdornment adornment)
    {
        var picture = adornment is HospitalSignInfo ? sign : (Element)flag;
        if (adornment is HospitalSignInfo) shownSign = adornment; else shownFlag = adornment;
        if (Customisation.IsUnlocked(adornment)) { if (adornment is HospitalSignInfo) chosenSign = adornment; else chosenFlag = adornment; }
        Refresh();
        picture.Animate(Durations.PopupIn, t => picture.Zoom = 0.88f + 0.12f * t, Ease.OutBack, channel: nameof(picture.Zoom));
    }

    void ShowLockedMessage() => MessageController.instance?.ShowMessage(Texts.Get("UNLOCKS_AT", (currentTabID == 2 ? shownFlag : shownSign).unlockLevel));

    // Choosing ------------------------------------------------------------------------------------------------------------

    void HospitalNameChanged(string typed)
    {
        name = HospitalNames.CleanTypedName(typed);
        // The cleaned name only has single spaces, but the field may contain two in a row while the player is replacing a word.
        var singleSpaced = typed;
        while (singleSpaced.Contains("  ")) singleSpaced = singleSpaced.Replace("  ", " ");
        if (name.Length < singleSpaced.Length) MessageController.instance?.ShowMessage(Texts.Get("HOSPITAL_NAME_NOT_VALID"));
        if (name != singleSpaced) nameField.Text = name;
        ShowName();
    }

    void OKButtonClicked()
    {
        Customisation.DisplaySignOrFlag(chosenSign);
        Customisation.DisplaySignOrFlag(chosenFlag);
        Customisation.RenameHospital(name);
        Exit();
    }

    /// <summary>Closes the popup. If anything has changed, or if the hospital had no name before, stars and a sound celebrate this.</summary>
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        var currentName = GameState.Get().HospitalName;
        if (initialState.Name is null) AnalyticsController.instance.ReportHospitalNameInitialised("", Customisation.Name);
        else if (initialState.Name != currentName) AnalyticsController.instance.ReportHospitalNameChanged(initialState.Name, currentName!);
        if (initialState.Name is null
            || initialState != (currentName, Customisation.CurrentSign, Customisation.CurrentFlag)) Customisation.Sign?.FireSignChangeParticles();
    }
}
