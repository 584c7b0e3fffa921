using System.Globalization;

namespace Wendmoor.Saving;

// Checks the saved strings that describe people. A person's state, such as "IB" or "H!12.5!Xray", is saved as a code that may be followed by values.
public static partial class Checkers
{
    public static string CheckedClinicAIState(string? AIState)
    {
        var parts = SplitText(AIState, "Checked AIState is null or empty", '!');
        switch (parts[0])
        {
            case "GTR":
                return parts[1] is "Default" or "WaitnQueue" or "CheckInReception" ? AIState!
                    : throw new SaveErrorException($"ClinicPatientAI reception {parts[1]} - state is invalid");
            case "RCIS":
                return float.Parse(parts[1], CultureInfo.InvariantCulture) >= -1 ? AIState! : throw CreateInvalidException("Time left " + parts[1]);
            case "GTDR" or "SOWS" or "WIRS":
                return ParseInt(parts[1]) >= -1 ? AIState! : throw CreateInvalidException("ID: " + parts[1]);
            case "WFCS" or "WAS" or "WARS" or "HS" or "WIDRS" or "GHS" or "GNFH":
                return AIState!;
            default:
                throw CreateInvalidException(AIState!);
        }
    }

    public static string CheckedChildAIState(string? AIState)
    {
        var parts = SplitText(AIState, "Checked AIState is null or empty", '!');
        return parts[0] switch
        {
            "GHCS" or "WIDRS" or "HS" or "WIFOP" => AIState!,
            "GTDR" or "SOWS" or "IS" or "PRS" or "PS" => ParseInt(parts[1]) >= -1 ? AIState! : throw CreateInvalidException("ID: " + parts[1]),
            _ => throw CreateInvalidException(AIState!),
        };
    }

    public static string CheckedHospitalPatientState(string? state)
    {
        var parts = SplitText(state, "Checked hospitalPatientState is null or empty", '!');
        return parts[0] switch
        {
            "GTCR" or "IB" or "GTDR" or "RTB" or "GH" or "GTR" => state!,
            "H" => float.Parse(parts[1], CultureInfo.InvariantCulture) >= 0 ? state! : throw CreateInvalidException("H state waitTime: " + parts[1]),
            _ => throw new SaveErrorException(parts[0] + " - state is invalid"),
        };
    }

    public static T CheckedHospitalPatientStatus<T>(T status, string message) where T : struct, Enum =>
        CheckRange(maxValue: 3, status, $"{message}patient status: {status}is invalid");

    /// <summary>Checks the saved description of a patient, including their gender, age and appearance.</summary>
    public static string CheckedPatientBIO(string? BIO, string objectName)
    {
        var parts = SplitText(BIO, "Checked BIO is null or empty", '*');
        CheckNumber(part: 0, min: 0, max: 2, "race");
        CheckNumber(part: 1, min: 0, max: 1, "gender");
        if (ParseInt(parts[2]) == 0) throw new SaveErrorException($"{objectName} type: {parts[2]} - is for doctors");
        CheckNumber(part: 2, min: 1, max: 3, "type");
        CheckNumber(part: 4, min: -1, max: int.MaxValue, "VIPTime");
        CheckNumber(part: 5, min: 0, max: int.MaxValue, "Age");
        CheckNumber(part: 8, min: 0, max: int.MaxValue, "Head ID");
        CheckNumber(part: 9, min: 0, max: int.MaxValue, "Body ID");
        CheckNumber(part: 10, min: 0, max: int.MaxValue, "Legs ID");
        return BIO!;

        void CheckNumber(int part, int min, int max, string label)
        {
            // Parsed as a double, because a VIP's remaining time may include a fraction of a second.
            if (double.Parse(parts[part], CultureInfo.InvariantCulture) is var number && !(number >= min && number <= max))
                throw CreateInvalidException($"{objectName} {label}: {parts[part]}");
        }
    }

    public static int CheckedClinicDisease(int id) => GameData.Current.Medicines.ClinicDiseases.Any(disease => disease.id == id)
        ? id : throw CreateInvalidException($"clinicDisease {id}");

    public static string CheckedVIPDEfinition(string? VIPDefinition)
    {
        var parts = SplitText(VIPDefinition, "Checked VIPDefinition is null or empty", '/');
        if (ParseInt(parts[0]) is not (0 or 1)) throw new SaveErrorException("VIP gender is invalid");
        if (ParseInt(parts[1]) is not (>= 0 and <= 2)) throw new SaveErrorException("VIP race is invalid");
        return ParseInt(parts[2]) >= 0 ? VIPDefinition! : throw new SaveErrorException("VIP person is invalid");
    }

    public static bool CheckInsideVIP(bool VIPInside, object? currentVIP) => !VIPInside || currentVIP is not null
        ? VIPInside : throw new SaveImpossibleException("currentVIP is null when VIPinside == true");

    /// <param name="patient">The save text of the patient being cured, or null if there is none.</param>
    public static string CheckCureAmount(string? patient, int cureAmount) =>
        patient is null ? "" : cureAmount >= 1 ? patient + "?" : throw new SaveImpossibleException("currentPatient != null && cureAmount < 1");

    static string[] SplitText(string? text, string whenEmpty, char separator) =>
        string.IsNullOrEmpty(text) ? throw new SaveErrorException(whenEmpty) : text.Split(separator);

    static int ParseInt(string part) => int.Parse(part, CultureInfo.InvariantCulture);
}
