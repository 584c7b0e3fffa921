using Wendmoor.TutorialSystem;
using Chain = Wendmoor.TutorialChain.TutorialController;

namespace Wendmoor.Tests.Tutorials;

/// <summary>Tests the tutorial in the whole game, for example with players who switch it off or can't pay for what it asks for.</summary>
public sealed class TutorialInFullGameTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
    readonly Engine engine = new();

    public TutorialInFullGameTests()
    {
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder, HasTutorial = true });
        PlaySeconds(5);
    }

    public void Dispose()
    {
        engine.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) engine.Step();
    }

    /// <summary>
    /// The names of the tutorial's visible elements above the main screen. Popups, counters and flying gifts don't belong to the tutorial.
    /// </summary>
    IEnumerable<string> VisibleElements => new[] { engine.Ui.Toasts, engine.Ui.Popups }.SelectMany(static layer => layer.Children).OfType<Element>()
        .Where(static element => element is { Active: true, Alpha: > 0 } && element.Get<UIElement>() is null
            && element.Name is not ("Fade" or "Counters" or "StorageCounter" or "Gift" or "Companion")).Select(static element => element.Name);

    [Theory]
    [InlineData(0.1f)]
    [InlineData(1)]
    [InlineData(4)]
    public void Switching_the_guide_off_removes_all_its_signs(float seconds)
    {
        var guide = TutorialUIController.Instance!;
        var tutorialController = TutorialController.Instance!;
        var remainingSigns = new List<string>();
        foreach (var step in TutorialScript.Read().steps)
        {
            tutorialController.StopTutorialSkip();
            TutorialStatus.ShowTutorials = true;
            tutorialController.Init(step.tag);
            Chain.Instance!.ConfirmConditionExecution();
            Chain.Instance!.SetCurrentStep();
            PlaySeconds(seconds);
            tutorialController.Toggle(showTut: false);
            PlaySeconds(0.6f);
            var camera = AreaMapController.Map!.engineController.MainCamera!;
            var visibleSigns = VisibleElements.Concat(guide.ClickTargets.Select(static mark => $"a mark on {mark.Element?.Name}")).ToList();
            visibleSigns.AddRange(new[] { "Way there", "First step", "First step's sign" }.Where(name => engine.Ui.Find(name) is not null));
            if (camera.BlockUserInput) visibleSigns.Add("a camera that can't be steered");
            if (camera.IsFollowing) visibleSigns.Add("a camera that follows somebody");
            if (visibleSigns.Count > 0) remainingSigns.Add($"{step.tag}: {string.Join(", ", visibleSigns)}");
            foreach (var popup in UIController.get.ActivePopUps.ToArray()) popup.Exit();
        }
        Assert.Equal("", string.Join('\n', remainingSigns));
    }

    [Theory]
    [InlineData(12, StepTag.level_12)]
    [InlineData(6, StepTag.package_collected)]   // The speaker is just telling the player to look there.
    public void The_button_for_boxes_is_still_there_after_a_restart(int level, StepTag step)
    {
        GameState.Get().hospitalLevel = level;
        TutorialController.Instance!.Init(step);
        AllFeatures.Get<Wendmoor.Boxes.BoxesAndChests>().Cases.LoadFromString($"1?{ServerTime.getTime():0}?0!0!0");
        PlaySeconds(2);
        Assert.True(engine.Ui.Find("Boxes") is { Active: true });
    }

    [Fact]
    public void Players_who_cant_pay_for_a_room_are_told_the_price_until_they_can()
    {
        var player = GameState.Get();
        player.Coins = 40;
        TutorialController.Instance!.Init(StepTag.yellow_doc_add);
        Chain.Instance!.SetCurrentStep();
        PlaySeconds(4);
        Assert.Contains("130", SpokenText);
        player.Coins = 140;
        PlaySeconds(4);
        Assert.Equal(Texts.Get("TUTORIAL/YELLOW_DOC_ADD"), SpokenText);
        // The player spends the coins on something else.
        player.Coins = 40;
        PlaySeconds(4);
        Assert.Contains("130", SpokenText);
        Assert.Empty(TutorialUIController.Instance!.StepTargets);
    }

    [Fact]
    public void The_bottle_over_the_patient_is_marked_even_if_the_player_cant_pay_for_the_practice()
    {
        GameState.Get().Coins = 0;
        TutorialController.Instance!.Init(StepTag.first_yellow_patient_popup_open);
        Chain.Instance!.ConfirmConditionExecution();
        Chain.Instance!.SetCurrentStep();
        _ = new Button("Sickness", engine.Ui.WorldLayer);
        PlaySeconds(1);
        Assert.Equal("Sickness", TutorialUIController.Instance!.StepTargets.FirstOrDefault().Element?.Name);
    }

    [Fact]
    public void Players_who_took_the_first_reward_without_the_guide_arent_sent_for_it_again()
    {
        RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(29, 35), Rotation.East, RotatableObject.State.working);
        GameState.Get().PatientsCount.AddPatientsCuredDoctor(1);
        TutorialController.Instance!.Init(StepTag.doctor_reward_collect);
        Chain.Instance!.SetCurrentStep();
        PlaySeconds(1);
        Assert.Equal(StepTag.patient_text_2, TutorialStatus.Progress.CurrentStepTag);
    }

    /// <summary>While another hospital is being fetched, the current one keeps running behind the loading screen.</summary>
    [Theory]
    [InlineData(StepTag.newspaper_1, null)]
    [InlineData(StepTag.newspaper_1, Key.Enter)]
    [InlineData(StepTag.newspaper_1, Key.Escape)]
    [InlineData(StepTag.lab_intro_small, null)]
    [InlineData(StepTag.lab_intro_small, Key.Enter)]
    public void A_text_isnt_skipped_before_the_loading_screen_has_disappeared(StepTag step, Key? key)
    {
        UIController.get.LoadingPopup.Open(from: 0, to: 100, time: 3);
        TutorialController.Instance!.Init(step);
        Chain.Instance!.ConfirmConditionExecution();
        Chain.Instance!.SetCurrentStep();
        PlaySeconds(4);
        PressAnything();
        Assert.Equal(step, TutorialStatus.Progress.CurrentStepTag);
        UIController.get.LoadingPopup.Exit();
        PlaySeconds(1);
        PressAnything();
        Assert.NotEqual(step, TutorialStatus.Progress.CurrentStepTag);

        void PressAnything()
        {
            engine.Input.MovePointer(new(900, 600));
            if (key is null) engine.Input.Press(MouseButton.Left); else engine.Input.Press(key.Value);
            if (key is null) engine.Input.Release(MouseButton.Left); else engine.Input.Release(key.Value);
            PlaySeconds(1.5f);
        }
    }

    [Fact]
    public void A_text_isnt_skipped_because_another_window_interrupts_a_click()
    {
        TutorialController.Instance!.Init(StepTag.lab_intro_small);
        Chain.Instance!.ConfirmConditionExecution();
        Chain.Instance!.SetCurrentStep();
        PlaySeconds(4);
        engine.Input.MovePointer(new(900, 600));
        engine.Input.Press(MouseButton.Left);
        PlaySeconds(0.1f);
        engine.Input.ReleaseAll();
        PlaySeconds(1.5f);
        Assert.Equal(StepTag.lab_intro_small, TutorialStatus.Progress.CurrentStepTag);
    }

    [Fact]
    public void A_lesson_still_points_to_a_room_after_it_was_moved()
    {
        var room = RotatableObject.CreateRotatableObject("BlueDoc", new Vector2i(29, 35), Rotation.East, RotatableObject.State.working)!;
        TutorialController.Instance!.Init(StepTag.elixir_deliver);
        Chain.Instance!.SetCurrentStep();
        PlaySeconds(1);
        room.Controller.Lift();
        PlaySeconds(0.2f);
        room.Controller.ConfirmPlacement();
        PlaySeconds(1);
        Assert.IsType<RotateHover>(UIController.get.ActiveHover);
        Assert.NotEmpty(TutorialUIController.Instance!.StepTargets);
    }

    [Fact]
    public void The_map_stays_where_it_is_while_the_marked_button_has_yet_to_slide_in()
    {
        var camera = AreaMapController.Map!.engineController.MainCamera!;
        engine.Ui.Find("BottomLeft")!.VisualOffset = new(0, 200);
        TutorialController.Instance!.Init(StepTag.build_doctor_text);
        Chain.Instance!.SetCurrentStep();
        var initialView = camera.LookingAt;
        for (var i = 0; i < 90; i++)
        {
            engine.Step();
            engine.BeginDraw(Engine.StepSeconds);
        }
        Assert.Contains(TutorialUIController.Instance!.ClickTargets, static mark => mark.Element?.Name == "Build");
        Assert.Equal(initialView, camera.LookingAt);
    }

    string? SpokenText => (engine.Ui.Find("Tutorial cloud/Text") as Label)?.Text;
}
