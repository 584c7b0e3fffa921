using Wendmoor.Art;
using Wendmoor.Platform.Services;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Rewards the player after an update of the game. The diamonds are added as soon as the save has been read, but only fly to their counter when
/// the popup closes.
/// </summary>
public sealed class UpdateRewardPopUp : UIElement
{
    public const int UPDATE_DIAMOND_AMOUNT = 5;

    Button claimButton = null!;
    bool isRewardPending;

    public override UIElementType uiElementType => UIElementType.updateReward;
    public override Button? MainButton => claimButton;
    public override bool ClosesOnExitAll(bool leavesNotices) => !leavesNotices;

    protected override void Build()
    {
        var sheet = MakeFrame(500, 400, "UPDATE_REWARD/TITLE");
        new Label("Text", sheet, Theme.Body(18)) { Wraps = true }.WithTextKey("UPDATE_REWARD/TEXT").FillWidthAtTop(76, 18, 30);
        var tile = new Panel("Reward", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Centre(Anchor.Middle, 150, 124, 0, 2);
        new Icon("Diamond", tile, Icons.Diamond).Fill(14, 8, 14, 40);
        new Label("Amount", tile, Theme.HighlightedText) { Text = $"+ {UPDATE_DIAMOND_AMOUNT}" }.FillWidthAtBottom(32, -6);
        claimButton = new Button("Claim", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = () => Exit() }.WithTextKey("CINEMA_CLAIM")
            .Pin(Anchor.Bottom, 220, 58, y: -18);
    }

    /// <summary>
    /// Adds the reward if the hospital has only been played with older versions of the game so far, and returns whether it did so. Adding the
    /// reward can't wait until the popup opens, because the next save already contains the new version.
    /// </summary>
    public static bool TryGiveReward(GameState player)
    {
        if (!SaveLoadController.CheckIfGameUpgraded(Device.GameVersion, player.maxGameVersion, maxCanBeZeroInThisCase: false)) return false;
        Log.Info($"Detected different game version! Rewarding player! old: {player.maxGameVersion} new: {Device.GameVersion}");
        player.maxGameVersion = Device.GameVersion;
        player.AddResource(ResourceType.Diamonds, UPDATE_DIAMOND_AMOUNT, EconomySource.UpdateReward, updateCounter: false);
        return true;
    }

    public void Open()
    {
        isRewardPending = true;
        Show(isFadeIn: true, preservesHovers: true);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        if (!isRewardPending) return;
        isRewardPending = false;
        BaseGameState.Display.FlyToCounter(new Gift(ResourceType.Diamonds, UPDATE_DIAMOND_AMOUNT) { Delay = 0.25f, CanvasPosition = Frame.Area.Centre },
            static () => Game.Instance.gameState().UpdateCounter(ResourceType.Diamonds, UPDATE_DIAMOND_AMOUNT));
    }
}
