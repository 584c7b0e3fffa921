using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Clinics;

namespace Wendmoor.Characters;

// This part of the class deals with the patient's disease. It can also show an icon above the patient while the hospital has no doctor for this disease.
public partial class ClinicCharacterInfo
{
    static readonly ClinicDiseaseDatabaseEntry noDisease = new(0, "", "");

    Button? infoCloud;

    public ClinicDiseaseDatabaseEntry clinicDisease { get; private set; } = noDisease;

    public DoctorRoomInfo? CuredIn => GameData.Current.ObjectInfos.Find(clinicDisease.Doctor) as DoctorRoomInfo;

    public override void Initialize() => Initialize(null);

    public void Initialize(ClinicDiseaseDatabaseEntry? clinicDisease)
    {
        base.Initialize();
        this.clinicDisease = clinicDisease ?? noDisease;
        if (Get<Person>() is { } person)
        {
            person.Ailment = AilmentSigns.GetAilmentForRoom(this.clinicDisease.Doctor);
            person.Mood = person.Ailment == Ailment.None ? Mood.Well : Mood.Ill;
        }
        HideClinicSicknessCloud();
    }

    public void ShowClinicSicknessCloud()
    {
        HideClinicSicknessCloud();
        if (UIController.Current is null || VisitingController.Visiting || CuredIn is not { Tag: not "BlueDoc" } room) return;
        infoCloud = new Button("Sickness", Engine.Current.Ui.WorldLayer, Theme.White)
        {
            IsRound = true, Icon = MedicineIcons.Of(room.cure), Clicked = ButtonCloud, Pivot = Anchor.Bottom, Size = new Vector2(46),
            FollowedPoint = () => Object.WorldPosition + new Vector3(0, 1.45f, 0),
        };
        infoCloud.SiblingIndex = 0;
    }

    public void HideClinicSicknessCloud()
    {
        infoCloud?.Destroy();
        infoCloud = null;
    }

    /// <summary>Opens the popup that shows what the patient is suffering from.</summary>
    public void ButtonCloud() => BaseGameState.Display.Show(hub => hub.Popup<PatientZeroPopUp>().Open(this));
}
