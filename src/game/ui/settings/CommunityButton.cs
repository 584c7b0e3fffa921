using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>Leads to one of the game's communities. The first visit to each is worth three diamonds.</summary>
sealed class CommunityButton : Button
{
    const int Reward = 3;

    readonly int id;
    readonly Element marker;

    /// <param name="id">The place of its reward in the player's record.</param>
    public CommunityButton(string name, SceneObject parent, IconArt icon, int id) : base(name, parent, Theme.Blue)
    {
        (this.id, Icon, TextSize, Size) = (id, icon, 16, new(138, 58));
        marker = new Element("Reward", this).Centre(At.TopRight, 64, 30, -24, 2);
        new Icon("Diamond", marker, Icons.Diamond) { Stands = true }.Pin(At.Left, 30, 30);
        new Label("Amount", marker, Theme.Raised(17, Theme.Blue.Outline)) { Text = $"+{Reward}" }.Pin(At.Right, 34, 28);
    }

    static IGameState Player => Game.Instance.gameState();

    public void ShowReward() => marker.Active = !IsOff && Player.CheckCommunityRewardState(id);

    public void ClaimReward()
    {
        if (!Player.CheckCommunityRewardState(id)) return;
        Player.SetCommunityRewardState(id, false);
        marker.Active = false;
        DiamondGift.Give(Reward, EconomySource.CommunityReward, Area.Centre, 0, 2);
    }
}

/// <summary>Diamonds that the player gets from a screen: theirs at once, counted when they have flown to the counter.</summary>
static class DiamondGift
{
    public static void Give(int amount, EconomySource source, Vector2 from, float delay, float duration)
    {
        var player = Game.Instance.gameState();
        var before = player.GetDiamondAmount();
        player.AddResource(ResourceType.Diamonds, amount, source, updateCounter: false);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DiamondManipulation);
        Fly(amount, before, from, delay, duration);
    }

    public static void Fly(int amount, int before, Vector2 from, float delay, float duration) =>
        ReferenceHolder.Get().giftSystem?.CreateGiftParticleUI(GiftType.Diamond, from, amount, delay, duration, new Vector3(1.2f), new Vector3(0.9f),
            end: () => Game.Instance.gameState().UpdateCounter(ResourceType.Diamonds, amount, before));
}
