using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// A panel on the card for one of the patient's illnesses. It shows the illness, how the patient got it, and how much of the medicine is needed
/// and available. If some is missing, a button leads to the place where it is made.
/// </summary>
sealed class TreatmentPanel(SceneObject parent, float height) : Panel("Treatment", parent)
{
    const float StoryFrom = 64, Tall = 90, Roomy = 120, Alone = 160, Making = 132, Amount = 66;

    /// <summary>Whether there is room for the name of the illness above the medicine. Otherwise the name is on the left.</summary>
    bool IsTall => height >= Tall;

    /// <summary>Whether this is the patient's only illness, in which case it is shown in larger letters.</summary>
    bool IsAlone => height >= Alone;

    float Picture => IsAlone ? 132 : Math.Clamp(height - 16, 38, 84);
    float Bottle => IsAlone ? 66 : height < Roomy ? 42 : 46;

    /// <summary>The distance from the bottom edge to the middle of the row with the medicine.</summary>
    float Line => IsAlone ? 50 : height < Roomy ? 26 : 29;

    /// <summary>The icon of the medicine; null if the medicine isn't known yet.</summary>
    public Icon? Medicine { get; private set; }

    public int Needed { get; private set; }

    /// <summary>Shows an illness whose medicine is known.</summary>
    /// <param name="helpAmount">The amount of the medicine that friends have given for this patient.</param>
    /// <param name="asked">Called when the player presses the picture of the illness.</param>
    /// <param name="make">Takes the player to where the medicine is made. The argument is the missing amount.</param>
    public void Initialize(MedicineDatabaseEntry medicineData, int cureAmount, int helpAmount, Action<Vector2> asked, Action<int> make)
    {
        var have = Game.Instance.gameState().GetCureCount(medicineData.reference) + helpAmount;
        Needed = cureAmount;
        var (isReady, disease) = (have >= cureAmount, medicineData.Disease);
        Style = helpAmount > 0 ? Theme.GiftTile : isReady || !IsAlone ? Theme.Tile : Theme.BlueTile;
        ShowIllness(disease?.DiseasePicSmall ?? "", Texts.Get(disease?.Name ?? medicineData.Name), Story(disease), asked);
        Medicine = new Icon("Medicine", this, MedicineIcons.Of(medicineData.reference)) { PointerDown = _ => Explain(medicineData.reference) };
        var size = IsAlone ? 30 : 22;
        var amount = new Label("Amount", this, helpAmount > 0 ? Theme.Given(size) : Theme.Bold(size, isReady ? Theme.Text : Theme.TextBad))
        { Text = $"{have}/{cureAmount}" };
        Show(Medicine, amount);
        if (IsTall)
        {
            var name = new Label("Medicine name", this, Theme.Small) { Text = Texts.Get(medicineData.Name), Align = Align.Left, Wraps = true };
            // If this is the only illness, the medicine's name goes above the amount, where there is room for long words.
            if (IsAlone) name.Fill(Picture + 28 + Bottle, height - Line - 36, Making + 22, Line + 10);
            else name.Fill(Picture + 28 + Bottle + Amount, height - Line - 21, Making + 16, Line - 21);
        }
        var corner = IsTall ? At.BottomRight : At.Right;
        if (isReady) new Icon("Ready", this, Signs.Check) { Recolour = Theme.TextGood }.Pin(corner, 40, 40, -Making / 2 + 12, IsTall ? 20 - Line : 0);
        else
            new Button("Make", this, Theme.Orange)
            { TextSize = 18, Icon = Signs.Right, IconSize = 20, Clicked = () => make(cureAmount - have), ComesFirst = true }
                .Says("CARD_MAKE", cureAmount - have).Pin(corner, Making, 44, IsAlone ? -18 : -8, IsTall ? 22 - Line : 0);
    }

    /// <summary>Shows an illness that still has to be diagnosed.</summary>
    /// <param name="go">Called when the player presses the button for the examination.</param>
    public void Initialize(DiseaseType diseaseType, Action<Vector2> asked, HospitalBed bed, Action go)
    {
        Style = Theme.BlueTile;
        var (queue, isSent) = (bed.Examination, bed.Patient is { queueID: >= 0 });
        var story = !isSent ? "TOOLTIP_REQUIRES_DIAGNOSIS" : bed.Info!.IsBeingDiagnosed ? "DIAGNOSIS/IN_PROGRESS" : "DIAGNOSIS/IN_QUEUE";
        ShowIllness(DiseaseDatabaseEntry.HiddenPic(diseaseType), Texts.Get(NameOf(diseaseType)), Texts.Get(story), asked);
        if (queue is null) return;
        var (have, cost, hasRoom) = (Game.Instance.gameState().PositiveEnergyAmount, bed.EnergyCost, queue.Room is not null);
        var mustWait = isSent || queue.Site is not null;
        var needs = new Icon("Examination", this, mustWait ? Icons.Clock : hasRoom ? Icons.Energy : Icons.Hammer);
        var price = new Label("Price", this) { Text = isSent || !hasRoom ? "" : cost < 1 ? Texts.InCapitals(Texts.Get("FREE")) : $"{Texts.Number(have)}/{cost}" }
            .Marked(StandardEventKeys.costOfDiagnosis_FACTOR, Theme.Bold(IsAlone ? 30 : 22, have >= cost ? Theme.TextGood : Theme.TextBad));
        Show(needs, price);
        new Button("Examine", this, mustWait ? Theme.Blue : hasRoom ? Theme.Green : Theme.Orange)
        { TextSize = 18, Icon = Signs.Right, IconSize = 20, Clicked = go }
            .Says(mustWait ? "DIAGNOSIS/CHECK" : hasRoom ? "DIAGNOSIS/SEND" : "DIAGNOSIS/BUILD")
            .Pin(IsTall ? At.BottomRight : At.Right, Making, 44, IsAlone ? -18 : -8, IsTall ? 22 - Line : 0);
    }

    void Show(Icon what, Label amount)
    {
        if (!IsTall)
        {
            what.Pin(At.Right, Bottle, Bottle, -Making - Amount - 14);
            amount.Pin(At.Right, Amount, 32, -Making - 12);
            return;
        }
        if (IsAlone)
            new Panel("Shelf", this, Style == Theme.Tile ? Theme.Well : Theme.Well with { Face = Colour.White })
            { BlocksPointer = false, SiblingIndex = 0 }.Fill(Picture + 16, height - Line - 40, 10, Line - 40);
        what.Pin(At.BottomLeft, Bottle, Bottle, Picture + 20, Bottle / 2 - Line);
        amount.Align = Align.Left;
        amount.Pin(At.BottomLeft, Amount, Bottle, Picture + 28 + Bottle, Bottle / 2 - Line + (IsAlone ? 14 : 0));
    }

    void ShowIllness(string picture, string name, string story, Action<Vector2> asked)
    {
        new Picture("Illness", this, picture) { PointerDown = asked }.Pin(At.Left, Picture, Picture, 8);
        var words = IsTall
            ? new Element("Words", this).Fill(Picture + 20, IsAlone ? 22 : height < Roomy ? 5 : 7, 12, Line + Bottle / 2 + (height < Roomy ? 0 : 6))
            : new Element("Words", this).Fill(Picture + 18, 5, Making + Amount + Bottle + 22, 5);
        var title = new Label("Name", words, IsAlone ? Theme.Name : Theme.Heading) { Text = name, Align = Align.Left };
        var line = IsAlone ? 34 : 24;
        if (height < StoryFrom) title.Fill();
        else
        {
            title.Strip(0, line);
            new Label("Story", words, IsAlone ? Theme.Sentence : Theme.Small) { Text = story, Align = Align.Left, Wraps = true, AtTop = true }
                .Fill(0, line, 0, 0);
        }
    }

    /// <summary>Returns the key of the text that is shown instead of the name of an undiagnosed illness. It names the part of the body.</summary>
    public static string NameOf(DiseaseType hidden) => "SICKNESS/" + hidden switch
    {
        DiseaseType.Bone => "BONES",
        DiseaseType.Ear => "EARS",
        _ => hidden.ToString().ToUpperInvariant(),
    };

    static string Story(DiseaseDatabaseEntry? disease) =>
        disease is null ? "" : Texts.Get(disease.Name.Replace("AILMENT/", "AILMENT_STORY/", StringComparison.Ordinal));

    static void Explain(MedicineRef medicine) =>
        TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant);
}
