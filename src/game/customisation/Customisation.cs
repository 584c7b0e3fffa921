using System.Numerics;

namespace Wendmoor.Customising;

/// <summary>What players can customise about their hospital: its name, the sign that shows it, a flag, and the colours of the floors.</summary>
public sealed class Customisation : Feature
{
    sealed record PaintCans(CanInfo[] paintCans);

    static IEnumerable<CanInfo> Cans => GameData.Current.ObjectInfos.DrawerItems.OfType<CanInfo>();

    /// <summary>During a visit, the name of the visited hospital; otherwise null.</summary>
    string? visitedName;

    public HospitalCustomizationSaveData Data { get; private set; } = new();

    public HospitalNameSign? Sign { get; set; }

    public override IEnumerable<ShopRoomInfo> DrawerItems => Content.Read<PaintCans>("economy/paint-cans.json").paintCans;
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(HospitalNameSign), () => new HospitalNameSign(this))];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("sign", static hub => hub.Popup<HospitalSignPopupController>().Open(tabID: 1)),
        ("flag", static hub => hub.Popup<HospitalSignPopupController>().Open(tabID: 2)),
        ("name", static hub => hub.Popup<HospitalSignPopupController>().Open(tabID: 0)),
    ];

    public override void EnterScene(SceneObject scene) => BaseGameState.OnLevelUp += PutUpNewSign;
    public override void LeaveScene() => BaseGameState.OnLevelUp -= PutUpNewSign;

    // The record ----------------------------------------------------------------------------------------------------------

    // The floor colours of a new hospital, in the order in which they are saved.
    static IEnumerable<CanInfo> InitialColours => Cans.Where(static can => can.firstIn is not null).OrderByDescending(static can => can.firstIn);

    public static HospitalCustomizationSaveData ReadData(string? text) =>
        HospitalCustomizationSaveData.Read(text, [.. InitialColours.Select(static can => (can.firstIn!.Value, can.Tag, can.Color))]);

    public override Scenes Scenes => Scenes.All;
    public override bool IsSeenByVisitors => true;

    /// <summary>Whether the player is in the maternity ward. The ward's floor has its own colour, and the player buys colours for it separately.</summary>
    bool isInMaternityWard;

    static (HospitalArea, string, Vector4)[] InitialMaternityColours =>
        [.. InitialColours.Where(static can => can.firstIn == HospitalArea.Clinic)
        .Select(static can => (HospitalArea.MaternityWardClinic, can.Tag, can.Color))];

    public override void SetUpSite(AreaMapController map, Save? save)
    {
        isInMaternityWard = map.ToLocalArea(HospitalArea.Clinic) != HospitalArea.Clinic;
        visitedName = map.VisitingMode ? save?.HospitalName ?? HospitalNames.Default : null;
        if (isInMaternityWard)
        {
            Data = HospitalCustomizationSaveData.Read(save?.MaternityCustomization, InitialMaternityColours);
            map.PaintFloor(HospitalArea.MaternityWardClinic, Data.GetCurrentFloorColorName(HospitalArea.MaternityWardClinic));
            return;
        }
        Data = ReadData(save?.HospitalCustomizations);
        HasUnseenSigns = save?.ShowSignIndicator == true;
        foreach (var can in InitialColours)
            if (can.firstIn is { } area) map.PaintFloor(area, Data.GetCurrentFloorColorName(area));
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        isInMaternityWard ? [(RecordPart.Customisation, save => save.MaternityCustomization = Data.SaveToString())] :
    [
        (RecordPart.Customisation, save => save.HospitalCustomizations = Data.SaveToString()),
        (RecordPart.SignIndicator, save => save.ShowSignIndicator = HasUnseenSigns),
    ];

    // The name ------------------------------------------------------------------------------------------------------------

    /// <summary>The name that the sign shows.</summary>
    public string Name => HospitalNames.GetDisplayName(visitedName ?? BaseGameState.Current?.HospitalName);

    public void RenameHospital(string name)
    {
        var player = GameState.Get();
        // An unchanged name is kept as it is, because older names may contain characters that are no longer allowed.
        var cleanName = name == player.HospitalName ? name : HospitalNames.CleanTypedName(name).Trim();
        player.HospitalName = cleanName.Length > 0 ? cleanName : HospitalNames.Default;
        AnalyticsGeneralParameters.hospitalName = player.HospitalName;
        NotificationCenter.Instance.NamedHospital.Invoke(new HospitalNamedEventArgs(player.HospitalName!));
        ShowAndSave();
    }

    // Sign and flag -------------------------------------------------------------------------------------------------------

    /// <summary>Whether the player has unlocked the choice of signs and flags but hasn't looked at it yet.</summary>
    public bool HasUnseenSigns
    {
        get;
        private set
        {
            field = value;
            if (Sign is { } sign) sign.HasBadge = value;
        }
    }

    public void MarkSignsSeen() => HasUnseenSigns = false;

    public bool IsOwned(IAdornment adornment) => (adornment is HospitalSignInfo ? Data.ownedSigns : Data.ownedFlags).Contains(adornment.Name);

    /// <summary>Whether a sign or flag can be put up without paying for it.</summary>
    public bool IsUnlocked(IAdornment adornment) =>
        IsOwned(adornment) || !adornment.IsPremium && Game.Instance.gameState().GetHospitalLevel() >= adornment.unlockLevel;

    public IAdornment CurrentSign => GameData.Current.SignsAndFlags.GetSignInfo(Data.currentSignName) ?? GameData.Current.SignsAndFlags.signs[0];

    public IAdornment CurrentFlag =>
        Array.Find(GameData.Current.SignsAndFlags.flags, flag => flag.flagName == Data.currentFlagName) ?? GameData.Current.SignsAndFlags.flags[0];

    /// <summary>Puts up a sign or flag if <see cref="IsUnlocked"/> allows it.</summary>
    /// <returns>Whether the sign or flag has changed.</returns>
    public bool DisplaySignOrFlag(IAdornment adornment)
    {
        if (!IsUnlocked(adornment) || adornment == CurrentSign || adornment == CurrentFlag) return false;
        if (adornment is HospitalSignInfo) Data.currentSignName = adornment.Name; else Data.currentFlagName = adornment.Name;
        ShowAndSave();
        return true;
    }

    /// <summary>Creates an offer to buy a sign or flag for diamonds. The sign or flag is put up as soon as it has been bought.</summary>
    public DiamondOffer CreateOffer(IAdornment adornment, Action onBought) =>
        new(adornment.cost, adornment is HospitalSignInfo ? EconomySource.GetPremiumSign : EconomySource.GetPremiumFlag)
        {
            Item = adornment,
            IsValid = () => adornment.IsPremium && !IsOwned(adornment),
            Deliver = () =>
            {
                (adornment is HospitalSignInfo ? Data.ownedSigns : Data.ownedFlags).Add(adornment.Name);
                DisplaySignOrFlag(adornment);
                Game.Instance.gameState().Give(new Gift(ResourceType.Exp, adornment.exp, Delay: 0.5f, MapPosition: Sign?.Object.WorldPosition ?? Vector3.Zero),
                    adornment is HospitalSignInfo ? EconomySource.GetPremiumSign : EconomySource.GetPremiumFlag);
                onBought();
            },
        };

    /// <summary>Called when the player reaches a new level. A sign that was bought isn't replaced.</summary>
    void PutUpNewSign()
    {
        if (VisitingController.Visiting || isInMaternityWard) return;
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (level == SignsAndFlags.GalleryLevel) HasUnseenSigns = true;
        if (!CurrentSign.IsPremium && Array.Find(GameData.Current.SignsAndFlags.signs, sign => sign.unlockLevel == level && !sign.IsPremium) is { } newSign)
            DisplaySignOrFlag(newSign);
    }

    void ShowAndSave()
    {
        Sign?.UpdateAppearance();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
    }

    // Floors --------------------------------------------------------------------------------------------------------------

    public int BoughtColourCount => Math.Max(0, Data.ownedFloorColors.Count - (isInMaternityWard ? InitialMaternityColours.Length : InitialColours.Count()));

    public void PaintFloor(AreaMapController map, HospitalArea area, CanInfo can, Vector2i from)
    {
        Data.SetFloorColour(area, can.Tag, can.Color);
        if (!Data.ownedFloorColors.Contains(can.Tag)) Data.ownedFloorColors.Add(can.Tag);
        map.PaintFloor(area, can.Tag, from);
        AnalyticsController.instance.ReportFloorColored(can.Tag, area);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
    }
}
