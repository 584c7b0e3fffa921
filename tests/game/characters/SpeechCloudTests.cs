namespace Wendmoor.Tests;

public class SpeechCloudTests
{
    sealed class Talker : BasePatientAI;

    static List<Talker> CreateTalkers(int count, CloudsManager.MessageType message)
    {
        var people = new List<Talker>();
        for (var i = 0; i < count; i++)
        {
            people.Add(new SceneObject("talker").Add(new Talker()));
            people[i].SetSpeechBubble(CloudsManager.CloudState.notActive, message);
        }
        return people;
    }

    static CloudsManager CreateManager() => new SceneObject("clouds").Add(new CloudsManager());

    [Theory]
    [InlineData(2, 40, 0)]   // nobody speaks in the first two levels
    [InlineData(3, 4, 1)]    // a quarter of the people
    [InlineData(3, 9, 3)]
    [InlineData(3, 80, 10)]  // never more than ten
    public void Only_a_few_of_the_people_with_something_to_say_show_a_cloud(int level, int peopleCount, int expectedClouds)
    {
        using var engine = new TestEngine(level);
        var clouds = CreateManager();
        var talkers = CreateTalkers(peopleCount, CloudsManager.MessageType.wandering);
        var maxClouds = 0;
        for (var i = 0; i < 28 * 30; i++)
        {
            engine.Step();
            maxClouds = Math.Max(maxClouds, clouds.ActiveCloudCount);
        }
        // With so many people, the clouds rarely all appear at the same moment.
        Assert.InRange(maxClouds, peopleCount < 80 ? expectedClouds : expectedClouds / 2, expectedClouds);
        foreach (var talker in talkers) talker.SetSpeechBubble(CloudsManager.CloudState.disabled);
        Assert.Equal(0, clouds.ActiveCloudCount);
    }

    [Fact]
    public void A_tapped_person_speaks_once_and_finishes_even_if_interrupted()
    {
        using var engine = new TestEngine(level: 3);
        var conversations = 0;
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.Notification += update =>
            conversations += update.taskType == DailyTask.DailyTaskType.PatientTalk ? 1 : 0;
        var clouds = CreateManager();
        var talker = CreateTalkers(count: 1, CloudsManager.MessageType.aDocQueue)[0];
        Assert.True(talker.Cloud.ExpandCloud());
        Assert.False(talker.Cloud.ExpandCloud());
        Assert.Equal((1, 1), (conversations, clouds.ActiveCloudCount));

        // The patient is called into the doctor's room, but finishes the sentence.
        talker.SetSpeechBubble(CloudsManager.CloudState.disabled);
        Assert.True(talker.Cloud.cloudExpanded);
        engine.Step(6 * 30);
        Assert.Equal((false, CloudsManager.CloudState.notActive, 0), (talker.Cloud.cloudExpanded, talker.CloudState, clouds.ActiveCloudCount));
        Assert.False(talker.Cloud.ExpandCloud());

        talker.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.cured);
        Assert.True(talker.Cloud.ExpandCloud());
        talker.Object.Destroy();
        engine.Step();
        Assert.Equal(0, clouds.ActiveCloudCount);
    }

    [Fact]
    public void Every_sentence_is_used_once_before_any_is_repeated()
    {
        using var engine = new TestEngine();
        var random = new RandomGenerator(5);
        foreach (var lines in SpeechCloudLines.Read())
        {
            Assert.True(lines.messages >= 12, $"{lines.messageType} has too little to say");
            Assert.All(Enumerable.Range(1, lines.messages), line => Assert.True(Texts.Has(lines.GetTextKey(line)), lines.GetTextKey(line)));
            Assert.False(Texts.Has(lines.GetTextKey(lines.messages + 1)), $"{lines.messageType} never says its last line");
            Assert.Equal(lines.messages, Enumerable.Range(0, lines.messages).Select(_ => lines.PickLineNumber(random)).Distinct().Count());
            var previousLine = 0;
            for (var i = 0; i < 200; i++)
            {
                var line = lines.PickLineNumber(random);
                Assert.NotEqual(previousLine, line);
                previousLine = line;
            }
        }
        Assert.Equal(Enum.GetValues<CloudsManager.MessageType>().Except([CloudsManager.MessageType.newRoomWait]),
            SpeechCloudLines.Read().Select(static lines => lines.messageType).Order());
    }

    [Fact]
    public void A_speech_cloud_avoids_its_persons_badge_and_never_blocks_taps_on_it()
    {
        using var engine = new TestEngine(level: 3);
        UIController.CreateHospitalUI();
        var layer = Engine.Current.Ui.WorldLayer;
        var taps = 0;
        var badge = new Button("Badge", layer, Theme.Green) { Pivot = Anchor.Bottom, Size = new(48), Clicked = () => taps++, FollowedPoint = static () => default };
        var talker = CreateTalkers(count: 1, CloudsManager.MessageType.inBed)[0];
        SpeechCloud.CreateSmall(talker, isThankful: false, static () => { });
        engine.Step(15);
        Assert.False(((Element)layer.Find("Cloud 1")!).Area.Overlaps(badge.Area));
        var picture = new PaintedElement("Sleeping", layer, static (_, _) => { }) { SiblingIndex = 1 };
        var pictureInFront = new PaintedElement("Sleeping", layer, static (_, _) => { }) { SiblingIndex = 2 };
        SpeechCloud.CreateBig(static () => default, "", "A long sentence that covers whatever hangs there.", static () => { });
        engine.Step(15);
        Assert.Same(badge, Engine.Current.Ui.FindElementAt(badge.Area.Centre));
        // The signs of sleeping doctors can't be clicked, so they must not cover the words.
        Assert.Equal((0, 1, 2), (picture.SiblingIndex, pictureInFront.SiblingIndex, layer.Find("Speech")!.SiblingIndex));
    }

    [Fact]
    public void Unasked_remarks_are_hidden_where_the_main_screen_would_cover_them()
    {
        using var engine = new TestEngine(level: 3);
        var goalList = new Panel("List", UIController.CreateHospitalUI().MainScreen.AddPanel(HudPlace.Left, "Goals", 0, 0)) { Size = new(4000) };
        SpeechCloud.CreateBig(static () => default, "", "Lovely hedge.", tapped: null);
        var remark = (Element)Engine.Current.Ui.WorldLayer.Children[0];
        SpeechCloud.CreateBig(static () => default, "", "My knee says rain.", static () => { });
        var answer = (Element)Engine.Current.Ui.WorldLayer.Children[0];
        engine.Step(30);
        Assert.Equal((0, 1), (remark.Zoom, answer.Zoom));
        goalList.Active = false;
        engine.Step(30);
        Assert.Equal((1, 1), (remark.Zoom, answer.Zoom));
    }

    // Tapping cured patients must bring fewer tools than collecting rewards and products does. On average, collecting 44 things brings at least
    // one tool, and the player usually collects at least two things for each cure.
    [Fact]
    public void Presents_from_cured_patients_stay_rare()
    {
        using var engine = new TestEngine(level: 20);
        var clouds = CreateManager();
        const int Cures = 3600;
        foreach (var lines in SpeechCloudLines.Read())
        {
            var initialTools = CountTools();
            for (var i = 0; i < Cures; i++) clouds.GetRandomNoRepMessageOfType(lines.messageType, speaker: null);
            var givenTools = CountTools() - initialTools;
            if (lines.messageType is CloudsManager.MessageType.cured) Assert.InRange(givenTools, 1, Cures * 2 / 44);
            else if (lines.messageType is not CloudsManager.MessageType.vipcured) Assert.Equal(0, givenTools);
        }

        int CountTools() => Enumerable.Range(0, 4).Sum(id => engine.Player.GetCureCount(new MedicineRef(MedicineType.Special, id)));
    }
}
