namespace Wendmoor.Friendship;

/// <summary>Lets the player enter somebody else's friend code, which makes them friends without an invitation.</summary>
public sealed class PassFriendCodeController : UIElement
{
    TextField codeInputField = null!;
    Button applyCodeButton = null!;
    bool isSearching;

    public override UIElementType uiElementType => UIElementType.enterCode;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 316, "SOCIAL_ENTER_CODE");
        new Label("Info", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("SOCIAL_ENTER_CODE_INFO").FillWidthAtTop(64, 14, 30);
        codeInputField = new TextField("Code", sheet)
        { MaxLength = FriendCodesModel.Length, Filter = FriendCodesModel.ExtractCode, Changed = OnInputFieldValueChange, EnterPressed = ProccesCode }
            .Pin(Anchor.Top, 200, 56, 0, 86);
        applyCodeButton = new Button("Apply", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ProccesCode }.Pin(Anchor.Bottom, 300, 60, 0, -18);
    }

    public void Open()
    {
        codeInputField.Text = "";
        codeInputField.Placeholder = "A1B2C3";
        SetSearching(false);
        Show(whenDone: () => Engine.Current.Ui.Focus.SetElement(codeInputField));
    }

    void OnInputFieldValueChange(string inputValue)
    {
        codeInputField.Text = inputValue.ToUpperInvariant();
        SetSearching(isSearching);
    }

    void SetSearching(bool isSearching)
    {
        this.isSearching = isSearching;
        applyCodeButton.WithTextKey(isSearching ? "SOCIAL_ONE_MOMENT" : "SOCIAL_FIND_FRIEND");
        applyCodeButton.IsDisabled = isSearching || !FriendCodesModel.IsCode(codeInputField.Text)
            || codeInputField.Text == Game.Instance.gameState().PersonalFriendCode;
    }

    async void ProccesCode()
    {
        if (applyCodeButton.IsDisabled) return;
        var openingID = GetID();
        SetSearching(true);
        var friend = await AllFeatures.Get<FriendsAndGifts>().FriendCodes.GetFollowerByFriendCode(codeInputField.Text);
        if (IsDestroyed) return;
        SetSearching(false);
        if (!IsVisible || GetID() != openingID) return;
        Exit();
        UIController.get.Popup<FriendAddingResultController>().Open(friend);
    }
}

/// <summary>Shows the new friend whose code the player has entered, or says that nobody was found.</summary>
public sealed class FriendAddingResultController : UIElement
{
    const float Width = 480, Height = 384, HeightWithoutCard = 270;

    Element friendRoot = null!, friendCard = null!;
    Label text = null!;
    Button confirmButton = null!;
    InGameFriend? currentFriend;

    public override UIElementType uiElementType => UIElementType.friendAddingResult;

    sealed class Card : BaseFriendCardController
    {
        protected override void OnVisiting() => UIController.get.ExitAllPopUps();
    }

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, "SOCIAL_ADD_FRIENDS");
        friendRoot = new Element("Friend", sheet).Pin(Anchor.Top, FriendCardUI.Width, FriendCardUI.Height, 0, 18);
        friendCard = BaseFriendCardController.Make<Card>(friendRoot, VisitingEntryPoint.FriendsPopup).Fill();
        text = new Label("Text", sheet, Theme.BodyText) { Wraps = true };
        confirmButton = new Button("Confirm", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = Confirm }.Pin(Anchor.Bottom, 240, 60, 0, -18);
    }

    /// <param name="friend">The new friend, or null if nobody was found or the request failed.</param>
    public void Open(InGameFriend? friend)
    {
        currentFriend = friend;
        friendRoot.Active = friend is not null;
        if (friend is not null) BaseFriendCardController.Fill(friendCard, friend);
        text.Text = friend is null ? Texts.Get("SOCIAL_NO_SUCH_CODE") : Texts.Get("SOCIAL_ADDED_AS_FRIEND", RichText.Escape(friend.Name));
        Frame.Size = new(Width, friend is null ? HeightWithoutCard : Height);
        text.Fill(24, friend is null ? 14 : FriendCardUI.Height + 26, 24, 88);
        confirmButton.WithTextKey(friend is null ? "OK" : "VISIT");
        if (friend is not null) SoundsController.Instance.PlayReward();
        Show();
    }

    void Confirm()
    {
        if (currentFriend is { } friend) VisitingController.Instance.TryVisit(friend.GetSaveID(), VisitingEntryPoint.FriendsPopup);
        else Exit();
    }
}
