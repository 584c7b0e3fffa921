using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.ReputationSystem;

/// <summary>A panel that appears briefly when the hospital gains reputation in a category. It shows the level and the progress in this category.</summary>
sealed class ReputationCounter : IGiftable
{
    const float Width = 262, Height = 66, FlyTime = 2;

    static readonly PanelStyle panelStyle = Theme.Counter with { Radius = 20 };

    readonly Panel panel;
    readonly Icon reputationIcon;
    readonly Label categoryNameText, levelText;
    readonly ProgressBar progressBar;
    readonly HudButton? button;

    Routine? fadeRoutine;

    /// <param name="button">The button that opens the ranking, or null if there is none.</param>
    public ReputationCounter(HudButton? button, ReputationController controller)
    {
        this.button = button;
        panel = new Panel("Reputation counter", Engine.Current.Ui.Toasts, panelStyle) { Active = false, BlocksPointer = false }
            .Pin(Anchor.TopLeft, Width, Height, 108, 92);
        reputationIcon = new Icon("Icon", panel).Pin(Anchor.Left, 46, 46, 10, -1);
        categoryNameText = new Label("Name", panel, Theme.Bold(17)) { Align = Align.Left }.Fill(64, 5, 54, 34);
        levelText = new Label("Level", new Icon("Star", panel, Icons.Star).Pin(Anchor.TopRight, 34, 34, -8, 1), Theme.Outlined(Theme.MinTextSize, Theme.Violet.Outline))
            .Fill(0, 3, 0, 0);
        progressBar = new ProgressBar("Progress", panel, Theme.Orange).FillWidthAtBottom(22, -8, 0);
        progressBar.Fill(64, 35, 14, 9);
        ReferenceHolder.Current?.giftSystem?.RegisterTarget(GiftType.Reputation, this);
        controller.reputationIncreasedEvent.AddListener((_, args) =>
        {
            if (args is ReputationIncreasedEventArgs gain) ShowGain(gain);
        });
    }

    public Vector2 GetPosition() => panel.Active || button is null ? reputationIcon.Area.Centre : button.GetPosition();

    public void RunItemAddedAnimation() =>
        reputationIcon.Animate(Durations.Appear, t => reputationIcon.Zoom = 1 + 0.3f * MathF.Sin(t * MathF.PI), channel: nameof(reputationIcon.Zoom));

    void ShowGain(ReputationIncreasedEventArgs gain)
    {
        if (panel.IsDestroyed) return;
        var settings = ReputationSettings.Current;
        ShowCategoryProgress(gain);
        ReferenceHolder.Current?.giftSystem?.CreateGiftParticleUI(GiftType.Reputation, Engine.Current.Ui.Pointer.Position, gain.IncreaseAmount, delay: 0.2f,
            FlyTime,
            startScale: Vector3.One, endScale: new(0.3f));
        panel.Active = true;
        panel.MoveAfterSiblings();
        panel.Animate(settings.fadeTime, t => panel.Alpha = t, channel: nameof(panel.Alpha));
        fadeRoutine?.Stop();
        fadeRoutine = Routines.RunAfter(FlyTime + 0.2f + settings.fadeOutDelay, () => panel.Animate(settings.fadeTime, t =>
        {
            panel.Alpha = 1 - t;
            if (t >= 1) panel.Active = false;
        }, channel: nameof(panel.Alpha)));
    }

    void ShowCategoryProgress(ReputationIncreasedEventArgs gain)
    {
        var category = gain.ReputationCategory;
        var target = (float)category.CurrentLevelTargetAmount;
        reputationIcon.Art = category.Icon;
        categoryNameText.Text = category.Title;
        levelText.Text = Texts.FormatNumber(category.Level);
        progressBar.Text = category.IsAtMaxLevel ? Texts.FormatNumber(category.CurrentReputationAmount)
            : $"{Texts.FormatNumber(category.AmountOnCurrentLevel)} / {Texts.FormatNumber(category.CurrentLevelTargetAmount)}";
        // The bar fills up from the previous value. After a level-up, it starts at zero.
        progressBar.Value = Math.Max(0, category.AmountOnCurrentLevel - gain.IncreaseAmount) / target;
        progressBar.AnimateTo(category.AmountOnCurrentLevel / target, FlyTime + 0.4f);
    }

    internal void ShowSample(ReputationCategory category) => ShowGain(new(category, category.CurrentReputationAmount, increaseAmount: 24));
}
