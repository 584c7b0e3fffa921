using Wendmoor.Art;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Social;

/// <summary>Other players: their cards in a drawer, and what the player sees and can do in their hospitals.</summary>
sealed class Friends : Feature
{
    public override void Show(HospitalUIController hub) =>
        hub.MainScreen.AddButton(HudPlace.BottomLeft, "Return", Theme.Green, FriendsIcons.Home, "VISIT/RETURN", static () => VisitingController.Instance.Restore(), atHome: false, onVisits: true);

    public override void Teach(PlayVocabulary plays) => VisitPlays.Teach(plays);
}
