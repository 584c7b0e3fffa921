using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>Shows a patient's name and personal details while the player presses their portrait.</summary>
public sealed class PatientTooltip : SharedTooltip
{
    Label nameText = null!, sexText = null!, ageText = null!, bloodText = null!;

    protected override void Build()
    {
        nameText = new Label("Name", Panel, Theme.TooltipTitle) { Align = Align.Left }.Strip(0, 28, 10, 14);
        sexText = Line("Sex", 40);
        ageText = Line("Age", 62);
        bloodText = Line("Blood", 84);

        Label Line(string name, float y) => new Label(name, Panel, Theme.TooltipText) { Align = Align.Left }.Strip(0, 22, y, 14);
    }

    public static PatientTooltip Open(BaseCharacterInfo patientInfo)
    {
        var tooltip = Shared<PatientTooltip>();
        tooltip.nameText.Text = patientInfo.FullName;
        tooltip.sexText.Text = BaseCharacterInfo.GetSexString(patientInfo.Sex);
        tooltip.ageText.Text = Texts.Get("PATIENT_AGE", patientInfo.Age.ToString(CultureInfo.InvariantCulture));
        tooltip.bloodText.Text = Texts.Get("PATIENT_BLOOD", BaseCharacterInfo.GetBloodTypeString(patientInfo.BloodType));
        tooltip.Show(230, 116);
        return tooltip;
    }

    /// <summary>Returns the name of the portrait that matches the person's looks and current mood.</summary>
    public static string PortraitOf(BaseCharacterInfo info) => Portraits.Name(info.Looks.Type == PersonType.Kid ? PersonGroup.Kid : PersonGroup.Patient,
        info.Looks.Race, info.Looks.Gender, info.Looks.Head, info.Looks.Body, info.Get<Person>()?.Mood
            ?? Mood.Well, info.Get<Person>()?.Ailment ?? Ailment.None);
}
