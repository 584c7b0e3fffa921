using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A panel on the card for one of the patient's illnesses. If something is still needed for the cure, such as an examination or more medicine, a
/// button helps the player to get it.
/// </summary>
sealed class TreatmentPanel(SceneObject parent, float height) : Panel("Treatment", parent)
{
    const float MinHeightForStory = 64, TallHeight = 90, RoomyHeight = 120, OnlyIllnessHeight = 160, ButtonWidth = 132, AmountWidth = 66;

    /// <summary>Whether there is room for the name of the illness above the medicine. Otherwise the name is on the left.</summary>
    bool IsTall => height >= TallHeight;

    /// <summary>Whether this is the patient's only illness, in which case it is shown in larger letters.</summary>
    bool IsOnlyIllness => height >= OnlyIllnessHeight;

    float PictureSize => IsOnlyIllness ? 132 : Math.Clamp(height - 16, 38, 84);
    float MedicineSize => IsOnlyIllness ? 66 : height < RoomyHeight ? 42 : 46;

    /// <summary>The distance from the bottom edge to the middle of the row with the medicine. Only used if the panel is tall.</summary>
    float MedicineRowOffset => IsOnlyIllness ? 50 : height < RoomyHeight ? 26 : 29;

    /// <summary>The icon of the medicine; null if the medicine isn't known yet.</summary>
    public Icon? MedicineIcon { get; private set; }

    public int NeededAmount { get; private set; }

    /// <summary>Shows an illness whose medicine is known.</summary>
    /// <param name="helpAmount">The amount of the medicine that friends have given for this patient.</param>
    /// <param name="showMaker">Takes the player to where the medicine is made. The argument is the missing amount.</param>
    public void Initialize(MedicineDatabaseEntry medicineData, int cureAmount, int helpAmount, Action<Vector2> onIllnessPressed, Action<int> showMaker)
    {
        var availableAmount = Game.Instance.gameState().GetCureCount(medicineData.reference) + helpAmount;
        NeededAmount = cureAmount;
        var isReady = availableAmount >= cureAmount;
        var disease = medicineData.Disease;
        Style = helpAmount > 0 ? Theme.HighlightedTile : isReady || !IsOnlyIllness ? Theme.Tile : Theme.BlueTile;
        ShowIllness(disease?.DiseasePicSmall ?? "", Texts.Get(disease?.Name ?? medicineData.Name), GetStory(disease), onIllnessPressed);
        MedicineIcon = new Icon("Medicine", this, MedicineIcons.Of(medicineData.reference)) { PointerDown = _ => ShowMedicineTooltip(medicineData.reference) };
        var size = IsOnlyIllness ? 30 : 22;
        var amount = new Label("Amount", this, helpAmount > 0 ? Theme.HelpedAmount(size) : Theme.Bold(size, isReady ? Theme.TextColour : Theme.BadTextColour))
        { Text = $"{availableAmount}/{cureAmount}" };
        PlaceMedicine(MedicineIcon, amount);
        if (IsTall)
        {
            var name = new Label("Medicine name", this, Theme.SmallText) { Text = Texts.Get(medicineData.Name), Align = Align.Left, Wraps = true };
            // If this is the only illness, the medicine's name goes above the amount, where there is room for long words.
            if (IsOnlyIllness) name.Fill(PictureSize + 28 + MedicineSize, height - MedicineRowOffset - 36, ButtonWidth + 22, MedicineRowOffset + 10);
            else name.Fill(PictureSize + 28 + MedicineSize + AmountWidth, height - MedicineRowOffset - 21, ButtonWidth + 16, MedicineRowOffset - 21);
        }
        var corner = IsTall ? Anchor.BottomRight : Anchor.Right;
        if (isReady) new Icon("Ready", this, Symbols.Check) { Recolour = Theme.GoodTextColour }.Pin(corner, 40, 40, -ButtonWidth / 2 + 12, IsTall ? 20 - MedicineRowOffset : 0);
        else
            new Button("Make", this, Theme.Orange)
            { TextSize = 18, Icon = Symbols.Right, IconSize = 20, Clicked = () => showMaker(cureAmount - availableAmount), IsDefaultFocus = true }
                .WithTextKey("CARD_MAKE", cureAmount - availableAmount).Pin(corner, ButtonWidth, 44, IsOnlyIllness ? -18 : -8, IsTall ? 22 - MedicineRowOffset : 0);
    }

    /// <summary>Shows an illness that still has to be diagnosed.</summary>
    public void Initialize(DiseaseType diseaseType, Action<Vector2> onIllnessPressed, HospitalBed bed, Action onExamine)
    {
        Style = Theme.BlueTile;
        var queue = bed.ExaminationQueue;
        var isSent = bed.Patient is { queueID: >= 0 };
        var story = !isSent ? "TOOLTIP_REQUIRES_DIAGNOSIS" : bed.Info!.IsBeingDiagnosed ? "DIAGNOSIS/IN_PROGRESS" : "DIAGNOSIS/IN_QUEUE";
        ShowIllness(DiseaseDatabaseEntry.GetUndiagnosedPicture(diseaseType), Texts.Get(GetUndiagnosedNameKey(diseaseType)), Texts.Get(story), onIllnessPressed);
        if (queue is null) return;
        var availableAmount = Game.Instance.gameState().PositiveEnergyAmount;
        var cost = bed.ExaminationCost;
        var isRoomBuilt = queue.Room is not null;
        var mustWait = isSent || queue.UnfinishedRoom is not null;
        var icon = new Icon("Examination", this, mustWait ? Icons.Clock : isRoomBuilt ? Icons.Energy : Icons.Hammer);
        var price = new Label("Price", this) { Text = isSent || !isRoomBuilt ? "" : cost < 1 ? Texts.ToCapitals(Texts.Get("FREE")) : $"{Texts.FormatNumber(availableAmount)}/{cost}" }
            .HighlightIfBoosted(StandardEventKeys.costOfDiagnosis_FACTOR,
            Theme.Bold(IsOnlyIllness ? 30 : 22, availableAmount >= cost ? Theme.GoodTextColour : Theme.BadTextColour));
        PlaceMedicine(icon, price);
        new Button("Examine", this, mustWait ? Theme.Blue : isRoomBuilt ? Theme.Green : Theme.Orange)
        { TextSize = 18, Icon = Symbols.Right, IconSize = 20, Clicked = onExamine }
            .WithTextKey(mustWait ? "DIAGNOSIS/CHECK" : isRoomBuilt ? "DIAGNOSIS/SEND" : "DIAGNOSIS/BUILD")
            .Pin(IsTall ? Anchor.BottomRight : Anchor.Right, ButtonWidth, 44, IsOnlyIllness ? -18 : -8, IsTall ? 22 - MedicineRowOffset : 0);
    }

    void PlaceMedicine(Icon icon, Label amount)
    {
        if (!IsTall)
        {
            icon.Pin(Anchor.Right, MedicineSize, MedicineSize, -ButtonWidth - AmountWidth - 14);
            amount.Pin(Anchor.Right, AmountWidth, 32, -ButtonWidth - 12);
            return;
        }
        if (IsOnlyIllness)
            new Panel("Shelf", this, Style == Theme.Tile ? Theme.Well : Theme.Well with { Face = Colour.White })
            { BlocksPointer = false, SiblingIndex = 0 }.Fill(PictureSize + 16, height - MedicineRowOffset - 40, 10, MedicineRowOffset - 40);
        icon.Pin(Anchor.BottomLeft, MedicineSize, MedicineSize, PictureSize + 20, MedicineSize / 2 - MedicineRowOffset);
        amount.Align = Align.Left;
        amount.Pin(Anchor.BottomLeft, AmountWidth, MedicineSize, PictureSize + 28 + MedicineSize,
            MedicineSize / 2 - MedicineRowOffset + (IsOnlyIllness ? 14 : 0));
    }

    void ShowIllness(string picture, string name, string story, Action<Vector2> onIllnessPressed)
    {
        new Picture("Illness", this, picture) { PointerDown = onIllnessPressed }.Pin(Anchor.Left, PictureSize, PictureSize, 8);
        var textArea = IsTall
            ? new Element("Words", this).Fill(PictureSize + 20, IsOnlyIllness ? 22 : height < RoomyHeight ? 5 : 7, 12, MedicineRowOffset + MedicineSize / 2 + (height < RoomyHeight ? 0 : 6))
            : new Element("Words", this).Fill(PictureSize + 18, 5, ButtonWidth + AmountWidth + MedicineSize + 22, 5);
        var title = new Label("Name", textArea, IsOnlyIllness ? Theme.NameText : Theme.Heading) { Text = name, Align = Align.Left };
        var titleHeight = IsOnlyIllness ? 34 : 24;
        if (height < MinHeightForStory) title.Fill();
        else
        {
            title.FillWidthAtTop(titleHeight);
            new Label("Story", textArea, IsOnlyIllness ? Theme.BodyText : Theme.SmallText) { Text = story, Align = Align.Left, Wraps = true, IsTextAtTop = true }
                .Fill(0, titleHeight, 0, 0);
        }
    }

    /// <summary>Returns the key of the text that is shown instead of the name of an undiagnosed illness. It names the part of the body.</summary>
    public static string GetUndiagnosedNameKey(DiseaseType illness) => "SICKNESS/" + illness switch
    {
        DiseaseType.Bone => "BONES",
        DiseaseType.Ear => "EARS",
        _ => illness.ToString().ToUpperInvariant(),
    };

    static string GetStory(DiseaseDatabaseEntry? disease) =>
        disease is null ? "" : Texts.Get(disease.Name.Replace("AILMENT/", "AILMENT_STORY/", StringComparison.Ordinal));

    static void ShowMedicineTooltip(MedicineRef medicine) =>
        TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant);
}
