namespace Wendmoor.Social;

/// <summary>
/// A card that shows another player. A tap on it starts a visit to their hospital. Subclasses can add to what the card shows and does:
/// <code>
/// sealed class GiverCardController : BaseFriendCardController
/// {
///     protected override void OnVisiting() => UIController.get.Popup&lt;MailboxPopupController&gt;().Exit();
/// }
/// // new RowList&lt;IFollower&gt;("Givers", sheet, FriendCardUI.Width,
/// //     parent =&gt; Make&lt;GiverCardController&gt;(parent, VisitingEntryPoint.GiftInbox), Fill, isHorizontal: true)
/// </code>
/// </summary>
public abstract class BaseFriendCardController : Component
{
    protected IFollower? person { get; private set; }

    /// <summary>The place in the game where the card is shown. It is named in reports about visits.</summary>
    public VisitingEntryPoint entryPoint { get; init; }

    protected FriendCardUI friendUI => (FriendCardUI)Object;

    /// <summary>Creates an empty card, which a list can use for different players.</summary>
    public static Element Make<T>(Element parent, VisitingEntryPoint entryPoint) where T : BaseFriendCardController, new()
    {
        var controller = new T { entryPoint = entryPoint };
        var card = new FriendCardUI(parent, controller.Visit).Pin(Anchor.Left, FriendCardUI.Width, FriendCardUI.Height);
        card.Add(controller);
        controller.Build();
        return card;
    }

    /// <summary>Shows a player on a card that <see cref="Make{T}"/> has created.</summary>
    public static void Fill(Element card, IFollower person, int _ = 0) => card.Get<BaseFriendCardController>()!.SetModel(person);

    public void SetModel(IFollower model)
    {
        person = model;
        // The card is named after the player, so that it can be found wherever it is in the list.
        friendUI.Name = model.GetSaveID() ?? "Card";
        SetCardData();
        AddAdditionalBehaviours(model);
    }

    /// <summary>Called once for each card. Override this to add elements to the card.</summary>
    protected virtual void Build() { }

    /// <summary>Called each time a player is shown on the card, to update what <see cref="Build"/> has added.</summary>
    protected virtual void AddAdditionalBehaviours(IFollower person) { }

    /// <summary>Called just before the game tries to start a visit to this player's hospital.</summary>
    protected virtual void OnVisiting() { }

    void Visit()
    {
        if (!VisitingController.Instance.CanStartVisit(person?.GetSaveID())) return;
        OnVisiting();
        VisitingController.Instance.TryVisit(person!.GetSaveID(), entryPoint);
    }

    void SetCardData()
    {
        if (person is null) return;
        friendUI.SetHospitalPicture(person.Avatar);
        friendUI.SetHospitalNameText(person.Name);
        friendUI.SetHospitalLevelText(person.Level);
        friendUI.SetHelpBadges(person.HasPlantationHelpRequest, person.HasEpidemyHelpRequest, person.HasTreatmentHelpRequest);
        friendUI.SetFrame(person.GetFrame());
        friendUI.IsBeingVisited = VisitingController.Visiting && SaveLoadController.SaveState.ID == person.GetSaveID();
    }

    protected override void OnEnabled()
    {
        CacheManager.onPublicSaveUpdate += OnPublicSaveUpdated;
        CacheManager.onHelpRequestUpdate += OnHelpUpdated;
        Texts.Book.LanguageChanged += SetCardData;
    }

    protected override void OnDisabled()
    {
        CacheManager.onPublicSaveUpdate -= OnPublicSaveUpdated;
        CacheManager.onHelpRequestUpdate -= OnHelpUpdated;
        Texts.Book.LanguageChanged -= SetCardData;
    }

    void OnPublicSaveUpdated(PublicSaveModel publicSave)
    {
        if (person is null || publicSave.SaveID != person.GetSaveID()) return;
        person.SetSave(publicSave);
        SetCardData();
    }

    void OnHelpUpdated(string saveID, CacheManager.HelpSource source, bool hasRequest)
    {
        if (saveID == person?.GetSaveID()) SetCardData();
    }
}

/// <summary>A card in the friends drawer.</summary>
public sealed class FriendCardController : BaseFriendCardController
{
    Action<IFollower>[] extensions = [];

    protected override void Build() => extensions = [.. AllFeatures.Get<Friends>().CardExtensions.Select(createExtension => createExtension(friendUI))];

    protected override void AddAdditionalBehaviours(IFollower person)
    {
        foreach (var showPerson in extensions) showPerson(person);
    }
}
