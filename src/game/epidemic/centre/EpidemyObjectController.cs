using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Epidemic;

/// <summary>The epidemic centre, a building from which boxes of medicines are flown to places in need.</summary>
public sealed class EpidemyObjectController() : ExternalRoom(ExternalRoomType.Epidemy, LockedFeature.Epidemy)
{
    /// <summary>Rings that spread from the siren during an outbreak.</summary>
    static readonly ParticleStyle sirenParticles = new()
    {
        Shape = ParticleShape.Bubble, ParticlesPerSecond = 1.2f, Lifetime = 1.2f, Speed = 0.02f, Spread = 0, SpawnRadius = 0, Size = 0.34f, EndSizeFactor = 3,
        Spin = default,
        Colours = [Palette.Coral.MultiplyOpacity(0.6f), Palette.Red.MultiplyOpacity(0.6f)], IsInFront = true,
    };

    static readonly ParticleStyle bubbleParticles = ParticleEffects.Bubbles with { ParticlesPerSecond = 1.4f, Size = new(0.16f, 0.30f) };

    static readonly PersonLook porterLook = Wardrobe.GetLook(PersonGroup.Courier, race: 0, gender: 0, head: 0, body: 0, legs: 0);

    SceneObject outbreakEffects = null!;
    Person porter = null!;

    public Epidemy Epidemy { get; private set; } = null!;

    public override int GetSpeedUpCost() => DiamondCostCalculator.GetCostForBuilding(GetTimeToEndRenovation(), roomInfo.RenovatingTimeSeconds);
    protected override EconomySource SpeedUpSource => EconomySource.SpeedUpBuilding;
    protected override EconomySource UnwrapSource => EconomySource.BuildingBuilt;

    protected override void OnCreated()
    {
        var station = Object.Find("Furniture")!;
        outbreakEffects = new SceneObject("Calls", station) { Active = false };
        new SceneObject("Siren", outbreakEffects) { Position = new Vector3(2.28f, 3.7f, 0.25f) }.Add(new Particles(sirenParticles));
        new SceneObject("Hiccups", outbreakEffects) { Position = new Vector3(-1.6f, 3.9f, 0.6f) }.Add(new Particles(bubbleParticles));
        porter = new SceneObject("Porter", station) { Position = new Vector3(0.1f, 0.1f, -2.5f) }.Add(new Person { Look = porterLook });
        porter.Play("STAND_IDLE");
        porter.FaceScreenDirection(screenX: 1, screenY: 1);
        Epidemy = Object.Add(new Epidemy { Building = this });
    }

    /// <summary>Updates everything on the map that shows the state of the outbreak, such as the siren and the chest.</summary>
    internal void UpdateOutbreakEffects()
    {
        outbreakEffects.Active = Epidemy.Outbreak;
        porter.Play(Epidemy is { Outbreak: true, AreAllBoxesPacked: true } ? "HURRAY" : "STAND_IDLE");
        AreaMapController.Map?.GetBuilding<EpidemyHelicopter>()?.ShowChest(Epidemy.Outbreak);
        SetHelpSignVisible(visitingMode && Epidemy.Packages.Exists(static box => box.HasOpenRequest));
    }

    Button? helpSign;
    readonly Remarks remarks = new();

    void SetHelpSignVisible(bool isShown)
    {
        const float Size = 62, Height = 3.4f;
        if (isShown == helpSign is { IsDestroyed: false }) return;
        helpSign?.Destroy();
        helpSign = null;
        if (!isShown || UIController.Current is null) return;
        helpSign = CreateSignButton("Help mark", Theme.Orange, FriendsIcons.Parcel, new Vector3(0, Height, 0), Size);
        const int RequestTextCount = 6;
        remarks.SayRandomText(porter.Object, "HELP/PLEA_BOX_", RequestTextCount);
    }

    internal void SayThanks()
    {
        const int ThanksTextCount = 3;
        remarks.SayRandomText(porter.Object, "HELP/THANKS_BOX_", ThanksTextCount);
    }

    protected override void OnDestroyed()
    {
        remarks.Stop();
        helpSign?.Destroy();
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    /// <summary>Ignores clicks by visitors if the epidemic centre isn't open.</summary>
    public override void Clicked()
    {
        if (!visitingMode || IsOpened) OnClick();
    }

    static void NotifyClicked() => NotificationCenter.Instance.EpidemyClicked.Invoke(new BaseNotificationEventArgs());

    protected override void OnClickWaitingForRenew()
    {
        base.OnClickWaitingForRenew();
        NotifyClicked();
    }

    protected override void OnUnwrapped()
    {
        Epidemy.OnEpidemyUnwrap();
        NotificationCenter.Instance.EpidemyCenterBuilt.Invoke(new BaseNotificationEventArgs());
    }

    protected override void OnClickEnabled()
    {
        if (Epidemy.IsHelicopterInAction) return;
        if (visitingMode && !Epidemy.Packages.Exists(static box => box.HasOpenRequest))
        {
            BaseGameState.Display.ShowMessage(Toast.NoHelpNeeded);
            return;
        }
        BaseGameState.Display.Show(hub =>
        {
            if (Epidemy.Outbreak) hub.Popup<EpidemyOnPopUpController>().Open(Epidemy, NotifyClicked);
            else hub.Popup<EpidemyOffPopUpController>().Open(Epidemy);
        });
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public List<string> SaveEpidemyDataToString() => [.. WriteStateAndTime(), .. Epidemy.SaveToLines()];

    public void LoadEpidemyDataFromString(IReadOnlyList<string>? saveData, TimePassedObject timeSinceLastSave)
    {
        ReadStateAndTime(saveData, timeSinceLastSave);
        // If the first line is damaged, the third still says whether the building was open. This way, nobody has to pay for it twice.
        if (!IsOpened && saveData?.ElementAtOrDefault(2) == bool.TrueString) ExternalHouseState = EExternalHouseState.enabled;
        Epidemy.LoadFromLines(saveData, timeSinceLastSave);
        UpdateOutbreakEffects();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        Epidemy.CatchUp(timePassed);
    }
}
