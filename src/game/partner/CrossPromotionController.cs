using Wendmoor.Platform.Services;

namespace Wendmoor.Partners;

/// <summary>The partner's game, from <c>content/services/partner.json</c>. If it has no name, there is no partner and nothing is shown.</summary>
/// <param name="Application">The name of the game's <c>.desktop</c> file on Linux, without the extension.</param>
/// <param name="Page">The web page where players can get the game.</param>
public sealed record Partner(string Name, string Application, string Page, int DiamondReward);

/// <summary>Rewards players with diamonds for installing a partner's game. Players who had the game before they saw the invitation get no reward.</summary>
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

    /// <summary>Returns whether the program with this name is installed.</summary>
    public Func<string, bool> appCheck { private get; set; } = InstalledApps.IsInstalled;

    /// <summary>Raised when the campaign ends because the partner's game is installed.</summary>
    public event Action? CrossPromotionStateChanged;

    static IGameState Player => Game.Instance.gameState();

    public static void InitializeCampaign(IReadOnlyDictionary<string, object?> parameters)
    {
        instance.isInCampaign = parameters.GetValueOrDefault("show_cross_promotion") is var value
            && (value is true || bool.TryParse(value as string, out var isShown) && isShown);
        if (AreaMapController.HomeMapLoaded) instance.CheckCompletion();
    }

    public bool ShouldShowCrossPromotion() => isInCampaign && Partner.Name.Length > 0 && IsLanguageCorrect() && !IsPartnerInstalled();

    /// <summary>Returns whether the player probably reads English. The partner's game is only offered to these players.</summary>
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
        // Set this before the player gets the reward, so that they can't get it twice, even if something fails later.
        Player.CrossPromotionCompleted = true;
        if (Player.EverOpenedCrossPromotionPopup) Player.AddDiamonds(Partner.DiamondReward, EconomySource.PartnerCrossPromotion);
        AnalyticsController.instance.ReportCrossPromotionConversion();
        SaveSynchronizer.Instance.InstantSave();
        Listeners.Notify(CrossPromotionStateChanged);
    }
}
