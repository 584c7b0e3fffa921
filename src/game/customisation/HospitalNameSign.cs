using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Customising;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

/// <summary>The sign in front of the entrance, which shows the hospital's name and can have a flag beside it.</summary>
public sealed class HospitalNameSign(Customisation customisation) : SuperObjectWithVisiting
{
    const float ChangeSeconds = 4;

    static readonly ParticleStyle ChangeParticles = new()
    {
        Shape = ParticleShape.Star, Burst = 26, ParticlesPerSecond = 9, Duration = ChangeSeconds - 1, Lifetime = new(0.6f, 1.2f),
        Speed = new(0.9f, 2.4f), Spread = 0.8f, SpawnRadius = 1.1f, Gravity = 1.6f,
        Size = new(0.10f, 0.24f), Colours = [Palette.Gold, Palette.White, Palette.Pink, Palette.Sea], IsInFront = true,
    };

    SceneObject? flag;
    (string Sign, string Name, bool HasFlag) shownLook;
    Badge? indicator;

    protected override void OnCreated()
    {
        customisation.Sign = this;
        // The sign faces the viewer and is wider than the tiles that it occupies. Without this offset, patients would walk through its post on
        // their way to the door.
        Object.Position += new Vector3(0.6f, 0, -0.1f);
        UpdateAppearance();
        HasBadge = customisation.HasUnseenSigns;
    }

    protected override void OnDisabled()
    {
        HasBadge = false;
        if (customisation.Sign == this) customisation.Sign = null;
    }

    protected override void OnClick() => BaseGameState.Display.Show(static hub =>
    {
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        else if (!TutorialStatus.Progress.IsBefore(StepTag.name_hospital_close)) hub.Popup<HospitalSignPopupController>().Open();
    });

    public void UpdateAppearance()
    {
        var sign = customisation.Data.currentSignName;
        var flagName = customisation.Data.currentFlagName;
        var name = customisation.Name;
        var hasFlag = Flags.Has(flagName);
        if (shownLook != (sign, name, hasFlag)) Get<StillModel>()!.Shape = NameSigns.BuildForMap(sign, name, hasFlag);
        shownLook = (sign, name, hasFlag);
        flag?.Destroy();
        flag = hasFlag ? NameSigns.AddFlag(Object, flagName) : null;
    }

    public void FireSignChangeParticles()
    {
        new SceneObject("change", Object) { Position = new Vector3(0, 1.2f, 0) }.Add(new Particles(ChangeParticles) { DestroysObject = true });
        SoundsController.Instance.PlayMagicPoof();
    }

    // The badge -----------------------------------------------------------------------------------------------------------

    /// <summary>Whether the sign has a badge that draws the player's attention to it.</summary>
    public bool HasBadge
    {
        get => indicator is not null;
        set
        {
            if (value == HasBadge) return;
            indicator?.Destroy();
            indicator = null;
            if (!value || visitingMode) return;
            // The badge keeps its size when the view is zoomed out. It is placed beside the sign so that it never covers the sign.
            indicator = new Badge("New signs", Engine.Current.Ui.WorldLayer)
            {
                Text = "!", Pivot = Anchor.BottomLeft, FollowedPoint = () => Object.WorldPosition + new Vector3(1.05f, 1.6f, -1.05f),
            };
            new Button("Open", indicator) { Colours = null, Clicked = Clicked }.Fill();
        }
    }
}
