using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Maternity;

/// <summary>
/// The pink villa on the hospital's grounds. Its renovation costs coins and tools. Afterwards, a tap on the villa takes the player to the ward.
/// The villa is saved as a list of its state, the number of seconds that the renovation has taken so far, and the tools for the renovation:
/// <code>["Renovating", "3600", "Special(1)#20!Special(2)#20"]</code>
/// </summary>
public sealed class MaternityWard() : ExternalRoom(ExternalRoomType.MaternityWard, LockedFeature.MaternityWard)
{
    readonly List<(MedicineRef Item, int Amount)> neededTools = [];

    protected override EconomySource SpeedUpSource => EconomySource.SpeedUpBuilding;
    protected override EconomySource UnwrapSource => EconomySource.BuildingBuilt;
    protected override float UnwrapSeconds => 0.667f;

    protected override IReadOnlyList<(MedicineRef Item, int Amount)> RequiredItems => neededTools;

    public override void Init()
    {
        base.Init();
        if (ExternalHouseState != EExternalHouseState.waitingForRenew || neededTools.Count > 0) return;
        foreach (var (text, amount) in BundleManager.GetItemsRequiredToUnlockMaternity())
            if (amount > 0 && ParseTool(text) is { } item) neededTools.Add((item, amount));
    }

    static MedicineRef? ParseTool(string text) => MedicineRef.Parse(text) is { } item && GameData.Current.Medicines.Find(item) is not null ? item : null;

    // Taps ----------------------------------------------------------------------------------------------------------------

    static bool WarnIfClosed()
    {
        if (BundleManager.IsMaternityWardFeatureEnabled()) return false;
        BaseGameState.Display.ShowMessage(Toast.MaternityIsClosed);
        return true;
    }

    static void NotifyTapped() => NotificationCenter.Instance.MaternityWardObjectClikedNotif.Invoke(new BaseNotificationEventArgs());

    protected override void OnClickWaitingForRenew()
    {
        if (WarnIfClosed()) return;
        base.OnClickWaitingForRenew();
        NotifyTapped();
    }

    protected override void RenovationStarted() => NotificationCenter.Instance.MaternityWardRenovateNotif.Invoke(new BaseNotificationEventArgs());
    protected override void OnRenovationEnded() => NotificationCenter.Instance.MaternityWardBuildEndNotif.Invoke(new BaseNotificationEventArgs());

    protected override void OnUnwrapped()
    {
        NotifyTapped();
        AllFeatures.Get<MaternityStatusController>().CheckForNews();
    }

    bool sourceFromButton;

    /// <summary>
    /// Does the same as a tap on the villa. Called when the player has tapped a button in a popup instead. The analytics distinguish between the
    /// two.
    /// </summary>
    public void OnClickFromButton()
    {
        sourceFromButton = true;
        Clicked();
        sourceFromButton = false;
    }

    protected override void OnClickEnabled()
    {
        if (WarnIfClosed()) return;
        NotifyTapped();
        VisitingController.Instance.RedirectToMaternityMap(sourceFromButton);
    }

    // The sign over the villa ---------------------------------------------------------------------------------------------

    static readonly Vector3 SignPosition = new(0, 3.4f, 0);
    const float SignSize = 56;

    Button? sign;

    /// <summary>Whether a sign over the villa shows that something in the ward is waiting for the player.</summary>
    public bool HasNews
    {
        get => sign is not null;
        set
        {
            if (value == HasNews) return;
            sign?.Destroy();
            sign = value ? CreateSignButton("Maternity sign", Theme.White, MaternityIcons.Cuddles, SignPosition, SignSize) : null;
        }
    }

    protected override void OnDestroyed() => sign?.Destroy();

    // The record ----------------------------------------------------------------------------------------------------------

    public List<string> SaveToList()
    {
        List<string> text = WriteStateAndTime();
        if (neededTools.Count > 0) text.Add(string.Join('!', neededTools.Select(static need => SaveText.Join('#', need.Item.ToString(), need.Amount))));
        return text;
    }

    /// <summary>Restores every part that can be read. An invalid number must not cost the player a building that they have paid for.</summary>
    public void LoadFromList(IReadOnlyList<string>? text, TimePassedObject timeAway)
    {
        neededTools.Clear();
        foreach (var part in (text?.ElementAtOrDefault(2) ?? "").Split('!', StringSplitOptions.RemoveEmptyEntries))
            if (part.Split('#') is [var name, var number, ..] && ParseTool(name) is { } item && SaveText.TryParse(number, out int amount) && amount > 0)
                neededTools.Add((item, amount));
            else Log.Warning($"{GetBuildingTag()}: there is no tool \"{part}\"; it is left out.");
        ReadStateAndTime(text, timeAway);
    }
}
