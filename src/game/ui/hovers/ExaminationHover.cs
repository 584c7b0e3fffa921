namespace Wendmoor.SimpleUI;

/// <summary>
/// The panel over a room that examines one patient after another. It shows the current patient, the remaining time and the queue. A button opens
/// the card of a patient in bed who needs this examination.
/// </summary>
public abstract class ExaminationHover : MastershipHover
{
    const float Width = 520, Height = 296, CardWidth = 352;

    static readonly PanelStyle Examined = Theme.Tile with { Face = Theme.PictureWell.Face, BorderColour = Theme.Violet.Face.Top, LipColour = Theme.Violet.Lip },
        Waits = Theme.Tile with { Face = Theme.PictureWell.Face };

    Label machineName = null!, status = null!, patientsToDiagnoseCounterText = null!;
    SpeedUp work = null!;
    QueueSlots patientContainer = null!;
    Element card = null!;
    Panel current = null!;
    Button ShowPatientCard = null!;
    Icon sign = null!;
    int shownSeconds;

    /// <summary>The icon for what the machine examines.</summary>
    protected abstract IconArt Sign { get; }

    protected abstract WorkQueue Places { get; }

    /// <summary>The portraits of the patients in the queue, beginning with the current one.</summary>
    protected abstract IReadOnlyList<string> People { get; }

    /// <summary>If there are more patients than this, a clock is shown as a sign that some of them are waiting.</summary>
    protected virtual int WithoutClock => 1;

    /// <summary>The key of the status text.</summary>
    protected abstract string Status { get; }

    /// <summary>The remaining seconds of the examination, its whole length in seconds, and the price for finishing it now.</summary>
    protected abstract (float Left, float Length, int Price) Work { get; }

    /// <summary>The number of patients in bed who should be sent here.</summary>
    protected abstract int InBed { get; }

    protected abstract void HealNow();
    protected abstract void EnlargeQueue();

    /// <summary>Opens the card of a patient who should be sent here.</summary>
    protected abstract void ShowCard();

    protected override void Build()
    {
        var bubble = MakeBubble(Width, Height);
        machineName = MakeHead(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Signs.Info, Clicked = ButtonInfo }.Pin(At.TopRight, 40, 40, -14, 10);

        card = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.Pin(At.TopLeft, CardWidth, 124, 16, 54);
        current = new Panel("Current", card, Examined).Pin(At.TopLeft, 102, 102, 10, 10);
        status = new Label("Status", card, Theme.Bold(16)) { Wraps = true };
        work = new SpeedUp(card, () => HealNow()).Pin(At.TopLeft, 222, 86, 121, 31);

        ShowPatientCard = new Button("Patients", bubble, Theme.White) { Clicked = ButtonSeePatientCards, ClickedWhileOff = SayNobody }.Pin(At.TopLeft, 126, 124, 378, 54);
        sign = new Icon("Sign", ShowPatientCard).Pin(At.Top, 58, 58, y: 10);
        patientsToDiagnoseCounterText = new Label("Counter", ShowPatientCard, Theme.Bold(15)) { Wraps = true }.Strip(1, 42, -8, 6);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.Strip(1, 90, -16, 16);
        patientContainer = new QueueSlots("Queue", row, Width - 32, () => EnlargeQueue()).Fill();
    }

    protected override void ShowOwner()
    {
        (machineName.Text, sign.Art) = (Texts.Get(Owner!.GetRoomInfo().ShopTitle), Sign);
        ShowQueue();
    }

    /// <summary>Updates the portraits of the patient who is being examined and of those who are waiting.</summary>
    public virtual void ShowQueue()
    {
        var people = People;
        while (current.Children.Count > 0) current.Children[^1].Destroy();
        Show(current, people.ElementAtOrDefault(0), Examined);
        (work.Active, patientContainer.HasClock) = (people.Count > 0, people.Count > WithoutClock);
        status.Text = Texts.Get(Status);
        status.Pin(At.TopLeft, people.Count == 0 ? 220 : 222, people.Count == 0 ? 102 : 24, 124, people.Count == 0 ? 10 : 6);

        // The first place in the queue belongs to the patient who is being examined, who is shown separately.
        patientContainer.Show(Places.Size - 1, WorkQueue.Most - 1, Places.Cost, (slot, i) => Show(slot, people.ElementAtOrDefault(i + 1), Waits));
        ShowWaiting();
        ShowTime();
    }

    static void Show(Panel slot, string? portrait, PanelStyle taken)
    {
        slot.Style = portrait is null ? Theme.LockedTile : taken;
        if (portrait is null) return;
        // The portrait ends at the shoulders, so it is placed at the lower edge.
        var side = slot.Size.X - 6;
        new Picture("Portrait", slot, portrait) { Radius = 12 }.Pin(At.Bottom, side, side, y: -3);
    }

    void ShowWaiting()
    {
        // Nobody else can be sent here if every place is taken.
        ShowPatientCard.Active = People.Count < Places.Size;
        card.Size = card.Size with { X = ShowPatientCard.Active ? CardWidth : Width - 32 };
        var counter = InBed;
        (ShowPatientCard.IsOff, ShowPatientCard.Look) = (counter == 0, counter == 0 ? Theme.White : Theme.Green);
        patientsToDiagnoseCounterText.Style = counter == 0 ? Theme.Small : Theme.Raised(15, Theme.Green.Outline);
        patientsToDiagnoseCounterText.Text = counter == 0 ? Texts.Get("DIAGNOSIS/NONE_IN_BED") : Texts.Get("DIAGNOSIS/IN_BED", counter);
    }

    protected override void OnFrame()
    {
        if (!Owner.IsAlive()) Close();
        else if ((int)Work.Left != shownSeconds)
        {
            ShowWaiting();
            ShowTime();
        }
    }

    void ShowTime()
    {
        var (left, length, price) = Work;
        shownSeconds = (int)left;
        if (work.Active) work.Show(shownSeconds, length, price);
    }

    /// <summary>The element that shows the last patient in the queue; null if the queue is empty.</summary>
    protected Element? LastPlace => People.Count switch
    {
        0 => null,
        > 1 and var count when count - 2 < patientContainer.Children.Count => (Element)patientContainer.Children[count - 2],
        _ => current,
    };

    void ButtonSeePatientCards()
    {
        if (InBed == 0) return;
        // Open the card first, because closing the panel resets its owner.
        ShowCard();
        Close();
    }

    void SayNobody() => BaseGameState.Display.Say(Texts.InCapitals(Texts.Get("PATTERN/COLON", machineName.Text, Texts.Get("DIAGNOSIS/NONE_IN_BED"))));

    void ButtonInfo()
    {
        if (Owner is { } owner && UIController.Current is { } hub)
            Routines.Run(hub.Popup<InfoPopUp>().Open(owner.GetRoomInfo(), owner.info.infos.InfoType), realTime: true);
    }
}
