namespace Wendmoor.SimpleUI;

/// <summary>Manages the hospital's interface. Features add their own popups and buttons.</summary>
public sealed partial class HospitalUIController : BaseUIController
{
    /// <summary>Whether taps outside a popup are ignored instead of closing it. The game never sets this.</summary>
    public bool FadeBlocked { get; private set; }

    public void BlockFade(bool isBlocked) => FadeBlocked = isBlocked;

    public override void FadeClicked()
    {
        if (!FadeBlocked) base.FadeClicked();
    }

    internal override void Build(Element holder)
    {
        base.Build(holder);
        BuildMainScreen(holder);
        SetPopupActions();
        AllFeatures.SetUpMainScreen(this);
    }
}

public sealed partial class MaternityUIController : BaseUIController
{
    internal override void Build(Element holder)
    {
        base.Build(holder);
        BuildMainScreen(holder);
        AllFeatures.SetUpMainScreen(this);
    }
}
