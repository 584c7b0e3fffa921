using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Billboard;

/// <summary>The cinema wall beside the street, where the player can earn diamonds by watching a film.</summary>
public sealed class BillboardAd : SuperObject
{
    const int UnlockLevel = 5;
    const float FirstCheckDelay = 5, CheckInterval = 2;

    static readonly ParticleStyle Twinkle = ParticleEffects.Sparkles with { ParticlesPerSecond = 3, SpawnRadius = 1.1f, Speed = new(0.1f, 0.3f) };

    MachineAnimator reels = null!;
    Particles twinkle = null!;

    /// <summary>Whether the billboard could offer a film at the last check.</summary>
    public bool isAvailable { get; private set; }

    protected override void OnCreated()
    {
        reels = new SceneObject("Reels", Object).Add(new MachineAnimator(Billboards.Reels, quarterTurns: 0));
        twinkle = new SceneObject("Twinkle", Object) { Position = new Vector3(0, 2.3f, -0.2f) }.Add(new Particles(Twinkle));
        SetSprite();
        StartRoutine(CheckAvailabilityRegularly());
    }

    IEnumerator<float> CheckAvailabilityRegularly()
    {
        yield return Routines.Seconds(FirstCheckDelay);
        while (true)
        {
            CheckBillboardAvailability();
            yield return Routines.Seconds(CheckInterval);
        }
    }

    public void CheckBillboardAvailability()
    {
        isAvailable = Game.Instance.gameState().GetHospitalLevel() >= UnlockLevel && AdsController.instance.IsAdAvailable(rewarded_ad_billboard);
        SetSprite();
    }

    /// <summary>Opens or closes the curtain of the cinema wall. For visitors, it is always closed.</summary>
    public void SetSprite()
    {
        var isOpen = isAvailable && !visitingMode;
        Get<StillModel>()!.Shape = isOpen ? Billboards.OpenBillboard : Billboards.ClosedBillboard;
        reels.IsWorking = isOpen;
        if (isOpen == twinkle.IsEmitting) return;
        if (isOpen) twinkle.Play(); else twinkle.Stop();
    }

    protected override void OnClick() => BaseGameState.Display.Show(hub =>
    {
        if (hub.IsDrawerOpen) { hub.CloseDrawers(); return; }
        if (visitingMode) return;
        CheckBillboardAvailability();
        if (isAvailable) hub.Popup<BillboardAdPopUp>().Open(this);
        else BaseGameState.Display.ShowMessage(AdsController.instance.IsAdOnDailyLimit(rewarded_ad_billboard) ? Toast.LastFilmToday : Toast.NoFilmNow);
    });

    /// <summary>Shows the film. The reward is paid at its end, and <paramref name="onPaid"/> is called with the amount.</summary>
    internal void ShowRewardedAd(Action<int> onPaid, Action onCancelled) => AdsController.instance.ShowAd(rewarded_ad_billboard, () =>
    {
        var amount = AdsController.instance.GetRewardAmount(rewarded_ad_billboard);
        Game.Instance.gameState().AddResource(ResourceType.Diamonds, amount, EconomySource.RewardedVideo, updateCounter: false);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.TapOnAddBillboard);
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.BillboardAd), stepNumber: 2, "RewardAwarded");
        CheckBillboardAvailability();
        onPaid(amount);
    }, onCancelled);
}
