using System.Numerics;

namespace Wendmoor.Customising;

/// <summary>What players can customise about their hospital: its name, the sign that shows it, a flag, and the colours of the floors.</summary>
public sealed class Customisation : Feature
{
    sealed record PaintCans(CanInfo[] paintCans);

    static IEnumerable<CanInfo> Cans => GameData.Current.Shop.DrawerItems.OfType<CanInfo>();

    /// <summary>During a visit, the name of the visited hospital; otherwise null.</summary>
    string? visited;

    public HospitalCustomizationSaveData Data { get; private set; } = new();

    public HospitalNameSign? Sign { get; set; }

    public override IEnumerable<ShopRoomInfo> ForSale => Content.Read<PaintCans>("economy/paint-cans.json").paintCans;
    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(HospitalNameSign), () => new HospitalNameSign(this))];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("sign", static hub => hub.Popup<HospitalSignPopupController>().Open(1)),
        ("flag", static hub => hub.Popup<HospitalSignPopupController>().Open(2)),
        ("name", static hub => hub.Popup<HospitalSignPopupController>().Open(0)),
    ];

    public override void Enter(SceneObject scene) => BaseGameState.OnLevelUp += PutUpNewSign;
    public override void Leave() => BaseGameState.OnLevelUp -= PutUpNewSign;

    // The record ----------------------------------------------------------------------------------------------------------

    // The floor colours of a new hospital, in the order in which they are saved.
    static IEnumerable<CanInfo> FirstColours => Cans.Where(static can => can.firstIn is not null).OrderByDescending(static can => can.firstIn);

    public static HospitalCustomizationSaveData ReadData(string? text) =>
        HospitalCustomizationSaveData.Read(text, [.. FirstColours.Select(static can => (can.firstIn!.Value, can.Tag, can.Color))]);

    public override Scenes Scenes => Scenes.All;
    public override bool IsSeenByVisitors => true;

    /// <summary>Whether the player is in the maternity ward. The ward's floor has its own colour, and the player buys colours for it separately.</summary>
    bool isInWard;

    static (HospitalArea, string, Vector4)[] WardsColours =>
        [.. FirstColours.Where(static can => can.firstIn == HospitalArea.Clinic).Select(static can => (HospitalArea.MaternityWardClinic, can.Tag, can.Color))];

    public override void Settle(AreaMapController map, Save? save)
    {
        isInWard = map.Own(HospitalArea.Clinic) != HospitalArea.Clinic;
        visited = map.VisitingMode ? save?.HospitalName ?? HospitalNames.First : null;
        if (isInWard)
        {
            Data = HospitalCustomizationSaveData.Read(save?.MaternityCustomization, WardsColours);
            map.PaintFloor(HospitalArea.MaternityWardClinic, Data.GetCurrentFloorColorName(HospitalArea.MaternityWardClinic));
            return;
        }
        Data = ReadData(save?.HospitalCustomizations);
        IsSignNew = save?.ShowSignIndicator == true;
        foreach (var can in FirstColours)
            if (can.firstIn is { } area) map.PaintFloor(area, Data.GetCurrentFloorColorName(area));
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        isInWard ? [(RecordPart.Customisation, save => save.MaternityCustomization = Data.SaveToString())] :
    [
        (RecordPart.Customisation, save => save.HospitalCustomizations = Data.SaveToString()),
        (RecordPart.SignIndicator, save => save.ShowSignIndicator = IsSignNew),
    ];

    // The name ------------------------------------------------------------------------------------------------------------

    /// <summary>The name that the sign shows.</summary>
    public string Name => HospitalNames.Shown(visited ?? BaseGameState.Running?.HospitalName);

    public void Rename(string name)
    {
        var player = GameState.Get();
        // An unchanged name is kept as it is, because older names may contain characters that are no longer allowed.
        var clean = name == player.HospitalName ? name : HospitalNames.Clean(name).Trim();
        player.HospitalName = clean.Length > 0 ? clean : HospitalNames.First;
        AnalyticsGeneralParameters.hospitalName = player.HospitalName;
        NotificationCenter.Instance.NamedHospital.Invoke(new HospitalNamedEventArgs(player.HospitalName!));
        Changed();
    }

    // Sign and flag -------------------------------------------------------------------------------------------------------

    /// <summary>Whether the player has unlocked the choice of signs and flags but hasn't looked at it yet.</summary>
    public bool IsSignNew
    {
        get;
        private set
        {
            field = value;
            if (Sign is { } sign) sign.IsNew = value;
        }
    }

    public void SeeSigns() => IsSignNew = false;

    public bool IsOwned(IAdornment what) => (what is HospitalSignInfo ? Data.ownedSigns : Data.ownedFlags).Contains(what.Name);

    /// <summary>Whether a sign or flag can be put up without paying for it.</summary>
    public bool IsFree(IAdornment what) => IsOwned(what) || !what.IsPremium && Game.Instance.gameState().GetHospitalLevel() >= what.unlockLevel;

    public IAdornment CurrentSign => GameData.Current.SignsAndFlags.GetSignInfo(Data.currentSignName) ?? GameData.Current.SignsAndFlags.signs[0];

    public IAdornment CurrentFlag =>
        Array.Find(GameData.Current.SignsAndFlags.flags, flag => flag.flagName == Data.currentFlagName) ?? GameData.Current.SignsAndFlags.flags[0];

    /// <summary>Puts up a sign or flag that is free or already owned.</summary>
    /// <returns>Whether the sign or flag has changed.</returns>
    public bool PutUp(IAdornment what)
    {
        if (!IsFree(what) || what == CurrentSign || what == CurrentFlag) return false;
        if (what is HospitalSignInfo) Data.currentSignName = what.Name; else Data.currentFlagName = what.Name;
        Changed();
        return true;
    }

    /// <summary>Creates an offer to buy a sign or flag for diamonds. The sign or flag is put up as soon as it has been bought.</summary>
    public DiamondOffer Offer(IAdornment what, Action bought) =>
        new(what.cost, what is HospitalSignInfo ? EconomySource.GetPremiumSign : EconomySource.GetPremiumFlag)
        {
            What = what,
            Stands = () => what.IsPremium && !IsOwned(what),
            Deliver = () =>
            {
                (what is HospitalSignInfo ? Data.ownedSigns : Data.ownedFlags).Add(what.Name);
                PutUp(what);
                Game.Instance.gameState().Give(new Gift(ResourceType.Exp, what.exp, Delay: 0.5f, From: Sign?.Object.WorldPosition ?? Vector3.Zero),
                    what is HospitalSignInfo ? EconomySource.GetPremiumSign : EconomySource.GetPremiumFlag);
                bought();
            },
        };

    /// <summary>Called when the player reaches a new level. If this unlocks a free sign, it is put up, unless the current sign was bought.</summary>
    void PutUpNewSign()
    {
        if (VisitingController.Visiting || isInWard) return;
        var level = Game.Instance.gameState().GetHospitalLevel();
        if (level == SignsAndFlags.GalleryLevel) IsSignNew = true;
        if (!CurrentSign.IsPremium && Array.Find(GameData.Current.SignsAndFlags.signs, sign => sign.unlockLevel == level && !sign.IsPremium) is { } earned)
            PutUp(earned);
    }

    void Changed()
    {
        Sign?.Show();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
    }

    // Floors --------------------------------------------------------------------------------------------------------------

    public int BoughtColours => Math.Max(0, Data.ownedFloorColors.Count - (isInWard ? WardsColours.Length : FirstColours.Count()));

    public void PaintFloor(AreaMapController map, HospitalArea area, CanInfo can, Vector2i from)
    {
        Data.Paint(area, can.Tag, can.Color);
        if (!Data.ownedFloorColors.Contains(can.Tag)) Data.ownedFloorColors.Add(can.Tag);
        map.PaintFloor(area, can.Tag, from);
        AnalyticsController.instance.ReportFloorColored(can.Tag, area);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BuildingPurchased);
    }
}
