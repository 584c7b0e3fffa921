namespace Wendmoor.Lab;

/// <summary>The page of the info popup that shows the vitamin maker's glasses, in the order in which they are unlocked.</summary>
public sealed class VitaminsPopupTab(InfoPopUp popup) : PopupTab
{
    public const float PageHeight = VitaminUI.Height + 2 * Margin;
    const float Margin = 16;

    readonly List<VitaminUI> VitaminsRepresentations = [];
    IReadOnlyList<VitaminCollectorModel> shownModels = [];

    protected override void OnCreated() => ((Element)Object).Layout = Layout.Row(12, across: Align.Centre, along: Align.Centre);

    void SetupVitaminViews(IReadOnlyList<VitaminCollectorModel> models)
    {
        if (shownModels.SequenceEqual(models)) return;
        shownModels = [.. models];
        foreach (var card in VitaminsRepresentations) card.Object.Destroy();
        VitaminsRepresentations.Clear();
        foreach (var model in models.OrderBy(static model => model.GetVitaminCollectorUnlockLevel()))
            VitaminsRepresentations.Add(VitaminUI.Make((Element)Object, model));
    }

    protected override void PrepareContent()
    {
        SetupVitaminViews((popup.Current as VitaminMaker)?.vitaminModels ?? []);
        NotificationCenter.Instance.VitaminMakerPopupOpen.Invoke(new BaseNotificationEventArgs());
        foreach (var card in VitaminsRepresentations) card.PrepareContent();
    }
}
