using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A button that leads to one of the game's community pages. The first visit to each of them earns diamonds.</summary>
sealed class CommunityButton : Button
{
    const int RewardDiamonds = 3;

    readonly int rewardIndex;
    readonly DiamondRewardBadge rewardBadge;

    /// <param name="rewardIndex">The index of the button's reward in the player's record.</param>
    public CommunityButton(string name, SceneObject parent, IconArt icon, int rewardIndex) : base(name, parent, Theme.Blue)
    {
        this.rewardIndex = rewardIndex;
        Icon = icon;
        TextSize = 16;
        Size = new(138, 58);
        rewardBadge = new DiamondRewardBadge(this) { Amount = RewardDiamonds };
    }

    static IGameState Player => Game.Instance.gameState();

    public void ShowReward() => rewardBadge.Active = !IsDisabled && Player.CheckCommunityRewardState(rewardIndex);

    public void ClaimReward()
    {
        if (!Player.CheckCommunityRewardState(rewardIndex)) return;
        Player.SetCommunityRewardState(rewardIndex, state: false);
        rewardBadge.Active = false;
        Player.Give(new Gift(ResourceType.Diamonds, RewardDiamonds) { CanvasPosition = Area.Centre }, EconomySource.CommunityReward);
    }
}

/// <summary>Shows how many diamonds the player can earn with a button, in the button's upper right corner. Hidden if the amount is 0.</summary>
sealed class DiamondRewardBadge : Element
{
    readonly Label amount;

    public DiamondRewardBadge(SceneObject button) : base("Reward", button)
    {
        this.Centre(Anchor.TopRight, 64, 30, -24, 2);
        new Icon("Diamond", this, Icons.Diamond) { HasWhiteRim = true }.Pin(Anchor.Left, 30, 30);
        amount = new Label("Amount", this, Theme.Outlined(17, Theme.Blue.Outline)).Pin(Anchor.Right, 34, 28);
    }

    public int Amount
    {
        set
        {
            Active = value > 0;
            amount.Text = $"+{value}";
        }
    }
}
