namespace Wendmoor.Core;

public sealed partial class GameState
{
    /// <summary>How many patients were cured, discharged or diagnosed. The totals are updated automatically.</summary>
    public sealed class CPatientsCount
    {
        public int PatientsCount { get; set; }
        public int PatientsCuredCount { get; set; }
        public int PatientsCuredCountBed { get; set => SetCount(ref field, value, isCured: true); }
        public int PatientsCuredCountDoctor { get; set => SetCount(ref field, value, isCured: true); }
        public int PatientsCuredCountVIP { get; set => SetCount(ref field, value, isCured: true); }

        /// <summary>How many of the patients cured by doctors were children.</summary>
        public int PatientsCuredCountKids { get; set; }

        public int PatientsCountDischarged { get; set => SetCount(ref field, value, isCured: false); }
        public int PatientsDiagnosedCount { get; set => SetCount(ref field, value, isCured: false); }

        void SetCount(ref int count, int value, bool isCured)
        {
            PatientsCount += value - count;
            if (isCured) PatientsCuredCount += value - count;
            count = value;
        }

        public void AddPatientsCuredBed(int count) => PatientsCuredCountBed += count;
        public void AddPatientsCuredDoctor(int count) => PatientsCuredCountDoctor += count;
        public void AddPatientsCuredVIP(int count) => PatientsCuredCountVIP += count;
        public void AddPatientsCuredKids(int count) => PatientsCuredCountKids += count;
        public void AddPatientsDischarged(int count) => PatientsCountDischarged += count;
        public void AddPatientsDiagnosed(int count) => PatientsDiagnosedCount += count;

        // Example: "12;30;1;4;2;9" are the numbers of patients cured in beds, patients cured by doctors, cured VIPs, cured children, discharged
        // patients and diagnosed patients.
        public string Save() => SaveText.Join(';',
            PatientsCuredCountBed, PatientsCuredCountDoctor, PatientsCuredCountVIP, PatientsCuredCountKids, PatientsCountDischarged, PatientsDiagnosedCount);

        public void Load(string? text)
        {
            var counts = ReadCounts(text, count: 6);
            PatientsCuredCountBed = counts[0];
            PatientsCuredCountDoctor = counts[1];
            PatientsCuredCountVIP = counts[2];
            PatientsCuredCountKids = counts[3];
            PatientsCountDischarged = counts[4];
            PatientsDiagnosedCount = counts[5];
            PatientsCuredCount = counts[0] + counts[1] + counts[2];
            PatientsCount = PatientsCuredCount + counts[4] + counts[5];
        }
    }

    /// <summary>
    /// How many medicines and elixirs the player has produced. Plants and fungi aren't counted, but old hospitals contain an estimate of their
    /// numbers.
    /// </summary>
    public sealed class CCuresCount
    {
        public int ProducedMedicinesCount { get; set; }
        public int ProducedElixirsCount { get; set; }
        public int ProducedPlantsCount { get; set; }
        public int ProducedFungiCount { get; set; }

        public void AddProducedMedicines(int count) => ProducedMedicinesCount += count;
        public void AddProducedElixirs(int count) => ProducedElixirsCount += count;
        public void AddProducedPlants(int count) => ProducedPlantsCount += count;
        public void AddProducedFungi(int count) => ProducedFungiCount += count;

        // Example: "5;20;3;0" are the numbers of medicines, elixirs, plants and fungi.
        public string Save() => SaveText.Join(';', ProducedMedicinesCount, ProducedElixirsCount, ProducedPlantsCount, ProducedFungiCount);

        public void Load(string? text)
        {
            var counts = ReadCounts(text, count: 4);
            ProducedMedicinesCount = counts[0];
            ProducedElixirsCount = counts[1];
            ProducedPlantsCount = counts[2];
            ProducedFungiCount = counts[3];
        }
    }

    static int[] ReadCounts(string? text, int count)
    {
        var counts = new int[count];
        if (string.IsNullOrEmpty(text)) return counts;
        var pieces = text.Split(';');
        for (var i = 0; i < Math.Min(count, pieces.Length); i++)
            if (!SaveText.TryParse(pieces[i], out counts[i]))
                Log.Warning($"Player's counters: cannot read \"{pieces[i]}\" in \"{text}\"; it counts as 0.");
        return counts;
    }
}
