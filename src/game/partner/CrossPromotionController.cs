using Wendmoor.Platform.Services;

namespace Wendmoor.Partners;

/// <summary>The partner's game, from <c>content/services/partner.json</c>. Without a name there is none, and nothing is shown.</summary>
/// <param name="Application">The name under which systems list it.</param>
/// <param name="Page">Where it can be had.</param>
public sealed record Partner(string Name, string Application, string Page, int DiamondReward);

/// <summary>Thanks players with diamonds who try a partner's game. Whoever has it before the invitation was seen leaves the campaign without.</summary>
public sealed class CrossPromotionController
{
    static readonly PerRun<CrossPromotionController> current = new(() => new());
    public static CrossPromotionController instance => current.Value;

    bool isInCampaign;

    CrossPromotionController()
    {
        BaseGameState.Loaded += CheckCompletion;
        Engine.Current.Resumed += () => { if (AreaMapController.HomeMapLoaded) CheckCompletion(); };
    }

    public Partner Partner { get; set; } = Content.Read<Partner>("services/partner.json");

    /// <summary>Whether a program is installed.</summary>
    public Func<string, bool> appCheck { private get; set; } = InstalledApps.Has;

    /// <summary>The player has the partner's game now.</summary>
    public event Action? CrossPromotionStateChanged;

    static IGameState Player => Game.Instance.gameState();

    public static void InitializeCampaign(IReadOnlyDictionary<string, object?> parameters)
    {
        instance.isInCampaign = parameters.GetValueOrDefault("show_cross_promotion") is var shown
            && (shown is true || bool.TryParse(shown as string, out var said) && said);
        if (AreaMapController.HomeMapLoaded) instance.CheckCompletion();
    }

    public bool ShouldShowCrossPromotion() => isInCampaign && Partner.Name.Length > 0 && IsLanguageCorrect() && !IsPartnerInstalled();

    /// <summary>The partner speaks only English.</summary>
    public static bool IsLanguageCorrect() => Device.Language.StartsWith("en", StringComparison.Ordinal) || Texts.Language == "en";

    public bool IsPartnerInstalled() => Partner.Application.Length > 0 && appCheck(Partner.Application);

    public void CheckCompletion()
    {
        if (Player.CrossPromotionCompleted) isInCampaign = false;
        else if (isInCampaign && IsPartnerInstalled()) Complete();
    }

    void Complete()
    {
        isInCampaign = false;
        // Before it pays: whatever goes wrong from here on, it pays once.
        Player.CrossPromotionCompleted = true;
        if (Player.EverOpenedCrossPromotionPopup) Player.AddDiamonds(Partner.DiamondReward, EconomySource.PartnerCrossPromotion);
        AnalyticsController.instance.ReportCrossPromotionConversion();
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Tell(CrossPromotionStateChanged);
    }
}
