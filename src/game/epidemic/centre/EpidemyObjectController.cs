using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Epidemic;

/// <summary>The epidemic centre, a building from which boxes of medicines are flown to places in need.</summary>
public sealed class EpidemyObjectController() : ExternalRoom(ExternalRoomType.Epidemy, LockedFeature.Epidemy)
{
    /// <summary>Rings that spread from the siren during an outbreak.</summary>
    static readonly ParticleLook calls = new()
    {
        Shape = ParticleShape.Bubble, Rate = 1.2f, Life = 1.2f, Speed = 0.02f, Spread = 0, Reach = 0, Size = 0.34f, Growth = 3, Spin = default,
        Colours = [Palette.Coral.Faded(0.6f), Palette.Red.Faded(0.6f)], InFront = true,
    };

    static readonly ParticleLook hiccups = Effects.Bubbles with { Rate = 1.4f, Size = new(0.16f, 0.30f) };

    static readonly PersonLook porter = Wardrobe.Of(PersonGroup.Courier, 0, 0, 0, 0, 0);

    SceneObject work = null!;
    Person person = null!;

    public Epidemy Epidemy { get; private set; } = null!;

    public override int GetSpeedUpCost() => DiamondCostCalculator.GetCostForBuilding(GetTimeToEndRenovation(), roomInfo.RenovatingTimeSeconds);
    protected override EconomySource SpeedUpSource => EconomySource.SpeedUpBuilding;
    protected override EconomySource UnwrapSource => EconomySource.BuildingBuilt;

    protected override void OnCreated()
    {
        var station = Object.Find("Furniture")!;
        work = new SceneObject("Calls", station) { Active = false };
        new SceneObject("Siren", work) { Position = new Vector3(2.28f, 3.7f, 0.25f) }.Add(new Particles(calls));
        new SceneObject("Hiccups", work) { Position = new Vector3(-1.6f, 3.9f, 0.6f) }.Add(new Particles(hiccups));
        person = new SceneObject("Porter", station) { Position = new Vector3(0.1f, 0.1f, -2.5f) }.Add(new Person { Look = porter });
        person.Play("STAND_IDLE");
        person.FaceScreen(1, 1);
        Epidemy = Object.Add(new Epidemy { House = this });
    }

    /// <summary>Updates everything on the map that shows the state of the outbreak, such as the siren and the chest.</summary>
    internal void ShowWork()
    {
        work.Active = Epidemy.Outbreak;
        person.Play(Epidemy is { Outbreak: true, IsComplete: true } ? "HURRAY" : "STAND_IDLE");
        AreaMapController.Map?.Building<EpidemyHelicopter>()?.ShowChest(Epidemy.Outbreak);
        ShowHelpMark(visitingMode && Epidemy.Packages.Exists(static box => box.IsAskedFor));
    }

    Button? helpMark;
    readonly Remarks remarks = new();

    /// <summary>Shows or hides the icon that asks visitors for help.</summary>
    void ShowHelpMark(bool isShown)
    {
        const float Size = 62, Height = 3.4f;
        if (isShown == helpMark is { IsDestroyed: false }) return;
        helpMark?.Destroy();
        helpMark = null;
        if (!isShown || UIController.Current is null) return;
        helpMark = PutUpSign("Help mark", Theme.Orange, FriendsIcons.Parcel, new Vector3(0, Height, 0), Size);
        const int Pleas = 6;
        remarks.Say(person.Object, "HELP/PLEA_BOX_", Pleas);
    }

    internal void Thank()
    {
        const int Thanks = 3;
        remarks.Say(person.Object, "HELP/THANKS_BOX_", Thanks);
    }

    protected override void OnDestroyed()
    {
        remarks.Stop();
        helpMark?.Destroy();
    }

    // Taps ----------------------------------------------------------------------------------------------------------------

    /// <summary>Ignores clicks by visitors if the epidemic centre isn't open.</summary>
    public override void Clicked()
    {
        if (!visitingMode || IsOpened) OnClick();
    }

    static void TellOfTap() => NotificationCenter.Instance.EpidemyClicked.Invoke(new BaseNotificationEventArgs());

    protected override void OnClickWaitingForRenew()
    {
        base.OnClickWaitingForRenew();
        TellOfTap();
    }

    protected override void Unwrapped()
    {
        Epidemy.OnEpidemyUnwrap();
        NotificationCenter.Instance.EpidemyCenterBuilt.Invoke(new BaseNotificationEventArgs());
    }

    protected override void OnClickEnabled()
    {
        if (Epidemy.IsHelicopterInAction) return;
        if (visitingMode && !Epidemy.Packages.Exists(static box => box.IsAskedFor))
        {
            BaseGameState.Display.Say(Toast.NoHelpNeeded);
            return;
        }
        BaseGameState.Display.Show(hub =>
        {
            if (Epidemy.Outbreak) hub.Popup<EpidemyOnPopUpController>().Open(Epidemy, TellOfTap);
            else hub.Popup<EpidemyOffPopUpController>().Open(Epidemy);
        });
    }

    // The record ----------------------------------------------------------------------------------------------------------

    public List<string> SaveEpidemyDataToString() => [.. SaveToLines(), .. Epidemy.SaveToLines()];

    public void LoadEpidemyDataFromString(IReadOnlyList<string>? saveData, TimePassedObject timeSinceLastSave)
    {
        LoadFromLines(saveData, timeSinceLastSave);
        // If the first two lines are damaged, the third still says whether the building was open. This way, nobody has to pay for it twice.
        if (!IsOpened && saveData?.ElementAtOrDefault(2) == bool.TrueString) ExternalHouseState = EExternalHouseState.enabled;
        Epidemy.LoadFromLines(saveData, timeSinceLastSave);
        ShowWork();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        base.EmulateTime(timePassed);
        Epidemy.CatchUp(timePassed);
    }
}
