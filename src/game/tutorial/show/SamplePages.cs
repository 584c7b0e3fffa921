using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>Examples of what the tutorial shows, for the developers' gallery.</summary>
static class SamplePages
{
    public static IEnumerable<(string, Action<BaseUIController>)> All =>
    [
        ("tutorial-page", static _ => SpeakerPage.Open(TutorialCharacter.Emma1, "TUTORIAL/FIRST_MSG", static () => { })),
        ("tutorial-wise", static _ => SpeakerPage.Open(TutorialCharacter.Wise1, "TUTORIAL/NL_LVL_10_WISE_2", static () => { })),
        ("tutorial-bob", static _ => SpeakerPage.Open(TutorialCharacter.BobWrite2, "TUTORIAL/PATIENT_TEXT_3", static () => { }, "Puddle Lane")),
        ("tutorial-kid", static _ => SpeakerPage.Open(TutorialCharacter.Kid, "TUTORIAL/KIDS_OPEN", static () => { })),
        .. Newspaper.AllSteps.Select(static tag =>
            ($"{tag}", (Action<BaseUIController>)(_ => Newspaper.Open(tag, "Hospital of the Holy Hiccup", static () => { })))),
        ("tutorial-cloud", static _ => ShowCloud("TUTORIAL/YELLOW_DOC_ELIXIRS", asksToContinue: false)),
        ("tutorial-cloud-asks", static _ => ShowCloud("TUTORIAL/FIRST_PATIENT_SPAWN", asksToContinue: true)),
        ("microscope", static hub => new MicroscopeView(new Panel("Microscope", hub.Object, Theme.Darkness).Fill()).Centre(Anchor.Middle, 470, 470)),
        ("microscope-helped", static hub =>
            new MicroscopeView(new Panel("Microscope", hub.Object, Theme.Darkness).Fill()) { HasGoodBacteria = true }.Centre(Anchor.Middle, 470, 470)),
        ("how-to", static hub => hub.Object.Add(new TutorialAnimation()).ShowAnimation(TutorialAnimationClips.MoveAndRotateObjects)),
        ("how-to-supply", static hub => hub.Object.Add(new TutorialAnimation()).ShowAnimation(TutorialAnimationClips.DeliverElixirToDoctor)),
        ("tutorial-leo", static _ => SpeakerPage.Open(TutorialCharacter.VIP_LeoSick, "TUTORIAL/EMMA_ON_SICK_LEO", static () => { })),
    ];

    static void ShowCloud(string textKey, bool asksToContinue)
    {
        var cloud = new SpeakerCloud { AsksToContinue = asksToContinue };
        cloud.Say(Art.Speaker.Emma, textKey);
        cloud.Offset = OverlayPlacement.FindPosition(cloud.Size, current: null, areasToKeepClear: []);
    }
}
