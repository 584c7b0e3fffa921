using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>
/// The panel over a diagnostic room: who is examined and for how long, who comes next, and the way to patients in bed who should be here.
/// </summary>
public sealed class DiagnosticHover : MastershipHover
{
    const float Width = 520, Height = 296;

    static readonly PanelStyle Examined = Theme.Tile with { Face = Theme.PictureWell.Face, BorderColour = Theme.Violet.Face.Top, LipColour = Theme.Violet.Lip },
        Waits = Theme.Tile with { Face = Theme.PictureWell.Face };

    Label machineName = null!, status = null!, patientsToDiagnoseCounterText = null!;
    SpeedUp work = null!;
    QueueSlots patientContainer = null!;
    Element bubble = null!, card = null!;
    Panel current = null!;
    Button ShowPatientCard = null!;
    Icon sign = null!;
    int shownSeconds;

    DiagnosticRoom room => (DiagnosticRoom)Owner!;

    protected override void Build()
    {
        bubble = MakeBubble(Width, Height);
        machineName = MakeHead(bubble);
        new Button("Info", bubble, Theme.Blue) { IsRound = true, Icon = Signs.Info, Clicked = ButtonInfo }.Pin(At.TopRight, 40, 40, -14, 10);

        card = new Panel("Card", bubble, Theme.BlueTile) { BlocksPointer = false }.Pin(At.TopLeft, 352, 124, 16, 54);
        current = new Panel("Current", card, Examined).Pin(At.TopLeft, 102, 102, 10, 10);
        status = new Label("Status", card, Theme.Bold(16)) { Wraps = true };
        work = new SpeedUp(card, () => room.HealNow(SpeedingUp)).Pin(At.TopLeft, 222, 86, 121, 31);

        ShowPatientCard = new Button("Patients", bubble, Theme.White) { Clicked = ButtonSeePatientCards }.Pin(At.TopLeft, 126, 124, 378, 54);
        sign = new Icon("Sign", ShowPatientCard).Pin(At.Top, 58, 58, y: 10);
        patientsToDiagnoseCounterText = new Label("Counter", ShowPatientCard, Theme.Bold(15)) { Wraps = true }.Strip(1, 42, -8, 6);

        var row = new Panel("Row", bubble, Theme.Well) { BlocksPointer = false }.Strip(1, 90, -16, 16);
        patientContainer = new QueueSlots("Queue", row, Width - 32, () => room.EnlargeQueue(Enlarging)).Fill();
    }

    protected override void ShowOwner()
    {
        (machineName.Text, sign.Art) = (Texts.Get(room.Kind.ShopTitle), room.Kind.Sign);
        ShowQueue();
    }

    /// <summary>Shows anew who is examined and who waits.</summary>
    public void ShowQueue()
    {
        var (queue, patient) = (room.Queue, room.currentPatient);
        while (current.Children.Count > 0) current.Children[^1].Destroy();
        Show(current, patient, Examined);
        work.Active = patient is not null;
        status.Text = Texts.Get(patient is null ? "DIAGNOSIS/NOBODY" : room.isHealing ? "DIAGNOSIS/EXAMINING" : "DIAGNOSIS/COMING");
        status.Pin(At.TopLeft, patient is null ? 220 : 222, patient is null ? 102 : 24, 124, patient is null ? 10 : 6);

        // The first place is that of the card.
        patientContainer.Show(queue.Places.Size - 1, WorkQueue.Most - 1, queue.Places.Cost,
            (slot, i) => Show(slot, queue.Patients.ElementAtOrDefault(i + 1), Waits));
        ShowWaiting();
        ShowTime();
    }

    void Show(Panel slot, BedPatientAI? patient, PanelStyle taken)
    {
        slot.Style = patient is null ? Theme.LockedTile : taken;
        if (patient is null) return;
        // Down on the edge, which cuts the shoulders off.
        var side = slot.Size.X - 6;
        new Picture("Portrait", slot, patient.Info.Portrait) { Radius = 12 }.Pin(At.Bottom, side, side, y: -3);
    }

    /// <summary>How many in their beds should be sent here.</summary>
    void ShowWaiting()
    {
        var counter = AllFeatures.Of<Ward>().Diagnosis.WaitingFor(room.Queue).Count();
        (ShowPatientCard.IsOff, ShowPatientCard.Look) = (counter == 0, counter == 0 ? Theme.White : Theme.Green);
        patientsToDiagnoseCounterText.Style = counter == 0 ? Theme.Small : Theme.Raised(15, Theme.Green.Outline);
        patientsToDiagnoseCounterText.Text = counter == 0 ? Texts.Get("DIAGNOSIS/NONE_IN_BED") : Texts.Get("DIAGNOSIS/IN_BED", counter);
    }

    protected override void OnFrame()
    {
        if (!Owner.IsAlive()) Close();
        else if ((int)room.DiagnoseTime != shownSeconds)
        {
            ShowWaiting();
            ShowTime();
        }
    }

    void ShowTime()
    {
        shownSeconds = (int)room.DiagnoseTime;
        if (room.currentPatient is not null) work.Show(room.DiagnosisTimeMastered - shownSeconds, room.DiagnosisTimeMastered, room.GetSpeedUpDiagnoseCost());
    }

    /// <summary>What the last one in the queue has cost flies off their place.</summary>
    public void ShowPositiveEnergyUsed()
    {
        if (room.Queue.Patients.Count is not (> 0 and var count)) return;
        var place = count == 1 || count - 2 >= patientContainer.Children.Count ? current : (Element)patientContainer.Children[count - 2];
        place.Animate(0.4f, t => place.Zoom = 1 + 0.15f * MathF.Sin(t * MathF.PI), channel: nameof(place.Zoom));
        ReferenceHolder.Get().giftSystem?.CreateItemUsed(new Vector3(place.Area.Centre, 0), room.Kind.GetPositiveEnergyCost(), 0, Icons.Energy, isWorldSpace: false);
        SoundsController.Instance.PlayCureInSlot();
    }

    /// <summary>Leads to the card of the first who should be here.</summary>
    void ButtonSeePatientCards()
    {
        var ward = AllFeatures.Of<Ward>();
        if (ward.Diagnosis.WaitingFor(room.Queue).FirstOrDefault() is not { } bed) return;
        Close();
        bed.Tap();
    }

    void ButtonInfo()
    {
        if (UIController.getHospital is { } hub) Routines.Run(hub.Popup<InfoPopUp>().Open(room.Kind, InfoType.Diagnose), realTime: true);
    }
}
