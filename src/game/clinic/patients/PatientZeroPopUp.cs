using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>Shows what a patient in the hall is suffering from, and which room would help.</summary>
public sealed class PatientZeroPopUp : UIElement
{
    const int LastLevelOfBeginners = 5;

    Label nameText = null!, diseaseText = null!, infoText = null!;
    Picture avatar = null!, diseaseImage = null!, doctorRoomImage = null!;
    Icon medicine = null!;
    Button drawerButton = null!, ok = null!;
    DoctorRoomInfo? doctorRoom;

    public override UIElementType uiElementType => UIElementType.patientZero;
    public override Button? MainButton => ok;

    protected override void Build()
    {
        var sheet = MakeFrame(620, 430);
        var patientPanel = new Panel("Patient", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.TopLeft, 170, 170, 24, 20);
        avatar = new Picture("Portrait", patientPanel).Fill(6);
        nameText = new Label("Name", sheet, Theme.Heading).Pin(Anchor.TopLeft, 190, 28, 14, 194);
        // From left to right, the popup shows the patient, the disease with its medicine, and the room where the medicine is given.
        foreach (var x in (float[])[-74, 74]) new Icon("Arrow", sheet, Symbols.Right) { Recolour = Theme.Orange.Face }.Pin(Anchor.Top, 34, 34, x, 88);
        diseaseImage = new Picture("Illness", sheet).Pin(Anchor.Top, 112, 112, 0, 49);
        medicine = new Icon("Medicine", sheet).Pin(Anchor.Top, 50, 50, 0, 170);
        var roomPanel = new Panel("Room", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.TopRight, 170, 170, -24, 20);
        doctorRoomImage = new Picture("Picture", roomPanel).Fill(6);
        drawerButton = new Button("To the room", roomPanel, Theme.Orange) { IsRound = true, Icon = Symbols.Right, Clicked = ShowRoomInDrawer }.Pin(Anchor.TopRight, 48, 48, 10, -10);
        diseaseText = new Label("Disease", sheet, Theme.Heading).Pin(Anchor.TopRight, 190, 28, -14, 194);
        infoText = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(56, 226, 24);
        ok = new Button("OK", sheet, Theme.Green) { Clicked = ButtonExit, TextSize = Theme.MainButtonTextSize }.WithTextKey("OK").Pin(Anchor.Bottom, 200, 56, y: -14);
    }

    public void Open(ClinicCharacterInfo info) => Show(whenDone: () =>
    {
        SetPatientData(info);
        ok.SetPulsing(Game.Instance.gameState().GetHospitalLevel() <= LastLevelOfBeginners, maxZoom: 1.1f);
        NotificationCenter.Instance.PatientZeroOpen.Invoke(new PatientZeroOpenEventArgs(info));
    });

    public void SetPatientData(ClinicCharacterInfo info)
    {
        if (info.CuredIn is not { } room) return;
        doctorRoom = room;
        // Null if the room isn't on the map. Otherwise, the room is still being built or waiting to be unwrapped.
        var existingRoom = AreaMapController.Map?.FindRotatableObject(room.Tag);
        drawerButton.Active = existingRoom is null && room.unlockLVL <= Game.Instance.gameState().GetHospitalLevel();
        var disease = Texts.Get(info.clinicDisease.Name);
        Title = disease;
        nameText.Text = info.FullName;
        diseaseText.Text = Texts.Get(room.ShopTitle);
        infoText.Text = existingRoom is null ? Texts.Get("TO_CURE_BUILD", disease, Texts.Get(room.ShopTitle))
            : existingRoom.state == RotatableObject.State.building ? Texts.Get("COMING_SOON_INFO")
            : Texts.Get("push_notifications/DOCTOR_ROOM_READY", Texts.Get(room.ShopTitle));
        avatar.Model = PatientTooltip.GetPortraitName(info);
        diseaseImage.Model = info.clinicDisease.DiseasePic;
        medicine.Art = MedicineIcons.Of(room.cure);
        doctorRoomImage.Model = room.ShopImage;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.PatientZeroClosed.Invoke(new PatientZeroClosedEventArgs());
    }

    /// <summary>Shows the room in the drawer, from which the player can build it.</summary>
    void ShowRoomInDrawer()
    {
        Exit();
        if (doctorRoom is not null) UIController.Current?.drawer?.ShowItem(doctorRoom.Tag);
    }

    public void ButtonExit() => Exit();
}
