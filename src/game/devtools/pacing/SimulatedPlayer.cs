using Wendmoor.Bubbles;
using Wendmoor.Clinics;
using Wendmoor.Lab;
using Wendmoor.Platform.Plays;
using Wendmoor.Wards;

namespace Wendmoor.DevTools.Pacing;

/// <summary>
/// A simulated player who plays the real game like a beginner, looks at everything several times a minute, and does whatever can be done. If you
/// add something for players to do, add it here, too, so that the progress in a month of play can still be measured.
/// </summary>
public sealed partial class SimulatedPlayer
{
    const int SecondsBetweenRounds = 15, MaxElixirStock = 12, MinFreeTankSpace = 3, MaxCopiesOfDecoration = 4, ReservedForBeds = 2;

    static GameState Player => GameState.Get();
    static HospitalAreasMapController Map => HospitalAreasMapController.HospitalMap!;
    static IEnumerable<RotatableObject> PlacedObjects => Map.AllObjects;

    public static void AddCommands(PlayVocabulary plays)
    {
        plays.AddCommand("first-hour", static _ => PlayFirstHour());
        NeighbourBuilder.AddCommand(plays);
        plays.AddCommand("days", static line => PlayDays(line.ReadInt("a number of days")));
    }

    /// <summary>
    /// Plays until the hospital has reached a certain level. Fails if that takes too long, or if the player gains no experience for several
    /// minutes.
    /// </summary>
    static IEnumerable<int> PlayFirstHour()
    {
        const int TargetLevel = 5, MaxMinutes = 55, MaxIdleSeconds = 5 * 60;
        var startTime = Now;
        var lastProgressTime = Now;
        var lastProgress = (Player.hospitalLevel, Player.GetExperienceAmount());
        while (Player.hospitalLevel < TargetLevel)
        {
            PlayRound();
            yield return SecondsBetweenRounds * 30;
            var progress = (Player.hospitalLevel, Player.GetExperienceAmount());
            if (progress != lastProgress)
            {
                lastProgressTime = Now;
                lastProgress = progress;
            }
            var minutesPlayed = (Now - startTime) / 60;
            if (Now - lastProgressTime > MaxIdleSeconds) throw new PlayFailure($"{minutesPlayed:0} minutes after the start the player has waited 5 minutes for something to happen");
            if (minutesPlayed > MaxMinutes) throw new PlayFailure($"after {MaxMinutes} minutes the player has only reached level {Player.hospitalLevel}");
        }
        Log.Info($"Level {TargetLevel} after {(Now - startTime) / 60:0} minutes");
    }

    static double Now => Engine.Current.Clock.Time;

    /// <summary>Plays two five-minute sessions a day. After each day, prints its results, including what would have counted towards daily tasks.</summary>
    static IEnumerable<int> PlayDays(int days)
    {
        const int SessionSeconds = 5 * 60, AwaySeconds = 12 * 3600 - SessionSeconds;
        var plays = PlayVocabulary.Current;
        // The patients of each doctor are counted separately, because a daily task can ask for the patients of a certain doctor.
        var progressCounts = new SortedDictionary<string, int>(StringComparer.Ordinal);
        plays.AddPrintCommand("deeds", _ => [$"    {string.Join(", ", progressCounts.Select(static deed => $"{deed.Key} {deed.Value}"))}"]);
        void CountProgress(DailyQuestProgressEventArgs progress)
        {
            var task = progress.roomTag.Length > 0 ? progress.roomTag : progress.taskType.ToString();
            progressCounts[task] = progressCounts.GetValueOrDefault(task) + progress.amount;
        }
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += CountProgress;
        for (var session = 0; session < 2 * days; session++)
        {
            for (var second = 0; second < SessionSeconds; second += SecondsBetweenRounds)
            {
                PlayRound();
                yield return SecondsBetweenRounds * 30;
            }
            if (session % 2 == 1)
            {
                foreach (var pause in plays.Execute(new PlayLine("print day"))) yield return pause;
                foreach (var pause in plays.Execute(new PlayLine("print deeds"))) yield return pause;
                progressCounts.Clear();
            }
            foreach (var pause in plays.Execute(new PlayLine($"away {AwaySeconds}"))) yield return pause;
        }
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification -= CountProgress;
    }

    /// <summary>Closes a popup. Presents and the bubble game are closed directly, because the back key doesn't always close them.</summary>
    internal static void ClosePopup(UIElement popup)
    {
        if (popup is UnboxingPoUpController or BubbleBoyEntryOverlayUI) popup.Exit();
        else if (popup is WelcomePopupController { MainButton: { CanInteract: true } ok }) ok.Click();
        else popup.OnBackKey();
    }

    /// <summary>Looks at everything in the hospital once, and does whatever is worth doing now.</summary>
    internal static void PlayRound()
    {
        if (UIController.Current is { } hub)
            foreach (var popup in hub.ActivePopUps.ToArray()) ClosePopup(popup);
        if (!Map.reception.IsOpened) Map.reception.Clicked();
        foreach (var placedObject in PlacedObjects.ToArray())
        {
            if (!placedObject.IsAlive()) continue;
            if (placedObject.state == RotatableObject.State.waitingForUser) placedObject.OnClickWaitForUser();
            else if (placedObject is CoverController cover) cover.OnClickWorking();
            else if (placedObject is DoctorRoom { state: RotatableObject.State.working } room) ServeDoctor(room);
        }
        PursueGoals();
        OpenBoxes();
        PopBubble();
        TreatBedPatients();
        BrewElixirs();
        TendGarden();
        PackBoxes();
        PlayTownEvent();
        SellSurplus();
        BuildRooms();
        RenovatePlayground();
        if (!isSavingCoins.Value[0])
        {
            BuildWard();
            Decorate();
        }
        UIController.Current?.CloseActiveHover();
    }

    /// <summary>
    /// Does whatever the tutorial has already explained. Returns whether it makes sense to wait, for example because a patient is being treated.
    /// </summary>
    public static bool PlayLearnedActions(bool knowsTables, bool knowsWard, bool knowsBuilding, bool isLedToWard)
    {
        foreach (var popup in UIController.get.ActivePopUps.ToArray()) ClosePopup(popup);
        if (UIController.get.isAnyPopupActive() || Map.DraggedObject is not null) return true;
        foreach (var placedObject in PlacedObjects.ToArray())
        {
            if (!placedObject.IsAlive()) continue;
            if (placedObject.state == RotatableObject.State.waitingForUser) placedObject.OnClickWaitForUser();
            else if (placedObject is DoctorRoom { state: RotatableObject.State.working } room) ServeDoctor(room);
        }
        if (knowsWard) TreatBedPatients();
        if (knowsTables) BrewElixirs();
        if (knowsBuilding) BuildRooms();
        if (isLedToWard) BuildWard();
        UIController.get.CloseActiveHover();
        return PlacedObjects.Any(static placedObject =>
            placedObject is DoctorRoom { currentPatient: not null } or ProbeTable { tableState: not TableState.empty }
            || placedObject.state == RotatableObject.State.building);
    }

    static void ServeDoctor(DoctorRoom room)
    {
        if (room.Collectables.Count > 0) room.OnClickWorking();
        while (room.cureAmount < room.QueueSize
            && GetSpareAmount(room.Kind.cure) > Math.Min(neededIngredients.Value.GetValueOrDefault(room.Kind.cure), ReservedForBeds))
            room.AddCure();
    }

    static void BrewElixirs()
    {
        var tables = PlacedObjects.OfType<ProbeTable>().ToList();
        foreach (var table in tables.Where(static table => table.IsReadyToCollect() && Player.CanAddAmountForTankStorage(1))) table.Collect(table.position);
        var neededElixirs = PlacedObjects.OfType<DoctorRoom>().Select(static room => room.Kind.cure)
            .DefaultIfEmpty(new MedicineRef(MedicineType.BaseElixir, 1)).Union(neededIngredients.Value.Keys).ToList();
        // The amount is limited, because a tank full of elixirs that nobody needs would stop all production.
        var maxAmount = Math.Min(MaxElixirStock, Math.Max(Player.maximimElixirTankAmount / neededElixirs.Count, 3));
        foreach (var table in tables.Where(static table => table.ReadyToFill()))
        {
            int GetExpectedAmount(MedicineRef elixir) => Player.GetCureCount(elixir) + tables.Count(other => elixir.Equals(other.producedElixir));
            var urgentElixir = elixirsForBoxes.Value.FirstOrDefault(neededElixir => GetExpectedAmount(neededElixir.Key) < neededElixir.Value).Key;
            var nextElixir = urgentElixir ?? neededElixirs.Where(static elixir => elixir.Entry is BaseElixirInfo).MinBy(GetExpectedAmount);
            if (nextElixir?.Entry is not BaseElixirInfo entry || urgentElixir is null && GetExpectedAmount(nextElixir) >= maxAmount
                || !Player.CanAddAmountForTankStorage(MinFreeTankSpace)) return;
            if (Player.CheckPanaceaAmount() < entry.PanaceaAmount && !EnlargeCollector()) return;
            table.Fill(table.position, nextElixir);
        }
    }

    /// <summary>
    /// Enlarges the panacea collector if the player can easily afford it. This also fills it with panacea, which is needed for making elixirs.
    /// </summary>
    static bool EnlargeCollector()
    {
        if (PlacedObjects.OfType<PanaceaCollector>().FirstOrDefault() is not { } collector || !PanaceaPopUp.CanUpgrade(collector)
            || collector.UpgradePrice * 1.5f > Player.GetCoinAmount())
            return false;
        collector.BuyUpgrade();
        return true;
    }

    static void BuildRooms()
    {
        foreach (var type in Map.rotationsIDs.Where(static type => type.infos is DoctorRoomInfo)
            .OrderBy(static type => ((ShopRoomInfo)type.infos).unlockLVL).ToArray())
        {
            var room = (DoctorRoomInfo)type.infos;
            if (room.unlockLVL > Player.hospitalLevel || room.cost > Player.GetCoinAmount() || Map.FindRotatableObjectExist(room.Tag)) continue;
            // If the doctor uses a mixed elixir, the machine that mixes it is built first.
            if (room.cure.Entry is BaseElixirInfo || Map.FindRotatableObjectExist(MedicineProductionMachine.ElixirMixer)) TryBuild(type);
            else EnsureStock(room.cure.Entry, amount: 1);
        }
        if (Map.GetPrefabInfo(ProbeTable.ObjectTag) is { infos: ShopRoomInfo table } tables && table.unlockLVL <= Player.hospitalLevel
            && PlacedObjects.Count(static placedObject => placedObject is ProbeTable) < table.GetMaxAmountOnLvl(Player.hospitalLevel)
            && table.cost * 2 <= Player.GetCoinAmount())
            TryBuild(tables);
    }

    /// <summary>Tries to build another ward if the hospital's level allows it and the player has enough coins for two.</summary>
    static void BuildWard()
    {
        if (Map.GetPrefabInfo("2xBedsRoom") is { infos: HospitalRoomInfo ward } type && ward.unlockLVL <= Player.hospitalLevel
            && Map.GetRotatableObjectCounter(ward.Tag) is var owned && owned < ward.GetMaxAmountOnLvl(Player.hospitalLevel)
            && ward.GetPriceInCoins(owned) * 2 <= Player.GetCoinAmount()) TryBuild(type);
    }

    /// <summary>Renovates the playground, because children bring the energy for examinations.</summary>
    static void RenovatePlayground() => Renovate(Map.GetBuilding<Kids.Playground>());

    internal static void Renovate(ExternalRoom? house)
    {
        if (house is null) return;
        if (house.ExternalHouseState == EExternalHouseState.waitingForRenew && house.roomInfo.RenovationCost <= Player.GetCoinAmount()) house.confirmRenew();
        else if (house.ExternalHouseState == EExternalHouseState.waitingForUser) house.Clicked();
    }

    /// <summary>Buys the most expensive decoration for the patio that the player can easily afford.</summary>
    static void Decorate()
    {
        if (BuildingStyle.Current.Random is not null) return;
        const int ReservedCoins = 150;
        var mostExpensive =
            Map.rotationsIDs.Where(static type => type.infos is DecorationInfo { cost: > 0 } decoration && decoration.unlockLVL <= Player.hospitalLevel
            && decoration.Area == HospitalArea.Patio
            && new Drawer.BuildOffer(decoration, Player.hospitalLevel).GetItemCost() <= (Player.GetCoinAmount() - ReservedCoins) * 0.5f)
                .MaxBy(static type => ((DecorationInfo)type.infos).cost);
        if (mostExpensive is not null) TryBuild(mostExpensive);
    }

    /// <summary>Buys a decoration that is either a favourite or one that the hospital doesn't have yet, and puts it in a random place.</summary>
    internal static void Decorate(BuildingStyle style)
    {
        var availableTypes = Map.rotationsIDs.Where(static type => type.infos is DecorationInfo decoration
            && decoration.unlockLVL <= Player.hospitalLevel && decoration.ComingSoonTextKey is null).ToList();
        var favourites = availableTypes.FindAll(type => style.loves.Contains(((DecorationInfo)type.infos).Tag)
            && Map.GetRotatableObjectCounter(((DecorationInfo)type.infos).Tag) < MaxCopiesOfDecoration);
        var newDecorations = availableTypes.FindAll(static type => !Map.FindRotatableObjectExist(((DecorationInfo)type.infos).Tag));
        var candidates = favourites.Count > 0 && (newDecorations.Count == 0 || style.Random!.NextBool(0.5f)) ? favourites : newDecorations;
        if (candidates.Count > 0) TryBuild(style.Random!.Pick(candidates));
    }

    static bool TryBuild(Rotations type)
    {
        var style = BuildingStyle.Current;
        if (style.isFinished) return false;
        foreach (var rotation in style.GetDirections(type.infos))
            foreach (var (x, y) in style.GetTilesToTry([.. Map.GetArea(type.infos.Area)!.avaiableAreas], type.infos))
            {
                if (!Map.CanAddObject(x, y, type[rotation], type.infos)) continue;
                var placedObject = RotatableObject.GenerateRotatableObject(x, y, type, rotation);
                if (!placedObject.ProperlySet)
                {
                    placedObject.IsoDestroy();
                    continue;
                }
                placedObject.Controller.shouldDisappear = false;
                placedObject.Controller.TryToBuy(afterMissingResources: false);
                if (placedObject.IsAlive()) placedObject.SetAnchored(true);
                style.CountBuilding(type.infos);
                return true;
            }
        if (type.infos is not DecorationInfo) BuyLand(type.infos.Area);
        return false;
    }

    static void BuyLand(HospitalArea kind)
    {
        if (Map.RequiredLevelTooLow() || BuildingStyle.Current.ChooseLand(Map.GetArea(kind)!.areasToBuy.FindAll(static land => land.CanBuy())) is not { } plot
            || Map.GetLandPrice(plot) is var price && price > Player.GetCoinAmount()) return;
        Player.RemoveCoins(price, EconomySource.ExpandHospital);
        Map.GrantLand(kind, [plot.GetID()]);
    }
}
