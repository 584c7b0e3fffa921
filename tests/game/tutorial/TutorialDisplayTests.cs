using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Goals;
using Wendmoor.TutorialChain;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Tests.Tutorials;

public sealed class TutorialDisplayTests : IDisposable
{
    readonly TestEngine game = new();
    readonly TutorialUIController guide;
    int readPageCount;

    public TutorialDisplayTests()
    {
        TutorialStatus.IsTutorialAvailable = true;
        TutorialStatus.ShowTutorials = true;
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        GamePictures.Register(Engine.Current.Pictures);
        guide = UIController.CreateHospitalUI().Object.Add(new TutorialUIController());
        NotificationCenter.Instance.FullscreenTutHidden.Notification += _ => readPageCount++;
        game.Step(20);
    }

    public void Dispose() => game.Dispose();

    void PressKey(Key key)
    {
        Engine.Current.Input.Press(key);
        Engine.Current.Input.Release(key);
        game.Step(2);
    }

    static string? SpokenText => (Engine.Current.Ui.Find("Tutorial page/Text") as Label)?.Text;

    static HospitalTutorialStep CreatePage(StepTag tag, TutorialCharacter character = TutorialCharacter.Emma1) =>
        new() { StepTag = tag, StepInfoType = StepInfoType.FullScreenPopup, TutorialCharacter = character };

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(Key.Enter)]
    public void Pages_come_one_after_another_and_each_can_be_read_before_a_key_closes_it(Key key)
    {
        guide.ShowGuidesInformation(CreatePage(StepTag.first_msg));
        guide.ShowGuidesInformation(CreatePage(StepTag.level_3));
        game.Step(30);
        PressKey(key);
        Assert.Equal((Texts.Get("TUTORIAL/FIRST_MSG"), 0), (SpokenText, readPageCount));
        game.Step(60);
        PressKey(key);
        game.Step(30);
        Assert.Equal((Texts.Get("TUTORIAL/LEVEL_3"), 1), (SpokenText, readPageCount));
        game.Step(60);
        PressKey(key);
        game.Step(30);
        Assert.Equal((null, 2, false), (SpokenText, readPageCount, guide.fullscreenPopUp.PopupActive));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1280, 1024)]
    [InlineData(1080, 1920)]
    public void A_speech_bubble_is_beside_its_speaker_in_a_window_of_any_shape(int width, int height)
    {
        Engine.Current.Ui.Resize(width, height);
        guide.ShowGuidesInformation(CreatePage(StepTag.first_msg));
        game.Step(60);
        var speaker = Engine.Current.Ui.Find("Tutorial page/Speaker")!.Area;
        var bubble = Engine.Current.Ui.Find("Tutorial page/Bubble")!.Area;
        Assert.InRange(bubble.Y, speaker.Y, speaker.Centre.Y);
    }

    [Fact]
    public void A_page_whose_step_has_ended_closes_and_delays_nothing()
    {
        guide.ShowGuidesInformation(new() { StepTag = StepTag.first_msg, StepInfoType = StepInfoType.FullScreenPopup, StepInfoDelay = 1 });
        game.Step(5);
        Assert.True(guide.fullscreenPopUp.PopupActive);
        guide.fullscreenPopUp.ExecuteOnStepEnd(new() { StepTag = StepTag.first_msg });
        game.Step(90);
        Assert.Equal((null, false), (SpokenText, guide.fullscreenPopUp.PopupActive));

        TutorialStatus.ShowTutorials = false;
        guide.ShowGuidesInformation(CreatePage(StepTag.NL_newspaper_lvl_11, TutorialCharacter.Newspaper));
        game.Step(90);
        Assert.Equal((null, false), (SpokenText, guide.fullscreenPopUp.PopupActive));
    }

    [Fact]
    public void Pages_wait_until_the_question_whether_to_quit_is_answered()
    {
        UIController.get.ExitPopUp.Show();
        guide.ShowGuidesInformation(CreatePage(StepTag.first_msg));
        game.Step(90);
        Assert.Null(SpokenText);
        UIController.get.ExitPopUp.ButtonExit();
        game.Step(90);
        Assert.Equal(Texts.Get("TUTORIAL/FIRST_MSG"), SpokenText);
    }

    [Fact]
    public void Offers_wait_while_a_character_is_speaking()
    {
        Assert.False(guide.IsGuiding);
        guide.ShowGuidesInformation(new()
        { StepTag = StepTag.garden_text, StepInfoType = StepInfoType.InGamePopup, TutorialCharacter = TutorialCharacter.Emma1 });
        game.Step(300);
        Assert.True(guide.IsGuiding);
        guide.InGameCloud.Hide(forceHide: false);
        game.Step(90);
        Assert.False(guide.IsGuiding);
    }

    [Theory]
    [InlineData(4, "TUTORIAL/OBJECTIVES_NOT_COMPLETED")]
    [InlineData(5, "TUTORIAL/OBJECTIVES_COMPLETED")]
    public void A_speaker_can_say_whether_all_goals_have_been_reached(int reachedCount, string expectedText)
    {
        LevelGoals.ShowSampleGoals(reachedCount);
        var step = new TutorialStep();
        guide.InGameCloud.AddStepResponseSettings(new InGameCloudSettings { Step = step, OverridenLocKey = OverridenLocKey.OBJECTIVE_TEXT });
        guide.InGameCloud.ShowTutorialUI(step, stage: 0);
        game.Step(30);
        Assert.Equal(Texts.Get(expectedText), (Engine.Current.Ui.Find("Tutorial cloud/Text") as Label)?.Text);
    }

    [Theory]
    [InlineData(1280, 720, 0.5f, 0.7f)]
    [InlineData(960, 600, 0.5f, 0.5f)]
    [InlineData(960, 600, 0.3f, 0.8f)]
    [InlineData(1920, 800, 0.6f, 0.75f)]
    public void Speech_clouds_dont_cover_the_marked_button(int width, int height, float x, float y)
    {
        Engine.Current.Ui.Resize(width, height);
        var target = new Button("Target").Centre(new Vector2(x, y), 120, 60);
        guide.ShowGuidesInformation(new() { StepTag = StepTag.yellow_doc_elixirs, StepInfoType = StepInfoType.InGamePopup });
        game.Step(40);
        guide.BlinkImage(target, maxScale: 1.2f, isHighlighted: false);
        game.Step(40);
        var cloudArea = Engine.Current.Ui.Find("Tutorial cloud")!.Area;
        var buttonArea = target.Area;
        Assert.True(cloudArea.Right <= buttonArea.X || cloudArea.X >= buttonArea.Right || cloudArea.Bottom <= buttonArea.Y
            || cloudArea.Y >= buttonArea.Bottom, $"{cloudArea} lies over {buttonArea}");
        Assert.True(cloudArea.X >= 0 && cloudArea.Y >= 0 && cloudArea.Right <= Engine.Current.Ui.CanvasSize.X
            && cloudArea.Bottom <= Engine.Current.Ui.CanvasSize.Y);
    }

    [Theory]
    [InlineData(0, 80)]
    [InlineData(130, 0)]
    [InlineData(-130, 0)]
    public void The_hand_covers_anything_rather_than_a_button_that_costs_diamonds(float x, float y)
    {
        var middle = new Vector2(0.5f, 0.5f);
        var target = new Button("Target").Centre(new Vector2(0.5f, 0.5f), 120, 60);
        foreach (var buttonOffset in (Vector2[])[new(0, 80), new(130, 0), new(-130, 0), new(0, -80)])
            new Button("Beside") { HasMisclickProtection = buttonOffset == new Vector2(x, y) }.Centre(middle, 120, 90, buttonOffset.X, buttonOffset.Y);
        game.Step(1);
        var (tip, angle) = OverlayPlacement.FindHandPose(target.Area, handSize: 92);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        Assert.True(Vector2.Dot(Vector2.Normalize(new(x, y)), new(-sin, cos)) < 0.5f, $"The hand points from {tip} at {angle}°.");
    }

    [Fact]
    public void The_pointing_hand_doesnt_take_the_keyboard_focus_from_a_popup()
    {
        guide.ShowIndictator(Engine.Current.World.Camera.PixelToGround(new Vector2(600, 400)), TutorialPointerAnimationType.tap);
        var focus = Engine.Current.Ui.Focus;
        // The tutorial only checks every few steps where its hand should point, so press the key at a different moment in each round.
        for (var phase = 0; phase < 5; phase++)
        {
            game.Step(40);
            Assert.NotNull(Engine.Current.Ui.Find("Pointing hand"));
            UIController.get.Popup<SettingsPopup>().Show();
            game.Step(30);
            while (focus.Element?.Name != "Notifications") PressKey(Key.Tab);
            while (Math.Round(Engine.Current.Clock.Time * 30) % 5 != phase) game.Step(1);
            PressKey(Key.Enter);
            game.Step(30);
            Assert.True(focus is { IsVisible: true, Element: not null });
            UIController.get.ExitAllPopUps();
        }
    }

    [Theory]
    [InlineData(600, true)]
    [InlineData(-600, false)]    // not in view, so Enter moves the camera there instead
    public void Enter_clicks_only_what_can_be_seen(int x, bool isClicked)
    {
        var position = Engine.Current.World.Camera.PixelToGround(new Vector2(x, 400));
        guide.GetIdleTarget = () => new ClickTarget(Element: null, position);
        PressKey(Key.Enter);
        Assert.Equal(isClicked, Vector2.Distance(Engine.Current.Input.PointerPosition, new Vector2(x, 400)) < 2);
    }

    [Fact]
    public void Longer_speech_clouds_keep_their_distance_from_the_edge()
    {
        var size = new Vector2(430, 100);
        var screen = Engine.Current.Ui.CanvasSize;
        Assert.InRange(OverlayPlacement.FindPosition(size, new Vector2(screen.X - size.X, 400), []).X, 16, screen.X - size.X - 16);
    }

    [Fact]
    public void The_storage_counter_doesnt_hide_what_the_speaker_says()
    {
        UIController.get.storageCounter.Add(medicineAmount: 1, isTankElixir: true);
        game.Step(10);
        var counterArea = Engine.Current.Ui.Find("StorageCounter")!.Area;
        var size = new Vector2(380, 108);
        var position = OverlayPlacement.FindPosition(size, new Vector2(counterArea.Right - size.X, counterArea.Y), guide.GetAreasToKeepClear());
        Assert.False(new Rect(position.X, position.Y, size.X, size.Y).Overlaps(counterArea));
    }

    [Fact]
    public void Every_newspaper_has_a_story_and_a_photograph()
    {
        var script = TutorialScript.Read();
        var headlines = new List<string>();
        game.Player.HospitalName = "Willow Hill";
        foreach (var step in script.steps.Concat(script.anytime).Where(static step => step.page?.Character == TutorialCharacter.Newspaper))
        {
            guide.ShowGuidesInformation(CreatePage(step.tag, TutorialCharacter.Newspaper));
            game.Step(15);
            headlines.Add(((Label)Engine.Current.Ui.Find("Tutorial page/Headline")!).Text);
            var photographs = GetDescendants(Engine.Current.Ui.Find("Tutorial page/Photograph")!).OfType<Picture>().ToList();
            Assert.NotEmpty(photographs);
            Assert.All(photographs, static photograph => Assert.True(Engine.Current.Pictures.Has(photograph.Model), photograph.Model));
            guide.fullscreenPopUp.Hide();
            game.Step(15);
        }
        Assert.Equal(headlines.Distinct(), headlines);
        Assert.Contains("Willow Hill", headlines[0]);

        static IEnumerable<Element> GetDescendants(Element element) =>
            element.Children.OfType<Element>().SelectMany(static child => GetDescendants(child).Prepend(child));
    }
}
