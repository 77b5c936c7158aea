/*
 * Checks reminders from their planning to the moment they are due, and how the push service signs
 * on and off. _host can be disposed and begun again on the same folder, which plays a restart of
 * the game: what PlannedReminders then lists has come from the disk. Time passes by moving
 * DeviceClock.Offset, and the tests read the result from Planned, the log or the calls that
 * OutsideServices recorded.
 */
using Core;
using Core.Signal;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Core.Ticking;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Outside;
using Nelvora.Game.Reminders;
using Nelvora.Game.Tests.Screens;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Tests.Reminders;

public sealed class ReminderTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("reminders").FullName;
    /// <summary>
    /// Not readonly, since tests replace it to play a restart. Dispose ends whichever host is the
    /// current one.
    /// </summary>
    private GameHost _host;

    public ReminderTests() => _host = Begin();

    private IEnumerable<int> Planned => _host.Part<PlannedReminders>().All.Select(static reminder => reminder.Id);

    public void Dispose()
    {
        // The offset is static and would otherwise shift the clock for tests that run later.
        DeviceClock.Offset = TimeSpan.Zero;
        _host.Dispose();
        TemporaryFolder.Delete(_folder);
    }

    /// <summary>
    /// The numbers are written out because a reminder saved by one run must be found by its id in
    /// the next. string.GetHashCode would not do, as it differs from process to process.
    /// </summary>
    [Fact]
    public void IdsAreTheSameInEachRun()
    {
        Assert.Equal((1099313834, 371857150), (NotificationSO.Hash("abc"), NotificationSO.Hash("")));
        Assert.Equal(743714300, new NotificationSO { HeaderTextLocalizationId = "", BodyTextLocalizationId = "" }.GetDefaultNotificationId());
    }

    /// <summary>
    /// The lead of 30 seconds is taken off first: 100 leaves 70, which is still too soon, and 101
    /// leaves 71, which is planned. Both calls use the same id, so an empty list also proves that
    /// the reminder from the first call, with 5000 seconds, is gone.
    /// </summary>
    [Theory]
    [InlineData(100, false)]
    [InlineData(101, true)]
    [InlineData(-1, false)]
    public void AReminderThatWouldComeTooSoonIsDropped_AndTheOldOneToo(int seconds, bool isPlanned)
    {
        var model = new NotificationDataModel(new NotificationSO
        {
            HeaderTextLocalizationId = "a",
            BodyTextLocalizationId = "b",
            SendNSecondsBefore = 30,
            DoNotSendIfItIsSmallerThan = 70,
        });
        var sender = new NotificationSenderWithModel(model);
        sender.SendNotification(5000);
        sender.SendNotification(seconds);
        Assert.Equal(isPlanned ? [model.notificationId] : [], Planned);
    }

    [Fact]
    public void RemindersOutliveTheGame_UntilTheyAreDue()
    {
        foreach (var (id, seconds) in new[] { (1, 7200), (2, 60) })
            NotificationManager.SendNotification(seconds, new NotificationDataModel { notificationId = id }, new LocalizationStringManipulator());
        Assert.Equal([2, 1], Planned);
        _host.Dispose();
        // An hour later the reminder of 60 seconds is past and that of 7200 is not. The new host
        // must leave out the first by itself, before any call of ShowDue.
        DeviceClock.Offset = TimeSpan.FromHours(1);
        _host = Begin();
        Assert.Equal([1], Planned);
        DeviceClock.Offset = TimeSpan.FromHours(3);
        _host.Part<PlannedReminders>().ShowDue();
        Assert.Empty(Planned);
    }

    /// <summary>Half an hour before summer time begins. Earlier versions saved the moment in local time.</summary>
    [Theory]
    [InlineData(DateTimeKind.Utc)]
    [InlineData(DateTimeKind.Local)]
    public void AReminderComesAtItsMoment_AlsoAcrossAChangeToSummerTime(DateTimeKind savedAs)
    {
        using var zone = new Zone("America/Los_Angeles");
        // This is 01:30 local time. The reminder is due two real hours later, at 11:30 UTC, when
        // local clocks already show 04:30.
        DeviceClock.Offset = new DateTime(2027, 3, 14, 9, 30, 0, DateTimeKind.Utc) - DeviceClock.UtcNow;
        NotificationManager.SendNotification(7200, new NotificationDataModel { notificationId = 1 }, new LocalizationStringManipulator());
        var device = _host.Part<PlannedReminders>();
        // Plans the same reminder again with the same moment written as local time. It replaces
        // the first one, as the id is the same.
        if (savedAs == DateTimeKind.Local)
            device.Plan(device.All[0] with { Due = device.All[0].Due.ToLocalTime() });
        _host.Dispose();
        _host = Begin();
        // The minutes add up: after 119 the reminder still waits, after 121 it has been shown. An
        // error of an hour in either direction would fail one of the two steps.
        foreach (var (minutes, planned) in new[] { (119, 1), (2, 0) })
        {
            DeviceClock.Offset += TimeSpan.FromMinutes(minutes);
            _host.Part<PlannedReminders>().ShowDue();
            Assert.Equal(planned, Planned.Count());
        }
    }

    /// <summary>Lives refill between two seconds. A player who is in the game sees it there.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public async Task AReminderForFullLivesComesOnceWhileThePlayerIsAway(bool isPlaying, int expected)
    {
        var told = 0;
        Log.Written += Hear;
        PlayerData.IsNotificationsOn = true;
        LifeSystemData.Instance.Reset();
        LifeSystemData.CurrentLifeCount = LifeSystemData.MaxLifeCount - 1;
        // Beginning half a second ago puts the refill half a second before a full refill duration
        // from now, which is between two of the ticks below.
        LifeSystemData.StartRefillingLives(DeviceClock.Now.AddSeconds(-0.5));
        IService[] services = [new LifeSystemNotifications(), new ReminderService()];
        foreach (var service in services)
            await service.InitializeAsync();
        SignalBus.Get<GameDataLoadedSignal>().Invoke();
        _host.SetFocus(isPlaying);
        _host.RunFrame(0.1f);
        // The tick comes before the clock is moved, so the first one runs at the present time and
        // the others at 2.3, 1.3 and 0.3 seconds before the full duration and 0.7 after it. The
        // lives are full between the third and the fourth tick; the fifth shows whether the
        // reminder is repeated.
        for (var second = 0; second < 5; second++)
        {
            new UpdateRunner().Tick();
            DeviceClock.Offset = TimeSpan.FromSeconds(LifeSystemData.LifeRefillDurationInSeconds - 2.3 + second);
        }
        Assert.Equal(expected, told);
        Assert.Empty(Planned);
        foreach (var service in services)
            await service.DeinitializeAsync();
        // Log.Written is static, so a handler left behind would go on counting entries of other
        // tests.
        Log.Written -= Hear;

        void Hear(LogEntry entry) => told += entry.Text.StartsWith("reminder: ", StringComparison.Ordinal) ? 1 : 0;
    }

    /// <summary>Neither case keeps the player from the game.</summary>
    [Fact]
    public void AServiceThatDoesntAnswerOrKnowThePlayerIsReported()
    {
        PlayerData.IsNotificationsOn = true;
        var outside = new OutsideServices();
        var push = new OneSignalService(
            outside, new OutsideSender(outside).Events, defaults: null!, new UserInfo(), masters: null!, new OutsideSender(), new FakeLogger());
        // The first start fails at the push service itself. The second reaches it, but the update
        // of the player's data is then reported as failed.
        outside.Failing.Add("push");
        push.Initialize();
        outside.Failing.Clear();
        push.Initialize();
        // Last holds the newest call first, so it is reversed to compare the reports in the order
        // in which they were sent.
        Assert.Equal(
            ["onesignal_SDK_initialized fail", "onesignal_SDK_initialized success", "onesignal_data_updated fail"],
            outside.Last.Where(static call => call.Service == "analytics")
                .Reverse()
                .Select(static call => $"{call.What} {JObject.Parse(call.Values)["reason"]}"));
    }

    /// <summary>Otherwise the player would go on getting messages.</summary>
    [Fact]
    public void AFailedSignOffIsRepeatedAtTheNextStart()
    {
        PlayerPrefs.Current.Set("one_signal_logged_in", 1);
        // The order matters, as both passes share the stored flag: the failed sign-off must leave
        // it at 1, so that the second start still knows there is something to repeat and can clear
        // it.
        foreach (var isSilent in new[] { true, false })
        {
            var outside = new OutsideServices();
            // A service is put among the failing ones at the moment it starts, so none of them
            // answers in this pass.
            if (isSilent)
                outside.Started += service => outside.Failing.Add(service);
            new OneSignalService(
                outside, new OutsideSender(outside).Events, defaults: null!,
                new UserInfo(), masters: null!, new OutsideSender(), new FakeLogger())
                .Initialize();
            Assert.Equal(isSilent ? 1 : 0, PlayerPrefs.Current.GetInt("one_signal_logged_in"));
        }
    }

    private GameHost Begin()
    {
        var host = new GameHost();
        host.Part<GameFolders>().Use(_folder);
        return host;
    }
}
