using Wendmoor.Art;
using Wendmoor.Tests;

namespace Wendmoor.Game.Tests;

public sealed class SurpriseTests
{
    [Fact]
    public void News_that_wait_let_others_be_read_first()
    {
        using var engine = new PlayedEngine(level: 9);
        UIController.MakeHospital();
        NewsBanner.Show("Achievement", Icons.Trophy, "", "");
        NewsBanner.Show("Goal", Icons.Target, "", "", waits: true);
        engine.Step(3 * 30);
        Assert.Equal((1, 0), (Count("Achievement"), Count("Goal")));
        engine.Step(2 * 30);
        Assert.Equal((0, 1), (Count("Achievement"), Count("Goal")));

        static int Count(string name) => Engine.Current.Ui.FindAll(name).Count();
    }

    [Fact]
    public void After_something_that_opened_by_itself_the_player_has_a_minute_of_peace()
    {
        using var engine = new PlayedEngine(level: 9);
        var hub = UIController.MakeHospital();
        var popup = hub.Popup<SettingsPopup>();
        popup.Show();
        hub.LeaveAlone();
        engine.Step(90 * 30);
        popup.Exit();
        engine.Step(50 * 30);
        Assert.True(hub.HasJustSurprised);
        engine.Step(15 * 30);
        Assert.False(hub.HasJustSurprised);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(float.PositiveInfinity, true)]
    public void What_can_only_open_soon_does_not_wait_for_the_end_of_that_peace(float patience, bool opens)
    {
        using var hospital = new TestHospital();
        var (hub, isOpen) = (UIController.MakeHospital(), false);
        hub.LeaveAlone();
        Routines.Run(HospitalUIController.Surprise(_ => isOpen = true, isOffer: true, patience: patience), realTime: true);
        hospital.Play(70);
        Assert.Equal(opens, isOpen);
    }

    [Fact]
    public void Two_that_have_waited_for_the_same_moment_come_one_after_the_other()
    {
        using var hospital = new TestHospital();
        var hub = UIController.MakeHospital();
        Routines.Run(HospitalUIController.Surprise(static hub => Open(hub.Popup<SettingsPopup>())), realTime: true);
        Routines.Run(HospitalUIController.Surprise(static hub => Open(hub.Popup<CreditsPopup>())), realTime: true);
        hospital.Play(3);
        Assert.Single(hub.ActivePopUps).Exit();
        hospital.Play(3);
        Assert.Single(hub.ActivePopUps);

        static bool Open(UIElement popup)
        {
            popup.Show();
            return true;
        }
    }
}
