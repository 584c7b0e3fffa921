using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// An icon on the patient's picture that shows whether the patient lacks a vitamin. Before vitamins are unlocked, only patients who need one have
/// this icon.
/// </summary>
sealed class VitaminModule : Panel
{
    const float Side = 46;
    static readonly MedicineRef first = new(MedicineType.Vitamins, 0);
    static readonly PanelStyle round = new(Fill.Of(0xFFFFFF, 0xE9F2FE), Side / 2) { Border = 4, ShadowBlur = 6, ShadowDrop = 3 };

    readonly Icon vitamin, CheckIcon;

    public VitaminModule(Element screen) : base("Vitamins", screen, round)
    {
        this.Pin(At.TopLeft, Side, Side, 10, 10);
        vitamin = new Icon("Vitamin", this).Fill(9);
        CheckIcon = new Icon("All there", this, Signs.Check) { Recolour = Theme.TextGood, Stands = true }.Centre(At.BottomRight, 24, 24, -5, -5);
    }

    /// <param name="explain">Called with the missing vitamin when the player presses the icon.</param>
    public void SetInfos(HospitalCharacterInfo who, Action<MedicineDatabaseEntry> explain)
    {
        Active = first.IsUnlocked() || who.HasVitamin();
        var lack = Array.Find(who.requiredMedicines, static need => need.Key.reference.type == MedicineType.Vitamins).Key;
        (vitamin.Art, vitamin.Alpha, CheckIcon.Active) = (MedicineIcons.Of(lack?.reference ?? first), lack is null ? 0.55f : 1, lack is null);
        Style = round with { BorderColour = lack is null ? Theme.Green.Lip : Theme.Red.Face.Bottom };
        PointerDown = _ => { if (lack is null) BaseGameState.Display.Say(Toast.HasAllVitamins); else explain(lack); };
    }
}
