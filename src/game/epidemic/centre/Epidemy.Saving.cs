namespace Wendmoor.Epidemic;

// The centre is saved as lines such as "Enabled", "43200", "True", "True", "51234.5", "12!40!7!23", "2" and "12!0!3!57!60!False!True!!False". The
// first two are the state of the building and how many seconds its renovation has taken. The next three say whether the building is open, whether
// there is an outbreak, and how many seconds are left until it ends or the next one begins. If the building is open, the next line contains the
// indexes of three medicines and the player's level when they were chosen. During an outbreak, another line says how many more times the player
// can ask friends for help, and each box has a line of its own.
public sealed partial class Epidemy
{
    const int OpenedLine = 2, OutbreakLine = 3, TimeLine = 4, MedicinesLine = 5, HelpsLine = 6, FirstPackageLine = 7;

    internal List<string> SaveToLines()
    {
        var isOpened = Building is { IsOpened: true };
        List<string> lines = [isOpened.ToString(), Outbreak.ToString(), SaveText.Join(' ', Math.Round(Outbreak ? TimeTillEpidemyEnd : TimeTillOutbreak, 2))];
        if (!isOpened) return lines;
        lines.Add(SaveText.Join('!', [.. SelectedMedicinesIndexes.Cast<object>(), LevelWhileGeneratingMedicines]));
        if (Outbreak) lines.AddRange([SaveText.Join(' ', HelpsCounter), .. Packages.Select(static box => box.SaveToString())]);
        return lines;
    }

    /// <summary>
    /// If the building is open, restores the saved outbreak or waiting time. If this can't be read, a new waiting time begins. Boxes that can't
    /// be read are left out.
    /// </summary>
    internal void LoadFromLines(IReadOnlyList<string>? lines, TimePassedObject timePassed)
    {
        Packages.Clear();
        Outbreak = false;
        if (Building is not { IsOpened: true })
        {
            phaseTimer.Stop();
            return;
        }
        string? GetLine(int number) => lines?.ElementAtOrDefault(number);
        var isRead = bool.TryParse(GetLine(OutbreakLine), out var wasOutbreak);
        if (!isRead | !WorkTimer.TryParse(GetLine(TimeLine), out var secondsLeft) | !TryReadMedicines(GetLine(MedicinesLine)))
        {
            Log.Warning("The saved outbreak of the epidemic centre can't be read; the wait for the next one begins.");
            GenerateComingMedicines();
            StartPhaseTimer(EpidemyOutbreakTime);
            return;
        }
        var boxes = wasOutbreak ? ReadPackages([.. lines!.Skip(FirstPackageLine)]) : [];
        HelpsCounter = SaveText.TryParse(GetLine(HelpsLine), out int helps) ? helps : MaxHelps;
        // This must come after HelpsCounter has been read, because a new outbreak resets it.
        ContinueCycle(wasOutbreak, secondsLeft, boxes, timePassed.GetTimePassed());
        NotifyChanged();
    }

    /// <summary>Returns sample data for developers who want to look at the screens.</summary>
    internal static Epidemy CreateSample(bool isOutbreak)
    {
        var sample = new SceneObject("sample").Add(new Epidemy { Building = null });
        sample.Outbreak = isOutbreak;
        sample.LevelWhileGeneratingMedicines = 25;
        sample.SelectedMedicinesIndexes.AddRange([2, 34, 46]);
        sample.StartPhaseTimer(secondsLeft: isOutbreak ? 51234 : 98765);
        if (!isOutbreak) return sample;
        sample.Packages.AddRange(new EpidemyPackageGenerator(new RandomGenerator(seed: 3))
            .GetPackagesForGivenMedicineType(playerLevel: 25, [.. sample.ComingMedicines]));
        sample.Packages[1].MarkAsPacked();
        sample.Packages[4].IsHelpRequested = true;
        sample.Packages[5].MarkAsPacked("marigold-cottage");
        return sample;
    }

    bool TryReadMedicines(string? line)
    {
        SelectedMedicinesIndexes.Clear();
        int[] numbers = [.. (line ?? "").Split('!').Select(static part => SaveText.TryParse(part, out int number) ? number : -1)];
        if (numbers.Length != EpidemyPackageGenerator.NumberOfDifferentMedicinesInEpidemy + 1 || numbers[^1] < 0) return false;
        SelectedMedicinesIndexes.AddRange(numbers[..^1]);
        LevelWhileGeneratingMedicines = numbers[^1];
        return ComingMedicines.Count() == EpidemyPackageGenerator.NumberOfDifferentMedicinesInEpidemy;
    }

    /// <summary>
    /// Reads the boxes and leaves out damaged ones. The others keep their numbers, because the cloud tables refer to the boxes by number.
    /// </summary>
    static List<Package> ReadPackages(IReadOnlyList<string> lines)
    {
        var boxes = new List<Package>();
        foreach (var line in lines.Take(EpidemyPackageGenerator.MaxPackages))
            if (Package.Parse(line, wasThanked: boxes.LastOrDefault() is { HelperConfirmed: true })
                is { Medicine: not null, PackageID: < EpidemyPackageGenerator.MaxPackages } box
                && box.PackageID > (boxes.LastOrDefault()?.PackageID ?? -1)) boxes.Add(box);
            else Log.Warning("A box of the epidemic centre can't be read, and is left out.");
        return boxes;
    }

    /// <summary>Continues after an absence, during which a new outbreak or waiting time may have begun.</summary>
    void ContinueCycle(bool wasOutbreak, double secondsLeft, List<Package> boxes, double secondsAway)
    {
        var phase = Phase.Calculate(wasOutbreak, Math.Min(secondsLeft - secondsAway, wasOutbreak ? EpidemyEndTime : EpidemyOutbreakTime), EpidemyOutbreakTime,
            EpidemyEndTime);
        var isSamePhase = phase.IsOutbreak == wasOutbreak && !phase.HasChanged;
        var endedOutbreakNews = new MissedNews(PlaceName, HadPackedBoxes: boxes.Exists(static box => box.IsPackageFinished));
        if (phase.NeedsNewMedicines || !phase.IsOutbreak && phase.HasChanged) GenerateComingMedicines();
        if (wasOutbreak && !isSamePhase && !VisitingController.Visiting) Centre.PackageHelp.AddPendingRewards(boxes);
        Packages.Clear();
        // If none of the saved boxes could be read, the outbreak gets new ones.
        if (phase.IsOutbreak && (!isSamePhase || boxes.Count == 0)) StartEpidemy(phase.SecondsLeft, useHeli: false);
        else
        {
            Outbreak = phase.IsOutbreak;
            if (Outbreak) Packages.AddRange(boxes);
            StartPhaseTimer(phase.SecondsLeft);
        }
        if (isSamePhase || VisitingController.Visiting) return;
        missedNews = Outbreak ? new(PlaceName, IsOver: false) : endedOutbreakNews;
        missedNewsRoutine?.Stop();
        missedNewsRoutine = StartRoutine(ShowMissedNews());
    }

    /// <summary>The message for a player who was away when an outbreak began or ended.</summary>
    sealed record MissedNews(string Place, bool IsOver = true, bool HadPackedBoxes = false)
    {
        public override string ToString() => Texts.Get(!IsOver ? "EPIDEMIC/CALLS" : HadPackedBoxes ? "EPIDEMIC/OVER" : "EPIDEMIC/OVER_WITHOUT_BOXES", Place);
    }

    MissedNews? missedNews;
    Routine? missedNewsRoutine;

    /// <summary>Called when a friend has packed a box for an outbreak that is already over.</summary>
    internal void MentionLateBoxInNews()
    {
        if (missedNews is not null) missedNews = missedNews with { HadPackedBoxes = true };
    }

    /// <summary>
    /// Tells the player about an outbreak that began or ended while they were away. First waits for news of boxes that friends have packed,
    /// because this may change the message.
    /// </summary>
    IEnumerator<float> ShowMissedNews()
    {
        while (!SaveLoadManager.timeEmulated || !OtherPlayersSync.Completion.IsCompleted || Centre.PackageHelp.IsBusy) yield return Routines.NextFrame;
        BaseGameState.Display.QueueNews($"{missedNews}");
        missedNews = null;
    }

    /// <summary>Catches up on the time during which the program was paused.</summary>
    public void CatchUp(TimePassedObject timePassed)
    {
        if (Building is not { IsOpened: true } || !phaseTimer.IsRunning || timePassed.GetTimePassed() is not (> 0 and var secondsAway)) return;
        ContinueCycle(Outbreak, phaseTimer.SecondsLeft, [.. Packages], secondsAway);
        NotifyChanged();
    }

    /// <summary>A position in the cycle of waiting times and outbreaks.</summary>
    /// <param name="HasChanged">Whether the phase that was running before has ended.</param>
    /// <param name="NeedsNewMedicines">Whether the medicines that were announced earlier are out of date.</param>
    public readonly record struct Phase(bool IsOutbreak, double SecondsLeft, bool HasChanged = false, bool NeedsNewMedicines = false)
    {
        /// <param name="secondsLeft">The seconds left of the previous phase. If negative, the phase ended that many seconds ago.</param>
        public static Phase Calculate(bool wasOutbreak, double secondsLeft, double waitSeconds, double outbreakSeconds)
        {
            if (secondsLeft > 0) return new(wasOutbreak, secondsLeft);
            var elapsed = -secondsLeft;
            var cycleSeconds = waitSeconds + outbreakSeconds;
            if (!wasOutbreak)
                return elapsed % cycleSeconds is var cyclePosition && cyclePosition < outbreakSeconds
                    ? new(IsOutbreak: true, outbreakSeconds - cyclePosition, HasChanged: true, NeedsNewMedicines: elapsed >= cycleSeconds)
                    : new(IsOutbreak: false, cycleSeconds - cyclePosition, HasChanged: true, NeedsNewMedicines: true);
            elapsed %= cycleSeconds;
            return elapsed < waitSeconds ? new(IsOutbreak: false, waitSeconds - elapsed, HasChanged: true, NeedsNewMedicines: true)
                : new(IsOutbreak: true, cycleSeconds - elapsed, HasChanged: true, NeedsNewMedicines: true);
        }
    }
}
