using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// An icon on the patient's picture that shows whether the patient lacks a vitamin. Before vitamins are unlocked, only patients who need one have
/// this icon.
/// </summary>
sealed class VitaminModule : Panel
{
    const float IconSize = 46;
    static readonly MedicineRef firstVitamin = new(MedicineType.Vitamins, id: 0);
    static readonly PanelStyle roundStyle = new(Fill.Gradient(0xFFFFFF, 0xE9F2FE), Radius: IconSize / 2) { Border = 4, ShadowBlur = 6, ShadowDrop = 3 };

    readonly Icon vitamin, CheckIcon;

    public VitaminModule(Element screen) : base("Vitamins", screen, roundStyle)
    {
        this.Pin(Anchor.TopLeft, IconSize, IconSize, 10, 10);
        vitamin = new Icon("Vitamin", this).Fill(9);
        CheckIcon = new Icon("All there", this, Symbols.Check) { Recolour = Theme.GoodTextColour, HasWhiteRim = true }.Centre(Anchor.BottomRight, 24, 24, -5, -5);
    }

    /// <param name="showExplanation">Called with the missing vitamin when the player presses the icon. Not called if no vitamin is missing.</param>
    public void SetInfos(HospitalCharacterInfo patient, Action<MedicineDatabaseEntry> showExplanation)
    {
        Active = firstVitamin.IsUnlocked() || patient.HasVitamin();
        var missingVitamin = Array.Find(patient.requiredMedicines, static need => need.Key.reference.type == MedicineType.Vitamins).Key;
        vitamin.Art = MedicineIcons.Of(missingVitamin?.reference ?? firstVitamin);
        vitamin.Alpha = missingVitamin is null ? 0.55f : 1;
        CheckIcon.Active = missingVitamin is null;
        Style = roundStyle with { BorderColour = missingVitamin is null ? Theme.Green.LowerEdge : Theme.Red.Face.Bottom };
        PointerDown = _ => { if (missingVitamin is null) BaseGameState.Display.ShowMessage(Toast.HasAllVitamins); else showExplanation(missingVitamin); };
    }
}
