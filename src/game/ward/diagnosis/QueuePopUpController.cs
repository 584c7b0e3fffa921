namespace Wendmoor.Wards;

/// <summary>
/// A popup that sells another place in the queue of a diagnostic room. It opens if the player tries to send a patient there while the queue is
/// full but can still grow. After the purchase, the patient is sent.
/// </summary>
public sealed class QueuePopUpController : UIElement
{
    Picture machine = null!;
    Label roomName = null!, question = null!;
    Button confirm = null!;
    DiagnosticQueue queue = null!;
    Action onBought = static () => { };
    int initialPatientCount;

    public override UIElementType uiElementType => UIElementType.diagnosisQueue;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 400, "DIAGNOSIS/FULL_TITLE");
        machine = new Picture("Machine", new Panel("Well", sheet, Theme.PictureWell).Pin(Anchor.TopLeft, 190, 190, 22, 20).AddGlow()).Fill(6);
        roomName = new Label("Name", sheet, Theme.Heading) { Align = Align.Left, Wraps = true }.Pin(Anchor.TopLeft, 256, 50, 228, 22);
        question = new Label("Question", sheet, Theme.BodyText) { Align = Align.Left, Wraps = true, IsTextAtTop = true }.Pin(Anchor.TopLeft, 256, 130, 228, 76);
        confirm = new Button("Confirm", sheet) { TextSize = Theme.MainButtonTextSize, Clicked = ConfirmPurchase }.SetCurrency(ResourceType.Diamonds)
            .Pin(Anchor.Bottom, 250, 60, y: -18);
    }

    /// <param name="onBought">Called when the player has bought a place in the queue, to send the patient to the examination.</param>
    public void Open(DiagnosticQueue queue, Action onBought)
    {
        this.queue = queue;
        this.onBought = onBought;
        initialPatientCount = queue.Patients.Count;
        machine.Model = queue.Kind.ShopImage;
        roomName.Text = Texts.Get(queue.Kind.ShopTitle);
        question.Text = Texts.Get("DIAGNOSIS/FULL_TEXT", queue.Capacity.Size);
        confirm.Text = Texts.Get("DIAGNOSIS/ONE_MORE", queue.Capacity.NextSlotPrice);
        Show();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The popup isn't needed any more if a place in the queue has become free in the meantime.
        if (IsVisible && queue.Patients.Count < initialPatientCount) Exit();
    }

    public void ConfirmPurchase() => queue.CreateSlotOffer(onBought: () =>
    {
        Exit();
        onBought();
    }).Buy(this);
}
