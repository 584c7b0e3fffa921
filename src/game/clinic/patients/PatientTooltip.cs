using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>A tooltip with a patient's name and personal details.</summary>
public sealed class PatientTooltip : SharedTooltip
{
    Label nameText = null!, sexText = null!, ageText = null!, bloodText = null!;

    protected override void Build()
    {
        nameText = new Label("Name", Panel, Theme.TooltipTitle) { Align = Align.Left }.FillWidthAtTop(28, 10, 14);
        sexText = AddLine("Sex", 40);
        ageText = AddLine("Age", 62);
        bloodText = AddLine("Blood", 84);

        Label AddLine(string name, float y) => new Label(name, Panel, Theme.TooltipText) { Align = Align.Left }.FillWidthAtTop(22, y, 14);
    }

    public static PatientTooltip Open(BaseCharacterInfo patientInfo)
    {
        var tooltip = GetShared<PatientTooltip>();
        tooltip.nameText.Text = patientInfo.FullName;
        tooltip.sexText.Text = BaseCharacterInfo.GetSexString(patientInfo.Sex);
        tooltip.ageText.Text = Texts.Get("PATIENT_AGE", patientInfo.Age.ToString(CultureInfo.InvariantCulture));
        tooltip.bloodText.Text = Texts.Get("PATIENT_BLOOD", BaseCharacterInfo.GetBloodTypeString(patientInfo.BloodType));
        tooltip.Show(230, 116);
        return tooltip;
    }

    /// <summary>Returns the name of the portrait that matches the person's looks, mood and ailment.</summary>
    public static string GetPortraitName(BaseCharacterInfo info) => Portraits.GetName(info.Looks.Type == PersonType.Kid ? PersonGroup.Kid : PersonGroup.Patient,
        info.Looks.Race, info.Looks.Gender, info.Looks.Head, info.Looks.Body, info.Get<Person>()?.Mood
            ?? Mood.Well, info.Get<Person>()?.Ailment ?? Ailment.None);
}
