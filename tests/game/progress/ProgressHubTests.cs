namespace Wendmoor.Tests;

public sealed class ProgressHubTests
{
    [Fact]
    public void A_listener_that_unsubscribes_during_a_notification_disturbs_no_other()
    {
        using var engine = new Engine();
        var notifier = ObjectiveNotificationCenter.Instance.LevelUpObjectiveUpdate;
        var received = new List<string>();
        void RecordOnce(ObjectiveEventArgs args)
        {
            received.Add("once");
            notifier.Notification -= RecordOnce;
        }
        notifier.Notification += RecordOnce;
        notifier.Notification += args => received.Add("always " + args.amount);
        notifier.Invoke(new ObjectiveEventArgs(1));
        notifier.Invoke(new ObjectiveEventArgs(2));
        Assert.Equal(["once", "always 1", "always 2"], received);
    }

    [Fact]
    public void A_fresh_achievement_hub_has_no_listeners()
    {
        using var engine = new Engine();
        var count = 0;
        AchievementNotificationCenter.Instance.KidCured.Notification += _ => count++;
        AchievementNotificationCenter.UnsuscribeAllNotification();
        AchievementNotificationCenter.Instance.KidCured.Invoke(new AchievementProgressEventArgs(1));
        Assert.Equal(0, count);
    }
}
