namespace Wendmoor.ReputationSystem;

/// <summary>During a visit to another player, shows the host's level in each category of reputation, if reputation is unlocked.</summary>
sealed class VisitingIconSetter
{
    const float Width = 92, Height = 44;

    readonly Reputation feature;
    readonly Element reputationIconsParent;
    readonly Dictionary<ReputationCategory, (Label Level, Panel Background)> textReferences = [];

    public VisitingIconSetter(HospitalUIController hub, Reputation feature)
    {
        this.feature = feature;
        reputationIconsParent =
            new Element("Host's name", hub.MainScreen.Holder) { Active = false, Layout = Layout.Row(8) }.Pin(Anchor.TopLeft, 320, Height, 18, 92);
        foreach (var category in feature.Controller.Categories)
        {
            var background = new Panel(category.Name, reputationIconsParent, RankStyles.Get(rank: null)).Sized(Width, Height);
            new Icon("Icon", background, category.Icon).Pin(Anchor.Left, 32, 32, 8);
            textReferences[category] = (new Label("Level", background, Theme.Bold(20)).Fill(40, 0, 6, 0), background);
        }
        hub.VisitChanged += visit => SetIconsWhenVisiting(visit?.UserID);
    }

    void SetIconsWhenVisiting(string? hostID)
    {
        reputationIconsParent.Active = hostID is not null && hostID != VisitingController.WiseSaveID && ReputationController.IsUnlocked;
        if (!reputationIconsParent.Active) return;
        foreach (var category in feature.Controller.Categories)
        {
            SetLevel(category, amount: 0, rank: null);
            _ = FetchLevel(category, hostID!);
        }
    }

    void SetLevel(ReputationCategory category, int amount, int? rank)
    {
        var (label, background) = textReferences[category];
        var level = category.LevelFromRepAmount(amount);
        label.Text = Texts.FormatNumber(level);
        background.Style = RankStyles.Get(rank) with { Border = 2.5f, BorderColour = Colour.White, ShadowBlur = 6, ShadowDrop = 3 };
        background.PointerDown = _ => TextTooltip.Open(category.Title, category.GetLevelName(level));
    }

    async Task FetchLevel(ReputationCategory category, string hostID)
    {
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            if (await CloudTables.Load<ReputationModel>(category.Name, hostID) is { } reputation && !session.IsOver)
                SetLevel(category, reputation.Amount, feature.Leaderboard.GetPlayerPositionInLeaderboard(category, hostID));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the reputation of {CognitoEntry.GetHash(hostID)}: {exception.GetBaseException().Message}");
        }
    }
}
